// The looks of the castle and of the land around it.
#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/player/dressDef.h"
#include "app/scene/cityArt.h"
#include "app/scene/cityView.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/dress/dressltCtrl.h"
#include "engine/pictures/spriteFrames.h"

namespace {

// White takes on exactly the colour that `refreshDresses` sets on it.
constexpr std::uint8_t kWhite[4] = {255, 255, 255, 255};
constexpr double kHaze = 105;  // the opacity of the colour that a SCENE dress gives to the ground

}  // namespace

void cityView::hearDresses() {
  // Serves all three messages below, so the one that ends a preview also replaces `previewed_`
  // with whatever `skinID` it carries.
  auto preview = [this](const Table& m) {
    previewed_ = m["skinID"];
    refreshDresses();
  };
  VornDAddMessage(this, "MESSAGE_CASTLE_SKIN_CHANGE", preview);
  VornDAddMessage(this, "MESSAGE_CASTLE_PREVIEW", preview);
  VornDAddMessage(this, "MESSAGE_CASTLE_PREVIEW_END", preview);
  VornDAddMessage(this, "MESSAGE_ITEM_CASTLE_DRESS_CHANGE",
                  [this](const Table&) { refreshDresses(); });
}

// A preview takes precedence over what the player wears.
void cityView::refreshDresses() {
  // A preview replaces only its own type: while a castle is previewed, the effect and the ground
  // still follow what the player wears.
  auto shown = [this](std::string_view type) {
    return dressltCtrl::getDressType(previewed_) == type ? previewed_
                                                         : module<dressCtrl>().getCurDressID(type);
  };
  if (cityBuilding* castle = getBuildingByBuildId(BUILDID::CASTLE)) {
    const Value look = shown(gDressType::CASTLE);
    // A look for which `isOnlyOnMap` holds is passed as an empty value, while the effect is passed
    // on regardless.
    castle->wear(castleSkinRead::isOnlyOnMap(look) ? Value() : look,
                 shown(gDressType::CASTLE_EFFECT));
  }
  const Value color = castleSkinRead::getValueByKey(shown(gDressType::SCENE), "RGB");
  // Only a table tints the ground, with red, green and blue at indices 1 to 3; for anything else
  // the tint is hidden.
  land_->setVisible(color.isTable());
  if (color.isTable())
    land_->setColor({std::uint8_t(color[1].integer()), std::uint8_t(color[2].integer()),
                     std::uint8_t(color[3].integer())});
}

Ref<Sprite> cityView::makeLandColor() {
  Ref<Sprite> land = make<Sprite>();
  land->setFrame(SpriteFrames::get().add("city_land.png", Texture::fromPixels(1, 1, kWhite)));
  land->setAnchor(0, 0);
  land->setPosition(cityArt::kGround.corner());
  land->setScale(cityArt::kGround.width, cityArt::kGround.height);
  // 105 of 255 is about 41%, so the ground still shows through the colour.
  land->setOpacity(kHaze);
  return land;
}
