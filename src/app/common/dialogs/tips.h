// Tips: short messages that need no answer.
#pragma once

#include <string>

#include "app/common/dialogs/commonPromptTip.h"
#include "engine/scene/node.h"

// A picture's name, or a node as it stands.
struct TipIcon {
  TipIcon() = default;
  TipIcon(const char* sprite) : sprite(sprite) {}
  TipIcon(std::string sprite) : sprite(std::move(sprite)) {}
  template <class T>
  TipIcon(const Ref<T>& node) : node(node) {}
  std::string sprite;
  Ref<Node> node;
};

// The message is markup unless `isNotHtml` is set. False, and nothing shows, while the second
// edition's main guide runs.
Handle<commonPromptTip> VornDShowMsgTip(const std::string& message, const TipIcon& iconSprite = {},
                                        Node* target = nullptr, const TipOptions& other = {},
                                        bool isNotHtml = false);
void VornDShowMsgTipCenter(const std::string& message, const TipIcon& iconSprite = {},
                           Node* target = nullptr, const TipOptions& other = {});
// By way of the layer that puts messages in line; `type` of the options says how: "normal",
// "queue", "helpList" or "normalInWait".
void VornDShowMsgMultiTip(const std::string& message, const std::string& iconSprite = {},
                          const Value& extraParms = {});

struct ItemTipParams {
  Value itemId = {};
  std::string name = {}, des = {};  // in place of the item's own
};
// Describes an item while the finger rests on the button.
void VornDShowItemTip(View& panel, Node& btn, const ItemTipParams& params);

// A message of the server: {title, content}.
void VornDShowServerTip(const Table& data);
