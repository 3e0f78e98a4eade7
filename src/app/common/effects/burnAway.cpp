/*
 * Makes a node's pictures burn away by drawing them with a shader program whose progress value
 * falls from 0 to -1. Starting the tab runs setOnFire, which gives each usable child picture its
 * own program state and hides the other children. The tab's update then lowers the value in all
 * those states together, and hides the node at the end. Both steps share one Fire object, which
 * the tab's functions keep alive.
 */
#include "app/common/effects/burnAway.h"

#include <algorithm>
#include <cmath>

#include "app/common/effects/framePlace.h"
#include "app/common/effects/programParams.h"
#include "app/common/effects/sharedPrograms.h"

namespace {

constexpr char kNormal[] = "shaders/normal.vsh";

// A texture of soft light and dark spots, the same in every run.
Ref<Texture> noise() {
  constexpr int kSide = 64, kWaves = 5;
  // Computed on the first call and shared by later ones.
  static Ref<Texture> texture = [] {
    std::vector<std::uint8_t> pixels;
    for (int y = 0; y < kSide; ++y)
      for (int x = 0; x < kSide; ++x) {
        double sum = 0;
        // Each wave fits the side, so that the picture repeats without a seam.
        for (int wave = 1; wave <= kWaves; ++wave)
          sum += std::sin(2 * M_PI * (wave * x + (7 - wave) * y) / kSide + wave * wave) +
                 std::sin(2 * M_PI * ((6 - wave) * x - wave * y) / kSide + 3 * wave);
        // The ten sines add up to between -10 and 10. Times 28 and around 127 that could reach
        // from -153 to 407, hence the clamp to the range of a byte.
        auto light = std::uint8_t(std::clamp(127 + sum * 28, 0.0, 255.0));
        pixels.insert(pixels.end(), {light, light, light, 255});
      }
    return Texture::fromPixels(kSide, kSide, pixels.data());
  }();
  return texture;
}

// Sets the burning program on the node's pictures. Returns the program's states, one for each
// picture, because each picture has its own place in its texture.
std::vector<Ref<ProgramState>> setOnFire(Node& node) {
  Ref<Program> program = sharedProgram("vornd_burn_away", kNormal, "shaders/burnAway.fsh");
  std::vector<Ref<ProgramState>> states;
  for (const Ref<Node>& child : node.children()) {
    auto* sprite = dynamic_cast<Sprite*>(child.get());
    // An Image named Image_1 is passed over, so it has no frame here and is hidden along with
    // children that aren't pictures.
    auto* image = child->name() == "Image_1" ? nullptr : dynamic_cast<Image*>(child.get());
    const Ref<SpriteFrame> frame = sprite ? sprite->frame() : image ? image->frame() : nullptr;
    // If the program can't be made, this hides each child, and the list of states stays empty.
    if (!frame || !program) {
      child->setVisible(false);
      continue;
    }
    auto state = make<ProgramState>(program);
    setPictureArea(*state, *frame);
    // _RJ_value starts at 0, the same value at which Fire::left begins, so the first update
    // continues without a jump.
    VornDSetProgramStateParam(*state, {{.name = "_Noise", .texture = noise()},
                                       {.name = "_Noise_ST", .value = {5, 7, 0.43, 0.43}},
                                       {.name = "_RJ_value", .value = {0}},
                                       {.name = "_Main_color", .value = {1, 1, 1, 1}},
                                       {.name = "_BK_value", .value = {0.96}},
                                       {.name = "_BK_qiangdu", .value = {1.02}},
                                       {.name = "_BK_color", .value = {0.125, 0.08534484, 0, 1}},
                                       {.name = "_power", .value = {-0.3}},
                                       {.name = "_Day_color", .value = {1, 1, 1, 1}}});
    if (sprite) sprite->setProgram(state);
    if (image) image->setProgram(state);
    states.push_back(state);
  }
  return states;
}

}  // namespace

Tab tabRongjieShader(Node& node) {
  // The node is held weakly: the tab may outlive it, and must not keep it alive.
  struct Fire : Object {
    Weak<Node> node;
    std::vector<Ref<ProgramState>> states;
    // Runs downwards from 0 to -1, one unit per second, and goes to the shader unchanged.
    double left = 0;
  };
  auto fire = make<Fire>();
  fire->node = Weak<Node>(&node);
  return {{"s1",
           [fire](Context&) {
             if (fire->node) fire->states = setOnFire(*fire->node.get());
           }},
          {"update",
           [fire](Context&, double seconds) {
             // After the end the tab goes on running, but updates do nothing more.
             if (fire->left <= -1) return;
             // The limit makes the last value exactly -1 however long a frame takes: steps of 0.4
             // seconds give -0.4, -0.8 and -1.
             fire->left = std::max(fire->left - seconds, -1.0);
             for (const Ref<ProgramState>& state : fire->states)
               state->setFloat("_RJ_value", fire->left);
             // Reached once, in the update that arrives at -1, so code that shows the node again
             // later isn't overruled.
             if (fire->left <= -1 && fire->node) fire->node->setVisible(false);
           }},
          {"event", g_t::empty_event}};
}
