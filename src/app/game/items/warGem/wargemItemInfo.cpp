/*
 * Fills the information box for one gem with its name and attributes, points the arrow at the
 * gem's column and offers merging where the record allows it.
 */
#include "app/game/items/warGem/wargemItemInfo.h"

#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/state/warGems/wargemResRead.h"

namespace {

constexpr double kFirstColumn = 77.5, kColumnStep = 155;

}  // namespace

void wargemItemInfo::initData(const Table& record) {
  const int gem = record["itemData"]["id"].integer();
  // Column 0 gives 77.5 and column 2 gives 387.5. Right-to-left layouts use the negative value.
  const double x = kFirstColumn + kColumnStep * record["itemPos"].num();
  node().at("Image_arrow").setX(VornDFIsRA() ? -x : x);
  setChildText(node(), "Text_name", wargemResRead::getName(gem));
  setChildText(node(), "Text_des", wargemResRead::getAttrByID(gem));
  // A record without isComposite, such as the one from inlay mode, hides the button. Universal
  // gems never show it.
  merge_->setVisible(record["isComposite"].isTrue() && !wargemResRead::isUniversalWargemId(gem));
  bindClick(*merge_, [gem] { openPanel("wargemCompositeView", {gem}); });
}

VIEW_CLASS(wargemItemInfo);
VIEW_OPERATION(wargemItemInfo, initData);
