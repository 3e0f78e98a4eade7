// What the builders of notices share: the content at hand, and names with what belongs to them.
#pragma once

#include <string>

#include "app/common/language/i18n.h"
#include "app/constdef/ids.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/chat/chatRecords.h"

struct Notice {
  explicit Notice(const ChatContent& content)
      : content(content), text(content.text().text()), v(content.values().table()) {}
  std::string with(const Table& params) const { return i18n(text, params); }

  ChatContent content;
  std::string text;  // the key
  Table v;
};

// A kind of notice and its sentence.
struct NoticeText {
  std::string_view kind;
  std::string (*build)(const Notice& n);
};

// The name of a thing from a reader that belongs to another feature.
inline std::string nameFrom(const char* reader, const char* operation, const Value& id) {
  return askModule(reader, operation, {id}).text();
}
// A player with his alliance, under the usual names of the fields.
std::string taggedName(const Notice& n, KingdomId kid = {});
std::string withKid(const std::string& name, KingdomId kid);
std::string itemName(const Value& id, const char* fallback = "");
// "2024-05-01 13:28:43" on the server, and "13:28:43" on the device.
std::string serverTimeText(const Value& time);
std::string localTimeText(const Value& time);
// The key's text, filled with the times between which something is open.
std::string spanText(const Notice& n);
