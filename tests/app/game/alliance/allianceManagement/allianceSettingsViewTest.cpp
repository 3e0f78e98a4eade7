/*
 * Changes the alliance's settings through their screen and checks both the stored property and
 * what the screen then shows. Most tests follow one path: show opens a setting by its title, write
 * types into a field, press taps a button and waits briefly, and ofAlliance reads the result from
 * the alliance's state. Many set replies first, so that the answer comes late, is refused or gets
 * lost while the player types on, leaves or opens the screen again. A changed replies setting
 * stays in force until replies({}) restores prompt answers, which matters in the loops.
 */
#include <vector>

#include "app/common/language/language.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/errDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/languageDef.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/recordWrites.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "clientTest.h"
#include "engine/widgets/checkBox.h"
#include "engine/widgets/textField.h"

namespace {

class AllianceSettingsViewTest : public ClientTest {
 protected:
  // Opens the settings anew and finds the row by its translated title, not by its place, so the
  // order of the settings doesn't matter. It uses up 0.8 seconds, which counts in the tests with
  // late answers.
  void show(int tag) {
    open("allianceSettingsView");
    step(0.3);
    tap(beside(allianceDesRead::getSettingsName(tag), "Button_single"));
    step(0.5);
  }
  // Types as a player does: the field is emptied, the text goes in through insert while the
  // keyboard is open, and closing the keyboard ends the edit. The cast throws if the node isn't a
  // text field.
  void write(const char* field, std::string_view text) {
    TextField& input = dynamic_cast<TextField&>(node(field));
    input.openKeyboard();
    input.setText("");
    input.insert(text);
    input.closeKeyboard();
    step(0.1);
  }
  void press(const char* button) {
    tap(button);
    step(0.3);
  }
  // Reads the alliance's state and not the screen, so it shows whether a change really holds.
  Value ofAlliance(std::string_view name) {
    return module<allianceMgr>().getAllianceProperty(Key(name));
  }
};

TEST_F(AllianceSettingsViewTest, ANewNameCostsGoldAndIsTestedAsItIsWritten) {
  show(gaSettings::NAME);
  write("TextField_name", " Night Owls");
  EXPECT_TRUE(reads("A name can't begin or end with a space."));
  EXPECT_FALSE(node("Button_change").isTouchEnabled());
  // Noted after the refused name and before the accepted one, so the difference of 500 is the
  // price of a single change.
  const double gold = playerGoods::count(gIDDef::GOLD);
  write("TextField_name", "Night Owls");
  press("Button_change");
  EXPECT_EQ(ofAlliance("name").text(), "Night Owls");
  EXPECT_EQ(playerGoods::count(gIDDef::GOLD), gold - 500);
  write("TextField_name", "Night Owls");
  EXPECT_FALSE(node("Button_change").isTouchEnabled()) << "it is the name that it has";
  // One letter differs only in its case, and that is enough to count as another name.
  write("TextField_name", "Night owls");
  EXPECT_TRUE(node("Button_change").isTouchEnabled());
}

TEST_F(AllianceSettingsViewTest, ANameThatIsTakenLateLeavesWhatIsWrittenMeanwhile) {
  // In the first case the player has moved on to the nickname when the answer comes, in the second
  // the name is still open. Both settings call their field TextField_name, so an answer about one
  // could overwrite what is typed for the other.
  const struct {
    int tag;
    const char *sent, *next;
  } cases[] = {{gaSettings::NICKNAME, "Night Owls", "OWL"},
               {gaSettings::NAME, "Barn Owls", "Day Owls"}};
  for (const auto& written : cases) {
    show(gaSettings::NAME);
    write("TextField_name", written.sent);
    const InGame game(*this);
    replies({.seconds = 3});
    press("Button_change");
    if (written.tag != gaSettings::NAME)
      tap(beside(allianceDesRead::getSettingsName(written.tag), "Button_single"));
    step(0.5);
    write("TextField_name", written.next);
    // The answer was due 3 seconds after the button was pressed. About one second has gone by in
    // the steps before, so it comes during these four.
    step(4);
    EXPECT_EQ(ofAlliance("name").text(), written.sent);
    EXPECT_EQ(text("TextField_name"), written.next);
    EXPECT_TRUE(node("Button_change").isTouchEnabled()) << written.next;
    // Without this, the next case would begin with answers that are still late.
    replies({});
  }
}

// While the first name is on its way, another alliance takes it, and the player types a second
// name.
TEST_F(AllianceSettingsViewTest, ALateRefusalIsAboutTheNameThatWasSent) {
  show(gaSettings::NAME);
  write("TextField_name", "Barn Owls");
  const InGame game(*this);
  replies({.seconds = 2});
  press("Button_change");
  write("TextField_name", "Day Owls");
  {
    // The name is taken while the order is under way: press and write have used about 0.4 of its 2
    // seconds.
    const RealmActs another;
    module<realmWorld>().alliances()[3].property().name("Barn Owls");
  }
  step(3);
  // The field now holds "Day Owls", which nobody has, so the refusal of "Barn Owls" may neither
  // block the button nor show its message.
  EXPECT_TRUE(node("Button_change").isTouchEnabled());
  EXPECT_FALSE(reads("Another alliance bears this name."));
}

// A change that gets no answer can be sent again. If the server has made the change anyway, the
// screen shows it.
TEST_F(AllianceSettingsViewTest, ALostAnswerLeavesNoDeadButton) {
  const struct {
    int tag;
    const char *field, *text, *property;
  } orders[] = {{gaSettings::NAME, "TextField_name", "Night Owls", "name"},
                {gaSettings::RANK, "TextField_new", "Sailor", "r1Name"}};
  for (const auto& order : orders) {
    show(order.tag);
    write(order.field, order.text);
    // Here the order itself is lost and the server does nothing. Further down isAnswerLost drops
    // only the answer, so the change is made and the screen must find that out.
    replies({.isLost = true});
    press("Button_change");
    step(30);
    EXPECT_TRUE(reads("No answer came")) << order.text;
    EXPECT_TRUE(node("Button_change").isTouchEnabled()) << order.text;
    // Gives the message about the missing answer time to go, since the second attempt must end
    // without it.
    step(5);
    replies({.isAnswerLost = true});
    press("Button_change");
    step(30);
    EXPECT_FALSE(reads("No answer came")) << order.text;
    EXPECT_FALSE(node("Button_change").isTouchEnabled()) << order.text;
    EXPECT_EQ(ofAlliance(order.property).text(), order.text);
    replies({});
  }
}

TEST_F(AllianceSettingsViewTest, SloganAndWelcomeAreWritten) {
  show(gaSettings::SLOGAN);
  press("btnEdit");
  write("textfieldEdit", "We hold the bridge");
  press("btnSave");
  EXPECT_EQ(ofAlliance("manifesto").text(), "We hold the bridge");
  EXPECT_EQ(text("textSlogan"), "We hold the bridge");
  // From here on the server refuses. The editor must stay open with its text, or the player would
  // have to write it again.
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  press("btnEdit");
  write("textfieldEdit", "We hold the hill");
  press("btnSave");
  EXPECT_TRUE(isShown("textfieldEdit")) << "what was refused stays in its field";
  replies({});
  show(gaSettings::WELCOME_MSG);
  press("btnEdit");
  write("Slogan", "");
  press("btnSave");
  // An emptied welcome is stored as a single space, not as an empty text.
  EXPECT_EQ(ofAlliance("welcome").text(), " ");
}

// The server accepts the text after the player has stopped waiting for it.
TEST_F(AllianceSettingsViewTest, ATextThatIsTakenLateShowsInPlaceOfTheOldOne) {
  const std::string slogan = allianceDesRead::getSettingsName(gaSettings::SLOGAN);
  // Each editor is left in its own way: the welcome by its cancel button, the slogan by two taps
  // on the setting's title. The welcome's field is named "Slogan", and both settings show their
  // text in textSlogan.
  const struct {
    int tag;
    const char* field;
    std::vector<std::string> leaves;
  } editors[] = {{gaSettings::WELCOME_MSG, "Slogan", {"Button_cancel"}},
                 {gaSettings::SLOGAN, "textfieldEdit", {slogan, slogan}}};
  for (const auto& editor : editors) {
    show(editor.tag);
    press("btnEdit");
    write(editor.field, "Fresh words");
    replies({.seconds = 3});
    press("btnSave");
    for (const std::string& left : editor.leaves) press(left.c_str());
    // At most 0.9 seconds have passed since the text was sent, three presses of 0.3, so the old
    // text must still stand. The 3 seconds after that bring the answer.
    EXPECT_NE(text("textSlogan"), "Fresh words") << editor.field;
    step(3);
    EXPECT_EQ(text("textSlogan"), "Fresh words") << editor.field;
    replies({});
  }
}

TEST_F(AllianceSettingsViewTest, AnotherSettingThatIsTakenLateLeavesTheFieldOpen) {
  for (auto [tag, field] :
       {std::pair{gaSettings::SLOGAN, "textfieldEdit"}, {gaSettings::WELCOME_MSG, "Slogan"}}) {
    show(gaSettings::RECRUITMENT);
    // The switch for recruitment is answered only after the player has gone on to a text and
    // opened its editor, about 1.1 seconds later. That answer must not close the editor.
    replies({.seconds = 3});
    press("Button_touch");
    tap(beside(allianceDesRead::getSettingsName(tag), "Button_single"));
    step(0.5);
    press("btnEdit");
    step(3);
    EXPECT_TRUE(isShown(field));
    replies({});
  }
}

TEST_F(AllianceSettingsViewTest, ARefusedChangeDoesntLookMade) {
  show(gaSettings::RECRUITMENT);
  // The starting state isn't assumed: each check only asks whether the switch still looks as it
  // did or has turned.
  const bool wasOpen = isShown("Sprite_on");
  replies({.refusal = gErrDef::Err_CONDITION_NOT_REACH});
  press("Button_touch");
  EXPECT_EQ(isShown("Sprite_on"), wasOpen);
  write("TextField_lv", "12");
  press("Button_change");
  EXPECT_TRUE(node("Button_change").isTouchEnabled()) << "it can be sent again";
  replies({});
  // The same tap without a refusal turns the switch, which shows that the refusal was what held it
  // back before.
  press("Button_touch");
  EXPECT_NE(isShown("Sprite_on"), wasOpen);
}

// The player leaves the settings while waiting for the answer, and opens them again.
TEST_F(AllianceSettingsViewTest, RecruitmentThatWasChangedBeforeShowsOnceItHolds) {
  show(gaSettings::RECRUITMENT);
  const bool wasOpen = isShown("Sprite_on");
  replies({.seconds = 3});
  press("Button_touch");
  write("TextField_lv", "12");
  press("Button_change");
  // The screen is opened again before either answer is in, so it can only show the old values at
  // first.
  show(gaSettings::RECRUITMENT);
  // Typed but never sent. The answers must fill in the level that was sent, 12, and leave this 700
  // alone.
  write("TextField_power", "700");
  step(4);
  EXPECT_NE(isShown("Sprite_on"), wasOpen);
  EXPECT_EQ(dynamic_cast<TextField&>(node("TextField_lv")).text(), "12");
  EXPECT_EQ(dynamic_cast<TextField&>(node("TextField_power")).text(), "700");
}

TEST_F(AllianceSettingsViewTest, RecruitmentTakesNumbersWithinItsLimits) {
  show(gaSettings::RECRUITMENT);
  // The digits are turned into 0 to 9 as they are typed, so the field reads "12".
  write("TextField_lv", "١٢");  // from an Arabic keyboard
  EXPECT_EQ(dynamic_cast<TextField&>(node("TextField_lv")).text(), "12");
  // A sign and a fraction are taken as they stand: the stored level is -2.5.
  write("TextField_lv", "-2.5");
  press("Button_change");
  EXPECT_EQ(ofAlliance("joinLevel").num(), -2.5);
  EXPECT_FALSE(node("Button_change").isTouchEnabled());
  // Numbers above a limit are cut to it. A level of 45 is stored as 30, and the power of 99999999
  // already reads "10,000,000" in its field.
  write("TextField_lv", "45");
  write("TextField_power", "99999999");
  EXPECT_EQ(dynamic_cast<TextField&>(node("TextField_power")).text(), "10,000,000");
  press("Button_change");
  EXPECT_EQ(ofAlliance("joinLevel").num(), 30);
  EXPECT_EQ(ofAlliance("joinPower").num(), 10'000'000);
  // The mode isn't known beforehand, so the tap is expected to give the other one of "public" and
  // "private".
  const std::string mode = ofAlliance("recruitType").text();
  press("Button_touch");
  EXPECT_EQ(ofAlliance("recruitType").text(), mode == "public" ? "private" : "public");
}

TEST_F(AllianceSettingsViewTest, ALanguageIsChosenByItsNameToo) {
  show(gaSettings::LANGUAGE);
  press("Deutsch");
  EXPECT_EQ(ofAlliance("language").num(), gLanguage::DE);
  // A second tap on the chosen language must not clear it: the rows act as a choice of one, not as
  // separate switches.
  press("Deutsch");
  EXPECT_EQ(ofAlliance("language").num(), gLanguage::DE);
}

TEST_F(AllianceSettingsViewTest, ALanguageThatWasChosenBeforeShowsOnceItIsSpoken) {
  show(gaSettings::LANGUAGE);
  replies({.seconds = 3});
  press("Deutsch");
  // Opened again while the choice is on its way, so the tick can only appear when the late answer
  // comes.
  show(gaSettings::LANGUAGE);
  step(4);
  EXPECT_TRUE(dynamic_cast<CheckBox&>(beside("Deutsch", "CheckBox_language")).isSelected());
}

// The list holds every language of the game, so the alliance's language may be far down.
TEST_F(AllianceSettingsViewTest, TheLanguageThatIsSpokenIsInView) {
  // Starts with the entry for all languages and adds those of the game, turned from their codes
  // into the alliance's own numbers.
  std::vector<int> languages{gLanguage::ALL};
  for (const GameLanguage& language : gameLanguages())
    languages.push_back(gAllianceID(language.code));
  for (int language : languages) {
    module<allianceMgr>().getAllianceInfo().property().language(language);
    show(gaSettings::LANGUAGE);
    // This tap is the check itself; no expectation follows it.
    press(allianceDesRead::getLanguageName(language).c_str());
  }
}

TEST_F(AllianceSettingsViewTest, TitlesHaveThreeToTenLettersOrDigits) {
  show(gaSettings::RANK);
  // The bad ones have two letters, a hyphen, eleven letters, four Chinese characters, a space at
  // the end, and nothing but spaces. An accent and a space inside are fine. The good title must
  // stay last, because it is the one left in the field when the button is pressed.
  for (auto [title, isGood] : {std::pair{"ab", false},
                               {"Ab-cd", false},
                               {"abcdefghijk", false},
                               {"夜梟夜梟", false},
                               {"Lieutenant ", false},
                               {"    ", false},
                               {"Émile 2", true}}) {
    write("TextField_new", title);
    EXPECT_EQ(node("Button_change").isTouchEnabled(), isGood) << title;
  }
  press("Button_change");
  EXPECT_TRUE(reads("Émile 2"));
}

TEST_F(AllianceSettingsViewTest, ATitleThatIsTakenLateLeavesTheNextInItsField) {
  show(gaSettings::RANK);
  TextField& field = dynamic_cast<TextField&>(node("TextField_new"));
  write("TextField_new", "Owls");
  replies({.seconds = 2});
  press("Button_change");
  // Typed by hand instead of with write, which would empty the field first. The keyboard stays
  // open while the answer for "Owls" comes, and the text must still grow to "Owls 2".
  field.openKeyboard();
  field.insert(" 2");
  step(3);
  EXPECT_EQ(field.text(), "Owls 2");
  field.closeKeyboard();
  EXPECT_TRUE(node("Button_change").isTouchEnabled());
}

}  // namespace
