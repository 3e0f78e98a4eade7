#include "app/game/wars/battleHub/ellipseSwitchNode.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "app/common/rules/utilMath.h"
#include "app/common/services/sound.h"
#include "app/state/base/soundFileRead.h"
#include "engine/scene/touch.h"

using namespace EllipseSwitchEvent;

VIEW_CLASS(ellipseSwitchNode);
VIEW_OPERATION(ellipseSwitchNode, setEventHandler);
VIEW_OPERATION(ellipseSwitchNode, setEllipseNodeCount);
VIEW_OPERATION(ellipseSwitchNode, setTouchPanel);

namespace {

constexpr double kWide = 270, kHigh = 40;  // semi-axes of the ellipse
constexpr double kTurn = 360, kTolerance = 1e-6;
constexpr double kSlotDrag = 640;  // points of a drag that turn the ellipse by one slot
constexpr double kBeganDegrees = 3;
constexpr int kSwitchSound = 3;

// Returns the remainder of `value` / `by`, which lies between 0 and `by` even if `value` is
// negative.
double floored(double value, double by) { return value - by * std::floor(value / by); }

double cosOf(double degrees) { return std::cos(degrees * std::numbers::pi / 180); }

}  // namespace

void ellipseSwitchNode::ctor(const Args& innerCreator) {
  if (innerCreator[0].isFunction()) creator_ = innerCreator[0].function();
  node().every(0, [this](double seconds) { updateTime(seconds); });
  setEllipseNodeCount(1);
}

void ellipseSwitchNode::setEventHandler(const Function& handler) {
  handler_ = [handler](int event, int index, const Place& place) {
    handler({event, index,
             Table{{"posFactor", place.posFactor}, {"isOutOfThreshold", place.isOutOfThreshold}}});
  };
}

void ellipseSwitchNode::setEllipseInnerCreator(const Function& creator) { creator_ = creator; }

void ellipseSwitchNode::tell(int event, int index, const Place& place) {
  handler_(event, index, place);
}

// ---- the slots

void ellipseSwitchNode::setEllipseNodeCount(int count) {
  constexpr const char* kInner = "inner_content_node";
  constexpr int kAbove = 100;
  while (int(nodeList.size()) > std::max(count, 1)) {
    nodeList.back()->removeFromParent();
    nodeList.pop_back();
  }
  while (int(nodeList.size()) < count) {
    const int index = int(nodeList.size()) + 1;
    Ref<Node> slot = make<Node>(Key("Node_" + std::to_string(index)));
    center_->addChild(slot);
    nodeList.push_back(slot);
    Ref<Node> inner = creator_({index}).object<Node>();
    if (!inner) continue;
    inner->setName(kInner);
    slot->addChild(inner, kAbove);
  }
  updateEllipseNodePos();
}

Node* ellipseSwitchNode::getEllipseNodeByIndex(int index) const {
  return index >= 1 && index <= int(nodeList.size()) ? nodeList[index - 1].get() : nullptr;
}

// Places all slots. Returns the number of the slot at the front, from 1, or 0 if there is none.
int ellipseSwitchNode::updateEllipseNodePos() {
  const double slotAngle = averageAngle();
  int centred = 0;
  for (std::size_t i = 0; i < nodeList.size(); ++i) {
    double angle = floored(curAngle + slotAngle * double(i), kTurn);
    if (angle < kTolerance || kTurn - angle < kTolerance) {
      angle = 0;
      centred = int(i) + 1;
    }
    const double front = cosOf(angle);
    Node& slot = *nodeList[i];
    slot.setPosition(util::getEllipsePos(angle - 90, {0, 0}, kWide, kHigh));
    slot.setScale(0.75 + 0.25 * front);
    slot.setZ(front > 0 ? 1 : -1);
    Place place{-1, front <= cosOf(slotAngle) + kTolerance};
    if (!place.isOutOfThreshold)
      place.posFactor = (angle <= slotAngle ? angle : angle - kTurn) / slotAngle;
    tell(updateNodePos, int(i) + 1, place);
  }
  return centred;
}

// ---- turning

void ellipseSwitchNode::updateTime(double seconds) {
  if (targetAngle == curAngle) return;
  const double left = targetAngle - curAngle, step = speed * seconds;
  curAngle = std::abs(left) <= step ? targetAngle : curAngle + std::copysign(step, left);
  const int centred = updateEllipseNodePos();
  if (curAngle != targetAngle) return;
  centerIndex = centred;
  if (centred) tell(reachTargetPos, centred);
}

void ellipseSwitchNode::switchIndexToCenter(int index, bool immediately, double duration) {
  if (centerIndex != index) tell(beganMoveTargetPos);
  const int count = int(nodeList.size());
  curAngle = floored(curAngle, kTurn);
  targetAngle = kTurn - averageAngle() * (index - 1);
  // Starts from the equivalent angle that is closest to the target.
  const double around[] = {curAngle, curAngle - kTurn, curAngle + kTurn};
  curAngle = *std::ranges::min_element(
      around, {}, [this](double angle) { return std::abs(targetAngle - angle); });
  const int way = index - centerIndex;
  const bool isOnward = way > 0 || (centerIndex == count && index == 1);
  const bool isBack = way < 0 || (centerIndex == 1 && index == count);
  lastRecordMoveDir = isOnward ? -1 : isBack ? 1 : 0;
  if (duration > 0) speed = std::max(std::abs(targetAngle - curAngle) / duration, speed);
  if (immediately) curAngle = targetAngle;
  updateEllipseNodePos();
}

// ---- touches

void ellipseSwitchNode::setTouchPanel(const Value& area) {
  const Ref<Node> panel = area.object<Node>();
  if (panel.get() == touchPanel_.get()) return;
  if (touchPanel_) touchPanel_->onTouch({});
  touchPanel_ = Weak<Node>(panel);
  if (panel) panel->onTouch([this](const Touch& touch) { onPanelTouched(touch); });
}

void ellipseSwitchNode::onPanelTouched(const Touch& touch) {
  if (touch.phase == TouchPhase::Began) {
    targetAngle = curAngle;
    beganAngle = curAngle;
    isHandlerBeganMoveExcuted = false;
    moveDir = lastRecordMoveDir;
  } else if (touch.phase == TouchPhase::Moved) {
    const double degrees = (touch.at.x - touch.begin.x) / kSlotDrag * averageAngle();
    moveDir = degrees > 0 ? 1 : -1;
    targetAngle = beganAngle + degrees;
    if (isHandlerBeganMoveExcuted || std::abs(degrees) <= kBeganDegrees) return;
    isHandlerBeganMoveExcuted = true;
    tell(beganMoveTargetPos);
  } else {
    VornDPlaySound(soundFileRead::getBattleActivitySwitchSound(kSwitchSound));
    targetAngle = calFinalPosWhenTouchEnd(moveDir);
    // Remembers the direction. If the player taps the ellipse while it turns, it stops, and then
    // goes on in this direction.
    lastRecordMoveDir = std::exchange(moveDir, 0);
  }
}

// Returns the angle to turn to after a drag. If the drag passed a slot by at least a twentieth of
// the distance between two slots, the next slot comes to the front, otherwise the passed slot.
double ellipseSwitchNode::calFinalPosWhenTouchEnd(int dir) const {
  if (dir == 0) return targetAngle;
  const double slot = averageAngle(), beyond = floored(targetAngle, dir * slot);
  return std::abs(beyond) >= slot / 20 - kTolerance ? targetAngle + dir * slot - beyond
                                                    : targetAngle - beyond;
}
