#include "app/game/city/buildings/buildCreateInfoPanel.h"

#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/strings/numberText.h"
#include "app/common/tables/pairsOf.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/city/guideDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/city/cityOverlays.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/native/userSDKManager.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/playerBonus.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/schedule/luckyDayActivityCtrl.h"

namespace {

// Height of the label in the button, without and with a time below it.
constexpr double kLabelAlone = 37.5, kLabelOverTime = 51;
constexpr double kMiddle = 320;
constexpr double WELevelProMin = 15,
                 WELevelProMax = 85;  // ends of the war levels' dial, in percent
constexpr int kCastleSlot = 1050;
constexpr Color kEnough{255, 255, 0}, kShort{255, 0, 0}, kGuarded{0, 255, 0};
constexpr double kTipGap = 10;

Table upgradeOf(int bid, int iid = 0) {
  const Ref<buildingEntity> entity = module<cityBuildMgr>().getBuildByBid(bid, iid);
  return {{"bid", bid},
          {"iid", iid},
          {"index", entity ? entity->getBuildIndex() : 0},
          {"buildEntity", entity}};
}

}  // namespace

VIEW_CLASS(buildCreateInfoPanel);
VIEW_OPERATION(buildCreateInfoPanel, doCheckAreaUnlockGuide);
VIEW_OPERATION(buildCreateInfoPanel, resCallback);

VIEW_SAMPLE(buildCreateInfoPanel, [] {
  return Args{upgradeOf(BUILDID::FARM), BUILD_OPERATE_TYPE::UPGRADE};
});
VIEW_PHASE(buildCreateInfoPanel, castle, [] {
  return Args{upgradeOf(BUILDID::CASTLE), BUILD_OPERATE_TYPE::UPGRADE};
});
VIEW_PHASE(buildCreateInfoPanel, luckyDay, [] {
  module<luckyDayActivityCtrl>().setEffect(gLuckyDayActivityEffectType::BUILD_UPGRADE);
  return Args{upgradeOf(BUILDID::FARM), BUILD_OPERATE_TYPE::UPGRADE};
});
VIEW_PHASE(buildCreateInfoPanel, war, [] {
  return Args{upgradeOf(BUILDID::MIRACLE), BUILD_OPERATE_TYPE::UPGRADE};
});
VIEW_PHASE(buildCreateInfoPanel, busyBuilders, [] {
  constexpr int kWorks[] = {BUILDID::MATERIAL_WORKSHOP, BUILDID::CHARIOT_PLANT};
  for (int i = 0; const int qtype : buildLogic::builderQueues()) {
    const Table work{{"bid", kWorks[i++]}, {"iid", 0}};
    playerCity().find(work["bid"], 0)->state(BUILD_STATE::UPGRADEING);
    askModule("queues", "start", {qtype, 200000, work});
  }
  return Args{upgradeOf(BUILDID::FARM), BUILD_OPERATE_TYPE::UPGRADE};
});
VIEW_PHASE(buildCreateInfoPanel, locked, [] {
  playerCity().find(BUILDID::CASTLE, 0)->lv(15);
  return Args{upgradeOf(BUILDID::ELITE_PALACE), BUILD_OPERATE_TYPE::UNLOCK_BUILD};
});
VIEW_PHASE(buildCreateInfoPanel, area, [] { return Args{4, BUILD_OPERATE_TYPE::UNLOCK}; });
VIEW_PHASE(buildCreateInfoPanel, build, [] {
  return Args{Table{{"buildID", Table{{"bid", BUILDID::SAWMILL}}},
                    {"buildData", buildLogic::isCanBuild(BUILDID::SAWMILL, true).data.value()},
                    {"buildType", Table{{"buildType", 1}, {"buildIndex", 0}}}},
              BUILD_OPERATE_TYPE::BUILD};
});

void buildCreateInfoPanel::ctor(const Args&) {
  setBackGround(0);
  bindBtnClose();
  isHidePrePanel = true;
  if (auto title = extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_new"))
    title->setBackgroundAndTitleVisible(false);
  boxes_ = {
      vBox(*btns_, {"Panel_btnBorder", "Panel_freeTip", "Panel_onlyBtns"}),
      vBox(*des_, {"Text_nextLv", "Node_line", "Text_des", "Panel_unlockInfo", "Panel_upgradeDes"}),
      vBox(*bottom_, {"Node_border", "Panel_des", "Panel_scrollBg", "Panel_btns"})};
  boxes_[1].setTopPadding(6);
  boxes_[1].setBottomPadding(8);
  upPlace_ = up_->position();
  listHeight_ = scroll_->height();
  needWarBadgeID_ = gBadgeItemID::COMMON_BADGE_ID;
  needWarBadgeType_ = gBadgeExchangeType::COMMON_BADGE_TYPE;

  node().at<Text>("Text_freeTip").setMarkup(true);
  showFreeTip();

  bindClick(*up_, own([this] { btnUpCallBack(); }));
  bindClick(*upNow_, own([this] { btnUpNowCallBack(); }));
  bindClick(*help_, [] { userSDKManager::showSingleFAQ(userSDKManager::FAQSingleType::WAR_LV); });
  bindClick(*unlocked_, own([this] { btnUnlockedCallBack(); }));
  bindClick(node().at("Button_free_info"), [] { openPanel("freeTimeSourceView"); });
  node().add(make<Node>(), 5)->setGroupID(kGuideGroup, true);
  scroll_->onScroll(own([this](ScrollEvent event) {
    if (event == ScrollEvent::Scrolling) removeGuideFinger();
  }));
  luckyDay_->setVisible(false);
  warDial_.emplace(*this, warLevelDial::Range{WELevelProMin, WELevelProMax, 180});
  resetLayout();
}

void buildCreateInfoPanel::showFreeTip() {
  Text& tip = node().at<Text>("Text_freeTip");
  tip.setText(i18n_html("common_text_4796", {{"time", int(buildLogic::getFreeSpeedUpTime() / 60)}},
                        {{"time", Table{{"color", "#06A220"}}}}));
  VornDToCenterEx({&tip, &node().at("Button_free_info")}, kMiddle, VornDFIsRA(), kTipGap, true);
}

void buildCreateInfoPanel::onMessageListener() {
  followBonuses(*this, [this] {
    showFreeTip();
    resUpdate();
  });
  for (MessageName change :
       {MessageName("MESSAGE_RESOURCE_UPDATE"), MessageName("MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK"),
        MessageName("MESSAGE_SERVER_BADGE_EXCHANGE_BACK"),
        MessageName("MESSAGE_SERVER_LUCKY_BLESS_INFO_CHANGED")})
    VornDAddMessage(this, change, [this](const Table&) { resUpdate(); });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK", [this](const Table& m) {
    if (kind_->type == BUILD_OPERATE_TYPE::UNLOCK) return;
    const bool isOwn = m["bid"] == tableBuildInfo_.bid && m["iid"] == tableBuildInfo_.iid;
    if ((isOwn || kind_->type == BUILD_OPERATE_TYPE::BUILD) && hasBegun()) return closePanel();
    if (!isOwn) resUpdate();
  });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_UNLOCK_FINISHED", [this](const Table& m) {
    if (kind_->type == BUILD_OPERATE_TYPE::UNLOCK && m["areaid"] == tableBuildInfo_.areaid)
      closePanel();
  });
  VornDAddMessage(this, "MESSAGE_LORDINFO_UPDATE_BASE", [this](const Table&) { showPrice(); });
  // The discount of the lucky day changes the costs.
  VornDAddMessage(this, "MESSAGE_SERVER_LUCKY_DAY_UPDATE", [this](const Table&) {
    if (kind_->type == BUILD_OPERATE_TYPE::UPGRADE) resUpdate();
  });
  VornDAddMessage(this, "MESSAGE_CHEAT_BUILD_SUCCESS",
                  [this](const Table&) { VornDCloseLoading(this); });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_SHOW_CASTLE_EFFECT",
                  [this](const Table&) { closePanel(); });
}

void buildCreateInfoPanel::onEnterPanel() {
  VornDHideCurrentSceneViewAndMainUI({{"isHideMainUI", true}});
}

// Moves the city's camera to the building at `curBuildIndex_`, or back to its previous place. If
// the build list lies below this panel, the camera stays as it is.
void buildCreateInfoPanel::onExitPanel() {
  const Table recover{{"offsetType", MAINCITYVIEW_OFFSET_TYPE_RECOVER}};
  const Table focus{{"offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD},
                    {"buildIndex", curBuildIndex_},
                    {"scale", 1},
                    {"skip", true},
                    {"showName", "no"}};
  bool isFocused = isSkip_ && !curBuildIndex_.isNothing(), isMoved = true;
  if (kind_->type == BUILD_OPERATE_TYPE::BUILD) {
    const int slot = tableBuildInfo_.buildIndex;
    if (slot == cityBuildConstDef::buildIndexDef::index_Miracle) {
      VornDSendMessage("MESSAGE_MAINCITYVIEW_REMOVE_BUILD_PREVIEW_NEW", {{"index", slot}});
      VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD", recover);
    }
    isMoved = !isFromCreate_;
    isFocused = !curBuildIndex_.isNothing() && curBuildIndex_ != kCastleSlot;
  }
  if (isMoved) VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD", isFocused ? focus : recover);
  VornDHideCurrentSceneViewAndMainUI({{"isHideMainUI", false}});
}

// ---- purposes of the panel

void buildCreateInfoPanel::initData(const Args& data) {
  switch (data[1].integer()) {
    case BUILD_OPERATE_TYPE::BUILD:
      return initBuildData(data[0].table());
    case BUILD_OPERATE_TYPE::UPGRADE:
      return initUpgradeData(data[0].table());
    case BUILD_OPERATE_TYPE::UNLOCK_BUILD:
      return initUnlockBuildData(data[0].table());
    case BUILD_OPERATE_TYPE::UNLOCK:
      return initUnlockData(data[0].integer());
  }
}

void buildCreateInfoPanel::initBuildData(const Table& info) {
  load(BUILD_OPERATE_TYPE::BUILD, {.bid = info["buildID"]["bid"],
                                   .buildData = info["buildData"],
                                   .buildIndex = info["buildType"]["buildIndex"].integer()});
}

void buildCreateInfoPanel::initUpgradeData(const Table& info) {
  const Ref<buildingEntity> entity = info["buildEntity"].object<buildingEntity>();
  if (auto can = buildLogic::isCanUpgrade(info["bid"], info["iid"], {}, true); can.data)
    load(BUILD_OPERATE_TYPE::UPGRADE,
         {.bid = info["bid"],
          .iid = info["iid"],
          .buildEntity = entity,
          .buildData = *can.data,
          // The building may have been moved since it was chosen.
          .buildIndex = entity ? entity->getBuildIndex() : info["index"].integer()});
  else
    closeSoon();  // the building has reached its last level by now, or is gone
  reportWarBadgeNotEnough();
}

void buildCreateInfoPanel::initUnlockBuildData(const Table& info) {
  if (auto can = buildLogic::isCanUnLock(info["bid"], info["iid"], true); can.data)
    load(BUILD_OPERATE_TYPE::UNLOCK_BUILD,
         {.bid = info["bid"],
          .iid = info["iid"],
          .buildEntity = info["buildEntity"].object<buildingEntity>(),
          .buildData = *can.data,
          .buildIndex = info["index"].integer()});
  reportWarBadgeNotEnough();
}

void buildCreateInfoPanel::initUnlockData(int areaid) {
  Table costs;
  const Table prices = cityltCtrl::getOpenGoundInfo(areaid, BUILD_LVINFO::COSTRES).table();
  for (const auto& [id, count] : pairsOf(prices)) {
    const double needed = count.num(), owned = playerCity().getResCount(id);
    if (needed > 0)
      costs.push(Table{
          {"resid", id}, {"rescount", needed}, {"curcount", owned}, {"isreach", owned >= needed}});
  }
  load(BUILD_OPERATE_TYPE::UNLOCK, {.buildData = Table{{"_retCostRes", costs},
                                                       {"_retPreCond", Table()},
                                                       {"_retCostTools", Table()},
                                                       {"_buildQueueList", Table()},
                                                       {"_retCostWEs", Table()}},
                                    .areaid = areaid});
  if (up_->isVisible() && !VornDIsGameGuide())
    VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE", {{"guideModule", gGuideModule::AREA_UNLOCK}});
}

Table buildCreateInfoPanel::upgradeInfo() const {
  return {{"bid", tableBuildInfo_.bid},
          {"iid", tableBuildInfo_.iid},
          {"buildEntity", tableBuildInfo_.buildEntity},
          {"index", tableBuildInfo_.buildIndex}};
}

// Closes the panel a moment later, because the code that opens the panel has yet to call `show`.
void buildCreateInfoPanel::closeSoon() {
  VornDCreateDelayTimer(
      this, [this] { closePanel(); }, 0.01);
}

// Whether the work has already begun. The player may have ordered it before reopening the panel.
bool buildCreateInfoPanel::hasBegun() const {
  const auto building = playerCity().findBySlot(tableBuildInfo_.buildIndex);
  return building && (kind_->type == BUILD_OPERATE_TYPE::BUILD ||
                      !module<cityBuildMgr>().entityOf(*building)->checkCanTrainOrUpgrade());
}

void buildCreateInfoPanel::resUpdate() {
  buildType_ = CAN_BUILD;
  kind_->reload(*this);
}

// ---- filling

void buildCreateInfoPanel::load(int type, Work work) {
  kind_ = std::ranges::find(kWorkKinds, type, &WorkKind::type);
  tableBuildInfo_ = std::move(work);
  guardianIsOpen_ = false;
  if (type != BUILD_OPERATE_TYPE::BUILD && type != BUILD_OPERATE_TYPE::UNLOCK) updateLuckyDay();
  if (type == BUILD_OPERATE_TYPE::UPGRADE)
    guardianIsOpen_ =
        askModule("kingdomGuardianCtrl", "getGuardianHistory", {levelNow()}).table().size() > 1;
  resetLayout();
  kind_->showView(*this);
  showPrice();
  setBuildBtnTouchEnable(true);
  initScroll();
  layoutAll();
}

void buildCreateInfoPanel::resetLayout() {
  for (Node* part :
       {btns_.get(), static_cast<Node*>(scroll_.get()), scrollBg_.get(), des_.get(),
        upgradeDes_.get(), unlockInfo_.get(), static_cast<Node*>(description_.get()), line_.get(),
        static_cast<Node*>(nextLv_.get()), static_cast<Node*>(help_.get()), war_.get()})
    part->setVisible(false);
}

void buildCreateInfoPanel::layoutAll() {
  for (vBox& box : boxes_) box.layout();
  background_->setSize(bottom_->size());
  background_->setPosition(bottom_->width() / 2, bottom_->height() / 2);
  scroll_->setY(scrollBg_->box().y + scrollBg_->height() - 7);
  updateBgSize();
}

void buildCreateInfoPanel::updateBgSize() {
  VornDUpdateBuildingBg(node(), *bottom_, {.nodeWar = war_.get()});
}

int buildCreateInfoPanel::levelNow() const {
  auto cell = playerCity().getBuildCell(tableBuildInfo_.bid, tableBuildInfo_.iid);
  return cell ? cell->info().lv() : 0;
}

void buildCreateInfoPanel::showBuildView() {
  const Value bid = tableBuildInfo_.bid;
  for (Node* part : {&*btns_, &*des_, static_cast<Node*>(&*description_)}) part->setVisible(true);
  description_->setText(bid == BUILDID::MIRACLE ? buildDescribeRead::getBrief(bid)
                                                : buildDescribeRead::getDes(bid));
  if (bid == BUILDID::MIRACLE) {
    const Table preview{{"index", tableBuildInfo_.buildIndex}, {"bid", bid}};
    VornDSendMessage("MESSAGE_MAINCITYVIEW_ADD_BUILD_PREVIEW", preview);
    VornDSendMessage("MESSAGE_MAINCITYVIEW_ADD_BUILD_PREVIEW_NEW", preview);
  }
  up_->setTitle("");
  upText_->setText(i18n("common_text_042"));
  nowText_->setText(i18n("common_text_379"));
}

void buildCreateInfoPanel::showUpgradeView() {
  const Value bid = tableBuildInfo_.bid, iid = tableBuildInfo_.iid;
  btns_->setVisible(true);
  des_->setVisible(true);
  up_->setTitle("");
  upText_->setText(i18n("common_text_055"));
  nowText_->setText(i18n("common_text_378"));
  const int lv = levelNow();
  if (const buildLogic::WarLevel war = buildLogic::isBuildWarLv(lv); war.isWarLv) {
    description_->setVisible(true);
    description_->setText(i18n("buildDes_upgrade_brief_301"));
    if (!buildLogic::isBuildingUnlock(bid, iid) || buildLogic::buildLvIsFull(bid, iid))
      return closeSoon();
    warLv_ = war.warLv;
    warCurPro_ = war.progress;
    warToLv_ = buildLogic::transformBuildLvToWarLv(lv + 10);
    unlocked_->setVisible(false);
    return initWarView();
  }
  nextLv_->setVisible(true);
  nextLv_->setText(i18n("build_create_info_next_lvl", {{"lvl", lv + 1}}));
  line_->setVisible(true);
  buildDescribeRead::getUpgradeDes(bid) ? showUnlockedInfo() : initUpgradeDes();
}

void buildCreateInfoPanel::showUnlockView(const std::string& description) {
  for (Node* part : {&*btns_, &*des_, static_cast<Node*>(&*description_)}) part->setVisible(true);
  description_->setText(description);
  upText_->setText("");
  up_->setTitle(i18n("common_text_740"));
  nowText_->setText(i18n("common_text_379"));
}

void buildCreateInfoPanel::showPrice() {
  const bool hasPrice = kind_->startNow != nullptr;
  upNow_->setVisible(hasPrice);
  up_->setPosition(hasPrice ? upPlace_ : Point{kMiddle, upPlace_.y});
  const double seconds = tableBuildInfo_.buildData._costtime();
  isFree_ = hasPrice && seconds == 0;
  const bool hasTime = hasPrice && seconds > 0;
  upTime_->setVisible(hasTime);
  timeIcon_->setVisible(hasTime);
  if (!hasPrice) return;
  upTime_->setText(VornDConvertSecondToString(seconds));
  upText_->setY(hasTime ? kLabelOverTime : kLabelAlone);
  if (costsNothingNow()) {
    goldNow_->setText(i18n("common_text_049"));
    return goldNow_->setTextColor(kEnough);
  }
  const double gold = tableBuildInfo_.buildData._immediatelyGold();
  goldNow_->setText(thousandsText(gold));
  goldNow_->setTextColor(VornDEnoughGold(gold, true) ? kEnough : kShort);
}

void buildCreateInfoPanel::setBuildBtnTouchEnable(bool isWanted) {
  const bool isAwaited = awaited_.bid == tableBuildInfo_.bid.num() &&
                         awaited_.iid == tableBuildInfo_.iid.num() && levelNow() < awaited_.lv;
  const bool isOn = isWanted && !isAwaited;
  up_->setEnabled(isOn);
  upNow_->setEnabled(isOn);
  upTime_->setTextColor(isOn && guardianIsOpen_ ? kGuarded : Color{255, 255, 255});
}

// ---- the lucky day

void buildCreateInfoPanel::updateLuckyDay() {
  luckyDayIsOpen_ = kind_->type == BUILD_OPERATE_TYPE::UPGRADE &&
                    module<luckyDayActivityCtrl>().getCurEffectType() ==
                        gLuckyDayActivityEffectType::BUILD_UPGRADE;
  luckyDay_->setVisible(luckyDayIsOpen_);
  if (luckyDayIsOpen_) {
    if (!luckyTimer_) luckyTimer_ = VorndCreateTimer(this, [this](double) { tickLuckyDay(); });
    return tickLuckyDay();
  }
  for (const Handle<buildCreateSingle>& row : rows_) row->luckOpen(false);
}

void buildCreateInfoPanel::tickLuckyDay() {
  luckyDayActivityCtrl& day = module<luckyDayActivityCtrl>();
  const double left = day.getCurEffectLeftTime();
  const std::string share = percentText(day.getDiscount());
  luckyDay_->setText(
      i18n("common_text_2659", {{"des", i18n("common_text_2661", {{"count", share}})},
                                {"time", VornDConvertSecondToString(left)}}));
  if ((left <= 0 || !luckyDayIsOpen_) && luckyTimer_)
    VornDManagerRemoveTimer(this, std::exchange(luckyTimer_, 0));
}
