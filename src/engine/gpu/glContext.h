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
  // Whether a device is there; without one nothing may call GL.
  static bool isOpen();
  // What the open device calls its version.
  static std::string version();

  // Counts those that were lost. What they held is gone, and its names are given to other things.
  static int lostCount();

  virtual ~GlContext() = default;
  // The system has taken the device away, as it may while another app is in front.
  virtual void renew() = 0;
  virtual SDL_Window* window() const { return nullptr; }
  // The pixels of the window, which its user may change.
  virtual void size(int* width, int* height) const = 0;
  virtual void present() {}
};
