/*
 * Draws a city from one table of fields that it keeps between calls. The first call stores a copy,
 * later calls merge their changes into it, and the castle and the name are then drawn again from
 * the merged table. The castle part also sets the level, the crown and the castle effect; the name
 * part also fits the frame to the text.
 */
#include "app/scene/worldMap/worldMapBuilding.h"

#include "app/constdef/world/conquestWarDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/scene/worldMap/mapDress.h"
#include "app/scene/worldMap/mapThing.h"
#include "app/scene/worldMap/worldMapPlace.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/others/realmWorld.h"

namespace {

constexpr int kCitySize = 2;
constexpr double kNameHeight = 30, kNameMargin = 34;
constexpr double kOrnaments = 84, kDressedHeight = 52;  // for a nameplate that wears a dress
constexpr double kRuneSize = 1.3;

}  // namespace

worldMapBuilding::worldMapBuilding()
    : citySkin1Image(make<Sprite>()),
      image_nameBgSkin(make<Image>("worldmap_frame_black.png")),
      image_name(make<Text>("", 18)),
      image_level(make<Text>("", 16)) {
  // Six points below the ground of a city that is kCitySize tiles wide. The level goes 26 points
  // lower still, under the name.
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
  // Updates merge into this copy and leave the caller's table as it was.
  data_ = data.copy();
  showCastle();
  showName();
}

void worldMapBuilding::updateCityData(const Table& data) {
  data_.merge(data);
  // A castle effect that isn't given again is removed.
  if (!data.has("castleRuneEffect")) data_.set("castleRuneEffect", {});
  showCastle();
  if (data.has("nameBox") || data.has("playerID")) showName();
}

void worldMapBuilding::showCastle() {
  const mapPictures::Picture& look =
      mapDress::castle(data_["castleSkin"], data_["cityLevel"].integer(1));
  citySkin1Image->setFrame(look.frame);
  // Puts the picture's own origin on the node's origin, whatever the size of the skin. With area.x
  // = -60 and a width of 120, the anchor is 0.5.
  citySkin1Image->setAnchor(-look.area.x / look.area.width, -look.area.y / look.area.height);
  showRune(data_["castleRuneEffect"]);
  image_level->setText(data_["cityLevel"].text());
  const bool isKing = data_["official"] == gKingOfficialType::king;
  // The crown is made when the city first belongs to the king. After that it is only hidden or
  // shown.
  if (isKing && !image_crown) {
    image_crown = make<Sprite>("icon_small_crown.png");
    image_crown->setY(look.area.top() + 14);
    addChild(image_crown);
  }
  if (image_crown) image_crown->setVisible(isKing);
}

void worldMapBuilding::showName() {
  auto lord = module<realmWorld>().lord(data_["playerID"]);
  image_name->setText(lord ? lord->uinfo().nickName() : std::string());
  image_name->setTextColor(colorOf(sideOf(data_["playerID"], data_["leagueID"])));
  const Value nameplate = data_["nameBox"];
  const bool isDressed = nameplate.num() > 0 && !module<dressCtrl>().isClassic(nameplate);
  // Needs the new text, because the frame grows with its width. A name 80 points wide gets a frame
  // of 114 by 30, or 164 by 52 with a dress.
  image_nameBgSkin->setSize({image_name->width() + (isDressed ? kOrnaments : kNameMargin),
                             isDressed ? kDressedHeight : kNameHeight});
  mapDress::showNameplate(*image_nameBgSkin, nameplate, "worldmap_frame_black.png");
}

void worldMapBuilding::showRune(DressId dressId) {
  // Every change of the castle comes through here, so the old effect has to go first or they would
  // pile up. Without a dress, or with a classic one, none follows.
  if (rune_) rune_->removeFromParent();
  rune_ = nullptr;
  if (dressId.num() <= 0 || module<dressCtrl>().isClassic(dressId)) return;
  rune_ = add(make<Sprite>(castleSkinRead::getIcon(dressId)), -1);
  rune_->setScale(kRuneSize);
}
