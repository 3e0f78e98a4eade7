/*
 * Shows how much of a resource is needed and owned, and opens the buying panel on a tap. showCost
 * stores its two tables and draws them. updateResource reads the owned amount anew and goes
 * through showCost again, so it needs an earlier showCost to know the resource.
 */
#include "app/game/army/hospital/hospitalResSingle.h"

#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/facade/city/cityResources.h"
#include "app/state/overall/publicRead.h"

VIEW_CLASS(hospitalResSingle, .isPart = true);

namespace {

constexpr double kBesideIcon = 24;  // the distance of the text from the icon's middle
constexpr Color kShort{190, 40, 40}, kEnough{240, 230, 210}, kWhite{255, 255, 255};

}  // namespace

void hospitalResSingle::ctor(const Args&) {
  node().setTouchEnabled(false);
  bindClick(node().at("panelButton"), [this] {
    // The tables are read at the time of the tap, so the panel gets those of the last showCost.
    openPanel("resourceBuyView", {cost_["resid"], needs_});
  });
}

void hospitalResSingle::showCost(const Table& cost, const Table& needList) {
  cost_ = cost;
  needs_ = needList;
  const double need = cost["rescount"].num(), owned = cost["curcount"].num();
  Text& wanted = node().at<Text>("textNeed");
  wanted.setText(VornDConvertNumberWithUnit(need).text());
  // Needing exactly what is owned isn't a shortage: 500 of 500 keeps the normal colour, 501 of 500
  // turns red.
  wanted.setTextColor(need > owned ? kShort : gzym() ? kWhite : kEnough);
  Text& held = node().at<Text>("textHave");
  held.setDirectionMark(TextDirectionMark::None);
  held.setText(" / " + VornDConvertNumberWithUnit(owned).text());
  Node& icon = node().at("spriteRes");
  icon.showFrame(publicRead::getIcon(cost["resid"]));
  // The amount needed stands to the left of the amount owned, in every language.
  if (VornDFIsRA()) {
    // Mirrored, the row starts on the icon's left and runs leftwards, so the owned amount is
    // placed first, next to the icon.
    VornDAlignNodeArrayOnBeginX(icon.x() - kBesideIcon, {&held, &wanted}, true);
  } else {
    VornDAlignNodeArrayOnBeginX(icon.x() + kBesideIcon, {&wanted, &held}, false);
  }
}

void hospitalResSingle::updateResource(const Table& needList) {
  // Only the owned amount is replaced; the resource and the need stay as showCost last stored
  // them.
  Table cost = cost_.copy();
  cost.set("curcount", gGetResCount(cost["resid"]));
  showCost(cost, needList);
}
