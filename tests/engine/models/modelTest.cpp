// Models from glTF files: how their joints move, how they are drawn, and how broken files are
// handled.
#include <cstring>

#include "engine/base/log.h"
#include "engine/models/modelNode.h"
#include "engine/render/drawnStage.h"
#include "engine/system/digest.h"

namespace {

// Lays the values out one after another as they are in memory, so T must be a plain number type.
// It has to be named, as plain literals would otherwise be taken as int: bytes<float>({0, 1})
// gives 8 bytes. glTF data is little-endian, and so must the machine be.
template <class T>
std::string bytes(std::initializer_list<T> values) {
  return std::string(reinterpret_cast<const char*>(values.begin()), values.size() * sizeof(T));
}

// A square of 10 by 10, attached to the second joint, which is 20 above the first one. Within a
// second the first joint moves up by 30, and the second one turns half way round. The comments
// beside the data tell at which byte each part begins.
std::string file(const std::string& from = "", const std::string& to = "") {
  // The byteOffset of each accessor below repeats these positions, so a change in one part shifts
  // the later numbers in both places. The last part starts at 156 and has two matrices of 64
  // bytes, which makes 284 in all.
  const std::string data =
      bytes<float>({0, 0, 0, 10, 0, 0, 0, 10, 0, 10, 10, 0}) +                         // 0: corners
      bytes<std::uint16_t>({0, 1, 2, 1, 3, 2}) +                                       // 48
      bytes<std::uint8_t>({1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0}) +          // 60: joints
      bytes<std::uint8_t>({255, 0, 0, 0, 255, 0, 0, 0, 255, 0, 0, 0, 255, 0, 0, 0}) +  // 76
      bytes<float>({0, 1}) +                    // 92: seconds
      bytes<float>({0, 0, 0, 0, 30, 0}) +       // 100: movements
      bytes<float>({0, 0, 0, 1, 0, 0, 1, 0}) +  // 124: turns
      bytes<float>({1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1,
                    1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1});  // 156
  std::string json = R"({"asset": {"version": "2.0"},
    "nodes": [{"mesh": 0, "skin": 0}, {"name": "upper", "translation": [0, 20, 0]},
              {"name": "root", "children": [1]}],
    "meshes": [{"name": "cloth", "primitives": [{"indices": 1, "attributes":
      {"POSITION": 0, "JOINTS_0": 2, "WEIGHTS_0": 3}}]}],
    "skins": [{"joints": [2, 1], "inverseBindMatrices": 7}],
    "animations": [{"samplers": [{"input": 4, "output": 5}, {"input": 4, "output": 6}],
      "channels": [{"sampler": 0, "target": {"node": 2, "path": "translation"}},
                   {"sampler": 1, "target": {"node": 1, "path": "rotation"}}]}],
    "accessors": [
      {"bufferView": 0, "componentType": 5126, "type": "VEC3", "count": 4},
      {"bufferView": 0, "byteOffset": 48, "componentType": 5123, "type": "SCALAR", "count": 6},
      {"bufferView": 0, "byteOffset": 60, "componentType": 5121, "type": "VEC4", "count": 4},
      {"bufferView": 0, "byteOffset": 76, "componentType": 5121, "type": "VEC4", "count": 4,
       "normalized": true},
      {"bufferView": 0, "byteOffset": 92, "componentType": 5126, "type": "SCALAR", "count": 2},
      {"bufferView": 0, "byteOffset": 100, "componentType": 5126, "type": "VEC3", "count": 2},
      {"bufferView": 0, "byteOffset": 124, "componentType": 5126, "type": "VEC4", "count": 2},
      {"bufferView": 0, "byteOffset": 156, "componentType": 5126, "type": "MAT4", "count": 2}],
    "bufferViews": [{"buffer": 0, "byteLength": )" +
                     std::to_string(data.size()) + R"(}],
    "buffers": [{"byteLength": )" +
                     std::to_string(data.size()) +
                     R"(, "uri": "data:application/octet-stream;base64,)" + base64Encode(data) +
                     "\"}]}";
  // Changes the first match only, so a text that occurs several times hits its first use. A text
  // that isn't found leaves the file whole, and a test that expects a refusal then fails.
  if (const std::size_t at = json.find(from); !from.empty() && at != json.npos)
    json.replace(at, from.size(), to);
  return json;
}

// The colour serves as the program's name and, as text, as its red, green and blue. The shader
// takes three rows of the palette for each joint, hence 180 for 60 joints, and joint 1 uses rows 3
// to 5. It follows the first joint only and ignores weights, which is enough here as each corner
// hangs on one joint with full weight.
Ref<ProgramState> plain(const char* color) {
  return make<ProgramState>(
      make<Program>(color,
                    "#define SKINNING_JOINT_COUNT 60\n"
                    "in vec3 a_position; in vec4 a_blendIndex;\n"
                    "uniform vec4 u_matrixPalette[180];\n"
                    "void main() { int r = int(a_blendIndex.x) * 3; vec4 p = vec4(a_position, 1);\n"
                    "  gl_Position = uTransform * vec4(dot(p, u_matrixPalette[r]), dot(p, "
                    "u_matrixPalette[r + 1]),"
                    " dot(p, u_matrixPalette[r + 2]), 1); }\n",
                    "void main() { fragColor = vec4(" + std::string(color) + ", 1); }\n"));
}

class ModelTest : public DrawnStage {};

}  // namespace

TEST(ModelFileTest, PosesItsJointsAtAnyFrame) {
  std::string error;
  Ref<Model> model = Model::read(file(), "", error);
  ASSERT_TRUE(model) << error;
  // One second of animation counts as 30 frames.
  EXPECT_EQ(model->frames(), 30);
  std::vector<Model::Palette> palettes;
  struct Case {
    double frame;
    float x, y;  // where the pose moves the corner (10, 0)
  };
  // At frame 15 the root is up by 15 and the upper joint has made a quarter turn, so (10, 0)
  // becomes (0, 10) and lands at 15 + 20 + 10 = 45. At 30 the half turn gives -10, at 30 + 20 =
  // 50. Frame 99 is past the end and keeps the last pose.
  for (const Case& c : {Case{0, 10, 20}, {15, 0, 45}, {30, -10, 50}, {99, -10, 50}}) {
    model->pose(c.frame, palettes);
    // A joint takes 12 floats, three rows of four, so the second joint starts at 12. The fourth
    // number in a row is the shift.
    const float* rows = &palettes[0][12];
    EXPECT_NEAR(rows[0] * 10 + rows[3], c.x, 1e-4) << c.frame;
    EXPECT_NEAR(rows[4] * 10 + rows[7], c.y, 1e-4) << c.frame;
  }
}

TEST(ModelFileTest, RefusesABrokenFileWithAReason) {
  // Each change breaks one rule: an index past the end of a list, a wrong type of data, a joint
  // that the corners need but the skin lacks, a node that is its own child or is listed twice, a
  // negative index, or text that isn't JSON. The count of 4000000000 corners would take 48 billion
  // bytes, more than 32 bits can hold. An offset of 280 leaves 4 of the 284 bytes for matrices
  // that need 128.
  const std::pair<const char*, const char*> changes[] = {
      {R"("indices": 1)", R"("indices": 99)"},
      {R"("POSITION": 0)", R"("POSITION": 4)"},
      {R"("count": 4)", R"("count": 4000000000)"},
      {R"("byteOffset": 156)", R"("byteOffset": 280)"},
      {R"("joints": [2, 1])", R"("joints": [2])"},
      {R"("joints": [2, 1])", R"("joints": [2, 7])"},
      {R"("children": [1])", R"("children": [2])"},
      {R"("children": [1])", R"("children": [1, 1])"},
      {R"("sampler": 1)", R"("sampler": -5)"},
      {R"("mesh": 0)", R"("mesh": 3)"},
      {R"("bufferView": 0)", R"("bufferView": 8)"},
      {R"({"asset")", R"("asset")"},
  };
  for (const auto& [from, to] : changes) {
    std::string error;
    EXPECT_FALSE(Model::read(file(from, to), "", error)) << to;
    EXPECT_FALSE(error.empty()) << to;
  }
  LogRecorder log;
  // A file that can't be found gives no node and a log line with its path.
  EXPECT_FALSE(ModelNode::fromFile("sprite3d/nobody.glb"));
  EXPECT_TRUE(log.has("sprite3d/nobody.glb"));
}

TEST_F(ModelTest, DrawsEachMeshThroughItsOwnProgram) {
  std::string error;
  Ref<ModelNode> model = make<ModelNode>(Model::read(file(), "", error));
  scene_->addChild(model);
  // Puts the square at 40 to 50 across and 20 to 30 up, so (45, 25) is inside it and (45, 35) just
  // above.
  model->setPosition(40, 0);
  draw();
  EXPECT_EQ(at(45, 25), kBlack);  // the mesh isn't drawn without a program
  model->meshes()[0]->setProgram(plain("0, 1, 0"));
  draw();
  EXPECT_EQ(at(45, 25), kGreen);
  EXPECT_EQ(at(45, 35), kBlack);
  model->run(model->frames(0, 30));
  // Runs 1.1 seconds, which is past the animation's end at 1 second. The last pose covers 30 to 40
  // across and 40 to 50 up.
  for (int i = 0; i < 11; ++i) Stage::get().frame(0.1);
  draw();
  EXPECT_EQ(at(35, 45), kGreen);  // moved up and turned over
  EXPECT_EQ(at(45, 25), kBlack);
  model->setFrame(0);
  // Half a turn about the upright axis swings the square to 30 to 40 across, with its back to the
  // viewer.
  model->setRotation3D({0, 180, 0});
  draw();
  EXPECT_EQ(at(35, 25), kBlack);  // the back of the square isn't drawn
  model->setTwoSided(true);
  draw();
  EXPECT_EQ(at(35, 25), kGreen);
}
