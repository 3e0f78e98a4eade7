// Nodes that draw shapes, clip, and run shader programs of their own.
#include "engine/base/log.h"
#include "engine/effects/clippingNode.h"
#include "engine/effects/drawNode.h"
#include "engine/effects/motionStreak.h"
#include "engine/effects/pageTurn.h"
#include "engine/effects/particleSystem.h"
#include "engine/effects/progressTimer.h"
#include "engine/effects/renderTexture.h"
#include "engine/render/drawnStage.h"
#include "engine/render/meshNode.h"
#include "engine/scene/camera.h"

namespace {

// The tests put nodes into scene_, call draw() and read single pixels with at(x, y), where y runs
// up as it does for nodes. A place where nothing was drawn reads as kBlack.
class DrawingTest : public DrawnStage {
 protected:
  // A picture of one colour.
  static Ref<SpriteFrame> plain(Color c) {
    // One pixel is enough: stretched to whatever size, it gives one colour for all texture
    // coordinates.
    const std::uint8_t pixel[] = {c.r, c.g, c.b, c.a};
    Ref<SpriteFrame> frame = make<SpriteFrame>();
    frame->texture = Texture::fromPixels(1, 1, pixel);
    frame->area = {0, 0, 1, 1};
    frame->size = {1, 1};
    return frame;
  }
};

}  // namespace

TEST_F(DrawingTest, FillsShapesWithDentsAndBorders) {
  DrawNode* shapes = scene_->add(make<DrawNode>());
  // An arrowhead. Its notch stays empty, whichever way round the points are given.
  const std::vector<Point> arrow = {{0, 0}, {20, 40}, {40, 0}, {20, 12}};
  shapes->polygon(arrow, kRed);
  // The border lies inside the radius: of the 15, the outer 5 are blue. So 12 from the centre is
  // border and 17 is outside.
  shapes->circle({70, 20}, 15, kGreen, 5, kBlue);
  shapes->segment({10, 70}, {90, 70}, 5, kBlue);
  shapes->rectangle({10, 85, 30, 10}, kRed, 2);
  draw();
  EXPECT_EQ(at(20, 25), kRed);
  // This is below the notch at (20, 12), between the two barbs.
  EXPECT_EQ(at(20, 4), kBlack);
  EXPECT_EQ(at(70, 20), kGreen);
  EXPECT_EQ(at(82, 20), kBlue);
  EXPECT_EQ(at(87, 20), kBlack);
  EXPECT_EQ(at(50, 73), kBlue);
  EXPECT_EQ(at(92, 70), kBlue) << "round ends";
  EXPECT_EQ(at(25, 90), kBlack);
  EXPECT_EQ(at(10, 90), kRed);
  shapes->clear();
  draw();
  EXPECT_EQ(at(20, 25), kBlack);
}

TEST_F(DrawingTest, ClipsToTheShapeOfAnotherTree) {
  Ref<DrawNode> shape = make<DrawNode>();
  shape->circle({50, 50}, 20, Color());
  ClippingNode* clip = scene_->add(make<ClippingNode>(shape));
  DrawNode* all = clip->add(make<DrawNode>());
  all->fillRectangle({0, 0, 100, 100}, kGreen);
  for (bool isInverted : {false, true}) {
    clip->setInverted(isInverted);
    draw();
    EXPECT_EQ(at(50, 50), isInverted ? kBlack : kGreen);
    // (34, 34) is 16 off on both axes, about 22.6 from the centre. That is outside the radius of
    // 20 but inside the square around the circle, so clipping to a box would fail here. The black
    // centre when inverted shows that the shape itself isn't drawn.
    EXPECT_EQ(at(34, 34), isInverted ? kGreen : kBlack);
  }
}

TEST_F(DrawingTest, TurnsAHandAroundThePicture) {
  ProgressTimer* timer = scene_->add(make<ProgressTimer>());
  timer->setFrame(plain(kGreen));
  timer->setSize(100, 100);
  timer->setPosition(50, 50);
  // The hand starts at the top and goes clockwise, and 30 percent is 108 degrees. (90, 60) lies at
  // about 76 degrees and (80, 45) just under 100, so both are passed; (60, 10) lies at about 166.
  timer->setPercentage(30);
  draw();
  EXPECT_EQ(at(90, 60), kGreen);
  EXPECT_EQ(at(80, 45), kGreen);
  EXPECT_EQ(at(60, 10), kBlack);
  EXPECT_EQ(at(10, 60), kBlack);
  // Going the other way, the same 108 degrees take in (10, 60), the mirror image of (90, 60).
  timer->setReversed(true);
  draw();
  EXPECT_EQ(at(10, 60), kGreen);
  EXPECT_EQ(at(90, 60), kBlack);
  // More than 100 counts as full. If 250 wrapped round to 50, the hand would stop at 180 degrees,
  // short of (60, 10), which is at about 194 in this direction.
  timer->setPercentage(250);
  draw();
  EXPECT_EQ(at(60, 10), kGreen);
  EXPECT_EQ(at(49, 99), kGreen);
}

TEST_F(DrawingTest, ShowsWhatWasDrawnIntoAPicture) {
  Ref<DrawNode> shape = make<DrawNode>();
  shape->fillRectangle({0, 0, 20, 10}, kRed);
  // Centred on (50, 50), the picture covers 30 to 70. A shape at its origin, 20 × 10, therefore
  // shows at x from 30 to 50 and y from 30 to 40.
  RenderTexture* picture = scene_->add(make<RenderTexture>(40, 40));
  picture->setPosition(50, 50);
  picture->clear(kBlue);
  static_cast<RenderTexture&>(*picture).draw(*shape);
  // The picture keeps pixels, so emptying the shape afterwards must not change it.
  shape->clear();
  draw();
  EXPECT_EQ(at(35, 35), kRed);
  EXPECT_EQ(at(35, 65), kBlue);
  EXPECT_EQ(at(55, 35), kBlue);
  EXPECT_EQ(at(75, 35), kBlack);
}

TEST_F(DrawingTest, RunsProgramsOnSpritesAndMeshes) {
  // uTransform, uTexture and fragColor aren't declared in these two sources, so Program has to
  // supply them.
  const char* vertex =
      "in vec4 a_position; in vec2 a_texCoord; out vec2 place;\n"
      "void main() { place = a_texCoord; gl_Position = uTransform * a_position; }";
  const char* fragment =
      "in vec2 place; uniform vec3 tint; uniform sampler2D other;\n"
      "void main() { fragColor = texture(uTexture, place) * vec4(tint, 1) + texture(other, place); "
      "}";
  Ref<Program> program = make<Program>("test", vertex, fragment);
  Program::cache("test", program);
  EXPECT_EQ(Program::cached("test"), program);
  EXPECT_TRUE(program->has("tint"));
  EXPECT_FALSE(program->has("nothing"));
  Ref<ProgramState> state = make<ProgramState>(program);
  state->setVec3("tint", 1, 0, 0);
  // Setting a uniform that the program lacks must do no harm.
  state->setFloat("nothing", 1);
  state->setTexture("other", plain(kBlue)->texture);

  Sprite* sprite = scene_->add(make<Sprite>());
  sprite->setFrame(plain(Color()));
  sprite->setSize(20, 20);
  sprite->setPosition(20, 20);
  sprite->setProgram(state);
  MeshNode* mesh = scene_->add(make<MeshNode>(state));
  mesh->setTexture(plain(Color())->texture);
  // Two numbers make a point here, and without triangles the points are taken in order. (85, 85)
  // lies beyond the slanted side, where x + y = 140.
  mesh->updateData({.positions = {50, 50, 90, 50, 50, 90}, .texCoords = {0, 0, 1, 0, 0, 1}});
  draw();
  // White times the red tint, plus blue from the second texture, is (255, 0, 255).
  EXPECT_EQ(at(20, 20), (Color{255, 0, 255}));
  EXPECT_EQ(at(60, 60), (Color{255, 0, 255}));
  EXPECT_EQ(at(85, 85), kBlack);
  // A mesh that has left the stage and come back still takes new data.
  Ref<Node> kept(mesh);
  mesh->removeFromParent();
  scene_->addChild(kept);
  // The indices pick the last three of four points, the other half of the square, so (85, 85) is
  // now covered and (55, 55) isn't.
  mesh->updateData({.positions = {50, 50, 90, 50, 50, 90, 90, 90}, .triangles = {{1, 2, 3}}});
  draw();
  EXPECT_EQ(at(85, 85), (Color{255, 0, 255}));
  EXPECT_EQ(at(55, 55), kBlack);
  // One list without indices draws nothing, unlike leaving the lists out.
  mesh->updateData({.positions = {50, 50, 90, 50, 50, 90}, .triangles = {{}}});
  draw();
  EXPECT_EQ(at(60, 60), kBlack) << "of no triangles none is drawn";
}

TEST_F(DrawingTest, ASolidMeshTurnsAndHidesItsBack) {
  // A green face in front of a red one. The green one is drawn first.
  const char* vertex =
      "in vec4 a_position, a_color; out vec4 color;\n"
      "void main() { color = a_color; gl_Position = uTransform * a_position; }";
  const char* fragment = "in vec4 color; void main() { fragColor = color; }";
  MeshNode* mesh =
      scene_->add(make<MeshNode>(make<ProgramState>(make<Program>("solid", vertex, fragment))));
  // Points 0 to 3 form the green face at z = 10, and 4 to 7 the red one at z = -10. Both wind
  // counterclockwise as seen from the front, so they turn the same side to the viewer.
  Mesh faces{.triangles = {{0, 1, 2, 1, 3, 2, 4, 5, 6, 5, 7, 6}}, .dimensions = 3};
  for (float z : {10.f, -10.f})
    for (float y : {-20.f, 20.f})
      for (float x : {-20.f, 20.f}) {
        faces.positions.insert(faces.positions.end(), {x, y, z});
        faces.colors.insert(faces.colors.end(), {z < 0 ? 1.f : 0, z > 0 ? 1.f : 0, 0, 1});
      }
  mesh->updateData(faces);
  mesh->setCovering();
  // Without the depth test the red face, drawn later, would cover the green one, as the test shows
  // further down.
  mesh->setDepthTested(true);
  mesh->setPosition(50, 50);
  draw();
  EXPECT_EQ(at(50, 50), kGreen);
  mesh->setRotation3D({0, 180, 0});
  draw();
  EXPECT_EQ(at(50, 50), kRed);
  // Seen from the side, each face is a line. The lines are as far apart as the faces are in depth.
  mesh->setScale(2);
  mesh->setRotation3D({0, 89, 0});
  draw();
  EXPECT_EQ(at(50, 50), kBlack);
  // At 89 degrees depth turns into x: 10 times the scale of 2 is about 20 to either side of 50,
  // hence 70 and 30.
  EXPECT_EQ(at(70, 50), kGreen);
  EXPECT_EQ(at(30, 50), kRed);
  mesh->setDepthTested(false);
  mesh->setRotation3D({});
  draw();
  EXPECT_EQ(at(50, 50), kRed) << "the last one drawn";
  for (double side : {1, -1}) {
    // A scale of -1 mirrors the mesh and so reverses its winding on the screen. Front and back
    // must stay what they were.
    mesh->setScale(side, 1);
    mesh->setSides(MeshNode::Sides::Back);
    draw();
    EXPECT_EQ(at(50, 50), kBlack);
    mesh->setSides(MeshNode::Sides::Front);
    draw();
    EXPECT_EQ(at(50, 50), kRed);
  }
}

TEST_F(DrawingTest, ABrokenProgramIsToldOnceAndTheRestIsDrawn) {
  Sprite* sprite = scene_->add(make<Sprite>());
  sprite->setFrame(plain(kGreen));
  sprite->setSize(40, 40);
  sprite->setPosition(50, 50);
  sprite->setProgram(make<ProgramState>(make<Program>("odd one", "void main() {}", "nonsense")));
  // The recorder starts after the program was made, so the one error has to come from the two
  // draws together.
  LogRecorder log;
  draw();
  draw();
  EXPECT_EQ(log.errors().size(), 1u);
  EXPECT_TRUE(log.has("odd one"));
  EXPECT_EQ(at(50, 50), kGreen) << "in the usual way";
  EXPECT_EQ(Program::fromFiles("shaders/none.vert", "shaders/none.frag"), nullptr);
}

TEST_F(DrawingTest, ParticlesEndAndLeave) {
  EXPECT_EQ(ParticleSystem::load(""), nullptr);
  Ref<ParticleSystem> fire = ParticleSystem::load("Effect/Fire_effect/et_flame1_display.plist");
  ASSERT_TRUE(fire);
  // This is the upper bound of the count. After 60 frames, one second, more than half of it must
  // be alive.
  fire->setTotal(20);
  scene_->add(fire);
  fire->setPosition(50, 50);
  for (int i = 0; i < 60; ++i) Stage::get().frame(1 / 60.0);
  EXPECT_GT(fire->count(), 10);
  EXPECT_LE(fire->count(), 20);
  draw();
  EXPECT_GT(at(50, 55).r, 100);
  fire->setRemovesItself(true);
  // Waits four seconds at most. The Ref still holds the system, so it can be asked for its parent
  // after it has left.
  for (int i = 0; i < 240 && fire->parent(); ++i) Stage::get().frame(1 / 60.0);
  EXPECT_EQ(fire->parent(), nullptr);
  EXPECT_EQ(fire->count(), 0);
}

TEST_F(DrawingTest, AStreakFollowsAndFades) {
  MotionStreak* streak = scene_->add(make<MotionStreak>(0.5, 1, 20, kGreen, "common_bg_white.png"));
  for (int x = 10; x <= 90; x += 10) {
    streak->setPosition(x, 50);
    // The nine frames take 0.09 seconds, less than the 0.5 that the streak lasts, so the path is
    // still visible. The frame of 1 second further down outlasts it.
    Stage::get().frame(0.01);
  }
  draw();
  EXPECT_GT(at(70, 50).g, 150);
  // 15 off the path is beyond half the width of 20.
  EXPECT_EQ(at(70, 65), kBlack);
  Stage::get().frame(1);
  draw();
  EXPECT_EQ(at(70, 50), kBlack);
}

TEST_F(DrawingTest, ACameraShowsWhatIsFurtherAwaySmaller) {
  Ref<Program> red = make<Program>(
      "red", "in vec4 a_position; void main() { gl_Position = uTransform * a_position; }",
      "void main() { fragColor = vec4(1, 0, 0, 1); }");
  MeshNode* square = scene_->add(make<MeshNode>(make<ProgramState>(red)));
  square->updateData({.positions = {-20, -20, 0, 20, -20, 0, -20, 20, 0, 20, 20, 0},
                      .dimensions = 3,
                      .isStrip = true});
  Camera* camera = scene_->add(make<Camera>(90, 1, 0.1, 10000));
  // With a view of 90 degrees, half the height seen equals the distance, here 50. The square has a
  // half side of 20 and so ends at 50 + 20 = 70.
  camera->setDepth(50);  // the camera sees 100 points of the screen's plane
  draw();
  EXPECT_EQ(at(67, 50), kRed);
  EXPECT_EQ(at(73, 50), kBlack);

  // Twice the distance halves the square, which now ends at 60.
  square->setDepth(-50);
  draw();
  EXPECT_EQ(at(57, 50), kRed);
  EXPECT_EQ(at(63, 50), kBlack);

  // The camera still looks straight ahead. From a distance of 100 it sees 100 to either side, and
  // the square is 200 away to the side until lookAt turns the camera to it.
  camera->setPosition(200, 100);
  draw();
  EXPECT_EQ(at(50, 50), kBlack);
  camera->lookAt({0, 0, -50});
  draw();
  EXPECT_EQ(at(50, 50), kRed);

  camera->setFlag(2);  // the camera no longer shows this mesh, which is now drawn without a camera
  draw();
  EXPECT_EQ(at(50, 50), kBlack);
  // Without a camera the square sits at the stage's origin and reaches to 20.
  EXPECT_EQ(at(10, 10), kRed);
}

TEST_F(DrawingTest, APageTurnsOverFromItsLowerCornerAndShowsItsBack) {
  std::vector<PageTurn*> sides;
  for (auto [side, color] :
       {std::pair{MeshNode::Sides::Front, kRed}, {MeshNode::Sides::Back, kBlue}}) {
    // Two sheets of the same shape lie in the same place. One shows its red front and the other
    // its blue back, so together they look like one page with two sides.
    PageTurn* page = scene_->add(make<PageTurn>(Size{50, 100}, 20, 20));
    page->setX(50);
    page->setSides(side);
    page->page().add(make<DrawNode>())->fillRectangle({0, 0, 50, 100}, color);
    page->page().add(make<DrawNode>())->fillRectangle({0, 90, 10, 10}, kGreen);
    sides.push_back(page);
  }
  draw();
  EXPECT_EQ(at(95, 5), kRed);
  // The green mark is at 0 to 10 on the page, which is 50 to 60 on the stage.
  EXPECT_EQ(at(55, 95), kGreen);
  EXPECT_EQ(at(25, 50), kBlack);

  for (PageTurn* page : sides) page->setProgress(0.4);
  draw();
  EXPECT_EQ(at(95, 5), kBlack);
  // The lower right corner has lifted: its place is empty and the back shows further in, while the
  // upper corner still lies flat.
  EXPECT_EQ(at(82, 12), kBlue);
  EXPECT_EQ(at(95, 95), kRed);

  for (PageTurn* page : sides) page->run(page->turn(1));
  // One frame as long as the turn has to finish it.
  Stage::get().frame(1);
  draw();
  EXPECT_EQ(at(5, 50), kBlue);
  // The page is now mirrored at x = 50, so the mark has moved from 55 to 45.
  EXPECT_EQ(at(45, 95), kGreen);
  EXPECT_EQ(at(75, 50), kBlack);
}
