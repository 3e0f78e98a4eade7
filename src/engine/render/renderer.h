// Draws the stage: in a window, or without one for tests and pictures. Without a renderer the
// client runs all the same, and nothing is drawn.
#pragma once

#include <memory>
#include <string>

#include "engine/gpu/glContext.h"
#include "engine/pictures/png.h"
#include "engine/render/batch.h"

class Renderer {
 public:
  // Null until one of these has succeeded. Where no device can be had, the log says why.
  static Renderer* get();
  static bool openWindow(const char* title, int width, int height);
  static bool openOffscreen();

  // After the system has taken the device away: all that it held is made again when it is drawn.
  void renewDevice();

  // Draws the running scene and shows it.
  void drawFrame();
  // Draws the frame and writes it as a PNG file.
  bool shot(const std::string& file);
  // RGBA of the last frame, the first row on top.
  png::Picture picture() const;
  // In pixels.
  Size frameSize() const;
  SDL_Window* window() const { return context_->window(); }
  // The stage's point under one of the window, which counts from its upper left.
  Point toStage(double x, double y) const;
  // The other way, for an area of the stage.
  Rect toWindow(const Rect& area) const;
  int drawCalls() const { return drawCalls_; }

  // Draws a tree on a target over what is there, also in the middle of a frame. With an area,
  // nothing outside of that.
  void draw(Node& root, DrawTarget& target, const Transform& toPixels, const Rect& area = {});

 private:
  explicit Renderer(std::unique_ptr<GlContext> context);
  static bool open(std::unique_ptr<GlContext> context);
  void fitFrame();
  Transform fromWindow() const;

  std::unique_ptr<GlContext> context_;
  std::unique_ptr<DrawTarget> frame_;
  // A frame may draw pictures that draw pictures.
  std::vector<std::unique_ptr<Batch>> batches_;
  std::size_t depth_ = 0;
  Transform toPixels_;
  int drawCalls_ = 0;
};
