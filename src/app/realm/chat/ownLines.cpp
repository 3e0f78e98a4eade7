#include "app/realm/chat/ownLines.h"

#include <string>

#include "app/state/base/playerReset.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"

static Table& lines() {
  static auto* said = new Table;
  return *said;
}

// Also when the chat's own first request gets lost.
static const FeatureEntry<PlayerReset> login({&ownLines::forget});

static Key keyOf(const Value& place, const Table& line) {
  return Key(md5(place.text() + json::write(line)));
}

Value ownLines::idOf(const Value& place, const Table& line) { return lines()[keyOf(place, line)]; }

void ownLines::keep(const Value& place, const Table& line, const Value& id) {
  if (!line["chatIndex"].isNothing()) lines().set(keyOf(place, line), id);
}

void ownLines::forget() { lines() = Table(); }
