// Tips: short messages that need no answer.
#pragma once

#include <string>

#include "app/common/dialogs/commonPromptTip.h"
#include "engine/scene/node.h"

// The icon of a tip: the name of a picture, or a node.
struct TipIcon {
  TipIcon() = default;
  TipIcon(const char* sprite) : sprite(sprite) {}
  TipIcon(std::string sprite) : sprite(std::move(sprite)) {}
  template <class T>
  TipIcon(const Ref<T>& node) : node(node) {}
  std::string sprite;
  Ref<Node> node;
};

// The message is markup unless `isNotHtml` is set. Shows nothing, and returns a false handle, while
// the second edition's main guide is running.
Handle<commonPromptTip> VornDShowMsgTip(const std::string& message, const TipIcon& iconSprite = {},
                                        Node* target = nullptr, const TipOptions& other = {},
                                        bool isNotHtml = false);
void VornDShowMsgTipCenter(const std::string& message, const TipIcon& iconSprite = {},
                           Node* target = nullptr, const TipOptions& other = {});
// Shows the message through animationMsgShow. `type` in `extraParms` is "normal" (at once),
// "normalInWait" (shortly after the previous message), "queue" or "helpList" (one after another).
void VornDShowMsgMultiTip(const std::string& message, const std::string& iconSprite = {},
                          const Value& extraParms = {});

struct ItemTipParams {
  Value itemId = {};
  std::string name = {}, des = {};  // shown in place of the item's own name and description
};
// Shows a description of the item while the button is held.
void VornDShowItemTip(View& panel, Node& btn, const ItemTipParams& params);

// Shows a message from the server: {title, content}.
void VornDShowServerTip(const Table& data);
