// Particle effects on the bones of a model, in groups that are shown and hidden by name. A bone is
// given by the name of its node in the model.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "app/common/effects/programParams.h"
#include "engine/effects/particleSystem.h"
#include "engine/effects/skeleton.h"
#include "engine/scene/node.h"

struct BoneParticles {
  std::string pu;  // the file that describes the particles
  std::optional<double> scale = {};
  std::optional<Vec3> pos = {}, rotation = {};
  // The shader program of the particles, used if both files are given.
  std::string vert = {}, frag = {};
  std::vector<ProgramParam> param = {};
};
struct BoneEffects {
  std::string bone;
  std::vector<BoneParticles> particles;
};
struct EffectGroup {
  std::string name;
  std::vector<BoneEffects> bones;
};

// Adds one particle system to a bone. Returns null, and logs a line, when the model lacks the bone.
ParticleSystem* VornDCreateOnePu(Node& target, std::string_view boneName,
                                 const BoneParticles& puCfg);
// Creates a group of effects, or shows it again if it exists.
void VornDCreatePuEffect(Node& target, const EffectGroup& group);
// Creates the named groups; `cfg` lists all groups that the model can have.
void VornDCreatePuEffectGroups(Node& target, const std::vector<std::string>& groups,
                               const std::vector<EffectGroup>& cfg);
// Hides the groups. With `bDelete` they are removed, and created again when they are next needed.
void VornHidePuEffect(Node& target, const std::vector<std::string>& groups, bool bDelete = false);

// ---- figures that pass from one movement to the next

struct MutableAnimationStep {
  std::string aniName;
  int times = 1;
};
// Plays each movement `times` times, then the next one, and starts again after the last.
void gPlaySpineMutableAnimation(const std::vector<MutableAnimationStep>& params, Skeleton& spine);
