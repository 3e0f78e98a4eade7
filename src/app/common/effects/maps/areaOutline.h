// The border of an area of the map.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/scene/node.h"

using Outline = std::vector<Point>;

// Finds the closed borders of an area made of rectangles: counter-clockwise around each part,
// clockwise around holes.
class RecognizeOutline {
 public:
  std::vector<Outline> GetOutline(const std::vector<Rect>& rectangleData) const;
};

// How the border is drawn. Curve: as one smooth line, in a view whose unit is a cell of the map.
// Line: as straight pieces with a tiled picture.
enum class AreaMode { Curve, Line };

struct AreaLook {
  std::string_view imgName = "Common/zym_chengjian_bianjie.png";
  Point imgAnchor = {0, 0.5};
  Fn<Point(Point)> convertFunc = {};  // converts a point of the map to one of the view
  AreaMode mode = AreaMode::Curve;
  Color color = {};
};
void VornDDrawArea(const std::vector<Rect>& rectangleData, Node& view, const AreaLook& look = {});
