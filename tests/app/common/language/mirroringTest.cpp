/*
 * Checks the functions that turn positions, anchors, signs and whole nodes to the other side,
 * depending on the language in the global `GameLanguageCopy`. One group mirrors in "en" and leaves
 * "fa" and "ar" alone, and the ForRight group does the opposite. The tests switch the language
 * themselves, and the fixture puts the former one back afterwards.
 */
#include <gtest/gtest.h>

#include "app/common/language/mirroring.h"
#include "app/common/rules/gameDefines.h"
#include "engine/pictures/sprite.h"

namespace {

class MirroringTest : public testing::Test {
 protected:
  ~MirroringTest() override { GameLanguageCopy = before_; }
  const std::string before_ = GameLanguageCopy;
};

TEST_F(MirroringTest, EachFunctionBelongsToOneDirection) {
  Ref<Node> parent = make<Node>(), alone = make<Node>();
  parent->setSize(300, 100);
  Node* child = parent->add(make<Node>());
  for (const char* code : {"en", "fa", "ar"}) {
    GameLanguageCopy = code;
    const bool isRight = GameLanguageCopy != "en";
    EXPECT_EQ(VornDFIsRA(), isRight);
    // Without a width the position is mirrored in 640: 640 - 100 = 540.
    EXPECT_EQ(VornDFPosX(100), isRight ? 100 : 540);
    // In a width of 0 mirroring just changes the sign.
    EXPECT_EQ(VornDFPosX(-90, 0), isRight ? -90 : 90);
    EXPECT_EQ(VornDFPosXForRight(-201, 0), isRight ? 201 : -201);
    // Given a node, the point is mirrored in the width of its parent, 300 - 100 = 200. A node
    // without a parent falls back to 640, as the next line shows.
    EXPECT_EQ(VornDFPoint(100, 50, child), (Point{isRight ? 100.0 : 200.0, 50}));
    EXPECT_EQ(VornDFPosX(100, alone), isRight ? 100 : 540);
    EXPECT_EQ(VornDFAP(0.25, 0.5), (Point{isRight ? 0.25 : 0.75, 0.5}));
    EXPECT_EQ(VornDFAPForRight(0.25, 0.5), (Point{isRight ? 0.75 : 0.25, 0.5}));
    EXPECT_EQ(VornDFSign(5), isRight ? 5 : -5);
    EXPECT_EQ(VornDFLabelR(), isRight ? 2 : 0);
    EXPECT_EQ(VornDFLabelL(), isRight ? 0 : 2);
    EXPECT_EQ(VornDFValueSuit("5"), isRight ? "+5" : "5+");
  }
}

// An image that is also flipped must still cover the mirrored area.
TEST_F(MirroringTest, NodesAreMirroredWithTheirAnchors) {
  Ref<Node> parent = make<Node>();
  parent->setSize(300, 100);
  Ref<Image> image = make<Image>();
  parent->addChild(image);
  image->setSize(Size{40, 40});
  // Puts the image back before a call, because the functions change the node itself and a second
  // call would start from the mirrored place.
  auto place = [&] {
    image->setPosition(100, 7);
    image->setAnchor(0, 0.5);
    image->setScale(1);
  };
  GameLanguageCopy = "en";
  place();
  VornDFTarget(*image);
  EXPECT_EQ(image->position(), (Point{200, 7}));
  EXPECT_EQ(image->anchor(), (Point{1, 0.5}));
  place();
  // The image covers 100 to 140, which mirrored in 640 is 500 to 540. As the flip also turns the
  // direction in which it extends, it has to stand at 500 and not at 540.
  VornDFTarget(*image, 640, true);
  EXPECT_EQ(image->position(), (Point{500, 7}));
  EXPECT_EQ(image->scaleX(), -1);
  place();
  VornDFTargetForRight(*image);
  EXPECT_EQ(image->position(), (Point{100, 7}));

  GameLanguageCopy = "ar";
  // The image still stands where `place` put it, since the call before changed nothing. This call
  // must not move or flip it either, though a flip is asked for.
  VornDFTarget(*image, {}, true);
  EXPECT_EQ(image->position(), (Point{100, 7}));
  EXPECT_EQ(image->scaleX(), 1);
  VornDFTargetForRight(*image);
  EXPECT_EQ(image->position(), (Point{200, 7}));
  EXPECT_EQ(image->anchor(), (Point{1, 0.5}));
}

}  // namespace
