/*
 * Drives the form for founding an alliance: the checks of its texts, the price, the pause after a
 * dissolution, the choice of language, and the ways in which the form closes. Tests that need
 * another language, edition or screen height call begin again before they open the view. Then
 * write and fill type into the fields, canCreate tells whether the form lets the player go on, and
 * step gives replies time to arrive. Success is read from allianceMgr and lordInfoCtrl as well as
 * from the screen.
 */
#include "app/common/panels/backKey.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/languageDef.h"
#include "app/game/alliance/allianceCreation/allianceCreateView.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/records.h"
#include "app/state/city/cityCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "clientTest.h"

namespace {

class AllianceCreateViewTest : public ClientTest {
 protected:
  // Replaces the text of a field, as the keyboard does.
  void write(std::string_view field, std::string_view text) {
    TextField& box = dynamic_cast<TextField&>(node(field));
    box.setText("");
    tap(box);
    box.insert(text);
  }
  void fill(std::string_view name, std::string_view abbr) {
    write("TextField_name", name);
    write("TextField_abbr", abbr);
  }
  bool canCreate() { return dynamic_cast<Button&>(node("Button_create")).isEnabled(); }
  // Changes the level in the building's own record. Tests set it before they open the view,
  // because the castle's level decides whether founding is free (6) or costs 200 gold (5).
  void setCastle(int level) {
    for (const Value& building : module<cityCtrl>().getBuildList().values())
      if (building["bid"].integer() == 101) building.table().set("lv", level);
  }
  void setGold(double gold) { LordBase(records("lordInfo")["base"]).gold(gold); }
};

TEST_F(AllianceCreateViewTest, TestsEveryLetter) {
  open("allianceCreateView");
  EXPECT_FALSE(canCreate());
  EXPECT_EQ(text("Text_nameHint"), "20 letters left");
  // A name is measured in bytes, an abbreviation in letters. Six Cyrillic letters take 12 of the
  // 20 bytes, and the 8 that remain hold 4 more such letters, which is what the hint says. Seven
  // Chinese letters take 21 bytes and are too long, yet an Arabic abbreviation of three letters
  // passes with its six bytes. The line break in a name takes one byte like a space, so 10 letters
  // are still left.
  struct {
    const char *name, *abbr, *nameHint, *abbrHint;
    bool isGood;
  } cases[] = {
      {"Night Owls", "OWL", "10 letters left", "0 letters left", true},
      {"12345678901234567890", "OWL", "0 letters left", "0 letters left", true},
      {"Ночные", "OWL", "4 letters left", "0 letters left", true},  // letters of two bytes each
      {"七个三字节的字", "OWL", "That is too long.", "0 letters left", false},  // 21 bytes
      {"Night Owls ", "OWL", "A name can't begin or end with a space.", "0 letters left", false},
      {"Night Owls", "OWL ", "10 letters left", "That is too long.", false},
      {"No", "OWL", "A name has 3 to 20 letters.", "0 letters left", false},
      {"Iron Meadow", "OWL", "Another alliance bears this name.", "0 letters left", false},
      {"Night Owls", "IRM", "10 letters left", "Another alliance has this abbreviation.", false},
      {"Night\nOwls", "OWL", "10 letters left", "0 letters left", true},
      {"Night Owls", "بوم", "10 letters left", "0 letters left", true},  // six bytes
  };
  // One open form serves all the cases, so each must replace both texts: a wrong abbreviation left
  // over from the case before would keep the button disabled.
  for (const auto& c : cases) {
    write("TextField_abbr", c.abbr);
    write("TextField_name", c.name);
    EXPECT_EQ(text("Text_nameHint"), c.nameHint) << c.name;
    EXPECT_EQ(text("Text_abbrHint"), c.abbrHint) << c.name;
    EXPECT_EQ(canCreate(), c.isGood) << c.name;
  }
  write("TextField_name", "Night Owls ");
  // Typing in another field must not wipe out the complaint about the name. The slogan is counted
  // in letters: "Öl" has three bytes but uses only two of the 200.
  write("TextField_slogan", "Öl");
  EXPECT_EQ(text("Text_nameHint"), "A name can't begin or end with a space.");
  EXPECT_EQ(text("Text_sloganHint"), "198 letters left");
}

// A name can have 20 bytes, and letters of other scripts take two or three bytes each.
TEST_F(AllianceCreateViewTest, ANameMayBeAsLongAsItsNoticeSays) {
  struct {
    const char *language, *letter;
    int most;
  } cases[] = {
      {"en", "e", 20}, {"ru", "с", 10}, {"ar", "س", 10}, {"zh-CN", "夜", 6}, {"ko", "밤", 6}};
  for (const auto& [language, letter, most] : cases) {
    begin({.language = language});
    open("allianceCreateView");
    // The notice must name the limit in letters of the player's own script: 20 / 2 = 10 for
    // Russian and Arabic, 20 / 3 = 6 for Chinese and Korean.
    EXPECT_TRUE(text("Text_nameNotice").find(std::to_string(most)) != std::string::npos)
        << language;
    std::string name;
    for (int i = 0; i < most; ++i) name += letter;
    fill(name, "OWL");
    EXPECT_TRUE(canCreate()) << language;
    // A single letter more must fail. For Chinese, six letters take 18 bytes and the seventh would
    // make 21.
    fill(name + letter, "OWL");
    EXPECT_FALSE(canCreate()) << language;
  }
}

TEST_F(AllianceCreateViewTest, TheTitleCoversNothingOfTheForm) {
  constexpr double kTitleHeight = 80;
  for (const double height : {853, 975, 1050, 1136, 1229}) {
    begin({.height = height});
    open("allianceCreateView");
    // Heights count from the bottom of the screen, so at 853 the notice may reach up to 773 and no
    // further. The shortest screens leave the least room, but the layout has to hold at each
    // height.
    EXPECT_LE(node("Text_nameNotice").worldBox().top(), height - kTitleHeight) << height;
  }
}

TEST_F(AllianceCreateViewTest, WhatIsWrongWithANameReadsWholeInLongWords) {
  for (const char* language : {"ru", "de"}) {
    begin({.language = language});
    open("allianceCreateView");
    // The space at the end calls up a whole sentence as the hint, which is much longer than the
    // count of letters left. Its translation must still end within the right edge of the field.
    write("TextField_name", "Night Owls ");
    const Rect hint = node("Text_nameHint").worldBox(), field = node("TextField_name").worldBox();
    EXPECT_LE(hint.right(), field.right()) << language;
  }
}

TEST_F(AllianceCreateViewTest, FoundsAnAllianceAndGoesHome) {
  open("allianceCreateView");
  fill("Night Owls", "OWL");
  write("TextField_slogan", "We sleep by day.");
  tap("Button_create");
  step(0.1);
  EXPECT_TRUE(reads("Night Owls is founded!"));
  auto alliance = module<allianceMgr>().getAlliance();
  ASSERT_TRUE(alliance);
  EXPECT_EQ(alliance->property().name(), "Night Owls");
  EXPECT_EQ(alliance->property().abbr(), "OWL");
  // The form's slogan is kept as the alliance's manifesto.
  EXPECT_EQ(alliance->property().manifesto(), "We sleep by day.");
  tap("OK");
  step(0.1);
  EXPECT_FALSE(isShown("TextField_name"));
}

TEST_F(AllianceCreateViewTest, APlayerWhoFoundsAnAllianceIsToldEvenAfterLeavingTheScreen) {
  // Either the reply takes 5 seconds or the answer gets lost. The player goes back after one
  // second, before the outcome is known, so the news can't depend on the form still being open.
  for (const ReplyWay& way : {ReplyWay{.seconds = 5}, ReplyWay{.isAnswerLost = true}}) {
    begin();
    open("allianceCreateView");
    fill("Night Owls", "OWL");
    replies(way);
    tap("Button_create");
    step(1);
    pressBackKey();
    // Long enough for the slow reply, and for the client to find out about the founding when no
    // answer came.
    step(35);
    EXPECT_TRUE(reads("Night Owls is founded!")) << way.seconds;
  }
}

TEST_F(AllianceCreateViewTest, CostsNothingFromCastleLevel6On) {
  setCastle(6);
  setGold(200);
  open("allianceCreateView");
  EXPECT_EQ(text("Text_gold"), "Free");
  fill("Night Owls", "OWL");
  tap("Button_create");
  step(0.5);
  EXPECT_TRUE(module<allianceMgr>().hasJoinAlliance());
  // The player could have paid the 200, so an unchanged amount shows that nothing was charged.
  EXPECT_EQ(module<lordInfoCtrl>().getBaseInfo().gold(), 200);
}

TEST_F(AllianceCreateViewTest, CostsGoldWithALowCastle) {
  setCastle(5);
  // Exactly the price, so that the founding must leave 0.
  setGold(200);
  open("allianceCreateView");
  EXPECT_EQ(text("Text_gold"), "200 gold");
  fill("Night Owls", "OWL");
  tap("Button_create");
  EXPECT_TRUE(reads("Founding an alliance costs"));
  tap("Cancel");
  step(0.5);
  EXPECT_FALSE(module<allianceMgr>().hasJoinAlliance());
  // The first attempt was cancelled and must have changed nothing. The same form, with its texts
  // still in place, can be sent again at once.
  tap("Button_create");
  tap("OK");
  step(0.5);
  EXPECT_TRUE(module<allianceMgr>().hasJoinAlliance());
  EXPECT_EQ(module<lordInfoCtrl>().getBaseInfo().gold(), 0);
}

TEST_F(AllianceCreateViewTest, ShowsWhatTheServerRefuses) {
  open("allianceCreateView");
  fill("Night Owls", "OWL");
  // The message is sent directly because the form itself finds nothing wrong with this name. Only
  // the refusal can bring up the hint and disable the button.
  VornDSendMessage("MESSAGE_ALLIANCE_CREATE_ERR_BACK", {{"err", gErrDef::Err_ALLIANCE_NAME_HAVE}});
  EXPECT_EQ(text("Text_nameHint"), "Another alliance bears this name.");
  EXPECT_FALSE(canCreate());
  // The refusal holds for the refused name only, so another text must enable the button again.
  write("TextField_name", "Day Owls");
  EXPECT_TRUE(canCreate());
}

TEST_F(AllianceCreateViewTest, CountsDownThePauseAfterADissolution) {
  // The two editions treat the pause differently: zym disables the button while it lasts, kest
  // leaves it enabled. A tap must found nothing in either of them.
  for (const char* edition : {"kest", "zym"}) {
    begin({.edition = edition});
    bool isBarred = edition == std::string("zym");
    // 90061 seconds are 86400 + 3600 + 60 + 1, hence the text 1d 01:01:01.
    module<memberMgr>().getOwnMember().minfo().dismissAllianceTime(serviceFunctions::systemTime() +
                                                                   90061);
    open("allianceCreateView");
    EXPECT_EQ(text("Text_coolDown"), "You can found an alliance in 1d 01:01:01");
    fill("Night Owls", "OWL");
    EXPECT_EQ(canCreate(), !isBarred) << edition;
    tap("Button_create");
    step(1);
    EXPECT_FALSE(module<allianceMgr>().hasJoinAlliance());
    EXPECT_EQ(canCreate(), !isBarred) << edition << ": nothing is wrong with its texts";
    tap("Button_coolDown");
    // The message rounds up to whole hours: 90061 / 3600 is a little over 25, so it says 26.
    // Rounding down would promise a time at which the pause still lasts.
    EXPECT_TRUE(reads("in 26 h"));
    // Goes one second past the end of the pause. The open form must notice this by itself, hide
    // the countdown and accept the texts that were typed before.
    clock_.step(90062);
    step(1);
    EXPECT_FALSE(isShown("Text_coolDown"));
    EXPECT_TRUE(canCreate());
  }
}

TEST_F(AllianceCreateViewTest, ChoosesTheLanguageFromAList) {
  open("allianceCreateView");
  EXPECT_EQ(text("Text_language"), "English");
  EXPECT_FALSE(isShown("Top_Size_ScrollView"));
  tap("Button_language");
  tap("Français");
  EXPECT_EQ(text("Text_language"), "Français");
  EXPECT_FALSE(isShown("Top_Size_ScrollView"));
}

TEST_F(AllianceCreateViewTest, SecondEditionCountsTheSlogansLetters) {
  begin({.edition = "zym"});
  open("allianceCreateView");
  write("TextField_slogan", "Öl");
  EXPECT_EQ(text("Text_sloganHint"), "198 letters left");
  // Two spaces would also leave 198 letters, but a slogan of nothing except spaces is refused.
  write("TextField_slogan", "  ");
  EXPECT_EQ(text("Text_sloganHint"), "This can't be used.");
}

// A touch clicks audibly even if it only drags the list.
TEST_F(AllianceCreateViewTest, DraggingTheLanguagesChoosesNoneButClicks) {
  // Counts the calls of the handler, so that a choice made twice would show up as well as one made
  // by mistake.
  int chosen = 0;
  Value choose([&](const Args&) { return Value(++chosen); });
  open("allianceSeleteLanguageNode",
       {Table{{"curLanguage", gLanguage::EN}, {"selectHandle", choose}}});
  // Drops the sounds made by opening the list, so that only those of the following touches are
  // counted.
  audio_.heard.clear();
  drag(node("Button_select"), {0, 60});
  EXPECT_EQ(chosen, 0);
  EXPECT_EQ(audio_.heard.size(), 1u);
  // Lets the dragged list come to rest, so that the next touch is taken as a tap on a language.
  step(2);
  tap(beside(allianceDesRead::getLanguageName(gLanguage::FR), "Button_select"));
  EXPECT_EQ(chosen, 1);
  EXPECT_EQ(audio_.heard.size(), 2u);
}

TEST_F(AllianceCreateViewTest, ClosesWhenAnAllianceTakesThePlayerIn) {
  open("allianceCreateView");
  // The flag chooser now lies over the form. Being taken into an alliance must close both.
  tap("Button_flag");
  VornDSendMessage("MESSAGE_ALLIANCE_JOIN_FRESH");
  step(0.5);
  EXPECT_FALSE(isShown("Button_create"));
  EXPECT_FALSE(isShown("Button_random"));

  // With a castle of level 5 the founding costs gold, which brings up a question before anything
  // is sent. That question must not outlive the form, or the player could still agree to it as a
  // member of another alliance.
  setCastle(5);
  open("allianceCreateView");
  fill("Night Owls", "OWL");
  tap("Button_create");
  ASSERT_TRUE(reads("Founding an alliance costs"));
  VornDSendMessage("MESSAGE_ALLIANCE_JOIN_FRESH");
  step(0.5);
  EXPECT_FALSE(reads("Founding an alliance costs"));
}

}  // namespace
