/*
 * Builds animations from small timed actions. Some functions run the result on a node at once,
 * while topTipEffect returns it for the caller to run, directly or through named. Repeated
 * sequences end where they began or reset the node first, so that rounds don't add up to a drift.
 */
#include "app/common/effects/commonActions.h"

#include "engine/scene/node.h"

void commonActions::farmFadeInout(Node& gone, Node& coming, Node& parent) {
  constexpr double kFade = 0.8;
  gone.setVisible(true);
  gone.setOpacity(255);
  coming.setVisible(false);
  coming.setOpacity(0);
  // The action runs on the parent, so these references keep both nodes alive until it is done.
  Ref<Node> first(&gone), second(&coming);
  // The fades overlap: after 0.4 seconds, halfway through its fade, the first node is hidden and
  // the second begins its own 0.8 seconds.
  parent.run(sequence({[first] { first->run(fadeOut(kFade)); }, delay(kFade / 2),
                       [first, second] {
                         first->setVisible(false);
                         second->setVisible(true);
                         second->run(fadeIn(kFade));
                       }}));
}

Action commonActions::topTipEffect() {
  std::vector<Action> shakes;
  struct Shake {
    double degrees, seconds;
  };
  // Each shake turns by d, -2d and d, which adds up to 0. The three take 0.4, 0.32 and 0.2
  // seconds, so with the rest a round lasts 3.42.
  for (auto [degrees, seconds] : {Shake{15, 0.1}, {8, 0.08}, {5, 0.05}}) {
    shakes.push_back(rotateBy(seconds, degrees));
    shakes.push_back(rotateBy(2 * seconds, -2 * degrees));
    shakes.push_back(rotateBy(seconds, degrees));
  }
  shakes.push_back(delay(2.5));
  return repeatForever(sequence(shakes));
}

void commonActions::sleeping(Node& mark, Point originalPos) {
  constexpr double kDrift = 1.6;
  auto drift = [originalPos](double degrees, double opacity) {
    return sequence(
        {place(originalPos), fadeTo(0, 1), rotateTo(0, 0),
         parallel({moveBy(kDrift, {50, 40}), fadeTo(kDrift, opacity), rotateBy(kDrift, degrees)})});
  };
  // The third drift fades out completely, so the mark is invisible during the long pause.
  mark.run(repeatForever(sequence(
      {drift(30, 0.5), delay(0.2), drift(-30, 0.5), delay(0.2), drift(30, 0), delay(3.8)})));
}

int commonActions::iconJump(Node& node, bool isOn) {
  constexpr double kSwing = 0.15;
  Action rest = rotateTo(0.1, 0);
  if (!isOn) return node.run(rest);
  // One round lasts 1.5 + 4 * 0.15 + 0.1 = 2.2 seconds.
  return node.run(repeatForever(sequence({delay(1.5), rotateTo(kSwing, -15), rotateTo(kSwing, 15),
                                          rotateTo(kSwing, -15), rotateTo(kSwing, 15), rest})));
}

std::optional<Action> commonActions::named(std::string_view name) {
  return name == "topTipEffect" ? std::optional(topTipEffect()) : std::nullopt;
}
