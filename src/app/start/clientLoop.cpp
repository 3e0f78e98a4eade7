#include "app/start/clientLoop.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <optional>

#include "app/MyApp.h"
#include "app/common/device/deviceInfo.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/start/ownSettings.h"
#include "app/start/screenHeight.h"
#include "app/start/screenOpener.h"
#include "app/start/seclusion.h"
#include "app/start/windowInput.h"
#include "app/state/base/records.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/render/renderer.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/scene/touchTime.h"
#include "engine/system/clock.h"
#include "engine/system/files.h"
#include "engine/widgets/keyboard.h"

namespace {

constexpr double kFrame = 1.0 / 60;
constexpr double kFastestFrame = 1.0 / 240;  // seconds; no screen is faster
constexpr double kLongestFrame = 0.1;        // after a pause, the game continues where it stopped
constexpr int kMouse = 0;  // the mouse counts as finger 0; those on the glass are numbered from 1

bool openFirst(const CommandLine& line) {
  if (line.open.empty()) return true;
  Handle<View> view = line.data ? openScreen(line.open, *line.data) : openScreen(line.open);
  if (!view) logError("there is no screen \"" + line.open + "\", or it doesn't open");
  return bool(view);
}

// Saves a picture of the screen, even if the log has an error. Returns the program's exit code: 0
// if all went well, otherwise 1.
int drawPicture(const CommandLine& line) {
  LogRecorder log;
  Seclusion seclusion;
  if (!Renderer::openOffscreen()) return 1;
  keepRecords({}, line.isNewLord);
  beginRun(line.run);
  bool isFine = openFirst(line);
  const bool isInGame = line.run.isPlayed && seclusion.waitForGame();
  seclusion.step(line.secondsToShot);
  // Windows that open by themselves after a login would cover the city.
  if (isInGame && line.open.empty()) VornDRemoveAllPanelFromManager();
  isFine = Renderer::get()->shot(line.shot) && isFine;
  endRun();
  return isFine && log.errors().empty() ? 0 : 1;
}

// ---- the window

void touch(int finger, const SDL_Event& event, Point at) {
  const Uint32 kind = event.type;
  TouchDispatcher& fingers = TouchDispatcher::get();
  // On Android another thread records when each event happened; elsewhere all events of a frame
  // have the same time.
  if (isandroid()) setTouchTime(event.common.timestamp / 1000.0);
  if (kind == SDL_MOUSEBUTTONDOWN || kind == SDL_FINGERDOWN) fingers.began(finger, at);
  if (kind == SDL_MOUSEMOTION || kind == SDL_FINGERMOTION) fingers.moved(finger, at);
  if (kind == SDL_MOUSEBUTTONUP || kind == SDL_FINGERUP) fingers.ended(finger, at);
}

void handle(const SDL_Event& event) {
  Renderer& renderer = *Renderer::get();
  switch (event.type) {
    case SDL_QUIT:
      return MyApp::get().exit();
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.which == SDL_TOUCH_MOUSEID || event.button.button != SDL_BUTTON_LEFT) return;
      return touch(kMouse, event, renderer.toStage(event.button.x, event.button.y));
    case SDL_MOUSEMOTION:
      if (event.motion.which == SDL_TOUCH_MOUSEID) return;
      return touch(kMouse, event, renderer.toStage(event.motion.x, event.motion.y));
    case SDL_MOUSEWHEEL: {
      int x = 0, y = 0;
      SDL_GetMouseState(&x, &y);
      return TouchDispatcher::get().turnWheel(renderer.toStage(x, y), event.wheel.preciseY);
    }
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: {
      // The library may also report a mouse press as a touch; the mouse events are enough.
      if (event.tfinger.touchId == SDL_MOUSE_TOUCHID) return;
      int width = 0, height = 0;
      SDL_GetWindowSize(renderer.window(), &width, &height);
      Point at = renderer.toStage(event.tfinger.x * width, event.tfinger.y * height);
      return touch(1 + int(event.tfinger.fingerId), event, at);
    }
    case SDL_TEXTINPUT:
      return Keyboard::get().type(event.text.text);
    case SDL_TEXTEDITING:
      return Keyboard::get().compose(event.edit.text);
    case SDL_TEXTEDITING_EXT:
      Keyboard::get().compose(event.editExt.text);
      return SDL_free(event.editExt.text);
    case SDL_KEYDOWN:
      return pressWindowKey(event.key.keysym, event.key.repeat);
    case SDL_APP_WILLENTERBACKGROUND:
      return MyApp::get().setInFront(false);
    case SDL_APP_DIDENTERFOREGROUND:
      return MyApp::get().setInFront(true);
    case SDL_RENDER_DEVICE_RESET:
      return renderer.renewDevice();
    case SDL_WINDOWEVENT:
      if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) MyApp::get().setInFront(false);
      if (event.window.event == SDL_WINDOWEVENT_RESTORED) MyApp::get().setInFront(true);
      return;
    default:
      return;
  }
}

// Opens a window of the screen's size, made smaller if the desktop is too low for that.
bool openWindow(const ClientRun& run) {
  double height = run.height > 0 ? run.height : Display().height, scale = 1;
  SDL_Rect desktop;
  if (SDL_Init(SDL_INIT_VIDEO) == 0 && SDL_GetDisplayUsableBounds(0, &desktop) == 0)
    scale = std::min(1.0, 0.9 * desktop.h / height);
  return Renderer::openWindow("Client", int(Display().width * scale), int(height * scale));
}

// A phone always uses its whole screen, whatever height was asked for.
double heightOfScreen() {
  int width = 0, height = 0;
  SDL_GetWindowSize(Renderer::get()->window(), &width, &height);
  return heightOfPhone(width, height);
}

// Continues the game where it was left. A screen that is opened by its name gets a fresh realm.
void openRealm(const CommandLine& line) {
  if (!line.open.empty()) return keepRecords({}, line.isNewLord);
  const std::string path = files::writablePath("realm.db");
  if (line.isNewRealm || line.isNewLord)
    for (const char* part : {"", "-wal", "-shm"}) files::remove(path + part);
  keepRecords(path, line.isNewLord);
}

int runInWindow(const CommandLine& line) {
  SDL_SetHint(SDL_HINT_ORIENTATIONS, "Portrait PortraitUpsideDown");
  SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");  // back closes a screen, not the game
  // Passes on all the text that an input method composes, even whole sentences.
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
  if (!openWindow(line.run)) return 1;
  openRealm(line);
  followTextFields();
  ClientRun run = line.run;
  if (!isDesktop()) run.height = heightOfScreen();
  beginRun(run);
  bool isFine = openFirst(line);
  double before = steadyTime();
  bool isFirstFrame = true;
  while (!MyApp::get().hasEnded()) {
    SDL_Event event;
    while (SDL_PollEvent(&event)) guarded([&] { handle(event); });
    followKeyboard();
    if (!isDesktop()) guarded([] { followHeight(heightOfScreen()); });
    double now = steadyTime();
    Stage::get().frame(std::min(now - before, kLongestFrame));
    before = now;
    Renderer::get()->drawFrame();
    if (std::exchange(isFirstFrame, false)) logNote(kFirstFrameNote);
    // Limits the frame rate where the device doesn't wait for the screen.
    double spent = steadyTime() - now;
    if (spent < kFastestFrame) SDL_Delay(Uint32((kFrame - spent) * 1000));
  }
  endRun();
  return isFine ? 0 : 1;
}

}  // namespace

int runClient(const CommandLine& line) {
  if (!line.shot.empty()) {
    const int exitCode = drawPicture(line);
    std::fflush(nullptr);
    std::_Exit(exitCode);  // skips the sanitizers' search for leaks, which takes a second
  }
  std::optional<OwnSettings> settings;
  if (!line.open.empty()) settings.emplace();
  return runInWindow(line);
}
