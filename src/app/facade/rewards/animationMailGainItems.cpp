/*
 * Lets received things pop out of the middle of the screen, rest and fly away. For plain rewards,
 * `placed` gives each entry its `pos`, `makeCell` builds the node, and `scaleOut` leads through
 * `scaleIn` to `endAnimation`, which removes the panel and runs the callback. Buildings, heroes,
 * buffs and lights are built here too, but `handOver` passes them to itemAnimate, which moves them
 * and calls back into this panel to end it. A callback must therefore be set before the movement
 * is over.
 */
#include "app/facade/rewards/animationMailGainItems.h"

#include <algorithm>

#include "app/common/language/directionMarks.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLife.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/nodePlacing.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/common/tabMachine/g_t.h"
#include "app/common/tabMachine/waitForLastFrame.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/rewards/itemAnimate.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/overall/publicRead.h"
#include "engine/effects/particleSystem.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/stage.h"
#include "engine/text/text.h"

VIEW_CLASS(animationMailGainItems);
VIEW_OPERATION(animationMailGainItems, initView);
VIEW_OPERATION(animationMailGainItems, initViewForBuild);
VIEW_OPERATION(animationMailGainItems, initViewForPet);
VIEW_OPERATION(animationMailGainItems, initViewForHero);
VIEW_OPERATION(animationMailGainItems, initBuffAndItem);
VIEW_OPERATION(animationMailGainItems, tabInitViewForDailyQuest);
VIEW_OPERATION(animationMailGainItems, tabLightFlying);
VIEW_OPERATION(animationMailGainItems, setEndCallback);
VIEW_SAMPLE(animationMailGainItems, [] {
  Table entries;
  for (int id : {200101, 1001, 100002, 1002, 200102})
    entries.push(Table{{"iid", id}, {"itemCount", 5}});
  return Args{entries};
});

namespace {

constexpr double kGap = 100;  // between the middles of neighbouring rewards, in both directions
constexpr double kSmall = 0.1;
constexpr double kRest = 0.75, kAway = 0.5;  // seconds
constexpr int kSound = 4, kGoldSound = 10;
constexpr int kPetItem = 811471;
constexpr const char* kLight = "NewEffect_map/EF_Buildsoldier/particle_Buildsoldier_009.plist";
// The key under which `placed` and the other builders store a thing's place. `popOut` and
// itemAnimate read it back.
const Key kPos("pos");

Point middle() { return {Stage::get().display().width / 2, Stage::get().display().height / 2}; }

}  // namespace

Table placeRecord(Point place) { return {{"x", place.x}, {"y", place.y}}; }
Point placeOf(const Value& record) { return {record["x"].num(), record["y"].num()}; }

void animationMailGainItems::ctor(const Args&) {
  notAddToManager = notBlockQueue = true;
  isHidePrePanel = false;
  node().setTouchEnabled(false);
  // The template only serves as the source of clones, so `makeCell` has to make each clone visible
  // again.
  template_->setVisible(false);
}

// ---- rewards

void animationMailGainItems::initView(const Table& entries, const Value&) {
  // Without a cell nothing would ever reach `endAnimation`, so an empty list removes the panel
  // here.
  if (entries.size() == 0) return node().removeFromParent();
  // On a display of 640 by 960 the middle is (320, 480), so the lowest row pops out at y = 680 and
  // `wayOut` is at y = 280.
  const Table shown = placed(entries, kInRow, middle().y + 200);
  for (const Value& entry : shown.values())
    scaleOut(*node().add(makeCell(entry.table())), entry.table());
  playSound(shown);
}

// Entries beyond `kMostCells` are dropped: of 15 rewards, the first 12 are shown.
Table animationMailGainItems::placed(const Table& entries, int inRow, double lowestY) {
  Table shown;
  for (Point place : centredRows(std::min(entries.size(), kMostCells), inRow, {kGap, kGap})) {
    // Tables count from 1, so the size of `shown` plus 1 is the entry that belongs to the current
    // place.
    Table entry = entries[shown.size() + 1].table();
    // The places from `centredRows` are relative, and are shifted here to the middle of the screen
    // and up to `lowestY`.
    entry.set(kPos, placeRecord(place + Point{middle().x, lowestY}));
    shown.push(entry);
  }
  return shown;
}

Ref<Node> animationMailGainItems::makeCell(const Table& entry) {
  const Value id = entry["iid"], quality = entry["quality"], count = entry["itemCount"];
  Ref<Node> cell = template_->clone();
  cell->setVisible(true);
  // The cell starts small in the middle. `popOut` later moves it to its `pos` and scales it up to
  // 1.
  cell->setPosition(middle());
  cell->setScale(kSmall);
  cell->at("Image_item").showFrame(publicRead::getIcon(id));
  // A quality in the entry decides the background; without one, the item's own background is used.
  cell->at("Image_color")
      .showFrame(quality.isNothing() ? publicRead::getBg(id)
                                     : itemDesRead::getBgByLv(quality.integer()));
  // An entry without a count gets an empty label, because the clone would otherwise keep the
  // template's text.
  cell->at<Text>("Text_num").setText(count.isNothing() ? "" : _q("x") + count.text());
  return cell;
}

// True if at least one entry is gold, either by its id or by the type of the item. An empty list
// gives false.
bool animationMailGainItems::isHasGold(const Table& entries) {
  const std::vector<Value> all = entries.values();
  return std::any_of(all.begin(), all.end(), [](const Value& entry) {
    const Value id = entry["iid"];
    return id.integer() == gIDDef::GOLD || backpackltCtrl::getItemType(id) == gItemType::GOLD;
  });
}

// Plays one sound for the whole list, however many cells pop out. A single gold entry is enough to
// choose the gold sound.
void animationMailGainItems::playSound(const Table& entries) {
  VornDPlaySound(soundFileRead::getUiSound(isHasGold(entries) ? kGoldSound : kSound));
}

// ---- movements

Point animationMailGainItems::wayOut() { return middle() - Point{0, 200}; }

// Moves and grows at the same time, so both end after `kPopSeconds`. The easing overshoots a
// little before the cell settles. The entry must already have its `pos`.
Action animationMailGainItems::popOut(const Table& entry) {
  return parallel({moveTo(kPopSeconds, placeOf(entry[kPos])), scaleTo(kPopSeconds, 1)})
      .eased(curve::easeOutBack);
}

// From the pop to the end of the panel this takes 0.5 + 0.75 + 0.5 = 1.75 seconds. The action runs
// on the cell itself, so the reference to the cell holds while the action runs.
void animationMailGainItems::scaleOut(Node& cell, const Table& entry) {
  cell.run(sequence({popOut(entry), [this, &cell] { scaleIn(cell, wayOut()); }}));
}

// Each cell calls `endAnimation` when it arrives. Cells started together take equally long, so the
// first call to remove the panel doesn't cut the others short.
void animationMailGainItems::scaleIn(Node& cell, Point point) {
  cell.run(
      sequence({delay(kRest),
                parallel({moveTo(kAway, point), scaleTo(kAway, kSmall)}).eased(curve::easeInBack),
                [this] { endAnimation(); }}));
}

void animationMailGainItems::endAnimation() {
  // Takes the callback out of the panel first. Removing the node may destroy the panel, so no
  // member may be used after it, and a second call finds no callback to run again.
  const Value callback = std::exchange(endCallback_, {});
  node().removeFromParent();
  callback.call();
}

// ---- nodes that itemAnimate moves

void animationMailGainItems::handOver(const Value& itemList, const Table& more) {
  // Extends `more` with the two fields that itemAnimate looks up: the things to move and the
  // panel's node, through which it gets back to this object.
  Table record = more;
  record.set("itemList", itemList);
  record.set("panel", &node());
  // Starts the flow if it isn't running yet. This has to come before the message, since the flow
  // registers its handler for it when it starts.
  itemAnimate::running();
  VornDSendMessage("MESSAGE_ZYM_CITY_ITEM_ANIMATE", record);
}

void animationMailGainItems::initViewForBuild(const Table& infos) {
  Table list;
  for (const Value& info : infos.values()) {
    Handle<basePanel> badge = VornDCreatePanel("zym_buildUnlockedSingle");
    badge->initData({info["bid"]});
    badge->node().setTouchEnabled(false);
    // `wPos` is a point of the screen, while a child's position is relative to the panel.
    const Point place = node().toNode(placeOf(info["wPos"]));
    badge->node().setPosition(place);
    node().addChild(badge.node());
    // The `pos` equals the badge's present position, so the badge grows on the spot before it
    // flies away.
    list.push(Table{{"item", badge.node()}, {"value", Table{{kPos, placeRecord(place)}}}});
  }
  handOver(list, {{"forBuild", true}});
}

// Passes a single record with an item id instead of a list of nodes. itemAnimate recognises it by
// the number in `item` and creates the cell itself; `value` is the count.
void animationMailGainItems::initViewForPet() { handOver(Table{{"item", kPetItem}, {"value", 1}}); }

void animationMailGainItems::initViewForHero(const Table& heroIds) {
  Table entries;
  // Wraps the bare ids in tables, so that `placed` has somewhere to store each `pos`.
  for (const Value& id : heroIds.values()) entries.push(Table{{"heroId", id}});
  Table list;
  // With the number of heroes as the row length, they all stand in one row. The limit of
  // `kMostCells` still applies.
  for (const Value& entry : placed(entries, heroIds.size(), middle().y + 200).values()) {
    Handle<View> hero = createView("rewardHeroItem");
    hero->call("initData", {Table{{"heroId", entry["heroId"]}}});
    for (const char* part : {"Text_Hero_Name", "Image_type"})
      if (Node* shown = VornDGetChildByName(hero.get(), part)) shown->setVisible(false);
    hero->node().setPosition(placeOf(entry[kPos]));
    node().addChild(hero.node());
    list.push(Table{{"item", hero.node()}, {"value", entry}});
  }
  handOver(list, {{"forHero", true}});
}

void animationMailGainItems::initBuffAndItem(const Table& infos) {
  constexpr double kLeft = 170, kLowScreen = 960;
  const double top = middle().y + (Stage::get().display().height < kLowScreen ? 200 : 300);
  Table list;
  int k = 0;
  for (const Value& info : infos.values()) {
    const bool isItem = info["type"] == gLegendaryRewardType::item;
    Handle<View> thing = createView(isItem ? "rewardEventItem" : "buffSingle");
    thing->call("initData", {Table{{"itemID", info["itemID"]}, {"num", info["count"]}}});
    node().addChild(thing.node());
    // Fills rows of four from the left, downwards, without centring. The sixth thing has k = 5: 5
    // % 4 = 1 gives x = 270, and 5 / 4 = 1 puts it 100 below `top`.
    const Point place{kLeft + k % kInRow * kGap, top - k / kInRow * kGap};
    list.push(Table{{"item", thing.node()}, {"value", Table{{kPos, placeRecord(place)}}}});
    ++k;
  }
  handOver(list, {{"forHero", true}});
}

// ---- lights that draw a trail

Tab animationMailGainItems::tabInitViewForDailyQuest(const Value&, const Value& target,
                                                     const Value& start, const Value& index) {
  constexpr const char* kEffect = "ef_questDaily1";
  const Ref<Node> effect = VornDCreateCSBNode(kEffect);
  // Built while the panel surely exists, so that the later step needs only the finished flow and
  // not the panel.
  const Tab trail = tabTrail(target, start, index, 0.4);
  const Weak<animationMailGainItems> self(this);  // the flow may outlast the panel
  return {{"s1",
           [self, effect, start](Context& c) {
             if (!self) return;
             effect->setPosition(placeOf(start));
             self->node().addChild(effect, 2);
             // The effect mustn't loop, because the flow waits for its last frame.
             const Ref<Timeline> playing = playTimeline(*effect, kEffect, {.isLooped = false});
             c.call(g_t::waitForLastFrame(playing), "play");
             // The light starts at the key frame `start_move`, not at the end of the effect, which
             // plays on under `play`.
             c.call(c.getSub<waitForLastFrame>("play")->tabProxyKeyFrame("start_move"), "s2");
           }},
          {"s3",
           [trail](Context& c) {
             // From here on the arriving light ends the panel. If the flow stops earlier, `final`
             // sees no mark and removes the panel itself.
             c.v.set("hasFlown", true);
             c.call(trail, "s4");
           }},
          {"final", [self](Context& c) {
             if (self && !c.v["hasFlown"].isTrue()) util::safeRemove(&self->node());
           }}};
}

Tab animationMailGainItems::tabLightFlying(const Value& target, const Value& start,
                                           const Value& index) {
  return tabTrail(target, start, index, 0.6);
}

Tab animationMailGainItems::tabTrail(const Value& target, const Value& start, const Value& index,
                                     double moveTime) {
  // The index keeps the names of several lights apart, so that each flow waits for its own.
  const std::string name = "tuoweiName" + index.text();
  // The light follows a curve bent towards `control`, which is level with the target. The x of
  // that point depends on the reading direction.
  const Table trail{{"animateType", "tuowei"},
                    {"target", target},
                    {"control", placeRecord({VornDFIsRA() ? 390.0 : 250.0, target["y"].num()})},
                    {"noFlyIn", true},
                    {"tuoWeiColor", Table{{"r", 255}, {"g", 165}, {"b", 0}}},
                    {"tuoWeiSprite", "Common/tuowei_white.png"},
                    {"tuoWeiDelay", 0.1},
                    {"tuoweiAnimationName", name},
                    {"moveTime", moveTime},
                    {"itemHeight", 0},
                    {"stroke", 20},
                    {"beginScale", 1},
                    {"endScale", 0.5},
                    {"curve", [](const Args& args) { return curve::quadEaseOut(args[0].num()); }}};
  const Weak<animationMailGainItems> self(this);
  return {{"s1", [self, start, trail, name](Context& c) {
             if (!self) return;
             const Ref<ParticleSystem> light = ParticleSystem::load(kLight);
             light->setFollow(ParticleSystem::Follow::Free);
             light->setPosition(placeOf(start));
             light->setScale(2);
             self->node().addChild(light, 1);
             const Table entry{{"item", light}, {"value", Table{{kPos, start}}}};
             // The light must be under way before the wait begins: the wait ends as soon as it
             // finds no trail of that name.
             self->handOver(Table::list({entry}), {{"param", trail}});
             c.call(itemAnimate::running()->tabWaitRewardByKey(name), "s2");
           }}};
}
