#include "app/facade/chat/cards/chatCard.h"

#include <unordered_map>

const ChatCard* chatCard(int dataType) {
  for (const ChatCard* card : FeatureEntry<ChatCard>::all())
    if (card->dataType == dataType) return card;
  return nullptr;
}

CardOfMessage cardOfMessage(std::string_view kind) {
  // Each line of the system asks.
  static const auto* known = [] {
    auto* all = new std::unordered_map<std::string_view, CardOfMessage>;
    for (const ChatCard* card : FeatureEntry<ChatCard>::all())
      for (const ChatCard::Message& message : card->messages)
        all->emplace(message.kind, CardOfMessage{card, &message});
    return all;
  }();
  auto at = known->find(kind);
  return at == known->end() ? CardOfMessage() : at->second;
}
