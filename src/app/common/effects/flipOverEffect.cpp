/*
 * Renders the given nodes once into a texture, puts that texture on one mesh of a loaded model and
 * plays the model's turning frames. Later changes to the nodes therefore don't show on the card.
 * The card is a child of `transform.parent` and removes itself at the end of its action, just
 * before `cb` is called.
 */
#include "app/common/effects/flipOverEffect.h"

#include "app/common/effects/materialProgram.h"
#include "engine/effects/renderTexture.h"
#include "engine/models/modelNode.h"

namespace {

constexpr char kFace[] = "Plane004";  // the mesh that shows the picture
// A range of frame numbers in the model's animation. Another model has to use the same ranges and
// the mesh name `kFace`.
struct Clip {
  int first, last;
};
constexpr Clip kDaiji{0, 1}, kChouka{2, 38};  // at rest, and turning

}  // namespace

void VornDShowFlipOverEffect(const std::vector<Ref<Node>>& renderObjects, Size rtSize,
                             const FlipOverPlace& transform, const FlipOverParams& otherParams,
                             Fn<void()> cb) {
  // Without a parent or a loadable model nothing is shown and `cb` isn't called, so callers can't
  // rely on it for cleaning up.
  if (!transform.parent) return;
  Ref<RenderTexture> picture = make<RenderTexture>(rtSize.width, rtSize.height);
  picture->clear();
  for (const Ref<Node>& node : renderObjects) picture->draw(*node);

  Ref<ModelNode> card = ModelNode::fromFile(otherParams.model);
  if (!card) return;
  transform.parent->addChild(card, transform.localZOrder);
  card->setTwoSided(true);
  card->setScale(transform.scale.x, -transform.scale.y);  // a rendered picture is upside down
  card->setPosition(transform.position);
  card->setFrame(kDaiji.first);
  // Full ambient light and a black directional light keep the brightness of the picture the same
  // at every angle of the turn.
  const Ref<ProgramState> plain = VornDCreateGLProgramStateByMaterial(
      {.shaderPath = "app.common.shader.shaderTest",
       .shaderName = "simpleLightSkinnedMesh",
       .params = {{.name = "u_AmbientLightColor", .value = {1, 1, 1}},
                  {.name = "u_DirLightDirection", .value = {0, 0, -1}},
                  {.name = "u_DirLightColor", .value = {0, 0, 0}}}});
  for (const Ref<ModelMesh>& mesh : card->meshes()) {
    mesh->setProgram(plain);
    if (mesh->name() == kFace) mesh->setTexture(picture->texture());
  }
  if (!card->hasAnimation()) return;
  card->run(sequence({card->frames(kChouka.first, kChouka.last), [cb, c = card.get()] {
                        c->removeFromParent();
                        cb();
                      }}));
}
