/*
 * Stages the replay of a battle: it lays out the field, hands the soldiers' places to the battle
 * flow and shows the lords' health as the state changes. The data of the battle and its mail must
 * be set before the flow starts, because the ground, the speed class and the defender's name are
 * read from them. The battle runs as a context called "battle" inside "main", and the view looks
 * it up by that path whenever it needs the engine. The buttons change the speed, restart the flow
 * or leave; the chosen speed is saved for each player and kind of battle.
 */
#include "app/game/wars/battle/battleView.h"

#include <algorithm>
#include <cmath>

#include "app/common/device/deviceInfo.h"
#include "app/common/device/settings.h"
#include "app/common/dialogs/tips.h"
#include "app/common/effects/effectNodes.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/analyticsDef.h"
#include "app/constdef/chat/battleReportDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/uiGroupIDDefine.h"
#include "app/facade/battle/battle.h"
#include "app/facade/battle/battleGuide.h"
#include "app/facade/battle/defenderNames.h"
#include "app/facade/native/userSDKManager.h"
#include "app/state/base/constantRead.h"
#include "app/state/battles/battleInfoHelper.h"
#include "app/state/battles/islandCtrl.h"
#include "app/state/battles/mailMgr.h"
#include "app/state/chat/mailCtrl.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/base/error.h"
#include "engine/scene/stage.h"

VIEW_CLASS(battleView, .height = 1136);
VIEW_OPERATION(battleView, initBattleData);
VIEW_OPERATION(battleView, initBattleMailData);
VIEW_OPERATION(battleView, setRestTime);
VIEW_OPERATION(battleView, setNoShowResult);
VIEW_OPERATION(battleView, hideTowerLeft);
VIEW_OPERATION(battleView, hideTowerRight);
VIEW_OPERATION(battleView, setSkipPlayAvailible);
VIEW_OPERATION(battleView, setSpeedx2Availible);

namespace {

constexpr const char* kSpeedKey = "Game:battleView:speed~table";
constexpr double kFieldHeight = 1290, kWallBarTop = 522, kLordsHeight = 112, kBarWidth = 150;
constexpr int kBuildingFires = 10, kGroundFires = 15;
constexpr double kMonsterScale = 0.6, kMonsterX = -30;

Table placeTable(Point at) { return {{"x", at.x}, {"y", at.y}}; }

// The player's last battle, taken from its report.
Args lastBattle(int warType = 0) {
  Value last;
  for (const Mail& mail : module<mailMgr>().getMails())
    if (mail.property().data()["recordKey"].isText()) last = mail;
  const std::string key = Mail(last).property().data()["recordKey"].text();
  // The copy is altered below, not the replay that the manager holds.
  Table info = module<mailMgr>().getReplay(key)->table.deepCopy();
  if (warType) {
    // A sample of another kind of battle reuses the same fight: it changes the type of war, and
    // gives the defender uid 1 and no nickname.
    info.set("warType", warType);
    Table defender = info["lordInfo"]["def"].table();
    defender.set("uid", 1);
    defender.set("nickName", {});
  }
  return {info, Table{{"mail", last}}};
}

}  // namespace

VIEW_SAMPLE(battleView, [] { return lastBattle(); });
VIEW_PHASE(battleView, drill, [] { return lastBattle(gWarType::drill); });
VIEW_PHASE(battleView, island, [] { return lastBattle(gWarType::pve); });

void battleView::ctor(const Args&) {
  // The usual way back is blocked; leaving goes through `returnButton_`, where skipping can be
  // refused.
  useController = isHideCurrentSceneView = isCantCloseByReturn = true;
  returnButton_->setZ(1);
  returnButton_->setVisible(!g_guide_hide_battle_btn && !g_guide_hide_return_btn);
  ArrBattleEnv_1 = VornDGetChildsArrayByName(&node(), "ef_battleEnv_1_", {kBuildingFires});
  ArrBattleEnv_2 = VornDGetChildsArrayByName(&node(), "ef_battleEnv_2_", {kGroundFires});
  touchPanel_->setVisible(false);
  touchPanel_->setSwallowsTouches(false);
  initBattleView();
}

void battleView::initBattleView() {
  speed1_->setVisible(true);
  speed2_->setVisible(false);
  speed1_->setZ(1);
  speed2_->setZ(1);
  placeField();
  groupLayers();
  if (Node* smoke = node().find("Particle_smoke")) VornDResetEffectNode(smoke);
  makeSoldierPlaces();
  camera_ = VornDCreatAnimation(className(), &node(), false).action;
  camera_->hold(0);
}

// On short screens the field is placed a little lower, so that the lords don't cover the wall's
// bar.
void battleView::placeField() {
  const double height = Stage::get().display().height;
  const double scale = std::min(height / kFieldHeight, 1.0);
  field_->setScale(scale);
  // The top of the wall's bar, measured from the bottom of the screen. With a height of 1136 the
  // scale is about 0.88 and the bar reaches 1027.7, which is 3.7 above the 1024 left under the
  // lords, so the field moves down by 3.7. At 1290 there are 11 units to spare, and it stays at 0.
  const double top = height / 2 + kWallBarTop * scale;
  field_->setPosition(0, std::min(0.0, height - kLordsHeight - top));
}

void battleView::groupLayers() {
  Node& train = node().at("Node_Train");
  train.setGroupID(gBattleDef::battleGroudEffectLayerTrain);
  train.setGroupsChildren(true);
  constexpr std::pair<const char*, int> kLayers[] = {
      {"Node_Battle_HpBar_Group", gBattleDef::soldierHpBar},
      {"Node_Battle_HpText_Group", gBattleDef::soldierHpText},
      {"Damage_Common_Text_Group", gBattleDef::soldierCommonText},
      {"Damage_Skill_Text_Group", gBattleDef::soldierSkillText}};
  for (const auto& [name, group] : kLayers) node().at(name).setGroupID(group);
}

void battleView::makeSoldierPlaces() {
  auto places = [this](const char* from, const char* to, const std::string& prefix) {
    Table places;
    // Each place has a start and a destination, read from nodes of the same name under two
    // parents. The layout therefore needs both nodes for every key in `kBattlePlaces`.
    for (const char* key : kBattlePlaces)
      places.set(key, Table{{"src", placeTable(node().at(from).at(prefix + key).position())},
                            {"dest", placeTable(node().at(to).at(prefix + key).position())}});
    return places;
  };
  defSoldierPosByType = places("Node_Def_Src", "Node_Def_Dest", "def_soldier_");
  atkSoldierPosByType = places("Node_Atk_Src", "Node_Atk_Dest", "atk_soldier_");
  // The towers at the wall's ends don't march in.
  for (const char* tower : {"10-1", "10-2"}) {
    Table place = defSoldierPosByType[tower].table();
    const Value dest = place["dest"];
    // The start is one unit above the destination, so the two points still differ.
    place.set("src", placeTable({dest["x"].num(), dest["y"].num() + 1}));
  }
}

void battleView::onMessageListener() {
  // Sent by `battleResultView` when the player leaves the result with the return button.
  VornDAddMessage(this, "MESSAGE_UI_BATTLE_REPLAY_CLOSE_RESULT_VIEW",
                  [this](const Table&) { closePanel(); });
  bindClick(*speed1_, [this] { toDoubleSpeed(); });
  bindClick(*speed2_, [this] { toNormalSpeed(); });
  bindClick(node().at("Button_Dec"), [this] { onStepRate(&battlePlayController::decreaseRps); });
  bindClick(node().at("Button_Inc"), [this] { onStepRate(&battlePlayController::increaseRps); });
  bindClick(node().at("Button_Replay"), [this] { replay(); });
  bindClick(*returnButton_, [this] { onBtnReturnClicked(); });
  touchPanel_->onClick([this] { onTouchPannel(); });
}

// ---- data of the battle

void battleView::initData(const Args& data) {
  initBattleData(data[0]);
  initBattleMailData(data[1]);
}

void battleView::initBattleData(const Value& info) {
  // Stops early with an error, since the ground and the speed class are both read from this table.
  if (!info.isTable()) throw Error("battleView: there is no battle to show");
  battleInfoHelper::setTestBattleInfo(info);
  battleInfo = info.table();
  pveType = battleInfo["extra"]["pveType"];
  showGround();
}

// Shows the ground in front of a city's walls, or open ground if there are none. The films of
// `newBattleView` have a ground of their own.
void battleView::showGround() {
  Node* ground = node().find("Image_ground");
  // A layout without this node skips the towers' pictures too.
  if (!ground) return;
  const Value defenders = battleInfo["camp"]["def"];
  // Any one of the three wall or tower places among the defenders is enough to count as a city.
  const bool isCity = !defenders["def_10"].isNothing() || !defenders["def_10-1"].isNothing() ||
                      !defenders["def_10-2"].isNothing();
  const std::string edition = gzym() ? "zym_" : "";
  ground->showFrame(edition + (isCity ? "battle_ground_city.png" : "battle_ground.png"));
  for (const char* tower : {"battle_tower_left", "battle_tower_right"})
    node().at(tower).showFrame(edition + "battle_tower.png");
}

void battleView::initBattleMailData(const Value& mailData) {
  // Kept even without a mail inside, because `showLords` reads it for the defender's head and
  // name.
  itemData = mailData;
  if (mailData["mail"].isTable()) module<mailCtrl>().viewMail(Mail(mailData["mail"]).getID());
}

void battleView::setRestTime(const std::string& text) {
  // The cast gives null for a missing node as well as for one that isn't a text, so a layout
  // without a label is left alone.
  if (Text* label = dynamic_cast<Text*>(node().find("Text_Time"))) label->setText(text);
}

void battleView::hideTowerLeft() { node().at("battle_tower_left").setVisible(false); }
void battleView::hideTowerRight() { node().at("battle_tower_right").setVisible(false); }

void battleView::setSpeedx2Availible(bool allowed, const std::string& tip) {
  speedAvailible = allowed;
  speedAvailibleTip = tip;
}

void battleView::setSkipPlayAvailible(bool allowed, const std::string& tip) {
  skipAvailible = allowed;
  skipAvailibleTip = tip;
  // Allowing it again doesn't bring the button back; `setGuideReturnBtn` does that. As that method
  // can also show the button while skipping is refused, `onBtnReturnClicked` checks again.
  if (!allowed) returnButton_->setVisible(false);
}

void battleView::setGuideReturnBtn(bool isVisible) { returnButton_->setVisible(isVisible); }
void battleView::setGuideSpeedBtn() { showSpeed(storedSpeed()); }

Node* battleView::gameGuide_getTarget(std::string_view name, const Table&) {
  if (name == "attakSolider") return node().at("Node_Atk_Dest").find("atk_soldier_2");
  if (name == "defSolider") return node().at("Node_Def_Dest").find("def_soldier_2");
  // Without a first hero panel for the attacker, the name falls through to the plain search below.
  if (name == "battleTime") return node().find("zym_zhangdouhuifang_sjd_108");
  if (name == "heroAtkItem" && heroPannels[true].contains(1))
    return heroPannels[true][1].item->find("Sprite_Frame");
  return node().find(name);
}

bool battleView::isNpcType() const { return isNpcBattle(battleInfo); }

// ---- the flow

Ref<battleEngine> battleView::engine() const {
  // Null until the flow has started a battle, so callers check the result. The path has to match
  // the names used in `tabMain` and `replay`.
  Ref<Context> running = c() ? c()->getObject("main.battle") : nullptr;
  return Ref<battleEngine>(dynamic_cast<battleEngine*>(running.get()));
}

double battleView::timeScale() const { return engine() ? engine()->getTimeScale() : 1; }

Tab battleView::tabMain() {
  return {{"s1", [this](Context& c) {
             gSimpleAudioNonInterruptible(true);
             c.call(tabOf<battle>(), "battle", {},
                    {Value(this), defSoldierPosByType, atkSoldierPosByType});
             // Comes after the call, because the saved speed can only be given to an engine that
             // already exists.
             initSpeedBtn();
           }}};
}

void battleView::replay() {
  if (!c()) return;
  // The old run is ended first, as the new one takes the same name and `engine` looks it up by
  // that name.
  c()->abort("main");
  c()->call(tabMain(), "main");
}

void battleView::onTouchPannel() {
  if (!engine()) return;
  if (Ref<Context> loop = engine()->getSub("loop")) loop->stop("s2");
}

void battleView::onBtnReturnClicked() {
  if (!skipAvailible) {
    VornDShowMsgTip(skipAvailibleTip);
    return;
  }
  VornDSendMessage("MESSAGE_UI_BATTLE_CLOSE_TO_POP_RESULT");
  VornDSendMessage("MESSAGE_UI_BATTLE_USER_CLICKED_RETURN");
  closePanel();
  userSDKManager::logEvent(TDonEvent::click_battle_skip, Table());
}

// ---- speed

const char* battleView::speedClass() const {
  // Battles of the types `pve` and `cityEvent` share one saved speed, and all others share
  // another.
  const int type = battleInfo["warType"].integer();
  return type == gWarType::pve || type == gWarType::cityEvent ? "pve" : "normal";
}

int battleView::storedSpeed() const {
  // A kind of battle that has no saved speed yet starts at 1.
  return VornDConfigGet(kSpeedKey, {.byUID = true})[speedClass()].integer(1);
}

void battleView::storeSpeed(int speed) {
  // The whole table is read and written back, so that saving one kind of battle keeps the speed of
  // the other.
  Table speeds = VornDConfigGet(kSpeedKey, {.byUID = true}).table();
  speeds.set(speedClass(), speed);
  VornDConfigSet(kSpeedKey, speeds, {.byUID = true});
}

// `newBattleView`, which shows a film, has no speed buttons.
void battleView::showSpeed(int speed) {
  // A speed of 0 matches neither button and hides both, which `initSpeedBtn` uses during the
  // guide.
  if (speed1_) speed1_->setVisible(speed == 1);
  if (speed2_) speed2_->setVisible(speed == 2);
}

void battleView::initSpeedBtn() {
  const int speed = storedSpeed();
  showSpeed(speed);
  if (Ref<battleEngine> engine = this->engine(); engine && engine->playController())
    engine->playController()->setPlayRadio(speed);
  // Hides only the buttons; the speed given to the player above stays in force.
  if (g_guide_hide_battle_btn) showSpeed(0);
}

void battleView::toDoubleSpeed() {
  if (!speedAvailible) {
    VornDShowMsgTip(speedAvailibleTip);
    return;
  }
  // In battles against the environment, double speed is saved only once the player has won a
  // certain number of the island's battles.
  const int level = int(Value(constantRead::getValueByKey("PVE_DOUBLE_SPEED")).num());
  const bool isKept =
      speedClass() == std::string_view("normal") || !module<islandCtrl>().isLevelLocked(level);
  // If double speed isn't kept, 1 is saved while the current battle still goes twice as fast. A
  // replay reads the saved value and so starts at normal speed.
  storeSpeed(isKept ? 2 : 1);
  showSpeed(2);
  if (Ref<battleEngine> engine = this->engine(); engine && engine->playController())
    engine->playController()->setPlayRadioX2();
  VornDSendMessage("MESSAGE_UI_BATTLE_SPEED_CHANGE");
}

void battleView::toNormalSpeed() {
  showSpeed(1);
  storeSpeed(1);
  if (Ref<battleEngine> engine = this->engine(); engine && engine->playController())
    engine->playController()->setPlayRadioX1();
  VornDSendMessage("MESSAGE_UI_BATTLE_SPEED_CHANGE");
}

void battleView::onStepRate(void (battlePlayController::*change)()) {
  // The saved speed is applied again before each step of the rate.
  initSpeedBtn();
  if (Ref<battleEngine> engine = this->engine(); engine && engine->playController())
    (*engine->playController().*change)();
}

// ---- the lords

void battleView::refreshView(const Value& state, bool) { showLords(state); }

void battleView::showLords(const Value& state) {
  const Value lords = state["lordInfo"];
  showSide("Atk", lords["atk"], state["curAttackHp"].num(),
           battleInfoHelper::getAttackTotalHp(state));
  showSide("Def", lords["def"], state["curDefenceHp"].num(),
           battleInfoHelper::getDefenceTotalHp(state));

  showFighterHead(node().at("Image_Head_Atk"), lords["atk"]);
  Node& head = node().at("Image_Head_Def");
  const Value mail = itemData["mail"];
  // These lines refine what `showSide` has just written, so they must follow it. An empty name
  // leaves the one from the report in place.
  showDefenderHead(head, state, mail);
  if (const std::string name = defenderName(state, mail); !name.empty())
    setChildText(node(), "Text_Name_Def", name);
  // Runs with each refresh of the state, so the child's name is what keeps a second monster from
  // being added.
  if (state["warType"] != gWarType::conquestNpc || head.child("monster")) return;
  Ref<Node> monster = worldMapDefine::getHDMonsterGroupByMonsterId(lords["def"]["uid"]);
  if (!monster) return;
  monster->setName("monster");
  monster->setScale(kMonsterScale);
  monster->setPosition(head.width() / 2 + kMonsterX, head.height() / 2);
  head.addChild(monster);
}

void battleView::showSide(const char* name, const Value& lord, double hp, double total) {
  const std::string side = name;
  setChildText(node(), "Text_Name_" + side, mailFunctions::getFighterName(lord));
  node()
      .at("Sprite_Camp_" + side)
      .showFrame(side == "Atk" ? "zym_youjian_gj.png" : "zym_youjian_fy.png");
  if (node().find("Text_Hp_" + side))
    setChildText(node(), "Text_Hp_" + side, thousandsText(std::max(std::floor(hp), 0.0)));
  Node& bar = node().at("Image_Hp_" + side);
  // With 300 of 1200 left, the bar is 150 * 0.25 = 37.5 wide. A total of zero gives an empty bar
  // instead of a division by zero, and health above the total doesn't stretch it beyond
  // `kBarWidth`.
  bar.setSize(total > 0 ? kBarWidth * std::clamp(hp / total, 0.0, 1.0) : 0, bar.height());
}
