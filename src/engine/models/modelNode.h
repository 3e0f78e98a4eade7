// Shows a figure, each of its meshes through a program of its own.
#pragma once

#include <string>
#include <vector>

#include "engine/gpu/program.h"
#include "engine/models/model.h"
#include "engine/scene/action.h"
#include "engine/scene/node.h"

// One mesh of a shown figure.
class ModelMesh : public Object {
 public:
  explicit ModelMesh(Model::Part& part) : part_(part), texture_(part.texture) {}
  const std::string& name() const { return part_.name; }
  // The file of the mesh's picture; "" when it has none.
  const std::string& picture() const { return part_.picture; }
  // The mesh's picture, which is read when it is first asked for or drawn.
  const Ref<Texture>& texture();
  void setTexture(Ref<Texture> texture) { texture_ = std::move(texture); }
  // A mesh without a program isn't drawn.
  void setProgram(Ref<ProgramState> program) { program_ = std::move(program); }
  const Ref<ProgramState>& program() const { return program_; }
  bool isVisible() const { return isVisible_; }
  void setVisible(bool isVisible) { isVisible_ = isVisible; }
  // Whether nearer meshes hide this one, and whether this one hides what is behind it.
  void setDepth(bool isTested, bool isWritten);
  // Meshes of a higher order are drawn later, from the next `sortMeshes` on.
  void setOrder(int order) { order_ = order; }
  int order() const { return order_; }

 private:
  friend class ModelNode;
  Model::Part& part_;
  Ref<Texture> texture_;
  Ref<ProgramState> program_;
  int order_ = 0;
  bool isVisible_ = true, isTested_ = true, isWritten_ = true, isRead_ = false;
};

class ModelNode : public Node {
 public:
  explicit ModelNode(Ref<Model> model);
  // Returns null and logs the reason when the file can't be read.
  static Ref<ModelNode> fromFile(std::string_view file);
  const char* kind() const override { return "ModelNode"; }

  // In the model's order.
  const std::vector<Ref<ModelMesh>>& meshes() const { return meshes_; }
  void sortMeshes();
  // Draws the back of surfaces, too, for all meshes.
  void setTwoSided(bool isTwoSided) { isTwoSided_ = isTwoSided; }

  bool hasAnimation() const { return model_->frames() > 0; }
  double frame() const { return frame_; }
  void setFrame(double frame) { frame_ = frame; }
  // Plays the animation's frames from `first` to `last` at their normal speed.
  Action frames(double first, double last);

  void draw(Canvas& canvas) override;

 protected:
  Ref<Node> blank() const override { return make<ModelNode>(model_); }

 private:
  void drawOnDevice(const float* projection, const float* modelView, Color tint);
  void drawMesh(ModelMesh& mesh, const float* lens, const float* view, Color tint);

  Ref<Model> model_;
  std::vector<Ref<ModelMesh>> meshes_, drawn_;
  std::vector<Model::Palette> palettes_;  // the pose at the frame `posed_`
  double frame_ = 0, posed_ = -1;
  bool isTwoSided_ = false;
};
