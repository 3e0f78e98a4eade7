// What the core calls in modules that stand above it. Each of them fills in its own at start-up;
// an empty one does nothing.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/geometry.h"
#include "engine/base/value.h"

class basePanel;

struct CoreHooks {
  // The advert of the screen of that name: {ADType, menuID}.
  Fn<Table(std::string_view screen)> screenAdvert;
  // A panel came onto the stack; the guide goes on with it.
  Fn<void(std::string_view panel)> panelStacked;
  // What others ask of a panel: `show`, `initData`, or an operation by its name. For tests, which
  // so know what was opened, and with what, also where the panel isn't built.
  Fn<void(basePanel& panel, std::string_view operation, const Args& args)> panelAsked;
  // Offers the prompts that wait for an empty screen.
  Fn<void()> showPopUpView;
  // Tells the native side that the screen it asked for has closed.
  Fn<void(std::string_view panel)> callBackSDK;
  Fn<void()> forgetSDKCallbacks;
  Fn<void()> dismissNativeChat;
  Fn<void()> stopNpcSound;
  // The debug overlay that names the open views.
  Fn<void(std::string_view view, bool isOpen, std::string_view layout)> showViewName;
  // Tells the player why the server refused, by a gErrDef code or the key of a text, and ends the
  // wait for it.
  Fn<void(std::string_view error)> showRefusal;
  // Shows where the player has tapped that his order is under way, unless another mark says so.
  // What it gives back ends that.
  Fn<Fn<void()>(Point tap)> showWait;
  // Ends the loading mark that covers the whole screen.
  Fn<void()> closeLoading;
  // One of the numbered sounds of the user interface.
  Fn<void(int number)> playUiSound;
  // The name that stands in a list of the sound table under a number.
  Fn<std::string(std::string_view list, int number)> soundName;
  // Ends the client after this frame.
  Fn<void()> exitClient;
  // Whether a step of the new player's guide runs.
  Fn<bool()> isGuideRunning;
};

CoreHooks& coreHooks();
