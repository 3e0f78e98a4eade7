#include "engine/base/record.h"

#include "engine/base/log.h"

#ifndef NDEBUG

namespace {

bool fits(const Value& value, FieldKind kind) {
  switch (kind) {
    case FieldKind::Bool:
      return value.isBool();
    case FieldKind::Number:  // a text that contains a number fits, too
      return value.isNumber() || value.num(0) == value.num(1);
    case FieldKind::Text:
      return value.isText() || value.isNumber();
    case FieldKind::Table:
      return value.isTable();
    case FieldKind::Function:
      return value.isFunction();
    default:
      return true;
  }
}

const char* nameOf(Value::Kind kind) {
  constexpr const char* kNames[] = {"nothing", "a bool",     "a number", "a text",
                                    "a table", "a function", "an object"};
  return kNames[int(kind)];
}

const char* nameOf(FieldKind kind) {
  constexpr const char* kNames[] = {"anything", "a bool",  "a number",
                                    "a text",   "a table", "a function"};
  return kNames[int(kind)];
}

}  // namespace

Value fieldOf(const Table& table, Key name, FieldKind kind, const char* record) {
  Value value = table[name];
  if (!value.isNothing() && !fits(value, kind))
    logError(std::string(record) + "." + name.text() + " is " + nameOf(value.kind()) + ", not " +
             nameOf(kind));
  return value;
}

#endif
