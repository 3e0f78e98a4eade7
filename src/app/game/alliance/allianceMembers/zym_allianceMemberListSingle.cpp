// The second edition: cards hang from each other, the upper ones in front.
#include "app/game/alliance/allianceMembers/allianceMemberListSingle.h"

namespace {

constexpr double kHanging = 120;  // a card's own place lies so far below what shows of it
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
