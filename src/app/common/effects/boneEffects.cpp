/*
 * Attaches particle systems to the bones of a model and, separately, plays a skeleton's movements
 * in turn. The particle systems of a group are listed by group name in a table among the model's
 * own fields. VornDCreatePuEffect fills that table, or makes the listed systems visible again, and
 * VornHidePuEffect hides or removes what it finds there. The movements need no such table, since
 * their state lives in the skeleton's completion handler.
 */
#include "app/common/effects/boneEffects.h"

#include <algorithm>

#include "engine/base/log.h"

namespace {

constexpr char kRegistry[] = "_EffectPu";  // field of the model: particle systems by group name

// Returns null when a file name is missing or the program can't be made; the caller then sets no
// program of its own on the particles.
Ref<ProgramState> programFor(const BoneParticles& cfg) {
  if (cfg.vert.empty() || cfg.frag.empty()) return nullptr;
  Ref<Program> program = Program::fromFiles(cfg.vert, cfg.frag);
  if (!program) return nullptr;
  Ref<ProgramState> state = make<ProgramState>(program);
  VornDSetProgramStateParam(*state, cfg.param);
  return state;
}

}  // namespace

ParticleSystem* VornDCreateOnePu(Node& target, std::string_view boneName,
                                 const BoneParticles& puCfg) {
  Node* bone = target.find(boneName);
  if (!bone) {
    logNote("!!!VornDCreateOnePu(target, boneName, puCfg), bone not found: " +
            std::string(boneName));
    return nullptr;
  }
  Ref<ParticleSystem> system = ParticleSystem::load(puCfg.pu);
  if (!system) return nullptr;
  if (puCfg.scale) system->setScale(*puCfg.scale);
  // The position's z goes in as the depth, apart from x and y.
  if (puCfg.pos) {
    system->setPosition(puCfg.pos->x, puCfg.pos->y);
    system->setDepth(puCfg.pos->z);
  }
  if (puCfg.rotation) system->setRotation3D(*puCfg.rotation);
  system->setProgram(programFor(puCfg));
  // The bone holds the new system, so the caller gets a plain pointer that is valid while the
  // system exists.
  return bone->add(system);
}

void VornDCreatePuEffect(Node& target, const EffectGroup& group) {
  Table groups = target.field(kRegistry).table();
  // Stores the table on first use; later calls find it in the model and work on the same one.
  if (!target.field(kRegistry).isTable()) target.fields().set(kRegistry, groups);
  // A deleted group has an empty entry and is created again.
  Table systems = groups[Key(group.name)].table();
  // A group with systems is just made visible. An empty entry also results when no system could be
  // created, so such a group is tried again on the next call.
  if (!systems.isEmpty()) {
    for (const Value& system : systems.values()) system.object<ParticleSystem>()->setVisible(true);
    return;
  }
  // The list is registered before it is filled. This relies on tables sharing their contents, so
  // that later pushes show up in the registry.
  groups.set(group.name, systems);
  for (const BoneEffects& bone : group.bones) {
    // Checked here too, so that a missing bone is logged once instead of once per particle system,
    // and the group's other bones still get theirs.
    if (!target.find(bone.bone)) {
      logNote("!!!VornDCreatePuEffect(target, cfg), bone not found:" + bone.bone);
      continue;
    }
    for (const BoneParticles& cfg : bone.particles)
      if (ParticleSystem* system = VornDCreateOnePu(target, bone.bone, cfg)) systems.push(system);
  }
}

void VornDCreatePuEffectGroups(Node& target, const std::vector<std::string>& groups,
                               const std::vector<EffectGroup>& cfg) {
  for (const std::string& name : groups) {
    auto found = std::find_if(cfg.begin(), cfg.end(),
                              [&](const EffectGroup& group) { return group.name == name; });
    if (found != cfg.end()) VornDCreatePuEffect(target, *found);
  }
}

void VornHidePuEffect(Node& target, const std::vector<std::string>& groups, bool bDelete) {
  const Table made = target.field(kRegistry).table();
  for (const std::string& name : groups) {
    Table systems = made[name].table();
    for (const Value& value : systems.values()) {
      Ref<ParticleSystem> system = value.object<ParticleSystem>();
      bDelete ? system->removeFromParent() : system->setVisible(false);
    }
    // The emptied list tells VornDCreatePuEffect to create the group anew. Otherwise it would make
    // systems visible that no longer belong to the model.
    if (bDelete) systems.clear();
  }
}

namespace {

// A figure's movements, the index of the current one, and how often that one has ended.
struct Movements {
  std::vector<MutableAnimationStep> steps;
  std::size_t at = 0;
  int count = 0;
};

}  // namespace

void gPlaySpineMutableAnimation(const std::vector<MutableAnimationStep>& params, Skeleton& spine) {
  if (params.empty()) return;
  spine.setAnimation(0, params.front().aniName, true);
  // The skeleton keeps this handler, which therefore refers to it weakly and carries its own copy
  // of the steps.
  spine.onComplete(
      [figure = Weak<Node>(&spine), all = Movements{params}](const std::string&) mutable {
        // Counts completed rounds of the looping movement. Steps A with 2 times and B with 1 play
        // A, A, B, A, A, B. A `times` of 0 or less acts like 1, since the count is raised before
        // the test.
        if (++all.count < all.steps[all.at].times) return;
        // The division is by at least 1, because an empty list returned at the start.
        all.at = (all.at + 1) % all.steps.size();
        all.count = 0;
        if (figure)
          static_cast<Skeleton&>(*figure.get()).setAnimation(0, all.steps[all.at].aniName, true);
      });
}
