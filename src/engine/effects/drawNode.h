// Lines and shapes of plain colour, with smooth edges.
#pragma once

#include "engine/gpu/canvas.h"
#include "engine/scene/node.h"

class DrawNode : public Node {
 public:
  const char* kind() const override { return "DrawNode"; }

  void line(Point from, Point to, Color color) { segment(from, to, 0.5, color); }
  // A line with round ends; `radius` is half its width.
  void segment(Point from, Point to, double radius, Color color);
  void point(Point at, double size, Color color);
  void circle(Point center, double radius, Color fill, double borderWidth = 0, Color border = {});
  // Corners in order, clockwise or anticlockwise; the shape may be concave.
  void polygon(const std::vector<Point>& corners, Color fill, double borderWidth = 0,
               Color border = {});
  void outline(const std::vector<Point>& corners, Color color, double width = 1);
  void rectangle(const Rect& area, Color color, double width = 1);
  void fillRectangle(const Rect& area, Color color);
  void curve(Point from, Point control1, Point control2, Point to, Color color, double width = 1,
             int segments = 30);
  void clear() { triangles_.clear(); }
  bool isEmpty() const { return triangles_.empty(); }

  void draw(Canvas& canvas) override;

 protected:
  Ref<Node> blank() const override { return make<DrawNode>(); }
  void copyFrom(const Node& other) override;

 private:
  void triangle(Point a, Point b, Point c, Color colorA, Color colorB, Color colorC);
  // Adds a strip that fades out from the edge `from`, `to` towards the line `outFrom`, `outTo`.
  void feather(Point from, Point to, Point outFrom, Point outTo, Color color);
  void disc(Point center, double radius, Color color);

  std::vector<Vertex> triangles_;
};
