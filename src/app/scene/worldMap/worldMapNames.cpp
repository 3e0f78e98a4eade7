/*
 * Puts a nameplate below named things in view, and only in the closest view. show() hides the
 * plates of the last call, then walks the indices that worldMapThings gathered and makes missing
 * plates as it goes. Plates are stored by a thing's index, so reset() has to run whenever the list
 * of things changes; otherwise a plate would appear under another thing.
 */
#include "app/scene/worldMap/worldMapNames.h"

#include <algorithm>

#include "app/common/language/mirroring.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/player/dressDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/scene/worldMap/mapDress.h"
#include "app/scene/worldMap/worldMapPlace.h"
#include "engine/text/text.h"

namespace {

constexpr double kFontSize = 19, kHeight = 30, kBadge = 44, kBadgeSize = 1.15;
// Names scale with the map, but stay legible.
constexpr double kLeastSize = 0.95;
constexpr double kOrnaments = 84, kDressedHeight = 52;  // for a nameplate that wears a dress
constexpr double kPaleness = 0.4;  // how far a side's colour goes towards white on the dark plate

// Flags show no name: they are numerous, and their plates would cover those of the cities.
bool isFlag(const MapThing& thing) {
  return thing.type == gMapObjTypeDef::mapObjTypeAllianceBuild &&
         thing.object.objId() == gAllianceBuilding::FLAG;
}

Color paler(Color color) {
  // Each part covers 40% of its distance to 255: 0 becomes 102, 100 becomes 162, and 255 stays.
  auto lift = [](std::uint8_t part) { return std::uint8_t(part + (255 - part) * kPaleness); };
  return {lift(color.r), lift(color.g), lift(color.b)};
}

Ref<Node> plateOf(const MapThing& thing) {
  Ref<Node> plate = make<Node>();
  Ref<Text> name = make<Text>(nameOf(thing.object), kFontSize);
  name->setTextColor(paler(thing.color()));
  name->setAnchor(0.5, 0.5);
  const Value dress =
      thing.isCity() ? mapDress::wornBy(thing.object.uid(), gDressType::CASTLE_NAMEPLATE) : Value();
  const bool isDressed = dress.num() > 0;
  const double width = name->width() + (isDressed ? kOrnaments : 24);
  Ref<Image> back = make<Image>();
  back->setSize({width, isDressed ? kDressedHeight : kHeight});
  mapDress::showNameplate(*back, dress, "scene_caption.png");
  plate->addChild(back);
  plate->addChild(name);
  if (thing.level > 1 || thing.isCity()) {
    // The badge's middle lies 4 points closer than where a badge of 44 would just touch the plate:
    // with a width of 100 that is -68, or 68 if VornDFIsRA() puts it on the other side.
    const double aside = -(width + kBadge) / 2 + 4;
    const Point at{VornDFIsRA() ? -aside : aside, 0};
    Ref<Sprite> badge = make<Sprite>();
    badge->setFrame(mapPictures::find("map_level").frame);
    badge->setPosition(at);
    badge->setScale(kBadgeSize);
    Ref<Text> level = make<Text>(std::to_string(thing.level), kFontSize - 2);
    level->setTextColor({255, 242, 200});
    level->setAnchor(0.5, 0.5);
    level->setPosition(at);
    plate->addChild(badge);
    plate->addChild(level);
  }
  return plate;
}

}  // namespace

void worldMapNames::reset() {
  removeAllChildren();
  plates_.clear();
  shown_.clear();
}

void worldMapNames::show(const worldMapThings& things, double zoom, int lod) {
  // Has to come before the return below, or names would stay visible when the view gets more
  // distant.
  for (int i : shown_) plates_[std::size_t(i)]->setVisible(false);
  shown_.clear();
  if (lod > gWorldLODDef::LOD0) return;
  plates_.resize(things.things().size());
  shown_.reserve(plates_.size());
  // At zoom 0.5 the scale is 1.9, which leaves 0.95 on the screen; from zoom 0.95 upwards it is 1.
  const double size = std::max(1.0, kLeastSize / zoom);
  for (int i : things.shown()) {
    const MapThing& thing = things.things()[std::size_t(i)];
    if (!thing.hasName() || isFlag(thing)) continue;
    Ref<Node>& plate = plates_[std::size_t(i)];
    if (!plate) {
      plate = add(plateOf(thing));
      plate->setPosition(thing.middle - Point{0, worldMapPlace::kHalfHeight * thing.size + 4});
    }
    plate->setScale(size);
    plate->setVisible(true);
    shown_.push_back(i);
  }
}
