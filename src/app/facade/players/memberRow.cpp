/*
 * Works out what a player's row shows and where a tap leads, by comparing the row's record with
 * the viewer's own member record. initData stores the arguments and then calls the subclass's
 * refresh, which can draw on the queries here. A subclass makes an area react through bindTap.
 */
#include "app/facade/players/memberRow.h"

#include <algorithm>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/player/lordInfoCtrl.h"

namespace {

constexpr int kHighestUsual = 30;  // the highest level shown, for castle levels and for war levels

Value ofPlayer(Key name) { return module<memberMgr>().getOwnMember().getProperty(name); }

}  // namespace

// The rank in args[0] isn't stored here. refresh comes last because it reads the fields set above
// it.
void memberRow::initData(const Args& args) {
  record_ = args[1];
  aid_ = args[2];
  other_ = args[3];
  officerType_ = as<std::optional<int>>(args[4]);
  refresh();
}

void memberRow::showAbbr(bool isShown) {
  isAbbr_ = isShown;
  // Before initData there is no record to take a name from, so only the setting is kept.
  if (isShown && record_.isTable()) showName();
}

// ---- the row's player

bool memberRow::isOfOwnAlliance() const {
  return isMember() && aid_.num() == module<allianceMgr>().getOwnAid();
}

bool memberRow::isSelf() const {
  return get("uid").num() == module<lordInfoCtrl>().getBaseInfo().uid();
}

// A missing or zero home kingdom counts as the viewer's own.
bool memberRow::isFromOtherKingdom() const {
  double home = get("sourceKid").num();
  return home > 0 && home != ofPlayer("sourceKid").num();
}

bool memberRow::isAway() const {
  if (isFromOtherKingdom()) return true;
  return other_.isNothing() && ofPlayer("mapId").isNothing() && !get("mapId").isNothing();
}

bool memberRow::seesOnline() const {
  return ofPlayer("rank").num() > gAllianceRank::R0 &&
         module<permissionCtrl>().hasPlayerPermission(gAPermission::VIEW_MEMBER_ONLINE_INFO);
}

std::string memberRow::shownName() const {
  Value abbr = get("allianceAbbr"), name = get("nickName");
  if (!isAbbr_ || abbr.text().empty()) return name.text();
  return i18n("common_text_186", {{"abbr", abbr}, {"name", name}});
}

// A war level of at least 1 takes the place of the ordinary level. Both are capped: war level 32
// gives {30, true}, while level 12 without a war level gives {12, false}.
memberRow::CastleLevel memberRow::castleLevel() const {
  int level = get("cityLevel").integer();
  int warLevel = buildLogic::transformBuildLvToWarLv(level);
  if (warLevel >= 1) return {std::min(warLevel, kHighestUsual), true};
  return {std::min(level, kHighestUsual), false};
}

// ---- taps

void memberRow::bindTap(Node& area) {
  bindCellTap(area, [this] { tapped(); });
}

// The checks run from general to specific: a handler takes over completely, and players who aren't
// members have no operations. Members who are away, or not on the separate map that the viewer is
// on, only produce a tip.
void memberRow::tapped() {
  if (handler_) return handler_(*this, record_);
  if (!isMember()) return;
  if (isOfOwnAlliance() && isAway()) {
    VornDShowMsgTip(i18n("common_text_3400"));
    return;
  }
  Value map = ofPlayer("mapId");
  if (!map.isNothing() && !(map == get("mapId"))) {
    VornDShowMsgTip(i18n("common_text_3302"));
    return;
  }
  openPanel("allianceMemberSetting", {record_, isOfOwnAlliance(), officerType_});
}

void showOfficerInfo(int officerType) {
  constexpr const char* kTexts[] = {"alliance_officer_15", "alliance_officer_16",
                                    "alliance_officer_17", "alliance_officer_18"};
  // Posts count from 1 and the texts from 0, so post 2 shows alliance_officer_16. Other values
  // show nothing.
  if (officerType >= 1 && officerType <= 4)
    VornDShowMsgBox(i18n(kTexts[officerType - 1]), i18n("common_text_054"));
}
