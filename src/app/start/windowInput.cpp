#include "app/start/windowInput.h"

#include "app/MyApp.h"
#include "app/common/panels/backKey.h"
#include "engine/render/renderer.h"
#include "engine/system/native.h"
#include "engine/widgets/keyboard.h"
#include "engine/widgets/textField.h"

namespace {

void paste() {
  char* text = SDL_GetClipboardText();
  Keyboard::get().type(text ? text : "");
  SDL_free(text);
}

// Keeps the text field clear of the phone's keyboard and the system's list of suggested words.
void keepInSight(const TextField& field) {
  const Renderer* renderer = Renderer::get();
  if (!renderer || !renderer->window()) return;
  const Rect area = renderer->toWindow(field.worldBox());
  const SDL_Rect place{int(area.x), int(area.y), int(area.width), int(area.height)};
  SDL_SetTextInputRect(&place);
}

// Stops text input. A phone delivers the word that was still being composed while text input stops,
// so that word is passed on afterwards.
void stopTextInput() {
  std::string last;
  const SDL_EventFilter keep = [](void* text, SDL_Event* event) {
    if (event->type == SDL_TEXTINPUT) *static_cast<std::string*>(text) += event->text.text;
    return 0;
  };
  SDL_AddEventWatch(keep, &last);
  SDL_StopTextInput();
  SDL_DelEventWatch(keep, &last);
  if (!last.empty()) Keyboard::get().type(last);
}

}  // namespace

void pressWindowKey(const SDL_Keysym& key, bool isHeld) {
  using Editing = Keyboard::EditingKey;
  const std::string platform = Native::current().platform();
  const bool isOnPhone = platform != "mac";
  // An iPad's own text field handles the keyboard, too: it pastes by itself, and repeats deletions.
  if (platform == "ios" && (key.sym == SDLK_v || isHeld)) return;
  Keyboard& keyboard = Keyboard::get();
  if (keyboard.isComposing()) return;  // the key chooses a word
  switch (key.sym) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
      if (!isHeld) pressBackKey();  // a held key would close all screens
      return;
    case SDLK_F5:
      return MyApp::get().callReloadScripts4Dev();
    case SDLK_v:
      if (key.mod & (KMOD_CTRL | KMOD_GUI)) paste();
      return;
    case SDLK_INSERT:
      if (key.mod & KMOD_SHIFT) paste();
      return;
    case SDLK_BACKSPACE:
      return keyboard.press(isOnPhone ? Editing::EraseCharacter : Editing::Erase);
    case SDLK_DELETE:
      return keyboard.press(Editing::Delete);
    case SDLK_LEFT:
      return keyboard.press(Editing::Left);
    case SDLK_RIGHT:
      return keyboard.press(Editing::Right);
    case SDLK_HOME:
      return keyboard.press(Editing::Home);
    case SDLK_END:
      return keyboard.press(Editing::End);
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
      return keyboard.press(Editing::Enter);
    default:
      return;
  }
}

void followTextFields() {
  SDL_StopTextInput();  // on a desktop, text input starts with the window
  Keyboard::get().onToggle([](TextField* field) {
    if (!field) return stopTextInput();
    keepInSight(*field);
    SDL_StartTextInput();
  });
}

void followKeyboard() {
  if (Keyboard::get().isOpen() && !SDL_IsTextInputActive()) Keyboard::get().close();
}
