// Slots on a flat ellipse, seen from the front. Drags turn it, and then one slot snaps to the
// front.
#pragma once

#include <vector>

#include "app/common/panels/baseView.h"

struct Touch;

namespace EllipseSwitchEvent {
inline constexpr int reachTargetPos = 1, beganMoveTargetPos = 2, updateNodePos = 3;
}  // namespace EllipseSwitchEvent

// The position of a slot, for `updateNodePos`: 0 at the front, 1 for one slot to the right, -1 for
// one to the left.
struct EllipsePlace {
  double posFactor = 0;
  bool isOutOfThreshold = false;  // one slot from the front, or further
};

class ellipseSwitchNode : public baseView {
 public:
  using Place = EllipsePlace;
  using Handler = Fn<void(int event, int index, const Place& place)>;

  void ctor(const Args& innerCreator) override;  // `innerCreator(index)` makes a slot's contents
  void setHandler(Handler handler) { handler_ = std::move(handler); }
  void setEventHandler(const Function& handler);  // event, index, {posFactor, isOutOfThreshold}
  void setEllipseInnerCreator(const Function& creator);

  void setEllipseNodeCount(int count);
  Node* getEllipseNodeByIndex(int index) const;
  const std::vector<Ref<Node>>& getEllipseNodeList() const { return nodeList; }

  // Turns a slot to the front: at once if `immediately`, otherwise at the usual speed, or faster if
  // that would take longer than `duration` seconds (0: no limit).
  void switchIndexToCenter(int index, bool immediately = false, double duration = 0);
  void setTargetAngle(double angle) { targetAngle = angle; }
  // Sets the node whose drags turn the ellipse.
  void setTouchPanel(const Value& panel);
  void onPanelTouched(const Touch& touch);

 private:
  double averageAngle() const { return 360.0 / std::max<std::size_t>(nodeList.size(), 1); }
  int updateEllipseNodePos();
  void updateTime(double seconds);
  double calFinalPosWhenTouchEnd(int dir) const;
  void tell(int event, int index = 0, const Place& place = {});

  std::vector<Ref<Node>> nodeList;
  double curAngle = 0, targetAngle = 0, beganAngle = 0;  // degrees
  double speed = 450;                                    // degrees per second; never decreases
  int centerIndex = 0;
  int moveDir = 0, lastRecordMoveDir = 0;
  bool isHandlerBeganMoveExcuted = false;
  Handler handler_;
  Function creator_;
  Weak<Node> touchPanel_;
  Child<Node> center_{this, "Node_Center"};
};
