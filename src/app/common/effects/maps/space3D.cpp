/*
 * Converts points between nodes, the world and the screen with two tools: the nodes' world
 * matrices, and lines from the default camera's eye cut with a plane. Screen to node runs from the
 * eye through the screen point to the tilted plane, then through the inverse matrix; node to
 * screen ends on the plane z = 0. A line parallel to its plane gives an empty result. The
 * functions ending in 2DOr3D choose between this and the flat conversion by gEnableWorldMap3D.
 */
#include "app/common/effects/maps/space3D.h"

#include <cmath>
#include <numbers>

#include "app/common/nodes/nodePlacing.h"
#include "engine/scene/stage.h"

namespace {

constexpr double kFieldOfView = 60;  // the default camera's angle of view, in degrees
constexpr double kParallel = 0.000001;
constexpr double kRadians = std::numbers::pi / 180;
constexpr Plane kScreen{{0, 0, 0}, {0, 0, 1}};

// The position of the default camera, from which the plane z = 0 just fills the screen.
Vec3 eye() {
  const Display& display = Stage::get().display();
  double height = display.fullHeight();
  // Half the height is seen under half the angle: a height of 640 gives 320 / tan(30°), about 554,
  // as the eye's distance.
  return {display.width / 2, height / 2, height / 2 / std::tan(kFieldOfView / 2 * kRadians)};
}

// The plane's normal turned about the x axis: 0 degrees gives (0, 0, 1), 60 gives about (0, 0.87,
// 0.5). The absolute values make -60 the same as 60.
Vec3 tiltedNormal(double degrees) {
  return {0, std::fabs(std::sin(degrees * kRadians)), std::fabs(std::cos(degrees * kRadians))};
}

// Where the line of sight through a point of the screen meets a plane.
std::optional<Vec3> seenAt(Point screenPos, const Plane& plane) {
  // The direction runs from the eye to the screen point and isn't shortened to length 1, so t is 1
  // at the screen and greater behind it.
  return VornRayIntersectsPlane({eye(), pSub3D({screenPos.x, screenPos.y, 0}, eye())}, plane);
}

Vec3 placeOf(const Vec4& v) { return {v.x, v.y, v.z}; }

std::optional<Point> inNode(const Node& target, const std::optional<Vec3>& world) {
  if (!world) return std::nullopt;
  Vec4 place{world->x, world->y, world->z};
  Vec4 found = VornConvertToNodeSpace3D(target, place);
  return Point{found.x, found.y};
}

}  // namespace

Vec3 pAdd3D(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
Vec3 pSub3D(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
double pDot3D(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
Vec3 pMul3D(Vec3 a, double f) { return {a.x * f, a.y * f, a.z * f}; }

std::optional<Vec3> VornRayIntersectsPlane(const Ray& ray, const Plane& plane) {
  double slope = pDot3D(ray.direction, plane.normal);
  if (std::fabs(slope) < kParallel) return std::nullopt;
  // Solves (origin + t * direction - pos) · normal = 0 for t. From (0, 0, 10) along (0, 0, -2) to
  // the plane z = 0, t is -10 / -2 = 5.
  double t = pDot3D(pSub3D(plane.pos, ray.origin), plane.normal) / slope;
  return pAdd3D(ray.origin, pMul3D(ray.direction, t));
}

Vec4 VornConvertToWorldSpace3D(const Node& target, Point nodePos) {
  return spaceToWorld(target)({nodePos.x, nodePos.y, 0, 1});
}

Vec4 VornConvertToNodeSpace3D(const Node& target, Vec4& world3DPos) {
  world3DPos.w = 1;
  return spaceToWorld(target).inverse()(world3DPos);
}

Point VornDConvertToPoint3D(const Node& node1, Point targetPoint, const Node& node2) {
  Vec4 world = VornConvertToWorldSpace3D(node1, targetPoint);
  return *inNode(node2, placeOf(world));
}

std::optional<Vec3> VornDGet3DTouchPos(const Node& target, Point touchPos, const Tilt& params) {
  Vec3 origin = placeOf(VornConvertToWorldSpace3D(target, {0, 0}));
  double tilt = params.rotationX.value_or(gWorldMapRotation3D_X);
  return seenAt(touchPos, {origin, tiltedNormal(tilt)});
}

std::optional<Point> VornConvertTouchToNodeSpace3D(const Node& target, Point touchPos,
                                                   const Tilt& params) {
  return inNode(target, VornDGet3DTouchPos(target, touchPos, params));
}

std::optional<Vec3> VornDConvertScreenPoint2WorldPos3D(const Node&, Point screenPos) {
  return seenAt(screenPos, {{0, 0, 0}, tiltedNormal(gWorldMapRotation3D_X)});
}

std::optional<Point> VornDConvertScreenPoint2NodePos3D(const Node& target, Point screenPos) {
  return inNode(target, VornDConvertScreenPoint2WorldPos3D(target, screenPos));
}

std::optional<Point> VornDConvertoScreenPos3D(const Node& target, Point nodePos) {
  Vec3 world = placeOf(VornConvertToWorldSpace3D(target, nodePos));
  // With the eye at z = 554, a point at z = 277 has t = 2, so its offset from the eye's axis
  // doubles on the screen. A point at the eye's own depth gives a line parallel to the screen and
  // so no result.
  std::optional<Vec3> seen = VornRayIntersectsPlane({eye(), pSub3D(world, eye())}, kScreen);
  return seen ? std::optional(Point{seen->x, seen->y}) : std::nullopt;
}

// The default camera projects a point to where the line of sight through it meets the screen.
Point VornDProject2ScreenPos3D(const Node& target, Point nodePos) {
  // A point without a place on the screen comes out as (0, 0); callers that must notice this need
  // VornDConvertoScreenPos3D.
  return VornDConvertoScreenPos3D(target, nodePos).value_or(Point());
}

Point VornDVerticalProject2ScreenPos3D(const Node& target, Point nodePos) {
  Vec4 world = VornConvertToWorldSpace3D(target, nodePos);
  return {world.x, world.y};
}

Vec4 VornConvertToWorldSpace2DOr3D(const Node& target, Point nodePos) {
  if (gEnableWorldMap3D) return VornConvertToWorldSpace3D(target, nodePos);
  Point world = target.toWorld(nodePos);
  return {world.x, world.y};
}

std::optional<Point> VornConvertTouchToNodeSpace2DOr3D(const Node& target, Point touchPos,
                                                       const Tilt& params) {
  return gEnableWorldMap3D ? VornConvertTouchToNodeSpace3D(target, touchPos, params)
                           : target.toNode(touchPos);
}

std::optional<Point> VornDConvertoScreenPos2DOr3D(const Node& target, Point nodePos) {
  return gEnableWorldMap3D ? VornDConvertoScreenPos3D(target, nodePos) : target.toWorld(nodePos);
}

Point VornDProjec2ScreenPos2DOr3D(const Node& target, Point nodePos) {
  return gEnableWorldMap3D ? VornDProject2ScreenPos3D(target, nodePos) : target.toWorld(nodePos);
}

Point VornDVerticalProject2ScreenPos2DOr3D(const Node& target, Point nodePos) {
  return gEnableWorldMap3D ? VornDVerticalProject2ScreenPos3D(target, nodePos)
                           : target.toWorld(nodePos);
}

std::optional<Point> VornDConvertScreenPoint2NodePos2DOr3D(const Node& target, Point screenPos) {
  return gEnableWorldMap3D ? VornDConvertScreenPoint2NodePos3D(target, screenPos)
                           : target.toNode(screenPos);
}

Point VornDCoverToPoint2DOr3D(const Node& node1, Point targetPoint, const Node& node2,
                              std::optional<bool> enable3D) {
  // The caller's choice outweighs the global switch. The flat helper takes the node to convert to
  // first, the 3D function the node to convert from.
  return enable3D.value_or(gEnableWorldMap3D) ? VornDConvertToPoint3D(node1, targetPoint, node2)
                                              : util::switchSpacePos(&node2, &node1, targetPoint);
}
