// "X:388 Y:402" for a place that changes with every finger's breadth: its signs are pictures, so
// that it is never laid out.
#pragma once

#include "engine/gpu/canvas.h"
#include "engine/scene/node.h"

class worldMapPlaceLabel : public Node {
 public:
  const char* kind() const override { return "worldMapPlaceLabel"; }
  void show(int x, int y);
  void showDistance(int tiles);  // "214 km"
  void draw(Canvas& canvas) override;

 private:
  void show(const char* signs);

  static constexpr int kMostSigns = 16;
  char signs_[kMostSigns] = {};
  int count_ = 0;
};
