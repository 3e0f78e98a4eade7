#include "app/scene/cityBuilding.h"

#include <algorithm>
#include <cmath>

#include "app/constdef/city/buildDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/cityBuildName.h"
#include "app/scene/cityArt.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressltCtrl.h"
#include "engine/base/error.h"
#include "engine/scene/action.h"
#include "engine/scene/touch.h"

namespace {

// Half the width of the ground that a building covers, in points.
constexpr double kPlot = 88, kCastlePlot = 176;
constexpr double kTallest = 166;  // taps above this go to the building behind
// Like `kTallest`, for the walls: their tower tops rise in front of a free plot.
constexpr double kGateTop = 90;
constexpr Point kDressedAnchor{0.5, 0.2514};  // where the plot's middle lies in a dress's picture
constexpr double kEffectSize = 1.9;
constexpr Color kLocked{120, 120, 130};
constexpr Color kGlow{255, 236, 170};

double plotOf(const Building& building) {
  return building.bid() == BUILDID::CASTLE ? kCastlePlot : kPlot;
}

// Returns a name such as "101", whose picture is "city_101.png" in the sheet. A castle begins as a
// hall and becomes a keep, at the same levels as on the world map.
std::string pictureOf(const Building& building) {
  constexpr int kHall = 5, kKeep = 10;  // the last level of a hall, and of a keep
  if (building.bid() != BUILDID::CASTLE || building.lv() > kKeep)
    return std::to_string(building.bid());
  return building.lv() <= kHall ? "castle_hall" : "castle_keep";
}

}  // namespace

cityBuilding::cityBuilding(const Building& building, Point place, Node& marks)
    : Node("building_" + std::to_string(building.bid()) + "_" + std::to_string(building.iid())),
      building_(building),
      picture_(cityArt::picture(pictureOf(building))) {
  addChild(picture_, 0);
  marks_ = marks.add(make<Node>(nameKey()));
  labels_ = marks.add(make<Node>(nameKey()), 1);
  moveTo(place);
  refresh();
}

bool cityBuilding::is(BuildingId bid, PlotId iid) const {
  return building_.bid() == bid.num() && (iid.isNothing() || building_.iid() == iid.num());
}

void cityBuilding::moveTo(Point place) {
  setPosition(place);
  setZ(cityArt::depth(place));
  marks_->setPosition(place);
  labels_->setPosition(place);
}

void cityBuilding::remove() {
  marks_->removeFromParent();
  labels_->removeFromParent();
  removeFromParent();
}

Point cityBuilding::middle() const {
  double height = picture_->height() * (1 - picture_->anchor().y);
  return position() + Point{0, height * 0.4};
}

Node& cityBuilding::slot(Slot which) {
  Ref<Node>& slot = slots_[int(which)];
  if (slot) return *slot;
  double top = picture_->height() * (1 - picture_->anchor().y), bottom = -plotOf(building_) / 2;
  // The height of each slot, in the order of `Slot`.
  const double heights[] = {bottom + 24, bottom + 14, bottom + 40,
                            top + 4,     top + 12,    0.75 * std::min(top, kTallest)};
  static_assert(std::size(heights) == std::tuple_size_v<decltype(slots_)>);
  slot = (which < Slot::Name ? marks_ : labels_)->add(make<Node>(), int(which));
  slot->setY(heights[int(which)]);
  return *slot;
}

void cityBuilding::takeTapsAt(Node& mark) {
  mark.onTouch([this](const Touch& touch) { callTouchHandlers(*this, touch); });
}

void cityBuilding::refresh() {
  bool isLocked = building_.state() == BUILD_STATE::LOCK;
  picture_->setColor(isLocked ? kLocked : Color());
  if (isLocked && !lock_) {
    lock_ = marks_->add(make<Sprite>("icon_lock.png"), int(Slot::Bubble));
    lock_->setName("lock");
    lock_->setPosition(middle() - position());  // where a tap selects the building
  }
  if (lock_) lock_->setVisible(isLocked);
  // Draws a locked building's marks below the others: its lock must not hide a neighbour's badge.
  if (const int z = isLocked ? -1 : 0; marks_->z() != z) marks_->setZ(z);
  // If the plate with the level can't be created, the building is shown without it.
  if (building_.lv() != shownLevel_) guarded([this] { showLevel(); });
}

void cityBuilding::showLevel() {
  shownLevel_ = building_.lv();
  if (!isDressed_) showUsual();
  if (!level_) {
    level_ = createView<cityBuildLvTip>();
    slot(Slot::Level).addChild(level_.node());
    for (const char* part : {"spriteBuildLvBg", "spriteBuildUp"})
      takeTapsAt(level_->node().at(part));
  }
  level_->setLv(VornDGetBuildWarLv(shownLevel_).lv);
  slot(Slot::Level).setVisible(shownLevel_ > 0);
}

void cityBuilding::showName(bool isShown) {
  if (!name_ && !isShown) return;
  if (!name_) {
    const Table data{{"name", buildDescribeRead::getName(building_.bid())}};
    name_ = createView<cityBuildName>({}, {data}).node();
    slot(Slot::Name).addChild(name_);
    takeTapsAt(name_->at("Image_bg"));
  }
  name_->setVisible(isShown);
}

void cityBuilding::setSelected(bool isSelected) {
  picture_->stopActions();
  picture_->setScale(1);
  refresh();
  if (!isSelected) return;
  picture_->run(sequence({scaleTo(0.08, 1.05, 0.96), scaleTo(0.1, 0.98, 1.04), scaleTo(0.1, 1)}));
  if (building_.state() != BUILD_STATE::LOCK)
    picture_->run(repeatForever(sequence({tintTo(0.6, kGlow), tintTo(0.6, {255, 255, 255})})));
}

void cityBuilding::showUsual() {
  const Ref<Sprite> usual = cityArt::picture(pictureOf(building_));
  picture_->setFrame(usual->frame());
  picture_->setAnchor(usual->anchor());
}

void cityBuilding::wear(DressId dressId, DressId effectId) {
  // The icon "dress_castle_4.png" stands for the city's picture "city_castle_4.png".
  const std::string icon = dressltCtrl::isClassic(dressId) ? "" : castleSkinRead::getIcon(dressId);
  const std::size_t at = icon.find('_');
  isDressed_ = at != std::string::npos;
  if (isDressed_) {
    picture_->setFrame("city" + icon.substr(at));
    picture_->setAnchor(kDressedAnchor);
  } else {
    showUsual();
  }
  if (effect_) effect_->removeFromParent();
  effect_ = nullptr;
  if (effectId.isNothing() || dressltCtrl::isClassic(effectId)) return;
  effect_ = add(make<Sprite>(castleSkinRead::getIcon(effectId)), -1);
  effect_->setScale(kEffectSize);
  effect_->run(repeatForever(sequence({fadeTo(1.2, 150), fadeTo(1.2, 255)})));
}

// The tappable area is the ground on which the building stands, and what rises from there. The
// corners of the picture don't belong to it.
bool cityBuilding::hits(Point world) const {
  Point at = toNode(world);
  double half = plotOf(building_);
  double top = std::min(building_.bid() == BUILDID::WALLS ? kGateTop : kTallest,
                        picture_->height() * (1 - picture_->anchor().y));
  double aside = std::abs(at.x) / half;
  return aside <= 1 && at.y >= -half / 2 * (1 - aside) && at.y <= top * (1 - aside * 0.5);
}
