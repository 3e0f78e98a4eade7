/*
 * Wraps a table so that writes reach the callbacks. `child` creates a monitor for a nested table
 * on first access and keeps it in `children_`. The nested monitors share the `listeners_` of their
 * parent and carry their full path, so a callback on the top monitor also learns of changes deep
 * inside. The path functions walk from monitor to monitor through these children.
 */
#include "app/common/tables/tableMonitor.h"

#include "app/common/tables/dottedPath.h"

std::string TableMonitor::pathOf(Key key) const {
  // Numbers get brackets so that `pathSegments` can tell them from names in a dotted path.
  std::string own = key.isNumber() ? "[" + key.text() + "]" : key.text();
  return path_.empty() ? own : path_ + "." + own;
}

Value TableMonitor::get(Key key) {
  if (key == Key("__ismonitor__")) return true;
  if (Ref<TableMonitor> inner = child(key)) return inner;
  return table_[key];
}

Ref<TableMonitor> TableMonitor::child(Key key) {
  if (Ref<TableMonitor> known = children_[key].object<TableMonitor>()) return known;
  Value inner = table_[key];
  if (!inner.isTable()) return nullptr;
  Ref<TableMonitor> fresh = make<TableMonitor>();
  fresh->table_ = inner.table();
  fresh->path_ = pathOf(key);
  fresh->listeners_ = listeners_;
  children_.set(key, fresh);
  return fresh;
}

void TableMonitor::set(Key key, const Value& value) {
  Value old = table_[key];
  // Storing an equal value triggers no callback.
  if (old == value) return;
  children_.set(key, nullptr);  // the monitor at `key` watched the old table
  table_.set(key, value);
  // Storing a table is silent; only plain values, including nothing, are reported.
  if (value.isTable()) return;
  std::vector<Callback> callbacks = listeners_->callbacks;  // a callback may add or remove others
  for (const Callback& callback : callbacks) callback(pathOf(key), value, old);
}

Value TableMonitor::getByPath(std::string_view path) {
  std::vector<PathSegment> segments = pathSegments(path);
  if (segments.size() == 1) return get(path);
  Value found = this;
  for (const PathSegment& segment : segments) {
    Ref<TableMonitor> at = found.object<TableMonitor>();
    if (!at) return {};
    Value inner = segment.number ? at->get(segment.number) : Value();
    // A segment such as [2] is tried as the number 2 first, then as the text "[2]".
    found = inner.isNothing() ? at->get(segment.name) : inner;
  }
  return found;
}

void TableMonitor::setByPath(std::string_view path, const Value& value) {
  std::vector<PathSegment> segments = pathSegments(path);
  Key last = segments.back().key();
  segments.pop_back();
  Ref<TableMonitor> at = this;
  for (const PathSegment& segment : segments) {
    // Replaces whatever isn't a table on the way with an empty one. Setting "a.[2].c" to 5 in an
    // empty table creates a table at "a" and another at 2 inside it, then reports "a.[2].c" once,
    // with 5 and nothing as the old value.
    if (!at->child(segment.key())) at->set(segment.key(), Table());
    at = at->child(segment.key());
  }
  at->set(last, value);
}

Value TableMonitor::operator()(const Value& path, const Value& value) {
  if (!path.isText()) return table_;
  if (path == "[path]") return path_.empty() ? Value() : Value(path_);
  if (!value.isTrue()) return getByPath(path.view());
  setByPath(path.view(), value);
  return {};
}

void TableMonitor::addCallback(const Callback& callback) {
  if (canBeChanged_) listeners_->callbacks.push_back(callback);
}

void TableMonitor::removeCallback(const Callback& callback) {
  if (canBeChanged_) std::erase(listeners_->callbacks, callback);
}

Ref<TableMonitor> makeMonitor(Table tb, const TableMonitor::Callback& callback, std::string path,
                              bool canBeChanged) {
  Ref<TableMonitor> monitor = make<TableMonitor>();
  monitor->table_ = std::move(tb);
  monitor->path_ = std::move(path);
  // Created even without a callback, since `set` reads it and nested monitors share it.
  monitor->listeners_ = make<TableMonitor::Listeners>();
  monitor->canBeChanged_ = canBeChanged;
  if (callback) monitor->listeners_->callbacks.push_back(callback);
  return monitor;
}

Ref<TableMonitor> table::monitor(Table tb, const TableMonitor::Callback& callback,
                                 std::string path) {
  return makeMonitor(std::move(tb), callback, std::move(path), true);
}

Ref<TableMonitor> table::monitor_(Table tb, const TableMonitor::Callback& callback,
                                  std::string path) {
  return makeMonitor(std::move(tb), callback, std::move(path), false);
}
