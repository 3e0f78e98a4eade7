// Founds, leaves and joins alliances, and strikes back at attackers, beginning at the main screen.
#include "app/common/language/i18n.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/languageDef.h"
#include "app/facade/world/mapQuestions.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceGiftCtrl.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/widgets/scrollView.h"
#include "engine/widgets/textField.h"
#include "gameTest.h"

namespace {

constexpr double kMoment = 0.7;  // seconds until opening and closing screens have settled

class AllianceStoryTest : public GameTest, public testing::WithParamInterface<ClientRun> {
 protected:
  void SetUp() override {
    play(GetParam());
    module<realmWorld>().leave(module<realmWorld>().own());
    for (const Value& building : playerCity().getBuildList().values())
      if (building["bid"].integer() == BUILDID::CASTLE) building.table().set("lv", 5);
  }
  // Opens a screen that can't be reached by taps in this edition.
  void visit(std::string_view screen) {
    openPanel(screen);
    step(kMoment);
  }
  // Taps a button, given by its name, its text or the key of its text.
  void press(std::string_view button) {
    tap(i18n(button));
    step(kMoment);
  }
  // Scrolls down first, since the last entries of the menu are out of view.
  void pressInMenu(std::string_view title) {
    const char* list = gzym() ? "Size_ScrollView_menu" : "Size_ScrollView_alliance";
    dynamic_cast<ScrollView&>(node(list)).jumpToBottom();
    tap(beside(i18n(title), gzym() ? "Button_go" : "Panel_touch"));
    step(kMoment);
  }
  void write(std::string_view field, std::string_view text) {
    auto& box = dynamic_cast<TextField&>(node(field));
    box.setText("");
    tap(box);
    box.insert(text);
  }
  void openLog() {
    tapAt(node("Text_log").parent()->toWorld(Point{100, 10}));
    step(kMoment);
  }
  void setGold(double gold) { LordBase(records("lordInfo")["base"]).gold(gold); }
  AllianceProperty own() { return module<allianceMgr>().getAllianceInfo().property(); }

  void found();
  void writeNotice();
  void invite();
  void leave();
  void join();
  void lookAround();
  void takeGifts();
  void strikeBack();
};

void AllianceStoryTest::found() {
  press("mainUI_alliance");
  press("Button_create");
  write("TextField_name", "Iron Meadow");
  write("TextField_abbr", "O!");
  EXPECT_EQ(text("Text_nameHint"), i18n("notice_0072"));
  EXPECT_EQ(text("Text_abbrHint"), i18n("notice_0074"));
  write("TextField_name", "Night Owls Co.");
  write("TextField_abbr", "OWL");
  write("TextField_slogan", "We sleep by day.");

  setGold(199);
  press("Button_create");
  EXPECT_FALSE(module<allianceMgr>().hasJoinAlliance());
  press("common_text_185");

  press("Button_flag");
  tap("Button_random");
  tap(*node("Node_emblems").childByTag(4)->find("Button_emblem"));
  press("common_text_204");
  tap("Button_language");
  tap(allianceDesRead::getLanguageName(gLanguage::ALL));

  setGold(200);
  press("Button_create");
  press("common_text_204");
  press("common_text_204");
  EXPECT_EQ(own().name(), "Night Owls Co.");
  EXPECT_EQ(own().flag(), 4);
  EXPECT_EQ(module<lordInfoCtrl>().getBaseInfo().gold(), 0);
  EXPECT_EQ(text("Text_member"), "1/50");
}

void AllianceStoryTest::writeNotice() {
  openLog();
  press("common_text_194");
  write("textfieldNotice", "Feast at noon");
  press("btnSave");
  EXPECT_EQ(own().notice(), "Feast at noon");
  EXPECT_TRUE(reads("Feast at noon"));
  press("Button_closeLog");
}

void AllianceStoryTest::invite() {
  press("Button_member");
  press(gzym() ? "Button_invite" : "Bottom_Button_invite");
  press("Text_name");
  press("common_text_204");
  EXPECT_EQ(module<allianceMgr>().getAllianceInfo().invitelist().size(), 1);
}

void AllianceStoryTest::leave() {
  module<allianceMgr>().reqDismissAlliance();
  step(kMoment);
  EXPECT_FALSE(VornDSearchPanelFromManagerByName("allianceMainView"));
  VornDRemoveAllPanelFromManager();  // closes the offer of another alliance
  visit("allianceMainView");
  EXPECT_FALSE(VornDSearchPanelFromManagerByName("allianceMainView"));
}

void AllianceStoryTest::join() {
  press("mainUI_alliance");
  tap(beside("[QCG] Quiet Cartographers", "Button_join"));
  step(kMoment);
  press("[QCG] Quiet Cartographers");
  press("common_text_184");
  press("common_text_204");
  EXPECT_TRUE(reads(i18n("common_text_182")));
  press("Button_close");
  press("[IRM] Iron Meadow");
  press("common_text_068");
  EXPECT_EQ(own().abbr(), "IRM");
}

void AllianceStoryTest::lookAround() {
  write("TextField_search", "harbour");
  press("Button_search");
  press("[HBL] Harbour Lights");
  EXPECT_FALSE(isShown("Button_join"));
  tap("Button_close");
  tap("Button_close");
  press("mainUI_alliance");
  openLog();
  EXPECT_TRUE(isShown("Button_closeLog"));
  EXPECT_TRUE(reads(module<lordInfoCtrl>().getBaseInfo().nickName()));
  press("Button_closeLog");
}

void AllianceStoryTest::takeGifts() {
  gzym() ? pressInMenu("Alliance_gift_002") : visit("allianceGiftView");
  int before = module<allianceGiftCtrl>().getGiftRedPointNum().total;
  tap("Button_claim");
  step(2);
  EXPECT_EQ(module<allianceGiftCtrl>().getGiftRedPointNum().total, before - 1);
  press("Button_claimAll");
  EXPECT_EQ(module<allianceGiftCtrl>().getGiftRedPointNum().byType[gAllianceGiftType::NORMAL].num(),
            0);
}

void AllianceStoryTest::strikeBack() {
  VornDRemoveAllPanelFromManager();
  press("mainUI_alliance");
  if (gzym()) {
    press("Button_manage");
    tap(allianceDesRead::getManageName(gAManage::COUNTERATTACK));
    step(kMoment);
  } else {
    pressInMenu("Counterattack_title_01");
  }
  press("Button_view");
  press("Button_attack");
  EXPECT_FALSE(isShown("Button_view"));
  step(2);
  EXPECT_TRUE(VornDIsWorldMap());
}

TEST_P(AllianceStoryTest, FindsItsPlace) {
  found();
  writeNotice();
  invite();
  leave();
  join();
  lookAround();
  takeGifts();
}

TEST_P(AllianceStoryTest, StrikesBack) {
  play(GetParam());  // starts a new game, in which the player's alliance has been attacked
  strikeBack();
}

INSTANTIATE_TEST_SUITE_P(
    Editions, AllianceStoryTest,
    testing::Values(ClientRun{.edition = "kest"}, ClientRun{.edition = "zym", .height = 960},
                    ClientRun{.edition = "kest", .language = "ar", .height = 960},
                    ClientRun{.edition = "zym", .language = "ar"}),
    [](const auto& run) { return run.param.edition + run.param.language; });

}  // namespace
