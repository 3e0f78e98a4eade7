// A picture that trees are drawn into, once or every frame. The node shows it in a sprite of its
// own.
#pragma once

#include <memory>

#include "engine/pictures/sprite.h"

class DrawTarget;

class RenderTexture : public Node {
 public:
  RenderTexture(double width, double height);
  const char* kind() const override { return "RenderTexture"; }

  void clear(Color color = {0, 0, 0, 0});
  // Draws a tree over the existing picture, at the tree's own position.
  void draw(Node& tree);
  using Node::draw;
  void drawScene();
  // The sprite that shows the picture. It may have a colour, opacity, blend and program of its own.
  Sprite& sprite() const { return *sprite_; }
  // The texture's first row is the lowest.
  Ref<Texture> texture() const;

 protected:
  ~RenderTexture() override;
  // A copy begins with a clear picture.
  Ref<Node> blank() const override { return make<RenderTexture>(width(), height()); }

 private:
  // Makes the picture when there is none yet. Returns false without a graphics device.
  bool open();

  std::unique_ptr<DrawTarget> target_;
  Sprite* sprite_;
};
