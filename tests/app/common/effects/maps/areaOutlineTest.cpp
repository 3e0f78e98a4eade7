// Borders of areas, and cards that turn.
#include "app/common/effects/flipOverEffect.h"
#include "app/common/effects/maps/areaOutline.h"
#include "engine/effects/drawNode.h"
#include "engine/pictures/sprite.h"
#include "engine/render/drawnStage.h"
#include "engine/render/meshNode.h"

// GoogleTest finds this by argument-dependent lookup, which wouldn't look into the unnamed
// namespace below. Failed comparisons then print coordinates.
void PrintTo(const Point& p, std::ostream* out) { *out << "(" << p.x << ", " << p.y << ")"; }

namespace {

class AreaOutlineTest : public DrawnStage {};

using Outlines = std::vector<Outline>;

}  // namespace

TEST(RecognizeOutline, FindsTheBordersOfAnArea) {
  struct Case {
    const char* what;
    std::vector<Rect> area;
    Outlines outlines;
  };
  // Rectangles are x, y, width and height: {1, 2, 3, 4} reaches to (4, 6). The comparison is
  // exact, so the first corner, the direction and the order of outlines count too. Outer borders
  // run from (0, 0) towards larger x, a hole runs the other way round, and points within a
  // straight side are dropped.
  const Case cases[] = {
      {"nothing", {}, {}},
      {"one", {{1, 2, 3, 4}}, {{{1, 2}, {4, 2}, {4, 6}, {1, 6}}}},
      {"side by side", {{0, 0, 2, 2}, {2, 0, 2, 2}}, {{{0, 0}, {4, 0}, {4, 2}, {0, 2}}}},
      {"overlapping",
       {{0, 0, 3, 2}, {1, 1, 3, 2}},
       {{{0, 0}, {3, 0}, {3, 1}, {4, 1}, {4, 3}, {1, 3}, {1, 2}, {0, 2}}}},
      {"apart",
       {{0, 0, 1, 1}, {5, 0, 1, 1}},
       {{{0, 0}, {1, 0}, {1, 1}, {0, 1}}, {{5, 0}, {6, 0}, {6, 1}, {5, 1}}}},
      {"touching at a corner",
       {{0, 0, 1, 1}, {1, 1, 1, 1}},
       {{{0, 0}, {1, 0}, {1, 1}, {0, 1}}, {{1, 1}, {2, 1}, {2, 2}, {1, 2}}}},
      {"around a hole",
       {{0, 0, 3, 1}, {0, 2, 3, 1}, {0, 0, 1, 3}, {2, 0, 1, 3}},
       {{{0, 0}, {3, 0}, {3, 3}, {0, 3}}, {{1, 1}, {1, 2}, {2, 2}, {2, 1}}}},
  };
  for (const Case& c : cases)
    EXPECT_EQ(RecognizeOutline().GetOutline(c.area), c.outlines) << c.what;
}

TEST_F(AreaOutlineTest, IsDrawnAsPieces) {
  // Scaled by 20, the area has its corners at (20, 20) and (80, 60). Its right side is the second
  // piece: it starts at (80, 20), is 60 - 20 = 40 long, and is turned to point up.
  VornDDrawArea({{1, 1, 3, 2}}, *scene_,
                {.imgName = "common_bg_white.png",
                 .convertFunc = [](Point p) { return p * 20; },
                 .mode = AreaMode::Line,
                 .color = kGreen});
  ASSERT_EQ(scene_->children().size(), 4u);
  const Node& right = *scene_->children()[1];
  EXPECT_EQ(right.position(), (Point{80, 20}));
  EXPECT_EQ(right.size(), (Size{40, 16}));
  EXPECT_NEAR(right.rotation(), -90, 1e-9);
  draw();
  EXPECT_GT(at(50, 20).g, 200);
  EXPECT_EQ(at(50, 20).r, 0);
  EXPECT_EQ(at(50, 40), kBlack);
}

TEST_F(AreaOutlineTest, IsDrawnAsALineInCellsOfTheMap) {
  Node* cells = scene_->add(make<Node>());
  // Without `convertFunc` the points stay in cells, and the parent's scale brings them to pixels.
  // The lower border lies at y = 20.
  cells->setScale(20);
  VornDDrawArea({{1, 1, 3, 2}}, *cells, {.imgName = "common_bg_white.png", .color = kRed});
  ASSERT_EQ(cells->children().size(), 1u);
  EXPECT_EQ(cells->children()[0]->position(), (Point{1, 1}));
  draw();
  EXPECT_GT(at(50, 18).r, 200);
  EXPECT_EQ(at(50, 18).g, 0);
  // The middle of the area stays empty, as this is a border and not a filling.
  EXPECT_EQ(at(50, 40), kBlack);
  EXPECT_EQ(at(50, 10), kBlack);
}

TEST_F(AreaOutlineTest, ACardTurnsOver) {
  Ref<DrawNode> face = make<DrawNode>();
  face->fillRectangle({0, 0, 30, 60}, kGreen);
  face->fillRectangle({30, 0, 30, 60}, kBlue);
  int ended = 0;
  VornDShowFlipOverEffect({face}, {60, 60},
                          {.parent = scene_.get(), .scale = {0.6, 0.6}, .position = {50, 50}}, {},
                          [&] { ++ended; });
  auto step = [](int frames) {
    for (int i = 0; i < frames; ++i) Stage::get().frame(1 / 60.0);
  };
  draw();
  // The card is 60 wide around x = 50, so it spans 20 to 80 and its colours meet at 50.
  EXPECT_EQ(at(30, 50), kGreen);
  EXPECT_EQ(at(70, 50), kBlue);
  step(36);
  draw();
  EXPECT_GT(at(30, 50).r, at(30, 50).g) << "its back";
  step(30);
  // After 66 frames the card is still turning. By frame 76 the callback has run once and the card
  // has left its parent.
  EXPECT_EQ(ended, 0);
  step(10);
  EXPECT_EQ(ended, 1);
  EXPECT_EQ(scene_->children().size(), 0u);
}
