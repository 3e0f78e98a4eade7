#include "engine/system/tableStore.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <sys/file.h>
#include <unistd.h>

#include <cmath>
#include <cstring>
#include <unordered_set>

#include "engine/base/keptTables.h"
#include "engine/base/log.h"
#include "engine/system/database.h"
#include "engine/system/files.h"

namespace {

constexpr const char* kTables =
    "CREATE TABLE IF NOT EXISTS about (version TEXT, begun REAL);"
    "CREATE TABLE IF NOT EXISTS roots (name TEXT PRIMARY KEY, top INTEGER, fields TEXT)"
    " WITHOUT ROWID;"
    "CREATE TABLE IF NOT EXISTS tables (id INTEGER PRIMARY KEY, content BLOB);";

// ---- a table as bytes: the length of its list, its values, then names with their values. A table
// inside is written as its number.

enum class Tag : char { Nothing, False, True, Number, Text, Table, Name };

template <class T>
void put(std::string& bytes, T number) {
  bytes.append(reinterpret_cast<const char*>(&number), sizeof number);
}

void put(std::string& bytes, std::string_view text) {
  put(bytes, std::uint32_t(text.size()));
  bytes += text;
}

// No number in the game gets this large, so a larger one in the file is damaged and counts as
// missing.
constexpr double kLargest = 1e15;

class Bytes {
 public:
  explicit Bytes(std::string_view bytes) : left_(bytes) {}
  bool isEmpty() const { return left_.empty(); }
  template <class T>
  T number() {
    T value{};
    const std::string_view bytes = take(sizeof value);
    std::memcpy(&value, bytes.data(), bytes.size());
    return value;
  }
  std::string_view text() { return take(number<std::uint32_t>()); }

 private:
  std::string_view take(std::size_t size) {
    const std::string_view taken = left_.substr(0, size);
    left_.remove_prefix(taken.size());
    return taken;
  }
  std::string_view left_;
};

template <class TableOf>
Value readValue(Bytes& bytes, const TableOf& tableOf) {
  switch (bytes.number<Tag>()) {
    case Tag::False:
      return false;
    case Tag::True:
      return true;
    case Tag::Number: {
      const auto number = bytes.number<double>();
      return std::fabs(number) <= kLargest ? Value(number) : Value();
    }
    case Tag::Text:
    case Tag::Name:
      return bytes.text();
    case Tag::Table:
      return tableOf(bytes.number<std::uint32_t>());
    default:
      return {};
  }
}

template <class TableOf>
void readTable(std::string_view row, Table& table, const TableOf& tableOf) {
  Bytes bytes(row);
  table.clear();
  const int count = bytes.number<int>();
  std::vector<int> gaps;  // places without a value; pushing nothing wouldn't grow the list
  for (int i = 1; i <= count && !bytes.isEmpty(); ++i) {
    const Value value = readValue(bytes, tableOf);
    if (value.isNothing()) gaps.push_back(i);
    table.push(value.isNothing() ? Value(false) : value);
  }
  for (int gap : gaps) table.set(gap, nullptr);
  while (!bytes.isEmpty()) {
    const bool isName = bytes.number<Tag>() == Tag::Name;
    const Key key = isName ? Key(bytes.text()) : Key::of(double(bytes.number<long long>()));
    table.set(key, readValue(bytes, tableOf));
  }
}

// Calls `visit` with the number of each table inside.
template <class Visit>
void eachInside(std::string_view row, const Visit& visit) {
  Bytes bytes(row);
  bytes.number<int>();
  while (!bytes.isEmpty())
    readValue(bytes, [&](std::uint32_t id) {
      visit(id);
      return Value();
    });
}

// Numbers up to this one are taken: 1 by a check in development builds, the others by earlier
// stores of this run. Tables that outlive their store, such as the configuration's, may still have
// such a number.
std::uint32_t numbersGiven = 1;

int prepare(sqlite3* database, const char* command, sqlite3_stmt*& statement) {
  return sqlite3_prepare_v2(database, command, -1, &statement, nullptr);
}

std::string_view textOf(sqlite3_stmt* row, int column) {
  const auto* bytes = static_cast<const char*>(sqlite3_column_blob(row, column));
  return {bytes ? bytes : "", std::size_t(sqlite3_column_bytes(row, column))};
}

void eachTable(const Table& table, std::vector<Table>& all) {
  all.push_back(table);
  for (const Table::Entry& entry : table)
    if (entry.value.isTable()) eachTable(entry.value.table(), all);
}

// Whether `lines` contains a line. Each line ends with a line break, and there is one before the
// first.
bool isAmong(std::string_view lines, const std::string& line) {
  return lines.find("\n" + line + "\n") != std::string_view::npos;
}

std::string fieldsOf(const Table& table) {
  std::string lines = "\n";
  for (const Table::Entry& entry : table)
    if (entry.key.isText()) lines += entry.key.text() + "\n";
  return lines;
}

// Attempts while another client has the file locked; they take about a second.
constexpr int kTries = 100;

}  // namespace

TableStore::TableStore(std::string path, std::string version, double now, Beginning beginning)
    : path_(std::move(path)),
      version_(std::move(version)),
      beginning_(std::move(beginning)),
      now_(now),
      before_(numbersGiven) {
  files::makeFolders(path_.substr(0, path_.find_last_of('/') + 1));
  int error = lock();
  const bool isFirst = !error && !files::exists(path_);
  if (!error) error = open(now);
  if (!error && !isFirst && isNew_) {
    logNote(path_ + " was empty; a new one begins");
    hasLostFile_ = true;
  }
  if (database::isDamage(error) || error == SQLITE_MISMATCH) {
    close();
    roots_.clear();
    rows_.clear();
    shared_.clear();
    next_ = 1;
    const bool isOlder = error == SQLITE_MISMATCH;
    const std::string aside = database::setAside(path_, isOlder ? "older" : "damaged");
    logNote(path_ + (isOlder ? " is of another version" : " is damaged") + "; it stands now as " +
            aside + ", and a new one begins");
    hasLostFile_ = true;
    error = open(now);
  }
  if (!error) return;
  logError(path_ + ": " + sqlite3_errstr(error) + "; what happens lasts for this run only");
  close();
  // If this run's new file stayed, the next run would find it empty and report a lost game.
  if (isFirst) database::remove(path_);
  rows_.clear();
  roots_.clear();
  begun_ = now;
}

TableStore::~TableStore() {
  save();
  for (const auto& [name, table] : tables_) {
    std::vector<Table> all;
    eachTable(table, all);
    for (const Table& kept : all) keptTables::keep(kept, 0);
  }
  numbersGiven = before_ + next_;
  close();
  if (lock_ >= 0) ::close(lock_);
}

TableStore::Id TableStore::idOf(const Table& table) const {
  const Id number = keptTables::idOf(table);
  return number > before_ ? number - before_ : 0;
}
void TableStore::keep(const Table& table, Id id) const { keptTables::keep(table, before_ + id); }

// ---- reading

// Only one client may write the file. The database's own lock isn't enough: two clients that start
// at the same moment may each wait for the other until both give up.
int TableStore::lock() {
  lock_ = ::open((path_ + ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  if (lock_ < 0) return SQLITE_CANTOPEN;
  for (int i = 0; i < kTries; ++i) {
    if (::flock(lock_, LOCK_EX | LOCK_NB) == 0) return SQLITE_OK;
    ::usleep(10'000);
  }
  return SQLITE_BUSY;
}

int TableStore::open(double now) {
  int error = database::open(path_, kTables, database_, database::Use::Alone);
  if (!error) error = readAbout(now);
  if (!error) error = readRows();
  if (!error)
    error = prepare(database_, "INSERT OR REPLACE INTO tables VALUES (?1, ?2)", writeRow_);
  if (!error)
    error = prepare(database_, "INSERT OR REPLACE INTO roots VALUES (?1, ?2, ?3)", writeRoot_);
  // SQLITE_ERROR here means a sound database with other tables.
  return error == SQLITE_ERROR ? SQLITE_NOTADB : error;
}

void TableStore::close() {
  sqlite3_finalize(std::exchange(writeRow_, nullptr));
  sqlite3_finalize(std::exchange(writeRoot_, nullptr));
  sqlite3_close(std::exchange(database_, nullptr));
}

int TableStore::readAbout(double now) {
  sqlite3_stmt* about = nullptr;
  if (int error = prepare(database_, "SELECT version, begun FROM about", about)) return error;
  const bool isOld = sqlite3_step(about) == SQLITE_ROW;
  const bool isSame = isOld && textOf(about, 0) == version_;
  begun_ = isOld ? sqlite3_column_double(about, 1) : now;
  if (int error = sqlite3_finalize(about)) return error;
  if (isOld) return isSame ? SQLITE_OK : SQLITE_MISMATCH;
  isNew_ = true;
  sqlite3_stmt* begin = nullptr;
  if (int error = prepare(database_, "INSERT INTO about VALUES (?1, ?2)", begin)) return error;
  sqlite3_bind_text(begin, 1, version_.data(), int(version_.size()), SQLITE_STATIC);
  sqlite3_bind_double(begin, 2, begun_);
  sqlite3_step(begin);
  return sqlite3_finalize(begin);
}

int TableStore::readRows() {
  sqlite3_stmt* roots = nullptr;
  if (int error = prepare(database_, "SELECT name, top, fields FROM roots", roots)) return error;
  while (sqlite3_step(roots) == SQLITE_ROW)
    roots_.push_back({std::string(textOf(roots, 0)), Id(sqlite3_column_int(roots, 1)),
                      std::string(textOf(roots, 2))});
  if (int error = sqlite3_finalize(roots)) return error;
  sqlite3_stmt* rows = nullptr;
  if (int error = prepare(database_, "SELECT id, content FROM tables", rows)) return error;
  while (sqlite3_step(rows) == SQLITE_ROW) {
    const Id id = Id(sqlite3_column_int(rows, 0));
    rows_.emplace(id, textOf(rows, 1));
    next_ = std::max(next_, id + 1);
  }
  if (int error = sqlite3_finalize(rows)) return error;
  sweep();
  return SQLITE_OK;
}

// Finds the tables referred to more than once, and removes those that nothing refers to any more.
void TableStore::sweep() {
  std::vector<Id> reached;
  std::unordered_set<Id> known;
  const auto reach = [&](Id id) {
    known.insert(id).second ? reached.push_back(id) : void(shared_.emplace(id, Table()));
  };
  for (const Root& root : roots_) reach(root.top);
  for (std::size_t i = 0; i < reached.size(); ++i)
    if (const auto row = rows_.find(reached[i]); row != rows_.end()) eachInside(row->second, reach);
  std::string gone;
  for (const auto& [id, row] : rows_)
    if (!known.count(id)) gone += (gone.empty() ? "" : ",") + std::to_string(id);
  std::erase_if(rows_, [&](const auto& row) { return !known.count(row.first); });
  if (gone.empty()) return;
  const std::string command = "DELETE FROM tables WHERE id IN (" + gone + ")";
  sqlite3_exec(database_, command.c_str(), nullptr, nullptr, nullptr);
}

Table TableStore::table(std::string_view name) {
  const std::string known(name);
  if (auto found = tables_.find(known); found != tables_.end()) return found->second;
  for (Root& root : roots_) {
    if (root.name != name) continue;
    const Table top = tables_.emplace(known, tableOf(root.top)).first->second;
    addNewFields(root, top);
    return top;
  }
  const Table top = tables_.emplace(known, beginning_(name, begun_)).first->second;
  const Id first = next_;
  Untouched tree{{known, first, fieldsOf(top), false}, {}};
  eachTable(top, tree.tables);
  for (const Table& table : tree.tables) keep(table, next_++);
  untouched_.emplace(first, std::move(tree));
  return top;
}

Table TableStore::tableOf(Id id) {
  const auto shared = shared_.find(id);
  Table found = shared == shared_.end() ? Table() : shared->second;
  const auto row = rows_.extract(id);
  if (!row) return found;
  readTable(row.mapped(), found, [&](Id inner) { return tableOf(inner); });
  keep(found, id);
  return found;
}

void TableStore::addNewFields(Root& root, Table top) {
  for (const Table::Entry& entry : beginning_(root.name, now_)) {
    if (!entry.key.isText() || isAmong(root.fields, entry.key.text())) continue;
    if (!top.has(entry.key)) top.set(entry.key, entry.value);
    root.fields += entry.key.text() + "\n";
    root.isSaved = false;
  }
}

// ---- writing

// Called for a table that has changed or that another table now refers to. If it belongs to an
// untouched tree, adds that whole tree to `changed`.
void TableStore::keepWhole(Id id, std::vector<Table>& changed) {
  auto next = untouched_.upper_bound(id);
  if (next == untouched_.begin()) return;
  const auto tree = std::prev(next);
  const auto& [root, tables] = tree->second;
  if (id >= root.top + tables.size()) return;
  roots_.push_back(root);
  changed.insert(changed.end(), tables.begin(), tables.end());
  untouched_.erase(tree);
}

std::string TableStore::encode(const Table& table, std::vector<Table>& changed) {
  std::string bytes;
  auto putValue = [&](const Value& value) {
    switch (value.kind()) {
      case Value::Kind::Bool:
        return put(bytes, value.isTrue() ? Tag::True : Tag::False);
      case Value::Kind::Number:
        put(bytes, Tag::Number);
        return put(bytes, value.num());
      case Value::Kind::Text:
        put(bytes, Tag::Text);
        return put(bytes, value.view());
      case Value::Kind::Table: {
        const Table inner = value.table();
        if (!idOf(inner)) {
          keep(inner, next_++);
          changed.push_back(inner);
        }
        keepWhole(idOf(inner), changed);
        put(bytes, Tag::Table);
        return put(bytes, idOf(inner));
      }
      default:
        put(bytes, Tag::Nothing);
    }
  };
  put(bytes, table.size());
  for (const Value& value : table.values()) putValue(value);
  for (const Table::Entry& entry : table) {
    if (entry.key.isNumber() && entry.key.number() >= 1 && entry.key.number() <= table.size())
      continue;
    if (entry.key.isText()) {
      put(bytes, Tag::Name);
      put(bytes, entry.key.name());
    } else {
      put(bytes, Tag::Number);
      put(bytes, entry.key.number());
    }
    putValue(entry.value);
  }
  return bytes;
}

bool TableStore::save() {
  std::vector<Table> changed = std::exchange(unsaved_, {});
  for (Table& table : keptTables::takeChanged())
    if (idOf(table)) changed.push_back(std::move(table));
  if (changed.empty() || !database_) return true;
  sqlite3_exec(database_, "BEGIN", nullptr, nullptr, nullptr);
  int error = write(changed);
  if (!error) error = sqlite3_exec(database_, "COMMIT", nullptr, nullptr, nullptr);
  if (!error) {
    for (Root& root : roots_) root.isSaved = true;
    return true;
  }
  sqlite3_exec(database_, "ROLLBACK", nullptr, nullptr, nullptr);
  logError(path_ + ": " + sqlite3_errstr(error));
  // A table that has changed again since the last try needs writing only once.
  std::unordered_set<Id> known;
  std::erase_if(changed, [&](const Table& table) { return !known.insert(idOf(table)).second; });
  unsaved_ = std::move(changed);
  return false;
}

// Writes the tables in `changed` and the roots that haven't been saved. Adds new tables found
// inside to `changed`, so that they are written too.
int TableStore::write(std::vector<Table>& changed) {
  for (std::size_t i = 0; i < changed.size(); ++i) {
    const Table table = changed[i];
    keepWhole(idOf(table), changed);
    const std::string row = encode(table, changed);
    sqlite3_bind_int(writeRow_, 1, int(idOf(table)));
    sqlite3_bind_blob(writeRow_, 2, row.data(), int(row.size()), SQLITE_STATIC);
    sqlite3_step(writeRow_);
    if (int error = sqlite3_reset(writeRow_)) return error;
  }
  for (const Root& root : roots_) {
    if (root.isSaved) continue;
    sqlite3_bind_text(writeRoot_, 1, root.name.data(), int(root.name.size()), SQLITE_STATIC);
    sqlite3_bind_int(writeRoot_, 2, int(root.top));
    sqlite3_bind_text(writeRoot_, 3, root.fields.data(), int(root.fields.size()), SQLITE_STATIC);
    sqlite3_step(writeRoot_);
    if (int error = sqlite3_reset(writeRoot_)) return error;
  }
  return SQLITE_OK;
}
