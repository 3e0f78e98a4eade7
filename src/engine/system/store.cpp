/*
 * Keeps settings, as JSON, and plain texts by key in one SQLite file. Calls pass through `read` or
 * `write`, which look after values that couldn't be stored, then through `run`, which opens the
 * file if need be and starts afresh after damage, to `runOnce`, which executes one prepared
 * statement. A failed write waits in `unwritten_`, where reads look first, and is tried again
 * after the next successful write and on destruction.
 */
#include "engine/system/store.h"

#include <sqlite3.h>

#include <memory>

#include "engine/base/log.h"
#include "engine/system/database.h"
#include "engine/system/files.h"
#include "engine/system/json.h"

namespace {

constexpr const char* kBegin =
    "CREATE TABLE IF NOT EXISTS settings (key TEXT PRIMARY KEY, value TEXT) WITHOUT ROWID;"
    "CREATE TABLE IF NOT EXISTS texts (key TEXT PRIMARY KEY, value TEXT) WITHOUT ROWID;";

// Indexed by `Command`, so the order must match that enum, and `isOfTexts` relies on the commands
// for texts coming last, from 3 on.
constexpr const char* kCommands[] = {
    "SELECT value FROM settings WHERE key = ?1",
    "INSERT OR REPLACE INTO settings VALUES (?1, ?2)",
    "DELETE FROM settings WHERE key = ?1",
    "SELECT value FROM texts WHERE key = ?1",
    "INSERT OR REPLACE INTO texts VALUES (?1, ?2)",
};

// Whether a command works on the texts rather than the settings.
bool isOfTexts(int command) { return command >= 3; }

// SQLite doesn't copy the text, which must therefore stay alive until `runOnce` clears the
// bindings.
void bind(sqlite3_stmt* statement, int place, std::string_view text) {
  const char* data = text.data() ? text.data() : "";  // a null pointer would be stored as NULL
  sqlite3_bind_text(statement, place, data, int(text.size()), SQLITE_STATIC);
}

}  // namespace

Store& Store::device() {
  static auto* store = new std::unique_ptr<Store>;
  std::string path = files::writablePath("settings.db");
  if (!*store || (*store)->path() != path) {
    // When the writable folder has changed, the old store is closed before the new one opens, and
    // its waiting values get a last try.
    store->reset();
    *store = std::make_unique<Store>(path);
  }
  return **store;
}

Store::Store(std::string path) : path_(std::move(path)) {
  if (int error = begin())
    logError(path_ + ": " + sqlite3_errstr(error) + "; settings last for this run only");
}
Store::~Store() {
  // Needs the open statements, so it comes before closing.
  writeAgain();
  close();
}

Value Store::get(std::string_view key) {
  std::optional<std::string> json = read(Get, key);
  return json ? json::parse(*json) : Value();
}

bool Store::set(std::string_view key, const Value& value) {
  return value.isNothing() ? write(Remove, key) : write(Set, key, json::write(value));
}

std::optional<std::string> Store::text(std::string_view key) { return read(GetText, key); }

bool Store::setText(std::string_view key, std::string_view text) {
  return write(SetText, key, text);
}

// ---- values that can't be written yet

std::optional<std::string> Store::read(Command command, std::string_view key) {
  for (const Unwritten& u : unwritten_) {
    // The same key may exist in both tables, so the table must match as well.
    if (u.key != key || isOfTexts(u.command) != isOfTexts(command)) continue;
    // A waiting removal hides the row that is still in the file.
    if (u.command == Remove) return {};
    return u.text;
  }
  std::optional<std::string> text;
  run(command, key, nullptr, &text);
  return text;
}

bool Store::write(Command command, std::string_view key, std::string_view text) {
  // The newer value replaces one still waiting for the same key; otherwise `writeAgain` would
  // later put the old one over it.
  std::erase_if(unwritten_, [&](const Unwritten& u) {
    return u.key == key && isOfTexts(u.command) == isOfTexts(command);
  });
  const bool hasText = command != Remove;
  const bool isDone = run(command, key, hasText ? &text : nullptr);
  if (isDone)
    writeAgain();
  else
    unwritten_.push_back({command, std::string(key), std::string(text)});
  return isDone;
}

void Store::writeAgain() {
  while (!unwritten_.empty()) {
    const Unwritten next = unwritten_.front();
    const std::string_view text = next.text;
    const bool hasText = next.command == Set || next.command == SetText;
    // The first failure ends the attempt; this value and those after it keep waiting in their
    // order.
    if (!run(next.command, next.key, hasText ? &text : nullptr)) return;
    unwritten_.erase(unwritten_.begin());
  }
}

// ---- the file

int Store::begin() {
  // "/a/settings.db" gives "/a/". Without a slash, `npos` + 1 wraps to 0 and the folder is empty.
  std::string folder = path_.substr(0, path_.find_last_of('/') + 1);
  if (!folder.empty()) files::makeFolders(folder);
  // Must be asked before opening, which may create the file. It decides below whether a failed
  // start may delete it.
  bool isFirst = !files::exists(path_);
  int error = open(database::Use::Shared);
  if (database::isDamage(error)) {
    setAside(error);
    isFirst = true;
    error = open(database::Use::Shared);
  }
  // Sharing the file with other clients takes a second file beside it, for which a full device has
  // no room.
  if (error && error != SQLITE_BUSY) error = open(database::Use::Alone);
  if (!error) return error;
  close();
  // Removes only what this attempt created, never a file that was there before.
  if (isFirst && error != SQLITE_BUSY) database::remove(path_);
  return error;
}

int Store::open(database::Use use) {
  close();
  int error = database::open(path_, kBegin, database_, use);
  for (int c = 0; c < Commands && !error; ++c)
    error = sqlite3_prepare_v2(database_, kCommands[c], -1, &statements_[c], nullptr);
  // SQLITE_ERROR here means a sound database with other tables.
  return error == SQLITE_ERROR ? SQLITE_NOTADB : error;
}

void Store::close() {
  // Statements go first, since SQLite refuses to close a database that still has some. Finalizing
  // a null one does nothing.
  for (sqlite3_stmt*& statement : statements_) {
    sqlite3_finalize(statement);
    statement = nullptr;
  }
  sqlite3_close(database_);
  database_ = nullptr;
}

void Store::setAside(int error) {
  close();
  const std::string aside = database::setAside(path_, "damaged");
  logError(path_ + ": " + sqlite3_errstr(error) + "; it stands now as " + aside +
           ", and new settings begin");
}

bool Store::run(Command command, std::string_view key, const std::string_view* text,
                std::optional<std::string>* row) {
  // Values set while the file can't be read must not replace those in the file.
  if (!database_ && (row || files::exists(path_) || begin())) return false;
  int error = runOnce(command, key, text, row);
  if (database::isDamage(error)) {
    setAside(error);
    begin();
    // Tried just once more, on the new file.
    error = runOnce(command, key, text, row);
  }
  if (error) logError(path_ + ": " + std::string(key) + ": " + sqlite3_errstr(error));
  return !error;
}

int Store::runOnce(Command command, std::string_view key, const std::string_view* text,
                   std::optional<std::string>* row) {
  sqlite3_stmt* statement = statements_[command];
  if (!statement) return SQLITE_CANTOPEN;
  bind(statement, 1, key);
  if (text) bind(statement, 2, *text);
  if (sqlite3_step(statement) == SQLITE_ROW && row) {
    const void* bytes = sqlite3_column_blob(statement, 0);
    // SQLite gives a null pointer for an empty value; the row is still filled in, so that an empty
    // text differs from a missing one.
    row->emplace(static_cast<const char*>(bytes ? bytes : ""),
                 std::size_t(sqlite3_column_bytes(statement, 0)));
  }
  // Resetting returns the error of the step before it, which is why the step's own result is
  // checked only for a row.
  int error = sqlite3_reset(statement);
  sqlite3_clear_bindings(statement);
  return error;
}
