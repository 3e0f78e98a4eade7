// The second edition: two buttons at the bottom, and the help explains the officers.
#include "app/game/alliance/allianceMembers/allianceMemberList.h"
#include "app/game/alliance/allianceMembers/memberLists.h"

namespace {

class zym_allianceMemberList : public allianceMemberList {
 protected:
  void initUI() override {
    bindButtons(node().at("Button_invite"), *rankInfo_);
    rankInfoX_ = rankInfo_->x();
  }
  void updateBottomBtn() override { memberLists::showBottomButtons(node(), rankInfoX_); }

 private:
  Child<Node> rankInfo_{this, "Button_rankInfo"};
  double rankInfoX_ = 0;
};
VIEW_OVERLAY(allianceMemberList);

}  // namespace
