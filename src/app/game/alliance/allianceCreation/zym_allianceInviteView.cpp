// The second edition: one player per line.
#include "app/game/alliance/allianceCreation/allianceInviteView.h"

namespace {

class zym_allianceInviteView : public allianceInviteView {
 protected:
  Cfg initCfg() const override {
    return {"allianceNewMemberSingle", {.row = {640, 128}, .left = 29, .head = 10}};
  }
};
VIEW_OVERLAY(allianceInviteView);

}  // namespace
