// Groups of particle effects, and nodes that decorate, cut or mask pictures.
#include "app/common/effects/drawingNodes.h"
#include "app/common/effects/effectNodes.h"
#include "app/constdef/edition.h"
#include "engine/render/drawnStage.h"
#include "engine/scene/touch.h"

namespace {

class EffectNodesTest : public DrawnStage {
 protected:
  void step(double seconds) {
    // Advances in whole frames of a 60th of a second. The small margin keeps rounding errors in
    // the sum from adding one frame too many.
    for (double t = 0; t < seconds - 1e-9; t += 1 / 60.0) Stage::get().frame(1 / 60.0);
  }
};

// The cast is unchecked, so the child at that place must really be a particle system.
ParticleSystem& system(Node& group, int place = 0) {
  return static_cast<ParticleSystem&>(*group.children()[std::size_t(place)]);
}

}  // namespace

TEST_F(EffectNodesTest, AGroupIsBuiltFromItsList) {
  Ref<Node> group = VornDCreateEffectNode(
      {{.plist = "flame1.plist", .pos = {3, 4}, .scale = 2, .rotate = 30, .tpScale = 0.33},
       {.plist = "flame2.plist", .scale = {2, 1}, .tpScale = 0.33, .tp = 7, .name = "second"},
       {.plist = "flame3.plist", .zorder = -1, .delay = 0.5}},
      "Effect/UI_effect/");
  ASSERT_EQ(group->children().size(), 3u);
  // Loaded separately to learn the full number of particles. A third of it is rounded down for the
  // first effect, while `tp` sets 7 for the second and overrules its `tpScale`.
  const int whole = ParticleSystem::load("Effect/UI_effect/flame1.plist")->total();
  // The z-order of -1 puts the effect listed last in front of the others among the children, so
  // its index is 0.
  ParticleSystem &late = system(*group, 0), &first = system(*group, 1), &second = system(*group, 2);
  EXPECT_EQ(first.position(), (Point{3, 4}));
  EXPECT_EQ((Point{first.scaleX(), first.scaleY()}), (Point{2, 2}));
  EXPECT_EQ((Point{second.scaleX(), second.scaleY()}), (Point{2, 1}));
  EXPECT_EQ(first.total(), int(whole * 0.33));
  EXPECT_EQ(second.total(), 7);
  EXPECT_EQ(second.name(), "second");

  scene_->addChild(group);
  // The delay of 0.5 seconds falls between the checks at 0.4 and 0.8.
  step(0.4);
  EXPECT_GT(first.count(), 0);
  EXPECT_EQ(late.count(), 0);
  step(0.4);
  EXPECT_GT(late.count(), 0);
  // Stopping ends the supply of new particles; those already flying live out their time, hence the
  // long wait. A reset starts the supply again.
  VornDStopEffectNode(group.get());
  step(3);
  EXPECT_EQ(first.count() + second.count() + late.count(), 0);
  VornDResetEffectNode(group.get());
  step(0.4);
  EXPECT_GT(first.count(), 0);
  VornDResetEffectNode(nullptr);
}

TEST_F(EffectNodesTest, ABurstLeavesItsGroup) {
  // The last argument makes a finished effect remove itself. The group stays in the scene, empty.
  Node* group = scene_->add(VornDCreateEffectNode({{.plist = "jiangli.plist"}}, "Effect/", true));
  EXPECT_EQ(group->children().size(), 1u);
  step(4);
  EXPECT_EQ(group->children().size(), 0u);
  EXPECT_EQ(VornDCreateEffectNode({})->children().size(), 0u);
}

TEST_F(EffectNodesTest, OrnamentsMove) {
  // The node runs half an ellipse in a second, anticlockwise.
  Ref<Node> runner = make<Node>();
  scene_->addChild(VornDCreateEllipseRunNode(runner, 40, 20));
  // Half an ellipse takes a second, so after half of that the node is at the top, at x = 0 and y =
  // 20.
  step(0.5);
  EXPECT_NEAR(runner->x(), 0, 3);
  EXPECT_NEAR(runner->y(), 20, 1);

  Node* growing = scene_->add(VornDCreateActionDiamondNode(230, true));
  ASSERT_EQ(growing->children().size(), 4u);
  EXPECT_EQ(growing->children()[0]->width(), 0);
  step(1);
  // An edge of a diamond 230 wide measures 115 when complete, and after one second half of it has
  // grown.
  EXPECT_NEAR(growing->children()[0]->width(), 57.5, 2);

  // An edge of 115 has one tile. An edge of 150 has two, which overlap by 80.
  EXPECT_EQ(VornDCreateDiamondNode(230, false)->children()[0]->children().size(), 1u);
  Ref<Node> wide = VornDCreateDiamondNode(300, false);
  ASSERT_EQ(wide->children()[3]->children().size(), 2u);
  // The second tile starts at 115 - 80 = 35 and so ends at 35 + 115 = 150, the length of the edge.
  EXPECT_EQ(wide->children()[3]->children()[1]->position(), (Point{35, -57.5}));

  Node* fading = scene_->add(make<Node>());
  // One way takes a second: halfway down from 200 to 100 the opacity is 150. It then goes back and
  // forth, so the later check allows a wide range.
  VornDFadeINOUT(fading, {.beginOpacity = 200, .endOpacity = 100});
  fading->setOpacity(200);
  step(0.5);
  EXPECT_NEAR(fading->opacity(), 150, 4);
  step(2);
  EXPECT_NEAR(fading->opacity(), 200, 55);
  VornDFadeINOUT(nullptr);
}

TEST_F(EffectNodesTest, WeaponsMeetWithSparks) {
  setEdition("kest");
  Node* badge = scene_->add(VornDGetFightingEffect());
  // The two weapons turn in opposite directions, and the sparks are added when they meet, between
  // 0.5 and 0.8 seconds.
  step(0.5);
  EXPECT_LT(badge->children()[0]->rotation(), -30);
  EXPECT_GT(badge->children()[1]->rotation(), 30);
  EXPECT_EQ(badge->child("et_node"), nullptr);
  step(0.3);
  EXPECT_NE(badge->child("et_node"), nullptr);
  // Neither the badge made with `false` nor the one made in the other edition gets sparks.
  Node* calm = scene_->add(VornDGetFightingEffect(false));
  setEdition("zym");
  Node* other = scene_->add(VornDGetFightingEffect());
  step(0.8);
  EXPECT_EQ(calm->child("et_node"), nullptr);
  EXPECT_EQ(other->child("et_node"), nullptr);
  setEdition("");
}

TEST_F(EffectNodesTest, CutsPicturesToACircle) {
  auto [clip, sprite] = VornDClipCircleImg("common_bg_white.png");
  sprite->setSize(60, 60);
  scene_->addChild(clip);
  clip->setPosition(50, 50);
  draw();
  EXPECT_GT(at(50, 50).r, 200);
  // This point is inside the square of the picture, which begins at 20, but about 40 from the
  // centre, while the circle has a radius of 30.
  EXPECT_EQ(at(22, 22), kBlack);

  Sprite* standing = scene_->add(make<Sprite>("common_bg_white.png"));
  standing->setPosition(7, 9);
  // The cut takes the sprite out of the scene, so a reference of our own keeps it alive for the
  // checks that follow.
  Ref<Node> kept(standing);
  Ref<ClippingNode> cut = VornDClipCircleImg(*standing, 5);
  EXPECT_EQ(standing->parent(), nullptr);
  EXPECT_EQ(cut->parent(), scene_.get());
  EXPECT_EQ(cut->position(), (Point{7, 9}));
}

TEST_F(EffectNodesTest, MasksAndLayers) {
  // The shadow has the shape of the picture and an opacity of 200 out of 255.
  Stage::get().setDisplay({100, 100});
  scene_->add(make<DrawNode>())->fillRectangle({0, 0, 100, 100}, Color());
  Sprite* shadow = scene_->add(VornDCreateMaskSprite("common_bg_white.png"));
  shadow->setPosition(50, 50);
  draw();
  // White under black of opacity 200 leaves 255 - 200 = 55.
  EXPECT_EQ(at(50, 50), (Color{55, 55, 55}));
  EXPECT_EQ(at(2, 2), Color());
  scene_->removeAllChildren();

  scene_->addChild(VornDCreateColorLayer({30, 30}, {255, 0, 0}));
  draw();
  EXPECT_EQ(at(10, 10), kRed);
  EXPECT_EQ(VornDCheckPNG("nothing.png", "other.png"), "nothing.png");
  EXPECT_EQ(VornDGetWinSize(), (Size{100, 100}));
}

TEST_F(EffectNodesTest, ASpriteIsPressedAndMoved) {
  int pressed = 0;
  Sprite* button = scene_->add(VornDCreateButton(
      "common_bg_white.png", {.movable = true, .listener = [&](Sprite&) { ++pressed; }}));
  button->setSize(20, 20);
  button->setPosition(50, 50);
  TouchDispatcher& touch = TouchDispatcher::get();
  touch.began(1, {50, 50});
  // A pressed sprite is dimmed until the touch ends or is cancelled. Being movable, it also
  // follows the finger.
  EXPECT_EQ(button->opacity(), 128);
  touch.moved(1, {70, 60});
  EXPECT_EQ(button->position(), (Point{70, 60}));
  touch.ended(1, {70, 60});
  EXPECT_EQ(button->opacity(), 255);
  EXPECT_EQ(pressed, 1);
  // The second touch has to start where the sprite was dragged to.
  touch.began(1, {70, 60});
  // A cancelled touch restores the opacity but does not call the listener.
  touch.canceled(1);
  EXPECT_EQ(button->opacity(), 255);
  EXPECT_EQ(pressed, 1);
}

TEST_F(EffectNodesTest, TroopsAppearAndPulse) {
  Sprite* troop = scene_->add(VornDCreateTroopNode("common_bg_white.png"));
  EXPECT_EQ(troop->opacity(), 0);
  step(0.55);
  EXPECT_GT(troop->opacity(), 240) << "1 is all of it";
  step(1);
  // Later the opacity swings, so only a lower bound can be checked.
  EXPECT_GT(troop->opacity(), 100);
  EXPECT_TRUE(VornDZYMCreateTroopNode("ef_zym_gaojie")->hasActions());
}
