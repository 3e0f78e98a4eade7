// A node that draws its own triangles with its own program. The program's input `u_color`, unless
// set otherwise, holds the node's colour and opacity, each from 0 to 1.
#pragma once

#include <cstdint>

#include "engine/gpu/meshBuffers.h"
#include "engine/gpu/program.h"
#include "engine/scene/node.h"

class MeshNode : public Node {
 public:
  explicit MeshNode(Ref<ProgramState> program = nullptr) : program_(std::move(program)) {}
  const char* kind() const override { return "MeshNode"; }

  void updateData(Mesh mesh);
  const Mesh& mesh() const { return mesh_; }
  void setProgram(Ref<ProgramState> program) { program_ = std::move(program); }
  const Ref<ProgramState>& program() const { return program_; }
  // What the program reads as uTexture.
  void setTexture(Ref<Texture> texture) { texture_ = std::move(texture); }
  // The OpenGL blend factors for the new colour and the existing one; both are `GL_ONE` by default.
  void setBlendFactors(int source, int destination);
  // Covers what is behind the node, as pictures do, instead of adding light to it.
  void setCovering();
  // Which sides of the triangles are drawn. Seen from the front, their corners run anticlockwise.
  enum class Sides : std::uint8_t { Both, Front, Back };
  void setSides(Sides sides) { sides_ = sides; }
  // Whether nearer parts hide those behind them, in whatever order they are drawn; off by default.
  void setDepthTested(bool isOn) { isDepthTested_ = isOn; }
  // The flags of the cameras that may show a 3D mesh (engine/scene/camera.h). Without such a camera
  // on stage, the mesh is seen straight from the front.
  void setCameraMask(unsigned mask) { cameraMask_ = mask; }
  // Whether the device's buffers are freed when the node leaves the stage; on by default. They are
  // recreated when it is next drawn.
  void setAutoClean(bool isOn) { cleansItself_ = isOn; }
  bool autoClean() const { return cleansItself_; }
  void clean() { buffers_.clean(); }

  void draw(Canvas& canvas) override;

 protected:
  Ref<Node> blank() const override { return make<MeshNode>(); }
  void copyFrom(const Node& other) override;
  void onExit() override;

 private:
  void drawOnDevice(const float* projection, const float* modelView, Color tint);

  Mesh mesh_;
  Ref<ProgramState> program_;
  Ref<Texture> texture_;
  MeshBuffers buffers_;
  int source_ = 1, destination_ = 1;
  unsigned cameraMask_ = 1;
  bool cleansItself_ = true;
  bool isDepthTested_ = false;
  Sides sides_ = Sides::Both;
};
