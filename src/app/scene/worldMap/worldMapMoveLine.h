// The way of a march: arrows that run along it.
#pragma once

#include <vector>

#include "app/state/world/mapPictures.h"
#include "engine/gpu/canvas.h"
#include "engine/scene/node.h"

struct MarchWay {
  Point from, to;
  Color color = {};
  double size = 1;  // the size of an arrow
};
// Adds the arrows near `seen`. They advance with `seconds`.
void addArrows(const MarchWay& way, double seconds, const Rect& seen, std::vector<Vertex>& out);

void addTroop(Point at, Point direction, double seconds, double size, std::vector<Vertex>& out);

// Adds a picture on the ground around that point.
void addLight(Point at, const mapPictures::Picture& light, double size, std::vector<Vertex>& out);

// A single line for previews, between two points in the space of its parent.
class worldMapMoveLine : public Node {
 public:
  worldMapMoveLine(Point begin, Point end);
  const char* kind() const override { return "worldMapMoveLine"; }
  void setMoveLineColor(int color);  // gMapMoveLineColor
  // Starts the arrows after `delay` seconds.
  void showMoveline(double delay);
  void draw(Canvas& canvas) override;

 private:
  MarchWay way_;
  std::vector<Vertex> arrows_;
};
