/*
 * Keeps the entries in a vector and passes each change on to the listeners. The methods that
 * change the list edit `entries_` first and call `tell` last, so a listener that reads the list
 * back sees the new state. Positions count from 1 and are turned into vector indices here;
 * `indexOf` returns 0 for a missing entry, and `insertAfter` and `removeAfter` build on that.
 */
#include "app/common/widgets/lists/eventTable.h"

#include <algorithm>

void eventTable::initWithMap(const Table& map,
                             const Fn<bool(const Value&, const Value&)>& compareKeys) {
  std::vector<Table::Entry> rows;
  for (const Table::Entry& e : map) rows.push_back(e);
  // Stable, so entries whose keys compare as equal keep the order in which the map yields them.
  // `compareKeys` must be a strict "comes before".
  std::stable_sort(rows.begin(), rows.end(), [&](const Table::Entry& a, const Table::Entry& b) {
    return compareKeys(Value(a.key), Value(b.key));
  });
  entries_.clear();
  for (const Table::Entry& e : rows) entries_.push_back(e.value);
  tell(Change::Rows);
}

void eventTable::replace(const Table& list) {
  entries_ = list.values();
  tell(Change::Rows);
}

void eventTable::update(int position, const Value& entry, bool redraws) {
  if (position < 1 || position > size()) return;
  entries_[std::size_t(position - 1)] = entry;
  if (redraws) tell(Change::Entry, position);
}

void eventTable::insertTable(int position, const Table& list) {
  // Positions out of range go to the nearest end: with 3 entries, position 0 inserts at the front
  // and position 9 appends.
  std::size_t at = std::size_t(std::clamp(position - 1, 0, size()));
  entries_.insert(entries_.begin() + long(at), list.values().begin(), list.values().end());
  tell(Change::Rows);
}

void eventTable::insertAfter(const Value& entry, const Value& added) {
  // A missing entry gives 0 + 1, so `added` then goes to the top of the list.
  insertTable(indexOf(entry) + 1, Table::list({added}));
}

void eventTable::removeAfter(const Value& entry) {
  int position = indexOf(entry);
  if (position == 0 || position >= size()) return;
  // The position counts from 1, so used as an index it already points to the following entry: for
  // position 2 it erases index 2, the third entry.
  entries_.erase(entries_.begin() + position);
  tell(Change::Rows);
}

Value eventTable::getData(int position) const {
  return position >= 1 && position <= size() ? entries_[std::size_t(position - 1)] : Value();
}

int eventTable::indexOf(const Value& entry) const {
  auto at = std::find(entries_.begin(), entries_.end(), entry);
  return at == entries_.end() ? 0 : int(at - entries_.begin()) + 1;
}

void eventTable::walk(const Fn<void(int, const Value&)>& visit) const {
  // Walks over a copy, so that `visit` may change the list.
  std::vector<Value> entries = entries_;
  for (std::size_t i = 0; i < entries.size(); ++i) visit(int(i) + 1, entries[i]);
}

void eventTable::listen(Object* owner, Listener listener) {
  stopListening(owner);
  listeners_.push_back({owner, std::move(listener)});
}

void eventTable::stopListening(const Object* owner) {
  std::erase_if(listeners_, [&](const Heard& h) { return !h.owner || h.owner == owner; });
}

void eventTable::tell(Change change, int position) {
  // A copy, because a listener may call `listen` or `stopListening` while it is being told. The
  // owner is checked just before its call, as an earlier listener may have ended it.
  std::vector<Heard> listeners = listeners_;
  for (const Heard& h : listeners)
    if (h.owner) h.call(change, position);
}
