// A value that is computed when it is asked for, and again only when something that it depends on
// has changed. Dependencies form no circle.
//
//   auto power = make<exData>([=](exData&) { return Value(countPower()); });
//   auto rank = make<exData>([=](exData&) { return rankOf(power->v()); }, {power});
#pragma once

#include <vector>

#include "engine/base/value.h"

class exData : public Object {
 public:
  using Express = Fn<Value(exData& self)>;
  explicit exData(Express express, std::vector<Ref<exData>> dependency = {});

  const Value& v();
  // Has this value, and all that depends on it, computed again.
  void forceDirty();
  void addToInfluence(exData& inf);
  // Passes a change on, if the value is another than the one before.
  void refresh();

 private:
  Express _express;
  std::vector<Ref<exData>> _dependency;
  std::vector<Weak<exData>> _influenceMap;  // those that depend on it
  Value _value;
  bool _isDirty = true;
};
