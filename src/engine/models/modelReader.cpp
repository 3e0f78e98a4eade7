// Reads glTF 2.0. Each index in the file is checked before it is used: a broken file is an error
// with a reason, never a crash.
#include <tiny_gltf.h>

#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/gpu/deviceTexture.h"
#include "engine/models/model.h"
#include "engine/pictures/pictureFile.h"
#include "engine/system/files.h"

namespace {

constexpr int kMostJoints = 60;       // per skin; the shader programs have no room for more
constexpr int kMostVertices = 65535;  // per mesh; indices of vertices have 16 bits
constexpr int kMostNodes = 4096;

// Thrown from any depth of the reading below and caught in `Model::read`, which passes the reason
// on to its caller.
struct Broken {
  std::string reason;
};

// Returns the element itself, not a copy, so the list has to outlive the result. Some callers drop
// the result and want only the check. An index of -1, which the library uses for a missing
// reference, is refused like any other; where a reference is optional, the caller tests for that
// first.
template <class T>
const T& at(const std::vector<T>& list, int index, const char* what) {
  if (index < 0 || std::size_t(index) >= list.size())
    throw Broken{"there is no " + std::string(what) + " " + std::to_string(index)};
  return list[std::size_t(index)];
}

// Whether a file is a picture. The client reads pictures itself once they are drawn, so the library
// is told that they don't exist.
bool isPicture(const std::string& name) {
  // Four characters are compared, so "a.jpeg" is recognised by "jpeg" without its dot.
  const std::string end = name.size() > 4 ? name.substr(name.size() - 4) : "";
  return end == ".png" || end == ".jpg" || end == "jpeg";
}

// Lets the library reach files, such as the buffers beside a .gltf file, through the engine's own
// `files`.
tinygltf::FsCallbacks clientFiles() {
  tinygltf::FsCallbacks calls{};
  calls.FileExists = [](const std::string& name, void*) {
    return !isPicture(name) && files::exists(name);
  };
  calls.ExpandFilePath = [](const std::string& name, void*) { return name; };
  calls.ReadWholeFile = [](std::vector<unsigned char>* out, std::string* error,
                           const std::string& name, void*) {
    const std::optional<std::string> bytes = files::read(name);
    if (!bytes) {
      if (error) *error += "there is no file " + name;
      return false;
    }
    out->assign(bytes->begin(), bytes->end());
    return true;
  };
  // Models are only read, so every attempt to write fails.
  calls.WriteWholeFile = [](std::string*, const std::string&, const std::vector<unsigned char>&,
                            void*) { return false; };
  return calls;
}

// Reads a picture that the model's file contains.
bool readInnerPicture(tinygltf::Image* image, int, std::string*, std::string*, int, int,
                      const unsigned char* bytes, int size, void*) {
  std::optional<png::Picture> picture =
      readPicture({reinterpret_cast<const char*>(bytes), std::size_t(size)});
  // Returning false would make the library reject the whole file. The image keeps its empty list
  // of pixels, by which `readMaterial` knows that there is nothing to show.
  if (!picture) return true;  // the figure is drawn without the picture
  image->width = picture->width;
  image->height = picture->height;
  image->image.assign(picture->pixels.begin(), picture->pixels.end());
  return true;
}

}  // namespace

// Turns one file that the library has parsed into a `Model`. The file numbers its nodes freely,
// while the model wants parents before children, so every reference to a node is translated
// through `places_`. An object serves for a single `read`, and `file` must outlive it, since only
// a reference is kept.
class ModelReader {
 public:
  ModelReader(const tinygltf::Model& file, std::string folder)
      : file_(file), folder_(std::move(folder)), model_(make<Model>()) {}

  Ref<Model> read() {
    // The joints come first, because skins, meshes and tracks refer to them. The file's skins come
    // before the meshes, so that they keep their indices when `readMesh` appends skins of its own.
    readJoints();
    for (const tinygltf::Skin& skin : file_.skins) readSkin(skin);
    for (std::size_t i = 0; i < order_.size(); ++i) {
      const tinygltf::Node& node = file_.nodes[std::size_t(order_[i])];
      // A mesh that several nodes use is read once for each of them, since each moves it
      // differently.
      if (node.mesh >= 0) readMesh(node, int(i));
    }
    if (model_->parts_.empty()) throw Broken{"it has no mesh"};
    // Only the first animation is used.
    if (!file_.animations.empty()) readAnimation(file_.animations[0]);
    return model_;
  }

 private:
  // The numbers of an accessor, with `columns` per row.
  std::vector<float> numbers(int index, int columns) const {
    // Whatever the file stores, the result is a plain list of floats without gaps: 10 rows of 3
    // columns give 30 numbers. An accessor without a view of a buffer is an error here.
    const tinygltf::Accessor& a = at(file_.accessors, index, "accessor");
    const int inRow = tinygltf::GetNumComponentsInType(std::uint32_t(a.type));
    if (inRow != columns) throw Broken{"accessor " + std::to_string(index) + " has another type"};
    if (a.sparse.isSparse) throw Broken{"sparse accessors aren't supported"};
    const tinygltf::BufferView& view = at(file_.bufferViews, a.bufferView, "view of a buffer");
    const std::vector<unsigned char>& bytes = at(file_.buffers, view.buffer, "buffer").data;
    const int each = tinygltf::GetComponentSizeInBytes(std::uint32_t(a.componentType));
    const int step = a.ByteStride(view);
    // Rows may lie further apart than they are long, when several attributes share a buffer, but
    // they mustn't overlap. The library's functions give -1 for sizes or strides they can't tell,
    // which fails here as well.
    if (each <= 0 || step < each * inRow) throw Broken{"an accessor has a wrong stride"};
    const std::size_t start = view.byteOffset + a.byteOffset, row = std::size_t(each * inRow);
    // The first two tests keep the sum in the third from overflowing. The last row needs only its
    // own bytes and not a whole step: 3 rows of 12 bytes with a step of 16 end at 2 * 16 + 12 =
    // 44.
    if (a.count > bytes.size() || start > bytes.size() ||
        (a.count > 0 && start + (a.count - 1) * std::size_t(step) + row > bytes.size()))
      throw Broken{"an accessor reaches beyond its buffer"};
    std::vector<float> result;
    result.reserve(a.count * std::size_t(inRow));
    for (std::size_t i = 0; i < a.count; ++i)
      for (int c = 0; c < inRow; ++c)
        result.push_back(number(&bytes[start + i * std::size_t(step) + std::size_t(c * each)],
                                a.componentType, a.normalized));
    return result;
  }

  // Reads one number of the given component type. With `isShare`, integers stand for shares of
  // their greatest value: an unsigned byte of 51 becomes 0.2, and a signed one of -128 is held at
  // -1, since -128 / 127 lies just below it.
  static float number(const unsigned char* from, int type, bool isShare) {
    // The argument only selects the type. The bytes are copied because their address may not be
    // aligned for it.
    auto as = [from]<class T>(T value) {
      std::memcpy(&value, from, sizeof value);
      return value;
    };
    switch (type) {
      case TINYGLTF_COMPONENT_TYPE_FLOAT: {
        const float value = as(0.f);
        // NaN and infinity become 0, so that later comparisons and sums can rely on ordinary
        // numbers.
        return std::isfinite(value) ? value : 0;
      }
      case TINYGLTF_COMPONENT_TYPE_BYTE:
        return isShare ? std::max(as(std::int8_t()) / 127.f, -1.f) : as(std::int8_t());
      case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE:
        return as(std::uint8_t()) / (isShare ? 255.f : 1);
      case TINYGLTF_COMPONENT_TYPE_SHORT:
        return isShare ? std::max(as(std::int16_t()) / 32767.f, -1.f) : as(std::int16_t());
      case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT:
        return as(std::uint16_t()) / (isShare ? 65535.f : 1);
      case TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT:
        // A float holds whole numbers exactly up to 16777216, far above the greatest index that
        // `readVertices` accepts.
        return float(as(std::uint32_t()));
      default:
        throw Broken{"an accessor has an unknown kind of number"};
    }
  }

  // Makes a joint for each node of the file, parents first.
  void readJoints() {
    if (file_.nodes.size() > kMostNodes) throw Broken{"it has too many nodes"};
    // -1 marks a node that has no joint yet.
    places_.assign(file_.nodes.size(), -1);
    std::vector<bool> isChild(file_.nodes.size());
    for (const tinygltf::Node& node : file_.nodes)
      for (int child : node.children) {
        at(file_.nodes, child, "node");
        isChild[std::size_t(child)] = true;
      }
    // Nodes that are nobody's child are the roots. All of them are taken, whichever scene they
    // belong to.
    for (std::size_t i = 0; i < file_.nodes.size(); ++i)
      if (!isChild[i]) addJoint(int(i), -1);
    // A ring without a way in has no root, so its nodes are never reached: if nodes 0 and 1 are
    // each other's child, `order_` stays empty and 0 differs from 2. A ring that a root leads to
    // has a node with two parents, which `addJoint` refuses.
    if (order_.size() != file_.nodes.size()) throw Broken{"its nodes run in a ring"};
  }

  // Adds a node and everything below it. The list of open nodes replaces recursion, so a long
  // chain of nodes can't exhaust the stack. If node 1 is the root of nodes 0 and 2, the last child
  // is taken first: `order_` becomes 1, 2, 0 and `places_` becomes 2, 0, 1.
  void addJoint(int node, int parent) {
    struct Next {
      int node, parent;
    };
    std::vector<Next> next = {{node, parent}};
    while (!next.empty()) {
      const Next n = next.back();
      next.pop_back();
      if (places_[std::size_t(n.node)] >= 0) throw Broken{"a node has two parents"};
      // Must be set before the children are listed, because they take their parent's index from
      // it. `order_` and `joints_` grow together, so one index fits both.
      places_[std::size_t(n.node)] = int(order_.size());
      order_.push_back(n.node);
      const tinygltf::Node& from = file_.nodes[std::size_t(n.node)];
      model_->joints_.push_back({n.parent, place(from)});
      for (int child : from.children) next.push_back({child, places_[std::size_t(n.node)]});
    }
  }

  static Model::Place place(const tinygltf::Node& node) {
    Model::Place place;
    auto take = [](const std::vector<double>& from, auto& to) {
      // A list of another length, such as the empty one of a property the file leaves out, keeps
      // the default: no move, no turn, a scale of 1.
      if (from.size() == to.size())
        std::transform(from.begin(), from.end(), to.begin(), [](double d) { return float(d); });
    };
    if (node.matrix.size() == 16) {
      fromMatrix(node.matrix, place);
      return place;
    }
    take(node.translation, place.move);
    take(node.rotation, place.turn);
    take(node.scale, place.scale);
    return place;
  }

  // Splits a matrix, which is by columns and without shear, into position, rotation and scale.
  static void fromMatrix(const std::vector<double>& m, Model::Place& place) {
    double r[3][3];  // by columns
    for (std::size_t c = 0; c < 3; ++c) {
      // The length of a column is the scale along that axis. Dividing by it leaves the pure
      // rotation; an axis scaled to 0 has no direction left and mustn't be divided by.
      const double length = std::hypot(m[c * 4], m[c * 4 + 1], m[c * 4 + 2]);
      place.scale[c] = float(length);
      place.move[c] = float(m[12 + c]);
      for (std::size_t i = 0; i < 3; ++i) r[c][i] = length > 0 ? m[c * 4 + i] / length : 0;
    }
    // The diagonal gives the size of each part of the quaternion and the differences across it
    // give the signs. A quarter turn about z has the columns (0, 1, 0), (-1, 0, 0) and (0, 0, 1):
    // w and z are both sqrt(2) / 2 = 0.707, and 1 - (-1) makes z positive. Rounding can push a
    // square slightly below 0, hence the `max`.
    const double w = std::sqrt(std::max(0.0, 1 + r[0][0] + r[1][1] + r[2][2])) / 2;
    auto part = [](double square, double sign) {
      return float(std::copysign(std::sqrt(std::max(0.0, square)) / 2, sign));
    };
    place.turn = {part(1 + r[0][0] - r[1][1] - r[2][2], r[1][2] - r[2][1]),
                  part(1 - r[0][0] + r[1][1] - r[2][2], r[2][0] - r[0][2]),
                  part(1 - r[0][0] - r[1][1] + r[2][2], r[0][1] - r[1][0]), float(w)};
  }

  // The joints keep the skin's order, because the vertices' blend indices count in it; only the
  // values are translated to the model's joints.
  void readSkin(const tinygltf::Skin& skin) {
    if (skin.joints.size() > kMostJoints) throw Broken{"a skin has more than 60 joints"};
    Model::Skin own;
    std::vector<float> inverse;
    if (skin.inverseBindMatrices >= 0) inverse = numbers(skin.inverseBindMatrices, 16);
    for (std::size_t j = 0; j < skin.joints.size(); ++j) {
      at(file_.nodes, skin.joints[j], "node");
      own.joints.push_back(places_[std::size_t(skin.joints[j])]);
      // The identity stays for joints to which the file gives no matrix.
      Model::Rows rows{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0};
      // The file stores matrices by columns and `Rows` is by rows. The x move, row 0 and column 3,
      // comes from number 12 of a matrix. The fourth row is dropped.
      if (inverse.size() >= (j + 1) * 16)
        for (std::size_t row = 0; row < 3; ++row)
          for (std::size_t column = 0; column < 4; ++column)
            rows[row * 4 + column] = inverse[j * 16 + column * 4 + row];
      own.toJoint.push_back(rows);
    }
    model_->skins_.push_back(std::move(own));
  }

  void readMesh(const tinygltf::Node& node, int joint) {
    const tinygltf::Mesh& mesh = at(file_.meshes, node.mesh, "mesh");
    int skin = node.skin;
    // With a skin, the joints alone place the mesh, and the node's own transform isn't used.
    if (skin >= 0) {
      at(file_.skins, skin, "skin");
    } else {  // a mesh without a skin moves as a whole
      skin = int(model_->skins_.size());
      // A skin of one joint, the node's own, lets such meshes take the same path through palettes
      // and programs as the others.
      model_->skins_.push_back({{joint}, {{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0}}});
    }
    for (const tinygltf::Primitive& primitive : mesh.primitives) {
      // The library's -1 stands for a mode that isn't given, which means triangles. Points, lines,
      // strips and fans are left out.
      if (primitive.mode != TINYGLTF_MODE_TRIANGLES && primitive.mode != -1) continue;
      auto part = std::make_unique<Model::Part>();
      // Each primitive becomes a part of its own, so several parts can have the same name.
      part->name = mesh.name;
      part->skin = skin;
      readVertices(primitive, *part);
      if (primitive.material >= 0)
        readMaterial(at(file_.materials, primitive.material, "material"), *part);
      model_->parts_.push_back(std::move(part));
    }
  }

  void readVertices(const tinygltf::Primitive& primitive, Model::Part& part) {
    Mesh& mesh = part.mesh;
    mesh.dimensions = 3;
    // An attribute that the mesh lacks gives an empty list, which is filled in below; one of the
    // wrong type is an error.
    auto attribute = [&](const char* name, int columns) {
      const auto found = primitive.attributes.find(name);
      return found == primitive.attributes.end() ? std::vector<float>()
                                                 : numbers(found->second, columns);
    };
    mesh.positions = attribute("POSITION", 3);
    const std::size_t count = mesh.positions.size() / 3;
    if (count == 0 || count > kMostVertices) throw Broken{"a mesh has no or too many vertices"};
    mesh.normals = attribute("NORMAL", 3);
    mesh.texCoords = attribute("TEXCOORD_0", 2);
    // Shader programs measure from the picture's lower edge.
    for (std::size_t i = 1; i < mesh.texCoords.size(); i += 2)
      mesh.texCoords[i] = 1 - mesh.texCoords[i];
    mesh.blendIndices = attribute("JOINTS_0", 4);
    mesh.blendWeights = attribute("WEIGHTS_0", 4);
    // Without both lists, each vertex follows the skin's first joint with its full weight.
    if (mesh.blendIndices.empty() || mesh.blendWeights.empty()) {
      mesh.blendIndices.assign(count * 4, 0);
      mesh.blendWeights.assign(count * 4, 0);
      for (std::size_t i = 0; i < count; ++i) mesh.blendWeights[i * 4] = 1;
    }
    if (mesh.normals.empty()) mesh.normals.assign(count * 3, 0);
    if (mesh.texCoords.empty()) mesh.texCoords.assign(count * 2, 0);
    // Missing lists have been filled to the right length by now, so a difference comes from the
    // file itself.
    if (mesh.normals.size() != count * 3 || mesh.texCoords.size() != count * 2 ||
        mesh.blendIndices.size() != count * 4 || mesh.blendWeights.size() != count * 4)
      throw Broken{"a mesh has lists of different lengths"};
    // The programs look up the palette by these indices. A skin without joints fails here, too,
    // since even index 0 is out of its range.
    const float joints = float(model_->skins_[std::size_t(part.skin)].joints.size());
    for (float index : mesh.blendIndices)
      if (index < 0 || index >= joints) throw Broken{"a vertex follows a joint that isn't there"};
    sortWeights(mesh, count);
    // Without indices, the mesh gets no list of triangles, and its vertices are the corners in
    // turn.
    if (primitive.indices < 0) return;
    mesh.triangles.emplace();
    for (float place : numbers(primitive.indices, 1)) {
      if (place < 0 || std::size_t(place) >= count) throw Broken{"a triangle lacks a corner"};
      mesh.addCorner(int(place));
    }
  }

  // Sorts the weights from the greatest, since the programs stop at the first 0, and scales them to
  // a sum of 1.
  static void sortWeights(Mesh& mesh, std::size_t count) {
    for (std::size_t i = 0; i < count; ++i) {
      float* weights = &mesh.blendWeights[i * 4];
      float* indices = &mesh.blendIndices[i * 4];
      float sum = 0;
      // Each weight moves together with its index. Once the inner loop ends, place `a` is final
      // and can be added to the sum. Weights of 0.2, 0.6, 0 and 0.4 become 0.6, 0.4, 0.2 and 0,
      // and after division by 1.2 they are 0.5, 0.33, 0.17 and 0.
      for (int a = 0; a < 4; ++a) {
        for (int b = a + 1; b < 4; ++b)
          if (weights[b] > weights[a]) {
            std::swap(weights[a], weights[b]);
            std::swap(indices[a], indices[b]);
          }
        sum += weights[a];
      }
      if (sum > 0)
        for (int a = 0; a < 4; ++a) weights[a] /= sum;
      else
        weights[0] = 1;
    }
  }

  void readMaterial(const tinygltf::Material& material, Model::Part& part) {
    part.hasTwoSides = material.doubleSided;
    const int index = material.pbrMetallicRoughness.baseColorTexture.index;
    if (index < 0) return;
    const tinygltf::Texture& texture = at(file_.textures, index, "texture");
    const tinygltf::Image& image = at(file_.images, texture.source, "image");
    if (!image.uri.empty()) {
      // The picture's path is relative to the model's file: "hero.png" in the folder "figures"
      // becomes "figures/hero.png". `ModelMesh` reads it when it is needed.
      part.picture = folder_.empty() ? image.uri : folder_ + "/" + image.uri;
    } else if (!image.image.empty()) {
      // An embedded picture has no file, so its texture is made at once, and `picture` holds just
      // the name.
      part.picture = image.name;
      part.texture = Texture::fromPixels(image.width, image.height, image.image.data());
    }
  }

  void readAnimation(const tinygltf::Animation& animation) {
    float end = 0;
    for (const tinygltf::AnimationChannel& channel : animation.channels) {
      if (channel.target_node < 0) continue;
      const tinygltf::AnimationSampler& sampler =
          at(animation.samplers, channel.sampler, "sampler");
      at(file_.nodes, channel.target_node, "node");
      // The track starts as one of positions; the path below corrects that or skips the channel if
      // it moves something else than a joint's place.
      Model::Track track{places_[std::size_t(channel.target_node)],
                         Model::Moves::Position,
                         sampler.interpolation == "STEP",
                         numbers(sampler.input, 1),
                         {}};
      if (channel.target_path == "rotation")
        track.what = Model::Moves::Turn;
      else if (channel.target_path == "scale")
        track.what = Model::Moves::Scale;
      else if (channel.target_path != "translation")
        continue;
      const int size = track.what == Model::Moves::Turn ? 4 : 3;
      track.values = numbers(sampler.output, size);
      if (sampler.interpolation == "CUBICSPLINE") keepValues(track.values, std::size_t(size));
      // `Model::sample` relies on all three: at least one key, a full value for each key and times
      // in ascending order.
      if (track.times.empty() || track.values.size() != track.times.size() * std::size_t(size) ||
          !std::is_sorted(track.times.begin(), track.times.end()))
        throw Broken{"the animation has lists that don't fit"};
      end = std::max(end, track.times.back());
      model_->tracks_.push_back(std::move(track));
    }
    // The latest key of all tracks sets the length, rounded to a whole frame: 2.5 seconds make 75
    // frames.
    model_->frames_ = int(std::lround(end * Model::kFramesPerSecond));
  }

  // Keeps the points of a smooth curve and drops the tangents on either side of them.
  static void keepValues(std::vector<float>& values, std::size_t size) {
    std::vector<float> kept;
    // Each key has a tangent, its value and another tangent. With a size of 3, a key takes 9
    // numbers, of which 3 to 5 are kept, then 12 to 14 for the next key. `sample` blends the
    // values that remain in a straight line.
    for (std::size_t i = size; i + size <= values.size(); i += 3 * size)
      kept.insert(kept.end(), values.begin() + std::ptrdiff_t(i),
                  values.begin() + std::ptrdiff_t(i + size));
    values = std::move(kept);
  }

  const tinygltf::Model& file_;
  std::string folder_;
  Ref<Model> model_;
  std::vector<int> order_, places_;  // the file's node of each joint, and the joint of each node
};

// Exceptions of the library's parsing and of `ModelReader` end here as text in `error`, and a
// half-built model is dropped. `error` isn't touched on success.
Ref<Model> Model::read(std::string_view bytes, const std::string& folder, std::string& error) {
  tinygltf::TinyGLTF library;
  library.SetFsCallbacks(clientFiles());
  library.SetImageLoader(readInnerPicture, nullptr);
  tinygltf::Model file;
  std::string warning, reason;
  bool isRead = false;
  try {
    // A .glb file begins with the four letters "glTF"; anything else is taken for the JSON text of
    // a .gltf file. The folder is where the library looks for buffers.
    isRead =
        bytes.starts_with("glTF")
            ? library.LoadBinaryFromMemory(&file, &reason, &warning,
                                           reinterpret_cast<const unsigned char*>(bytes.data()),
                                           unsigned(bytes.size()), folder)
            : library.LoadASCIIFromString(&file, &reason, &warning, bytes.data(),
                                          unsigned(bytes.size()), folder);
    if (isRead) return ModelReader(file, folder).read();
    error = reason.empty() ? "it is no glTF file" : reason;
  } catch (const Broken& broken) {
    error = broken.reason;
  } catch (const std::exception& e) {
    error = e.what();
  }
  return nullptr;
}
