// A picture that trees are drawn into, once or each frame. It shows it itself, in its sprite.
#pragma once

#include <memory>

#include "engine/pictures/sprite.h"

class DrawTarget;

class RenderTexture : public Node {
 public:
  RenderTexture(double width, double height);
  const char* kind() const override { return "RenderTexture"; }

  void clear(Color color = {0, 0, 0, 0});
  // Draws a tree over what is there, at its own place in the picture.
  void draw(Node& tree);
  using Node::draw;
  // The running scene as it is now.
  void drawScene();
  // Shows the picture; may have a colour, opacity, blend and program of its own.
  Sprite& sprite() const { return *sprite_; }
  // Its first row is the lowest.
  Ref<Texture> texture() const;

 protected:
  ~RenderTexture() override;
  // A copy begins with a clear picture.
  Ref<Node> blank() const override { return make<RenderTexture>(width(), height()); }

 private:
  // False without a device.
  bool open();

  std::unique_ptr<DrawTarget> target_;
  Sprite* sprite_;
};
