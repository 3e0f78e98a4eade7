/*
 * Draws the scene into a frame of its own and, if there is a window, copies that frame to it.
 * `drawFrame` first fits the frame to the window and computes `toPixels_`, the transform from
 * stage to pixels that drawing and the window conversions share. Trees are drawn through `draw`,
 * which uses one batch per level of nesting. There is one renderer at a time, and opening again
 * keeps it.
 */
#include "engine/render/renderer.h"

#include <GLES3/gl3.h>
#include <SDL_video.h>

#include <algorithm>
#include <cmath>

#include "engine/base/log.h"
#include "engine/scene/stage.h"
#include "engine/system/files.h"

namespace {

std::unique_ptr<Renderer>& running() {
  static auto* renderer = new std::unique_ptr<Renderer>;
  return *renderer;
}

}  // namespace

Renderer* Renderer::get() { return running().get(); }

bool Renderer::open(std::unique_ptr<GlContext> context) {
  if (!context) return false;
  running().reset(new Renderer(std::move(context)));
  return true;
}

bool Renderer::openWindow(const char* title, int width, int height) {
  return get() || open(GlContext::inWindow(title, width, height));
}

bool Renderer::openOffscreen() { return get() || open(GlContext::withoutWindow()); }

Renderer::Renderer(std::unique_ptr<GlContext> context) : context_(std::move(context)) {}

void Renderer::renewDevice() {
  context_->renew();
  frame_.reset();
  batches_.clear();
}

// The frame has the size of the window, which shows the whole stage; without a window it has one
// pixel per point.
void Renderer::fitFrame() {
  const Display& display = Stage::get().display();
  int width = 0, height = 0;
  context_->size(&width, &height);
  if (width <= 0 || height <= 0) {
    width = int(std::ceil(display.width));
    height = int(std::ceil(display.fullHeight()));
  }
  if (!frame_ || frame_->width() != width || frame_->height() != height)
    frame_ = std::make_unique<DrawTarget>(width, height);
  const double scale = std::min(width / display.width, height / display.fullHeight());
  // Centres the stage, with one scale for both axes. A stage 100 wide and 200 high in a window of
  // 300 by 400 gets min(3, 2) = 2 and a left margin of 50. Adding the inset puts stage y =
  // -insetBottom on the lower edge of the picture.
  toPixels_ = {
      scale,
      0,
      0,
      scale,
      std::floor((width - display.width * scale) / 2),
      std::floor((height - display.fullHeight() * scale) / 2) + display.insetBottom * scale};
}

void Renderer::drawFrame() {
  fitFrame();
  frame_->clear({0, 0, 0, 255});
  // In a window of other proportions the margins stay black.
  const Display& display = Stage::get().display();
  const Rect screen{0, -display.insetBottom, display.width, display.fullHeight()};
  if (Node* scene = Stage::get().scene()) draw(*scene, *frame_, toPixels_, screen);
  Program::endBuilding();
  if (!context_->window()) return;
  glBindFramebuffer(GL_READ_FRAMEBUFFER, frame_->frameBuffer());
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  const int width = frame_->width(), height = frame_->height();
  glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  context_->present();
}

void Renderer::draw(Node& root, DrawTarget& target, const Transform& toPixels, const Rect& area) {
  // The outer batch may hold undrawn work that has to come before the nested tree.
  if (depth_ > 0) batches_[depth_ - 1]->flush();
  if (depth_ == batches_.size()) batches_.push_back(std::make_unique<Batch>());
  // The batches are held by pointer, so this reference survives a nested call that makes the
  // vector grow.
  Batch& batch = *batches_[depth_++];
  batch.begin(target, toPixels);
  if (area.width > 0) batch.clip(area);
  batch.draw(root);
  batch.end();
  // The outermost call finishes last, so its count is the one that stays.
  drawCalls_ = batch.drawCalls();
  --depth_;
}

png::Picture Renderer::picture() const {
  if (!frame_) return {};
  return {frame_->width(), frame_->height(), frame_->pixels()};
}

Size Renderer::frameSize() const {
  if (!frame_) return {};
  return {double(frame_->width()), double(frame_->height())};
}

bool Renderer::shot(const std::string& file) {
  drawFrame();
  if (files::write(file, png::write(picture()))) return true;
  logError("the picture " + file + " can't be written");
  return false;
}

Transform Renderer::fromWindow() const {
  int windowWidth = 1, windowHeight = 1;
  if (window()) SDL_GetWindowSize(window(), &windowWidth, &windowHeight);
  const double pixels = frame_ && window() ? double(frame_->width()) / windowWidth : 1;
  const double height = frame_ ? frame_->height() : 0;
  // Applied from right to left: window points become frame pixels with y upwards, then stage
  // points. In a frame 600 high with 2 pixels per point, y = 10 becomes 600 - 20 = 580.
  return toPixels_.inverse() * Transform{pixels, 0, 0, -pixels, 0, height};
}

Point Renderer::toStage(double x, double y) const { return fromWindow()(Point{x, y}); }

Rect Renderer::toWindow(const Rect& area) const { return fromWindow().inverse()(area); }
