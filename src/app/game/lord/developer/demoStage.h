// What the demos put onto the running scene, above everything else. Each place holds one object: a
// new one takes the place of the former.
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

// Looks at that point. The meshes that ask for no camera of their own stay as they are.
Camera& addPCamera(Vec3 pos, Vec3 lookAt);
// Looks straight at the screen's plane, for all meshes.
Camera& addCamera(Vec3 pos);
// Drags anywhere on the screen turn the node.
void createCotrollerUI(Node& node);

// A solid of points with three coordinates, whose nearer parts hide those behind them. Null without
// a program.
Ref<MeshNode> VornDCreateMeshNode_3D(Mesh mesh, Size size, const MeshShader& shader,
                                     const std::vector<ProgramParam>& param,
                                     Ref<MeshNode> node = nullptr, BlendFactors blend = {});
// Lies over what is there, by its opacity.
extern const BlendFactors kCovering;
