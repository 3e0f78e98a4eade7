// Particle effects on the bones of a model, in groups that are shown and hidden by name. A bone is
// the node of its name inside the model.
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
  std::string pu;  // the file that describes them
  std::optional<double> scale = {};
  std::optional<Vec3> pos = {}, rotation = {};
  // Drawn with that program when both files are given.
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

// Null, and a line in the log, without that bone.
ParticleSystem* VornDCreateOnePu(Node& target, std::string_view boneName,
                                 const BoneParticles& puCfg);
// A group that was made before is only shown again.
void VornDCreatePuEffect(Node& target, const EffectGroup& group);
// Makes the named groups of `cfg`, which lists all that the model may have.
void VornDCreatePuEffectGroups(Node& target, const std::vector<std::string>& groups,
                               const std::vector<EffectGroup>& cfg);
// Hides the groups; with `bDelete` they are removed, and made anew when next wanted.
void VornHidePuEffect(Node& target, const std::vector<std::string>& groups, bool bDelete = false);

// ---- figures that pass from one movement to the next

struct MutableAnimationStep {
  std::string aniName;
  int times = 1;
};
// Plays each movement so many times, then the next one, over and over.
void gPlaySpineMutableAnimation(const std::vector<MutableAnimationStep>& params, Skeleton& spine);
