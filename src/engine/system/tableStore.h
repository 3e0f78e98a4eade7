// A tree of tables that outlives the run. Whatever is changed in it is written by the next `save`,
// all of it or nothing, and survives a kill from then on. Tables that hang in two places are one
// table again in the next run.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/value.h"

struct sqlite3;
struct sqlite3_stmt;

class TableStore {
 public:
  // What a table of that name began as: each time the same, but for times told from `begun`.
  using Beginning = Fn<Table(std::string_view name, double begun)>;

  // `version` changes with what `beginning` gives. A file of another version, or a damaged one, is
  // set aside under another name, and a new one begun `now`.
  TableStore(std::string path, std::string version, double now, Beginning beginning);
  ~TableStore();
  TableStore(const TableStore&) = delete;
  TableStore& operator=(const TableStore&) = delete;

  Table table(std::string_view name);
  // False, with a word in the log, when it couldn't be written; the next call tries again.
  bool save();

 private:
  using Id = std::uint32_t;
  // The tables of a beginning are numbered in their order.
  struct Root {
    std::string name;
    Id first = 0;
    Id count = 0;
    bool isSaved = true;
  };

  int open(double now);
  int readAbout(double now);
  int readRows();
  void sweep();
  void close();
  Root root(std::string_view name, Id count);
  Table tableOf(Id id);
  std::string encode(const Table& table, std::vector<Table>& changed);
  int write(std::vector<Table>& changed);

  std::string path_, version_;
  Beginning beginning_;
  sqlite3* database_ = nullptr;
  sqlite3_stmt *writeRow_ = nullptr, *writeRoot_ = nullptr;
  double begun_ = 0;
  Id next_ = 1;
  std::vector<Root> roots_;
  std::unordered_map<std::string, Table> tables_;  // those that were asked for
  std::unordered_map<Id, std::string> rows_;       // changed tables that nobody has asked for yet
  std::unordered_map<Id, Table> shared_;           // what rows speak of
  std::vector<Table> unsaved_;
};
