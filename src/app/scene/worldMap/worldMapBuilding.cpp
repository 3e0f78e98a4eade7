#include "app/scene/worldMap/worldMapBuilding.h"

#include <algorithm>

#include "app/constdef/conquestWarDef.h"
#include "app/constdef/kingdomDef.h"
#include "app/scene/worldMap/mapThing.h"
#include "app/scene/worldMap/worldMapPlace.h"
#include "app/state/realm/realmWorld.h"
#include "engine/pictures/spriteFrames.h"

namespace {

constexpr int kCitySize = 2;
constexpr double kNameHeight = 30, kNameMargin = 34;

// Of a dress without a picture.
constexpr Color kDyes[] = {{255, 214, 120}, {160, 214, 255}, {255, 170, 170},
                           {190, 255, 170}, {222, 180, 255}, {170, 255, 236}};

// Shows a dress of the castle or its name: its own picture, or the usual one in a colour of its
// own.
template <class T>
void dress(T& part, const char* stem, const Value& id, const std::string& usual) {
  const std::string own = stem + id.text() + ".png";
  const bool hasOwn = id.num() > 0 && SpriteFrames::get().isLoaded(own);
  part.setFrame(hasOwn ? own : usual);
  part.setColor(id.num() > 0 && !hasOwn ? kDyes[id.integer() % int(std::size(kDyes))] : Color());
}

}  // namespace

worldMapBuilding::worldMapBuilding()
    : citySkin1Image(make<Sprite>()),
      image_nameBgSkin(make<Image>("worldmap_frame_black.png")),
      image_name(make<Text>("", 18)),
      image_level(make<Text>("", 16)) {
  const double low = -worldMapPlace::kHalfHeight * kCitySize - 6;
  addChild(citySkin1Image);
  for (const Ref<Node>& part : {Ref<Node>(image_nameBgSkin), Ref<Node>(image_name)}) {
    part->setAnchor(0.5, 0.5);
    part->setY(low);
    addChild(part);
  }
  image_level->setAnchor(0.5, 0.5);
  image_level->setY(low - kNameHeight + 4);
  image_level->setTextColor({255, 242, 200});
  image_level->setOutline({42, 24, 16}, 1);
  addChild(image_level);
}

void worldMapBuilding::initCityData(const Table& data) {
  data_ = data.copy();
  showCastle();
  showName();
}

void worldMapBuilding::updateCityData(const Table& data) {
  data_.merge(data);
  if (data.has("castleSkin") || data.has("cityLevel")) showCastle();
  if (data.has("nameBox") || data.has("playerID")) showName();
}

void worldMapBuilding::showCastle() {
  const int look = std::clamp(1 + (data_["cityLevel"].integer(1) - 1) / 5, 1, 8);
  const mapPictures::Picture& usual = mapPictures::find("map_city_" + std::to_string(look));
  citySkin1Image->setFrame(usual.frame);
  citySkin1Image->setAnchor(-usual.area.x / usual.area.width, -usual.area.y / usual.area.height);
  dress(*citySkin1Image, "map_castle_", data_["castleSkin"], usual.frame->name);
  image_level->setText(data_["cityLevel"].text());
  const bool isKing = data_["official"] == gKingOfficialType::king;
  if (isKing && !image_crown) {
    image_crown = make<Sprite>("icon_small_crown.png");
    image_crown->setY(usual.area.top() + 14);
    addChild(image_crown);
  }
  if (image_crown) image_crown->setVisible(isKing);
}

void worldMapBuilding::showName() {
  auto lord = module<realmWorld>().lord(data_["playerID"]);
  image_name->setText(lord ? lord->uinfo().nickName() : std::string());
  image_name->setTextColor(colorOf(sideOf(data_["playerID"], data_["leagueID"])));
  dress(*image_nameBgSkin, "map_nameplate_", data_["nameBox"], "worldmap_frame_black.png");
  image_nameBgSkin->setSize({image_name->width() + kNameMargin, kNameHeight});
}
