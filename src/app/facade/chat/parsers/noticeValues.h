// What the functions that build notices share: the content, and names with their alliance, kingdom
// and the like.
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
  std::string text;  // text key
  Table v;
};

struct NoticeText {
  std::string_view kind;
  std::string (*build)(const Notice& n);
};

// The name of a thing, as returned by an operation of another feature's reader.
inline std::string nameFrom(const char* reader, const char* operation, const Value& id) {
  return askModule(reader, operation, {id}).text();
}
// The name of a player with their alliance, from the fields that notices usually have.
std::string taggedName(const Notice& n, KingdomId kid = {});
std::string withKid(const std::string& name, KingdomId kid);
std::string itemName(const Value& id, const char* fallback = "");
// A time as "2024-05-01 13:28:43" in the server's time zone, and as "13:28:43" in the device's.
std::string serverTimeText(const Value& time);
std::string localTimeText(const Value& time);
// The notice's text, filled with the times at which an event begins and ends.
std::string spanText(const Notice& n);
