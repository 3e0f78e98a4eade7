// Shows a companion as a lit 3D figure with a shadow. The player can turn her with a finger.
#pragma once

#include <string>
#include <vector>

#include "engine/effects/renderTexture.h"
#include "engine/models/modelNode.h"
#include "engine/scene/matrix4.h"
#include "engine/scene/touch.h"
#include "engine/scene/view.h"

class beauty3dScene : public View {
 public:
  // Creates the scene. A silhouette shows the companion's shape in one colour, for as long as the
  // scene lives.
  void init(bool isSilhouette = false);
  // Sets the model of an outfit stage, 1 to 3. If the file is broken, nothing is shown, and the log
  // has the reason.
  void setModel(const std::string& baseName, int phase);
  // Call before the scene is first drawn.
  void setModelScale(double scale);
  // Plays an animation by its name in the model's table. When an animation that isn't repeated
  // ends, the idle loop starts, and `onFinish` is called.
  void playAnimation(const std::string& ani, bool isRepeat, const Fn<void()>& onFinish = {});
  void setShadowEnabled(bool enabled);
  void setShadowVisible(bool isVisible);
  void setRotationY(double degrees);
  void switchTouch(bool flag) { touchPanel_->setTouchEnabled(flag); }
  // Sets what happens when the player taps the companion. `handle` is called with "up" or "down",
  // the half that was tapped.
  void setClickedHandle(Fn<void(std::string_view type)> handle) { clickedHandle_ = handle; }

  bool isIdle() const { return isIdle_; }
  Size getModelSize() const { return modelSize_; }
  double getModelScale() const { return modelRoot_->scale(); }
  ModelNode* sprite3d() const { return sprite3d_.get(); }
  // Draws the shadow again. Called in each frame while the shadow is on.
  void onShadowUpdate();

  void onEnter() override;
  void onExit() override;

 protected:
  void ctor(const Args& params) override;

 private:
  struct MeshStates {
    Ref<ProgramState> normal, shadow;
  };
  void onSceneTouched(const Touch& touch);
  void captureModelView();
  void showHeadwear(const std::string& baseName, int phase, bool isOldFasion);
  void setupNormalShader(std::size_t mesh);
  void setupSilhouetteShader(ModelMesh& mesh);
  void setupShadowShaders(std::size_t mesh, double rotateY);
  void runShadow();
  void releaseRef() { states_.clear(); }

  double modelHeight_ = 890, modelWidth_ = 0;
  double modelBottomPercent_ = 0.7;  // the share of her height that counts as the lower part
  double modelScale_ = 1;
  Size modelSize_;
  Rect modelRectDown_, modelRectUp_;
  bool isSilhouette_ = false, isIdle_ = true;
  bool isShadowEnabled_ = false, isShadowVisible_ = true, isShadowPlaced_ = false;

  Ref<Node> modelRoot_, glNode_, touchPanel_;
  Ref<ModelNode> sprite3d_;
  std::string modelName_, modelPath_;
  Table modelCfg_;
  std::vector<MeshStates> states_;
  bool hasMatMV_ = false;
  Matrix4 matMV_;
  Ref<RenderTexture> renderTexture_;
  TimerId shadowTimer_ = 0;
  Vec3 oldRotation_;
  bool isMoved_ = false;
  Fn<void(std::string_view)> clickedHandle_;
};

// Returns the path of the picture that tells where a surface shines. It is stored beside the
// picture with the surface's colours.
std::string getSpecularTex(std::string path);
