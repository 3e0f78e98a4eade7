#include "app/common/effects/flipOverEffect.h"

#include <cmath>

#include "app/common/effects/sharedPrograms.h"
#include "engine/effects/renderTexture.h"
#include "engine/render/meshNode.h"
#include "engine/scene/action.h"

void VornDShowFlipOverEffect(const std::vector<Ref<Node>>& renderObjects, Size rtSize,
                             const FlipOverPlace& transform, Fn<void()> cb) {
  constexpr double kSeconds = 1.2;
  if (!transform.parent) return;
  Ref<RenderTexture> picture = make<RenderTexture>(rtSize.width, rtSize.height);
  picture->clear();
  for (const Ref<Node>& node : renderObjects) picture->draw(*node);

  Ref<Program> program = sharedProgram("card", "shaders/card.vsh", "shaders/card.fsh");
  Ref<ProgramState> state = program ? make<ProgramState>(program) : nullptr;
  const float w = float(rtSize.width), h = float(rtSize.height);
  Ref<MeshNode> card = make<MeshNode>(state);
  card->updateData({.positions = {0, 0, w, 0, 0, h, w, h},
                    .texCoords = {0, 0, 1, 0, 0, 1, 1, 1},  // a drawn picture stands on its head
                    .triangles = {0, 1, 2, 1, 3, 2}});
  card->setTexture(picture->texture());
  card->setCovering();
  card->setSize(rtSize);
  card->setAnchor(0.5, 0.5);
  card->setScale(transform.scale.x, transform.scale.y);
  card->setPosition(transform.position);
  if (state) state->setVec2("card_size", w, h);
  auto turn = [state](double angle) {
    if (state) state->setFloat("turn", angle);
  };
  turn(0);
  transform.parent->addChild(card, transform.localZOrder);
  auto end = [cb, c = card.get()] {
    c->removeFromParent();
    cb();
  };
  card->run(sequence({tween(kSeconds, 0, 2 * M_PI, turn).eased(curve::sineEaseInOut), end}));
}
