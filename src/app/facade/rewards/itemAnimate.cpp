/*
 * Moves nodes on behalf of panels, as one long-running flow. `running` starts it, `s1` registers
 * the message handler, and `animate` sends each node either to `moveThing`, which uses the panel's
 * own pop and fly movements, or to `flyTrail`. Both lead to the panel's `endAnimation`. `trails_`
 * links `flyTrail` to `tabWaitRewardByKey`: a name stays in it while its light is in the scene,
 * and other flows wait for it to vanish.
 */
#include "app/facade/rewards/itemAnimate.h"

#include <algorithm>

#include "app/common/messages/gameMessageDefine.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/edition.h"
#include "app/facade/rewards/animationMailGainItems.h"
#include "engine/effects/motionStreak.h"
#include "engine/scene/action.h"

namespace {

constexpr double kSmall = 0.1;

// Pops a thing out to its place, then flies it away.
void moveThing(animationMailGainItems& panel, Node& thing, const Table& entry) {
  // A start position is optional. Without one, the thing pops out from where its panel has put it.
  const Value from = entry["startPos"];
  if (from.isTable()) thing.setPosition(placeOf(from));
  thing.setVisible(true);
  thing.setScale(kSmall);
  panel.scaleOut(thing, entry);
  if (!gzym()) return;  // the first edition's `scaleOut` does the rest
  // A thing with a start position of its own ends at its `pos`.
  const Point end = from.isTable() ? placeOf(entry["pos"]) : animationMailGainItems::wayOut();
  // Runs beside the action that `scaleOut` has just started. The delay is as long as the pop, so
  // `scaleIn` takes over when the thing has reached its `pos`.
  thing.run(sequence({delay(animationMailGainItems::kPopSeconds),
                      [&panel, &thing, end] { panel.scaleIn(thing, end); }}));
}

// A quadratic Bézier curve: k = 0 gives `from`, k = 1 gives `to`, and `control` only attracts the
// path. For x values 100, 250 and 500, k = 0.5 gives 25 + 125 + 125 = 275.
Point onBend(Point from, Point control, Point to, double k) {
  return from * ((1 - k) * (1 - k)) + control * (2 * k * (1 - k)) + to * (k * k);
}

}  // namespace

// Prefers `gamePlay` as the parent and falls back to `stage`. Returns null if neither exists.
Ref<itemAnimate> itemAnimate::running() {
  Ref<Context> game = g_gameFlow::getObject("gamePlay");
  if (!game) game = g_gameFlow::getObject("stage");
  if (!game) return nullptr;
  // One instance per parent is essential: a second would also handle each message and move the
  // same nodes twice.
  if (!game->hasSub("itemAnimate")) game->call(tabOf<itemAnimate>(), "itemAnimate");
  return game->getSub<itemAnimate>("itemAnimate");
}

Tab itemAnimate::steps() {
  static const Tab tab{{"s1", &itemAnimate::s1}, {"event", g_t::empty_event}};
  return tab;
}

void itemAnimate::s1() {
  registerMsg("MESSAGE_ZYM_CITY_ITEM_ANIMATE",
              [this](Context&, const Table& message) { animate(message); });
}

void itemAnimate::animate(const Table& message) {
  const Ref<Node> node = message["panel"].object<Node>();
  auto* panel = node ? node->view<animationMailGainItems>() : nullptr;
  // Ignores messages whose node is missing or belongs to another kind of view.
  if (!panel) return;
  const Table param = message["param"].table(), list = message["itemList"].table();
  // If there is nothing to move, the panel ends as soon as it is shown.
  if (list.isEmpty()) return (void)node->run([panel] { panel->endAnimation(); });
  if (list["item"].isNumber()) {  // no panel has created a node for the pet's present
    Node* present =
        panel->node().add(panel->makeCell({{"iid", list["item"]}, {"itemCount", list["value"]}}));
    // `makeCell` leaves the cell in the middle, so it pops out 200 above it and then flies to the
    // way out, 200 below it.
    const Point place = present->position() + Point{0, 200};
    return moveThing(*panel, *present, {{"pos", placeRecord(place)}});
  }
  for (const Value& entry : list.values()) {
    const Ref<Node> thing = entry["item"].object<Node>();
    if (!thing) continue;
    if (param["animateType"] == "tuowei")
      flyTrail(*panel, thing, param);
    else
      moveThing(*panel, *thing, entry["value"].table());
  }
}

// ---- lights that draw a trail

void itemAnimate::flyTrail(animationMailGainItems& panel, const Ref<Node>& light,
                           const Table& trail) {
  const Value color = trail["tuoWeiColor"];
  auto part = [&](const char* name) { return std::uint8_t(color[name].integer()); };
  const Ref<MotionStreak> streak =
      make<MotionStreak>(trail["tuoWeiDelay"].num(), 1, trail["stroke"].num(),
                         Color{part("r"), part("g"), part("b")}, trail["tuoWeiSprite"].text());
  // The streak is a sibling of the light, not its child, so `move` has to carry it along.
  panel.node().addChild(streak);
  const std::string name = trail["tuoweiAnimationName"].text();
  // Registered before the light moves, so that a wait started right afterwards finds the name.
  trails_.push_back(name);

  const Point from = light->position(), control = placeOf(trail["control"]),
              to = placeOf(trail["target"]);
  const double scale = light->scale(), beginScale = trail["beginScale"].num(),
               endScale = trail["endScale"].num();
  const Value curve = trail["curve"];
  // Holds plain pointers, which is enough because the light runs this tween itself and the streak
  // lives in the same panel.
  auto move = [=, light = light.get(), streak = streak.get()](double k) {
    const double way = curve.call({k}).num();
    light->setPosition(onBend(from, control, to, way));
    // The factors apply to the light's own scale. A light of scale 2 with factors from 1 to 0.5
    // ends at 2 * (1 - 0.5) = 1.
    light->setScale(scale * (beginScale + (endScale - beginScale) * way));
    streak->setPosition(light->position());
  };
  // The light has arrived when it leaves the scene, even if it does so together with its panel.
  light->onStageChange([flow = Weak<itemAnimate>(this), name](bool isEntering) {
    if (!isEntering && flow) std::erase(flow->trails_, name);
  });
  // Ending the panel also takes the light out of the scene, which erases its name and releases the
  // flow that waits for it.
  light->run(
      sequence({tween(trail["moveTime"].num(), 0, 1, move), [&panel] { panel.endAnimation(); }}));
}

// A name that isn't under way counts as arrived, and so does every name once this flow is gone, so
// a waiting flow can't hang.
Tab itemAnimate::tabWaitRewardByKey(const std::string& name) {
  const auto hasArrived = [flow = Weak<itemAnimate>(this), name] {
    return !flow || std::count(flow->trails_.begin(), flow->trails_.end(), name) == 0;
  };
  // `s1` does nothing itself; its update checks the list again and again until the name has gone.
  return {{"s1", g_t::empty_fun}, {"s1_update", [hasArrived](Context& c, double) {
                                     if (hasArrived()) c.stop();
                                   }}};
}
