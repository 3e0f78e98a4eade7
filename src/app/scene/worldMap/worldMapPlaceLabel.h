// A label such as "X:388 Y:402" for a place that changes all the time while the map moves. Its
// characters are pictures, so no text has to be laid out.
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
