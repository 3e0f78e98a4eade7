// Small values that outlive the run: settings, marks, pending orders. They stand in one database
// file, each written at once and whole: a write that was reported done survives a kill.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/value.h"

struct sqlite3;
struct sqlite3_stmt;

class Store {
 public:
  // The client's own store, in the writable folder; a new one when that folder has changed.
  static Store& device();

  // A file that is damaged or another program's is set aside under another name, and a new one
  // begun.
  explicit Store(std::string path);
  ~Store();
  Store(const Store&) = delete;
  Store& operator=(const Store&) = delete;

  // What stands under a key: a bool, number, text or table of them; nothing when unset. A table is
  // the caller's own: changes to it are kept only by set().
  Value get(std::string_view key);
  // Setting nothing removes the key. True once it is kept; what can't be written holds for this run
  // all the same, and is tried again after the next write that succeeds.
  bool set(std::string_view key, const Value& value);

  // Plain texts, under keys of their own that don't meet those above.
  std::optional<std::string> text(std::string_view key);
  bool setText(std::string_view key, std::string_view text);

  const std::string& path() const { return path_; }

 private:
  enum Command { Get, Set, Remove, GetText, SetText, Commands };
  struct Unwritten {
    Command command;
    std::string key;
    std::string text;
  };

  void begin();
  int open(const std::string& path);
  void close();
  void setAside(int error);
  // The value of a key: what couldn't be written yet comes first.
  std::optional<std::string> read(Command command, std::string_view key);
  bool write(Command command, std::string_view key, std::string_view text = {});
  void writeAgain();
  // Runs a command on one row; when the file proves damaged, once more on a new one.
  bool run(Command command, std::string_view key, const std::string_view* text = nullptr,
           std::optional<std::string>* row = nullptr);
  int runOnce(Command command, std::string_view key, const std::string_view* text,
              std::optional<std::string>* row);

  std::string path_;
  sqlite3* database_ = nullptr;
  sqlite3_stmt* statements_[Commands] = {};
  std::vector<Unwritten> unwritten_;
  bool isKept_ = true;  // false when there is no file to write to, only memory
};
