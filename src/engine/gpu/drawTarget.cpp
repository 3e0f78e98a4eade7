/*
 * Draws into a texture by attaching it to a frame buffer of its own. `use` directs later drawing
 * to it, and `clear`, `setShapes` and `pixels` bind the frame buffer themselves and leave it
 * bound. The target belongs to the device it was made on, so once `isLost` is true it has to be
 * replaced by a new one.
 */
#include "engine/gpu/drawTarget.h"

#include <GLES3/gl3.h>

#include <algorithm>

#include "engine/base/log.h"
#include "engine/gpu/glContext.h"

DrawTarget::DrawTarget(int width, int height)
    : texture_(make<DeviceTexture>(width, height)), device_(GlContext::lostCount()) {
  glGenFramebuffers(1, &frameBuffer_);
  // This creates the texture on the device, so that there is storage to attach.
  const unsigned name = texture_->name();
  glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer_);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, name, 0);
  if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
    logError("the device can't draw on a picture of " + std::to_string(width) + " x " +
             std::to_string(height));
}

DrawTarget::~DrawTarget() {
  // The names went with the old device and could now belong to other objects.
  if (isLost()) return;
  glDeleteFramebuffers(1, &frameBuffer_);
  if (shapes_) glDeleteRenderbuffers(1, &shapes_);
}

bool DrawTarget::isLost() const { return device_ != GlContext::lostCount(); }

void DrawTarget::use() {
  glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer_);
  glViewport(0, 0, width(), height());
}

void DrawTarget::clear(Color color) {
  use();
  // A clear is limited by the scissor rectangle, so the test has to be off to reach the whole
  // picture.
  glDisable(GL_SCISSOR_TEST);
  // The picture is premultiplied: white with alpha 128 is stored as about 0.5 in all four
  // channels.
  const float a = color.a / 255.f;
  glClearColor(color.r / 255.f * a, color.g / 255.f * a, color.b / 255.f * a, a);
  glClear(GL_COLOR_BUFFER_BIT);
}

void DrawTarget::setShapes(bool hasShapes) {
  glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer_);
  // The buffer is made on first need. Removing it only detaches it, so the next request reuses it.
  if (!shapes_) {
    if (!hasShapes) return;
    glGenRenderbuffers(1, &shapes_);
    glBindRenderbuffer(GL_RENDERBUFFER, shapes_);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width(), height());
  }
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER,
                            hasShapes ? shapes_ : 0);
  if (!hasShapes) return;
  glDisable(GL_SCISSOR_TEST);
  // Clearing also obeys the write masks, so earlier drawing that turned them off would leave old
  // values behind.
  glDepthMask(GL_TRUE);
  glStencilMask(0xff);
  glClear(GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

std::vector<std::uint8_t> DrawTarget::pixels() {
  use();
  const std::size_t row = std::size_t(width()) * 4;
  std::vector<std::uint8_t> pixels(row * height());
  glReadPixels(0, 0, width(), height(), GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  // The device's first row is the lowest.
  auto top = pixels.begin(), bottom = pixels.end() - long(row);
  // Swaps the outermost rows and moves inwards. With three rows, 0 and 2 are swapped and the
  // middle one stays.
  for (; top < bottom; top += long(row), bottom -= long(row))
    std::swap_ranges(top, top + long(row), bottom);
  return pixels;
}
