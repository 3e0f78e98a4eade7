/*
 * Holds helpers for chat lines: reading ids as whole numbers, telling unsent lines, linking a line
 * to its row on the screen and placing lines in a list of rows.
 */
#include "app/state/chat/chatRecords.h"

#include <algorithm>

#include "app/constdef/chat/chatNodeDef.h"

namespace {

// A weak link from a line to its row. The row holds its line, so the line must not hold the row.
struct RowLink : Object {
  explicit RowLink(Object* row) : row(row) {}
  Weak<Object> row;
};

}  // namespace

long long lineNumber(const Value& value) {
  // Up to 2^53 a double holds every whole number exactly. Anything beyond, and NaN, which fails
  // both comparisons, gives 0 instead of a wrong id.
  constexpr double kExact = 9007199254740992;
  double number = value.num();
  return number > -kExact && number < kExact ? (long long)number : 0;
}

bool ChatRecord::isUnsent() const {
  switch (netStatus()) {
    case gChatNetStatus::sending:
    // Uploads and the warning states count as unsent too.
    case gChatNetStatus::uploading:
    case gChatNetStatus::warn_sending:
    case gChatNetStatus::warn_uploading:
      return true;
  }
  return false;
}

// Null if no row was ever linked, the link was cleared or the row no longer exists.
Object* ChatRecord::rowObject() const {
  static const Key key("itemNode");
  const Value* value = table.find(key);
  if (!value) return nullptr;
  Ref<RowLink> link = value->object<RowLink>();
  return link ? link->row.get() : nullptr;
}

void ChatRecord::itemNode(Object* row) {
  static const Key key("itemNode");
  table.set(key, row ? Value(make<RowLink>(row)) : Value());
}

void ChatRows::insert(int place, ChatRecord record) {
  // Places count from 1. With three rows, 0 becomes 1, and 9 becomes 4, which appends.
  place = std::clamp(place, 1, size() + 1);
  rows_.insert(rows_.begin() + (place - 1), std::move(record));
}
