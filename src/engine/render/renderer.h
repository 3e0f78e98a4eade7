// Draws the stage, in a window or, for tests and screenshots, without one. The client also runs
// without a renderer; nothing is drawn then.
#pragma once

#include <memory>
#include <string>

#include "engine/gpu/glContext.h"
#include "engine/pictures/png.h"
#include "engine/render/batch.h"

class Renderer {
 public:
  // Null until `openWindow` or `openOffscreen` has succeeded. When no device is available, the log
  // says why.
  static Renderer* get();
  static bool openWindow(const char* title, int width, int height);
  static bool openOffscreen();

  // To be called after the system has taken the device away. Everything it held is recreated when
  // next drawn.
  void renewDevice();

  void drawFrame();
  // Draws the frame and writes it as a PNG file.
  bool shot(const std::string& file);
  // RGBA of the last frame, the first row on top.
  png::Picture picture() const;
  // In pixels.
  Size frameSize() const;
  SDL_Window* window() const { return context_->window(); }
  // Converts a point of the window, counted from its upper left, to the stage.
  Point toStage(double x, double y) const;
  // Converts an area of the stage to the window.
  Rect toWindow(const Rect& area) const;
  int drawCalls() const { return drawCalls_; }

  // Draws a tree on a target, over what is already there; also works in the middle of a frame. With
  // an `area`, draws nothing outside it.
  void draw(Node& root, DrawTarget& target, const Transform& toPixels, const Rect& area = {});

 private:
  explicit Renderer(std::unique_ptr<GlContext> context);
  static bool open(std::unique_ptr<GlContext> context);
  void fitFrame();
  Transform fromWindow() const;

  std::unique_ptr<GlContext> context_;
  std::unique_ptr<DrawTarget> frame_;
  // One for each level of nesting: a frame may draw pictures that draw other pictures.
  std::vector<std::unique_ptr<Batch>> batches_;
  std::size_t depth_ = 0;
  Transform toPixels_;
  int drawCalls_ = 0;
};
