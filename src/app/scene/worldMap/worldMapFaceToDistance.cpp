// An arrow at the edge of the screen that points to the player's city while the map shows another
// part of the kingdom. A tap on the arrow moves the map to the city.
#include "app/scene/worldMap/worldMapFaceToDistance.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "app/common/services/sound.h"
#include "app/facade/world/navigation.h"
#include "app/state/world/mapPictures.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/stage.h"

VIEW_CLASS(worldMapFaceToDistance);

namespace {

// How far the pointer may be to the side of the middle, and how far it stays from the screen's top
// and bottom.
constexpr double kAside = 205, kTop = 250, kBottom = 290;
constexpr double kBattleButtons = 80;       // height of the buttons at the top of a battlefield
constexpr double kArrow = 44, kLabel = 42;  // from the middle of the button
// The largest distance of the label from the middle. Farther out, the buttons at the sides would
// cover a digit.
constexpr double kLabelAside = 155;

}  // namespace

void worldMapFaceToDistance::ctor(const Args&) {
  distance_ = make<worldMapPlaceLabel>();
  node().at("Node_distance").addChild(distance_);
  node().at("Button_home").onClick([] {
    VornDPlaySound();
    VornDGotoWorldMapPoint();
  });
}

void worldMapFaceToDistance::pointTo(Point way, int tiles) {
  const double length = std::hypot(way.x, way.y);
  if (length < 1) return;
  const Point along = way * (1 / length);
  const double half = Stage::get().display().height / 2;
  const bool isBattlefield = worldMapDefine::isPyramidKingdomID(worldMapDefine::currentMapKindomID);
  const double top = kTop + (isBattlefield ? kBattleButtons : 0);
  const double up = half - (along.y > 0 ? top : kBottom);
  // How far the pointer can go before it leaves the allowed rectangle.
  const double reach = std::min(kAside / std::max(0.001, std::abs(along.x)),
                                up / std::max(0.001, std::abs(along.y)));
  place_->setPosition(along * reach);
  arrow_->setPosition(along * kArrow);
  arrow_->setRotation(-std::atan2(along.y, along.x) * 180 / std::numbers::pi);
  // Places the label on the side opposite the arrow.
  const double x = place_->x();
  label_->setPosition(std::clamp(x, -kLabelAside, kLabelAside) - x, along.y > 0 ? -kLabel : kLabel);
  distance_->showDistance(tiles);
}

bool worldMapFaceToDistance::covers(const Node& other) const {
  const Rect box = other.worldBox();
  return std::ranges::any_of(std::array{"Button_home", "Image_distance"}, [&](const char* part) {
    return node().at(part).worldBox().intersects(box);
  });
}
