#include "app/game/wars/march/worldDispatchArmyView.h"

#include <utility>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/common/services/gameFlow.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/account/guardedOperations.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/costs/purchaseFlows.h"
#include "app/facade/items/itemSources.h"
#include "app/facade/world/protectionWarning.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/digging.h"
#include "app/state/world/huntStamina.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/peaceOfCity.h"
#include "app/state/world/worldMapDefine.h"

VIEW_CLASS(worldDispatchArmyView);
VIEW_OPERATION(worldDispatchArmyView, setInitArmyList);
VIEW_OPERATION(worldDispatchArmyView, updateMaxCount);
VIEW_OPERATION(worldDispatchArmyView, gotoDispatch);
VIEW_SAMPLE(worldDispatchArmyView, [] {
  return Args{Table{{"toPoint", Table{{"x", 412}, {"y", 388}}},
                    {"dispatchType", worldMapDefine::worldMapTipButtonType_jijie},
                    {"instanceType", gMapObjTypeDef::mapObjTypePlayer},
                    {"targetName", "Der Müller"}}};
});

namespace {

using namespace worldMapDefine;
using namespace gMapMoveLineServerType;

constexpr int kRallyMinutes[] = {5, 15, 30, 60};
constexpr Point kFirstHero{-190, 450};  // relative to the troops' origin

int attackOn(int mapObjType) {
  using namespace gMapObjTypeDef;
  switch (mapObjType) {
    case mapObjTypeNpc:
      return moveLineTypeKillNpc;
    case mapObjTypeAllianceBuild:
      return moveLineTypeAttackAllianceBuild;
    case mapTypeNeutralBuild:
      return moveLineTypeAtkNeutralBuild;
    case mapTypeFamousCity:
      return moveLineTypeAttackFamousCity;
    case mapObjTypeCastale:
    case mapObjTypeBattery:
      return moveLineTypeOccupy;
    default:
      return moveLineTypeAttackLord;
  }
}

int rallyAgainst(int mapObjType) {
  using namespace gMapObjTypeDef;
  switch (mapObjType) {
    case mapObjTypeAllianceBuild:
      return moveLineTypeMassAllianceBuild;
    case mapTypeNeutralBuild:
      return moveLineTypeMassNeutralBuild;
    case mapTypeFamousCity:
      return moveLineTypeMassFamousCity;
    case mapObjTypeCastale:
    case mapObjTypeBattery:
      return moveLineTypeOccupyMass;
    default:
      return moveLineTypeMass;
  }
}

int queueTypeOf(const DispatchTarget& target) {
  switch (target.dispatchType()) {
    case worldMapTipButtonType_shibingYuabzhu:
      return moveLineTypeArmyHelp;
    case worldMapTipButtonType_ziyuanYuanzhu:
      return moveLineTypeResourceHelp;
    case worldMapTipButtonType_xiefang:
      return moveLineTypeGuardAllianceBuild;
    case worldMapTipButtonType_xuanZhan:
      return moveLineTypeMassSlave;
    case worldMapTipButtonType_caiji:
      if (target.instanceType() == gMapObjTypeDef::mapObjTypeTreasure)
        return moveLineTypeDigTreasure;
      return target.instanceType() == gMapObjTypeDef::mapObjTypeSuperResource
                 ? moveLineTypeSuperResource
                 : moveLineTypeCollResource;
    case worldMapTipButtonType_jianzao:
      return moveLineTypeSuperResource;
    case worldMapTipButtonType_jianzaohuayuan:
      return moveLineTypeRoseGarden;
    case worldMapTipButtonType_bangzhuyayun:
      return moveLineTypeEscortAssist;
    case worldMapTipButtonType_zhencha:
      return moveLineTypeScout;
    case worldMapTipButtonType_jijie:
      return rallyAgainst(target.instanceType());
    case worldMapTipButtonType_gongji:
      return attackOn(target.instanceType());
    default:
      return moveLineTypeToCamp;
  }
}

// Whether it matters how much the soldiers can carry. From an alliance's mine or garden they bring
// home everything that they have gathered, and from strongholds or friends nothing.
bool isLoaded(const DispatchTarget& target) {
  using namespace gMapObjTypeDef;
  switch (target.dispatchType()) {
    case worldMapTipButtonType_gongji:
    case worldMapTipButtonType_jijie:
      return target.instanceType() == mapObjTypePlayer;
    case worldMapTipButtonType_xuanZhan:
      return target.otherData()["mainInstanceType"] == mapObjTypePlayer;
    case worldMapTipButtonType_caiji:
      return target.instanceType() != mapObjTypeSuperResource &&
             target.instanceType() != mapObjTypeTreasure;
    default:
      return false;
  }
}

double lordStamina() { return module<lordInfoCtrl>().getBaseInfo().physical(); }

}  // namespace

void worldDispatchArmyView::ctor(const Args&) {
  troops_ = extendedChild<commonArmyInfo>(*this, "Bottom_CCS_commonArmyInfo_troops");
  troops_->setAdjustPosition(kFirstHero.x, kFirstHero.y + VornDGetDeltaFitHeight());
  troops_->onSetArmyInfoChangBack([this] { showTotals(); });
  rallyTimes_ = extendedChild<commonTabButtonNode>(*this, "CCS_commonTabButtonNode_rally");
  formations_ =
      extendedChild<troopFlagDropDownBox>(*this, "Top_CCS_troopFlagDropDownBox_formation");
  formations_->initPanelTouch(&node().at("Panel_touch"));
  formations_->setOptionSelectedHandler([this](int number, bool isUnlockBtn) {
    editedFormation_ = 0;
    chooseFormation(number, isUnlockBtn);
  });
  formations_->setOptionEditorClick([this](int number) { editFormation(number); });
  formations_->initData({true, true});
  most_->onClick([this] {
    VornDPlaySound();
    if (troops_->getCurCountAndMaxCount().count > 0) {
      troops_->clearArmyInfo();
    } else {
      troops_->autoSelectArmy();
    }
  });
  march_->onClick([this] {
    VornDPlaySound();
    march();
  });
}

void worldDispatchArmyView::onMessageListener() {
  // Another army may have set out, or come home, with its heroes.
  VornDAddMessage(this, "MESSAGE_ARMY_TOOL_UPDATE", [this](const Table&) {
    if (!target_.isACMode()) troops_->setLimitHeroes(module<heroCtrl>().getHeroesOut());
  });
  VornDAddMessage(this, "MESSAGE_LORDINFO_UPDATE_BASE", [this](const Table&) { showTotals(); });
  VornDAddMessage(this, "MESSAGE_ARMY_TEAMORGANIZE_BACKDATA",
                  [this](const Table& formation) { takeFormation(formation); });
  VornDAddMessages(this,
                   {"MESSAGE_ARMY_COMPILE_LIMIT_UPDATE", "MESSAGE_WALLS_TROOPNAME_CHANGENAME"},
                   [this](const Table&) {
                     formations_->initData({true, true});
                   });
}

void worldDispatchArmyView::initData(const Args& data) {
  target_ = data[0].table();
  bool isRally = target_.dispatchType() == worldMapTipButtonType_jijie;
  // In the alliance competition (`isACMode`) the army signs up for a lane, and doesn't march.
  const auto [title, go] = target_.isACMode() ? std::pair{"showdown_tips_128", "showdown_tips_128"}
                           : isRally          ? std::pair{"common_text_292", "map_action_rally"}
                                              : std::pair{"march_title", "march_go"};
  extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_march")->setTitle(i18n(title));
  march_->setTitle(i18n(go));
  rallyTimes_->node().setVisible(isRally);
  std::vector<TabButton> tabs;
  for (int minutes : kRallyMinutes)
    tabs.push_back({i18n("march_minutes", {{"min", minutes}}), {}, minutes});
  if (isRally) {
    rallyTimes_->initData(tabs);
    troops_->setFoot(rallyTimes_->node().height() + 6);
  }
  if (double seconds = data[1].num(); seconds > 0) node().after(seconds, [this] { rallyLeft(); });

  targetName_->setText(i18n(target_.targetName()));
  const Table out = target_.isACMode() ? Table() : module<heroCtrl>().getHeroesOut();
  Table heroes;
  for (const Value& hero : target_.selectHero().values())
    if (const Value id = hero.isTable() ? hero["id"] : hero; !out.byId(id).isTrue())
      heroes.push(id);
  const bool isScout = target_.dispatchType() == worldMapTipButtonType_zhencha;
  formations_->node().setVisible(!isScout && !gFormationIsLocked());
  troops_->initData(Table{{"heros", heroes},
                          {"limitHeros", out},
                          {"isAlone", isScout},
                          {"isNoMarch", target_.isACMode()}});
  troops_->setMaxCount(target_.maxCount());
  troops_->autoSelectArmy();
}

void worldDispatchArmyView::setInitArmyList(const Table& list) {
  if (list.isEmpty()) return;  // keeps the troops that were chosen automatically
  Table army;
  for (const Value& entry : list.values())
    army.push(Table{{"id", entry["armyId"]}, {"num", entry["num"]}});
  troops_->setArmy(army);
}

void worldDispatchArmyView::updateMaxCount(double count) {
  target_.maxCount(count);
  troops_->setMaxCount(count);
}

Table worldDispatchArmyView::army() const {
  Table army;
  for (const Value& troop : troops_->getArmyData()["armyInfo"].table().values())
    army.push(Table{{"id", troop["armyid"]}, {"num", troop["curCount"]}});
  return army;
}

void worldDispatchArmyView::showTotals() {
  const auto [chosen, most] = troops_->getCurCountAndMaxCount();
  bool isScout = target_.dispatchType() == worldMapTipButtonType_zhencha;
  count_->setText(isScout ? ""
                          : i18n("march_count",
                                 {{"count", thousandsText(chosen)}, {"max", thousandsText(most)}}));
  showLoad();
  most_->setTitle(i18n(chosen > 0 ? "march_none" : "march_most"));
  most_->setVisible(!isScout);
  march_->setEnabled(isScout || chosen > 0);
  time_->setText(target_.isACMode() ? "" : VornDConvertSecondToString(moveTime()));
}

// Shows how much the army can carry, if that matters, or the stamina that a hunt costs.
void worldDispatchArmyView::showLoad() {
  constexpr Color kUsual{217, 198, 156}, kTooLittle{255, 160, 124};
  const double needed = stamina(), left = lordStamina();
  load_->setTextColor(needed > left ? kTooLittle : kUsual);
  if (needed > 0)
    load_->setText(captionText(i18n("res_name_1007")) + " " + thousandsText(needed));
  else
    load_->setText(isLoaded(target_) && !target_.isACMode()
                       ? i18n("march_load", {{"load", thousandsText(capacity())}})
                       : "");
}

double worldDispatchArmyView::capacity() const {
  const double weight = troops_->getCurWeight();
  if (target_.instanceType() != gMapObjTypeDef::mapObjTypeResource) return weight;
  const ObjId field = kingdomMapUtil::gSplitId(target_.instanceID().text()).objId;
  return wholeBelow(weight / fieldDigging::weightAt(field));
}

double worldDispatchArmyView::stamina() const {
  const int order = target_.dispatchType();
  const bool isHunt = order == worldMapTipButtonType_gongji || order == worldMapTipButtonType_jijie;
  return isHunt ? huntStamina(target_.instanceType()) : 0;
}

double worldDispatchArmyView::moveTime() const {
  return module<kingdomMapCtrl>().getArmyMoveTime(target_.instanceType(), target_.dispatchType(),
                                                  army(), target_.toPoint(), troops_->heroIds());
}

// ---- formations

void worldDispatchArmyView::chooseFormation(int number, bool isUnlockBtn) {
  if (isUnlockBtn) return void(VornDShowVipLvNotEnough(i18n("common_text_1147")));
  awaitedFormation_ = number;
  if (number > 0) return void(module<armyCtrl>().getArmyCompile(number));
  takenFormation_ = Table();
  formations_->setSelectOption(number);
  troops_->autoSelectArmy();
}

void worldDispatchArmyView::takeFormation(const Table& formation) {
  const int number = formation["clientData"].integer();
  // Ignores a formation unless this screen has requested it: the editor requests formations, too.
  if (!number || number != awaitedFormation_) return;
  awaitedFormation_ = 0;
  const bool wasEdited = std::exchange(editedFormation_, 0) == number;
  Table taken = formation.copy();
  taken.set("name", {});  // the name doesn't affect the army
  if (wasEdited && taken.hasSameContent(takenFormation_)) return;  // the player has changed nothing
  takenFormation_ = taken;
  if (formation["redata"].table().isEmpty()) return editFormation(number);
  formations_->setSelectOption(number);
  Table army;
  for (const Value& id : module<armyCtrl>().getArmyIDList().values())
    army.push(Table{{"id", id}, {"num", formation["redata"].table().byId(id).num()}});
  troops_->setHeroes(formation["reHeros"].table());
  if (formation["bAutoHero"].isTrue()) troops_->autoSelectArmy();
  troops_->setArmy(army);
}

// If the player has edited the chosen formation, the army is set up from it again.
void worldDispatchArmyView::onReveal() {
  if (editedFormation_ && editedFormation_ != awaitedFormation_)
    chooseFormation(editedFormation_, false);
}

void worldDispatchArmyView::editFormation(int number) {
  editedFormation_ = takenFormation_["clientData"] == number ? number : 0;
  // Ignores the answer that was awaited: `onReveal` requests the formation again after the editing.
  if (editedFormation_ == awaitedFormation_) awaitedFormation_ = 0;
  Handle<basePanel> editor = VornDCreatePanel("troopFlagTeams");
  editor->call("req4result", {number});
  editor->show();
}

// ---- sending the army

void worldDispatchArmyView::march() {
  if (order_.isRunning()) return;
  if (target_.isACMode()) return signUp();
  const kingdomMapCtrl& map = module<kingdomMapCtrl>();
  const Table other = target_.otherData();
  if (const Value rally = other["massId"];
      !rally.isNothing() && !map.kingdomMapCell.isHasWarHallQueues(rally))
    return void(VornDShowMsgTip(i18n("ZYM_common_text_4973")));
  if (!VornDEnoughTroops()) return;
  if (stamina() > lordStamina())
    return callTabOnStage(tabBuyPhysicalIfNotEnough(stamina()), "stamina");
  auto go = own([this] { send(army(), troops_->heroIds()); });
  const int type = queueTypeOf(target_);
  if (map.reqIsSafe() && peaceOfCity::isEndedBy(type, target_.instanceType()))
    return warnOfLostProtection(go);
  const bool isAtPlayer = target_.instanceType() == gMapObjTypeDef::mapObjTypePlayer &&
                          (type == moveLineTypeAttackLord || type == moveLineTypeMass);
  isAtPlayer ? VornDShowPvpTipsPanel(go) : go();
}

void worldDispatchArmyView::signUp() {
  allianceCompetitionCtrl& league = module<allianceCompetitionCtrl>();
  if (league.getStatusType() != gAllianceCompetitionViewState::signUp)
    return void(VornDShowMsgTip(i18n("showdown_tips_184")));
  league.reqSignUp(target_.branchIndex(), troops_->heroIds(), army())
      .then(own([this](const Answer& answer) {
        if (answer.isDone()) closePanel();
      }));
}

// Called when the time to set out for the rally is over. Closes the screen, together with any
// question about the march that is still open.
void worldDispatchArmyView::rallyLeft() {
  const auto& map = module<kingdomMapCtrl>().kingdomMapCell;
  const bool isOver = !map.isHasWarHallQueues(target_.otherData()["massId"]);
  if (!order_.isRunning())
    VornDShowMsgTip(i18n(isOver ? "ZYM_common_text_4973" : "common_text_300"));
  closePanel();
}

void worldDispatchArmyView::gotoDispatch(const Table& target, bool) {
  target_ = target;
  if (VornDEnoughTroops()) send({}, {});
}

void worldDispatchArmyView::send(const Table& army, const Table& heroes) {
  const bool isRally = target_.dispatchType() == worldMapTipButtonType_jijie;
  Table other = target_.otherData();
  const char* told = isRally ? "march_rally_called"
                     : target_.dispatchType() == worldMapTipButtonType_zhencha ? "march_scout"
                     : !other["resourceList"].table().isEmpty()                ? "march_goods_sent"
                                                                               : "march_sent";
  const double rallyTime = isRally ? rallyTimes_->currentTag() * 60.0 : 0;
  order_ = module<kingdomMapCtrl>().dispatch({.queueType = queueTypeOf(target_),
                                              .toPoint = target_.toPoint(),
                                              .farTarget = target_.farTarget(),
                                              .army = army,
                                              .heroes = heroes,
                                              .rallyTime = rallyTime,
                                              .massId = other["massId"],
                                              .resourceList = other["resourceList"].table()});
  // Shows the tip even if this screen isn't open: the market sends its carts through a hidden copy
  // of the screen.
  order_.then([told, view = Weak<worldDispatchArmyView>(this)](const Answer& answer) {
    if (!answer.isDone()) return;
    VornDShowMsgTip(i18n(told));
    if (view && view->isOnStage()) view->closePanel();
  });
}
