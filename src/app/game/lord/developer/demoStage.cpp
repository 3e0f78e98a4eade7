/*
 * Keeps one node per slot on the running scene. putOnScene() removes the slot's former node, adds
 * the new one and remembers it weakly, so that the scene is what keeps it alive; the cameras and
 * the drag pad go through it, and clearScene() empties the slots. Both kinds of camera share
 * g_curCamera, so adding one removes the other.
 */
#include "app/game/lord/developer/demoStage.h"

#include <GLES3/gl3.h>

#include <memory>

#include "engine/pictures/sprite.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"

Weak<Node> g_Node, g_meshNode, g_curMeshNode, g_curCamera, g_cotrollerUI;
const BlendFactors kCovering{GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA};

static void clear(Weak<Node>& place) {
  // The node may already be gone with its scene; lock() then gives null and just the slot is
  // reset.
  if (Ref<Node> former = place.lock()) former->removeFromParent();
  place = {};
}

void putOnScene(Weak<Node>& place, const Ref<Node>& node, int z) {
  clear(place);
  Stage::get().scene()->addChild(node, z);
  place = Weak<Node>(node.get());
}

void clearScene() {
  for (Weak<Node>* place : {&g_Node, &g_meshNode, &g_curMeshNode, &g_curCamera, &g_cotrollerUI})
    clear(*place);
}

static Camera& putCamera(const char* name, unsigned flag, Vec3 pos) {
  constexpr double kFieldOfView = 60, kNear = 0.1, kFar = 10000;
  const Display& display = Stage::get().display();
  Ref<Camera> camera =
      make<Camera>(kFieldOfView, display.width / display.fullHeight(), kNear, kFar);
  camera->setName(name);
  camera->setFlag(flag);
  camera->setPosition(pos.x, pos.y);
  camera->setDepth(pos.z);
  putOnScene(g_curCamera, camera, kAboveAllScreens);
  // Stays valid after the local Ref ends, because the scene holds the camera until the slot is
  // cleared.
  return *camera;
}

Camera& addPCamera(Vec3 pos, Vec3 lookAt) {
  constexpr unsigned kFirstOwnFlag = 2;
  Camera& camera = putCamera("pCamera", kFirstOwnFlag, pos);
  // Comes after putCamera() has set the position, from which the direction is worked out.
  camera.lookAt(lookAt);
  return camera;
}

Camera& addCamera(Vec3 pos) { return putCamera("MainCamera", Camera::kDefaultFlag, pos); }

void createCotrollerUI(Node& node) {
  constexpr double kDegreesPerPoint = 0.3;
  const Display& display = Stage::get().display();
  Ref<Image> pad = make<Image>("zym_common_touming.png");
  pad->setName("CotrollerUI");
  pad->setSize({display.width, display.fullHeight()});
  pad->setPosition(display.width / 2, display.height / 2);
  // Holds the node weakly, since the pad can outlast it.
  pad->onTouch([turned = Weak<Node>(&node)](const Touch& touch) {
    if (touch.phase != TouchPhase::Moved || !turned) return;
    const Point way = touch.at - touch.previous;
    Vec3 angles = turned->rotation3D();
    // A drag of 100 points turns the node by 30 degrees, about the x axis if vertical and the y
    // axis if horizontal.
    angles.x += way.y * kDegreesPerPoint;
    angles.y += way.x * kDegreesPerPoint;
    turned->setRotation3D(angles);
  });
  putOnScene(g_cotrollerUI, pad, kAboveAllScreens);
}

Ref<MeshNode> VornDCreateMeshNode_3D(Mesh mesh, Size size, const MeshShader& shader,
                                     const std::vector<ProgramParam>& param, Ref<MeshNode> node,
                                     BlendFactors blend) {
  mesh.dimensions = 3;
  Ref<MeshNode> solid =
      VornDCreateMeshNode(std::move(mesh), size, shader, param, std::move(node), blend);
  if (solid) solid->setDepthTested(true);
  return solid;
}
