/*
 * Checks how key presses and the system's on-screen keyboard work on a text field. The fixture
 * starts SDL's video part with its dummy driver, connects the text fields to SDL and adds one
 * field. Tests then hand key presses directly to the client's handler and read the field's text
 * and whether it is being edited. The platform matters, because phones and computers treat
 * Backspace and pasting differently.
 */
#include "app/start/windowInput.h"
#include "engine/widgets/textField.h"
#include "fakeNative.h"
#include "stageFixture.h"

namespace {

// Tests how the client follows the system's keys and keyboard, without a window.
class WindowInputTest : public StageFixture {
 protected:
  void SetUp() override {
    StageFixture::SetUp();
    // The hint must be set before the video part starts, because SDL chooses its driver then.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0) << SDL_GetError();
    followTextFields();
    field_ = scene_->add(make<TextField>());
    field_->setSize(300, 40);
  }
  // The keyboard is closed and its callback removed while SDL's video part still runs, so that
  // nothing calls into it afterwards.
  void TearDown() override {
    Keyboard::get().close();
    Keyboard::get().onToggle({});
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    StageFixture::TearDown();
  }
  // `isHeld` marks the repeats that the system sends while a key stays down.
  static void press(SDL_Keycode key, int modifiers = 0, bool isHeld = false) {
    SDL_Keysym pressed{};
    pressed.sym = key;
    pressed.mod = Uint16(modifiers);
    pressWindowKey(pressed, isHeld);
  }
  TextField* field_ = nullptr;
};

}  // namespace

TEST_F(WindowInputTest, TheSystemsKeyboardComesAndGoesWithTheField) {
  EXPECT_FALSE(SDL_IsTextInputActive());
  field_->openKeyboard();
  EXPECT_TRUE(SDL_IsTextInputActive());
  press(SDLK_ESCAPE);
  EXPECT_FALSE(field_->isEditing());
  EXPECT_FALSE(SDL_IsTextInputActive());
}

// followKeyboard() notices that the system's keyboard has gone and ends the editing. After the
// field is opened again it must leave the new keyboard alone.
TEST_F(WindowInputTest, APlayerWhoClosesThePhonesKeyboardGetsItBackWithATap) {
  field_->openKeyboard();
  SDL_StopTextInput();  // as when the player closes the phone's keyboard
  followKeyboard();
  EXPECT_FALSE(field_->isEditing());
  field_->openKeyboard();
  followKeyboard();
  EXPECT_TRUE(SDL_IsTextInputActive());
}

// While a word is being composed, these keys belong to the input method. Backspace erases nothing,
// and neither Return nor Escape ends the editing, so "a" and the composed "ni" remain.
TEST_F(WindowInputTest, KeysChooseTheWordThatIsBeingComposed) {
  field_->openKeyboard();
  Keyboard::get().type("a");
  Keyboard::get().compose("ni");
  for (const SDL_Keycode key : {SDLK_BACKSPACE, SDLK_RETURN, SDLK_ESCAPE}) press(key);
  EXPECT_EQ(field_->written(), "ani");
  EXPECT_TRUE(field_->isEditing());
}

TEST_F(WindowInputTest, ABackKeyThatIsHeldLeadsBackOnce) {
  for (const SDL_Keycode back : {SDLK_ESCAPE, SDLK_AC_BACK}) {
    field_->openKeyboard();
    press(back, 0, true);
    EXPECT_TRUE(field_->isEditing());
    press(back);
    EXPECT_FALSE(field_->isEditing());
  }
}

// A phone sends one Backspace for each code point of the character that it erases.
TEST_F(WindowInputTest, APhoneErasesAnEmojiAndNothingBeforeIt) {
  // The heart consists of two code points. On iOS the two presses together erase just that one
  // character and leave "ab". On a Mac each press erases a whole character, the heart and then the
  // "b".
  for (auto [platform, left] : {std::pair{"ios", "ab"}, {"mac", "a"}}) {
    const FakeNative device(platform);
    field_->setText("");
    field_->openKeyboard();
    Keyboard::get().type("ab\u2764\uFE0F");
    for (int i = 0; i < 2; ++i) press(SDLK_BACKSPACE);
    EXPECT_EQ(field_->text(), left);
  }
}

// The first Backspace turns "abc" into "ab", and its repeat erases nothing. The paste key must add
// nothing either, because the text arrives by itself through type(): "ab" and "xyz" make "abxyz".
TEST_F(WindowInputTest, AnIPadsKeyboardErasesAndPastesOnce) {
  const FakeNative device("ios");
  SDL_SetClipboardText("xyz");
  field_->openKeyboard();
  Keyboard::get().type("abc");
  press(SDLK_BACKSPACE);
  press(SDLK_BACKSPACE, 0, true);
  press(SDLK_v, KMOD_LGUI);
  Keyboard::get().type("xyz");
  EXPECT_EQ(field_->text(), "abxyz");
}

// Pasting without an open field does nothing, and neither does a V without its modifier. Of the
// copied text the line break and what follows are dropped: "a" and "12 rue" fill the 7 characters
// exactly.
TEST_F(WindowInputTest, WhatWasCopiedIsPastedAsFarAsTheFieldTakesIt) {
  SDL_SetClipboardText("12 rue\nX");
  press(SDLK_v, KMOD_LCTRL);
  EXPECT_EQ(field_->text(), "");
  field_->setMaxLength(7);
  field_->openKeyboard();
  Keyboard::get().type("a");
  press(SDLK_v);
  press(SDLK_v, KMOD_LCTRL);
  EXPECT_EQ(field_->text(), "a12 rue");
}
