// A picture that waves like a flag.
#pragma once

#include <optional>
#include <string_view>

#include "engine/pictures/sprite.h"
#include "engine/render/meshNode.h"

struct WaveParams {
  int segments = 20;
  std::optional<double> A = {};  // how far the picture swings; by default a tenth of its height
  std::optional<double> w = {};  // radians per point; by default 1.5 waves in the picture
  double phi = 0;
  double speed = 70;  // points per second
};
// Returns null when there is no such picture.
Ref<MeshNode> VornDCreateWaveNode(const Ref<SpriteFrame>& frame, const WaveParams& params = {});
Ref<MeshNode> VornDCreateWaveNode(std::string_view img, const WaveParams& params = {});
