// A list that tells of its changes; what shows it follows. Positions begin at 1. Entries that are
// tables are told apart by which table they are, not by their content.
#pragma once

#include <vector>

#include "engine/base/value.h"

class eventTable : public Object {
 public:
  enum class Change { Rows, Entry };  // which rows there are, or what stands in one of them
  using Listener = Fn<void(Change change, int position)>;

  eventTable() = default;
  explicit eventTable(const Table& list) { init(list); }

  void init(const Table& list) { replace(list); }
  // The values of a keyed collection, in the order of their keys.
  void initWithMap(const Table& map, const Fn<bool(const Value& a, const Value& b)>& compareKeys);
  void replace(const Table& list);
  void update(int position, const Value& entry, bool redraws = true);
  void insertTable(int position, const Table& list);
  void insertAfter(const Value& entry, const Value& added);
  void removeAfter(const Value& entry);

  int size() const { return int(entries_.size()); }
  Value getData(int position) const;
  int indexOf(const Value& entry) const;  // 0 when it isn't there
  void walk(const Fn<void(int position, const Value& entry)>& visit) const;

  // Tells `listener` of changes while `owner` lives, who has one listener at most.
  void listen(Object* owner, Listener listener);
  void stopListening(const Object* owner);

 private:
  struct Heard {
    Weak<Object> owner;
    Listener call;
  };
  void tell(Change change, int position = 0);

  std::vector<Value> entries_;
  std::vector<Heard> listeners_;
};
