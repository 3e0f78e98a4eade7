// The second edition: each card looks linked to the card above, which is drawn in front of it.
#include "app/game/alliance/allianceMembers/allianceMemberListSingle.h"

namespace {

constexpr double kHanging = 120;  // a card is visible this far above its place
constexpr int kFirstZ = 99;

class zym_allianceMemberListSingle : public allianceMemberListSingle {
 protected:
  void hang(memberCards::Entry& entry, int index) const override {
    entry.at.y -= kHanging;
    entry.raised = kHanging;
    entry.z = kFirstZ - index;
  }
};
VIEW_OVERLAY(allianceMemberListSingle);

}  // namespace
