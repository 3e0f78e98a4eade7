// Draws a frame and waits until the device has all of it: it may put off or drop what nobody sees.
#pragma once

#include <GLES3/gl3.h>

#include "engine/render/renderer.h"

inline void drawWholeFrame() {
  Renderer::get()->drawFrame();
  glFinish();
}
