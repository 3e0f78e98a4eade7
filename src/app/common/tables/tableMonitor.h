// An observed table: reads and writes go through to the table below it, and each change of a plain
// value is told with its path.
#pragma once

#include <string>

#include "engine/base/value.h"

class TableMonitor : public Object {
 public:
  // Hears path, new value and old value.
  using Callback = Fn<void(const std::string& path, const Value& value, const Value& old)>;

  // A table inside comes as a monitor of its own (`value.object<TableMonitor>()`), always the same.
  Value get(Key key);
  // The monitor of the table at that key, or nothing.
  Ref<TableMonitor> child(Key key);
  void set(Key key, const Value& value);

  // The value at a dotted path, and storing one there, through the monitors on the way.
  Value getByPath(std::string_view path);
  void setByPath(std::string_view path, const Value& value);
  // By what is asked: "[path]" gives `path()`, a path the value there, a path and a present value
  // stores it, anything else gives the table below.
  Value operator()(const Value& path = {}, const Value& value = {});

  // Empty at a top without a name.
  const std::string& path() const { return path_; }
  Table table() const { return table_; }

  // Only the top of `monitor` has a list that can be changed.
  void addCallback(const Callback& callback);
  void removeCallback(const Callback& callback);

 private:
  friend Ref<TableMonitor> makeMonitor(Table, const Callback&, std::string, bool);
  struct Listeners : Object {
    std::vector<Callback> callbacks;
  };
  std::string pathOf(Key key) const;

  Table table_;
  Table children_;
  std::string path_;
  Ref<Listeners> listeners_;
  bool canBeChanged_ = false;
};

namespace table {

Ref<TableMonitor> monitor(Table tb = {}, const TableMonitor::Callback& callback = {},
                          std::string path = {});
// The same, with a callback that stays for good.
Ref<TableMonitor> monitor_(Table tb = {}, const TableMonitor::Callback& callback = {},
                           std::string path = {});

}  // namespace table
