// The second edition's paths from the main screen to the invitations and to the list of attacks on
// the alliance.
#include "app/common/language/i18n.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/facade/world/mapQuestions.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "gameTest.h"

namespace {

class SecondEditionWaysTest : public GameTest, public testing::WithParamInterface<const char*> {
 protected:
  void SetUp() override { play({.edition = "zym", .language = GetParam()}); }
  // Taps the buttons one after the other, each given by its node's name or its text's key.
  void walk(std::initializer_list<const char*> buttons) {
    for (const char* button : buttons) {
      tap(i18n(button));
      step(0.7);
    }
  }
};
INSTANTIATE_TEST_SUITE_P(, SecondEditionWaysTest, testing::Values("en", "ar"));

TEST_P(SecondEditionWaysTest, InvitesAPlayer) {
  Table invited = module<allianceMgr>().getAllianceInfo().invitelist();
  int before = invited.size();
  walk({"mainUI_alliance", "Button_member", "Button_invite", "Text_name", "common_text_204"});
  EXPECT_EQ(invited.size(), before + 1);
}

TEST_P(SecondEditionWaysTest, StrikesBack) {
  walk({"mainUI_alliance", "Button_manage"});
  tap(beside(allianceDesRead::getManageName(gAManage::COUNTERATTACK), "Button_icon"));
  step(0.7);
  walk({"Button_view", "Button_attack"});
  step(2);
  EXPECT_TRUE(VornDIsWorldMap());
}

}  // namespace
