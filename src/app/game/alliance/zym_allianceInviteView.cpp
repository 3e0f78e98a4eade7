// The second edition: one player a line.
#include "app/game/alliance/allianceInviteView.h"

namespace {

class zym_allianceInviteView : public allianceInviteView {
 protected:
  Cfg cfg() const override { return {"allianceNewMemberSingle", 1, {640, 128}, 29}; }
};
VIEW_OVERLAY(allianceInviteView);

}  // namespace
