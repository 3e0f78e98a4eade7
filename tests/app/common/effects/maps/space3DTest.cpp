/*
 * Converts points between a map node, the 3D world and the screen, and checks that the way there
 * and the way back agree. The fixture puts a map at (100, 50) with scale 2 on a stage of fixed
 * size, so flat results can be worked out by hand. Tilted maps are checked by round trips instead.
 * The tilt and the 3D switch are globals that outlast a test, which is why the teardown resets
 * them.
 */
#include "app/common/effects/maps/space3D.h"
#include "app/common/rules/utilMath.h"
#include "stageFixture.h"

namespace {

class Space3DTest : public StageFixture {
 protected:
  void SetUp() override {
    StageFixture::SetUp();
    // The old display has to be read before it is replaced, since the teardown puts it back.
    before_ = Stage::get().display();
    Stage::get().setDisplay({.width = 640, .height = 1000});
    map_ = make<Node>();
    map_->setPosition(100, 50);
    map_->setScale(2);
    scene_->addChild(map_);
  }
  void TearDown() override {
    gEnableWorldMap3D = false;
    gWorldMapRotation3D_X = 0;
    Stage::get().setDisplay(before_);
    StageFixture::TearDown();
  }
  // ASSERT_TRUE returns from the function it stands in, so this has to return void. It also keeps
  // an empty optional from being read.
  static void expectNear(std::optional<Point> a, Point b) {
    ASSERT_TRUE(a);
    EXPECT_NEAR(a->x, b.x, 1e-6);
    EXPECT_NEAR(a->y, b.y, 1e-6);
  }
  Display before_;
  Ref<Node> map_;
};

}  // namespace

TEST_F(Space3DTest, RaysMeetPlanes) {
  Plane floor{{0, 0, 1}, {0, 0, 1}};
  // From z = 5 the ray takes 2 steps of -2 to reach z = 1.
  EXPECT_EQ(VornRayIntersectsPlane({{1, 2, 5}, {0, 0, -2}}, floor), (Vec3{1, 2, 1}));
  // The plane may also lie behind the ray's start.
  EXPECT_EQ(VornRayIntersectsPlane({{1, 2, 5}, {0, 0, 2}}, floor), (Vec3{1, 2, 1}));
  EXPECT_EQ(VornRayIntersectsPlane({{1, 2, 5}, {3, 1, 0}}, floor), std::nullopt);
  // A direction that is almost parallel counts as parallel, which avoids a hit at a huge distance.
  EXPECT_EQ(VornRayIntersectsPlane({{1, 2, 5}, {3, 1, 0.0000001}}, floor), std::nullopt);
}

TEST_F(Space3DTest, AFlatMapIsSeenWhereItIs) {
  auto touched = VornDGet3DTouchPos(*map_, {300, 700});
  ASSERT_TRUE(touched);
  EXPECT_NEAR(touched->x, 300, 1e-9);
  EXPECT_NEAR(touched->z, 0, 1e-9);
  // (300 - 100) / 2 = 100 and (700 - 50) / 2 = 325.
  expectNear(VornConvertTouchToNodeSpace3D(*map_, {300, 700}), {100, 325});
  expectNear(VornDConvertoScreenPos3D(*map_, {100, 325}), {300, 700});
}

TEST_F(Space3DTest, ATiltedMapIsTouchedWhereItIsSeen) {
  // The global and the map's own rotation are set alike, so a touch is traced back through the
  // tilt the point was shown with. Without a tilt, {50, 200} would be seen at y = 50 + 2 * 200 =
  // 450.
  gWorldMapRotation3D_X = -30;
  map_->setRotation3D({-30, 0, 0});
  for (Point p : {Point{0, 0}, {50, 200}, {-20, 400}}) {
    auto seen = VornDConvertoScreenPos3D(*map_, p);
    ASSERT_TRUE(seen);
    expectNear(VornConvertTouchToNodeSpace3D(*map_, *seen), p);
    expectNear(VornDProject2ScreenPos3D(*map_, p), *seen);
  }
  // Points further up lean away and appear nearer to the middle of the screen.
  EXPECT_LT(VornDConvertoScreenPos3D(*map_, {50, 200})->y, 450);
  Vec4 world = VornConvertToWorldSpace3D(*map_, {50, 200});
  EXPECT_LT(world.z, 0);
  expectNear(VornDVerticalProject2ScreenPos3D(*map_, {50, 200}), {world.x, world.y});
  // The conversion needs w = 1 and writes it into the caller's vector, so a stale value doesn't
  // spoil the result.
  world.w = 7;
  Vec4 back = VornConvertToNodeSpace3D(*map_, world);
  EXPECT_EQ(world.w, 1);
  expectNear(Point{back.x, back.y}, {50, 200});
  // A single touch can use another tilt than the map's.
  EXPECT_NEAR(VornDGet3DTouchPos(*map_, {300, 700}, {.rotationX = 0})->z, 0, 1e-9);
}

TEST_F(Space3DTest, TheVariantsGoByHowTheMapIsDrawn) {
  Ref<Node> other = make<Node>();
  scene_->addChild(other);
  map_->setRotation3D({-30, 0, 0});
  // `other` is neither moved nor scaled, so its coordinates are those of the world: (200, 450).
  Point p{50, 200}, flat = map_->toWorld(p);
  EXPECT_EQ(VornDConvertoScreenPos2DOr3D(*map_, p), flat);
  EXPECT_EQ(VornDProjec2ScreenPos2DOr3D(*map_, p), flat);
  EXPECT_EQ(VornConvertTouchToNodeSpace2DOr3D(*map_, flat), p);
  EXPECT_EQ(VornDCoverToPoint2DOr3D(*map_, p, *other), flat);
  gEnableWorldMap3D = true;
  EXPECT_EQ(VornDConvertoScreenPos2DOr3D(*map_, p), VornDConvertoScreenPos3D(*map_, p));
  EXPECT_NE(VornDCoverToPoint2DOr3D(*map_, p, *other), flat);
  // The last argument asks for the flat result even while the 3D switch is on.
  EXPECT_EQ(VornDCoverToPoint2DOr3D(*map_, p, *other, false), flat);
}

TEST(Matrix4, UndoesItself) {
  Matrix4 m = Matrix4::moved({1, 2, 3}) * Matrix4::turnedAboutX(40) * Matrix4::turnedAboutY(70);
  Matrix4 same = m * m.inverse();
  for (int i = 0; i < 16; ++i) EXPECT_NEAR(same.m[i], Matrix4().m[i], 1e-12);
  EXPECT_EQ(util::mat4_multiply({m}), m);
  EXPECT_EQ(util::mat4_multiply({}), std::nullopt);
  Matrix4 flat;
  // A zero on the diagonal makes the matrix singular. The inverse then has 0 where the identity
  // has 1.
  flat.m[0] = 0;
  EXPECT_EQ(flat.inverse().m[5], 0);
}
