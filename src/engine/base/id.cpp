#include "engine/base/id.h"

#include "engine/base/log.h"

#ifndef NDEBUG

void checkId(const Value& value, const char* kind) {
  const bool isId =
      value.isNothing() || value.isNumber() || (value.isText() && parseNumber(value.view()));
  if (!isId) logError("no id: \"" + value.text() + "\" in " + kind);
}

#endif
