#include "app/game/alliance/warHall/allianceWarListInfoView.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/world/mapDef.h"
#include "app/game/alliance/warHall/warTargets.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/world/kingdomMapCtrl.h"

VIEW_CLASS(allianceWarListInfoView);

namespace {

constexpr double kWidth = 560;
constexpr double kStep = 100;  // points to scroll before the rows are laid out again
constexpr Size kPlate{400, 44};
constexpr double kPlateY = 790;
constexpr double kGap = 5;

KingdomMapCell& source() { return module<kingdomMapCtrl>().kingdomMapCell; }

// The sample shows the entry with the most marches.
Args busiestEntry() {
  Args most;
  int count = 0;
  for (const Table::Entry& e : source().getAllWarHallQueue()) {
    const WarHallEntry entry = e.value;
    if (entry.isMass() || entry.queues().size() <= count) continue;
    count = entry.queues().size();
    most = {e.key, entry.queues()};
  }
  return most;
}

}  // namespace

VIEW_SAMPLE(allianceWarListInfoView, busiestEntry);

void allianceWarListInfoView::initCfg() {
  attackColor = {230, 50, 50};
  defandColor = {0, 138, 235};
  assistColor = {0, 190, 30};
  singleH = 92;
  singlePosX = 293;
}

void allianceWarListInfoView::ctor(const Args&) {
  initCfg();
  fitDevice();
  bindBtnClose();
  if (!gzym()) {  // replaces the ribbon, on which the title's colours would be unreadable
    Image& plate = node().at<Image>("Image_title");
    plate.setFrame("common_frame_black.png");
    plate.setSize(kPlate);
    for (Node* part : {static_cast<Node*>(&plate), &node().at("Text_title")}) part->setY(kPlateY);
  }
  target_ = extendedChild<allianceWarListInfoSingle>(*this, "CCS_allianceWarListInfoSingle_def");
  rows_ = make<WindowedList>(
      *list_,
      [](int) {
        Ref<Node> row = createView<allianceWarListInfoSingle>().node();
        row->setAnchor(0.5, 0);
        return row;
      },
      [this](int index, Node& row) {
        row.as<allianceWarListInfoSingle>().initData(tableSingleData_[index + 1],
                                                     gAWarViewMemberType::ATTACKER);
      });
  // A row's position is its lower edge, so no rows above the view are needed.
  rows_->setWindow(
      {.below = 2 * singleH / list_->height(), .above = 0, .points = singleH, .step = kStep});
  rows_->onPutAside([](Node& row) { row.as<allianceWarListInfoSingle>().resetData(); });
}

void allianceWarListInfoView::initData(const Args& data) {
  indexID_ = data[0];
  dataSort(data[1].table());
  if (tableShowData_.table.isEmpty()) return;
  timer_ = node().every(1, [this](double seconds) {
    openTimeUp();
    if (throttle_.isDue(seconds)) dataSort(source().getSortWarHallQueues(indexID_));
  });
  openTimeUp();
}

void allianceWarListInfoView::onMessageListener() {
  VornDAddMessages(this,
                   {"MESSAGE_ALLIACNE_WAR_MAIN_ADD_NEW", "MESSAGE_ALLIACNE_WAR_UPDATE_STATUS_NEW"},
                   [this](const Table& m) {
                     if (m["indexID"] == indexID_ && throttle_.needRefresh())
                       dataSort(source().getSortWarHallQueues(indexID_));
                   });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_WAR_MAIN_DELETE_NEW", [this](const Table& m) {
    if (m["indexID"] == indexID_) updateDelete();
  });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_WAR_MAIN_REFRESH", [this](const Table& m) {
    if (m["indexID"] == indexID_) return updateDelete();
    closePanel();
  });
}

void allianceWarListInfoView::updateDelete() {
  if (!source().isHasWarHallQueues(indexID_)) return closePanel();
  if (throttle_.needRefresh()) dataSort(source().getSortWarHallQueues(indexID_));
}

void allianceWarListInfoView::dataSort(List<MarchQueue> marches) {
  const bool hasOtherCount = marches.size() != tableSingleData_.size();
  tableSingleData_ = marches;
  placeRows();
  if (marches.size() == 0) return node().cancel(std::exchange(timer_, 0));
  const MarchQueue first = marches[1];
  const bool isOther = first.table.identity() != tableShowData_.table.identity();
  tableShowData_ = first;
  if (isOther || hasOtherCount) initView();
  throttle_.refreshed();
}

void allianceWarListInfoView::openTimeUp() {
  const double left = tableShowData_.getStatusRemainTime();
  setChildText(node(), "Text_quickTime",
               i18n("common_text_295", {{"time", VornDConvertSecondToString(left)}}));
  showDefenders();
}

// Shows how many players defend the target. The number can change while the screen is open, because
// allies may come to help.
void allianceWarListInfoView::showDefenders() {
  const MarchQueue& march = tableShowData_;
  const Table to = march.to();
  const Value toAid = kingdomMapUtil::getTargetAid(warTargets::getShowTarget(march).record);
  std::string defenders = to.has("helpCount") ? to["helpCount"].text() : "1";
  if (warTargets::isSameAlliance(toAid, module<allianceMgr>().getOwnTeamID())) {
    const auto helpers = source().localPosQueueMgr.getToPosQueueMapByAidOrStatus(
        to["x"].integer(), to["y"].integer(), toAid, 0, march.farKingdom());
    defenders = std::to_string(std::max(1, helpers ? helpers->count() : 0));
  }
  setChildText(node(), "Text_defCount", defenders);
  alignCount("Text_defCount", "Image_defMember");
}

void allianceWarListInfoView::alignCount(const char* count, const char* icon) {
  VornDAlignNodeArray({&node().at(count), &node().at(icon)}, !VornDFIsRA(), {kGap});
}

void allianceWarListInfoView::initView() {
  const MarchQueue& march = tableShowData_;
  const Table to = march.to();
  const Value fromAid = march.getAid();
  const Value toAid = kingdomMapUtil::getTargetAid(warTargets::getShowTarget(march).record);
  const Value selfAid = module<allianceMgr>().getOwnTeamID();
  auto setTitle = [this](const char* key, Color color) {
    Text& title = node().at<Text>("Text_title");
    title.setText(i18n(key));
    title.setTextColor(color);
  };
  if (warTargets::isSameAlliance(fromAid, toAid)) {
    setTitle("common_text_483", assistColor);
  } else if (warTargets::isSameAlliance(fromAid, selfAid)) {
    setTitle("common_text_008", attackColor);
  } else if (warTargets::isSameAlliance(toAid, selfAid)) {
    setTitle("common_text_306", defandColor);
  }

  showDefenders();
  target_->initData(march, gAWarViewMemberType::DEFENDER);
  setChildText(node(), "Text_atk", i18n("common_text_008"));
  setChildText(node(), "Text_atkCount", std::to_string(tableSingleData_.size()));
  alignCount("Text_atkCount", "Image_atkMember");
  const bool isCounted = to["objType"].integer() != gMapObjTypeDef::mapObjTypeBattlefieldSite;
  node().at("Text_defCount").setVisible(isCounted);
  node().at("Image_defMember").setVisible(isCounted);
}

void allianceWarListInfoView::placeRows() {
  const int count = tableSingleData_.size();
  const double height = std::max(singleH * count, list_->height());
  list_->setInnerSize({kWidth, height});
  const double x = VornDFIsRA() ? kWidth - singlePosX : singlePosX;
  std::vector<RowSlot> slots;
  for (int i = 1; i <= count; ++i) slots.push_back({{x, height - i * singleH}});
  rows_->setSlots(std::move(slots));
}
