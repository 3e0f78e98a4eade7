// The second edition: another badge, and each card in front of the card below it.
#include "app/game/alliance/allianceMembers/alliacneOfficerListSingle.h"

namespace {

class zym_alliacneOfficerListSingle : public alliacneOfficerListSingle {
 protected:
  std::string badge() const override { return "zym_common_lm_ysz_gz.png"; }
  int cellZ(int place) const override { return -place; }
};
VIEW_OVERLAY(alliacneOfficerListSingle, .layout = "allianceMemberListSingle");

}  // namespace
