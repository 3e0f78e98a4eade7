// Small values that outlive the run: settings, marks, pending orders. They are kept in one database
// file. Each write is immediate and complete: once reported as done, it survives even if the client
// is killed.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/value.h"
#include "engine/system/database.h"

struct sqlite3;
struct sqlite3_stmt;

class Store {
 public:
  // The client's own store, in the writable folder; opened again when that folder has changed.
  static Store& device();

  // If the file is damaged or belongs to another program, it is renamed, and a new one is begun.
  explicit Store(std::string path);
  ~Store();
  Store(const Store&) = delete;
  Store& operator=(const Store&) = delete;

  // The value of a key: a bool, a number, a text or a table of these; nothing when unset. A table
  // is a copy: changes to it are only kept by calling `set`.
  Value get(std::string_view key);
  // Setting nothing removes the key. Returns whether the value was written. If it wasn't, it still
  // applies for this run, and writing it is tried again after the next successful write.
  bool set(std::string_view key, const Value& value);

  // Plain texts. Their keys are separate from those of `get` and `set`.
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

  // Opens the file, or a new one in place of a damaged one. Returns an SQLite result code.
  int begin();
  int open(database::Use use);
  void close();
  void setAside(int error);
  // The value of a key. A value that couldn't be written yet takes precedence over the file.
  std::optional<std::string> read(Command command, std::string_view key);
  bool write(Command command, std::string_view key, std::string_view text = {});
  void writeAgain();
  // Runs a command on one row; if the file turns out to be damaged, runs it again on a new one.
  bool run(Command command, std::string_view key, const std::string_view* text = nullptr,
           std::optional<std::string>* row = nullptr);
  int runOnce(Command command, std::string_view key, const std::string_view* text,
              std::optional<std::string>* row);

  std::string path_;
  sqlite3* database_ = nullptr;  // null if the file can't be opened
  sqlite3_stmt* statements_[Commands] = {};
  std::vector<Unwritten> unwritten_;
};
