/*
 * Shows a vacant post as a row whose text is the post's name in one colour and a fixed label in
 * another. The base class's initData has to run first, because the name is looked up from type_.
 */
#include "app/game/alliance/allianceMembers/allianceNewOfficeSingle.h"

#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/nodes/clicks.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/facade/players/memberRow.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceOfficerDesRead.h"

VIEW_CLASS(allianceNewOfficeSingle);
VIEW_SAMPLE(allianceNewOfficeSingle, [] {
  return Args{gAllianceOfficerType::PLANNER, module<allianceMgr>().getOwnAid()};
});

void allianceNewOfficeSingle::ctor(const Args&) {
  // Reads type_ at the time of the tap, so the handler bound here once also serves a row that is
  // filled again.
  bindCellTap(*name_, [this] { showOfficerInfo(type_); });
}

void allianceNewOfficeSingle::initData(const Args& args) {
  vacantPost::initData(args);
  name_->setText(VornDWrapHtmlTagByStyle(i18n(allianceOfficerDesRead::getOfficerName(type_)),
                                         inColor("#8a3a10")) +
                 "  " + VornDWrapHtmlTagByStyle(i18n("alliance_officer_1"), inColor("#3f2812")));
}
