// The graphics device: OpenGL ES 3 in a window, or without one.
#pragma once

#include <memory>
#include <string>

struct SDL_Window;

class GlContext {
 public:
  // Both return null and log the reason when there is no display or no device.
  static std::unique_ptr<GlContext> inWindow(const char* title, int width, int height);
  static std::unique_ptr<GlContext> withoutWindow();
  // Whether a device is open. Without one, GL must not be called.
  static bool isOpen();
  static std::string version();

  // How many devices have been lost. The textures and buffers of a lost device are gone, and the
  // next device may give their names to others.
  static int lostCount();

  virtual ~GlContext() = default;
  // Switches to a new device. Call this when the system has taken the old one away, as it may while
  // another app is in the foreground.
  virtual void renew() = 0;
  virtual SDL_Window* window() const { return nullptr; }
  // The size of the window in pixels, which the user may change.
  virtual void size(int* width, int* height) const = 0;
  virtual void present() {}
};
