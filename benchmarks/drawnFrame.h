// Draws a frame and waits until the device has finished it. Otherwise the device could put off or
// drop work that nobody sees.
#pragma once

#include <GLES3/gl3.h>

#include "engine/render/renderer.h"

inline void drawWholeFrame() {
  Renderer::get()->drawFrame();
  glFinish();
}
