/*
 * Tries the node as a sprite, image, mesh and particle system in turn, and returns the program of
 * the first that fits as a raw pointer, which doesn't keep it alive.
 */
#include "app/common/effects/nodeProgram.h"

#include "engine/effects/particleSystem.h"
#include "engine/pictures/sprite.h"
#include "engine/render/meshNode.h"

ProgramState* programOf(const Node& node) {
  if (auto* sprite = dynamic_cast<const Sprite*>(&node)) return sprite->program().get();
  if (auto* image = dynamic_cast<const Image*>(&node)) return image->program().get();
  if (auto* mesh = dynamic_cast<const MeshNode*>(&node)) return mesh->program().get();
  if (auto* particles = dynamic_cast<const ParticleSystem*>(&node))
    return particles->program().get();
  return nullptr;
}
