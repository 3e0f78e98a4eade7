/*
 * Builds the picture's file name: model 3 gives "icon_palace_3.png", or "icon_palace_big_3.png" if
 * big.
 */
#include "app/state/world/palaceInfoRead.h"

std::string palaceInfoRead::getIcon(const Value& model, bool isBig) {
  return (isBig ? "icon_palace_big_" : "icon_palace_") + model.text() + ".png";
}
