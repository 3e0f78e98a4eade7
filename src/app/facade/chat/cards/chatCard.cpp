/*
 * Finds cards among the registered entries, by data type with a plain search or by message kind
 * through a table. An unknown type or kind gives null pointers, which callers have to expect.
 */
#include "app/facade/chat/cards/chatCard.h"

#include <unordered_map>

#include "app/state/base/moduleOperations.h"

const ChatCard* chatCard(int dataType) {
  for (const ChatCard* card : FeatureEntry<ChatCard>::all())
    if (card->dataType == dataType) return card;
  return nullptr;
}

bool opensSomething(int dataType) {
  const ChatCard* card = chatCard(dataType);
  if (!card || !card->open) return false;
  const std::string_view needs = card->needs;
  // "eliminateGameCommon.enterGame" is split at the dot into module and operation; "groupBuyView"
  // has no dot and is looked up as a screen.
  const std::size_t dot = needs.find('.');
  if (dot != needs.npos) return hasOperation(needs.substr(0, dot), needs.substr(dot + 1));
  return needs.empty() || ViewClass::find(needs);
}

CardOfMessage cardOfMessage(std::string_view kind) {
  // Cached, as this is called for every system message.
  static const auto* known = [] {
    // Built at the first call, so that call must come after the entries have been constructed;
    // later ones would be missing. If two cards name the same kind, emplace() keeps the first.
    auto* all = new std::unordered_map<std::string_view, CardOfMessage>;
    for (const ChatCard* card : FeatureEntry<ChatCard>::all())
      for (const ChatCard::Message& message : card->messages)
        all->emplace(message.kind, CardOfMessage{card, &message});
    return all;
  }();
  auto at = known->find(kind);
  return at == known->end() ? CardOfMessage() : at->second;
}
