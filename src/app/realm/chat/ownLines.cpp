#include "app/realm/chat/ownLines.h"

#include <string>

#include "app/state/base/records.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"

static Key keyOf(const Value& place, const Table& line) {
  return Key(md5(place.text() + json::write(line)));
}

Value ownLines::idOf(const Value& place, const Table& line) {
  return records("chat")["ownLines"][keyOf(place, line)];
}

void ownLines::keep(const Value& place, const Table& line, const Value& id) {
  if (line["chatIndex"].isNothing()) return;
  Table chat = records("chat");
  if (!chat["ownLines"].isTable()) forget();
  chat["ownLines"].table().set(keyOf(place, line), id);
}

void ownLines::forget() { records("chat").set("ownLines", Table()); }
