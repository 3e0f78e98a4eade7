// Vertex arrays of the graphics device. They describe the contents of a mesh's buffers once,
// instead of each time it is drawn.
#pragma once

namespace gl {

struct VertexArray {
  unsigned buffer_id = 0;  // 0: none
  VertexArray() = default;
  VertexArray(unsigned id) : buffer_id(id) {}
  explicit operator bool() const { return buffer_id != 0; }
};

// Whether a device is open, which the other functions require.
bool isVAOSupported();
VertexArray createVAO();
void deleteVAO(VertexArray buffer);
// Without an argument, no array is bound.
void bindVAO(VertexArray buffer = {});

}  // namespace gl
