/*
 * Keeps an off-screen picture that is made on the first clear or draw, not in the constructor.
 * Clearing and drawing both go through `open`, which makes a new transparent picture when there is
 * none or the device was lost, points the sprite at it, and otherwise leaves the picture alone.
 * When `open` fails, they do nothing.
 */
#include "engine/effects/renderTexture.h"

#include <cmath>

#include "engine/render/renderer.h"
#include "engine/scene/stage.h"

RenderTexture::RenderTexture(double width, double height) {
  setSize(width, height);
  setAnchor(0.5, 0.5);
  sprite_ = add(make<Sprite>());
  sprite_->setAnchor(0, 0);
  sprite_->setSize(width, height);
  // The target's first row is the lowest, so the sprite has to turn the picture over to show it
  // upright.
  sprite_->setFlipped(false, true);
}

RenderTexture::~RenderTexture() = default;

bool RenderTexture::open() {
  if (target_ && !target_->isLost()) return true;
  if (!Renderer::get() || width() < 1 || height() < 1) return false;
  // Rounding up covers partial pixels: a width of 10.2 gets 11 of them.
  target_ = std::make_unique<DrawTarget>(int(std::ceil(width())), int(std::ceil(height())));
  target_->clear({0, 0, 0, 0});
  Ref<SpriteFrame> frame = make<SpriteFrame>();
  frame->texture = target_->texture();
  frame->size = size();
  frame->area = {0, 0, double(target_->width()), double(target_->height())};
  sprite_->setFrame(frame, true);
  return true;
}

void RenderTexture::clear(Color color) {
  if (open()) target_->clear(color);
}

void RenderTexture::draw(Node& tree) {
  if (open()) Renderer::get()->draw(tree, *target_, {});
}

void RenderTexture::drawScene() {
  Node* scene = Stage::get().scene();
  if (scene) draw(*scene);
}

Ref<Texture> RenderTexture::texture() const { return target_ ? target_->texture() : nullptr; }
