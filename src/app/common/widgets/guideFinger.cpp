/*
 * Builds two kinds of guiding finger and returns them without adding them to a scene. The tapping
 * one is a layout with a timeline, whose parts can be hidden separately. The dragging one is a
 * skeleton whose movement and animations are driven by one sequence of actions.
 */
#include "app/common/widgets/guideFinger.h"

#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "engine/effects/skeleton.h"
#include "engine/layout/timeline.h"
#include "engine/scene/action.h"

namespace {

constexpr const char* kLayout = "animationFinger";
constexpr double kTap = 95.0 / 60;  // seconds
constexpr const char *kPress = "dian", *kRelease = "fang";
constexpr Point kTip{0.1, 0.95};  // the fingertip, relative to its picture

void hide(const Ref<Node>& finger, const char* name) {
  if (Node* part = VornDGetChildByName(finger.get(), name)) part->setVisible(false);
}

}  // namespace

Ref<Node> VornDFingerAction(const FingerLook& look) {
  const Ref<Node> finger = VornDCreateCSBNode(kLayout);
  playTimeline(*finger, kLayout, {.isLooped = !look.isStopAction});
  if (look.isHideEffect) hide(finger, "Node_effect");
  if (look.fingerEffectScale) finger->at("Node_effect").setScale(*look.fingerEffectScale);
  if (look.isHideFinger)
    for (const char* part : {"shouzhi", "star", "FNoChange_scale_Node_3"}) hide(finger, part);
  // Must come before the countdown below is started, since stopping the actions later would cancel
  // it, too.
  if (look.stopFingerAction) finger->stopActions();
  if (look.actionTimes > 0) {
    // Hides the finger but leaves it in its parent. Three taps, for example, last 3 * 95 / 60 =
    // 4.75 seconds. The plain pointer keeps the action from owning the node that runs it.
    const auto end = [node = finger.get()] {
      node->stopActions();
      node->setVisible(false);
    };
    finger->run(sequence({delay(look.actionTimes * kTap), end}));
  }
  return finger;
}

Ref<Node> VornDFingerMoveAction(bool loop, Point startPos, Point endPos) {
  const Ref<Skeleton> finger = make<Skeleton>("spine/guide/shouzhi/shouzhi.skel");
  const auto play = [hand = finger.get()](const char* animation) {
    return [hand, animation] { hand->setAnimation(0, animation, false); };
  };
  // With the anchor at the fingertip, the start and end positions are where the tip points, not
  // the picture's middle.
  if (Node* picture = finger->child("picture")) picture->setAnchor(kTip);
  finger->setPosition(startPos);
  finger->setAnimation(0, kPress, false);
  std::vector<Action> drag{delay(0.5), moveTo(1, endPos), delay(0.3), play(kRelease)};
  if (loop) {
    // One round takes 0.5 + 1 + 0.3 + 0.5 = 2.3 seconds. No delay separates the new press from the
    // jump back, so the finger presses at the start again.
    drag.insert(drag.end(), {delay(0.5), play(kPress), place(startPos)});
    finger->run(repeatForever(sequence(drag)));
  } else {
    drag.insert(drag.end(), {delay(0.3), removeSelf()});
    finger->run(sequence(drag));
  }
  return finger;
}
