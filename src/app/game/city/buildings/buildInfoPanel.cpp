// A building's description and values, with one action: cancelling its work, demolishing it, or
// moving the buildings.
#include <algorithm>
#include <vector>

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/common/widgets/vBox.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/errDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/city/cityOverlays.h"
#include "app/facade/costs/buildQueueSourceView.h"
#include "app/game/city/buildings/buildInfoSingle.h"
#include "app/game/city/buildings/warLevelDial.h"
#include "app/state/base/playerBonus.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/buildMoreInfoRead.h"
#include "app/state/city/buildingEntity.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/city/technologyCtrl.h"
#include "app/state/player/settingCtrl.h"
#include "engine/scene/stage.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double WELevelProMin = 29, WELevelProMax = 72;
constexpr double kRow = 40;
constexpr double kOver = 7, kUnder = 5;  // the gaps above and below the list
constexpr const char *kRed = "common_btn_red_long.png", *kBrown = "common_btn_brown_long.png";

// What the panel shows while a queue of the building runs: the title of the button, and the state
// of the building.
struct OwnWork {
  int qtype;
  const char* title;  // null when the work can't be cancelled here
  int state;
};
constexpr OwnWork kOwnWorks[] = {
    {gQueueTypeDef::hostpital_queue, "common_text_386", BUILD_STATE::TREATING},
    {gQueueTypeDef::frotress_queue, "common_text_384", BUILD_STATE::TRAP_BUILDING},
    {gQueueTypeDef::chariot_plant_queue, "common_text_383", BUILD_STATE::TRAINING},
    {gQueueTypeDef::stables_queue, "common_text_383", BUILD_STATE::TRAINING},
    {gQueueTypeDef::range_queue, "common_text_383", BUILD_STATE::TRAINING},
    {gQueueTypeDef::barracks_queue, "common_text_383", BUILD_STATE::TRAINING},
    {gQueueTypeDef::forge_equipment, nullptr, BUILD_STATE::NORMAL},
    {gQueueTypeDef::stuff_workshop, nullptr, BUILD_STATE::NORMAL},
    {gQueueTypeDef::drill_promote_army, "promotion_text_5", BUILD_STATE::TRAINING},
};

bool isDescribed(BuildingId bid) {
  return bid == BUILDID::MIRACLE || bid == BUILDID::COLLEGE || bid == BUILDID::WATCH_TOWER ||
         bid == BUILDID::CASTLE;
}

}  // namespace

class buildInfoPanel : public touchBaseView {
 public:
  // {bid, iid, btype, bstate, buildEntity}
  void initData(const Args& data) override;
  void onMessageListener() override;
  void onEnterPanel() override { VornDHideCurrentSceneViewAndMainUI({{"isHideMainUI", true}}); }
  void onExitPanel() override;

 protected:
  void ctor(const Args& params) override;

 private:
  int state() const { return record_["bstate"].integer(); }
  int levelNow() const;
  void updateState();
  void offer(const char* title, int state, const char* frame = kRed);
  void showWar();
  void initScroll(const Table& rows);
  void layoutBtns();
  void openLevels();
  void act();
  void sureCancelQueue();
  void dismantleBuild();
  void tryDemolish();
  void demolish();
  void request(const Value& password);
  void buildQueueCallback(const Table& message);
  bool isOwn(const Table& message) const;
  void refresh();
  // Closes the other panels, whose questions about the building are outdated.
  void closeQuestions() { VornDRemoveAllExceptPanelFromManager(this); }

  Child<Node> bottom_{this, "Bottom_Panel"}, background_{this, "Image_bottomBg"};
  Child<Node> scrollBg_{this, "Panel_scrollBg"}, title_{this, "Panel_title"};
  Child<Node> textBg_{this, "Panel_textInfoBg"};
  Child<ScrollView> scroll_{this, "ScrollView_info"};
  Child<Button> cancel_{this, "Button_cancel"}, more_{this, "Button_more"};
  std::optional<vBox> box_;
  std::optional<warLevelDial> dial_;
  std::vector<Handle<buildInfoSingle>> rows_;
  Table record_;
  double listHeight_ = 0;  // the list's height in the layout
  Point cancelPlace_, morePlace_;
};

VIEW_CLASS(buildInfoPanel);
VIEW_SAMPLE(buildInfoPanel, [] {
  return Args{Table{{"bid", BUILDID::FARM}, {"iid", 0}, {"btype", 1}, {"bstate", 0}}};
});
VIEW_PHASE(buildInfoPanel, castle, [] {
  return Args{Table{{"bid", BUILDID::CASTLE}, {"iid", 0}, {"btype", 0}, {"bstate", 0}}};
});
VIEW_PHASE(buildInfoPanel, training, [] {
  return Args{Table{{"bid", BUILDID::BARRACKS}, {"iid", 0}, {"btype", 0}, {"bstate", 0}}};
});

void buildInfoPanel::ctor(const Args&) {
  setBackGround(0);
  bindBtnClose();
  extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_new")
      ->setBackgroundAndTitleVisible(false);
  box_.emplace(*bottom_,
               std::vector<std::string>{"Node_border", "Panel_des", "Node_line", "Panel_textInfoBg",
                                        "Panel_title", "Panel_scrollBg", "Panel_btns"});
  dial_.emplace(*this, warLevelDial::Range{WELevelProMin, WELevelProMax, 180, true});
  listHeight_ = scroll_->height();
  cancelPlace_ = cancel_->position();
  morePlace_ = more_->position();
  bindClick(*more_, own([this] { openLevels(); }));
  bindClick(*cancel_, own([this] { act(); }));
}

void buildInfoPanel::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END",
                  [this](const Table& m) { buildQueueCallback(m); });
  followBonuses(*this, [this] { initData(Args{record_}); });
  // Work that the player ordered before opening the panel may have started.
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK", [this](const Table& m) {
    if (isOwn(m) && playerCity().getBuildCell(record_["bid"], record_["iid"])) refresh();
  });
}

void buildInfoPanel::onExitPanel() {
  VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD",
                   {{"offsetType", MAINCITYVIEW_OFFSET_TYPE_RECOVER}});
  VornDHideCurrentSceneViewAndMainUI({{"isHideMainUI", false}});
}

int buildInfoPanel::levelNow() const {
  auto cell = playerCity().getBuildCell(record_["bid"], record_["iid"]);
  return cell ? cell->info().lv() : 0;
}

void buildInfoPanel::initData(const Args& data) {
  record_ = data[0].table();
  const Value bid = record_["bid"];
  scroll_->setVisible(false);
  scrollBg_->setVisible(false);
  updateState();
  node().at<Text>("Text_des").setText(buildDescribeRead::getDes(bid));
  showWar();
  title_->setVisible(bid == BUILDID::DEPOT);
  node().at<Text>("Text_depot").setText(i18n("lordskill_name_12021"));
  const Table rows = buildMoreInfoRead::getInfoData(bid, record_["iid"]);
  record_.set("buildInfo", rows);
  textBg_->setVisible(isDescribed(bid));
  if (isDescribed(bid)) {
    node().at<Text>("Text_info").setText(buildDescribeRead::getUpgradeDes(bid).value_or(""));
  } else {
    initScroll(rows);
  }
  layoutBtns();
  box_->layout();
  background_->setSize(bottom_->size());
  background_->setPosition(bottom_->width() / 2, bottom_->height() / 2);
  scroll_->setY(scrollBg_->box().y + scrollBg_->height() - kOver);
  VornDUpdateBuildingBg(node(), *bottom_, {.nodeWar = &node().at("Node_war")});
}

// Shows the dial of a building with war levels while it is being built or upgraded, or trains
// troops.
void buildInfoPanel::showWar() {
  node().at("Node_war").setVisible(false);
  const int lv = levelNow();
  const buildLogic::WarLevel war = buildLogic::isBuildWarLv(lv);
  const Ref<buildingEntity> entity = record_["buildEntity"].object<buildingEntity>();
  if (!war.isWarLv || !entity || buildLogic::buildLvIsFull(record_["bid"], record_["iid"])) return;
  const std::string_view doing = entity->getState();
  if (doing == "building" || doing == "upgrading" || entity->getIsTraining())
    dial_->show(war.warLv, buildLogic::transformBuildLvToWarLv(lv + 10), war.progress);
}

// ---- the button

void buildInfoPanel::offer(const char* title, int state, const char* frame) {
  record_.set("bstate", state);
  cancel_->setVisible(title != nullptr);
  if (!title) return;
  cancel_->setImages(frame);
  cancel_->setTitle(i18n(title));
}

void buildInfoPanel::updateState() {
  const Value bid = record_["bid"];
  switch (state()) {
    case BUILD_STATE::BUILDING:
      return offer("common_text_384", state());
    case BUILD_STATE::UPGRADEING:
      return offer("common_text_385", state());
    case BUILD_STATE::DEMOLISHING:
      return offer("common_text_727", state());
  }
  const auto own = buildDescribeRead::getQueueType(bid);
  if (bid != BUILDID::ELITE_PALACE && own && module<queueCtrl>().queryQueue(*own)) {
    auto work = std::ranges::find(kOwnWorks, *own, &OwnWork::qtype);
    if (work == std::end(kOwnWorks)) return offer("common_text_387", BUILD_STATE::STUDYING);
    return offer(work->title, work->state);
  }
  if (bid == BUILDID::CASTLE) return offer("item_name_500401", BUILD_STATE::NORMAL, kBrown);
  const bool canDemolish = record_["btype"] == BUILD_TYPE::OUTER &&
                           cityltCtrl::buildAttr(bid, BUILD_ATTR::ISDEMOLISH).num() != 0;
  offer(canDemolish ? "common_text_728" : nullptr, BUILD_STATE::NORMAL);
}

void buildInfoPanel::layoutBtns() {
  const bool areBoth = cancel_->isVisible() && more_->isVisible();
  cancel_->setPosition(areBoth ? cancelPlace_ : Point{bottom_->width() / 2, cancelPlace_.y});
  more_->setPosition(areBoth ? morePlace_ : Point{bottom_->width() / 2, morePlace_.y});
}

void buildInfoPanel::openLevels() {
  openPanel("buildMoreInfoPanel", {Table{{"bid", record_["bid"]}, {"blv", levelNow()}}});
}

void buildInfoPanel::act() {
  if (state() == BUILD_STATE::NORMAL) {
    if (record_["bid"] != BUILDID::CASTLE) return dismantleBuild();
    VornDSendMessage("MESSAGE_MAINCITYVIEW_ENTER_MOVE_MODE");
    return closePanel();
  }
  const bool isBuilt = state() == BUILD_STATE::BUILDING || state() == BUILD_STATE::UPGRADEING;
  const bool isWonder = state() == BUILD_STATE::STUDYING && record_["bid"] == BUILDID::MIRACLE;
  const char* question = isBuilt                               ? "common_text_736"
                         : state() == BUILD_STATE::DEMOLISHING ? "common_text_732"
                         : isWonder                            ? "common_text_734"
                                                               : "common_text_737";
  VornDShowMsgBox(i18n(question), i18n("common_text_054"), {},
                  onYes(own([this] { sureCancelQueue(); })));
}

void buildInfoPanel::sureCancelQueue() {
  const Value bid = record_["bid"];
  switch (state()) {
    case BUILD_STATE::BUILDING:
    case BUILD_STATE::UPGRADEING:
    case BUILD_STATE::DEMOLISHING:
      if (auto qtype = buildLogic::getQueueType(bid, record_["iid"]))
        module<queueCtrl>().cancelQueueReq(*qtype);
      break;
    case BUILD_STATE::STUDYING:
      if (auto qtype = buildDescribeRead::getQueueType(bid))
        module<technologyCtrl>().cancleTechnology(*qtype);
      break;
    default:
      if (auto qtype = buildDescribeRead::getQueueType(bid))
        module<queueCtrl>().cancelQueueReq(*qtype);
  }
  closePanel();
}

// ---- demolishing the building

void buildInfoPanel::dismantleBuild() {
  VornDShowMsgBox(i18n("common_text_729"), i18n("common_text_054"), {},
                  onYes(own([this] { tryDemolish(); })));
}

void buildInfoPanel::tryDemolish() {
  const std::string_view result = buildLogic::isCanDemolish(record_["bid"], record_["iid"]);
  if (result == gErrDef::Err_QUEUE_BUSY) {
    VornDShowMsgBox(i18n("common_text_708"), i18n("common_text_054"));
  } else if (result == gErrDef::Err_CHARGE_QUEUE_TIME_NOT_REACH) {
    auto sources = VornDCreatePanel("buildQueueSourceView").as<buildQueueSourceView>();
    sources->show();
    sources->setHandle(own([this](const Args& answer) {
      if (!answer.empty() && answer[0] == MSGBOX_CALLBACK_YES) tryDemolish();
      return Value();
    }));
  } else {
    demolish();
  }
}

void buildInfoPanel::demolish() {
  if (levelNow() <= settingCtrl::kGuardedBuildLv) return request({});
  if (module<settingCtrl>().checkHaveSecondaryPassword()) {
    auto confirm = VornDCreatePanel("gameSecondPasswordConfirmView");
    confirm->call("setCallBack", {Value(own([this](const Args& answer) {
                    if (!answer.empty() && !answer[0].isNothing()) request(answer[0]);
                  }))});
    confirm->show();
    return;
  }
  // Offers to set a security code first. "Not Now" demolishes the building without a code; closing
  // the box keeps the building.
  VornDShowMsgBox(i18n("securitycode_text_01"), i18n("common_text_477"),
                  i18n("securitycode_btn_09"), own([this](int answer) {
                    if (answer == MSGBOX_CALLBACK_YES) openPanel("gameSecondPasswordView");
                    if (answer == MSGBOX_CALLBACK_NO) request({});
                  }),
                  {.isTouchCloseSelf = true});
}

void buildInfoPanel::request(const Value& password) {
  if (auto cell = playerCity().getBuildCell(record_["bid"], record_["iid"]))
    playerCity().demolishBuildReq(cell->info().index(), password);
  closePanel();
}

bool buildInfoPanel::isOwn(const Table& m) const {
  return m["bid"] == record_["bid"] && (m["iid"].isNothing() || m["iid"] == record_["iid"]);
}

void buildInfoPanel::buildQueueCallback(const Table& m) {
  if (!isOwn(m)) return;
  if (m["optype"] != QUEUE_OPERATE_TYPE::CANCLE && m["optype"] != BUILD_OPERATE_TYPE::DEMOLISH)
    return refresh();
  closePanel();
}

void buildInfoPanel::refresh() {
  closeQuestions();
  const auto cell = playerCity().getBuildCell(record_["bid"], record_["iid"]);
  record_.set("bstate", cell ? cell->info().state() : BUILD_STATE::NORMAL);
  initData(Args{record_});
}

// ---- the values

void buildInfoPanel::initScroll(const Table& values) {
  const double innerBefore = scroll_->innerSize().height;
  const double percentBefore = scroll_->height() >= innerBefore ? 0 : scroll_->percent();
  for (const Handle<buildInfoSingle>& row : rows_) row.node()->removeFromParent();
  rows_.clear();
  const int n = values.size();
  scroll_->setVisible(n > 0);
  scrollBg_->setVisible(n > 0);
  const double screen = Stage::get().display().height, inner = n * kRow;
  const int fewest = screen < 960 ? 2 : 3;
  const double least = n <= fewest ? fewest * kRow : (fewest + 0.5) * kRow;
  const double view = n <= 3 ? inner : std::max(least, std::min(inner, screen - 960 + listHeight_));
  scroll_->setSize(scroll_->width(), view);
  scroll_->setInnerSize({scroll_->width(), inner});
  const bool isRA = VornDFIsRA();
  std::optional<double> plusX;
  for (int i = 1; i <= n; ++i) {
    auto row = createView<buildInfoSingle>();
    row->initData(values[i].table(), record_["bid"]);
    row->setIndex(i);
    row.node()->setAnchor(0.5, 1);
    row.node()->setPosition(320, inner - (i - 1) * kRow);
    scroll_->addChild(row.node());
    rows_.push_back(row);
    if (auto x = row->getPlusX())
      plusX = !plusX ? *x : isRA ? std::min(*plusX, *x) : std::max(*plusX, *x);
  }
  if (plusX)
    for (const Handle<buildInfoSingle>& row : rows_) row->setPlusX(*plusX);
  scroll_->setBounces(inner > view);
  scroll_->setTouchEnabled(inner > view);
  scrollBg_->setSize(scrollBg_->width(), std::max(view + kOver + kUnder, least));
  if (innerBefore == scroll_->innerSize().height) scroll_->jumpToPercent(percentBefore);
}
