/*
 * Works out geometry on the world map, along with object sizes, map keys and kingdom names. The
 * range test crosses a segment with each side of the range through getHitPoint, and the distance
 * functions all build on lineSpace. Nothing here keeps state between calls, so they can come in
 * any order.
 */
#include <algorithm>
#include <cmath>
#include <cstdio>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/utilText.h"
#include "app/constdef/edition.h"
#include "app/constdef/world/mapDef.h"
#include "app/constdef/world/mapPlacementDef.h"
#include "engine/base/log.h"

namespace {

constexpr double kNothing = 0.000001;  // shorter distances count as 0
constexpr double kMapKeyRow = 10000;

// The line y = slope x + height that a segment lies on.
struct Line {
  // The points must differ in x, or the slope divides by zero; getHitPoint handles vertical
  // segments before it builds a Line.
  Line(Point a, Point b) : slope((a.y - b.y) / (a.x - b.x)), height(a.y - slope * a.x) {}
  double at(double x) const { return slope * x + height; }
  // The height is computed from the slope, and members are initialized in the order declared here,
  // so slope must stay first.
  double slope, height;
};

// Rounds to 14 digits. Otherwise, computed points could miss the ends of their segments.
double rounded(double number) {
  char text[40];
  std::snprintf(text, sizeof text, "%.14g", number);
  return parseNumber(text).value_or(number);
}

bool isInBox(Point p, Point a, Point b) {
  return p.x >= std::min(a.x, b.x) && p.x <= std::max(a.x, b.x) && p.y >= std::min(a.y, b.y) &&
         p.y <= std::max(a.y, b.y);
}

}  // namespace

serviceFunctions::Hit serviceFunctions::getHitPoint(Point p1, Point p2, Point p3, Point p4) {
  bool isFirstVertical = p1.x == p2.x, isSecondVertical = p3.x == p4.x;
  if (isFirstVertical && isSecondVertical) return {};
  Point hit;
  if (isFirstVertical) {
    hit = {p1.x, Line(p3, p4).at(p1.x)};
  } else if (isSecondVertical) {
    hit = {p3.x, Line(p1, p2).at(p3.x)};
  } else {
    Line a(p1, p2), b(p3, p4);
    // Equal slopes give no point even where the segments overlap, and the division below would be
    // by zero.
    if (a.slope == b.slope) return {std::nullopt, true};
    // For y = x and y = -x + 4, x is -(0 - 4) / (1 + 1) = 2 and y is (1 * 4 + 1 * 0) / 2 = 2.
    hit = {-(a.height - b.height) / (a.slope - b.slope),
           (a.slope * b.height - b.slope * a.height) / (a.slope - b.slope)};
  }
  hit = {rounded(hit.x), rounded(hit.y)};
  // So far the point is only where the endless lines cross. It must lie within both segments, ends
  // included.
  if (!isInBox(hit, p1, p2) || !isInBox(hit, p3, p4)) return {};
  return {hit, false};
}

bool serviceFunctions::lineIntersectRang(Point p1, Point p2, const MapRange& rang) {
  Point corners[] = {{rang.startX, rang.startY},
                     {rang.endX, rang.startY},
                     {rang.endX, rang.endY},
                     {rang.startX, rang.endY}};
  // The remainder joins the last corner to the first, closing the border. A segment strictly
  // inside the range meets no side and gives false.
  for (int i = 0; i < 4; ++i)
    if (getHitPoint(p1, p2, corners[i], corners[(i + 1) % 4]).point) return true;
  logNote(
      string::format("serviceFunctions.lineIntersectRang false,x=%d,y=%d,x1=%d,y1=%d,"
                     "startX=%d,startY=%d,endX=%d,endY=%d",
                     {p1.x, p1.y, p2.x, p2.y, rang.startX, rang.startY, rang.endX, rang.endY}));
  return false;
}

double serviceFunctions::lineSpace(double x1, double y1, double x2, double y2) {
  return std::hypot(x1 - x2, y1 - y2);
}

double serviceFunctions::getTwoPointDistance(double x1, double y1, double x2, double y2) {
  return lineSpace(x1, y1, x2, y2);
}

double serviceFunctions::getMapDistance(double x1, double y1, double x2, double y2) {
  return lineSpace(x1, y1, x2, y2) * 100;
}

double serviceFunctions::pointToLine(double x1, double y1, double x2, double y2, double x0,
                                     double y0) {
  double a = lineSpace(x1, y1, x2, y2), b = lineSpace(x1, y1, x0, y0),
         c = lineSpace(x2, y2, x0, y0);
  if (b <= kNothing || c <= kNothing) return 0;
  // The segment is a single point here, and its length could not serve as the divisor below.
  if (a <= kNothing) return b;
  // A right or obtuse angle at the first end makes that end the nearest point. For (0,0) to (4,0)
  // and the point (-3,4), 65 >= 16 + 25 gives 5.
  if (c * c >= a * a + b * b) return b;
  if (b * b >= a * a + c * c) return c;
  // Heron's formula gives the area, and twice the area over the base is the height. Sides 6, 5 and
  // 5 give p = 8, area 12 and distance 4.
  double p = (a + b + c) / 2;
  // For a point on the segment, rounding can make the product slightly negative.
  return 2 * std::sqrt(std::max(0.0, p * (p - a) * (p - b) * (p - c))) / a;
}

bool serviceFunctions::isPointSame(Point p1, Point p2) { return p1 == p2; }

int serviceFunctions::getMapObjSizeByMapType(int mapType) {
  switch (mapType) {
    case gMapObjTypeDef::mapObjTypeCastale:
      return gCastleSize;
    case gMapObjTypeDef::mapObjTypeBattery:
    case gMapObjTypeDef::mapObjTypeBattlefieldSite:
      return gBatterySize;
    case gMapObjTypeDef::mapObjTypeRelics:
      return gRelicsSize;
    case gMapObjTypeDef::mapObjTypePlayer:
    case gMapObjTypeDef::mapObjTypeBoss:
    case gMapObjTypeDef::mapTypeHeroBattleBoss1:
    case gMapObjTypeDef::mapTypeHeroBattleBoss2:
    case gMapObjTypeDef::mapTypeGodBeast:
    case gMapObjTypeDef::mapTypeDragon:
    case gMapObjTypeDef::mapTypeBossRandomPos:
      return gCitySize;
    default:
      return gMapObjDefaultSize;
  }
}

double serviceFunctions::getMapKey(double x, double y) { return x * kMapKeyRow + y; }

// Undoes getMapKey: 120345 becomes x = 12 and y = 345. This holds only for whole x and for y from
// 0 to below 10000; a larger y would spill into x.
Point serviceFunctions::getPosFromMapKey(double mapKey) {
  double x = std::floor(mapKey / kMapKeyRow);
  return {x, mapKey - x * kMapKeyRow};
}

std::string serviceFunctions::getKingdomFormatName(const Value& kingdomName, KingdomId kingdomId) {
  std::string name = kingdomName.text();
  if (name.empty()) name = gzym() ? "State" : "Kingdom";
  return name + "#" + kingdomId.text();
}
