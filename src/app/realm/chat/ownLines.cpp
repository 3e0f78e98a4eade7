#include "app/realm/chat/ownLines.h"

#include <string>

#include "app/state/chat/chatCtrl.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"

static Key keyOf(const Value& place, const Table& line) {
  return Key(md5(place.text() + json::write(line)));
}

Value ownLines::idOf(const Value& place, const Table& line) {
  return module<chatCtrl>().ownLines()[keyOf(place, line)];
}

void ownLines::keep(const Value& place, const Table& line, const Value& id) {
  // `chatIndex` is the line's number. Voice messages to a chat room have it in their content.
  const bool hasNumber =
      !line["chatIndex"].isNothing() || !line["content"]["chatIndex"].isNothing();
  if (hasNumber) module<chatCtrl>().ownLines().set(keyOf(place, line), id);
}
