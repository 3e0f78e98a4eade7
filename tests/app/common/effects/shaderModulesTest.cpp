// The client's own shader programs: each builds, and draws what its formula says.
#include <GLES3/gl3.h>

#include "app/common/effects/shaderModules.h"
#include "engine/base/log.h"
#include "engine/gpu/deviceTexture.h"
#include "engine/pictures/sprite.h"
#include "engine/render/drawnStage.h"
#include "engine/render/meshNode.h"
#include "engine/system/files.h"

namespace {

// `fragment` stays null where a test writes its own fragment stage and needs just the vertex
// stage.
struct Stages {
  const char *module, *vertex, *fragment = nullptr;
};

// The names are keys for shaderStage() and have to be spelled as the modules spell them, odd
// spellings included. A key that isn't found gives an empty source and not an error, so a typing
// mistake shows up when the program is built.
constexpr Stages kPrograms[] = {
    {"ShockWaveShader", "vert", "frag"},
    {"battle3DShader", "vert", "frag"},
    {"battle3DShader", "vert", "blur_frag"},
    {"cloudShader", "vert", "frag"},
    {"cloudShader", "maskVert", "maskFrag"},
    {"duelShader", "skinVertBytes", "fragBytes"},
    {"duelShader", "normal3dVertBytes", "normal3dFragBytes"},
    {"duelShader", "normalVertBytes", "normalFragBytes"},
    {"gridShader", "vertBytes", "fragBytes"},
    {"imageStyleShader", "vertBytes", "fragBytes"},
    {"imageStyleShader", "vertBytes", "fragBytesPKM"},
    {"lightMap3d", "vertBytes", "fragBytes"},
    {"lightMap3d", "noSkinedVertBytes", "fragBytes"},
    {"lightMap3d", "vertBytes", "noSpecularMapfragBytes"},
    {"lightMap3d", "noSkinedVertBytes", "noSpecularMapfragBytes"},
    {"lightMapNormal3d", "vertBytes", "fragBytes"},
    {"lightMapNormal3d", "noSkinedVertBytes", "fragBytes"},
    {"lightNormalMesh", "vertBytes", "fragBytes"},
    {"lightNormalMesh", "noSkinedVertBytes", "fragBytes"},
    {"lightShader", "vertBytes", "fragBytes"},
    {"maskCloudShader", "vertBytes", "fragBytes"},
    {"pve3DMaskBalckShader", "vert", "frag"},
    {"pve3DMaskLineShader", "vert", "frag"},
    {"pve3DMaskShader", "vert", "frag"},
    {"pve3DMaskShader2", "vert", "frag"},
    {"pve3DMaskShadowShader", "vert", "frag"},
    {"rainShader", "vert", "frag"},
    {"rectMaskCloudShader", "vertBytes", "fragBytes"},
    {"uniformColorShader", "vertBytes", "fragBytes"},
    {"warFogBrightness", "vertBytes", "fragBytes"},
    {"warFogDownSolid", "vertBytes", "fragBytes"},
    {"warFogLeftSolid", "vertBytes", "fragBytes"},
    {"warFogRightSolid", "vertBytes", "fragBytes"},
    {"warFogShader", "vertBytes", "fragBytes"},
    {"warFogShader2", "vertBytes", "fragBytes"},
    {"warFogSolid", "vertBytes", "fragBytes"},
    {"warFogUpSolid", "vertBytes", "fragBytes"},
    {"wireFrameShader", "vertBytes", "fragBytes"},
};

// These are whole programs of the module "shaderTest", fetched by one name with shaderProgram()
// and not as two stages.
constexpr const char* kNamedPrograms[] = {"simpleLightSkinnedMesh",
                                          "simpleLightSpecularSkinnedMesh", "silhouetteSkinnedMesh",
                                          "simpleShadowSkinnedMesh", "pqlTest"};

class ShaderModulesTest : public DrawnStage {
 protected:
  // Shows a square that fills the stage and is `units` wide, seen from the front.
  Ref<ProgramState> show(const char* module, const char* vertex, const char* fragment,
                         double units = 100) {
    return show({shaderStage(module, vertex), shaderStage(module, fragment)}, units);
  }
  Ref<ProgramState> show(const ShaderSources& sources, double units = 100) {
    // The former mesh goes first, so the pixels read later come from the new program alone.
    scene_->removeAllChildren();
    Ref<ProgramState> state =
        make<ProgramState>(make<Program>("tested", sources.vertBytes, sources.fragBytes));
    mesh_ = scene_->add(make<MeshNode>(state));
    // Four corners make two triangles. The texture coordinates have v = 1 at the bottom, so a
    // picture's first row is at the top. The four weights of 0.25 sum to 1, and the fourth index
    // is 59, the last joint, so the far end of the palette is used too.
    const float u = float(units);
    mesh_->updateData({.positions = {0, 0, 0, u, 0, 0, 0, u, 0, u, u, 0},
                       .texCoords = {0, 1, 1, 1, 0, 0, 1, 0},
                       .normals = {0, 0, 1, 0, 0, 1, 0, 0, 1, 0, 0, 1},
                       .tangents = {1, 0, 0, 1, 0, 0, 1, 0, 0, 1, 0, 0},
                       .binormals = {0, 1, 0, 0, 1, 0, 0, 1, 0, 0, 1, 0},
                       .blendWeights = std::vector<float>(16, 0.25f),
                       .blendIndices = {0, 0, 0, 59, 0, 0, 0, 59, 0, 0, 0, 59, 0, 0, 0, 59},
                       .triangles = {{0, 1, 2, 1, 3, 2}},
                       .dimensions = 3});
    // Whatever `units` is, the square covers 100 pixels. Programs that work with positions can so
    // be shown in cells: with 2 units, a cell is 50 pixels wide.
    mesh_->setScale(100 / units);
    mesh_->setCovering();
    // A white texel leaves the products with it unchanged, so tests that don't care about the
    // picture can ignore it.
    mesh_->setTexture(plain(Color()));
    // Joints that move nothing.
    std::vector<float> joints(60 * 12);
    // A joint is three rows of four floats, and the ones at 0, 5 and 10 are its diagonal. 60
    // joints make 180 vectors.
    for (std::size_t i = 0; i < joints.size(); i += 12)
      joints[i] = joints[i + 5] = joints[i + 10] = 1;
    state->setVec4Array("u_matrixPalette", joints.data(), 180);
    return state;
  }
  // Shows a value that the vertex stage passes on, as a colour: -1 is black, 1 is full brightness.
  Ref<ProgramState> showHandedOn(const std::string& vertex, const std::string& declared,
                                 const std::string& value) {
    // `declared` has to match an output of the vertex stage in type and name, or the program
    // doesn't link. `value` is pasted in as GLSL, so it can be an expression. A component of 0
    // comes out as 0.5.
    return show({vertex, "in " + declared + ";\nvoid main() { fragColor = vec4(" + value +
                             " * 0.5 + 0.5, 1); }\n"});
  }
  // A texture whose red is the column of each texel, and whose green is its row from the top.
  static Ref<Texture> places() {
    // With 256 columns and rows, a colour tells which texel was read: red 0.2 means a fifth of the
    // way from the left.
    std::vector<std::uint8_t> pixels;
    for (int y = 0; y < 256; ++y)
      for (int x = 0; x < 256; ++x)
        pixels.insert(pixels.end(), {std::uint8_t(x), std::uint8_t(y), 0, 255});
    return Texture::fromPixels(256, 256, pixels.data());
  }
  static Ref<Texture> plain(Color c) {
    const std::uint8_t pixel[] = {c.r, c.g, c.b, c.a};
    return Texture::fromPixels(1, 1, pixel);
  }
  void expect(int x, int y, double r, double g, double b) {
    const Color c = at(x, y);
    // 0.012 is about three of the 255 steps of a channel, which leaves room for how devices round.
    EXPECT_NEAR(c.r / 255.0, r, 0.012) << "red at " << x << ", " << y;
    EXPECT_NEAR(c.g / 255.0, g, 0.012) << "green at " << x << ", " << y;
    EXPECT_NEAR(c.b / 255.0, b, 0.012) << "blue at " << x << ", " << y;
  }
  void expect(int x, int y, double gray) { expect(x, y, gray, gray, gray); }

  // The scene owns the mesh, and the next show() removes it. Whoever needs it for longer has to
  // hold a Ref.
  MeshNode* mesh_ = nullptr;
};

}  // namespace

TEST_F(ShaderModulesTest, AllProgramsBuild) {
  LogRecorder log;
  // use() is called as well, so that the program really gets built. The name in the message tells
  // which one failed.
  auto build = [](const std::string& name, const ShaderSources& sources) {
    EXPECT_TRUE(make<Program>(name, sources.vertBytes, sources.fragBytes)->use()) << name;
  };
  for (const Stages& s : kPrograms)
    build(std::string(s.module) + " " + s.fragment,
          {shaderStage(s.module, s.vertex), shaderStage(s.module, s.fragment)});
  for (const char* name : kNamedPrograms) build(name, shaderProgram("shaderTest", name));
  // The arrays of lights in this module are sized by these defines, so they have to come before
  // the source of both stages. With and without normal mapping, and with and without joints, this
  // makes four programs.
  const std::string lights =
      "#define MAX_DIRECTIONAL_LIGHT_NUM 1\n#define MAX_POINT_LIGHT_NUM 2\n"
      "#define MAX_SPOT_LIGHT_NUM 1\n";
  for (const std::string& defines : {lights, "#define USE_NORMAL_MAPPING\n" + lights})
    for (const char* vertex : {"vertBytes", "noSkinedVertBytes"})
      build(defines + vertex, {defines + shaderStage("lightNormalMesh", vertex),
                               defines + shaderStage("lightNormalMesh", "fragBytes")});
  EXPECT_TRUE(log.errors().empty());
  // Unknown names give an empty source or no program, and the caller has to check for it. A module
  // can be named with its full path or, as above, by its last part.
  EXPECT_EQ(shaderStage("app.common.shader.nothing", "vert"), "");
  EXPECT_FALSE(shaderProgram("app.common.shader.shaderTest", "nothing"));
  EXPECT_FALSE(shaderProgram("app.common.shader.cloudShader")) << "it has no program of its own";
  EXPECT_TRUE(shaderProgram("app.common.shader.gridShader", "__default"));
}

TEST_F(ShaderModulesTest, JointsMoveTheMesh) {
  Ref<ProgramState> state = show("battle3DShader", "vert", "frag");
  state->setVec4("c_color", 1, 0.5, 1, 0.5);
  // The last of the four joints moves by 100 and has a weight of a quarter.
  std::vector<float> joints(60 * 12);
  for (std::size_t i = 0; i < joints.size(); i += 12)
    joints[i] = joints[i + 5] = joints[i + 10] = 1;
  // The fourth number of a joint's first row is its shift in x. A quarter of 100 moves the square
  // by 25, so pixel 24 is empty and pixel 26 is covered. The colour's alpha of 0.5 halves its
  // channels over black.
  joints[59 * 12 + 3] = 100;
  state->setVec4Array("u_matrixPalette", joints.data(), 180);
  draw();
  expect(24, 50, 0);
  expect(26, 50, 0.5, 0.25, 0.5);
  // A weight of 0 ends the list. The weights before it sum to less than 1, which shrinks the mesh.
  Mesh mesh = mesh_->mesh();
  // Just the first weight, 0.6, still counts, although two weights of 0.25 follow the zero. The
  // square shrinks to 60 pixels: 58 is inside and 62 outside. The opacity of 127.5 halves the
  // colours once more.
  for (std::size_t i = 0; i < 16; i += 4) {
    mesh.blendWeights[i] = 0.6f;
    mesh.blendWeights[i + 1] = 0;
  }
  mesh_->updateData(mesh);
  mesh_->setOpacity(127.5);
  draw();
  expect(58, 58, 0.25, 0.125, 0.25);
  expect(62, 50, 0);
}

TEST_F(ShaderModulesTest, BlursByATentOfWeights) {
  // One bright pixel in a row of nine.
  std::vector<std::uint8_t> row(9 * 4, 255);
  // The row starts as opaque white. Clearing three channels and not the fourth keeps alpha at 1,
  // so what changes is brightness alone.
  for (int i = 0; i < 9; ++i)
    if (i != 4)
      row[std::size_t(i) * 4] = row[std::size_t(i) * 4 + 1] = row[std::size_t(i) * 4 + 2] = 0;
  Ref<ProgramState> state = show("battle3DShader", "vert", "blur_frag", 90);
  state->setVec4("c_color", 1, 1, 1, 1);
  state->setVec2("resolution", 9, 1);
  state->setFloat("sampleNum", 2);
  Ref<Texture> picture = Texture::fromPixels(9, 1, row.data());
  // Without this, filtering would mix neighbouring texels by itself and add to the blur that is
  // measured.
  static_cast<DeviceTexture&>(*picture).setSampling(GL_NEAREST, GL_NEAREST, GL_CLAMP_TO_EDGE,
                                                    GL_CLAMP_TO_EDGE);
  mesh_->setTexture(picture);
  // A texel is about 11 pixels wide, so 50 lies in the bright one, 39 in its neighbour and 27 in
  // the one after that. The bright texel weighs a half for itself, a quarter for its neighbour,
  // and nothing two texels away. With radius 0 it isn't spread at all.
  state->setFloat("blurRadius", 2);
  draw();
  expect(50, 50, 0.5);
  expect(39, 50, 0.25);
  expect(27, 50, 0);
  state->setFloat("blurRadius", 0);
  draw();
  expect(50, 50, 1);
  expect(38, 50, 0);
}

TEST_F(ShaderModulesTest, DrawsTheLinesOfAGrid) {
  for (const char* module : {"gridShader", "wireFrameShader"}) {
    Ref<ProgramState> state = show(module, "vertBytes", "fragBytes", 2);
    state->setVec4("color", 1, 0.5, 0, 1);
    // The square is two cells wide, so a line runs through pixel position 50. Its strength falls
    // evenly to 0 over 4 pixels: the middle of pixel 50 is 0.5 away, which gives 1 - 0.5 / 4 =
    // 0.875, and pixel 52 is 2.5 away, which gives 0.375.
    state->setFloat("thickness", 4);
    draw();
    // The middles of the pixels lie half a pixel beside the line.
    expect(50, 25, 0.875, 0.4375, 0);
    expect(52, 25, 0.375, 0.1875, 0);
    expect(55, 25, 0);
    expect(25, 49, 0.875, 0.4375, 0);
  }
}

TEST_F(ShaderModulesTest, ShiftsColoursTowardsATarget) {
  struct Case {
    Color texel;
    double hue, saturation, value, time;
    double r, g, b;
  };
  // Saturation and value are factors that move from 1 to their target while `time` runs to
  // `timeDuration`. Half way to 0 and 0.9 they are 0.5 and 0.95: the brightest channel is 0.8 *
  // 0.95 = 0.76 and the others are half of it, 0.38. Mixing the two end colours would give 0.36
  // instead. A time of 9 stays at the target, and a value above full brightness is cut to 1.
  const Case cases[] = {
      {{204, 0, 0}, 180, 1, 1, 2, 0, 0.8, 0.8},
      {{204, 0, 0}, 360, 1, 1, 9, 0.8, 0, 0},
      {{204, 0, 0}, 0, 0, 0.9, 2, 0.72, 0.72, 0.72},
      {{204, 0, 0}, 0, 0, 0.9, 1, 0.76, 0.38, 0.38},
      {{255, 255, 255}, 0, 1, 1, 0, 1, 1, 1},  // full brightness stays as it is
      {{255, 0, 0}, 0, 1, 1, 2, 1, 0, 0},
      {{255, 0, 0}, 0, 1, 3, 2, 1, 0, 0},
  };
  const Stages stages[] = {{"duelShader", "skinVertBytes", "fragBytes"},
                           {"duelShader", "normal3dVertBytes", "normal3dFragBytes"},
                           {"duelShader", "normalVertBytes", "normalFragBytes"}};
  for (const Stages& s : stages) {
    Ref<ProgramState> state = show(s.module, s.vertex, s.fragment);
    state->setFloat("timeDuration", 2);
    for (const Case& c : cases) {
      mesh_->setTexture(plain(c.texel));
      state->setInt("isShow", 1);
      state->setFloat("time", c.time);
      state->setVec3("alterHSV", c.hue, c.saturation, c.value);
      draw();
      expect(50, 50, c.r, c.g, c.b);
      // Switched off, the program has to hand the texel on exactly, so this compares without a
      // tolerance.
      state->setInt("isShow", 0);
      draw();
      EXPECT_EQ(at(50, 50), c.texel);
    }
  }
}

TEST_F(ShaderModulesTest, LightsTheCompanions) {
  Ref<ProgramState> state = show(shaderProgram("shaderTest", "simpleLightSkinnedMesh"));
  mesh_->setTexture(plain({102, 204, 0}));
  state->setVec3("u_AmbientLightColor", 0.5, 0.5, 0.5);
  // The direction runs from the light to the surface and needn't have length 1. It meets the
  // normal at 45 degrees, hence the 0.7071. Green gets the ambient half alone: 0.8 * 0.5 = 0.4.
  state->setVec3("u_DirLightDirection", -1, 0, -1);
  state->setVec3("u_DirLightColor", 0.5, 0, 0);
  draw();
  expect(50, 50, 0.4 * (0.5 + 0.5 * 0.7071), 0.4, 0);

  state = show(shaderProgram("shaderTest", "simpleLightSpecularSkinnedMesh"));
  // Black takes away the ambient and diffuse parts, so the highlight is all that is left. Light
  // and eye are both straight above the pixel, which makes it full strength, scaled by the
  // specular picture: 0.6 * 127 / 255 = 0.3.
  mesh_->setTexture(plain(kBlack));
  state->setVec3("u_DirLightDirection", 0, 0, -1);
  state->setVec3("u_DirLightColor", 0.6, 0.6, 0.6);
  state->setVec3("u_eyePos", 50, 50, 1000);
  state->setTexture("u_specularTex", plain({255, 127, 0}));
  draw();
  expect(50, 50, 0.6, 0.3, 0);

  state = show(shaderProgram("shaderTest", "silhouetteSkinnedMesh"));
  // The bytes are divided by 255 so that the result can be compared exactly.
  state->setVec4("u_silhouetteColor", 111 / 255.0, 83 / 255.0, 99 / 255.0, 1);
  draw();
  EXPECT_EQ(at(50, 50), (Color{111, 83, 99}));

  state = show(shaderProgram("shaderTest", "pqlTest"));
  Mesh mesh = mesh_->mesh();
  // Read as hue, saturation and lightness, (1/3, 1, 0.25) is a pure green of 2 * 0.25 = 0.5. The
  // fourth number, 0, doesn't hide the mesh.
  for (int i = 0; i < 4; ++i) mesh.colors.insert(mesh.colors.end(), {1 / 3.f, 1, 0.25f, 0});
  mesh_->updateData(mesh);
  draw();
  expect(50, 50, 0, 0.5, 0);
}

TEST_F(ShaderModulesTest, ShadowsFallOnTheGround) {
  Ref<ProgramState> state = show(shaderProgram("shaderTest", "simpleShadowSkinnedMesh"));
  // Seen from above, points further back are higher on the screen.
  const float fromAbove[] = {1, 0, 0, 0, 0, 0, 1, 0, 0, -1, 0, 0, 0, 50, 0, 1};
  // OpenGL takes matrices column by column, so the last four numbers are the shift. On the screen
  // y becomes 50 - z, and the height of a point doesn't show. The mesh stands upright at z = 0, on
  // the line y = 50, and its shadow falls behind it: 60 is covered and 40 is not.
  state->setMat4("u_matMV", fromAbove);
  state->setVec2("u_rotate", 1, 0);
  draw();
  expect(50, 60, 1);
  expect(90, 80, 0);
  expect(50, 40, 0);
}

TEST_F(ShaderModulesTest, FogThinsOutAsItsCellSays) {
  struct Case {
    const char* module;
    int x, y;
    double density;
  };
  // Pixel middles lie at half numbers, so 25 is as far from the lower edge as 74 is from the upper
  // or right one: 25.5. That is why the fogs for down, up and right share the density 0.295. The
  // left one has a course of its own and ends at `init`, 0.25.
  const Case cases[] = {
      {"warFogSolid", 50, 50, 1},         {"warFogDownSolid", 50, 0, 0.95},
      {"warFogDownSolid", 50, 25, 0.295}, {"warFogDownSolid", 50, 75, 0.008},
      {"warFogUpSolid", 50, 74, 0.295},   {"warFogRightSolid", 74, 50, 0.295},
      {"warFogRightSolid", 0, 50, 0},     {"warFogLeftSolid", 25, 50, 0.623},
      {"warFogLeftSolid", 99, 50, 0.25},  {"warFogShader2", 50, 50, 0.131},
      {"warFogShader2", 90, 50, 0.375},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.module);
    // One unit across, so positions in the square are shares of a cell.
    Ref<ProgramState> state = show(c.module, "vertBytes", "fragBytes", 1);
    state->setFloat("init", 0.25);
    state->setFloat("step_", 0.5);
    draw();
    expect(c.x, c.y, c.density);
  }

  show("warFogShader", "vertBytes", "fragBytes", 3);
  Mesh mesh = mesh_->mesh();
  // With the same coordinate at the four corners, it is constant over the square, and differences
  // between pixels come from their positions. Pixels 76 and 23 lie at 2.295 and 0.705, both 0.795
  // from the middle at 1.5, yet their densities differ.
  std::fill(mesh.texCoords.begin(), mesh.texCoords.end(), 1.5f);
  mesh_->updateData(mesh);
  draw();
  expect(50, 50, 1);
  expect(58, 58, 1);
  expect(4, 50, 0);
  expect(76, 50, 0.000);  // the fog ends nearer on this side than on the left
  expect(23, 50, 0.745);

  Ref<ProgramState> state = show("warFogBrightness", "vertBytes", "fragBytes");
  state->setVec4("u_brightColor", 1, 1, 0, 1);
  state->setVec4("u_darkColor", 0, 0, 1, 1);
  // The middle of pixel 24 lies at 0.245 of the width. At rate 1 that is the share of the bright
  // colour. At rate 0 the shares are exchanged, and the bright colour gets 0.755.
  state->setFloat("u_rate", 1);
  draw();
  expect(24, 50, 0.245, 0.245, 0.755);
  state->setFloat("u_rate", 0);
  draw();
  expect(24, 24, 0.755, 0.755, 0.245);
}

TEST_F(ShaderModulesTest, CloudsKeepToTheirArea) {
  // `u_in` chooses whether the clouds fill the diamond or what lies around it. The two pictures
  // complement each other: on the soft edge 0.231 + 0.269 = 0.5, which is the alpha of `u_color`.
  for (bool isInside : {true, false}) {
    Ref<ProgramState> state = show("cloudShader", "vert", "frag");
    mesh_->setTexture(plain({255, 127, 0}));
    state->setVec4("u_color", 1, 1, 1, 0.5);
    state->setVec2("u_size", 100, 100);
    state->setVec2("u_imgSize", 50, 50);
    state->setVec2("u_center", 0.5, 0.5);
    state->setVec2("u_centerSize", 0.6, 0.4);
    state->setFloat("u_in", isInside);
    draw();
    expect(50, 50, isInside ? 0.5 : 0, isInside ? 0.25 : 0, 0);
    expect(5, 50, isInside ? 0 : 0.5, isInside ? 0 : 0.25, 0);
    // Near the middle of the soft edge, at the diamond's right corner.
    expect(65, 42, isInside ? 0.231 : 0.269, isInside ? 0.116 : 0.134, 0);

    // The mask draws its plain colour in the same area, without a picture.
    state = show("cloudShader", "maskVert", "maskFrag");
    state->setVec4("u_color", 0, 1, 0, 0.5);
    state->setVec2("u_center", 0.5, 0.5);
    state->setVec2("u_centerSize", 0.6, 0.4);
    state->setFloat("u_in", isInside);
    draw();
    expect(50, 50, 0, isInside ? 0.5 : 0, 0);
  }

  // `toShare` turns the square's 0 to 100 into 0 to 1, the range of texture coordinates.
  const float toShare[] = {0.01f, 0, 0, 0, 0, 0.01f, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
  const float same[] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
  Ref<ProgramState> state = show("maskCloudShader", "vertBytes", "fragBytes");
  state->setTexture("u_texMask", plain({51, 0, 0}));
  state->setTexture("u_texCloud", plain({102, 102, 0}));
  state->setMat4("T_to_W", toShare);
  state->setVec4("u_mask_Wha", 100, 100, 0.5, 0);
  // The green of 0.5 makes green half of red in the result, although both are equal in the cloud's
  // texel. Blue stays 0, as the texel has none.
  state->setVec4("u_color", 1, 0.5, 1, 1);
  draw();
  expect(50, 50, 0.64, 0.32, 0);

  state = show("rectMaskCloudShader", "vertBytes", "fragBytes");
  const float toCells[] = {0.1f, 0, 0, 0, 0, 0.1f, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
  state->setMat4("W_to_G", same);
  state->setMat4("G_to_W", toCells);
  state->setMat4("T_to_W", toShare);
  // With the factor 0.1, the area from 2 to 8 covers the pixels 20 to 80. So 14 lies outside, and
  // 30 is already at the full cloud alpha of 0.5.
  state->setVec4("u_maskArea", 2, 2, 8, 8);
  state->setTexture("u_texCloud", plain({255, 255, 0}));
  state->setFloat("u_cloudAlpha", 0.5);
  draw();
  expect(50, 50, 0.5, 0.5, 0);
  expect(14, 50, 0);
  expect(30, 50, 0.5, 0.5, 0);
}

TEST_F(ShaderModulesTest, MasksOfTheStages) {
  struct Case {
    const char* module;
    Color texel;
    double r, g, b;
  };
  const Case cases[] = {
      {"pve3DMaskLineShader", {255, 255, 255}, 0.5, 0.25, 0},
      {"pve3DMaskShader", {0, 0, 0}, 0.8, 0.8 * 19 / 255, 0.8 * 19 / 255},
      {"pve3DMaskShader", {255, 255, 255}, 0, 0, 0},
      {"pve3DMaskShader2", {0, 0, 0}, 1, 1, 1},
      {"pve3DMaskShader2", {255, 255, 255}, 0.4, 0.4, 0.4},
      {"pve3DMaskShadowShader", {255, 102, 0, 255}, 0.5, 0.2, 0},
      {"pve3DMaskShadowShader", {255, 255, 255, 70}, 0, 0, 0},
  };
  // The modules get the same uniforms, whichever of them their formula uses, so one loop serves
  // them all.
  for (const Case& c : cases) {
    SCOPED_TRACE(c.module);
    Ref<ProgramState> state = show(c.module, "vert", "frag");
    mesh_->setTexture(plain(c.texel));
    // The odd spelling is the uniform's name. Changing it here alone would leave the sampler
    // without this picture.
    state->setTexture("textrue2", plain(c.texel));
    state->setFloat("alpha", 0.8);
    state->setVec4("line_color", 1, 0.5, 0, 0.5);
    draw();
    expect(50, 50, c.r, c.g, c.b);
  }

  // The black mask only shows over something bright.
  show("warFogSolid", "vertBytes", "fragBytes");
  // The next show() empties the scene, which would destroy this white square. The Ref keeps it
  // alive until it is added again, behind the mask. The mask then lets 1 - 0.8 = 0.2 of the white
  // through.
  Ref<Node> white(mesh_);
  show("pve3DMaskBalckShader", "vert", "frag")->setFloat("alpha", 0.8);
  scene_->addChild(white, -1);
  draw();
  expect(50, 50, 0.2);
}

TEST_F(ShaderModulesTest, EffectsOfTheScreen) {
  // The program halves the saturation.
  Ref<ProgramState> state = show("imageStyleShader", "vertBytes", "fragBytes");
  // Red has its middle gray at 0.5, and the result lies half way to it: 0.75 for red and 0.25 for
  // the others. A gray has no saturation to lose and has to come back unchanged.
  mesh_->setTexture(plain(kRed));
  draw();
  expect(50, 50, 0.75, 0.25, 0.25);
  mesh_->setTexture(plain({90, 90, 90}));
  draw();
  EXPECT_EQ(at(50, 50), (Color{90, 90, 90}));
  state = show("imageStyleShader", "vertBytes", "fragBytesPKM");
  mesh_->setTexture(plain(kRed));
  // Here the alpha comes from the red of a second picture. 51 / 255 = 0.2 scales the colour above
  // to 0.15 and 0.05.
  state->setTexture("mask_texture", plain({51, 0, 0}));
  draw();
  expect(50, 50, 0.15, 0.05, 0.05);

  // A white rectangle in a coloured area, with a soft edge around it.
  state = show("uniformColorShader", "vertBytes", "fragBytes", 10);
  state->setVec4("u_color", 1, 0, 0, 1);
  // The square is 10 units wide, so pixel 31 lies at 3.15, inside the rectangle, and 24 at 2.45,
  // outside it. Pixel 27 is at 2.75, half way through an edge that runs from 2.5 to 3, and so is
  // half white.
  state->setVec4("u_cutout", 3, 3, 7, 7);
  draw();
  expect(31, 50, 1);
  expect(24, 50, 1, 0, 0);
  expect(27, 50, 1, 0.5, 0.5);

  // Nothing is drawn where there is no drop.
  state = show("rainShader", "vert", "frag");
  // No density has been set yet, so this first picture has to stay empty.
  draw();
  for (int x = 0; x < 100; x += 7) expect(x, 40, 0);
  state->setFloat("u_densty", 4);
  state->setFloat("u_time", 1);
  draw();
  int drops = 0;
  for (int x = 0; x < 100; ++x) drops += at(x, 40).r > 0;
  // The bounds are wide on purpose: they ask for some drops with gaps between them and not for an
  // exact pattern.
  EXPECT_GT(drops, 5);
  EXPECT_LT(drops, 95);
  // A drop shows what lies beside it, and shines on one side.
  mesh_->setTexture(places());
  // The picture's colours are places, so they show how far a drop bends the view. Pixel 36 has its
  // middle at 0.365 of the width but shows column 0.448. The picture has no blue, so the blue of
  // 0.056 has to come from the shine.
  state->setFloat("u_seed", 0.3);
  draw();
  expect(36, 20, 0.448, 0.841, 0.056);  // running drops
  expect(30, 51, 0.386, 0.529, 0.054);
  // A still drop in the first cell of the rain's grid. Further drops lie at places that depend on
  // how the device rounds.
  state->setFloat("u_seed", 0.033);
  draw();
  expect(4, 97, 0.078, 0.040, 0.027);

  // The ring shows the picture from further out, so a border between two colours moves towards the
  // middle.
  const std::uint8_t halves[] = {255, 0, 0, 255, 0, 255, 0, 255};
  state = show("ShockWaveShader", "vert", "frag");
  // The two texels blend into each other around the middle, so at x = 60 reading further right
  // gives more green.
  mesh_->setTexture(Texture::fromPixels(2, 1, halves));
  state->setFloat("u_wh", 1);
  state->setFloat("anchorY", 0.5);
  state->setFloat("u_time", 0.1);
  draw();
  // y = 5 is far from the ring and serves as the undisturbed picture to compare with.
  const Color calm = at(60, 5);
  const Color bent = at(60, 50);
  EXPECT_GT(bent.g, calm.g);
}

TEST_F(ShaderModulesTest, AShockWaveHasTwoRingsThatWeakenWithAge) {
  struct Case {
    double time;
    int x;
    double further;  // how much further right the picture is read, as a share of its width
  };
  // At time 0.3 two places close to each other, 57 and 64, are both shifted by about 0.01, and 90
  // isn't reached yet. At time 0.6 the wave is further out, and its shift is about half as large.
  const Case cases[] = {
      {0.3, 64, 0.0096}, {0.3, 57, 0.0100}, {0.3, 68, 0.0059}, {0.3, 90, 0.0000}, {0.6, 79, 0.0048},
  };
  Ref<ProgramState> state = show("ShockWaveShader", "vert", "frag");
  state->setFloat("u_wh", 2);
  state->setFloat("anchorY", 0.25);
  for (const Case& c : cases) {
    // Black up to this pixel, and full red from five pixels further on.
    std::vector<std::uint8_t> row;
    // The ramp rises by 51 per pixel and so from 0 to 1 over 0.05 of the width. The brightness at
    // the pixel is therefore the shift times 20: 0.0096 is 0.96 pixels and gives 0.192.
    for (int x = 0; x < 100; ++x)
      row.insert(row.end(), {std::uint8_t(std::clamp(x - c.x, 0, 5) * 51), 0, 0, 255});
    mesh_->setTexture(Texture::fromPixels(100, 1, row.data()));
    state->setFloat("u_time", c.time);
    draw();
    // `anchorY` counts from the top, so 0.25 is at 75 from below. Pixel 74 is beside that height,
    // where the wave runs almost straight sideways and the shift is all in x.
    expect(c.x, 74, c.further * 20, 0, 0);
  }
}

TEST_F(ShaderModulesTest, CloudsDriftAndRepeat) {
  Ref<ProgramState> state = show("cloudShader", "vert", "frag");
  mesh_->setTexture(places());
  state->setVec4("u_color", 1, 1, 1, 1);
  state->setVec2("u_size", 100, 100);
  state->setVec2("u_imgSize", 50, 100);
  state->setVec2("u_pos", 2.1, 2);
  state->setVec2("u_offset", 0.1, 0);
  state->setVec2("u_originOffset", 0, 0.2);
  state->setVec2("u_v", 0.1, 0);
  // The speed of 0.1 takes 0.3 from the column in 3 seconds: 0.71 becomes 0.41. After 10 seconds
  // it has moved by one whole picture, and the repeated picture looks as it did at the start. The
  // row stays, as the speed in y is 0.
  for (auto [time, right] : {std::pair(0, 0.71), {3, 0.41}, {10, 0.71}}) {
    state->setFloat("u_time", time);
    draw();
    expect(20, 30, right, 0.505, 0);
  }
}

TEST_F(ShaderModulesTest, MeshesShowTheirPicturesUpsideDown) {
  const Stages stages[] = {{"battle3DShader", "vert"},
                           {"duelShader", "skinVertBytes"},
                           {"duelShader", "normal3dVertBytes"},
                           {"lightMap3d", "vertBytes"},
                           {"lightMap3d", "noSkinedVertBytes"},
                           {"lightMapNormal3d", "vertBytes"},
                           {"lightMapNormal3d", "noSkinedVertBytes"},
                           {"lightNormalMesh", "vertBytes"},
                           {"lightNormalMesh", "noSkinedVertBytes"},
                           {"pve3DMaskShader", "vert"},
                           {"pve3DMaskShader2", "vert"},
                           {"pve3DMaskShadowShader", "vert"},
                           {"shaderTest", "vertBytes"},
                           {"shaderTest", "skinVertBytes"},
                           {"shaderTest", "simpleLightStaticVertBytes"},
                           {"shaderTest", "simpleLightSkinnedVertBytes"}};
  for (const Stages& s : stages) {
    SCOPED_TRACE(std::string(s.module) + " " + s.vertex);
    // The vertex stage turns v into 1 - v. The middle of pixel (19, 79) has the coordinates
    // (0.195, 0.205) and hands on (0.195, 0.795), shown as 0.195 / 2 + 0.5 = 0.6 and 0.795 / 2 +
    // 0.5 = 0.9.
    showHandedOn(shaderStage(s.module, s.vertex), "vec2 TextureCoordOut",
                 "vec3(TextureCoordOut, 0)");
    draw();
    expect(19, 79, 0.6, 0.9, 0.5);
  }
}

TEST_F(ShaderModulesTest, LightIsHandedOnAsTheSurfaceSeesIt) {
  const std::string lights =
      "#define MAX_DIRECTIONAL_LIGHT_NUM 1\n#define MAX_POINT_LIGHT_NUM 1\n"
      "#define MAX_SPOT_LIGHT_NUM 1\n";
  const std::string mapped = "#define USE_NORMAL_MAPPING\n" + lights;
  struct Case {
    const char *module, *vertex;
    // A name that ends in "[1]" is an output array with one element. The declaration needs the
    // size, and the value is then read from element 0.
    std::string defines, name;
    double x, y, z;
  };
  // The surface is turned by 90 degrees: its tangent points up, its binormal left. The joints turn
  // it by another 90 degrees. The lights and the eye are to the right of the pixel, and directions
  // point right.
  const Case cases[] = {
      {"shaderTest", "vertBytes", "", "v_normal", 0, 0, 1},
      {"shaderTest", "simpleLightStaticVertBytes", "", "v_eyePos", 0, -1, 0},
      {"shaderTest", "simpleLightStaticVertBytes", "", "v_lightDir", 0, -1, 0},
      {"shaderTest", "simpleLightStaticVertBytes", "", "v_tagent", 0, 1, 0},
      {"lightMap3d", "noSkinedVertBytes", "", "Normal", 0, 0, 1},
      {"lightMap3d", "vertBytes", "", "Normal", 1, 0, 0},  // x and z exchanged, joints ignored
      {"lightMapNormal3d", "noSkinedVertBytes", "", "tangentLightPos", 0, -1, 0},
      {"lightMapNormal3d", "vertBytes", "", "Tangent", -1, 0, 0},
      {"lightMapNormal3d", "vertBytes", "", "tangentViewPos", -1, 0, 0},
      {"lightNormalMesh", "noSkinedVertBytes", lights, "v_normal", 0, 0, 1},
      {"lightNormalMesh", "vertBytes", lights, "v_vertexToSpotLightDirection[1]", 1, 0, 0},
      {"lightNormalMesh", "noSkinedVertBytes", mapped, "v_dirLightDirection[1]", 0, -1, 0},
      {"lightNormalMesh", "noSkinedVertBytes", mapped, "v_vertexToPointLightDirection[1]", 0, -1,
       0},
      {"lightNormalMesh", "vertBytes", mapped, "v_vertexToSpotLightDirection[1]", -1, 0, 0},
      {"lightNormalMesh", "vertBytes", mapped, "v_spotLightDirection[1]", -1, 0, 0},
  };
  std::vector<float> joints;
  // The rows give x' = 100 - y and y' = x, a quarter turn. The shift of 100 brings the turned
  // square back onto the stage. All 60 joints are equal, so the weights don't matter.
  for (int i = 0; i < 60; ++i) joints.insert(joints.end(), {0, -1, 0, 100, 1, 0, 0, 0, 0, 0, 1, 0});
  for (const Case& c : cases) {
    SCOPED_TRACE(std::string(c.module) + " " + c.vertex + " " + c.name);
    const std::size_t bracket = c.name.find('[');
    const std::string value = bracket == c.name.npos ? c.name : c.name.substr(0, bracket) + "[0]";
    Ref<ProgramState> state = showHandedOn(c.defines + shaderStage(c.module, c.vertex),
                                           "vec3 " + c.name, "normalize(" + value + ")");
    Mesh mesh = mesh_->mesh();
    // With this frame a direction to the right, (1, 0, 0), has the parts 0 along the tangent, -1
    // along the binormal and 0 along the normal: (0, -1, 0). After the joints' turn the tangent
    // points left, and the same direction becomes (-1, 0, 0).
    mesh.tangents = {0, 1, 0, 0, 1, 0, 0, 1, 0, 0, 1, 0};
    mesh.binormals = {-1, 0, 0, -1, 0, 0, -1, 0, 0, -1, 0, 0};
    mesh_->updateData(mesh);
    state->setVec4Array("u_matrixPalette", joints.data(), 180);
    // 50.5 is the height of the pixel's middle, so the way to these places is exactly to the
    // right.
    for (const char* place :
         {"u_eyePos", "u_PointLightSourcePosition", "u_SpotLightSourcePosition"})
      state->setVec3(place, 80, 50.5, 0);
    for (const char* right : {"u_lightDir", "lightPos", "viewPos", "u_DirLightSourceDirection",
                              "u_SpotLightSourceDirection"})
      state->setVec3(right, 1, 0, 0);
    draw();
    expect(50, 50, c.x / 2 + 0.5, c.y / 2 + 0.5, c.z / 2 + 0.5);
  }
}

TEST_F(ShaderModulesTest, LitMeshes) {
  struct Case {
    const char *vertex, *fragment;
    int blinn;
    double r, g, b;
  };
  // The light and the eye are 45 degrees apart, and the normal points at the eye.
  const double phong = 0.7071, blinn = 0.9239;
  // The mesh is blue, so red and green show the highlight alone, while blue adds the ambient 0.2
  // and the diffuse 0.8 * 0.7071. Phong compares the reflected light with the eye, 45 degrees
  // apart. Blinn compares the normal with the direction half way between light and eye, 22.5
  // degrees away, which gives 0.9239. In the last case the red specular picture removes the green
  // highlight.
  const Case cases[] = {
      {"noSkinedVertBytes", "noSpecularMapfragBytes", 0, phong, phong, 0.2 + 0.8 * phong + phong},
      {"noSkinedVertBytes", "noSpecularMapfragBytes", 1, blinn, blinn, 1},
      {"noSkinedVertBytes", "fragBytes", 2, phong, 0, 0.2 + 0.8 * phong},
  };
  for (const Case& c : cases) {
    Ref<ProgramState> state = show("lightMap3d", c.vertex, c.fragment);
    mesh_->setTexture(plain(kBlue));
    state->setVec3("lightAmbient", 0.2, 0.2, 0.2);
    state->setVec3("lightDiffuse", 0.8, 0.8, 0.8);
    state->setVec3("lightSpecular", 1, 1, 1);
    state->setVec3("lightColor", 1, 1, 1);
    // Seen from pixel 50, the light is as far to the right as it is above. At such distances the
    // angle is practically the same over the whole square.
    state->setVec3("lightPos", 1000050.5, 50.5, 1000000);
    state->setVec3("viewPos", 50.5, 50.5, 1000000);
    state->setFloat("brightness", 1);
    state->setInt("blinn", c.blinn);
    state->setTexture("specularMap", plain(kRed));
    state->setFloat("u_alpha", 0.5);
    draw();
    expect(50, 50, c.r, c.g, std::min(1.0, c.b));
    // Nothing is drawn when the node's opacity is below `u_alpha`.
    mesh_->setOpacity(100);
    // 100 / 255 = 0.39, which is less than 0.5.
    draw();
    expect(50, 50, 0);
  }

  // The light comes from the side, so only normals that point sideways are lit.
  Ref<ProgramState> state = show("lightMapNormal3d", "noSkinedVertBytes", "fragBytes");
  state->setVec3("lightDiffuse", 1, 1, 1);
  state->setVec3("lightPos", 1e6, 50, 0);
  state->setVec3("viewPos", 50, 50, 1000);
  state->setFloat("brightness", 1);
  // A normal is stored as (n + 1) / 2, so 255 is 1 and 128 is nearly 0. The first picture points
  // to the right, straight at the light, and the second out of the screen, at a right angle to it.
  for (auto [normal, light] : {std::pair(Color{255, 128, 128}, 1.0), {Color{128, 128, 255}, 0.0}}) {
    state->setTexture("normalMap", plain(normal));
    draw();
    expect(50, 50, light);
  }

  const std::string lights = "#define MAX_DIRECTIONAL_LIGHT_NUM 1\n#define MAX_POINT_LIGHT_NUM 1\n";
  state = show({lights + shaderStage("lightNormalMesh", "vertBytes"),
                lights + shaderStage("lightNormalMesh", "fragBytes")});
  state->setVec3("u_AmbientLightSourceColor", 0.2, 0.2, 0.2);
  state->setVec3("u_DirLightSourceColor", 0.5, 0, 0);
  state->setVec3("u_DirLightSourceDirection", 0, 0, -1);
  state->setVec3("u_PointLightSourceColor", 0, 0.8, 0);
  state->setVec3("u_PointLightSourcePosition", 50.5, 50.5, 10);
  // The light hangs 10 above the middle and fades as 1 - (10 / 20)^2 = 0.75, so green is 0.2 + 0.8
  // * 0.75 = 0.8. Pixel 80 is 30 away, past the range, and keeps the ambient green. Red is 0.2 +
  // 0.5 at both pixels, since a directional light doesn't fade.
  state->setFloat("u_PointLightSourceRange", 20);
  draw();
  expect(50, 50, 0.7, 0.8, 0.2);
  expect(80, 50, 0.7, 0.2, 0.2);

  // A spotlight only lights its cone, with the mesh's normals and with those of a picture.
  for (const char* mapping : {"", "#define USE_NORMAL_MAPPING\n"}) {
    const std::string spot = std::string(mapping) + "#define MAX_SPOT_LIGHT_NUM 1\n";
    state = show({spot + shaderStage("lightNormalMesh", "noSkinedVertBytes"),
                  spot + shaderStage("lightNormalMesh", "fragBytes")});
    // This texel is a normal straight out of the surface, the same as the mesh's own, so both
    // rounds have to give the same values.
    state->setTexture("u_normalTex", plain({128, 128, 255}));
    state->setVec3("u_SpotLightSourceColor", 0.8, 0.8, 0.8);
    state->setVec3("u_SpotLightSourcePosition", 50.5, 50.5, 50);
    state->setVec3("u_SpotLightSourceDirection", 0, 0, -1);
    // The cone is given as cosines. Pixel 80 is 30 to the side and 50 below the light: 50 / 58.3 =
    // 0.86 is less than 0.9, so it is dark. The middle is in the full light, faded by 1 - (50 /
    // 100)^2 = 0.75 to 0.6.
    state->setVec2("u_SpotLightSourceCone", 0.9, 0.95);
    state->setFloat("u_SpotLightSourceRange", 100);
    draw();
    expect(50, 50, 0.6);
    expect(80, 50, 0);
  }
}
