// A figure of a glTF 2.0 file: meshes by name, the joints that move them, and one animation.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/object.h"
#include "engine/gpu/canvas.h"
#include "engine/gpu/meshBuffers.h"

class Model : public Object {
 public:
  // The file's figure, read once while it is used and a while longer. Null, and the reason in the
  // log, when it can't be read.
  static Ref<Model> load(std::string_view file);
  // From the bytes of a .gltf or .glb file; pictures and buffers beside it stand in `folder`. Null
  // and the reason when there is no figure in them.
  static Ref<Model> read(std::string_view bytes, const std::string& folder, std::string& error);

  struct Part {
    std::string name, picture;  // of the mesh; the picture's file
    Ref<Texture> texture;       // of a picture within the file
    Mesh mesh;
    int skin = 0;
    bool hasTwoSides = false;
    MeshBuffers buffers = {};
  };
  const std::vector<std::unique_ptr<Part>>& parts() const { return parts_; }

  static constexpr int kFramesPerSecond = 30;
  // Of the animation; 0 without one.
  int frames() const { return frames_; }

  // Three rows of four numbers for each joint of a skin, as the programs take them.
  using Palette = std::vector<float>;
  // How the joints of each skin stand at a frame, also between two whole ones.
  void pose(double frame, std::vector<Palette>& palettes) const;

 private:
  friend class ModelReader;
  // How a joint stands in its parent.
  struct Place {
    std::array<float, 3> move{0, 0, 0};
    std::array<float, 4> turn{0, 0, 0, 1};  // a quaternion
    std::array<float, 3> scale{1, 1, 1};
  };
  using Rows = std::array<float, 12>;
  struct Joint {
    int parent = -1;  // stands before it
    Place rest;
  };
  enum class Moves { Position, Turn, Scale };
  // A joint's way through the animation.
  struct Track {
    int joint;
    Moves what;
    bool isStepped;
    std::vector<float> times, values;
  };
  struct Skin {
    std::vector<int> joints;
    std::vector<Rows> toJoint;  // from the mesh to the joint at rest
  };
  static Rows product(const Rows& outer, const Rows& inner);
  static Rows rows(const Place& place);
  static void sample(const Track& track, float time, Place& place);

  std::vector<std::unique_ptr<Part>> parts_;
  std::vector<Joint> joints_;
  std::vector<Track> tracks_;
  std::vector<Skin> skins_;
  int frames_ = 0;
};
