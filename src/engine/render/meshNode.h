// A node that draws triangles of its own through a program of its own. An input `u_color` that
// nobody else sets holds the node's colour and opacity, 0 to 1.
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
  // The device's constants for what is drawn and what is there; one and one at first.
  void setBlendFactors(int source, int destination);
  // Lies over what is there, as pictures do, instead of adding its light.
  void setCovering();
  // Which sides of its triangles are drawn; from the front their corners run against the clock.
  enum class Sides : std::uint8_t { Both, Front, Back };
  void setSides(Sides sides) { sides_ = sides; }
  // Whether its nearer parts hide those behind them, in whatever order they stand; off at first.
  void setDepthTested(bool isOn) { isDepthTested_ = isOn; }
  // The flags of the cameras that may show it when it is solid (engine/scene/camera.h). While there
  // is none, it is seen straight from the front.
  void setCameraMask(unsigned mask) { cameraMask_ = mask; }
  // Whether the device's buffers are given back when the node leaves the stage; on at first. They
  // are made again when it is next drawn.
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
