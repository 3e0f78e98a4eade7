/*
 * Implements sprites and images that store the frames and flips handed to them but draw nothing,
 * and for which every lookup of a frame by name fails.
 */
#include "engine/sprite.h"

Ref<SpriteFrame> spriteFrame(std::string_view) { return nullptr; }
bool hasSpriteFrame(std::string_view) { return false; }
bool Sprite::setFrame(std::string_view, bool) { return false; }
void Sprite::setFrame(const Ref<SpriteFrame>& frame, bool) { frame_ = frame; }
void Sprite::setFlipped(bool x, bool y) { isFlippedX_ = x, isFlippedY_ = y; }
void Sprite::draw(Canvas&) {}
void Sprite::copyFrom(const Node& other) { Node::copyFrom(other); }
// False tells the caller that no frame was set; the present one stays.
bool Image::setFrame(std::string_view) { return false; }
void Image::setFrame(const Ref<SpriteFrame>& frame) { frame_ = frame; }
void Image::setSize(Size size) { Node::setSize(size); }
void Image::setFlipped(bool x, bool y) { isFlippedX_ = x, isFlippedY_ = y; }
void Image::draw(Canvas&) {}
void Image::copyFrom(const Node& other) { Node::copyFrom(other); }
