// A value that is computed on demand, and again only after something that it depends on has
// changed. Dependencies must not form a cycle.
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
  // Marks this value, and every value that depends on it, to be computed again.
  void forceDirty();
  void addToInfluence(exData& inf);
  // Brings the value up to date. If the value has changed, those that depend on it will be computed
  // again, too.
  void refresh();

 private:
  Express _express;
  std::vector<Ref<exData>> _dependency;
  std::vector<Weak<exData>> _influenceMap;  // the values that depend on this one
  Value _value;
  bool _isDirty = true;
};
