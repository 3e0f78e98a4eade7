// Troops that march from one point to another, a group for each kind of soldier, for previews.
#pragma once

#include <vector>

#include "app/scene/worldMap/worldMapMoveLine.h"
#include "engine/pictures/sprite.h"

class troopsMatrixPreview : public Node {
 public:
  const char* kind() const override { return "troopsMatrixPreview"; }

  // `marches` is [{armyList = [{id, num}]}]. The points are in the parent's space; the node itself
  // doesn't move.
  void initData(Point begin, Point end, const Table& marches);
  // The line is hidden when the troops arrive.
  void setMoveLine(const Ref<worldMapMoveLine>& line) { line_ = line; }
  // Sets how fast the troops move: after `time` seconds they have covered that percentage of the
  // way. Takes {currentMoveTime, moveTimeSpan = [{distancePrecent, time}]}.
  void setMoveTimeData(const Table& data);
  void beginMove(double delay);
  // Shows the march dress of that number; 0 removes it.
  void marchEffect(int kind, bool isShown = true, double scale = 1);

  void draw(Canvas& canvas) override;

 private:
  double share() const;
  // The position of the first group.
  Point head() const { return begin_ + (end_ - begin_) * share(); }
  void move(double seconds);

  Point begin_, end_;
  int groups_ = 0;
  Table spans_;
  double time_ = 0;
  TimerId timer_ = 0;
  Ref<worldMapMoveLine> line_;
  Ref<Sprite> effect_;
  std::vector<Vertex> vertices_;
};
