#include "app/facade/progress/mainScreenConditions.h"

#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/services/gameFlow.h"
#include "app/common/strings/textSplitting.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/guideDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/constdef/world/worldMapDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/city/gamePlay.h"
#include "app/facade/progress/playerVersions.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/player/guideCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/shop/rechargeGiftV3Ctrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/effects/skeleton.h"
#include "engine/system/digest.h"

Table VornDAddEventToList(Table eventList, bool isRechagre) {
  Ref<Context> activities = g_gameFlow::getObject("gamePlay._activityMgr");
  if (!activities) return eventList;
  Value running =
      activities->invoke(isRechagre ? "getAllRechargeActivityList" : "getAllEventActivityList");
  for (const Value& activity : running.table().values()) {
    auto ask = [&](const char* operation) { return askObject(activity, operation); };
    eventList.push(Table{{"eventID", ask("_activityId")},
                         {"eventName", ask("getName")},
                         {"eventType", ask("getType")},
                         {"newIcon", ask("getIcon")},
                         {"redPoint", ask("getRedPoint")},
                         {"eventState", ask("getEventState")},
                         {"tabSingle", activity}});
  }
  return eventList;
}

namespace {

Table numbers(const Value& list) {
  Table all;
  for (const std::string& piece : VornDStringSplit(list.text(), ",")) all.push(Value(piece).num());
  return all;
}

bool holds(const Table& list, const char* field, const Value& searched) {
  return std::ranges::any_of(list.values(),
                             [&](const Value& entry) { return entry[field] == searched; });
}

Table events(const char* reader, bool isRecharge) {
  Table list = askModule(reader, "centerGetList", {true}).table();
  return VornDAddEventToList(list.copy(), isRecharge);
}

bool isActivityListed(const Value& id) {
  return holds(events("eventListModule", false), "eventID", id.num()) ||
         holds(events("rechargeActivityListModule", true), "eventID", id.num());
}

// ---- chapters of the player's task book

constexpr const char* kChapters = "kestPlayerChapterTaskCtrl";

// Players of earlier versions have no chapters, so nothing has to wait for one.
bool hasNoChapters() {
  constexpr int kFirst = gChapterVersion::version_6;
  return askModule(kChapters, "getChapterVersion").integer(kFirst) < kFirst;
}

bool isChapterDone(const Value& chapter) {
  return hasNoChapters() || askModule(kChapters, "isChapterFinish", {chapter.num()}).isTrue();
}

bool isTaskDone(const Table& chapterAndTask) {
  Value chapter = chapterAndTask[1], task = chapterAndTask[2];
  return isChapterDone(chapter) ||
         askModule(kChapters, "taskIsOpenAndComplete", {chapter, task}).isTrue();
}

bool areAllQuestsDone() {
  return askModule(kChapters, "getCurChapterID").num() <= 0 &&
         askModule(kChapters, "getChapterQuestTipNum").num(1) <= 0;
}

// ---- gifts and activities

bool hasLuckyHeroGift() {
  Table gifts = askModule("luckyGiftCtrl", "getLuckyGiftData").table();
  return holds(gifts, "ID", 7210711) || holds(gifts, "ID", 7210780);
}

bool isAnyGiftOnSale(const Value& list) {
  return rechargeGiftV3Ctrl::isAnyGiftIdExists(numbers(list));
}

int activityState(const Value& id) {
  return askModule("activityShowCtrl", "getStateByID", {id}).integer();
}

bool isBuildingHigh(const Table& idAndLevel) {
  return gGetBuildLv(idAndLevel[1]) >= idAndLevel[2].num();
}

}  // namespace

bool VornDMatchCondition(const Table& conditionData) {
  using namespace gMainUiCondition;
  Value condition = conditionData["condition"];
  auto isTrue = [](const char* ctrl, const char* operation) {
    return askModule(ctrl, operation).isTrue();
  };
  switch (int(conditionData["conditionType"].num())) {
    case castlv_lv:
      return condition.num() <= gGetCastleLv();
    case guide_id:
      return module<kestNewGuideCtrl>().isGuideStepComplete(condition.num());
    case firstRecharge:
      return askModule("rechargeFirstAccuCtrl", "isFirstTaskFinishAndRewardClaimed") == false;
    case privilegeGift:
      return !askModule("privilegeGiftCtrl", "getCurCanBuyRechargeID").table().isEmpty();
    case jianghunGift:
      return hasLuckyHeroGift();
    case inWar:
    case inOtherKing:
      return worldMapDefine::isInKingdomBattle();
    case activity:
      return isActivityListed(condition);
    case kingWarState:
      return worldMapDefine::kingWarStatus() == gKingdomWarStatusType::inWar;
    case quest:
      return isTaskDone(numbers(condition));
    case wallborn:
      return askModule("wallsCtrl", "getBurningTime").num() > 0;
    case wanted_quest:
      return isTrue("timeLimitTaskCtrlZYM", "isOpened");
    case treatment:
      return module<armyCtrl>().getTotalWoundedArmyCount() > 0;
    case disappear_activity:
      return activityState(condition) == gActivityState::CLOSE;
    case chapter:
      return isChapterDone(condition);
    case inWarMap:
      return module<kingdomMapCtrl>().getKingdomClass() == condition.num();
    case build_lv:
      return isBuildingHigh(numbers(condition));
    case build_unlock:
      return !gIsBuildLocked(condition.num());
    case new_cowboy:
      return askModule("newSevenDayTaskWithGiftCtrl", "getSubType").num() == 2;
    case seven_day:
      return askModule("newSeventDayTaskCtrl", "getSubType",
                       {gActivityTimeActivityID::NEW_NEWKING_RISES_ACTIVITY}) == condition.num();
    case lord_lv:
      return condition.num() <= module<lordInfoCtrl>().getBaseInfo().leve();
    case completAllQuest:
      return areAllQuestsDone();
    case signAll:
      return isTrue("eightDaysRewardActivityCtrl", "isAllGiftClaimed");
    case baron_missing:
      return isTrue("baronCtrl", "isBuyBouns");
    case recharge_over:
      return askModule("rechargeFirstAccuCtrl", "isNewFirstRechargeAvailible") == false;
    case legendary_leader: {
      int state = activityState(condition);
      return state == gActivityState::OPEN || state == gActivityState::PREPARE;
    }
    case gift:
      return isAnyGiftOnSale(condition);
    case remains:
      return worldMapDefine::isInRemains();
    case remains_gift:
      return worldMapDefine::isInRemains() && isAnyGiftOnSale(condition);
    default:
      return false;
  }
}

std::string VornDGetLockTip(const Table& conditionData) {
  Value condition = conditionData["condition"];
  switch (int(conditionData["conditionType"].num())) {
    case gMainUiCondition::chapter: {
      Value place =
          askModule("newPlayerTaskRead", "getCurChangerIndexWithSub_kest", {condition.num()});
      return i18n("ZYM_buildtext_09", {{"num", place}});
    }
    case gMainUiCondition::build_unlock:
      return i18n("btnUnlockTips_1", {{"build", gGetBuildName(condition)}});
    default:
      return {};
  }
}

// ---- the buttons

bool VornDCheckUiBottom() { return askMainUiMgr("isUnlockComponent", {"btnWorldCity"}).isTrue(); }

bool VornDCheckMainUiBtnUnlock(std::string_view componentKey) {
  if (askMainUiMgr("isUnlockComponent", {componentKey}).isTrue()) return true;
  std::string tip = askMainUiMgr("getLockTip", {componentKey}).text();
  if (!tip.empty()) VornDShowMsgTip(tip);
  return false;
}

bool VornDCheckMainUiBtnVisible(std::string_view componentKey) {
  return askMainUiMgr("getStatus", {componentKey}).isTrue();
}

namespace {

void showPicture(const Table& effect, Node& button) {
  Node* icon = VornDGetChildByName(&button, "Sprite_icon");
  if (!icon) return;
  icon->showFrame(effect["name"].view());
  if (Value scale = effect["scale"]; !scale.isNothing()) icon->setScale(scale.num());
}

void showLayout(const Table& effect, Node& place) {
  std::string name = effect["name"].text();
  Node* node = VornDGetChildByName(&place, name);
  if (!node) {
    Handle<View> made = createView("mainUiBtnEffect");
    node = place.add(made.node());
    node->setPosition(0, 0);
    node->setName(name);
  }
  askObject(Value(node), "initData", {name, effect["icon"]});
}

void showFigure(const Table& effect, Node& place, bool isFirstCharge) {
  std::string name = effect["name"].text();
  Node* node = VornDGetChildByName(&place, name);
  if (!node) {
    Ref<Skeleton> figure = make<Skeleton>("spine/main/" + name + ".skel");
    figure->setAnimation(0, "animation", true);
    figure->setPosition(0, -41);
    figure->setName(name);
    node = place.add(figure);
  }
  if (isFirstCharge) node->setScale(0.105);
}

}  // namespace

void VornDMainUIEffectNode(std::string_view componentKey, Node& parentNode) {
  Table effect = askMainUiMgr("getIcon", {componentKey}).table();
  Node* place = VornDGetChildByName(&parentNode, "Node_effect");
  int type = effect["effectType"].integer();
  if (type == gMainBtnEffectType::image) showPicture(effect, parentNode);
  if (!place) return;
  if (type == gMainBtnEffectType::csbNode) showLayout(effect, *place);
  if (type == gMainBtnEffectType::spine)
    showFigure(effect, *place, componentKey == "btnFirstCharge");
}

void VornDRandomNtqOrFscz() {
  const char* key = Random::whole(0, 100) > 50 ? "btnBulldogGift" : "btn_FastGrowGift";
  Value button = askMainUiMgr("getComponentObj", {key});
  if (askObject(button, "isShowComponent").isTrue())
    VornDSendMessage("MESSAGE_MAINUI_RANDOM_NTQ_FSCZ_GIFT", {{"compKey", key}});
}

bool VornDCheckActivityHide(ActivityId activityId) {
  return holds(events("eventListModule", false), "eventID", activityId);
}

namespace {

// Whether the player is past the chapter that opens the entrance to the activities.
bool isPastEntranceChapter() {
  Value chapter = askModule("kestPlayerChapterTaskCtrl", "getCurChapterID");
  if (chapter.num() == 0) return hasOperation("kestPlayerChapterTaskCtrl", "getCurChapterID");
  Value needed = askModule("zym_playerVersionRead", "getCurConfitionByDiffType",
                           {"BTN_MAINUI_BOTTOM", VornDGetChapterVersion_zym()});
  return needed[1].num() < chapter.num();
}

}  // namespace

bool VornDGetZymMainBottomIsOpen() { return !gzym() || VornDCheckUiBottom(); }

bool VornDGetZymActivtyEntranceIsOpen() {
  if (!gzym() || VornDGuideVersion_zym() < gGuideVersionDef_zym::version_1) return true;
  return gGetCastleLv() >= CASTLE_LV6_LIMITED && isPastEntranceChapter();
}

bool VornDCheckFirstRechargeNodeVisible() {
  constexpr int kCastleLv = 3;
  return VornDGuideVersion_zym() < gGuideVersionDef_zym::version_1 ||
         askModule("rechargeActivityCtrl", "getIsAccountFirstRecharge") == false ||
         gGetCastleLv() >= kCastleLv;
}

bool VornDIsAllianceMainShow() {
  return gzym() && VornDSearchPanelFromManagerByName("allianceMainView");
}

View* gGetMainUi() { return VornDCurrentMainUI(); }
