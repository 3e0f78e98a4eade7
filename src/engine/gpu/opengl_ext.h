// Vertex arrays of the graphics device: what a mesh's buffers mean, told once instead of at each
// drawing.
#pragma once

namespace gl {

struct VertexArray {
  unsigned buffer_id = 0;  // 0: none
  VertexArray() = default;
  VertexArray(unsigned id) : buffer_id(id) {}
  explicit operator bool() const { return buffer_id != 0; }
};

// Only while a device is open. The others need that.
bool isVAOSupported();
VertexArray createVAO();
void deleteVAO(VertexArray buffer);
// Without one, none is bound.
void bindVAO(VertexArray buffer = {});

}  // namespace gl
