// Pictures. A frame is found by its name: in a loaded sheet, as a file, or drawn by the rules for
// names in res/art/.
#pragma once

#include <string>
#include <string_view>

#include "engine/gpu/canvas.h"
#include "engine/gpu/program.h"
#include "engine/scene/node.h"

struct SpriteFrame : Object {
  std::string name;
  Ref<Texture> texture;
  Rect area;       // in the texture, in pixels from its top left
  Size size;       // natural size in design points
  Rect capInsets;  // the part that stretches, in pixels of the area from its lower left; empty: all
  Point offset;    // the place of `area` within `size`, if a transparent border was cut off
  bool isRotated = false;  // turned clockwise in the texture
  bool isTiled = false;    // the part that stretches is tiled instead
  bool isOpaque = false;   // the part that stretches has no transparent pixels
};

// The frame of that name ("#" in front is allowed); null when no sheet, file or rule has it.
Ref<SpriteFrame> spriteFrame(std::string_view name);
bool hasSpriteFrame(std::string_view name);

struct FrameFit {
  Rect capInsets = {};  // used for frames without insets of their own
  bool isTiled = false;
  bool isFlippedX = false, isFlippedY = false;
  Color color = {};
};
void drawFrame(Canvas& canvas, const SpriteFrame& frame, const Rect& area,
               const FrameFit& fit = {});

// A picture at its natural size.
class Sprite : public Node {
 public:
  Sprite() { setAnchor(0.5, 0.5); }
  explicit Sprite(std::string_view frame) : Sprite() { setFrame(frame); }
  const char* kind() const override { return "Sprite"; }
  // A name without a frame keeps the old picture. The node takes the size of the frame unless
  // `keepsSize` is set.
  bool setFrame(std::string_view name, bool keepsSize = false);
  void setFrame(const Ref<SpriteFrame>& frame, bool keepsSize = false);
  const Ref<SpriteFrame>& frame() const { return frame_; }
  std::string frameName() const { return frame_ ? frame_->name : std::string(); }
  void setFlipped(bool x, bool y);
  bool isFlippedX() const { return isFlippedX_; }
  bool isFlippedY() const { return isFlippedY_; }
  void setGray(bool isGray) { isGray_ = isGray; }
  bool isGray() const { return isGray_; }
  void setBlend(Blend blend) { blend_ = blend; }
  Blend blend() const { return blend_; }
  // With null, the canvas's own program draws the picture.
  void setProgram(const Ref<ProgramState>& program) { program_ = program; }
  const Ref<ProgramState>& program() const { return program_; }
  bool showFrame(std::string_view name) override { return setFrame(name); }
  void draw(Canvas& canvas) override;

 protected:
  Ref<Node> blank() const override { return make<Sprite>(); }
  void copyFrom(const Node& other) override;

 private:
  Ref<SpriteFrame> frame_;
  Ref<ProgramState> program_;
  Blend blend_ = Blend::Normal;
  bool isFlippedX_ = false, isFlippedY_ = false, isGray_ = false;
};

// A picture that is stretched or tiled to the size of its node. With cap insets, its borders keep
// their width.
class Image : public Node {
 public:
  enum class Fill { Stretch = 0, Tile = 1 };

  Image() { setAnchor(0.5, 0.5); }
  explicit Image(std::string_view frame) : Image() { setFrame(frame); }
  const char* kind() const override { return "Image"; }
  // Takes the frame's natural size unless the node's size has been set.
  bool setFrame(std::string_view name);
  void setFrame(const Ref<SpriteFrame>& frame);
  const Ref<SpriteFrame>& frame() const { return frame_; }
  std::string frameName() const { return frame_ ? frame_->name : std::string(); }
  // Whether the size stays the same when the picture changes; `setSize` turns this on.
  void setKeepsSize(bool keepsSize) { keepsSize_ = keepsSize; }
  void setSize(Size size) override;
  void setFill(Fill fill) { fill_ = fill; }
  // The part that stretches, in points from the lower left; the rest keeps its size.
  void setCapInsets(const Rect& insets) { capInsets_ = insets; }
  Rect capInsets() const { return capInsets_; }
  void setFlipped(bool x, bool y);
  virtual void setGray(bool isGray) { isGray_ = isGray; }
  bool isGray() const { return isGray_; }
  void setProgram(const Ref<ProgramState>& program) { program_ = program; }
  const Ref<ProgramState>& program() const { return program_; }
  bool showFrame(std::string_view name) override { return setFrame(name); }
  void draw(Canvas& canvas) override;

 protected:
  Ref<Node> blank() const override { return make<Image>(); }
  void copyFrom(const Node& other) override;

 private:
  Ref<SpriteFrame> frame_;
  Ref<ProgramState> program_;
  Rect capInsets_;
  Fill fill_ = Fill::Stretch;
  bool isFlippedX_ = false, isFlippedY_ = false, isGray_ = false;
  bool keepsSize_ = false;
};
