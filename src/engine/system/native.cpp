/*
 * Offers the device's services through SDL, and lets native code call registered functions by
 * name. Callers get the object from `current`: the one installed with `use`, or else a default
 * built on first need, whose virtual methods a platform can override. Without a real window the
 * clipboard is left alone, and addresses and alerts only go to the log.
 */
#include "engine/system/native.h"

#include <SDL.h>

#include <string_view>

#include "engine/base/error.h"
#include "engine/base/log.h"

namespace {

// Not owned: whoever installs an object must keep it alive until another one or `nullptr` takes
// its place.
Native* inUse = nullptr;

// Made on first use, because static `NativeCallback` objects in other files may register before
// this file's own statics are set up.
Table& callbacks() {
  static auto* all = new Table;
  return *all;
}

// Whether the client has a real window. Without one, as in tests, nothing may pop up on the
// machine.
bool hasScreen() {
  const char* driver = SDL_WasInit(SDL_INIT_VIDEO) ? SDL_GetCurrentVideoDriver() : nullptr;
  return driver && std::string_view(driver) != "dummy" && std::string_view(driver) != "offscreen";
}

// Returns "zh-TW" for traditional Chinese and "zh-CN" for simplified. Some devices name the script
// ("zh-Hans-HK"), others only the region ("zh-SG").
const char* writtenChinese(std::string_view code) {
  // The script outweighs the region: "zh-Hans-HK" is simplified although it ends in HK, "zh-HK" is
  // traditional, and a code with neither hint is simplified.
  const bool isTraditional =
      code.find("Hant") != code.npos ||
      (code.find("Hans") == code.npos &&
       (code.ends_with("TW") || code.ends_with("HK") || code.ends_with("MO")));
  return isTraditional ? "zh-TW" : "zh-CN";
}

}  // namespace

Native& Native::current() {
  static Native device;
  return inUse ? *inUse : device;
}

void Native::use(Native* native) { inUse = native; }

Native::Result Native::call(const std::string&, const std::string&, const Value&,
                            const std::string&) {
  return {};
}

std::string Native::platform() const {
#if defined(__ANDROID__)
  return "android";
#elif defined(__IPHONEOS__)
  return "ios";
#else
  return "mac";
#endif
}

void Native::copyText(const std::string& text) {
  if (hasScreen()) SDL_SetClipboardText(text.c_str());
}

void Native::openAddress(const std::string& address) {
  if (!hasScreen()) return logNote("would open " + address);
  if (SDL_OpenURL(address.c_str())) logWarning("can't open " + address + ": " + SDL_GetError());
}

void Native::alert(const std::string& title, const std::string& message,
                   const std::vector<std::string>& buttons, Fn<void(int)> answered) {
  // Nobody can press a button here, so `answered` isn't called.
  if (!hasScreen()) return logNote(title + ": " + message);
  std::vector<SDL_MessageBoxButtonData> shown;
  for (const std::string& button : buttons) {
    // Numbers buttons from 1. The pointers lead into `buttons`, which outlives the box because
    // showing it blocks until it is closed.
    shown.push_back({0, int(shown.size()) + 1, button.c_str()});
  }
  SDL_MessageBoxData box{};
  box.title = title.c_str();
  box.message = message.c_str();
  box.numbuttons = int(shown.size());
  box.buttons = shown.data();
  int pressed = 0;
  // A box closed without a button leaves no positive number, and then `answered` isn't called.
  if (SDL_ShowMessageBox(&box, &pressed) == 0 && pressed > 0) answered(pressed);
}

const std::string& Native::language() {
  // Empty means not known yet, so setting an empty language brings back the system's.
  if (language_.empty()) language_ = systemLanguage();
  return language_;
}

void Native::setLanguage(std::string language) { language_ = std::move(language); }

std::string Native::systemLanguage() const {
  std::string found;
  SDL_Locale* locales = SDL_GetPreferredLocales();
  // Only the first locale counts, the one the user prefers most.
  if (locales && locales->language) {
    found = locales->language;
    if (found.starts_with("zh"))
      found = writtenChinese(found + "-" + (locales->country ? locales->country : ""));
    if (found == "in") found = "id";  // Android's old code for Indonesian
  }
  SDL_free(locales);
  return found;
}

NativeCallback::NativeCallback(const char* name, Fn<void(const Value&)> callback) {
  callbacks().set(name, [callback](const Args& args) { callback(args[0]); });
}

bool callFromNative(std::string_view name, const Value& argument) {
  Value callback = callbacks()[name];
  if (!callback.isFunction()) {
    logWarning("the native side calls " + std::string(name) + ", which isn't there");
    return false;
  }
  guarded([&] { callback.call({argument}); });
  // Tells only that a function was found; the function's own result isn't passed on.
  return true;
}
