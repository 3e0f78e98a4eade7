// Points, directions, polygons and rectangles in the plane. Angles are in degrees, 0 along x and 90
// upwards, unless a name says radians.
#pragma once

#include <vector>

#include "engine/scene/node.h"

bool VornDIsEqualPoints(Point point1, Point point2);
// The direction from one point to the other, from -180 to 180.
double VornDGetAngleByPos(Point p1, Point p2);
double VornDGetAngleByPos1(Point p1, Point p2);
double VorDGetRadianByPos(Point p1, Point p2);
// The angle from the direction p1-p2 to the direction p3-p4.
double VornGetAngleByVector(Point p1, Point p2, Point p3, Point p4);
// Converts a point from the space of `node1` to that of `node2`.
Point VornDCoverToPoint(const Node& node1, Point targetPoint, const Node& node2);

// Whether the point lies in the polygon or on its border.
bool VornDIsPointInPolygonAll(Point p, const std::vector<Point>& poly);
// Whether the point lies inside a convex polygon, whose first and third corners must be opposite
// each other.
bool VorDIsPointInPolygon(const std::vector<Point>& polygonPtArray, Point touchPoint);

// Whether the whole segment lies outside the rectangle.
bool VornDIsLineOutRect(Point lineBeginPoint, Point lineEndPoint, const Rect& rect);
struct BorderCrossings {
  std::vector<Point> points;  // a crossing at a corner is listed twice, once for each side
  explicit operator bool() const { return !points.empty(); }
};
BorderCrossings VornDLineIntersectRect(Point lineBeginPoint, Point lineEndPoint, const Rect& rect);

// With `haveBorder`, rectangles that only touch also intersect.
bool VornDRectIntersectsRect(const Rect& rect1, const Rect& rect2, bool haveBorder = false);
double VornDGetRectMaxX(const Rect& rect);
double VornDGetRectMaxY(const Rect& rect);
Rect VornDRectMerge(const Rect& rect1, const Rect& rect2);
// Interpolates linearly; `alpha` may lie outside 0 to 1.
double VornDLerpNumber(double from, double to, double alpha);
