// What the buttons of `buildCreateInfoPanel` do: build, upgrade and unlock, with a builder or
// immediately.
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/errDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/city/unlockedTroops.h"
#include "app/facade/costs/buildQueueSourceView.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/costs/livePrice.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/facade/native/userSDKManager.h"
#include "app/game/city/buildings/buildCreateInfoPanel.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/player/guideCtrl.h"
#include "engine/scene/secondTap.h"

namespace {

constexpr int kFirstTentStep = 12001;

}  // namespace

// ---- the two main buttons

// Calls `goOn`. If the work raises the castle to the level that ends the beginner's protection,
// asks the player first.
void buildCreateInfoPanel::afterCastleGate(Fn<void()> goOn) {
  const bool isGated = kind_->type != BUILD_OPERATE_TYPE::UNLOCK &&
                       tableBuildInfo_.bid == BUILDID::CASTLE && levelNow() == CASTLE_LV5_LIMITED;
  if (!isGated) return goOn();
  VornDShowMsgBox(i18n("common_text_928"), i18n("common_text_204"), {}, onYes(std::move(goOn)));
}

void buildCreateInfoPanel::btnUpCallBack() {
  afterCastleGate(own([this] { begin(); }));
}

void buildCreateInfoPanel::begin() {
  if ((buildType_ == CANT_BY_RES || buildType_ == CANT_BY_TOOL) &&
      VornDEnoughWarBadge(needWarBadgeBuy_, needWarBadgeID_))
    return VornDIsGameGuide() ? resBuyCallBack() : buyMissing();
  if (buildType_ == CANT_BY_BUILDER) return LightBlink();
  kind_->start(*this, OPERATE_MODE::NORMAL);
}

void buildCreateInfoPanel::buyMissing() {
  const BuildData& data = tableBuildInfo_.buildData;
  Table missing;
  for (const Value& cost : costList().values()) {
    const double lacking = cost["rescount"].num() - cost["curcount"].num();
    if (!cost["isreach"].isTrue() && lacking > 0)
      missing.push(Table{{"resid", cost["resid"]}, {"rescount", lacking}});
  }
  for (const Table& items : {data._retCostTools(), data._retCostWEs()})
    for (const Value& item : items.values())
      if (!item["isreach"].isTrue())
        missing.push(Table{{"resid", item["toolid"]},
                           {"rescount", item["toolcount"].num() - item["curcount"].num()}});
  auto shop = VornDCreatePanel("buildCreateResBuy");
  shop->initData(
      Args{Table{{"resToGold", data._resToGold() + data._toolToGold() + data._WEToGold()},
                 {"retCostRes", missing}},
           kind_->shopType});
  shop->call("setBuyResCallBack", {Value(own([this](const Args&) { resBuyCallBack(); }))});
  shop->show();
}

void buildCreateInfoPanel::resBuyCallBack() {
  if (kind_->type != BUILD_OPERATE_TYPE::UNLOCK) kind_->start(*this, OPERATE_MODE::GOLD_REPLACE);
}

void buildCreateInfoPanel::btnUpNowCallBack() {
  // The first of two quick taps may have completed an upgrade at once. The button then stands for
  // the next level, which the player didn't mean.
  if (isSecondTap()) return;
  if (kind_->startNow) kind_->startNow(*this);
}

void buildCreateInfoPanel::askBuildNow() {
  if (costsNothingNow()) return build(OPERATE_MODE::IMMEDIATELY);
  askNow("common_text_744", "common_text_379", &buildCreateInfoPanel::buildNow);
}

void buildCreateInfoPanel::askUpgradeNow() {
  afterCastleGate(own([this] {
    if (costsNothingNow()) return upgrade(OPERATE_MODE::IMMEDIATELY);
    askNow("common_text_745", "common_text_378", &buildCreateInfoPanel::upgradeNow);
  }));
}

void buildCreateInfoPanel::askNow(const char* question, const char* confirm,
                                  void (Self::*answered)(int)) {
  auto price = own([this] { return tableBuildInfo_.buildData._immediatelyGold(); });
  followPrice(
      VornDShowBuyBox(i18n(question, {{"name", buildDescribeRead::getName(tableBuildInfo_.bid)}}),
                      price(), i18n(confirm),
                      own([this, answered](int answer) { (this->*answered)(answer); })),
      price);
}

bool buildCreateInfoPanel::canPayNow() const {
  return VornDEnoughWarBadge(needWarBadgeBuy_, needWarBadgeID_) &&
         VornDEnoughGold(tableBuildInfo_.buildData._immediatelyGold());
}

void buildCreateInfoPanel::buildNow(int answer) {
  if (answer == MSGBOX_CALLBACK_YES && canPayNow()) build(OPERATE_MODE::IMMEDIATELY);
}

void buildCreateInfoPanel::upgradeNow(int answer) {
  if (answer == MSGBOX_CALLBACK_YES && canPayNow()) upgrade(OPERATE_MODE::IMMEDIATELY);
}

// ---- building and upgrading

// Returns the OPERATE_MODE for the request. Work that takes no time is done immediately, and is
// free if nothing is missing.
int buildCreateInfoPanel::modeOf(int mode) const {
  if (!isFree_) return mode;
  if (isEnough_) return OPERATE_MODE::FREE;
  return mode == OPERATE_MODE::GOLD_REPLACE ? OPERATE_MODE::IMMEDIATELY : mode;
}

void buildCreateInfoPanel::build(int wanted) {
  const int mode = modeOf(wanted), slot = tableBuildInfo_.buildIndex;
  const Value bid = tableBuildInfo_.bid;
  const std::string_view result = buildLogic::build(slot, mode, tableBuildInfo_.buildData, bid);
  if (result == gErrDef::Err_None) {
    VornDSendMessage("MESSAGE_MAINCITYVIEW_CREATE_BUILD", {{"buildID", slot}, {"buildCfgID", bid}});
    playerCity().addBuildReq(slot, mode, bid.integer());
    if (bid == BUILDID::MILITARY_TENT && !VornDIsGameGuide())
      module<guideCtrl>().CompleteGuideStep(kFirstTentStep);
    return VornDRemoveAllPrePanelFromManager(this);
  }
  if (result == gErrDef::Err_CHARGE_QUEUE_TIME_NOT_REACH || buildType_ == NEED_BUY_BUILDER)
    return openBuilderSources([this, mode] {
      reloadScroll();
      // Unlike `build`, `begin` also offers to buy missing resources.
      mode == OPERATE_MODE::NORMAL ? begin() : build(mode);
    });
  if (result == gErrDef::Err_QUEUE_BUSY) LightBlink();
}

void buildCreateInfoPanel::upgrade(int wanted) {
  const int mode = modeOf(wanted), slot = tableBuildInfo_.buildIndex;
  const Value bid = tableBuildInfo_.bid, iid = tableBuildInfo_.iid;
  const Ref<buildingEntity> entity = tableBuildInfo_.buildEntity;
  if (entity && !entity->checkCanTrainOrUpgrade()) return;
  const std::string_view result =
      buildLogic::upgrade(slot, mode, tableBuildInfo_.buildData, false, bid);
  if (result == gErrDef::Err_None) {
    const double seconds = tableBuildInfo_.buildData._costtime();
    if (mode == OPERATE_MODE::FREE) VornDCreatrNewLoading(this, {}, {.immediately = true});
    using namespace CITYBUILD_HARVESTSTATE;
    if (entity && buildLogic::getOutBuildIsResBuild(bid) &&
        entity->getHarvestState() != CITYBUILD_HARVESTSTATE_NONE)
      entity->harvestRes();
    VornDSendMessage("MESSAGE_BUILD_UPGRADE", {{"index", slot}, {"bid", bid}, {"iid", iid}});
    const int next = playerCity().getBuildMaxLv(bid).lv + 1;
    const bool isLast = levelNow() + 1 >= cityltCtrl::buildAttr(bid, BUILD_ATTR::MAXLV).integer();
    const Request order = playerCity().upgradeBuildReq(slot, mode, bid.integer());
    order.then([bid, next](const Answer& answer) {
      if (answer.isDone()) VornDSetArmyBuildingInQueue(bid, next);
    });
    if ((mode == OPERATE_MODE::IMMEDIATELY || seconds <= 0) && !isLast) {
      VornDRemoveAllPrePanelFromManager(this, true);
      mildGuideManager::clean();  // the guide doesn't continue to the next level
      awaited_ = {bid.integer(), iid.integer(), levelNow() + 1};
      setBuildBtnTouchEnable(false);
      order.then(own([this, ordered = awaited_](const Answer&) {
        if (awaited_ == ordered) awaited_ = {};
        resUpdate();  // shows the costs of the next level
      }));
      return;
    }
    VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD",
                     {{"offsetType", MAINCITYVIEW_OFFSET_TYPE_RECOVER}});
    return VornDRemoveAllPrePanelFromManager(this);
  }
  if (result == gErrDef::Err_CHARGE_QUEUE_TIME_NOT_REACH || buildType_ == NEED_BUY_BUILDER)
    return openBuilderSources(
        [this, mode] { buildType_ == NEED_BUY_BUILDER ? reloadScroll() : upgrade(mode); });
  if (result == gErrDef::Err_QUEUE_BUSY) LightBlink();
}

void buildCreateInfoPanel::openBuilderSources(Fn<void()> hired) {
  auto sources = VornDCreatePanel("buildQueueSourceView").as<buildQueueSourceView>();
  sources->show();
  sources->setHandle(own([hired = std::move(hired)](const Args& answer) {
    if (!answer.empty() && answer[0] == MSGBOX_CALLBACK_YES) hired();
    return Value();
  }));
}

void buildCreateInfoPanel::LightBlink() {
  VornDShowMsgTip(i18n("common_text_743"), "icon_builder.png", up_.get());
}

// ---- unlocking

void buildCreateInfoPanel::unlockBuild() {
  playerCity().unlockBuildReq(tableBuildInfo_.buildIndex, tableBuildInfo_.bid.integer());
  closePanel();
}

void buildCreateInfoPanel::unlockArea() {
  const Value areaid = tableBuildInfo_.areaid;
  playerCity().openGroundReq(areaid.integer());
  VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD",
                   {{"offsetType", MAINCITYVIEW_OFFSET_TYPE_RECOVER}});
  VornDSendMessage("MESSAGE_MAINCITYVIEW_SHOW_LOCKAREA_REQ_LOADING", {{"areaid", areaid}});
  VornDRemoveAllPrePanelFromManager(this);
}

// ---- the rest

void buildCreateInfoPanel::btnUnlockedCallBack() {
  openPanel("buildUnlockedSingleInfoView", {tableBuildInfo_.bid, tableBuildInfo_.unlockedID});
}

void buildCreateInfoPanel::reportWarBadgeNotEnough() {
  for (const Value& badge : tableBuildInfo_.buildData._retCostWEs().values()) {
    if (badge["isreach"].isTrue()) continue;
    return userSDKManager::logEvent(TDonEvent::click_war_badge_not_enough,
                                    Table{{"buildId", tableBuildInfo_.bid}});
  }
}
