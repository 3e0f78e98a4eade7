/*
 * Uploads a mesh at its first draw and records the buffers' layout in a vertex array, which later
 * draws just bind. `draw` builds when `arrays_` is unset, and `clean` unsets it. `device_` tells
 * whether the stored names still belong to this mesh.
 */
#include "engine/gpu/meshBuffers.h"

#include <GLES3/gl3.h>

#include <cstdio>

#include "engine/base/log.h"
#include "engine/gpu/glContext.h"
#include "engine/gpu/program.h"

void MeshBuffers::clean() {
  // Names from a lost device may belong to other objects by now, so they are forgotten without
  // being deleted.
  if (GlContext::isOpen() && arrays_ && device_ == GlContext::lostCount()) {
    glDeleteBuffers(GLsizei(buffers_.size()), buffers_.data());
    gl::deleteVAO(arrays_);
  }
  buffers_.clear();
  arrays_ = {};
}

void MeshBuffers::build(const Mesh& mesh) {
  device_ = GlContext::lostCount();
  arrays_ = gl::createVAO();
  gl::bindVAO(arrays_);
  // Leaves the buffer bound: glVertexAttribPointer refers to the array buffer bound at that
  // moment, and the vertex array remembers the index buffer.
  auto buffer = [this](unsigned kind, const void* data, std::size_t bytes) {
    unsigned name = 0;
    glGenBuffers(1, &name);
    buffers_.push_back(name);
    glBindBuffer(kind, name);
    glBufferData(kind, GLsizeiptr(bytes), data, GL_STATIC_DRAW);
  };
  auto part = [&](Program::Attribute place, const std::vector<float>& values, int size) {
    if (values.empty()) return;
    buffer(GL_ARRAY_BUFFER, values.data(), values.size() * sizeof(float));
    glEnableVertexAttribArray(place);
    glVertexAttribPointer(place, size, GL_FLOAT, GL_FALSE, 0, nullptr);
  };
  part(Program::Position, mesh.positions, mesh.dimensions);
  part(Program::TexCoord, mesh.texCoords, 2);
  part(Program::Color, mesh.colors, 4);
  part(Program::Normal, mesh.normals, mesh.dimensions);
  part(Program::Tangent, mesh.tangents, 3);
  part(Program::Binormal, mesh.binormals, 3);
  part(Program::BlendWeight, mesh.blendWeights, 4);
  part(Program::BlendIndex, mesh.blendIndices, 4);
  if (mesh.triangles)
    buffer(GL_ELEMENT_ARRAY_BUFFER, mesh.triangles->data(), mesh.triangles->size() * 2);
  if (const unsigned error = glGetError()) {
    char text[40];
    std::snprintf(text, sizeof text, "OpenGL error 0x%04x", error);
    logNote(text);
  }
}

void MeshBuffers::draw(const Mesh& mesh) {
  if (device_ != GlContext::lostCount()) clean();
  if (arrays_)
    gl::bindVAO(arrays_);
  else
    build(mesh);
  // An attribute without a list takes this constant, which the vertex array doesn't store. The
  // device's default would be black.
  if (mesh.colors.empty()) glVertexAttrib4f(Program::Color, 1, 1, 1, 1);
  const GLenum kind = mesh.isStrip ? GL_TRIANGLE_STRIP : GL_TRIANGLES;
  if (!mesh.triangles)
    glDrawArrays(kind, 0, mesh.vertexCount());
  else
    glDrawElements(kind, GLsizei(mesh.triangles->size()), GL_UNSIGNED_SHORT, nullptr);
  // Otherwise an index buffer that other code binds later would replace this mesh's in the array.
  gl::bindVAO();
}
