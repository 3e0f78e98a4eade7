// Nodes that draw meshes of their own, and shader programs made from a `Material`.
#include <GLES3/gl3.h>

#include <cmath>

#include "app/common/effects/customMesh.h"
#include "app/common/effects/maps/curveNode.h"
#include "app/common/effects/materialProgram.h"
#include "app/common/effects/waveNode.h"
#include "engine/base/log.h"
#include "engine/render/drawnStage.h"

namespace {

// Draws to a real surface and reads single pixels back with `at`. The pictures are made in memory,
// in one colour, so the colour of a pixel tells whether the mesh covers that point.
class CustomDrawingTest : public DrawnStage {
 protected:
  static Ref<SpriteFrame> plain(Color c, int width, int height) {
    std::vector<std::uint8_t> pixels;
    // Four bytes go in for each pixel, so the buffer has the width * height * 4 bytes that the
    // texture is made from.
    for (int i = 0; i < width * height; ++i) pixels.insert(pixels.end(), {c.r, c.g, c.b, c.a});
    Ref<SpriteFrame> frame = make<SpriteFrame>();
    frame->texture = Texture::fromPixels(width, height, pixels.data());
    frame->area = {0, 0, double(width), double(height)};
    frame->size = {double(width), double(height)};
    return frame;
  }
};

}  // namespace

TEST_F(CustomDrawingTest, APictureWaves) {
  Ref<MeshNode> wave = VornDCreateWaveNode(plain(kGreen, 80, 40));
  ASSERT_TRUE(wave);
  EXPECT_EQ(wave->mesh().vertexCount(), 42);
  scene_->addChild(wave);
  // The picture now covers x from 10 to 90 and y from 30 to 70. With a wave of 4 points, the edges
  // at x = 88 move between 26 and 34 and between 66 and 74, so the probes at 28, 32, 67 and 71 can
  // change while 50 stays green and 76 stays black.
  wave->setPosition(10, 30);
  draw();
  EXPECT_EQ(at(12, 50), kGreen);
  // The wave is a tenth of the picture's height at the free end, and smaller towards the other.
  const std::vector<Color> before = {at(88, 28), at(88, 32), at(88, 67), at(88, 71)};
  int changes = 0;
  for (int i = 0; i < 8; ++i) {
    Stage::get().frame(0.05);
    draw();
    EXPECT_EQ(at(12, 68), kGreen);
    EXPECT_EQ(at(88, 50), kGreen);
    EXPECT_EQ(at(88, 76), kBlack);
    // A single frame may happen to look like the first, so it is enough that one of the eight
    // differs.
    changes += std::vector<Color>{at(88, 28), at(88, 32), at(88, 67), at(88, 71)} != before;
  }
  EXPECT_GT(changes, 0);
  EXPECT_FALSE(VornDCreateWaveNode(Ref<SpriteFrame>()));
}

TEST_F(CustomDrawingTest, ALineRunsAlongABorder) {
  // Moved by 10 and enlarged 20 times, this square reaches from 10 to 90 on the screen, and its
  // band lies between 6 and 10. Hence the probe at y = 8.
  const std::vector<Point> border = {{0, 0}, {4, 0}, {4, 4}, {0, 4}};
  Ref<CurveNode> line =
      VornDCreateCurveNode(plain(Color(), 128, 8), {.posArray = border, .color = {255, 0, 0, 127}});
  ASSERT_TRUE(line);
  scene_->addChild(line);
  line->setPosition(10, 10);
  line->setScale(20);
  draw();
  // The band lies outside the border and is 0.2 units wide, which is 4 points here.
  EXPECT_NEAR(at(50, 8).r, 127, 2);
  EXPECT_EQ(at(50, 50), kBlack);
  EXPECT_EQ(at(50, 2), kBlack);
  // The picture repeats every 1.789 units.
  const Mesh& mesh = line->mesh();
  // Each point of the line has two vertices, that is four numbers. Dividing and multiplying by 4
  // rounds the middle down to the start of such a pair.
  const std::size_t half = mesh.texCoords.size() / 2 / 4 * 4;
  // Adds up the distances between the second vertices of neighbouring pairs, which is the length
  // of one side of the band up to the middle.
  double length = 0;
  for (std::size_t i = 4; i <= half; i += 4)
    length += std::hypot(mesh.positions[i + 2] - mesh.positions[i - 2],
                         mesh.positions[i + 3] - mesh.positions[i - 1]);
  EXPECT_NEAR(mesh.texCoords[half], length / (128 / 71.554), 0.01);

  // An empty border is ignored together with its colour: the old red line stays.
  line->updateData({}, kGreen);
  draw();
  EXPECT_NEAR(at(50, 8).r, 127, 2) << "no border, no change";
  // The smaller square ends at 10 + 2 * 20 = 50, so x = 30 is covered and x = 70 no longer is.
  line->updateData({{0, 0}, {2, 0}, {2, 2}, {0, 2}}, kGreen);
  draw();
  EXPECT_EQ(at(30, 8), kGreen);
  EXPECT_EQ(at(70, 8), kBlack);
  EXPECT_FALSE(VornDCreateCurveNode(Ref<SpriteFrame>(), {}));
}

TEST_F(CustomDrawingTest, AMeshWithItsOwnProgram) {
  // `uTransform` and `fragColor` are used here without being declared, so whatever builds the
  // program has to supply them.
  const ShaderSources sources = {
      "in vec4 a_position, a_color; out vec4 color;"
      "void main() { color = a_color; gl_Position = uTransform * a_position; }",
      "in vec4 color; uniform float strength; uniform mat4 swapped;"
      "void main() { fragColor = swapped * color * strength; }"};
  const Mesh mesh{.positions = {0, 0, 60, 0, 0, 60},
                  .colors = {1, 0, 0, 1, 1, 0, 0, 1, 1, 0, 0, 1}};
  // The matrix exchanges red and green, and the strength halves the result, so the red triangle
  // gives a green of about 127. The matrix is symmetric and reads the same by rows and by columns.
  // The last entry matches no uniform and does no harm.
  const std::vector<ProgramParam> param = {
      {.name = "strength", .value = {0.5}},
      {.name = "swapped", .value = {0, 1, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1}},
      {.name = "nothing", .value = {1, 2, 3}}};
  Ref<MeshNode> node = VornDCreateMeshNode(mesh, {60, 60}, {.sources = sources}, param);
  ASSERT_TRUE(node);
  EXPECT_EQ(node->size(), (Size{60, 60}));
  scene_->addChild(node);
  draw();
  EXPECT_NEAR(at(10, 10).g, 127, 1);
  // The slanted side runs along x + y = 60, so this point lies outside the triangle.
  EXPECT_EQ(at(50, 50), kBlack);
  // Without automatic cleaning, the node keeps its mesh when it leaves the stage.
  node->setAutoClean(false);
  node->removeFromParent();
  scene_->addChild(node);
  draw();
  EXPECT_NEAR(at(10, 10).g, 127, 1);
  // Cleaning does not end the node's use: the next draw still shows the mesh.
  node->clean();
  draw();
  EXPECT_NEAR(at(10, 10).g, 127, 1);
  EXPECT_FALSE(glIsEnabled(GL_SCISSOR_TEST)) << "the frame would be cut on its way to the window";

  Ref<MeshNode> other = make<MeshNode>();
  EXPECT_EQ(VornDCreateMeshNode(mesh, {}, {.vert = "shaders/gray.none", .frag = "shaders/none"}),
            nullptr);
  // An existing node does not make up for a missing shader. With usable sources, the node passed
  // in is filled and returned instead of a new one.
  EXPECT_EQ(VornDCreateMeshNode(mesh, {}, {}, {}, other), nullptr);
  EXPECT_EQ(VornDCreateMeshNode(mesh, {}, {.sources = sources}, {}, other), other);
}

TEST_F(CustomDrawingTest, MaterialsShareTheirPrograms) {
  const char* module = "app.common.shader.shaderTest";
  const Material material{.shaderPath = module,
                          .shaderName = "silhouetteSkinnedMesh",
                          .params = {{.name = "u_silhouetteColor", .value = {1, 0, 0, 1}},
                                     {.name = "u_nothing", .value = {1, 2, 3}}}};
  Ref<ProgramState> first = VornDCreateGLProgramStateByMaterial(material);
  Ref<ProgramState> second = VornDCreateGLProgramStateByMaterial(material);
  ASSERT_TRUE(first && second);
  // Each call makes a state of its own, while the program behind both states is the same object.
  // It is kept under the module path, a colon and the shader name.
  EXPECT_NE(first, second);
  EXPECT_EQ(&first->program(), &second->program());
  EXPECT_EQ(Program::cached(std::string(module) + ":silhouetteSkinnedMesh").get(),
            &first->program());
  EXPECT_TRUE(first->use());
  // With both flags set, the state gets a separate program, and the shared one keeps its place in
  // the cache.
  Ref<ProgramState> own = VornDCreateGLProgramStateByMaterial(material, true, true);
  EXPECT_NE(&own->program(), &first->program());
  EXPECT_EQ(Program::cached(std::string(module) + ":silhouetteSkinnedMesh").get(),
            &first->program());

  // Without a shader name, the path alone is the key.
  VornDCreateGLProgramStateByMaterial({.shaderPath = "app.common.shader.gridShader"});
  EXPECT_TRUE(Program::cached("app.common.shader.gridShader"));
  LogRecorder log;
  // An unknown shader name gives no state and leaves exactly one error in the log.
  EXPECT_FALSE(VornDCreateGLProgramStateByMaterial({.shaderPath = module, .shaderName = "none"}));
  EXPECT_EQ(log.errors().size(), 1u);
}
