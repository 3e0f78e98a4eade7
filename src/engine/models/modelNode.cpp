/*
 * Draws a model with OpenGL ES, mesh by mesh. `draw` only hands the canvas a callback with the
 * current tint; the callback runs `drawOnDevice`, which renews the palettes if the frame has
 * changed, sets the state that all meshes share and calls `drawMesh` for those that are visible
 * and have a program. What can differ between nodes of one model is kept in each node's
 * `ModelMesh` objects, while the parts and their buffers belong to the model.
 */
#include "engine/models/modelNode.h"

#include <GLES3/gl3.h>

#include <algorithm>

#include "engine/gpu/deviceTexture.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/scene/camera.h"

const Ref<Texture>& ModelMesh::texture() {
  if (!texture_ && !isRead_ && !picture().empty())
    texture_ = SpriteFrames::get().texture(picture());
  // Set even when no picture was found, so that a missing file isn't looked for at each draw.
  isRead_ = true;
  return texture_;
}

void ModelMesh::setDepth(bool isTested, bool isWritten) {
  isTested_ = isTested;
  isWritten_ = isWritten;
}

ModelNode::ModelNode(Ref<Model> model) : model_(std::move(model)) {
  for (const auto& part : model_->parts()) meshes_.push_back(make<ModelMesh>(*part));
  drawn_ = meshes_;
}

Ref<ModelNode> ModelNode::fromFile(std::string_view file) {
  Ref<Model> model = Model::load(file);
  return model ? make<ModelNode>(model) : nullptr;
}

void ModelNode::sortMeshes() {
  // Starting from the model's order again, the stable sort keeps meshes of equal order as the file
  // has them, whatever earlier sorts did.
  drawn_ = meshes_;
  std::stable_sort(drawn_.begin(), drawn_.end(),
                   [](const auto& a, const auto& b) { return a->order() < b->order(); });
}

Action ModelNode::frames(double first, double last) {
  // At 30 frames per second, frames 0 to 60 take 2 seconds.
  return tween((last - first) / Model::kFramesPerSecond, first, last,
               [this](double frame) { setFrame(frame); });
}

void ModelNode::draw(Canvas& canvas) {
  const bool hasDepth = std::any_of(drawn_.begin(), drawn_.end(), [](const auto& mesh) {
    return mesh->isTested_ || mesh->isWritten_;
  });
  canvas.custom(
      [this, tint = canvas.tint()](const float* projection, const float* modelView) {
        drawOnDevice(projection, modelView, tint);
      },
      hasDepth);
}

void ModelNode::drawOnDevice(const float* projection, const float* modelView, Color tint) {
  // `posed_` starts at -1, so frame 0 is posed at the first draw, too.
  if (posed_ != frame_) model_->pose(frame_, palettes_);
  posed_ = frame_;
  float lens[16], view[16];
  std::copy_n(projection, 16, lens);
  std::copy_n(modelView, 16, view);
  Camera::show(*this, Camera::kDefaultFlag, lens, view);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  // A negative determinant of the x and y axes means the figure is mirrored. That reverses the
  // winding of its triangles, so the other side has to be culled.
  const bool isMirrored = modelView[0] * modelView[5] < modelView[1] * modelView[4];
  glCullFace(isMirrored ? GL_FRONT : GL_BACK);
  for (const Ref<ModelMesh>& mesh : drawn_)
    if (mesh->isVisible() && mesh->program()) drawMesh(*mesh, lens, view, tint);
  glDisable(GL_CULL_FACE);
  // Clearing the depth buffer obeys this mask, so it mustn't stay off after the last mesh.
  glDepthMask(GL_TRUE);
}

void ModelNode::drawMesh(ModelMesh& mesh, const float* lens, const float* view, Color tint) {
  static const Key kColor("u_color"), kPalette("u_matrixPalette");
  const Ref<Texture>& picture = mesh.texture();
  const unsigned texture = picture ? static_cast<DeviceTexture&>(*picture).name() : 0;
  Program& program = mesh.program_->program();
  if (!program.use()) return;
  program.setMatrices(lens, view);
  if (int at = program.location(kColor); at >= 0)
    glUniform4f(at, tint.r / 255.f, tint.g / 255.f, tint.b / 255.f, tint.a / 255.f);
  mesh.program_->use();
  const Model::Palette& palette = palettes_[std::size_t(mesh.part_.skin)];
  // The location is negative if the program doesn't use the uniform. A joint takes three vectors
  // of four, so 60 joints make 180.
  if (int at = program.location(kPalette); at >= 0)
    glUniform4fv(at, GLsizei(palette.size() / 4), palette.data());
  glBindTexture(GL_TEXTURE_2D, texture);
  if (mesh.isTested_)
    glEnable(GL_DEPTH_TEST);
  else
    glDisable(GL_DEPTH_TEST);
  glDepthMask(mesh.isWritten_);
  if (mesh.part_.hasTwoSides || isTwoSided_)
    glDisable(GL_CULL_FACE);
  else
    glEnable(GL_CULL_FACE);
  mesh.part_.buffers.draw(mesh.part_.mesh);
}
