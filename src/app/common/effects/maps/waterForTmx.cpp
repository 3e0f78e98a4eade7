/*
 * Has the water tiles of a map's "tile" layer drawn by a program of their own with additive
 * blending. The program's inputs come from one list, which is put into a fresh state before the
 * layer gets it. Without the layer or the program the map stays as it is.
 */
#include "app/common/effects/maps/waterForTmx.h"

#include <GLES3/gl3.h>

#include <numeric>

#include "app/common/effects/maps/VornDTMXTiledMap.h"
#include "app/common/effects/programParams.h"

namespace {

// Both ends count, so the list of tiles has 23 - 5 + 1 = 19 entries.
constexpr int kFirstWaterTile = 5, kLastWaterTile = 23;
// GL_REPEAT starts the picture again for coordinates outside 0 to 1 instead of stretching its
// edge.
constexpr TexParam kRepeated{GL_LINEAR, GL_LINEAR, GL_REPEAT, GL_REPEAT};

const std::vector<ProgramParam>& waterParams() {
  // Built at the first call and never freed, so no destructor runs on it at exit. Entries with a
  // file and no value are set as textures; the length of the others decides between a single
  // number and a vector of four.
  static const auto* params = new std::vector<ProgramParam>{
      {.name = "_texture11", .file = "MainCity/citywater3.png", .texParam = kRepeated},
      {.name = "_texture12", .file = "MainCity/citywater3.png", .texParam = kRepeated},
      {.name = "_textureall", .file = "MainCity/citywater5.png", .texParam = kRepeated},
      {.name = "_zhezhao", .file = "MainCity/citywater4.png", .texParam = kRepeated},
      {.name = "_waterMask", .file = "tileMaps/World_png/World_mask.png"},
      {.name = "_niuqu_qd", .value = {-0.01}},
      {.name = "_niuqu1_qd", .value = {0.15}},
      {.name = "_niuqu2_qd", .value = {0.03}},
      {.name = "_niuqu3_qd", .value = {-0.33}},
      {.name = "_swater_ld", .value = {5}},
      {.name = "_u", .value = {-0.008}},
      {.name = "_v", .value = {0.004}},
      {.name = "_u2", .value = {-0.005}},
      {.name = "_v2", .value = {0.005}},
      {.name = "_u3", .value = {-0.04}},
      {.name = "_v3", .value = {0.005}},
      {.name = "_texture11_ST", .value = {5, 10, 0, 0}},
      {.name = "_texture12_ST", .value = {12.2, 15, 2.92, 0}},
      {.name = "_textureall_ST", .value = {5.66, 4.77, 0, 0}},
      {.name = "_zhezhao_ST", .value = {2, 1.73, 0.81, 0}},
      {.name = "_water_color", .value = {152 / 255.0, 225 / 255.0, 1, 1}},
      {.name = "_swater2_color", .value = {9 / 255.0, 9 / 255.0, 9 / 255.0, 1}},
      {.name = "_swater3_color", .value = {0, 46 / 255.0, 58 / 255.0, 1}},
  };
  return *params;
}

}  // namespace

void VornDAddWaterForTmx(VornDTMXTiledMap& tileMap) {
  TileLayer* layer = tileMap.getLayer("tile");
  Ref<Program> program =
      Program::fromFiles("shaders/worldWater/vertBytes.vsh", "shaders/worldWater/fragBytes.fsh");
  if (!layer || !program) return;
  Ref<ProgramState> state = make<ProgramState>(program);
  VornDSetProgramStateParam(*state, waterParams());
  std::vector<int> tiles(kLastWaterTile - kFirstWaterTile + 1);
  std::iota(tiles.begin(), tiles.end(), kFirstWaterTile);
  layer->initFilterLayer(tiles, state);
  layer->setFilterBlendFunc(Blend::Additive);
}
