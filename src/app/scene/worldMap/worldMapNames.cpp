#include "app/scene/worldMap/worldMapNames.h"

#include <algorithm>

#include "app/common/mirroring.h"
#include "app/constdef/mapDef.h"
#include "app/scene/worldMap/worldMapPlace.h"
#include "engine/text.h"

namespace {

constexpr double kFontSize = 17, kHeight = 26, kBadge = 40;
// A name is as large as the map, but no smaller than can be read.
constexpr double kLeastSize = 0.8;

Ref<Node> plateOf(const MapThing& thing) {
  Ref<Node> plate = make<Node>();
  Ref<Text> name = make<Text>(nameOf(thing.object), kFontSize);
  name->setTextColor(thing.color());
  name->setOutline({30, 20, 14}, 1);
  name->setAnchor(0.5, 0.5);
  const double width = name->width() + 24;
  Ref<Image> back = make<Image>("worldmap_frame_black.png");
  back->setSize({width, kHeight});
  plate->addChild(back);
  plate->addChild(name);
  if (thing.level > 1 || thing.isCity()) {
    const double aside = -(width + kBadge) / 2 + 4;
    const Point at{VornDFIsRA() ? -aside : aside, 0};
    Ref<Sprite> badge = make<Sprite>();
    badge->setFrame(mapPictures::find("map_level").frame);
    badge->setPosition(at);
    Ref<Text> level = make<Text>(std::to_string(thing.level), kFontSize - 1);
    level->setTextColor({255, 242, 200});
    level->setOutline({42, 24, 16}, 1);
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
  for (int i : shown_) plates_[std::size_t(i)]->setVisible(false);
  shown_.clear();
  if (lod > gWorldLODDef::LOD0) return;
  plates_.resize(things.things().size());
  shown_.reserve(plates_.size());
  const double size = std::max(1.0, kLeastSize / zoom);
  for (int i : things.shown()) {
    const MapThing& thing = things.things()[std::size_t(i)];
    if (!thing.hasName()) continue;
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
