// Points of the world map, which can be drawn flat or as a tilted plane in space. The variants
// `…2DOr3D` go by how it is drawn now.
#pragma once

#include <optional>

#include "engine/scene/matrix4.h"
#include "engine/scene/node.h"

// Set by the world map: whether it is drawn in space, and how far it is tilted then, in degrees.
inline bool gEnableWorldMap3D = false;
inline double gWorldMapRotation3D_X = 0;

Vec3 pAdd3D(Vec3 a, Vec3 b);
Vec3 pSub3D(Vec3 a, Vec3 b);
double pDot3D(Vec3 a, Vec3 b);
Vec3 pMul3D(Vec3 a, double f);

struct Ray {
  Vec3 origin, direction;
};
struct Plane {
  Vec3 pos, normal;
};
// Where the ray's line meets the plane, also behind its origin; nothing when they are parallel.
std::optional<Vec3> VornRayIntersectsPlane(const Ray& ray, const Plane& plane);

// ---- between nodes

Vec4 VornConvertToWorldSpace3D(const Node& target, Point nodePos);
// Takes the point as a place: its `w` becomes 1.
Vec4 VornConvertToNodeSpace3D(const Node& target, Vec4& world3DPos);
Point VornDConvertToPoint3D(const Node& node1, Point targetPoint, const Node& node2);

// ---- from the screen

struct Tilt {
  std::optional<double> rotationX = {};  // else that of the world map
};
// Where the line of sight through a touch meets the tilted plane through the node's origin: in the
// world, and in the node.
std::optional<Vec3> VornDGet3DTouchPos(const Node& target, Point touchPos, const Tilt& params = {});
std::optional<Point> VornConvertTouchToNodeSpace3D(const Node& target, Point touchPos,
                                                   const Tilt& params = {});
// The same for the world map's plane, through the world's origin.
std::optional<Vec3> VornDConvertScreenPoint2WorldPos3D(const Node& target, Point screenPos);
std::optional<Point> VornDConvertScreenPoint2NodePos3D(const Node& target, Point screenPos);

// ---- to the screen

// Where a point of the node is seen.
std::optional<Point> VornDConvertoScreenPos3D(const Node& target, Point nodePos);
Point VornDProject2ScreenPos3D(const Node& target, Point nodePos);
// Straight above its place, its depth dropped.
Point VornDVerticalProject2ScreenPos3D(const Node& target, Point nodePos);

// ---- as the map is drawn

Vec4 VornConvertToWorldSpace2DOr3D(const Node& target, Point nodePos);
std::optional<Point> VornConvertTouchToNodeSpace2DOr3D(const Node& target, Point touchPos,
                                                       const Tilt& params = {});
std::optional<Point> VornDConvertoScreenPos2DOr3D(const Node& target, Point nodePos);
Point VornDProjec2ScreenPos2DOr3D(const Node& target, Point nodePos);
Point VornDVerticalProject2ScreenPos2DOr3D(const Node& target, Point nodePos);
std::optional<Point> VornDConvertScreenPoint2NodePos2DOr3D(const Node& target, Point screenPos);
Point VornDCoverToPoint2DOr3D(const Node& node1, Point targetPoint, const Node& node2,
                              std::optional<bool> enable3D = {});
