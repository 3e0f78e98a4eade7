// Slots on a flat ellipse, seen from the front. A drag turns them, and lets one snap to the front.
#pragma once

#include <vector>

#include "app/common/panels/baseView.h"

struct Touch;

namespace EllipseSwitchEvent {
inline constexpr int reachTargetPos = 1, beganMoveTargetPos = 2, updateNodePos = 3;
}  // namespace EllipseSwitchEvent

// Where a slot stands, for `updateNodePos`: 0 at the front, 1 a slot to the right, -1 to the left.
struct EllipsePlace {
  double posFactor = 0;
  bool isOutOfThreshold = false;  // a slot away, or further
};

class ellipseSwitchNode : public baseView {
 public:
  using Place = EllipsePlace;
  using Handler = Fn<void(int event, int index, const Place& place)>;

  void ctor(const Args& innerCreator) override;  // index -> what stands in a new slot
  void setHandler(Handler handler) { handler_ = std::move(handler); }
  void setEventHandler(const Function& handler);  // event, index, {posFactor, isOutOfThreshold}
  void setEllipseInnerCreator(const Function& creator);

  void setEllipseNodeCount(int count);
  Node* getEllipseNodeByIndex(int index) const;
  const std::vector<Ref<Node>>& getEllipseNodeList() const { return nodeList; }

  // Turns a slot to the front, at once, or in no more than so many seconds.
  void switchIndexToCenter(int index, bool immediately = false, double duration = 0);
  void setTargetAngle(double angle) { targetAngle = angle; }
  // Whose drags turn the ring.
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
  double speed = 450;                                    // degrees a second; only ever rises
  int centerIndex = 0;
  int moveDir = 0, lastRecordMoveDir = 0;
  bool isHandlerBeganMoveExcuted = false;
  Handler handler_;
  Function creator_;
  Weak<Node> touchPanel_;
  Child<Node> center_{this, "Node_Center"};
};
