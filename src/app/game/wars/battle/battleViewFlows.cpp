// What the battle screen shows besides the fighting: the opponents, the heroes and their skills,
// the camera's move onto the field, and the fires there.
#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/planeGeometry.h"
#include "app/common/services/sound.h"
#include "app/common/services/soundMgr.h"
#include "app/common/tabMachine/g_t.h"
#include "app/facade/army/rewardHeroItem.h"
#include "app/facade/battle/defenderNames.h"
#include "app/game/wars/battle/battleView.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/battles/battleInfoHelper.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/heroes/heroSkillltCtrl.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"
#include "engine/system/digest.h"

namespace {

// Builds the step tables that the battle's flow runs: the move onto the field, the preparation
// with the versus picture and the heroes' skills, the buffs, the fires and the flying pictures. A
// step calls a sub-flow under a name such as "s2"; when that ends, the step with the next number,
// "s3", runs, and "final" cleans up. loadHero files the heroes' heads in heroPannels by place, and
// tabShowHeadIcon copies them into heroViews by hero id for the buff animation. battleBlack has to
// be set before tabPrepare runs, or the versus picture and the skills are left out.
constexpr double kSkillGap = 155, kNextSkill = 0.1;
constexpr double kHeroComes = 2.16666, kAfterLastHero = 0.8;
constexpr double kHeadScale = 0.4, kRowScale = 0.6, kRowGap = 77.8;
// In seconds. 0.8333 is what 50 frames take at 60 frames per second, which matches the growing
// part of the timeline in HeroHead::run, so change the two together.
constexpr double kHeadsGrow = 0.8333333333333334, kHeadsShrink = 0.5, kHeadsCome = 1.1;
constexpr double kFlight = 500;

int drawn(int from, int to) { return int(Random::whole(from, to)); }

Point screenCentre() {
  const Display& display = Stage::get().display();
  return {display.width / 2, display.height / 2};
}

}  // namespace

// Without a sound manager this gives an empty Tab, so callers can pass the result on without a
// check.
Tab battleView::tapPlayBattleFx(const std::string& sound) {
  Ref<soundMgr> sounds = VornDGetSoungMgr();
  return sounds ? sounds->tabPlayShortSfx(getAudioFileNameByPlatform(sound, "BattleSound")) : Tab();
}

// ---- the way into the field

Tab battleView::tabMoveBattleScene() {
  return {{"s1", [this](Context& c) {
             // Kept as a member because tabShowVS and tabShowSkills hang their nodes on it later;
             // both end early while it is null.
             battleBlack = Ref<Node>(&node().at("battleBlack"));
             VornDCreatAnimation("battleBlack", battleBlack.get(), false, timeScale());
             c.call(tapPlayBattleFx("battle_train_wuwuwu"), "whistle");
             camera_->play({.isLooped = false, .speed = timeScale()});
             c.call(tapPlayBattleFx("battle_train_run"), "run");
             c.call(tapPlayBattleFx("battle_train_stream"), "stream");
           }}};
}

// ---- the preparation

Tab battleView::tabPrepare() {
  return {
      {"s1",
       [this](Context& c) {
         // Entries of an earlier run have to go first: checkShowHeroHeads skips a place that
         // already has one, so a stale entry would keep the new head from appearing.
         for (auto& heads : heroPannels) heads.clear();
         c.call(tabShowVS(), "s2");
       }},
      {"s3",
       [this](Context& c) {
         touchPanel_->setVisible(true);
         c.call(tabShowSkills(), "s4");
       }},
      {"final",
       [this, self = Weak<View>(this)](Context&) {
         if (!self) return;
         touchPanel_->setVisible(false);
         // Adds the heads that tabShowSkills hasn't created, and lines them up.
         checkShowHeroHeads();
       }},
  };
}

Tab battleView::tabShowVS() {
  return {
      {"s1", [](Context& c) { c.call(g_t::delay(0.5), "s2"); }},
      {"s3",
       [this](Context& c) {
         c.call(tapPlayBattleFx("battle_vs"), "sound");
         LayoutAnimation effect =
             VornDCreatAnimation("battleVSEffect", nullptr, false, timeScale());
         if (!effect.node || !battleBlack) return;
         auto headOn = [&effect](const char* place) -> Node& {
           Ref<Node> head = VornDCreateCSBNode("battleVSHead");
           effect.node->at(place).addChild(head);
           return head->at("Image_head");
         };
         showFighterHead(headOn("Head_1_0"), battleInfo["lordInfo"]["atk"]);
         showDefenderHead(headOn("Head_3_0"), battleInfo, itemData["mail"]);
         battleBlack->addChild(effect.node);
         // Stored in the flow's variables so that "final" can remove the effect; if this step
         // returned early, there is nothing to remove.
         c.v.set("effect", Value(effect.node));
         c.call(g_t::delay(3), "wait");
       }},
      {"final",
       [](Context& c) {
         if (Ref<Node> effect = c.v["effect"].object<Node>()) effect->removeFromParent();
       }},
  };
}

Table battleView::mailHeroes(const char* side) const {
  const Value mail = itemData["mail"];
  return mail.isTable() ? mailFunctions::getHeroDatas(mail, side) : Table();
}

// Returns a side's heroes. The heroes of computer opponents are only in the report.
Table battleView::heroesOf(bool isAtk) const {
  if (!isAtk && isNpcType() && itemData["mail"].isTable()) return mailHeroes("enemy");
  return battleInfo["lordInfo"][isAtk ? "atk" : "def"]["heros"].table();
}

// Shows one hero at a time: "hero1" shows the skills and waits, "hero3" sends the head off, and
// "hero5" leads back to "hero1". With three heroes in the queue `at` runs 1, 2, 3, and at 3 the
// flow waits 0.8 seconds and ends.
Tab battleView::tabShowSkills() {
  return {
      {"s1",
       [this](Context& c) {
         const bool isFromMail = isNpcType() && itemData["mail"].isTable();
         const Table skills = battleInfoHelper::getHeroActiveSkills(
             battleInfo, isFromMail ? Value(mailHeroes("enemy")) : Value());
         Table queue;
         for (const char* side : {"atk", "def"}) {
           // Places start at 1 on both sides, since leadHeroIn uses `i` as the key in heroPannels.
           // Two attackers and one defender give `i` the values 1, 2, 1.
           int i = 0;
           for (const Value& entry : skills[side].table().values()) {
             Table own = entry.table();
             own.set("atk", side == std::string_view("atk"));
             own.set("i", ++i);
             queue.push(own);
           }
         }
         if (queue.isEmpty() || !battleBlack) return;
         Ref<Node> skillNode = make<Node>("skillNode");
         battleBlack->addChild(skillNode);
         c.v.set("skillNode", Value(skillNode));
         c.v.set("queue", queue);
         c.v.set("at", 1);
         c.start("hero1");
       }},
      {"hero1",
       [this](Context& c) {
         const Table entry = c.v["queue"][c.v["at"].integer()].table();
         VornDPlayLongSound(soundFileRead::getHeroWordsSound(entry["id"]));
         showSkills(entry, *c.v["skillNode"].object<Node>());
         c.call(g_t::delay(kHeroComes), "hero2");
       }},
      {"hero3",
       [this](Context& c) {
         const int at = c.v["at"].integer();
         const Table queue = c.v["queue"].table();
         leadHeroIn(queue[at].table(), c);
         if (at == queue.size()) return c.call(g_t::delay(kAfterLastHero), "last");
         c.v.set("at", at + 1);
         Ref<battleEngine> play = engine();
         // leadHeroIn has started the head's animation on the battle's flow, not on this one, so
         // waiting for it takes a proxy. If it isn't running there, the next hero follows without
         // that wait.
         if (!play || !play->hasSub("tabShowHeroHeadAni")) return c.thenStart("hero5");
         c.call(play->tabProxy("tabShowHeroHeadAni"), "hero4");
       }},
      {"hero5", [](Context& c) { c.thenStart("hero1"); }},
      {"final",
       [](Context& c) {
         if (Ref<Node> views = c.v["skillNode"].object<Node>()) views->removeFromParent();
       }},
  };
}

void battleView::showSkills(const Table& entry, Node& parent) {
  parent.removeAllChildren();  // removes the previous hero
  Ref<Node> view = VornDCreatAnimation("battleSkillView", nullptr, false, timeScale()).node;
  if (!view) return;
  parent.addChild(view);
  Node& portrait = view->at("Node_Hero");
  portrait.removeAllChildren();
  const bool isSkeletal = heroRead::createHeroPortraitNode(entry["id"], portrait).isSkeletal;
  Node& base = view->at("Node_Base");
  base.setScale(0.7);
  base.setPosition(0, isSkeletal ? -170 : 130);
  view->at("Node_War").setVisible(true);
  Text& war = view->at<Text>("Text_War");
  war.setMarkup(true);
  war.setText(i18n_html("hero_att_des_04_new"));
  war.setTextColor({0xFF, 0xFA, 0xC7});
  const NodeArray row{&view->at("Sprite_War"), &war};
  // Centres the icon and the text as one row, so it has to follow setText, which decides the
  // text's width.
  VornDAlignNodeArrayOnCenterX(0, row, VornDFIsRA(), evenPaddings(row, 5));
  const bool isAtk = entry["atk"].isTrue();
  view->at("red").setVisible(!isAtk);
  view->at("blue").setVisible(isAtk);

  Node& skills = view->at("Node_Skills");
  // The items start 0.1 seconds apart at normal speed. With a timeScale of 2 the third one waits
  // 0.2 / 2 = 0.1 seconds.
  double wait = 0;
  for (const Table::Entry& skill : entry["activeSkills"].table()) {
    LayoutAnimation item = VornDCreatAnimation("battleSkillItem", nullptr, false, timeScale());
    if (!item.node) continue;
    item.action->hold(0);
    const int id = as<int>(skill.key);
    item.node->at("Image_icon").showFrame(heroSkillltCtrl::getSkillIcon(id));
    setChildText(*item.node, "Text_Skill", heroSkillltCtrl::getSkillName(id));
    setChildText(*item.node, "Text_lv", "LV." + skill.value.text());
    skills.addChild(item.node);
    item.node->run(
        sequence({delay(wait / timeScale()), [action = item.action, speed = timeScale()] {
                    action->play({.isLooped = false, .speed = speed});
                  }}));
    wait += kNextSkill;
  }
  VornDToCenter(&skills, kSkillGap, VornDFIsRA(), true, true);
}

// Creates the head in the middle of the screen and starts two sub-flows: the buff on the calling
// flow, and the head's animation on the battle's flow. "hero3" looks for the latter by name, so
// the name must be the same in both places.
void battleView::leadHeroIn(const Table& entry, Context& flow) {
  const bool isAtk = entry["atk"].isTrue();
  const int index = entry["i"].integer();
  const Ref<Node> item = loadHero(entry["id"].integer(), isAtk, index).item;
  if (!item) return;
  item->setPosition(item->parent()->toNode(screenCentre()));
  Ref<battleEngine> play = engine();
  if (!play) return;
  flow.call(play->tabShowStartBuff(entry["soldierSkills"].table()), "buff");
  play->call(play->tabShowHeroHeadAni(isAtk, index, item), "tabShowHeroHeadAni");
}

// ---- the heroes' heads

void battleView::HeroHead::run(std::string_view name) const {
  // The timeline grows the head up to frame 50 and shrinks it from there. "stop" holds a frame
  // number past the end, so that the head rests.
  constexpr int kLarge = 50, kBeyondEnd = 111111;
  if (!action) return;
  if (name == "large") action->play({.from = 0, .to = kLarge, .isLooped = false});
  if (name == "normal") action->play({.from = kLarge, .isLooped = false});
  if (name == "stop") action->hold(kBeyondEnd);
}

// Creates a head, files it under its place and adds it to its side's node. The entry is made even
// if the layout can't be created, so callers have to test `item`. The reference points into
// heroPannels: adding other places leaves it valid, clearing the map doesn't.
const battleView::HeroHead& battleView::loadHero(int id, bool isAtk, int index) {
  LayoutAnimation made = VornDCreatAnimation("battleHeroItem", nullptr, false, timeScale());
  HeroHead& head = heroPannels[isAtk][index];
  head = {made.node, made.action};
  if (!made.node) return head;
  made.action->hold(0);
  made.node->setScale(kHeadScale);
  Handle<rewardHeroItem> cell = createView<rewardHeroItem>(std::string_view("simpleHeadItem"));
  cell->initData(Table{{"id", id}});
  cell->node().setName("pannel" + std::to_string(id));
  cell->node().setPosition(0, 0);
  made.node->at("Node_1").addChild(cell.node(), -1);
  made.node->at("Button_1").onClick([this, id, isAtk] { onHero(id, isAtk); });
  node().at(isAtk ? "Node_Hero_Icon_Left" : "Node_Hero_Icon_Right").addChild(made.node);
  return head;
}

void battleView::checkShowHeroHeads() {
  struct Coming {
    bool isAtk;
    int index;
    Ref<Node> item;
  };
  std::vector<Coming> row;
  std::size_t attackers = 0;
  // The attacker has to come first, because the defender's heads are inserted right behind the
  // attackers counted by then. Two attackers and three defenders give the row A1, A2, D3, D2, D1.
  for (bool isAtk : {true, false}) {
    const Table heroes = heroesOf(isAtk);
    for (int i = 1; i <= heroes.size(); ++i) {
      if (heroPannels[isAtk].contains(i)) continue;
      const Ref<Node> item = loadHero(heroes[i]["id"].integer(), isAtk, i).item;
      if (!item) continue;
      // The defender's heroes are in reverse order: the last one is next to the attacker's.
      row.insert(isAtk ? row.end() : row.begin() + long(attackers), {isAtk, i, item});
      if (isAtk) ++attackers;
    }
  }
  Ref<battleEngine> play = engine();
  const double way = VornDFIsRA() ? -kRowGap : kRowGap;
  for (std::size_t n = 0; n < row.size(); ++n) {
    Node& item = *row[n].item;
    // Spreads the row evenly around the centre: three heads lie at -77.8, 0 and 77.8, with the
    // signs swapped if VornDFIsRA() is true.
    const Point at = screenCentre() + Point{(double(n) - double(row.size() - 1) / 2) * way, 0};
    item.setPosition(item.parent()->toNode(at));
    item.setScale(kRowScale);
    // Several heads move at once here, so their sub-flows are numbered; leadHeroIn handles one
    // head at a time and uses the plain name.
    if (play)
      play->call(play->tabShowHeroHeadAni(row[n].isAtk, row[n].index, row[n].item),
                 "tabShowHeroHeadAni_" + std::to_string(n + 1));
  }
}

// Looks the hero up in the battle's report, so without a report a click does nothing. An open box
// is closed before the next one appears.
void battleView::onHero(int id, bool isAtk) {
  for (const Value& hero : mailHeroes(isAtk ? "own" : "enemy").values()) {
    if (hero["id"].integer() != id) continue;
    removeHeroBox();
    heroBox = VornDCreatePanel("heroDetailPromptBox");
    heroBox->initData({hero, hero["isOther"]});
    heroBox->show();
    return;
  }
}

void battleView::removeHeroBox() {
  if (heroBox && heroBox->isOnStage()) heroBox->closePanel();
  heroBox = {};
}

// The entries go together with their nodes; otherwise tabShowHeadIcon would reuse heads that no
// longer hang in the scene.
void battleView::resetScene() {
  node().at("Node_Hero_Icon_Left").removeAllChildren();
  node().at("Node_Hero_Icon_Right").removeAllChildren();
  for (auto& heads : heroPannels) heads.clear();
  removeHeroBox();
}

// Shows the heads of all heroes. Reuses those that `tabPrepare` has created.
Tab battleView::tabShowHeadIcon() {
  return {{"s1", [this](Context& c) {
             bool hasAny = false;
             for (bool isAtk : {true, false}) {
               heroViews[isAtk].clear();
               const Table heroes = heroesOf(isAtk);
               const bool isKnown = isAtk || !isNpcType() || itemData["mail"].isTable();
               for (int i = 1; isKnown && i <= heroes.size(); ++i) {
                 const int id = heroes[i]["id"].integer();
                 auto head = heroPannels[isAtk].find(i);
                 // The head is copied, so heroViews keeps its node and timeline even after
                 // heroPannels is cleared. The key changes from the place to the hero's id.
                 heroViews[isAtk][id] =
                     head != heroPannels[isAtk].end() ? head->second : loadHero(id, isAtk, i);
                 hasAny = true;
               }
             }
             if (hasAny) c.call(g_t::delay(kHeadsCome), "wait");
           }}};
}

void battleView::runHeroViews(std::string_view name) {
  for (const auto& views : heroViews)
    for (const auto& [id, head] : views) head.run(name);
}

// The heads grow, the buffs play, and the heads shrink back. tabShowHeadIcon has to fill heroViews
// beforehand, or there are no heads to move.
Tab battleView::tabShowBattleBuff() {
  return {
      {"s1",
       [this](Context& c) {
         if (heroesOf(true).isEmpty() && heroesOf(false).isEmpty()) return;
         runHeroViews("large");
         c.call(g_t::delay(kHeadsGrow), "buff1");
       }},
      {"buff2",
       [this](Context& c) {
         Table buffs;
         for (bool isAtk : {true, false})
           if (!heroesOf(isAtk).isEmpty())
             buffs.merge(battleInfoHelper::buffsOf(battleInfo["camp"][isAtk ? "atk" : "def"]));
         // If the battle isn't running, nothing is called, "buff4" is skipped, and "final" puts
         // the heads to rest directly.
         if (Ref<battleEngine> play = engine()) c.call(play->tabShowStartBuff(buffs), "buff3");
       }},
      {"buff4",
       [this](Context& c) {
         runHeroViews("normal");
         c.call(g_t::delay(kHeadsShrink), "wait");
       }},
      {"final",
       [this, self = Weak<View>(this)](Context&) {
         if (self) runHeroViews("stop");
       }},
  };
}

// ---- fires

Tab battleView::tabShowRandomBattleEnEff() {
  return {{"s1", [this](Context& c) {
             // Lights up to `count` fires at drawn anchors. A repeated draw is dropped, because
             // its name is already in use: drawing 2, 5, 2 lights two fires. Without anchors the
             // loop doesn't run, so there is no draw from an empty range.
             auto light = [&](int count, int anchors, const std::string& name, auto fire) {
               for (; count > 0 && anchors > 0; --count) {
                 const int index = drawn(1, anchors);
                 const std::string own = name + std::to_string(index);
                 if (!c.hasSub(own)) c.call((this->*fire)(index), own);
               }
             };
             light(drawn(0, 4), int(ArrBattleEnv_1.size()), "fireOnBuilding",
                   &battleView::tabShowFireOnBuilding);
             light(drawn(2, 6), int(ArrBattleEnv_2.size()), "fireOnGround",
                   &battleView::tabShowFireOnGround);
           }}};
}

Tab battleView::tabShowFireOnBuilding(int index) {
  return tabFire({ArrBattleEnv_1, "ef_battleEnv_1", 1, 200, 6, 10, 20}, index);
}

Tab battleView::tabShowFireOnGround(int index) {
  return tabFire({ArrBattleEnv_2, "ef_battleEnv_2", 0, 150, 6, 10, 30}, index);
}

// Shows nothing, because the field has no anchors for fires of this kind.
Tab battleView::tabShowFireBoomOnGround(int index) {
  // tabFire finds no anchor in the empty list, so the flow just waits for up to 1.5 seconds and
  // ends.
  return tabFire({{}, "ef_battleEnv_3", 1, 150, index <= 1 ? 7 : 8, index <= 1 ? 8 : 10, 50},
                 index);
}

Tab battleView::tabFire(const Fire& fire, int index) {
  const bool isThere = index >= 1 && index <= int(fire.anchors.size());
  // Held weakly, because the field may disappear during the delay. Later steps must go through
  // `anchor`, as the plain pointers in `fire.anchors` could dangle by then. An index outside 1 to
  // the number of anchors gives null, and nothing burns.
  const Weak<Node> anchor(isThere ? fire.anchors[std::size_t(index - 1)] : nullptr);
  return {
      {"s1",
       [fire](Context& c) {
         c.call(g_t::delay(drawn(fire.firstDelay, fire.lastDelay) / 100.0), "s2");
       }},
      {"s3",
       [fire, anchor](Context& c) {
         if (!anchor) return;
         anchor->stopActions();
         anchor->setVisible(true);
         anchor->setScale(drawn(fire.smallest, fire.largest) / 10.0);
         anchor->setPosition(drawn(-fire.spread, fire.spread), drawn(-fire.spread, fire.spread));
         c.call(g_t::waitForLastFrame(
                    Value(VornDCreatAnimation(fire.animation, anchor.get(), false).action)),
                "burn");
       }},
      {"final",
       [anchor](Context&) {
         if (anchor) anchor->setVisible(false);
       }},
  };
}

// ---- flying pictures

Tab battleView::tabMoveNodeToPos(Point srcPos, Point destPos, const Ref<Node>& flying) {
  return {
      {"s1",
       [=](Context& c) {
         const Point way = destPos - srcPos;
         const double length = std::hypot(way.x, way.y);
         flying->setPosition(srcPos);
         flying->setRotation(-VornDGetAngleByPos(srcPos, destPos));
         // The picture flies 500 points toward destPos, however near or far that is: from (0, 0)
         // toward (30, 40) the length is 50 and the end (300, 400). Equal points would mean a
         // division by zero, so the picture then stays put.
         const Point end = length > 0 ? srcPos + way * (kFlight / length) : srcPos;
         c.call(g_t::waitForAct(*flying, moveTo(0.14 - drawn(0, 5) / 100.0, end)), "s2");
       }},
      {"s3",
       [=](Context& c) {
         Node* fading = flying->find("Node_Fade_Scale");
         if (!fading) return;
         c.v.set("fading", Value(fading));
         // Narrows the part from 0.75 of its width to nothing; "fade2" then restores the full
         // width, so that the node can be used again.
         c.call(g_t::tween([fading = Ref<Node>(fading)](double x) { fading->setScaleX(x); }, 0.75,
                           0, 0.02),
                "fade1");
       }},
      {"fade2", [](Context& c) { c.v["fading"].object<Node>()->setScaleX(1); }},
  };
}
