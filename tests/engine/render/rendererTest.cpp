/*
 * Draws small scenes off screen and compares single pixels of the result with expected colours. A
 * test builds its tree below scene_, mostly with box(), lets draw() render a frame and then reads
 * pixels with at(). What at() reads is the picture of the latest draw(), so each change to the
 * tree needs another draw() before the next check. Sample points lie a little inside or outside
 * the expected edges, which leaves room for rounding there.
 */
#include <GLES3/gl3.h>

#include "engine/pictures/sprite.h"
#include "engine/render/drawnStage.h"
#include "engine/render/renderer.h"
#include "engine/scene/hiddenMask.h"

namespace {

// A node filled with one colour.
class Box : public Node {
 public:
  // The colour becomes the node's own and draw() fills with the default Color(). What shows is
  // therefore the node's colour, multiplied by those of its ancestors as far as they cascade.
  Box(Rect area, Color color) {
    setPosition(area.x, area.y);
    setSize(area.width, area.height);
    setColor(color);
  }
  void draw(Canvas& canvas) override { canvas.fill({0, 0, width(), height()}, Color()); }
};

class ClippingBox : public Box {
 public:
  using Box::Box;
  // Without a beginClip() of its own, a node that clips cuts its descendants to its own box, which
  // turns with the node.
  bool clips() const override { return true; }
};

// Clips its descendants with a mask: to a box within the node, or to everything outside that box.
class Hole : public Node {
 public:
  explicit Hole(bool isInverted) : isInverted_(isInverted) { setSize(100, 100); }
  bool clips() const override { return true; }
  void beginClip(Canvas& canvas) override {
    // What is filled before endMask() only shapes the mask and doesn't show. The box reaches from
    // 25 to 75 on both axes.
    canvas.beginMask(isInverted_);
    canvas.fill({25, 25, 50, 50}, Color());
    canvas.endMask();
  }

 private:
  bool isInverted_;
};

class RendererTest : public DrawnStage {
 protected:
  // The parent owns the new node, so the returned pointer is good only as long as the tree keeps
  // the node.
  Node* box(Node* parent, Rect area, Color color, int z = 0) {
    return parent->add(make<Box>(area, color), z);
  }
};

}  // namespace

TEST_F(RendererTest, DrawsChildrenAroundTheirParentByZ) {
  Node* parent = box(scene_.get(), {10, 10, 50, 50}, kRed);
  box(parent, {-10, -10, 30, 30}, kGreen, -1);
  box(parent, {20, 20, 10, 10}, Color(), 1)->setColorCascades(false);
  // The switch belongs to the node that hands its colour down. Left on, red times green would make
  // the first child black.
  parent->setColorCascades(false);
  draw();
  // The green child covers 0 to 30 on the stage, as its position counts from the parent's corner
  // at 10. At 5 it stands alone, at 15 its parent lies over it because of the z of -1.
  EXPECT_EQ(at(5, 5), kGreen);
  EXPECT_EQ(at(15, 15), kRed);
  EXPECT_EQ(at(35, 35), Color());
  EXPECT_EQ(at(80, 80), kBlack);
}

TEST_F(RendererTest, TheMaskHidesThoseThatCarryOneOfItsBits) {
  Node* lantern = box(scene_.get(), {0, 0, 20, 20}, kRed);
  // The field holds bits: 2 and a mask of 1 share none, so the node shows, while the masks 3 and 2
  // both contain its bit. The clone has to carry the field as well.
  lantern->fields().set("hiddenBy", 2);
  box(lantern, {40, 0, 20, 20}, Color());
  Node* copy = scene_->add(lantern->clone());
  copy->setPosition(0, 40);
  for (auto [mask, isSeen] : {std::pair{0u, true}, {1u, true}, {3u, false}, {2u, false}}) {
    hiddenMask = mask;
    draw();
    EXPECT_EQ(at(10, 10), isSeen ? kRed : kBlack) << mask;
    EXPECT_EQ(at(50, 10), isSeen ? kRed : kBlack) << mask;
    // The child has no such field, yet it isn't shown once its parent is hidden.
    EXPECT_EQ(lantern->children()[0]->isShown(), isSeen) << mask;
    EXPECT_EQ(copy->isShown(), isSeen) << mask;
  }
  // The mask is global, so a value left here would reach into later tests.
  hiddenMask = 0;
}

TEST_F(RendererTest, CascadesColourAndOpacityUnlessToldNotTo) {
  Node* parent = scene_->add(make<Node>());
  parent->setColor({255, 0, 255});
  parent->setOpacity(127.5);
  Node* child = box(parent, {0, 0, 10, 10}, {255, 255, 0});
  draw();
  // Magenta times yellow leaves red alone, and an opacity of 127.5 out of 255 halves it over
  // black: 127.5, rounded to 128.
  EXPECT_EQ(at(5, 5), (Color{128, 0, 0}));
  parent->setOpacityCascades(false);
  parent->setColorCascades(false);
  draw();
  EXPECT_EQ(at(5, 5), (Color{255, 255, 0}));
  child->setVisible(false);
  draw();
  EXPECT_EQ(at(5, 5), kBlack);
}

TEST_F(RendererTest, WhatIsTiltedIsNarrower) {
  Node* card = box(scene_.get(), {50, 50, 80, 80}, kRed);
  card->setAnchor(0.5, 0.5);
  // The card spans 10 to 90. Turned by 60 degrees about the upright axis it keeps cos 60 = 0.5 of
  // its width, about 30 to 70, so 32 and 67 lie within and 28 and 72 outside.
  card->setRotation3D({0, 60, 0});
  draw();
  EXPECT_EQ(at(32, 85), kRed);
  EXPECT_EQ(at(67, 15), kRed);
  EXPECT_EQ(at(28, 50), kBlack);
  EXPECT_EQ(at(72, 50), kBlack);
  // At 90 degrees the card is seen edge on and covers nothing.
  card->setRotation3D({90, 0, 0});
  draw();
  EXPECT_EQ(at(50, 45), kBlack);
}

TEST_F(RendererTest, GlobalOrderDrawsAboveTheWholeScreen) {
  Node* deep = scene_->add(make<Node>());
  box(deep, {0, 0, 20, 20}, kGreen)->setGlobalZ(2);
  box(deep, {0, 0, 30, 30}, kBlue)->setGlobalZ(1);
  // A z of 1000 counts only among nodes of the same global order, so this box stays below those
  // with a global order of 1 and 2.
  box(scene_.get(), {0, 0, 40, 40}, kRed, 1000);
  draw();
  EXPECT_EQ(at(10, 10), kGreen);
  EXPECT_EQ(at(25, 25), kBlue);
  EXPECT_EQ(at(35, 35), kRed);
}

TEST_F(RendererTest, GroupsDrawWhereTheirAnchorStands) {
  Node* cell = scene_->add(make<Node>());
  Node* tip = box(cell, {0, 0, 20, 20}, kGreen);
  tip->setColorCascades(false);
  box(tip, {10, 10, 20, 20}, kBlue);
  box(scene_.get(), {0, 0, 50, 50}, kRed, 5);
  tip->setGroupID(7);
  draw();
  // The red box has a z of 5 and its rival sits in a cell with a z of 0, so red wins until the
  // group gets an anchor.
  EXPECT_EQ(at(5, 5), kRed) << "without an anchor a group changes nothing";

  Node* anchor = scene_->add(make<Node>(), 10);
  anchor->setGroupID(7, true);
  draw();
  EXPECT_EQ(at(5, 5), kGreen);
  // Only the child of tip reaches this point, as tip itself ends at 20. The child is still drawn
  // at its old place, below the red box.
  EXPECT_EQ(at(25, 25), kRed) << "a member joins alone";
  tip->setGroupsChildren(true);
  draw();
  EXPECT_EQ(at(25, 25), kBlue) << "or with all below it";
  tip->setGroupID(0);
  draw();
  EXPECT_EQ(at(5, 5), kRed);
}

TEST_F(RendererTest, ClipsToUprightAndTurnedBoxes) {
  Node* outer = scene_->add(make<ClippingBox>(Rect{20, 20, 40, 40}, kBlack));
  outer->setColorCascades(false);
  box(outer, {-50, -50, 200, 200}, kGreen, -1);
  draw();
  // The child is behind its parent here and would fill the stage. Clipping has to hold for
  // children with a negative z too.
  EXPECT_EQ(at(19, 40), kBlack);
  outer->child(Key())->setZ(1);
  draw();
  EXPECT_EQ(at(19, 40), kBlack);
  EXPECT_EQ(at(20, 20), kGreen);
  EXPECT_EQ(at(59, 59), kGreen);
  EXPECT_EQ(at(60, 40), kBlack);

  outer->setAnchor(0.5, 0.5);
  outer->setPosition(40, 40);
  outer->setRotation(45);
  draw();
  // Turned by 45 degrees, the box of 40 is a diamond around (40, 40) that reaches 20 * 1.414 =
  // 28.3 from its centre. The point 24 above the centre is inside, the one 32 above is not, and
  // neither is the old corner.
  EXPECT_EQ(at(22, 22), kBlack) << "the corner has turned away";
  EXPECT_EQ(at(40, 64), kGreen);
  EXPECT_EQ(at(40, 72), kBlack);
}

TEST_F(RendererTest, ShapesCutInsideAndOutAndNest) {
  for (bool isInverted : {false, true}) {
    Node* hole = scene_->add(make<Hole>(isInverted));
    Node* turned = hole->add(make<ClippingBox>(Rect{50, 50, 60, 60}, kBlack));
    // Black would otherwise cascade to the green child and hide it whether it is cut or not.
    turned->setColorCascades(false);
    turned->setAnchor(0.5, 0.5);
    turned->setRotation(45);
    box(turned, {-100, -100, 300, 300}, kGreen);
    box(hole, {0, 0, 100, 4}, kBlue);
    box(scene_.get(), {96, 96, 4, 4}, kRed);
    draw();
    EXPECT_EQ(at(50, 50), isInverted ? kBlack : kGreen);
    // The turned box reaches 42.4 above its centre, so 35 above is within it but outside the hole,
    // which ends at 75. Only the inverted mask shows it.
    EXPECT_EQ(at(50, 85), isInverted ? kGreen : kBlack);
    EXPECT_EQ(at(20, 80), kBlack) << "outside of the turned box";
    EXPECT_EQ(at(50, 2), isInverted ? kBlue : kBlack);
    // This box is the hole's sibling and is drawn after it, so a clip that wasn't ended would cut
    // it off.
    EXPECT_EQ(at(98, 98), kRed) << "nothing is cut any more";
    scene_->removeAllChildren();
  }
}

TEST_F(RendererTest, PicturesLargerThanTheDeviceTakes) {
  int largest = 0;
  // The query needs a current context, which SetUp() has opened by now.
  glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largest);
  const std::size_t width = std::size_t(largest) + 2;
  std::vector<std::uint8_t> pixels(width * 4, 255);
  // Each half loses one channel: the left one green, which leaves magenta, and the right one red,
  // which leaves cyan. Both halves must land in place even though no single texture can hold the
  // row.
  for (std::size_t x = 0; x < width; ++x) pixels[x * 4 + (x < width / 2 ? 1 : 0)] = 0;
  Ref<SpriteFrame> frame = make<SpriteFrame>();
  frame->texture = Texture::fromPixels(int(width), 1, pixels.data());
  frame->area = {0, 0, double(width), 1};
  frame->size = {100, 100};
  Sprite* sprite = scene_->add(make<Sprite>());
  sprite->setFrame(frame);
  sprite->setPosition(50, 50);
  draw();
  EXPECT_EQ(at(25, 50), (Color{255, 0, 255}));
  EXPECT_EQ(at(75, 50), (Color{0, 255, 255}));
}

TEST_F(RendererTest, PicturesKeepColourOpacityAndPlace) {
  const std::uint8_t pixels[] = {255, 0, 0,   255, 0,   255, 0,   255,
                                 0,   0, 255, 255, 255, 255, 255, 128};
  class Picture : public Node {
   public:
    explicit Picture(Ref<Texture> texture) : texture_(texture) {}
    void draw(Canvas& canvas) override {
      canvas.setBlend(blend);
      canvas.setGray(isGray);
      // The v of 1 belongs to the lower corners, so the first row of pixels ends up on top: red
      // and green above, blue and half transparent white below.
      const Vertex corners[] = {
          {0, 0, 0, 1, {}}, {40, 0, 1, 1, {}}, {40, 40, 1, 0, {}}, {0, 40, 0, 0, {}}};
      canvas.quads(texture_.get(), corners, 4);
    }
    Blend blend = Blend::Normal;
    bool isGray = false;

   private:
    Ref<Texture> texture_;
  };
  Ref<Picture> picture = make<Picture>(Texture::fromPixels(2, 2, pixels));
  scene_->add(picture);
  draw();
  EXPECT_EQ(at(5, 35), kRed);
  EXPECT_EQ(at(35, 35), kGreen);
  EXPECT_EQ(at(5, 5), kBlue);
  EXPECT_EQ(at(35, 5), (Color{128, 128, 128}));
  picture->isGray = true;
  draw();
  // Gray weighs the channels, and red counts for 0.299: 255 * 0.299 = 76.
  EXPECT_EQ(at(5, 35), (Color{76, 76, 76}));
  picture->isGray = false;
  box(scene_.get(), {0, 0, 100, 100}, kBlue, -1);
  // Red meets the blue box behind it. Adding and screening keep both channels, while multiplying
  // leaves none, since each colour is 0 where the other is 255.
  for (auto [blend, expected] : {std::pair{Blend::Normal, kRed},
                                 {Blend::Additive, Color{255, 0, 255}},
                                 {Blend::Multiply, kBlack},
                                 {Blend::Screen, Color{255, 0, 255}}}) {
    picture->blend = blend;
    draw();
    EXPECT_EQ(at(5, 35), expected) << int(blend);
  }
}

TEST_F(RendererTest, DrawsLikeThingsTogether) {
  for (int i = 0; i < 9; ++i) {
    Node* cell = box(scene_.get(), {i * 10.0, 0, 9, 9}, kRed);
    cell->setOpacityCascades(false);
    cell->setOpacity(i % 2 ? 255 : 100);
  }
  draw();
  // Nine boxes that differ only in place and opacity must share draw calls, so a change of opacity
  // may not begin a new one.
  EXPECT_LE(Renderer::get()->drawCalls(), 2);
}

TEST_F(RendererTest, LeavesTheMarginsOfAWiderTargetAlone) {
  box(scene_.get(), {-500, 0, 1000, 100}, kRed);
  DrawTarget wide(200, 1);
  wide.clear(kBlack);
  // The matrix moves the stage 50 to the right and the last argument limits it to 100 points, so
  // it owns the pixels 50 to 149. The box is far wider and would spill over both margins.
  Renderer::get()->draw(*scene_, wide, {1, 0, 0, 1, 50, 0}, {0, 0, 100, 100});
  const std::vector<std::uint8_t> pixels = wide.pixels();
  for (auto [x, red] : {std::pair{49, 0}, {50, 255}, {149, 255}, {150, 0}})
    EXPECT_EQ(pixels[x * 4], red) << x;
}

TEST_F(RendererTest, TheWindowCountsFromItsUpperLeft) {
  draw();
  const Renderer& renderer = *Renderer::get();
  // The stage counts upwards: 100 - 75 = 25. For a rectangle the upper edge counts, so 100 - (20 +
  // 5) = 75.
  EXPECT_EQ(renderer.toStage(10, 75), (Point{10, 25}));
  EXPECT_EQ(renderer.toWindow({10, 20, 30, 5}), (Rect{10, 75, 30, 5}));
}
