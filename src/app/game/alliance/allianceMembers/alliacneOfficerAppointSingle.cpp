#include "app/game/alliance/allianceMembers/alliacneOfficerAppointSingle.h"

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/constdef/edition.h"

VIEW_CLASS(alliacneOfficerAppointSingle);
VIEW_SAMPLE(alliacneOfficerAppointSingle, [] { return Args{2, true}; });

void alliacneOfficerAppointSingle::ctor(const Args&) {
  if (gzym()) arrow_->setFrame("alliance_group_arrow.png", true);
  node().setTouchEnabled(false);
  bindCellTap(node().at("Panel_touch"), [this] {
    setState(!isExpanded_);
    if (callback_) callback_(index, isExpanded_);
  });
}

void alliacneOfficerAppointSingle::initData(const Args& args) {
  index = args[0].integer();
  setChildText(node(), "Text_title", i18n(index == 1 ? "common_text_180" : "alliance_officer_11"));
  setState(args[1].isTrue());
}

// The arrow points in the reading direction while the group is closed, and down while it is open.
// The first edition's picture points in the reading direction, the second edition's points up.
void alliacneOfficerAppointSingle::setState(bool isExpanded) {
  isExpanded_ = isExpanded;
  const double quarter = VornDFIsRA() ? -90 : 90;
  arrow_->setRotation(gzym() ? (isExpanded ? 180 : quarter) : (isExpanded ? quarter : 0));
}
