// A list that tells its listeners of changes, so that views can follow it. Positions begin at 1.
// Entries that are tables are compared by identity, not by content.
#pragma once

#include <vector>

#include "engine/base/value.h"

class eventTable : public Object {
 public:
  enum class Change { Rows, Entry };  // the set of rows, or the content of one row
  using Listener = Fn<void(Change change, int position)>;

  eventTable() = default;
  explicit eventTable(const Table& list) { init(list); }

  void init(const Table& list) { replace(list); }
  // Fills the list with the values of `map`, in the order of their keys.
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

  // Tells `listener` of changes for as long as `owner` exists. Each owner has at most one listener.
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
