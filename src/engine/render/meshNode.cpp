#include "engine/render/meshNode.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "engine/base/log.h"
#include "engine/gpu/deviceTexture.h"
#include "engine/gpu/glContext.h"
#include "engine/scene/camera.h"
#include "engine/scene/matrix4.h"

namespace {

// What the node's tilt does to its own points. It turns about the anchor, in the parent's space.
Matrix4 ownTilt(const Node& node) {
  const Vec3 turn = node.rotation3D();
  if (turn.x == 0 && turn.y == 0) return {};
  Matrix4 flat(node.toParent());
  flat.m[10] = std::sqrt(std::abs(flat.m[0] * flat.m[5] - flat.m[1] * flat.m[4]));
  const Vec4 pivot = flat({node.anchor().x * node.width(), node.anchor().y * node.height()});
  return flat.inverse() * Matrix4::moved({pivot.x, pivot.y}) * Matrix4::turnedAboutX(turn.x) *
         Matrix4::turnedAboutY(turn.y) * Matrix4::moved({-pivot.x, -pivot.y}) * flat;
}

}  // namespace

MeshNode::~MeshNode() { clean(); }

void MeshNode::updateData(Mesh mesh) {
  clean();
  mesh_ = std::move(mesh);
}

void MeshNode::setBlendFactors(int source, int destination) {
  source_ = source;
  destination_ = destination;
}

void MeshNode::setCovering() { setBlendFactors(GL_ONE, GL_ONE_MINUS_SRC_ALPHA); }

void MeshNode::clean() {
  if (GlContext::isOpen() && arrays_) {
    glDeleteBuffers(GLsizei(buffers_.size()), buffers_.data());
    gl::deleteVAO(arrays_);
  }
  buffers_.clear();
  arrays_ = {};
}

void MeshNode::onExit() {
  if (cleansItself_) clean();
}

void MeshNode::build() {
  arrays_ = gl::createVAO();
  gl::bindVAO(arrays_);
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
  part(Program::Position, mesh_.positions, mesh_.dimensions);
  part(Program::TexCoord, mesh_.texCoords, 2);
  part(Program::Color, mesh_.colors, 4);
  part(Program::Normal, mesh_.normals, mesh_.dimensions);
  part(Program::Tangent, mesh_.tangents, 3);
  part(Program::Binormal, mesh_.binormals, 3);
  part(Program::BlendWeight, mesh_.blendWeights, 4);
  part(Program::BlendIndex, mesh_.blendIndices, 4);
  if (!mesh_.triangles.empty())
    buffer(GL_ELEMENT_ARRAY_BUFFER, mesh_.triangles.data(), mesh_.triangles.size() * 2);
  if (const unsigned error = glGetError()) {
    char text[40];
    std::snprintf(text, sizeof text, "OpenGL error 0x%04x", error);
    logNote(text);
  }
}

void MeshNode::draw(Canvas& canvas) {
  if (!program_ || mesh_.positions.empty()) return;
  canvas.custom(
      [this, tint = canvas.tint()](const float* projection, const float* modelView) {
        drawOnDevice(projection, modelView, tint);
      },
      isDepthTested_);
}

void MeshNode::drawOnDevice(const float* projection, const float* modelView, Color tint) {
  static const Key kColor("u_color");
  const unsigned texture = texture_ ? static_cast<DeviceTexture&>(*texture_).name() : 0;
  Program& program = program_->program();
  if (!program.use()) return;
  Matrix4 view;
  std::copy_n(modelView, 16, view.m.begin());
  float lens[16];
  std::copy_n(projection, 16, lens);
  if (mesh_.dimensions == 3) {
    Matrix4 own = ownTilt(*this);
    if (const Camera* camera = Camera::seeing(cameraMask_)) {
      // Solid things grow in depth as they do to the sides.
      const Transform flat = toWorld();
      own = Matrix4();
      own.m[10] = std::sqrt(std::abs(flat.a * flat.d - flat.b * flat.c));
      view = camera->view() * spaceToWorld(*this);
      std::copy_n(camera->projection().m.begin(), 16, lens);
    }
    view = view * own;
  }
  float tilted[16];
  std::copy_n(view.m.begin(), 16, tilted);
  program.setMatrices(lens, tilted);
  if (int at = program.location(kColor); at >= 0)
    glUniform4f(at, tint.r / 255.f, tint.g / 255.f, tint.b / 255.f, tint.a / 255.f);
  program_->use();
  glBindTexture(GL_TEXTURE_2D, texture);
  if (arrays_)
    gl::bindVAO(arrays_);
  else
    build();
  if (mesh_.colors.empty()) glVertexAttrib4f(Program::Color, 1, 1, 1, 1);
  glEnable(GL_BLEND);
  glBlendFunc(GLenum(source_), GLenum(destination_));
  if (sides_ != Sides::Both) {
    const bool isMirrored = modelView[0] * modelView[5] < modelView[1] * modelView[4];
    glEnable(GL_CULL_FACE);
    glCullFace((sides_ == Sides::Front) != isMirrored ? GL_BACK : GL_FRONT);
  }
  const GLenum kind = mesh_.isStrip ? GL_TRIANGLE_STRIP : GL_TRIANGLES;
  if (mesh_.triangles.empty())
    glDrawArrays(kind, 0, mesh_.vertexCount());
  else
    glDrawElements(kind, GLsizei(mesh_.triangles.size()), GL_UNSIGNED_SHORT, nullptr);
  glDisable(GL_CULL_FACE);
  gl::bindVAO();
}

void MeshNode::copyFrom(const Node& other) {
  Node::copyFrom(other);
  const MeshNode& o = static_cast<const MeshNode&>(other);
  mesh_ = o.mesh_;
  program_ = o.program_;
  texture_ = o.texture_;
  source_ = o.source_;
  destination_ = o.destination_;
  cleansItself_ = o.cleansItself_;
  isDepthTested_ = o.isDepthTested_;
  sides_ = o.sides_;
  cameraMask_ = o.cameraMask_;
}
