// Converts points of the world map, which is drawn flat or as a tilted plane in 3D. The functions
// `…2DOr3D` follow the way in which it is currently drawn.
#pragma once

#include <optional>

#include "engine/scene/matrix4.h"
#include "engine/scene/node.h"

// Whether the world map is drawn in 3D, and its tilt in degrees. Nothing sets them so far.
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
// Where the line of the ray meets the plane, even behind the ray's origin; nothing when they are
// parallel.
std::optional<Vec3> VornRayIntersectsPlane(const Ray& ray, const Plane& plane);

// ---- between nodes

Vec4 VornConvertToWorldSpace3D(const Node& target, Point nodePos);
// Converts a point of the world to one of the node. Sets the `w` of `world3DPos` to 1, because the
// point is a position and not a direction.
Vec4 VornConvertToNodeSpace3D(const Node& target, Vec4& world3DPos);
Point VornDConvertToPoint3D(const Node& node1, Point targetPoint, const Node& node2);

// ---- from the screen

struct Tilt {
  std::optional<double> rotationX = {};  // by default the tilt of the world map
};
// Where the line of sight through a touch meets the tilted plane through the node's origin: in the
// world's space, and in the node's.
std::optional<Vec3> VornDGet3DTouchPos(const Node& target, Point touchPos, const Tilt& params = {});
std::optional<Point> VornConvertTouchToNodeSpace3D(const Node& target, Point touchPos,
                                                   const Tilt& params = {});
// Where the line of sight through a point of the screen meets the world map's plane, which contains
// the world's origin: in the world's space, and in the node's.
std::optional<Vec3> VornDConvertScreenPoint2WorldPos3D(const Node& target, Point screenPos);
std::optional<Point> VornDConvertScreenPoint2NodePos3D(const Node& target, Point screenPos);

// ---- to the screen

// Where a point of the node appears on the screen.
std::optional<Point> VornDConvertoScreenPos3D(const Node& target, Point nodePos);
Point VornDProject2ScreenPos3D(const Node& target, Point nodePos);
// The point's position in the world, without its depth.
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
