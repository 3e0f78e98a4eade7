/*
 * Puts a war gem's frame and shine on a node, chosen by the quality and effect type in the gem's
 * configuration. Each of the two holder nodes gets one layer, which is built once and then reused.
 * For that reason the code sets the visibility of the variants that don't fit as well as of the
 * one that does.
 */
#include "app/facade/items/warGemEffect.h"

#include <string>

#include "app/common/language/mirroring.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/state/warGems/warGemltCtrl.h"
#include "engine/pictures/sprite.h"

namespace {

constexpr int kLayerTag = 1;
constexpr int kQualities = 4, kEffects = 8;
constexpr int kLeastShiningQuality = 2;

// Returns the holder's effect layer. The first call creates it from the layout and starts its
// animation.
Node* layerOf(Node* holder, const char* layout) {
  if (!holder) return nullptr;
  // The tag marks a layer that is already there. Without this check each call would stack another
  // layer and animation on the holder.
  if (Node* layer = holder->childByTag(kLayerTag)) return layer;
  Ref<Node> made = VornDCreateCSBNode(layout);
  if (!made) return nullptr;
  made->setName(layout);
  made->setTag(kLayerTag);
  made->setPosition(0, 0);
  holder->addChild(made);
  VornDCreatAnimation(layout, made.get());
  return made.get();
}

// Gives "05" for 5. The names have two digits only up to 9, which covers `kEffects`.
std::string effectName(int effect) { return "0" + std::to_string(effect); }

Node* shown(Node& parent, const std::string& name, bool isVisible) {
  Node* child = VornDGetChildByName(&parent, name);
  if (child) child->setVisible(isVisible);
  return child;
}

void showBottom(Node& layer, const WarGemCfg& gem, double scale, bool isCircle) {
  for (int quality = 1; quality <= kQualities; ++quality) {
    bool isOwn = quality == gem.quality();
    Node* frame = shown(layer, std::to_string(quality), isOwn);
    if (!frame) continue;
    // The shift depends only on the layout direction, so it is applied whether or not this frame
    // is the visible one.
    if (VornDFIsRA() && quality == 3) frame->setX(-5);
    if (!isOwn) continue;
    shown(*frame, "Square", !isCircle);
    shown(*frame, "Round", isCircle);
  }
  Node* shine = shown(layer, "Node_24", gem.quality() >= kLeastShiningQuality);
  if (!shine) return;
  shine->setScale(scale);
  // A gem of quality 3 and effect 5 shows frame "3", then "Node_24" and in it only "05". With
  // quality 1 "Node_24" itself is hidden, whatever its children show.
  for (int effect = 1; effect <= kEffects; ++effect)
    shown(*shine, effectName(effect), effect == gem.effect_type());
}

void showTop(Node& layer, const WarGemCfg& gem, double scale) {
  for (int effect = 1; effect <= kEffects; ++effect) {
    bool isOwn = effect == gem.effect_type();
    Node* shine = shown(layer, effectName(effect), isOwn);
    if (!shine) continue;
    shine->setScale(scale);
    // Here the nesting is the other way round, with qualities inside effects. Effects that are
    // hidden need no choice among their qualities.
    for (int quality = 1; isOwn && quality <= kQualities; ++quality)
      shown(*shine, std::to_string(quality), quality == gem.quality());
  }
}

}  // namespace

void VornDAdjustGemScale(Node* node, GemId gemId) {
  if (!node || gemId.isNothing()) return;
  auto gem = warGemltCtrl::getGemCfg(gemId);
  node->setScale(gem ? gem->gem_scale().value_or(1) : 1);
}

void VornDWarGemItemEffect(GemId wargemId, Node& node, bool isCircle) {
  Node* top = layerOf(VornDGetChildByName(&node, "effect_top"), "wargennode_top");
  Node* bottom = layerOf(VornDGetChildByName(&node, "effect_bottom"), "wargennode_bottom");
  auto gem = warGemltCtrl::getGemCfg(wargemId);
  if (!gem) return;
  double scale = gem->gem_scale().value_or(1);
  if (bottom) {
    // The flip is set in both directions, so a reused layer also loses an earlier one.
    if (auto* picture = dynamic_cast<Sprite*>(VornDGetChildByName(bottom, "Sprite_12")))
      picture->setFlipped(VornDFIsRA(), false);
    showBottom(*bottom, *gem, scale, isCircle);
  }
  if (top) showTop(*top, *gem, scale);
}
