// Running lights, the glow of VIP marks, and effects on the bones of a model.
#include "app/common/effects/boneEffects.h"
#include "app/common/effects/lightEffect.h"
#include "app/common/effects/nodeProgram.h"
#include "engine/base/log.h"
#include "engine/render/drawnStage.h"
#include "engine/render/meshNode.h"

namespace {

class LightEffectTest : public DrawnStage {
 protected:
  void step(double seconds) {
    // The margin of 1e-9 keeps rounding errors in `t` from adding a frame: 0.4 seconds are 24
    // frames.
    for (double t = 0; t < seconds - 1e-9; t += 1 / 60.0) Stage::get().frame(1 / 60.0);
  }
  std::vector<std::string> children(const Node& node) {
    std::vector<std::string> names;
    // Joins the name and the number of children, as in "effect_vip_bling_top 2", so one comparison
    // checks both.
    for (const Ref<Node>& child : node.children())
      names.push_back(child->name() + " " + std::to_string(child->children().size()));
    return names;
  }
};

using Names = std::vector<std::string>;

}  // namespace

TEST_F(LightEffectTest, ATimeRunsRestsAndRunsAgain) {
  // The shader program shows the value of `t` as a shade of gray.
  Ref<ProgramState> state = make<ProgramState>(make<Program>(
      "time", "in vec4 a_position; void main() { gl_Position = uTransform * a_position; }",
      "uniform float t; void main() { fragColor = vec4(vec3(t), 1); }"));
  MeshNode* node = scene_->add(make<MeshNode>(state));
  node->updateData({.positions = {0, 0, 100, 0, 0, 100}});
  // The value first rests at `vEnd` for `delay1`, then climbs from `vBegin`. After 1 second it has
  // climbed for 0.5: 0.2 + 0.8 * 0.5 = 0.6. It reaches 1 at 1.5 seconds, rests for `delay2` until
  // 2.5, and starts again: at 2.75 it is 0.2 + 0.8 * 0.25 = 0.4.
  VornSetUTime(node, "t", {.vBegin = 0.2, .vEnd = 1, .delay1 = 0.5, .delay2 = 1, .speed = 0.8});
  auto shown = [&] {
    draw();
    return at(10, 10).r / 255.0;
  };
  step(0.4);
  EXPECT_NEAR(shown(), 1, 0.01) << "it waits at its end";
  step(0.6);
  EXPECT_NEAR(shown(), 0.6, 0.03);
  step(0.8);
  EXPECT_NEAR(shown(), 1, 0.01);
  step(0.95);
  EXPECT_NEAR(shown(), 0.4, 0.05);
  VornSetUTime(nullptr, "t", {});
}

TEST_F(LightEffectTest, ALightRunsAcrossAPicture) {
  const std::uint8_t gray[] = {100, 100, 100, 255};
  Ref<SpriteFrame> frame = make<SpriteFrame>();
  frame->texture = Texture::fromPixels(1, 1, gray);
  frame->area = {0, 0, 1, 1};
  frame->size = {100, 50};
  Sprite* sprite = scene_->add(make<Sprite>());
  sprite->setFrame(frame);
  sprite->setPosition(50, 50);
  ASSERT_TRUE(VornDCreateLightEffect(*sprite, 1, 0, 0.2));
  auto findLight = [&] {
    draw();
    // The search starts above the picture's own 100, so an unlit row gives -1 and not some pixel
    // of the picture.
    int best = -1, most = 110;
    for (int x = 0; x < 100; ++x)
      if (at(x, 50).r > most) most = at(x, 50).r, best = x;
    return best;
  };
  EXPECT_EQ(findLight(), -1) << "at rest it is outside";
  step(0.2);
  const int first = findLight();
  EXPECT_GE(first, 0);
  step(0.15);
  EXPECT_GT(findLight(), first + 20);
  // The picture is 50 high around y 50, so it ends at 75.
  EXPECT_EQ(at(50, 80), kBlack) << "only on the picture";
  step(0.7);
  EXPECT_EQ(findLight(), -1);
  EXPECT_EQ(VornDCreateLightEffect(*scene_), nullptr);
}

TEST_F(LightEffectTest, VipMarksGlowByTheirLevel) {
  Node* mark = scene_->add(make<Node>());
  mark->setSize(40, 20);
  VornDGetVIPEffectByLv(*mark, 3);
  EXPECT_EQ(children(*mark), Names());
  // A call replaces what the one before it added. Level 12 therefore has no "bg" node, although
  // level 9 had put one there.
  VornDGetVIPEffectByLv(*mark, 9);
  EXPECT_EQ(children(*mark), (Names{"effect_vip_bling_bg 1", "effect_vip_bling_top 2"}));
  EXPECT_EQ(mark->children()[0]->position(), (Point{20, 10}));
  VornDGetVIPEffectByLv(*mark, 12);
  EXPECT_EQ(children(*mark), (Names{"effect_vip_bling_top 3"}));
  VornDGetVIPEffectByLv(*mark, 40);
  EXPECT_EQ(children(*mark), (Names{"effect_vip_bling_bg 1", "effect_vip_bling_top 4"}));
}

TEST_F(LightEffectTest, GroupsOfEffectsOnBones) {
  Node* model = scene_->add(make<Node>());
  Node* hand = model->add(make<Node>("hand"));
  const std::vector<EffectGroup> cfg = {
      {"magic",
       {{"tail", {{.pu = "spark"}}}, {"hand", {{.pu = "spark", .scale = 2}, {.pu = "smoke"}}}}},
      {"rest", {{"hand", {{.pu = "snow"}}}}}};
  LogRecorder log;
  // Neither the unknown group nor the missing bone "tail" stops the rest: the two effects on
  // "hand" are still made.
  VornDCreatePuEffectGroups(*model, {"magic", "unknown"}, cfg);
  EXPECT_TRUE(log.has("bone not found:tail"));
  ASSERT_EQ(hand->children().size(), 2u);
  EXPECT_EQ(hand->children()[0]->scale(), 2);
  // Hiding keeps the nodes on the bone. "rest" was never created, and naming it here does no harm.
  VornHidePuEffect(*model, {"magic", "rest"});
  EXPECT_FALSE(hand->children()[0]->isVisible());
  // Creating a group that is merely hidden shows its nodes again and adds none, so the count stays
  // at 2.
  VornDCreatePuEffectGroups(*model, {"magic"}, cfg);
  EXPECT_EQ(hand->children().size(), 2u);
  EXPECT_TRUE(hand->children()[0]->isVisible());
  // With `true` the nodes are removed, so the next creation has to build them anew.
  VornHidePuEffect(*model, {"magic"}, true);
  EXPECT_EQ(hand->children().size(), 0u);
  VornDCreatePuEffectGroups(*model, {"magic"}, cfg);
  EXPECT_EQ(hand->children().size(), 2u);
  EXPECT_EQ(VornDCreateOnePu(*model, "foot", {.pu = "spark"}), nullptr);
}
