#include "app/common/rules/planeGeometry.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "app/common/rules/serviceFunctions.h"
#include "engine/base/log.h"

bool VornDIsEqualPoints(Point point1, Point point2) { return point1 == point2; }

double VorDGetRadianByPos(Point p1, Point p2) { return std::atan2(p2.y - p1.y, p2.x - p1.x); }

double VornDGetAngleByPos(Point p1, Point p2) {
  return VorDGetRadianByPos(p1, p2) * 180 / std::numbers::pi;
}

double VornDGetAngleByPos1(Point p1, Point p2) { return VornDGetAngleByPos(p1, p2); }

double VornGetAngleByVector(Point p1, Point p2, Point p3, Point p4) {
  double angle = VornDGetAngleByPos1(p3, p4) - VornDGetAngleByPos1(p1, p2);
  logNote("VornGetAngleByVector " + numberText(angle));
  return angle;
}

Point VornDCoverToPoint(const Node& node1, Point targetPoint, const Node& node2) {
  return node2.toNode(node1.toWorld(targetPoint));
}

// ---- polygons

bool VornDIsPointInPolygonAll(Point p, const std::vector<Point>& poly) {
  bool isInside = false;
  for (std::size_t i = 0; i < poly.size(); ++i) {
    Point s = poly[i], t = poly[i > 0 ? i - 1 : poly.size() - 1];
    if (p == s || p == t) return true;
    if (s.y == t.y) {
      if (p.y == s.y && p.x > std::min(s.x, t.x) && p.x < std::max(s.x, t.x)) return true;
      continue;
    }
    bool isStraddled = (s.y < p.y && p.y <= t.y) || (t.y < p.y && p.y <= s.y);
    if (!isStraddled) continue;
    double x = s.x + (p.y - s.y) * (t.x - s.x) / (t.y - s.y);
    if (x == p.x) return true;
    if (x > p.x) isInside = !isInside;
  }
  return isInside;
}

bool VorDIsPointInPolygon(const std::vector<Point>& polygonPtArray, Point touchPoint) {
  std::size_t count = polygonPtArray.size();
  if (count < 4) return false;
  Point center = (polygonPtArray[0] + polygonPtArray[2]) * 0.5;
  for (std::size_t i = 0; i < count; ++i) {
    Point from = polygonPtArray[i], to = polygonPtArray[(i + 1) % count];
    if (serviceFunctions::getHitPoint(touchPoint, center, from, to).point) return false;
  }
  return true;
}

// ---- rectangles

BorderCrossings VornDLineIntersectRect(Point lineBeginPoint, Point lineEndPoint, const Rect& rect) {
  Point corners[] = {
      rect.corner(), {rect.right(), rect.y}, {rect.right(), rect.top()}, {rect.x, rect.top()}};
  BorderCrossings found;
  for (int i = 0; i < 4; ++i) {
    serviceFunctions::Hit hit = serviceFunctions::getHitPoint(lineBeginPoint, lineEndPoint,
                                                              corners[i], corners[(i + 1) % 4]);
    if (hit.point) found.points.push_back(*hit.point);
  }
  return found;
}

bool VornDIsLineOutRect(Point lineBeginPoint, Point lineEndPoint, const Rect& rect) {
  return !rect.contains(lineBeginPoint) && !rect.contains(lineEndPoint) &&
         !VornDLineIntersectRect(lineBeginPoint, lineEndPoint, rect);
}

bool VornDRectIntersectsRect(const Rect& rect1, const Rect& rect2, bool haveBorder) {
  if (haveBorder) return rect1.intersects(rect2);
  return rect2.x < rect1.right() && rect1.x < rect2.right() && rect2.y < rect1.top() &&
         rect1.y < rect2.top();
}

double VornDGetRectMaxX(const Rect& rect) { return rect.right(); }
double VornDGetRectMaxY(const Rect& rect) { return rect.top(); }

// Unlike Rect::united, this includes rectangles without an area.
Rect VornDRectMerge(const Rect& rect1, const Rect& rect2) {
  double x = std::min(rect1.x, rect2.x), y = std::min(rect1.y, rect2.y);
  return {x, y, std::max(rect1.right(), rect2.right()) - x, std::max(rect1.top(), rect2.top()) - y};
}

double VornDLerpNumber(double from, double to, double alpha) {
  return from * (1 - alpha) + to * alpha;
}
