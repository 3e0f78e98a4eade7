// An observed table: reads and writes go through to the underlying table, and callbacks learn of
// each change of a plain value and its path.
#pragma once

#include <string>

#include "engine/base/value.h"

class TableMonitor : public Object {
 public:
  using Callback = Fn<void(const std::string& path, const Value& value, const Value& old)>;

  // A nested table is returned as a monitor of its own (`value.object<TableMonitor>()`), the same
  // one each time.
  Value get(Key key);
  // The monitor of the table at that key, or null if there is no table.
  Ref<TableMonitor> child(Key key);
  void set(Key key, const Value& value);

  // Read and write the value at a dotted path, through the monitors on the way.
  Value getByPath(std::string_view path);
  void setByPath(std::string_view path, const Value& value);
  // The text "[path]" returns `path()`. Any other text returns the value at that path or, if
  // `value` is neither nothing nor false, stores it there. Without a text, returns the underlying
  // table.
  Value operator()(const Value& path = {}, const Value& value = {});

  // Empty for a top-level monitor without a name.
  const std::string& path() const { return path_; }
  Table table() const { return table_; }

  // Add and remove callbacks of a monitor that `table::monitor` returned. On nested monitors these
  // functions do nothing.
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
// Like `monitor`, but callbacks can't be added or removed later.
Ref<TableMonitor> monitor_(Table tb = {}, const TableMonitor::Callback& callback = {},
                           std::string path = {});

}  // namespace table
