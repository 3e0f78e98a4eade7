/*
 * Makes nodes look disabled, choosing the means by the node's kind: a renderer flag or a program
 * for sprites, a flag for images and buttons, a fixed text colour for labels and a computed colour
 * for the rest. `VornDSetNodeGray` makes that choice, and the functions for trees and lists go
 * through it.
 */
#include "app/common/effects/grayNodes.h"

#include "app/common/effects/programParams.h"
#include "app/common/effects/sharedPrograms.h"
#include "engine/scene/action.h"
#include "engine/text/text.h"

namespace {

constexpr Color kGrayText{193, 193, 193};

bool isOfKind(const Node& node, std::string_view kind) { return node.kind() == kind; }

// Whether the node is a label without a bitmap font. Labels with one are coloured like other nodes.
bool isPlainText(const Node& node) {
  return isOfKind(node, "Text") && !static_cast<const Text&>(node).font().ends_with(".fnt");
}

// The original colour is kept in a field of the node the first time it is grayed. Graying twice
// thus doesn't take the gray for the original, and restoring a node that was never grayed changes
// nothing.
void setColorGray(Node& node, bool isGray) {
  static const Key known("defaultColor");
  Value saved = node.field(known);
  if (!isGray) {
    if (saved.isTable())
      node.setColor({std::uint8_t(saved["r"].num()), std::uint8_t(saved["g"].num()),
                     std::uint8_t(saved["b"].num())});
    return;
  }
  if (!saved.isTable()) {
    Color color = node.color();
    saved = Table{{"r", color.r}, {"g", color.g}, {"b", color.b}};
    node.fields().set(known, saved);
  }
  // The weights add up to 1 and the 0.5 rounds to the nearest number, so the result fits into a
  // byte. Colour (200, 100, 50) gives 60 + 59 + 5.5 + 0.5 = 125.
  auto gray = std::uint8_t(0.3 * saved["r"].num() + 0.59 * saved["g"].num() +
                           0.11 * saved["b"].num() + 0.5);
  node.setColor({gray, gray, gray});
}

// Returns null if the program isn't available. The sprite then keeps its normal colours, since the
// caller turns the plain gray off for the special one.
Ref<ProgramState> specialGray(const GrayWeights& weights) {
  Ref<Program> program =
      sharedProgram("vornd_graySpecial", "shaders/normal.vsh", "shaders/gray_special.fsh");
  if (!program) return nullptr;
  Ref<ProgramState> state = make<ProgramState>(program);
  VornDSetProgramStateParam(*state, {{.name = "uR", .value = {weights.uR}},
                                     {.name = "uG", .value = {weights.uG}},
                                     {.name = "uB", .value = {weights.uB}}});
  return state;
}

}  // namespace

void VornDSetNodeGray(Node* node, bool isGray, bool isSpecialGray,
                      const GrayWeights& specialParam) {
  if (!node) return;
  // `isSpecialGray` and `specialParam` have an effect on sprites only. Kinds are compared by name,
  // so the casts depend on `kind()` matching the actual class.
  if (isOfKind(*node, "Sprite")) {
    Ref<Sprite> sprite(static_cast<Sprite*>(node));
    if (isGray) {
      VornDCreateGraySprite(sprite, isSpecialGray, specialParam);
    } else {
      VornDNormalSprite(sprite);
    }
  } else if (isOfKind(*node, "Image") || isOfKind(*node, "Button")) {
    static_cast<Image*>(node)->setGray(isGray);
  } else if (isPlainText(*node)) {
    static_cast<Text*>(node)->setTextColor(isGray ? kGrayText : Color{});
  } else {
    setColorGray(*node, isGray);
  }
}

void VornDSetGray(Node* node, bool isGray, bool cascaded) {
  VornDSetNodeGray(node, isGray);
  if (!node || !cascaded) return;
  // A null node has already been ignored by the call above, but it must not reach this loop.
  // Descendants get the plain gray.
  for (const Ref<Node>& child : node->children()) VornDSetGray(child.get(), isGray, true);
}

void VornDSetArrayGray(const std::vector<Node*>& nodeArray, bool isGray, bool isSpecialGray) {
  for (Node* node : nodeArray) VornDSetNodeGray(node, isGray, isSpecialGray);
}

void VornDSetNodeArrayVisible(const std::vector<Node*>& nodeArray, bool isVisible) {
  for (Node* node : nodeArray)
    if (node) node->setVisible(isVisible);
}

Ref<Sprite> VornDCreateGraySprite(const Ref<Sprite>& sprite, bool isSpecial,
                                  const GrayWeights& specialParam) {
  // The renderer draws plain gray itself: it needs no program and is drawn together with other
  // sprites.
  sprite->setProgram(isSpecial ? specialGray(specialParam) : nullptr);
  // Program and flag are both set on every call, so switching between the two kinds of gray leaves
  // nothing of the other behind.
  sprite->setGray(!isSpecial);
  return sprite;
}

Ref<Sprite> VornDCreateGraySprite(std::string_view fileName, bool specialGray,
                                  const GrayWeights& specialParam) {
  return VornDCreateGraySprite(make<Sprite>(fileName), specialGray, specialParam);
}

Ref<Sprite> VornDNormalSprite(const Ref<Sprite>& sprite) {
  sprite->setProgram(nullptr);
  sprite->setGray(false);
  return sprite;
}

Ref<Sprite> VornDNormalSprite(std::string_view fileName) {
  return VornDNormalSprite(make<Sprite>(fileName));
}

// The parameter has a different name than in the header because `delay` would hide the action
// function of that name used here.
void VornDCallOnNextFrame(Node& target, Fn<void()> func, double delaySeconds) {
  target.run(sequence({delay(delaySeconds), func}));
}
