// Trees of tables that outlive the run. The next `save` writes all changes or none, and from then
// on they survive even if the client is killed. A table that is in two places is still a single
// table in the next run.
//
// A tree that has never been changed isn't stored: each run builds it from its `Beginning`. A tree
// that has been changed stays as it is, even if its `Beginning` gives something else later, and
// only gains the fields that are new there.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/value.h"

struct sqlite3;
struct sqlite3_stmt;

class TableStore {
 public:
  // Returns what a tree of that name begins as, with times counted from `begun`.
  using Beginning = Fn<Table(std::string_view name, double begun)>;

  // A file that is damaged or of another version is set aside under another name, and a new one is
  // begun at the time `now`.
  TableStore(std::string path, std::string version, double now, Beginning beginning);
  ~TableStore();
  TableStore(const TableStore&) = delete;
  TableStore& operator=(const TableStore&) = delete;

  Table table(std::string_view name);
  // Returns false and logs the reason when writing fails; the next call tries again.
  bool save();
  // Whether an earlier file was set aside, or found empty.
  bool hasLostFile() const { return hasLostFile_; }
  // False when the file can't be used, because another client has it open or the disk doesn't allow
  // it.
  bool isOpen() const { return database_; }

 private:
  using Id = std::uint32_t;
  struct Root {
    std::string name;
    Id top = 0;
    std::string fields;  // names of all fields that its `Beginning` has had so far, one per line
    bool isSaved = true;
  };
  // A tree without changes. Its tables are numbered in order, beginning with `root.top`.
  struct Untouched {
    Root root;
    std::vector<Table> tables;
  };

  // A table's number in the file; 0 for a table that this store doesn't keep.
  Id idOf(const Table& table) const;
  void keep(const Table& table, Id id) const;
  int lock();
  int open(double now);
  int readAbout(double now);
  int readRows();
  void sweep();
  void close();
  Table tableOf(Id id);
  void addNewFields(Root& root, Table top);
  void keepWhole(Id id, std::vector<Table>& changed);
  std::string encode(const Table& table, std::vector<Table>& changed);
  int write(std::vector<Table>& changed);

  std::string path_, version_;
  Beginning beginning_;
  int lock_ = -1;  // the lock file, which one client can hold at a time
  sqlite3* database_ = nullptr;
  sqlite3_stmt *writeRow_ = nullptr, *writeRoot_ = nullptr;
  double begun_ = 0, now_ = 0;
  bool isNew_ = false, hasLostFile_ = false;
  Id next_ = 1;
  Id before_;                          // last number given out by earlier stores in this run
  std::vector<Root> roots_;            // trees that have ever changed
  std::map<Id, Untouched> untouched_;  // by the number of their first table
  std::unordered_map<std::string, Table> tables_;  // trees that were asked for
  std::unordered_map<Id, std::string> rows_;       // stored tables that haven't been asked for yet
  std::unordered_map<Id, Table> shared_;           // tables that are referenced from several places
  std::vector<Table> unsaved_;
};
