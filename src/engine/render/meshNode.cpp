/*
 * Draws a mesh with a program of the caller's choice in two stages. `draw` gives the canvas a
 * callback holding the tint of that moment, and `drawOnDevice`, called from it with the matrices,
 * sets up program, blending and culling before the buffers draw. The vertex data stays in `mesh_`,
 * so the device's buffers can be dropped and rebuilt from it.
 */
#include "engine/render/meshNode.h"

#include <GLES3/gl3.h>

#include <algorithm>

#include "engine/gpu/deviceTexture.h"
#include "engine/scene/camera.h"

void MeshNode::updateData(Mesh mesh) {
  clean();
  mesh_ = std::move(mesh);
}

void MeshNode::setBlendFactors(int source, int destination) {
  source_ = source;
  destination_ = destination;
}

void MeshNode::setCovering() { setBlendFactors(GL_ONE, GL_ONE_MINUS_SRC_ALPHA); }

void MeshNode::onExit() {
  if (cleansItself_) clean();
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
  float lens[16], view[16];
  std::copy_n(projection, 16, lens);
  std::copy_n(modelView, 16, view);
  if (mesh_.dimensions == 3) Camera::show(*this, cameraMask_, lens, view);
  program.setMatrices(lens, view);
  // Set before `program_->use()`, so that a `u_color` kept in the program's state replaces the
  // node's tint.
  if (int at = program.location(kColor); at >= 0)
    glUniform4f(at, tint.r / 255.f, tint.g / 255.f, tint.b / 255.f, tint.a / 255.f);
  program_->use();
  glBindTexture(GL_TEXTURE_2D, texture);
  glEnable(GL_BLEND);
  glBlendFunc(GLenum(source_), GLenum(destination_));
  if (sides_ != Sides::Both) {
    // A negative determinant means that the node is flipped, which reverses the direction of the
    // corners: with x scaled by -1, -1 * 1 < 0 * 0, and `Front` culls GL_FRONT instead of GL_BACK.
    const bool isMirrored = modelView[0] * modelView[5] < modelView[1] * modelView[4];
    glEnable(GL_CULL_FACE);
    glCullFace((sides_ == Sides::Front) != isMirrored ? GL_BACK : GL_FRONT);
  }
  buffers_.draw(mesh_);
  glDisable(GL_CULL_FACE);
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
