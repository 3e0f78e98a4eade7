/*
 * Shows a companion's model, turns it by dragging, reports taps and draws its shadow. `init` makes
 * the nodes that the rest relies on, so it comes before `setModelScale` and `setModel`. The first
 * draw lets `captureModelView` compute the matrix for the shadow. From then on, `onShadowUpdate`
 * gives the meshes their shadow programs, draws the scene into a texture and puts the normal
 * programs back. `states_` keeps both programs of a mesh, so they aren't built again in each
 * frame.
 */
#include "app/game/items/companions/beauty3dScene.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

#include "app/common/effects/materialProgram.h"
#include "app/common/rules/gameDefines.h"
#include "app/facade/native/userSDKDevice.h"
#include "app/state/companions/beautyltCtrl.h"
#include "engine/scene/stage.h"

VIEW_CLASS(beauty3dScene);

namespace {

constexpr char kShaders[] = "app.common.shader.shaderTest";
constexpr double kModelUnit = 5;  // points on the screen for one unit of the model's file
constexpr Size kTouchArea{640, 1366};
constexpr double kPointsOfDrag = 320, kDegreesOfDrag = 270, kLeastTurn = 1;

// Calls a function whenever the node is drawn.
class CaptureNode : public Node {
 public:
  explicit CaptureNode(Fn<void()> onDraw) : onDraw_(std::move(onDraw)) {}
  // Paints nothing. The draw just marks a moment when the scene is in place.
  void draw(Canvas&) override { onDraw_(); }

 private:
  Fn<void()> onDraw_;
};

// Whether a companion keeps her first outfit, and only her jewels change: some languages and the
// version for Vietnam don't have the new outfits.
bool isOldFasion() {
  constexpr std::string_view kLanguages[] = {"tr", "ar", "de", "ru"};
  return std::ranges::find(kLanguages, GameLanguageCopy) != std::end(kLanguages) ||
         userSDKManager::isVietnamVersion();
}

bool contains(const std::string& text, std::string_view part) {
  return text.find(part) != text.npos;
}
bool holds(const Rect& area, Point p) {
  return p.x >= area.x && p.x <= area.x + area.width && p.y >= area.y &&
         p.y <= area.y + area.height;
}

}  // namespace

std::string getSpecularTex(std::string path) {
  // Looks for a "d", any one character and "png", so "body_d.png" becomes "body_s.png". The new
  // text also has five characters, so the length and the loop's index stay right.
  for (std::size_t at = 0; at + 5 <= path.size(); ++at)
    if (path[at] == 'd' && path.compare(at + 2, 3, "png") == 0) path.replace(at, 5, "s.png");
  return path;
}

// `setModelScale` multiplies this width, so it has to be set first. A display 640 wide gives 448.
void beauty3dScene::ctor(const Args&) { modelWidth_ = 0.7 * Stage::get().display().width; }

void beauty3dScene::init(bool isSilhouette) {
  isSilhouette_ = isSilhouette;
  modelRoot_ = make<Node>("modelRoot");
  node().addChild(modelRoot_);
  glNode_ = make<CaptureNode>([this] { captureModelView(); });
  modelRoot_->addChild(glNode_);
  touchPanel_ = make<Node>("touchPanel");
  touchPanel_->setSize(kTouchArea);
  touchPanel_->setAnchor(0.5, 0);
  touchPanel_->onTouch([this](const Touch& touch) { onSceneTouched(touch); });
  node().addChild(touchPanel_);
}

void beauty3dScene::setModelScale(double scale) {
  modelScale_ = scale;
  // The node's scale includes `kModelUnit`, so `getModelScale` returns 5 after a call with 1.
  modelRoot_->setScale(kModelUnit * scale);
  modelSize_ = {modelWidth_ * scale, modelHeight_ * scale};
  const double left = (Stage::get().display().width - modelSize_.width) / 2;
  // At scale 1 on a display 640 wide, the model counts as 448 by 890 and starts at 96. The lower
  // part reaches up to 0.7 * 890 = 623, and the upper part has the other 267.
  const double waist = modelBottomPercent_ * modelSize_.height;
  modelRectDown_ = {left, 0, modelSize_.width, waist};
  modelRectUp_ = {left, waist, modelSize_.width, modelSize_.height - waist};
}

// ---- touches

void beauty3dScene::onSceneTouched(const Touch& touch) {
  if (!sprite3d_) return;
  if (touch.phase == TouchPhase::Began) {
    // Moves are measured from the start of the touch, so the angle at the start is kept and the
    // turns don't add up.
    oldRotation_ = sprite3d_->rotation3D();
    isMoved_ = false;
    return;
  }
  if (touch.phase == TouchPhase::Moved) {
    const double way = touch.at.x - touch.begin.x;
    // Once set, this stays set until the touch ends, so a finger that comes back to its start
    // doesn't count as a tap.
    isMoved_ = isMoved_ || std::hypot(way, touch.at.y - touch.begin.y) > TOUCH_MOVED_ERROR_VALUE;
    // A drag of 32 points turns the model by 27 degrees. Turns of up to one degree, about 1.2
    // points, are ignored, so a tap hardly moves it.
    const double angle = way / kPointsOfDrag * kDegreesOfDrag;
    if (std::abs(angle) > kLeastTurn)
      sprite3d_->setRotation3D({oldRotation_.x, oldRotation_.y + angle, oldRotation_.z});
    return;
  }
  oldRotation_ = sprite3d_->rotation3D();
  // A touch that ends in another way, such as by being cancelled, is no tap.
  const bool isTap = touch.phase == TouchPhase::Ended && !isMoved_;
  isMoved_ = false;
  if (!isTap) return;
  const Point at = touchPanel_->toNode(touch.at);
  // Both areas include their edges, so a tap exactly at the waist counts as "down".
  if (holds(modelRectDown_, at))
    clickedHandle_("down");
  else if (holds(modelRectUp_, at))
    clickedHandle_("up");
}

void beauty3dScene::setRotationY(double degrees) {
  if (!sprite3d_) return;
  const Vec3 turn = sprite3d_->rotation3D();
  sprite3d_->setRotation3D({turn.x, degrees, turn.z});
}

// ---- the model

void beauty3dScene::setModel(const std::string& baseName, int phase) {
  if (sprite3d_) {
    // The kept programs belong to the old model's meshes. `setupNormalShader` reuses what it
    // finds, so without this the new meshes would get the old pictures.
    releaseRef();
    sprite3d_->removeFromParent();
    sprite3d_ = nullptr;
  }
  const bool isOld = isOldFasion();
  char name[80];
  // For the base name "abc" and phase 2, the model is "abc_002" in "sprite3d/abc/abc_002.glb".
  // With the old outfits it is "abc_001" in any phase. The buffer cuts off names of more than 79
  // characters.
  std::snprintf(name, sizeof name, "%s_%03d", baseName.c_str(), isOld ? 1 : phase);
  modelName_ = name;
  modelCfg_ = beautyltCtrl::getModelCfg(modelName_);
  modelPath_ = "sprite3d/" + baseName + "/" + modelName_ + ".glb";
  isIdle_ = true;
  sprite3d_ = ModelNode::fromFile(modelPath_);
  // `sprite3d_` stays null if the file can't be loaded, so the methods for touches, turning,
  // animation and shadow check it first.
  if (!sprite3d_) return;
  modelRoot_->addChild(sprite3d_);
  states_.resize(sprite3d_->meshes().size());
  for (std::size_t i = 0; i < states_.size(); ++i) {
    ModelMesh& mesh = *sprite3d_->meshes()[i];
    if (isSilhouette_)
      setupSilhouetteShader(mesh);
    else
      setupNormalShader(i);
    if (contains(mesh.name(), "cloth")) mesh.setOrder(10);
  }
  if (isOld || phase == 1) showHeadwear(baseName, phase, isOld);
  // Comes last, when the meshes have their orders.
  sprite3d_->sortMeshes();
}

// Sets which jewels are seen. For the two names in `wearsOne`, it is the piece with the phase's
// number. For others they add up: phase 1 shows neither of the first two, phase 2 the first, phase
// 3 both, and piece 3 is left alone. With the new outfits, the pieces handled here are hidden.
void beauty3dScene::showHeadwear(const std::string& baseName, int phase, bool isOldFasion) {
  const bool wearsOne = baseName == "eluosiwangfei" || baseName == "yidaliwangfei";
  for (const Ref<ModelMesh>& mesh : sprite3d_->meshes())
    for (int n = 1; n <= 3; ++n) {
      if (!contains(mesh->name(), "headwear_00" + std::to_string(n))) continue;
      if (wearsOne)
        mesh->setVisible(isOldFasion && phase == n);
      else if (n < 3)
        mesh->setVisible(isOldFasion && phase > n);
      // A mesh is matched to one number at most.
      break;
    }
}

void beauty3dScene::setupNormalShader(std::size_t index) {
  ModelMesh& mesh = *sprite3d_->meshes()[index];
  // Set again at each call, because `setupShadowShaders` turns depth off for the same mesh.
  mesh.setDepth(true, true);
  Ref<ProgramState>& state = states_[index].normal;
  if (!state) {
    const std::string& picture = mesh.picture();
    Material material{.shaderPath = kShaders,
                      .shaderName = "simpleLightSkinnedMesh",
                      .params = {{.name = "u_AmbientLightColor", .value = {0.8, 0.8, 0.8}},
                                 {.name = "u_DirLightDirection", .value = {-1, -1, -1}},
                                 {.name = "u_DirLightColor", .value = {0.6, 0.6, 0.6}}}};
    // Skin and similar surfaces, told by the picture's name, also get a shine, which needs the
    // eye's position and a second picture.
    if (contains(picture, "body") || contains(picture, "head_")) {
      material.shaderName = "simpleLightSpecularSkinnedMesh";
      // This relies on the ambient light being the first parameter in the list above.
      material.params[0].value = {0.78, 0.78, 0.78};
      material.params.push_back({.name = "u_eyePos", .value = {0, 0, 1000}});
      material.params.push_back({.name = "u_specularTex", .file = getSpecularTex(picture)});
    }
    state = VornDCreateGLProgramStateByMaterial(material);
  }
  mesh.setProgram(state);
}

void beauty3dScene::setupSilhouetteShader(ModelMesh& mesh) {
  // The shader takes colour parts from 0 to 1, hence the division: 111 / 255 is about 0.44.
  mesh.setProgram(VornDCreateGLProgramStateByMaterial(
      {.shaderPath = kShaders,
       .shaderName = "silhouetteSkinnedMesh",
       .params = {
           {.name = "u_silhouetteColor", .value = {111 / 255.0, 83 / 255.0, 99 / 255.0, 1}}}}));
}

void beauty3dScene::playAnimation(const std::string& ani, bool isRepeat,
                                  const Fn<void()>& onFinish) {
  const Table frames = modelCfg_[ani].table();
  // An unknown name changes nothing: the present animation goes on, and `onFinish` isn't called.
  if (frames.isEmpty() || !sprite3d_) return;
  // Any repeated animation counts as idle, not just the idle loop.
  isIdle_ = isRepeat;
  sprite3d_->stopActions();
  if (!sprite3d_->hasAnimation()) return;
  // The table counts from 1, so the first frame is at 1.
  const double first = frames[1].num();
  sprite3d_->setFrame(first);
  const Action play = sprite3d_->frames(first, frames[2].num());
  if (isRepeat) {
    sprite3d_->run(repeatForever(play));
    return;
  }
  // The idle loop starts before `onFinish`, so an animation that `onFinish` starts replaces the
  // loop and not the other way round. If another animation starts before the end, `stopActions`
  // drops this sequence and its `onFinish`.
  sprite3d_->run(sequence({play, own([this, onFinish] {
                             playAnimation("daiji", true);
                             onFinish();
                           })}));
}

// ---- the shadow

// Computes, once, the matrix that shows the model as seen from a point in front of the screen.
void beauty3dScene::captureModelView() {
  // The matrix isn't computed again, so a later change of scale or place doesn't reach the shadow.
  if (hasMatMV_) return;
  hasMatMV_ = true;
  const double height = Stage::get().display().height;
  // From this distance, half the display's height fills an angle of 22.5 degrees. For a height of
  // 1000 it is 500 / 0.414, about 1207.
  const Vec3 eye{0, height / 2, height / 2 / std::tan(M_PI / 8)};
  const Transform place = modelRoot_->toWorld();
  const double x = eye.x - place.tx, y = eye.y - place.ty, z = eye.z;
  const double length = std::hypot(x, y, z);
  // The direction from the model to the eye, with length 1.
  const Vec3 back{x / length, y / length, z / length};
  const Vec3 right{back.z, 0, -back.x};  // perpendicular to `back` and to the vertical
  // The cross product of `back` and `right`, without the terms that hold `right.y`, which is 0.
  const Vec3 up{back.y * right.z, back.z * right.x - back.x * right.z, -back.y * right.x};
  Matrix4 lookAt;
  const Vec3 axes[] = {right, up, back};
  for (std::size_t row = 0; row < 3; ++row) {
    // The matrix is stored by columns, so an axis that forms a row goes four places apart: row 1
    // takes 1, 5 and 9.
    lookAt.m[row] = axes[row].x;
    lookAt.m[4 + row] = axes[row].y;
    lookAt.m[8 + row] = axes[row].z;
  }
  Matrix4 own(place);
  // A flat transform has no scale for depth, so this uses the mean of its two others: with both at
  // 5, the root of 25 is 5.
  own.m[10] = std::sqrt(std::abs(place.a * place.d - place.b * place.c));
  matMV_ = lookAt * own;
}

void beauty3dScene::setShadowEnabled(bool enabled) {
  if (isShadowEnabled_ == enabled) return;
  isShadowEnabled_ = enabled;
  if (!enabled) {
    renderTexture_->removeFromParent();
    renderTexture_ = nullptr;
    // Setting the id to 0 lets `runShadow` start a new timer later.
    node().cancel(std::exchange(shadowTimer_, 0));
    return;
  }
  const Display& display = Stage::get().display();
  renderTexture_ = make<RenderTexture>(display.width, display.height);
  renderTexture_->setAnchor(0, 0);
  renderTexture_->sprite().setColor({0, 0, 0});
  renderTexture_->sprite().setOpacity(128);
  renderTexture_->setVisible(isShadowVisible_);
  // The order -1 puts the shadow behind the model.
  node().addChild(renderTexture_, -1);
  // The next `onShadowUpdate` has to place the new texture.
  isShadowPlaced_ = false;
  runShadow();
}

void beauty3dScene::runShadow() {
  // The check keeps a second timer from starting when both `setShadowEnabled` and `onEnter` call
  // this.
  if (!shadowTimer_) shadowTimer_ = node().every(0, [this](double) { onShadowUpdate(); });
}

void beauty3dScene::setShadowVisible(bool isVisible) {
  isShadowVisible_ = isVisible;
  if (renderTexture_) renderTexture_->setVisible(isVisible);
}

void beauty3dScene::setupShadowShaders(std::size_t index, double rotateY) {
  ModelMesh& mesh = *sprite3d_->meshes()[index];
  // The shadow is one flat shape, so its meshes needn't hide each other by depth.
  // `setupNormalShader` turns depth on again.
  mesh.setDepth(false, false);
  Ref<ProgramState>& state = states_[index].shadow;
  if (!state) {
    state = VornDCreateGLProgramStateByMaterial(
        {.shaderPath = kShaders, .shaderName = "simpleShadowSkinnedMesh"});
    // If the program can't be made, the mesh keeps its present one.
    if (!state) return;
    float byColumns[16];
    std::copy_n(matMV_.m.begin(), 16, byColumns);
    // The matrix doesn't change, so it is set once, when the program is made. The turn below
    // changes and is set at each call.
    state->setMat4("u_matMV", byColumns);
  }
  state->setVec2("u_rotate", std::cos(rotateY), std::sin(rotateY));
  mesh.setProgram(state);
}

void beauty3dScene::onShadowUpdate() {
  if (!hasMatMV_) return;
  // The node has done its work once the matrix exists, so it is removed.
  if (glNode_) glNode_->removeFromParent();
  glNode_ = nullptr;
  if (!isShadowVisible_ || !isShadowEnabled_ || !sprite3d_) return;
  if (!isShadowPlaced_) {
    const Point place = node().toWorld(Point{});
    // Moves the texture's corner to the corner of the screen: if the scene's origin is at (320,
    // 100), the texture goes to (-320, -100).
    renderTexture_->setPosition(-place.x, -place.y);
    isShadowPlaced_ = true;
  }
  renderTexture_->clear();
  // The texture is a child of the node that is drawn into it, so it must be hidden or it would be
  // drawn into itself.
  renderTexture_->setVisible(false);
  // `releaseRef` may have emptied the list, for example in `onExit`. New entries are empty, and
  // their programs are made on first use.
  states_.resize(sprite3d_->meshes().size());
  const double turn = sprite3d_->rotation3D().y * M_PI / 180;
  for (std::size_t i = 0; i < states_.size(); ++i) setupShadowShaders(i, turn);
  renderTexture_->draw(node());
  renderTexture_->setVisible(true);
  // Must follow the drawing, or the model itself would appear on the screen with the shadow's
  // programs.
  for (std::size_t i = 0; i < states_.size(); ++i) setupNormalShader(i);
}

void beauty3dScene::onEnter() {
  // `onExit` stops the timer but leaves the shadow enabled, so it is started again here.
  if (isShadowEnabled_) runShadow();
}

void beauty3dScene::onExit() {
  node().cancel(std::exchange(shadowTimer_, 0));
  // The programs are dropped while the scene is off the stage.
  releaseRef();
}
