/*
 * Checks what a player changes in the options: the language, the volumes and the night. The tests
 * open the screen by taps from the main screen, change a control and compare what is shown with
 * what is stored or applied. The language is global state that the screens, the chat and the next
 * start all read, so the tests that change it end by going back to English.
 */
#include "app/common/device/settings.h"
#include "app/common/language/i18n.h"
#include "app/common/language/language.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/progress/dayAndNight.h"
#include "engine/widgets/slider.h"
#include "gameTest.h"

namespace {

class OptionsViewTest : public GameTest {
 protected:
  void openOptions() {
    tap("Button_lord");
    step(0.5);
    tap("Button_options");
    step(0.5);
  }
};

TEST_F(OptionsViewTest, AnotherLanguageHoldsAtOnceOnAllScreens) {
  openOptions();
  ASSERT_TRUE(reads("Options"));
  tap("العربية");
  step(0.5);
  EXPECT_EQ(VornDConfigGet("System:GameLanguageView:language~string"), "ar");
  EXPECT_EQ(GameLanguageCopy, "ar");
  EXPECT_TRUE(reads(i18n("options_title")));
  EXPECT_FALSE(reads("Options"));
  EXPECT_EQ(VornDPanelManager().size(), 2u) << "the profile and the options are there still";
  // The main screen was there before the change, so its texts show whether a screen lying
  // underneath takes the new language too.
  VornDRemoveAllPanelFromManager();
  step(0.5);
  EXPECT_TRUE(reads(i18n("common_text_alliance"))) << "on the main screen";
  EXPECT_FALSE(reads("Alliance"));
  const Ref<ChatRows> lines =
      chatMgr<chatDataMgr>().getData(gChatChannel::KINGDOM, gChatSet::TOTAL);
  // Without any line in the chat the loop below would check nothing and still pass.
  ASSERT_GT(lines->size(), 0);
  for (const ChatRecord& line : *lines)
    if (line.dataType() == gChatDataType::dataType_text)
      EXPECT_EQ(line.direction(), gChatDirection::right) << "the chat reads from right to left";
  openOptions();
  // The screen is in Arabic by now, so the entry has to be found by its translated label.
  tap(i18n("options_phone"));
  step(0.5);
  EXPECT_EQ(GameLanguageCopy, "en");
  EXPECT_TRUE(reads("Options"));
}

TEST_F(OptionsViewTest, TheChannelOfALanguageChangesWithIt) {
  // The greeting tells which channel the chat has opened, since each of the three languages has
  // its own.
  for (auto [language, greeting] : {std::pair{"Deutsch", "Guten Abend!"},
                                    {"Svenska", "God kväll!"},
                                    {"English", "Good evening!"}}) {
    openOptions();
    tap(language);
    step(0.5);
    VornDRemoveAllPanelFromManager();
    open("chatView", {Table{{"chatChannel", gChatChannel::AREA}}});
    step(0.5);
    EXPECT_TRUE(reads(greeting)) << language;
    // The next round starts from a button on the main screen, so the chat has to be gone by then.
    VornDRemoveAllPanelFromManager();
    step(0.5);
  }
}

TEST_F(OptionsViewTest, TheLastOfSeveralLanguagesHoldsAtTheNextStart) {
  openOptions();
  // The options stay open between the choices, so each round also shows that the screen still
  // answers taps after a change of language.
  for (auto [name, code] : {std::pair{"日本語", "ja"}, {"فارسی", "fa"}, {"Deutsch", "de"}}) {
    tap(name);
    step(0.5);
    EXPECT_EQ(GameLanguageCopy, code);
    EXPECT_TRUE(reads(i18n("options_title"))) << code;
    EXPECT_EQ(VornDPanelManager().size(), 2u) << code;
  }
  EXPECT_TRUE(reads("Einstellungen"));
  EXPECT_EQ(VornDGetDefaultLanguage(), "de") << "as the start asks";
  tap(i18n("options_phone"));
  step(0.5);
}

TEST_F(OptionsViewTest, VolumesAreHeardAndKept) {
  openOptions();
  for (auto [slider, key] : {std::pair{"Slider_music", "System:GameOptionsView:musicVolume~float"},
                             {"Slider_sound", "System:GameOptionsView:soundVolume~float"}}) {
    auto& bar = dynamic_cast<Slider&>(node(slider));
    EXPECT_EQ(bar.percent(), 100) << slider;
    // Half the bar's width to the left takes the ball from 100 percent to about 50. The bar counts
    // in percent and the setting in fractions, so about 0.5 is stored.
    drag(*bar.ball(), {-bar.width() / 2, 0});
    EXPECT_NEAR(VornDConfigGet(key).num(), 0.5, 0.06) << slider;
  }
  EXPECT_NEAR(audio_.musicVolume, 0.5, 0.06);
  EXPECT_NEAR(audio_.effectsVolume, 0.5, 0.06);
  // A newly opened screen has to place the ball from the stored setting, not from the drag.
  open("optionsView");
  EXPECT_NEAR(dynamic_cast<Slider&>(node("Slider_music")).percent(), 50, 6);
}

TEST_F(OptionsViewTest, NightFallsOverTheCity) {
  openOptions();
  tap("CheckBox_night");
  EXPECT_TRUE(VornDIsNight());
  EXPECT_TRUE(VornDGetIsNight());
  tap("CheckBox_night");
  EXPECT_FALSE(VornDGetIsNight());
}

}  // namespace
