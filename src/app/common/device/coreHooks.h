// Functions that the core calls in modules above it. Each module sets its own hooks at start-up; an
// empty hook does nothing.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"

class basePanel;

struct CoreHooks {
  // The advert that a screen shows: {ADType, menuID}.
  Fn<Table(std::string_view screen)> screenAdvert;
  // Tells the guide that a panel was put on the stack.
  Fn<void(std::string_view panel)> panelStacked;
  // Called for each operation on a panel: `show`, `initData` or one called by name. Tests use it to
  // see what was opened and with which data, even when the panel isn't built.
  Fn<void(basePanel& panel, std::string_view operation, const Args& args)> panelAsked;
  // Offers the player the prompts that wait until no panel is open.
  Fn<void()> showPopUpView;
  // Tells the native side that the screen it asked for has closed.
  Fn<void(std::string_view panel)> callBackSDK;
  Fn<void()> forgetSDKCallbacks;
  Fn<void()> dismissNativeChat;
  Fn<void()> stopNpcSound;
  // Shows developers which view has just opened or closed.
  Fn<void(std::string_view view, bool isOpen, std::string_view layout)> showViewName;
  // Tells the player why the server refused a request, by a gErrDef code or a text key, and closes
  // the loading marks.
  Fn<void(std::string_view error)> showRefusal;
  // Ends the loading mark that covers the whole screen.
  Fn<void()> closeLoading;
  // Plays one of the numbered sounds of the user interface.
  Fn<void(int number)> playUiSound;
  // The name of a sound, by its list in the sound table and its number.
  Fn<std::string(std::string_view list, int number)> soundName;
  // Ends the client after this frame.
  Fn<void()> exitClient;
  // Whether a step of the new player's guide runs.
  Fn<bool()> isGuideRunning;
};

CoreHooks& coreHooks();
