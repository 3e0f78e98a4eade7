// The second edition: one player a line.
#include "app/game/alliance/allianceInviteView.h"

namespace {

class zym_allianceInviteView : public allianceInviteView {
 protected:
  Cfg cfg() const override { return {"allianceNewMemberSingle", {.row = {640, 128}, .left = 29}}; }
};
VIEW_OVERLAY(allianceInviteView);

}  // namespace
