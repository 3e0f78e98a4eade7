// What the demos put onto the running scene, above everything else. Each variable holds one object,
// which is removed when a new one takes its place.
#pragma once

#include "app/common/effects/customMesh.h"
#include "engine/scene/camera.h"
#include "engine/scene/matrix4.h"

extern Weak<Node> g_Node;         // the push-box board
extern Weak<Node> g_meshNode;     // the colour solid
extern Weak<Node> g_curMeshNode;  // the lit solid
extern Weak<Node> g_curCamera, g_cotrollerUI;

inline constexpr int kAboveAllScreens = 1000000, kAboveScreens = 1000;
void putOnScene(Weak<Node>& place, const Ref<Node>& node, int z);
void clearScene();

// Adds a camera that looks at `lookAt`. Meshes that don't ask for a camera of their own are
// unaffected.
Camera& addPCamera(Vec3 pos, Vec3 lookAt);
// Adds a camera that looks straight at the screen's plane, for all meshes.
Camera& addCamera(Vec3 pos);
// Lets drags anywhere on the screen turn the node.
void createCotrollerUI(Node& node);

// Returns a mesh with three coordinates per point, whose nearer parts hide those behind them; null
// if the shader program is missing.
Ref<MeshNode> VornDCreateMeshNode_3D(Mesh mesh, Size size, const MeshShader& shader,
                                     const std::vector<ProgramParam>& param,
                                     Ref<MeshNode> node = nullptr, BlendFactors blend = {});
// Blends over the background by opacity.
extern const BlendFactors kCovering;
