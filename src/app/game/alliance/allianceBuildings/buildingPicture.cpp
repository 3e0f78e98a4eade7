/*
 * Sets a sprite's frame and scales it evenly to fit the box: 380x190 in 190x190 gives 0.5.
 */
#include "app/game/alliance/allianceBuildings/buildingPicture.h"

#include <algorithm>

void showBuildingPicture(Sprite& sprite, const std::string& frame, Size box) {
  sprite.setFrame(frame);
  const Size size = sprite.size();
  if (size.width > 0 && size.height > 0)
    sprite.setScale(std::min(box.width / size.width, box.height / size.height));
}
