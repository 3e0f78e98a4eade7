// Trees of tables that outlive the run. Whatever is changed in them is written by the next `save`,
// all of it or nothing, and survives a kill from then on. Tables that hang in two places are one
// table again in the next run.
//
// A tree in which nothing has ever changed begins anew each time, from what it begins as by then.
// One that has changed stays as it is, whatever becomes of its beginning, and only gets the fields
// that are new there.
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
  // What a tree of that name begins as, with times told from `begun`.
  using Beginning = Fn<Table(std::string_view name, double begun)>;

  // A file of another version, or a damaged one, is set aside under another name, and a new one
  // begun `now`.
  TableStore(std::string path, std::string version, double now, Beginning beginning);
  ~TableStore();
  TableStore(const TableStore&) = delete;
  TableStore& operator=(const TableStore&) = delete;

  Table table(std::string_view name);
  // False, with a word in the log, when it couldn't be written; the next call tries again.
  bool save();
  // Whether an earlier file was set aside.
  bool hasLostFile() const { return hasLostFile_; }
  // False when the file can't be used for now: another client writes it, or the disk doesn't let
  // it.
  bool isOpen() const { return database_; }

 private:
  using Id = std::uint32_t;
  struct Root {
    std::string name;
    Id top = 0;
    std::string fields;  // that its beginning has had by now, a line each
    bool isSaved = true;
  };
  // A tree in which nothing has changed, as it is numbered in this run.
  struct Untouched {
    Root root;
    std::vector<Table> tables;
  };

  // A table's number in the file; 0 for one that isn't of this store.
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
  int lock_ = -1;  // a file that one client can hold at a time
  sqlite3* database_ = nullptr;
  sqlite3_stmt *writeRow_ = nullptr, *writeRoot_ = nullptr;
  double begun_ = 0, now_ = 0;
  bool isNew_ = false, hasLostFile_ = false;
  Id next_ = 1;
  Id before_;                          // numbers of tables that others have kept in this run
  std::vector<Root> roots_;            // those that have changed
  std::map<Id, Untouched> untouched_;  // by their first number
  std::unordered_map<std::string, Table> tables_;  // those that were asked for
  std::unordered_map<Id, std::string> rows_;       // tables that nobody has asked for yet
  std::unordered_map<Id, Table> shared_;           // what hangs in several places
  std::vector<Table> unsaved_;
};
