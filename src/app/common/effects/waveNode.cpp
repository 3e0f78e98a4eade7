/*
 * Covers a picture with a mesh of upright slices and hands the wave program its inputs, with
 * defaults that depend on the picture's size.
 */
#include "app/common/effects/waveNode.h"

#include <cmath>

#include "app/common/effects/framePlace.h"
#include "app/common/effects/sharedPrograms.h"

Ref<MeshNode> VornDCreateWaveNode(const Ref<SpriteFrame>& frame, const WaveParams& params) {
  if (!frame || !frame->texture) return nullptr;
  Ref<Program> program = sharedProgram("VornDWaveShader", "shaders/wave.vsh", "shaders/wave.fsh");
  if (!program) return nullptr;
  const Size size = frame->size;
  Ref<ProgramState> state = make<ProgramState>(program);
  // One wave is 2π radians, so 3π over the width makes 1.5 waves.
  state->setFloat("w", params.w.value_or(3 * M_PI / size.width));
  state->setFloat("phi", params.phi);
  state->setFloat("Amin", 0);
  state->setFloat("Amax", params.A.value_or(size.height * 0.1));
  state->setFloat("width", size.width);
  state->setFloat("speed", params.speed);

  Mesh mesh{.isStrip = true};
  // Each step adds a lower and an upper point, which the strip joins to the previous pair. The
  // last step is included to reach the right edge: 20 segments need 21 pairs, 42 points.
  for (int i = 0; i <= params.segments; ++i)
    for (double y : {0.0, 1.0}) {
      // Without the cast this would be a whole-number division, 0 for every step but the last.
      const double x = double(i) / params.segments;
      const Point place = placeInTexture(*frame, x, y);
      mesh.positions.insert(mesh.positions.end(), {float(x * size.width), float(y * size.height)});
      mesh.texCoords.insert(mesh.texCoords.end(), {float(place.x), float(place.y)});
    }
  Ref<MeshNode> node = make<MeshNode>(state);
  node->setSize(size);
  node->updateData(std::move(mesh));
  node->setTexture(frame->texture);
  node->setCovering();
  return node;
}

Ref<MeshNode> VornDCreateWaveNode(std::string_view img, const WaveParams& params) {
  return VornDCreateWaveNode(spriteFrame(img), params);
}
