// Chooses a building for a free plot: a list of buildings over the city, with a preview of the
// selected one on the plot.
#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelInUse.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/common/widgets/lists/commonListView.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/guideDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/city/cityOverlays.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/game/city/buildings/buildCreateInfoPanel.h"
#include "app/game/city/buildings/buildCreateScrollSingle.h"
#include "app/game/city/buildings/buildTarget.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/player/guideCtrl.h"

class buildCreatePanel : public touchBaseView {
 public:
  void initData(const Args& data) override {
    setBuildTypeAndData(data[0].integer(), data[1].integer(), data[2]);
  }
  // `buildType` is a BUILD_TYPE, `buildIndex` the city's slot, and `targetBid` the building to
  // select first.
  void setBuildTypeAndData(int buildType, int buildIndex, const Value& targetBid);
  Node* gameGuide_getTarget(std::string_view name, const Table& parameters = {}) override;
  void onMessageListener() override;
  void onEnterPanel() override { VornDHideCurrentSceneViewAndMainUI({{"isHideMainUI", true}}); }
  void onExitPanel() override;

 protected:
  void ctor(const Args& params) override;

 private:
  int preselected(const Table& entries, const Value& targetBid) const;
  void select(int index, bool isJump = false);
  void selectBuilding(BuildingId bid);
  void chosen(const buildCreateScrollSingle& cell);
  bool isCovered() const { return VornDSearchPanelFromManager(this) && panelInUse() != this; }
  Value lacking() const;
  void openBuild();
  void jump();
  void removePreview() {
    VornDSendMessage("MESSAGE_MAINCITYVIEW_REMOVE_BUILD_PREVIEW_NEW", {{"index", buildIndex_}});
  }

  Child<Node> listNode_{this, "ListView_build"}, bottom_{this, "Bottom_Panel"};
  Child<Button> build_{this, "Button_build"}, jump_{this, "Button_jump"};
  Child<Text> des_{this, "Text_des"}, count_{this, "Text_count"}, need_{this, "Text_need"};
  Child<Node> mark_{this, "Sprite_mark"}, needBg_{this, "Panel_needBg"};
  Handle<commonListView> list_;
  int buildType_ = BUILD_TYPE::INNER, buildIndex_ = 0;
  int selected_ = -1;
  Table entry_;
  BuildData buildData_;
  bool isJumping_ = false;
};

VIEW_CLASS(buildCreatePanel);
VIEW_OPERATION(buildCreatePanel, setBuildTypeAndData);
VIEW_SAMPLE(buildCreatePanel, [] { return Args{BUILD_TYPE::OUTER, 0}; });
VIEW_PHASE(buildCreatePanel, needs, [] {
  return Args{BUILD_TYPE::OUTER, 0, BUILDID::CRYSTAL_MINE};
});

void buildCreatePanel::ctor(const Args&) {
  if (basePanel* top = VornDCurrentTopPanelFromManager()) top->closePanel();
  setBackGround(0);
  bindBtnClose();
  isHidePrePanel = true;
  extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_new")
      ->setBackgroundAndTitleVisible(false);
  list_ = createView<commonListView>(listNode_.get());
  list_->setQuickRefresh(true);
  list_->setDistanceMultiple(0.1);
  list_->setHandle([this](Node& item, bool, int) { chosen(item.as<buildCreateScrollSingle>()); });
  for (Node* part : {static_cast<Node*>(&*jump_), static_cast<Node*>(&*count_),
                     static_cast<Node*>(&*need_), &*mark_, &*needBg_})
    part->setVisible(false);
  bindClick(*build_, own([this] { openBuild(); }));
  bindClick(*jump_, own([this] { jump(); }));
  bindClick(node().at("Button_prev"), own([this] { select(selected_ - 1); }));
  bindClick(node().at("Button_next"), own([this] { select(selected_ + 1); }));
}

void buildCreatePanel::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK", [this](const Table&) {
    // The server may have carried out an earlier order of the player, so that the plot is taken.
    if (playerCity().findBySlot(buildIndex_)) return closePanel();
    // While another panel covers this one, the selected building is kept.
    setBuildTypeAndData(buildType_, buildIndex_, isCovered() ? entry_["bid"] : Value());
  });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_BUILD_CREATE_POINT", [this](const Table& m) {
    if (!m["bid"].isNothing()) selectBuilding(m["bid"]);
  });
}

void buildCreatePanel::onExitPanel() {
  if (!isJumping_) {
    VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD",
                     {{"offsetType", MAINCITYVIEW_OFFSET_TYPE_RECOVER}});
    removePreview();
  }
  VornDHideCurrentSceneViewAndMainUI({{"isHideMainUI", false}});
}

Node* buildCreatePanel::gameGuide_getTarget(std::string_view name, const Table& parameters) {
  if (name != "Button_build_mild_guide") return node().find(name);
  const Value bid = mildGuideManager::getVariate("buildCreatePanelMildGuide", "bid");
  for (const Node* item : list_->getItems())
    if (const Table& entry = item->as<buildCreateScrollSingle>().entry(); entry["bid"] == bid)
      return entry["iscanbuild"].isTrue() ? build_.get() : jump_.get();
  return build_.get();
}

// ---- the list

void buildCreatePanel::setBuildTypeAndData(int buildType, int buildIndex, const Value& targetBid) {
  buildType_ = buildType;
  buildIndex_ = buildIndex;
  const Table entries = buildLogic::getCanBuildList(buildType);
  list_->removeAllChildren();
  selected_ = preselected(entries, targetBid);
  int index = 0;
  for (const Value& entry : entries.values()) {
    auto cell = createView<buildCreateScrollSingle>();
    cell->initData(entry.table());
    cell->setIndex(index++);
    list_->pushBackCustomItem(cell.node());
  }
  if (index > 0) select(selected_, true);
  VornDUpdateBuildingBg(node(), *bottom_);
}

// Returns the index of the building to select first, -1 for none. The guide to the first military
// tent lets the player select the tent, so the list starts at the tent's neighbour.
int buildCreatePanel::preselected(const Table& entries, const Value& targetBid) const {
  Value wanted = mildGuideManager::getVariate("buildCreatePanel", "bid");
  if (wanted.isNothing()) wanted = targetBid;
  int found = -1;
  for (int i = 0; i < entries.size(); ++i)
    if (!wanted.isNothing() && entries[i + 1]["bid"].num() == wanted.num()) found = i;
  const bool isGuided = found >= 0 && wanted.num() == BUILDID::MILITARY_TENT &&
                        module<guideCtrl>().isGuideNotCompleted(gGuideModule::BUILD_BUILDING);
  if (!isGuided) return found;
  VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE", {{"guideModule", gGuideModule::BUILD_BUILDING}});
  return found > 0 ? found - 1 : entries.size() > 1 ? 1 : found;
}

void buildCreatePanel::select(int index, bool isJump) {
  const int last = int(list_->getItems().size()) - 1;
  index = std::clamp(index, 0, std::max(0, last));
  if (!isJump) return list_->scrollTo(index);
  list_->jumpToItem(index);
  list_->setCurSelectedIndex(index);
}

void buildCreatePanel::selectBuilding(BuildingId bid) {
  int found = -1;
  for (const Node* item : list_->getItems()) {
    const auto& cell = item->as<buildCreateScrollSingle>();
    if (cell.entry()["bid"].num() == bid.num()) found = cell.getIndex();
  }
  select(found);
  selected_ = found;
}

// Returns the first unmet condition, or nothing if the only obstacle is that the city can't have
// more buildings of this kind.
Value buildCreatePanel::lacking() const {
  for (const Value& condition : buildData_._retPreCond().values())
    if (!condition["isreach"].isTrue()) return condition;
  return {};
}

void buildCreatePanel::chosen(const buildCreateScrollSingle& cell) {
  if (isCovered()) return;
  entry_ = cell.entry();
  selected_ = cell.getIndex();
  const Value bid = entry_["bid"];
  const bool canBuild = entry_["iscanbuild"].isTrue();
  des_->setText(buildDescribeRead::getBrief(bid));
  count_->setVisible(buildType_ == BUILD_TYPE::OUTER);
  count_->setText(
      i18n("common_text_739", {{"cur", playerCity().getBuildCount(bid)},
                               {"max", cityltCtrl::buildAttr(bid, BUILD_ATTR::BMAXCOUNT)}}));
  build_->setEnabled(canBuild);
  buildData_ = buildLogic::isCanBuild(bid, true).data.value_or(BuildData());
  const Value first = canBuild ? Value() : lacking();
  for (Node* part : {static_cast<Node*>(&*need_), &*mark_, &*needBg_, static_cast<Node*>(&*jump_)})
    part->setVisible(!first.isNothing());
  if (!first.isNothing()) {
    need_->setText(i18n("common_text_763", {{"name", buildDescribeRead::getName(first["bid"])},
                                            {"level", first["blv"].text()}}));
    jump_->setTitle(i18n("common_text_382"));
  }
  if (buildIndex_ == 0) return;
  const Table preview{{"index", buildIndex_}, {"bid", bid}};
  VornDSendMessage("MESSAGE_MAINCITYVIEW_ADD_BUILD_PREVIEW", preview);
  VornDSendMessage("MESSAGE_MAINCITYVIEW_ADD_BUILD_PREVIEW_NEW", preview);
}

// ---- buttons

void buildCreatePanel::openBuild() {
  // The player may tap while the list is still scrolling to the selected building.
  select(selected_, true);
  // The player may have bought what was missing since selecting the building.
  buildData_ = buildLogic::isCanBuild(entry_["bid"], true).data.value_or(buildData_);
  auto panel = VornDCreatePanel("buildCreateInfoPanel").as<buildCreateInfoPanel>();
  panel->setFromCreate(true);
  panel->initBuildData(
      {{"buildID", entry_},
       {"buildData", buildData_},
       {"buildType", Table{{"buildType", buildType_}, {"buildIndex", buildIndex_}}}});
  panel->show();
}

void buildCreatePanel::jump() {
  const Value bid = lacking()["bid"];
  if (bid.isNothing()) return;
  const BuildTarget target = buildTargetOf(bid);
  isJumping_ = true;
  removePreview();
  if (!target.canBeUpgraded) {
    const Ref<Node> kept(&node());
    VornDRemoveAllPrePanelFromManager(this);
    return VornDSendMessage(
        "MESSAGE_MAINCITYVIEW_OFFSET_BUILD_TIP_HAND",
        {{"offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD_TIP_HAND}, {"bid", bid}});
  }
  auto panel = VornDCreatePanel("buildCreateInfoPanel").as<buildCreateInfoPanel>();
  panel->initUpgradeData(
      {{"bid", bid}, {"iid", target.iid}, {"index", target.index}, {"buildEntity", target.entity}});
  panel->show();
  panel->setSkip(true);
  panel->setBuildIndex(target.index);
  VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD",
                   {{"noScaleDuration", true},
                    {"noOffsetDuration", true},
                    {"offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD},
                    {"buildIndex", target.index},
                    {"scale", target.zoom},
                    {"showName", true}});
  closePanel();
}
