/*
 * Caches a computed value and passes dirtiness on to the dependants, which register themselves
 * with each dependency on construction.
 */
#include "app/common/tables/exData.h"

#include <algorithm>

exData::exData(Express express, std::vector<Ref<exData>> dependency)
    : _express(std::move(express)), _dependency(std::move(dependency)) {
  for (const Ref<exData>& needed : _dependency) needed->addToInfluence(*this);
}

const Value& exData::v() {
  if (_isDirty) {
    _value = _express(*this);
    _isDirty = false;
  }
  return _value;
}

void exData::forceDirty() {
  _isDirty = true;
  for (const Weak<exData>& dependant : _influenceMap)
    if (dependant) dependant->forceDirty();
}

void exData::addToInfluence(exData& inf) {
  std::erase_if(_influenceMap, [](const Weak<exData>& gone) { return !gone; });
  _influenceMap.push_back(&inf);
}

void exData::refresh() {
  Value before = _value;
  // `v()` computes only if dirty, so `before` must be copied first. `forceDirty` marks this value
  // as well.
  if (!(v() == before)) forceDirty();
}
