// The graphics device: OpenGL ES 3 in a window, or without one.
#pragma once

#include <memory>
#include <string>

struct SDL_Window;

class GlContext {
 public:
  // Null, and the reason in the log, when there is no display or no device.
  static std::unique_ptr<GlContext> inWindow(const char* title, int width, int height);
  static std::unique_ptr<GlContext> withoutWindow();
  // Whether a device is open. Without one, GL must not be called.
  static bool isOpen();
  // The version string of the open device.
  static std::string version();

  // How many devices have been lost. Everything that a lost device held is gone, and its names may
  // be used again for other things.
  static int lostCount();

  virtual ~GlContext() = default;
  // Call this when the system has taken the device away, as it may while another app is in the
  // foreground.
  virtual void renew() = 0;
  virtual SDL_Window* window() const { return nullptr; }
  // The size of the window in pixels, which the user may change.
  virtual void size(int* width, int* height) const = 0;
  virtual void present() {}
};
