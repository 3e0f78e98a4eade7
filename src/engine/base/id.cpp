#include "engine/base/id.h"

#include "engine/base/log.h"

// Not inline, to keep the client small: ids are made from values everywhere in it.
long long idNumber(const Value& value) { return value.isNothing() ? kNoId : idNumber(value.num()); }

#ifndef NDEBUG

void checkId(const Value& value, const char* kind) {
  const bool isId =
      value.isNothing() || value.isNumber() || (value.isText() && parseNumber(value.view()));
  if (!isId) logError("no id: \"" + value.text() + "\" in " + kind);
}

#endif
