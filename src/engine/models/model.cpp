/*
 * Loads figures and works out how their joints stand at a frame of the animation. `load` answers
 * from a short list of models or has `read` build one from the file's bytes. In `pose`, each joint
 * starts at its rest place, `sample` overwrites what the tracks move, and `rows` and `product`
 * turn the places into transforms that are chained from parent to child. The result is one palette
 * per skin.
 */
#include "engine/models/model.h"

#include <algorithm>
#include <cmath>

#include "engine/base/log.h"
#include "engine/system/files.h"

Ref<Model> Model::load(std::string_view file) {
  struct Kept {
    std::string file;
    Ref<Model> model;
  };
  // The most recently used models are kept, since a screen often shows the same figure as the
  // screen below it.
  constexpr std::size_t kMost = 4;
  static auto* kept = new std::vector<Kept>;
  const auto found =
      std::find_if(kept->begin(), kept->end(), [&](const Kept& k) { return k.file == file; });
  if (found != kept->end()) {
    // With A, B, C and D kept, a request for C leaves C, A, B, D, so the last entry is the one
    // unused for the longest time.
    std::rotate(kept->begin(), found, found + 1);
    return kept->front().model;
  }
  const std::optional<std::string> bytes = files::read(file);
  std::string error = "it isn't there";
  const std::size_t slash = file.rfind('/');
  Ref<Model> model =
      bytes ? read(*bytes, std::string(file.substr(0, slash == file.npos ? 0 : slash)), error)
            : nullptr;
  if (!model) {
    logError("the model " + std::string(file) + " can't be read: " + error);
    return nullptr;
  }
  kept->insert(kept->begin(), {std::string(file), model});
  if (kept->size() > kMost) kept->pop_back();
  return model;
}

Model::Rows Model::product(const Rows& outer, const Rows& inner) {
  Rows result;
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 4; ++column) {
      // `Rows` leaves out the fourth row, 0 0 0 1, so the outer move enters only the last column.
      // The product applies `inner` first.
      float sum = column == 3 ? outer[row * 4 + 3] : 0;
      for (int i = 0; i < 3; ++i) sum += outer[row * 4 + i] * inner[i * 4 + column];
      result[row * 4 + column] = sum;
    }
  return result;
}

Model::Rows Model::rows(const Place& place) {
  const auto [x, y, z, w] = place.turn;
  const auto [sx, sy, sz] = place.scale;
  return {sx * (1 - 2 * (y * y + z * z)), sy * 2 * (x * y - z * w),
          sz * 2 * (x * z + y * w),       place.move[0],
          sx * 2 * (x * y + z * w),       sy * (1 - 2 * (x * x + z * z)),
          sz * 2 * (y * z - x * w),       place.move[1],
          sx * 2 * (x * z - y * w),       sy * 2 * (y * z + x * w),
          sz * (1 - 2 * (x * x + y * y)), place.move[2]};
}

void Model::sample(const Track& track, float time, Place& place) {
  const std::vector<float>& times = track.times;
  const std::size_t next =
      std::size_t(std::upper_bound(times.begin(), times.end(), time) - times.begin());
  // Before the first key and from the last one on, both are the same key and the share stays 0.
  // With keys at 0, 1 and 2 seconds, a time of 1.5 gives `next` 2, `from` 1, `to` 2 and a share of
  // 0.5. The list must not be empty, which `readAnimation` ensures.
  const std::size_t from = next > 0 ? next - 1 : 0, to = std::min(next, times.size() - 1);
  float share = 0;
  if (to > from && !track.isStepped) share = (time - times[from]) / (times[to] - times[from]);
  const int size = track.what == Moves::Turn ? 4 : 3;
  const float* a = &track.values[from * size];
  const float* b = &track.values[to * size];
  float* out = track.what == Moves::Position ? place.move.data()
               : track.what == Moves::Turn   ? place.turn.data()
                                             : place.scale.data();
  float sign = 1;
  // A quaternion and its negative are the same rotation; the sign picks the shorter way between
  // the keys.
  if (size == 4 && a[0] * b[0] + a[1] * b[1] + a[2] * b[2] + a[3] * b[3] < 0) sign = -1;
  float length = 0;
  for (int i = 0; i < size; ++i) {
    out[i] = a[i] + (sign * b[i] - a[i]) * share;
    length += out[i] * out[i];
  }
  // Blending shortens a quaternion, and `rows` needs a length of 1. `length` holds the square
  // until here.
  if (size == 4 && length > 0)
    for (int i = 0; i < 4; ++i) out[i] /= std::sqrt(length);
}

void Model::pose(double frame, std::vector<Palette>& palettes) const {
  std::vector<Place> places;
  places.reserve(joints_.size());
  for (const Joint& joint : joints_) places.push_back(joint.rest);
  const float time = float(frame / kFramesPerSecond);
  for (const Track& track : tracks_) sample(track, time, places[std::size_t(track.joint)]);

  std::vector<Rows> world(joints_.size());
  // One pass is enough, because a parent's transform is complete before its children need it.
  for (std::size_t i = 0; i < joints_.size(); ++i) {
    world[i] = rows(places[i]);
    if (joints_[i].parent >= 0) world[i] = product(world[std::size_t(joints_[i].parent)], world[i]);
  }
  palettes.resize(skins_.size());
  for (std::size_t s = 0; s < skins_.size(); ++s) {
    const Skin& skin = skins_[s];
    palettes[s].resize(skin.joints.size() * 12);
    for (std::size_t j = 0; j < skin.joints.size(); ++j) {
      const Rows moved = product(world[std::size_t(skin.joints[j])], skin.toJoint[j]);
      std::copy(moved.begin(), moved.end(), palettes[s].begin() + std::ptrdiff_t(j * 12));
    }
  }
}
