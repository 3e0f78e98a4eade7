/*
 * Writes a tile's coordinates into a label and underlines them in a color that depends on the
 * edition.
 */
#include "app/game/alliance/allianceSites/siteCells.h"

#include "app/common/language/i18n.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/constdef/edition.h"

void siteCells::showTile(Text& label, CityTile tile) {
  label.setText(i18n("common_text_2155", {{"x", tile.x}, {"y", tile.y}}));
  VornDDrawTextUnderLine(label, gzym() ? Color{30, 180, 230} : Color{0, 138, 235});
}
