// A sorted collection that is read page by page.
#pragma once

#include <string_view>
#include <vector>

#include "engine/base/value.h"

struct SegmentPage {
  std::string_view code;  // gErrDef::Err_None, or Err_No_More_Data
  std::vector<Value> values = {};
  bool more = false;  // whether more values follow
};

class segmentDataListAPI {
 public:
  // True when the first value goes before the second.
  using Compare = Fn<bool(const Value&, const Value&)>;
  struct Removal {
    bool isRemoved = false;
    Value previous = {};  // the value before the removed one
  };

  virtual ~segmentDataListAPI() = default;
  // Returns up to `count` values that follow the value with the key `flag`, or the first values if
  // `flag` is nothing.
  virtual SegmentPage get(const Value& flag, int count) { return {}; }
  virtual bool insert(const Value& key, const Value& value) { return false; }
  virtual Removal remove(const Value& key) { return {}; }
  virtual void setCompare(const Compare& f) {}
  virtual void clean() {}
};
