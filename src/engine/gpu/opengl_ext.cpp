/*
 * Wraps the device's vertex array calls in handles passed by value; the default handle's name 0 is
 * what unbinds.
 */
#include "engine/gpu/opengl_ext.h"

#include <GLES3/gl3.h>

#include "engine/gpu/glContext.h"

namespace gl {

bool isVAOSupported() { return GlContext::isOpen(); }

VertexArray createVAO() {
  VertexArray array;
  glGenVertexArrays(1, &array.buffer_id);
  return array;
}

void deleteVAO(VertexArray buffer) { glDeleteVertexArrays(1, &buffer.buffer_id); }

void bindVAO(VertexArray buffer) { glBindVertexArray(buffer.buffer_id); }

}  // namespace gl
