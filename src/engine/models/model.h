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
  // The figure in a file; the most recently used ones are kept. Returns null, and logs the reason,
  // when it can't be read.
  static Ref<Model> load(std::string_view file);
  // Reads the bytes of a .gltf or .glb file, whose pictures and buffers are in `folder`. Returns
  // null, and the reason in `error`, when they contain no figure.
  static Ref<Model> read(std::string_view bytes, const std::string& folder, std::string& error);

  struct Part {
    std::string name, picture;  // the mesh's name, and its picture's file
    Ref<Texture> texture;       // for a picture embedded in the file
    Mesh mesh;
    int skin = 0;
    bool hasTwoSides = false;
    MeshBuffers buffers = {};
  };
  const std::vector<std::unique_ptr<Part>>& parts() const { return parts_; }

  static constexpr int kFramesPerSecond = 30;
  // The length of the animation; 0 without one.
  int frames() const { return frames_; }

  // Three rows of four numbers for each joint of a skin, as the shader programs take them.
  using Palette = std::vector<float>;
  // The pose of each skin's joints. A `frame` with a fraction lies between two frames.
  void pose(double frame, std::vector<Palette>& palettes) const;

 private:
  friend class ModelReader;
  // The position, rotation and scale of a joint in its parent.
  struct Place {
    std::array<float, 3> move{0, 0, 0};
    std::array<float, 4> turn{0, 0, 0, 1};  // a quaternion
    std::array<float, 3> scale{1, 1, 1};
  };
  using Rows = std::array<float, 12>;
  struct Joint {
    int parent = -1;  // the parent's index; parents come before their children
    Place rest;
  };
  enum class Moves { Position, Turn, Scale };
  // How one property of a joint changes during the animation.
  struct Track {
    int joint;
    Moves what;
    bool isStepped;
    std::vector<float> times, values;
  };
  struct Skin {
    std::vector<int> joints;
    // For each joint, the transform from the mesh's space to that of the joint at rest.
    std::vector<Rows> toJoint;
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
