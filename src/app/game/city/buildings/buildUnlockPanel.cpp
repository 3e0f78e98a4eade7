// Unlocks a building that stands in the city but can't be used yet.
#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/game/city/buildings/buildCreateSingle.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "engine/scene/secondTap.h"
#include "engine/scene/stage.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double kRow = 40;

}  // namespace

class buildUnlockPanel : public basePanel {
 public:
  // {bid, iid, index, bLvl}: the building, its slot and the level to show.
  void initData(const Args& data) override;
  void onMessageListener() override;
  void onEnterPanel() override { VornDHideCurrentSceneViewAndMainUI({{"isHideMainUI", true}}); }
  void onExitPanel() override;

 protected:
  void ctor(const Args& params) override;

 private:
  void fitToScreen();
  bool isLocked() const;
  void updateUnlockConditions();  // shows the resources that are needed
  void unlock();

  Child<ScrollView> scroll_{this, "scrollUp"};
  Child<Button> unlock_{this, "btnUnlock"};
  Table record_;
  std::vector<Handle<buildCreateSingle>> rows_;
  double mostHeight_ = 0, listY_ = 0, buttonY_ = 0;
};

VIEW_CLASS(buildUnlockPanel);
VIEW_SAMPLE(buildUnlockPanel, [] {
  return Args{Table{{"bid", BUILDID::ELITE_PALACE}, {"iid", 0}, {"index", 302}, {"bLvl", 1}}};
});

void buildUnlockPanel::ctor(const Args&) {
  extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_new")
      ->setBackgroundAndTitleVisible(false);
  bindClick(*unlock_, own([this] { unlock(); }));
  // Looked up in nodeInfo, because the title has a button of the same name.
  bindClick(asCloser(node().at("nodeInfo").at("Button_close")), own([this] { closePanel(); }));
  fitToScreen();
}

// Fits the shade above and the box below to the screen, so that the building stays visible between
// them.
void buildUnlockPanel::fitToScreen() {
  const Rect window = node().at("Center_Panel").box();
  const double screen = Stage::get().display().height;
  Node &top = node().at("Top_Panel"), &bottom = node().at("Bottom_Panel");
  top.setSize(640, screen - window.y - window.height);
  Node& shade = top.at("Image_shade");
  shade.setSize(640, top.height());
  shade.setY(top.height() / 2);
  node().at("CCS_commonFramTitle_new").setY(top.height());
  bottom.setSize(640, window.y);
  Node& background = node().at("Bottom_Bg");
  const double more = window.y - background.height();
  background.setSize(background.width(), window.y);
  node().at("Bottom_bgColor").setSize(640, window.y);
  scroll_->setSize(scroll_->width(), scroll_->height() + more);
  Node& info = node().at("nodeInfo");
  info.setY(info.y() + more);
  mostHeight_ = scroll_->height();
  listY_ = scroll_->y();
  buttonY_ = unlock_->y();
}

void buildUnlockPanel::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_RESOURCE_UPDATE", [this](const Table&) {
    if (isLocked()) return updateUnlockConditions();
    // The resources have been spent and the building is unlocked. Shows this without waiting for
    // the answer to the request.
    VornDSendMessage("MESSAGE_MAINCITYVIEW_UNLOCK_FINISHED", {{"clientData", record_["index"]}});
  });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_UNLOCK_FINISHED", [this](const Table& m) {
    if (m["clientData"].integer() == record_["index"].integer()) closePanel();
  });
}

void buildUnlockPanel::onExitPanel() {
  VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD",
                   {{"offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD},
                    {"buildIndex", record_["index"]},
                    {"scale", 1},
                    {"skip", true}});
  VornDHideCurrentSceneViewAndMainUI({{"isHideMainUI", false}});
}

void buildUnlockPanel::initData(const Args& data) {
  record_ = data[0].table();
  const Value bid = record_["bid"];
  node()
      .at<Text>("labelDes")
      .setText(buildDescribeRead::getUpgradeDes(bid).value_or(buildDescribeRead::getDes(bid)));
  node().at<Text>("labelLvl").setText(i18n("common_text_100", {{"lv", record_["bLvl"]}}));
  node().at<Text>("labelName").setText(buildDescribeRead::getName(bid));
  updateUnlockConditions();
}

void buildUnlockPanel::updateUnlockConditions() {
  for (const Handle<buildCreateSingle>& row : rows_) row.node()->removeFromParent();
  rows_.clear();
  const auto can = buildLogic::isCanUpgrade(record_["bid"], record_["iid"], {}, true);
  const Table costs = can.data ? can.data->_retCostRes() : Table();
  const double inner = costs.size() * kRow, height = std::min(inner, mostHeight_);
  scroll_->setSize(scroll_->width(), height);
  scroll_->setInnerSize({scroll_->width(), inner});
  scroll_->setY(listY_ + mostHeight_ - height);
  scroll_->setBounces(height < inner);
  unlock_->setY(std::max(scroll_->y() / 2, buttonY_));
  for (const Value& cost : costs.values()) {
    const int index = int(rows_.size());
    auto row = createView<buildCreateSingle>(ViewTarget("buildUnlockSingle"));
    row->initData(
        Table{{"singleType", BUILD_CONDITION_TYPE_RES}, {"singleData", cost}, {"index", index}});
    row->setBtnCallBcak([costs](const BuildCondition& record) {
      openPanel("resourceBuyView", {record.singleData()["resid"], costs.copy()});
    });
    row.node()->setAnchor(0.5, 1);
    row.node()->setPosition(scroll_->width() / 2, inner - kRow * index);
    scroll_->addChild(row.node());
    rows_.push_back(row);
  }
  const bool areMet = std::ranges::all_of(rows_, [](const auto& row) { return row->getIsMet(); });
  unlock_->setEnabled(areMet);
}

bool buildUnlockPanel::isLocked() const {
  const auto building = playerCity().findBySlot(record_["index"].integer());
  return !building || building->state() == BUILD_STATE::LOCK;
}

void buildUnlockPanel::unlock() {
  unlock_->setEnabled(false);
  const int slot = record_["index"].integer();
  playerCity()
      .unlockBuildReq(slot, record_["bid"].integer())
      .then(own([this](const Answer& answer) {
        if (!answer.isDone()) updateUnlockConditions();
      }));
}
