/*
 * Holds the reference-counted storage behind values and tables, the store of key names, and the
 * conversion between numbers and text. A lookup turns a name into a key, then searches the list
 * for numbers within its size and the fields for other keys, by a scan while they are few and by a
 * hashed index beyond that. set(), push(), insert(), remove() and clear() call noteChange() before
 * they change anything, so that changed tables with a kept id gather until
 * keptTables::takeChanged() fetches them.
 */
#include "engine/base/value.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <climits>
#include <cmath>
#include <cstdio>
#include <cstring>
#include <unordered_map>
#include <unordered_set>

#include "engine/base/keptTables.h"

namespace {

struct TextHash {
  using is_transparent = void;
  std::size_t operator()(std::string_view s) const { return std::hash<std::string_view>()(s); }
};

using Names = std::unordered_set<std::string, TextHash, std::equal_to<>>;
Names& names() {
  static auto* all = new Names;  // never freed: keys are kept in statics until the very end
  return *all;
}

// Returns where a recently used name with the same first and last letters is kept. The records of a
// list have the same fields, and comparing with a recent name is cheaper than looking it up.
const std::string*& recentName(std::string_view name) {
  // The pointers stay valid because names are never removed and an unordered_set doesn't move its
  // elements when it grows. Two names that meet in one slot merely displace each other.
  static thread_local std::array<const std::string*, 4096> recent;
  std::uint64_t first = 0, last = 0;
  if (name.size() >= sizeof(first)) {
    std::memcpy(&first, name.data(), sizeof(first));
    std::memcpy(&last, name.data() + name.size() - sizeof(last), sizeof(last));
  } else {
    for (char c : name) first = first << 8 | static_cast<unsigned char>(c);
  }
  const std::uint64_t mix = (first ^ last * 31 ^ name.size()) * 0x9E3779B97F4A7C15;
  return recent[(mix >> 32) % recent.size()];
}

// Tables with more fields than this get an index beside the fields.
constexpr std::size_t kUnindexedFields = 8;

}  // namespace

// ---- keys

Key::Key(std::string_view name) : Key(known(name)) {
  // The address of the stored string is the key. It is even, as strings are aligned, whereas
  // number keys are odd (3 becomes 7), so the lowest bit tells them apart.
  if (!bits_) bits_ = reinterpret_cast<std::intptr_t>(&*names().emplace(name).first);
}

Key Key::known(std::string_view name) {
  const std::string*& recent = recentName(name);
  if (!recent || *recent != name) {
    auto found = names().find(name);
    if (found == names().end()) return {};
    recent = &*found;
  }
  Key key;
  key.bits_ = reinterpret_cast<std::intptr_t>(recent);
  return key;
}

Key Key::of(const Value& value) {
  if (value.isText()) return Key(value.view());
  // 0.5 isn't whole, so other kinds end without a key, as NaN does. Below 4e18 the doubled number
  // inside a key still fits into 64 bits.
  double n = value.isNumber() ? value.num() : 0.5;
  return n == std::floor(n) && std::fabs(n) < 4e18 ? Key((long long)n) : Key();
}

std::string_view Key::name() const {
  return isText() ? std::string_view(*reinterpret_cast<const std::string*>(bits_))
                  : std::string_view();
}

std::string Key::text() const {
  return isNumber() ? std::to_string(number()) : std::string(name());
}

// ---- values

struct Value::TextData {
  std::string text;
  int refs = 1;
};

struct Value::FunctionData {
  Function function;
  int refs = 1;
};

// The content that all handles to one table share. `refs` starts at 0, unlike that of texts and
// functions, because the Table constructor that takes this data counts itself.
struct TableData {
  std::vector<Value> list;
  std::vector<Table::Entry> fields;  // a removed field keeps its place until the fields are packed
  std::vector<std::uint32_t> index;  // open addressing: a field's place + 1, 0 is free
  std::size_t removed = 0;
  int refs = 0;
  std::uint32_t keptId : 31 = 0;
  std::uint32_t isNoted : 1 = 0;  // whether the table is in the list of changed tables

  // Returns the key's position in the index, or the free one where the search ends. The index
  // mustn't be empty. Its size is a power of two for the mask, and add() keeps it at most half
  // full, so the loop meets a free position. Removed fields are passed over, which keeps the keys
  // behind them reachable.
  std::size_t slot(Key key) const {
    std::size_t mask = index.size() - 1, at = key.hash() & mask;
    while (index[at] && !(fields[index[at] - 1].key == key)) at = (at + 1) & mask;
    return at;
  }
  Value* find(Key key) {
    if (!key) return nullptr;
    if (index.empty()) {
      for (Table::Entry& e : fields)
        if (e.key == key) return &e.value;
      return nullptr;
    }
    std::uint32_t at = index[slot(key)];
    return at ? &fields[at - 1].value : nullptr;
  }
  // Rebuilds the index from the current places, leaving out removed fields. It gets at least three
  // positions per field: 9 fields get 32, 17 get 64.
  void reindex() {
    index.clear();
    if (fields.size() <= kUnindexedFields) return;
    std::size_t size = 32;
    while (size < fields.size() * 3) size *= 2;
    index.resize(size);
    for (std::size_t i = 0; i < fields.size(); ++i)
      if (fields[i].key) index[slot(fields[i].key)] = std::uint32_t(i + 1);
  }
  void add(Key key, Value value) {
    bool isFull = fields.size() == fields.capacity() || fields.size() * 2 >= index.size();
    // Packs only if more than a quarter is removed and the fields or the index are full: of 8
    // fields, 3 removed suffice, 2 don't. Packing shifts the places, so the index must be rebuilt.
    if (removed * 4 > fields.size() && isFull) {
      std::erase_if(fields, [](const Table::Entry& e) { return !e.key; });
      removed = 0;
      reindex();
    }
    if (fields.size() == fields.capacity()) fields.reserve(fields.size() * 3 / 2 + 4);
    fields.push_back({key, std::move(value)});
    if (fields.size() > kUnindexedFields && fields.size() * 2 > index.size()) {
      reindex();
    } else if (!index.empty()) {
      index[slot(key)] = std::uint32_t(fields.size());
    }
  }
  void erase(Key key) {
    Value* value = find(key);
    if (!value) return;
    Value old = std::move(*value);  // freed last: its destructor may access this table
    auto* entry = reinterpret_cast<Table::Entry*>(reinterpret_cast<char*>(value) -
                                                  offsetof(Table::Entry, value));
    entry->key = Key();  // the key's place in the index stays taken until the fields are packed
    ++removed;
  }
};

Value::Value(std::string_view text) : kind_(Kind::Text) { text_ = new TextData{std::string(text)}; }
Value::Value(std::string text) : kind_(Kind::Text) { text_ = new TextData{std::move(text)}; }
Value::Value(const Table& table) : kind_(Kind::Table) {
  table_ = table.data_;
  ++table_->refs;
}
Value::Value(Function function) {
  if (!function) return;
  kind_ = Kind::Function;
  function_ = new FunctionData{std::move(function)};
}
Value::Value(Object* object) {
  if (!object) return;
  kind_ = Kind::Object;
  object_ = object;
  object->retain();
}

// Counts one more holder for a copy whose kind and bits are already in place. The header calls
// this and release() only from Kind::Text on, so kinds without a count must stay before it in the
// enum.
void Value::retain() {
  switch (kind_) {
    case Kind::Text:
      ++text_->refs;
      break;
    case Kind::Table:
      ++table_->refs;
      break;
    case Kind::Function:
      ++function_->refs;
      break;
    case Kind::Object:
      object_->retain();
      break;
    default:
      break;
  }
}

void Value::release() {
  switch (kind_) {
    case Kind::Text:
      if (--text_->refs == 0) delete text_;
      break;
    case Kind::Table:
      if (--table_->refs == 0) delete table_;
      break;
    case Kind::Function:
      if (--function_->refs == 0) delete function_;
      break;
    case Kind::Object:
      object_->release();
      break;
    default:
      break;
  }
}

// The result is kept within the range of an int, with some room for callers to add to it. Only
// damaged data contains larger numbers.
int Value::integer(int fallback) const {
  constexpr int kRoom = 1000;
  // Clamping comes before the cast, since converting a double beyond the range of int is
  // undefined. 1e12 gives 2147482647, and 3.9 is cut to 3.
  const double n = num(fallback);
  return std::isnan(n) ? fallback
                       : int(std::clamp(n, INT_MIN + 1.0 * kRoom, INT_MAX - 1.0 * kRoom));
}

std::string Value::text() const {
  if (kind_ == Kind::Text) return text_->text;
  return kind_ == Kind::Number ? numberText(number_) : std::string();
}

std::string_view Value::view() const {
  return kind_ == Kind::Text ? std::string_view(text_->text) : std::string_view();
}

Table Value::table() const { return kind_ == Kind::Table ? Table(table_) : Table(); }

Function Value::function() const {
  return kind_ == Kind::Function ? function_->function : Function();
}

int Value::holders() const {
  switch (kind_) {
    case Kind::Table:
      return table_->refs;
    case Kind::Function:
      return function_->refs;
    case Kind::Object:
      return object_->refs();
    default:
      return 0;
  }
}

Value Value::call(const Args& args) const { return function()(args); }
Value Value::call() const { return function()(Args()); }

Value Value::operator[](Key key) const {
  if (kind_ != Kind::Table) return {};
  const Value* found = Table(table_).find(key);
  return found ? *found : Value();
}

bool Value::equals(const Value& other) const {
  if (kind_ != other.kind_) return false;
  switch (kind_) {
    case Kind::Nothing:
      return true;
    case Kind::Bool:
      return bool_ == other.bool_;
    case Kind::Number:
      // Compared as numbers, not by bits: 0 equals -0, and NaN differs even from itself.
      return number_ == other.number_;
    case Kind::Text:
      return text_ == other.text_ || text_->text == other.text_->text;
    case Kind::Function:
      return function_ == other.function_ || function_->function == other.function_->function;
    default:
      return bits_ == other.bits_;
  }
}

double Value::numberOfText(double fallback) const {
  return parseNumber(text_->text).value_or(fallback);
}

// ---- arguments

const Value& Args::operator[](std::size_t i) const {
  static const Value nothing{};
  return i < size() ? data()[i] : nothing;
}

void Args::set(std::size_t i, Value value) {
  if (i >= size()) resize(i + 1);
  data()[i] = std::move(value);
}

// ---- tables

namespace {

// Holds handles, so a noted table stays alive until takeChanged() hands it over, even if all other
// holders drop it.
std::vector<Table>& changedTables() {
  static auto* tables = new std::vector<Table>;
  return *tables;
}

// Called at the beginning of each operation that changes a table.
void noteChange(const Table& table, TableData& data) {
  if (!data.keptId) return;
  // Comes before the check of isNoted, so it also hears of later changes, and it still sees the
  // old content. The list below takes a table only once.
  if (keptTables::changing) keptTables::changing(table);
  if (data.isNoted) return;
  data.isNoted = true;
  changedTables().push_back(table);
}

}  // namespace

void (*keptTables::changing)(const Table&) = nullptr;

// An id of 0 means that the table isn't kept, and noteChange() then ignores it. The field has 31
// bits, so ids must stay below 2^31.
void keptTables::keep(const Table& table, std::uint32_t id) {
  static_cast<TableData*>(const_cast<void*>(table.identity()))->keptId = id;
}

std::uint32_t keptTables::idOf(const Table& table) {
  return static_cast<const TableData*>(table.identity())->keptId;
}

std::vector<Table> keptTables::takeChanged() {
  // Without clearing the marks, later changes to these tables would no longer be listed.
  for (const Table& table : changedTables())
    static_cast<TableData*>(const_cast<void*>(table.identity()))->isNoted = false;
  return std::exchange(changedTables(), {});
}

std::size_t keptTables::countChanged() { return changedTables().size(); }

Table::Table() : Table(new TableData) {}
Table::Table(TableData* data) : data_(data) { ++data_->refs; }
Table::Table(std::initializer_list<Entry> entries) : Table() {
  data_->fields.reserve(entries.size());
  for (const Entry& e : entries) set(e.key, e.value);
}
Table Table::list(std::initializer_list<Value> values) {
  Table t;
  t.data_->list.assign(values);
  return t;
}
Table::Table(const Table& other) : Table(other.data_) {}
Table::~Table() {
  if (data_ && --data_->refs == 0) delete data_;
}

// Numbers from 1 to the list's size are looked up in the list alone, where a hole counts as
// missing; other keys go to the fields.
const Value* Table::find(Key key) const {
  if (key.isNumber()) {
    long long n = key.number();
    if (n >= 1 && n <= (long long)data_->list.size()) {
      const Value& v = data_->list[n - 1];
      return v.isNothing() ? nullptr : &v;
    }
  }
  return data_->find(key);
}

Value Table::operator[](Key key) const {
  const Value* found = find(key);
  return found ? *found : Value();
}

namespace {

// An id's other spelling: 12 for "12" and "12" for 12.
Key otherSpelling(Key key) {
  if (key.isNumber()) return Key::known(key.text());
  std::string_view name = key.name();
  long long n = 0;
  auto end = std::from_chars(name.data(), name.data() + name.size(), n);
  // Comparing with the digits admits only a number's usual form: "12" becomes 12, but "012" and
  // "-0" give no key.
  if (end.ec != std::errc() || end.ptr != name.data() + name.size() || name != std::to_string(n)) {
    return {};
  }
  return Key(n);
}

// Fractions and huge numbers become names: 2.5 gives the key "2.5".
Key keyOf(const Value& id) {
  if (id.isNumber()) {
    double n = id.num();
    if (n == std::floor(n) && std::fabs(n) < 4e18) return Key((long long)n);
  }
  return Key(id.text());
}

}  // namespace

Value Table::byId(const Value& id) const {
  if (!id.isNumber() && !id.isText()) return {};
  Key key = keyOf(id);
  if (const Value* found = find(key)) return *found;
  return (*this)[otherSpelling(key)];
}

void Table::setById(const Value& id, Value value) {
  if (!id.isNumber() && !id.isText()) return;
  Key key = keyOf(id);
  // The other spelling is used only if the entry exists there alone: with just "12" in the table,
  // id 12 changes that entry instead of adding a second one.
  Key other = otherSpelling(key);
  set(!has(key) && other && has(other) ? other : key, std::move(value));
}

void Table::set(Key key, Value value) {
  if (!key) return;
  noteChange(*this, *data_);
  std::vector<Value>& list = data_->list;
  if (key.isNumber()) {
    long long n = key.number(), size = (long long)list.size();
    if (n >= 1 && n <= size) {
      // The old value is freed with the parameter, once the list is in order again. Nothing leaves
      // a hole inside the list but is dropped at its end: removing c from [a, nothing, c] leaves
      // [a].
      std::swap(list[n - 1], value);
      while (!list.empty() && list.back().isNothing()) list.pop_back();
      return;
    }
    if (n == size + 1) {
      if (value.isNothing()) return data_->erase(key);
      return push(std::move(value));
    }
  }
  if (value.isNothing()) return data_->erase(key);
  if (Value* found = data_->find(key)) {
    std::swap(*found, value);
    return;
  }
  data_->add(key, std::move(value));
}

void Table::push(Value value) {
  if (value.isNothing()) return;
  noteChange(*this, *data_);
  std::vector<Value>& list = data_->list;
  list.push_back(std::move(value));
  if (data_->fields.empty()) return;
  // Fields whose numbers now continue the list move into it.
  data_->erase(Key(list.size()));
  // With 2 elements and the fields 4 and 5, a push makes element 3 and both fields follow, for a
  // size of 5. Each is erased before the list grows, because its key is computed from the list's
  // size.
  while (Value* next = data_->find(Key(list.size() + 1))) {
    Value moved = *next;
    data_->erase(Key(list.size() + 1));
    list.push_back(std::move(moved));
  }
}

void Table::insert(int place, Value value) {
  noteChange(*this, *data_);
  std::vector<Value>& list = data_->list;
  // Places outside the list are treated as plain keys: size + 1 appends, others go to the fields.
  if (place < 1 || place > (int)list.size()) return set(Key(place), std::move(value));
  list.insert(list.begin() + (place - 1), std::move(value));
}

Value Table::remove(int place) {
  noteChange(*this, *data_);
  std::vector<Value>& list = data_->list;
  if (place < 1 || place > (int)list.size()) return {};
  Value taken = std::move(list[place - 1]);
  list.erase(list.begin() + (place - 1));
  return taken;
}

void Table::clear() {
  noteChange(*this, *data_);
  TableData old;  // the old entries are freed once the table is empty
  std::swap(old.list, data_->list);
  std::swap(old.fields, data_->fields);
  std::swap(old.index, data_->index);
  data_->removed = 0;
}

int Table::size() const { return int(data_->list.size()); }
// Leaves out holes and removed fields: 5 elements with 1 hole and 4 fields with 2 removed make 6.
int Table::count() const {
  int holes = 0;
  for (const Value& v : data_->list) holes += v.isNothing();
  return int(data_->list.size() - holes + data_->fields.size() - data_->removed);
}
const std::vector<Value>& Table::values() const& { return data_->list; }
// The list may be moved out only if this temporary is the sole holder; otherwise the other handles
// would lose their content.
std::vector<Value> Table::values() && {
  return data_->refs == 1 ? std::move(data_->list) : data_->list;
}

Table Table::copy() const {
  Table t;
  t.data_->list = data_->list;
  // Reserves room for the fields that callers often add to a copy.
  t.data_->fields.reserve(data_->fields.capacity());
  t.data_->fields = data_->fields;
  // The index holds places in the fields, so it fits the copy only because removed fields are
  // copied along. The kept id isn't copied, so changes to the copy aren't noted.
  t.data_->index = data_->index;
  t.data_->removed = data_->removed;
  return t;
}

namespace {

Value deepCopyOf(const Value& value, std::unordered_map<const void*, Table>& done) {
  if (!value.isTable()) return value;
  Table from = value.table();
  if (auto found = done.find(from.identity()); found != done.end()) return found->second;
  Table to;
  // Registered before it is filled, so that a table which contains itself finds its copy instead
  // of recursing forever. Tables shared in the source stay shared in the copy.
  done.emplace(from.identity(), to);
  for (auto [key, inner] : from) to.set(key, deepCopyOf(inner, done));
  return to;
}

// With equal counts it suffices to find each left entry on the right, whatever the order. `depth`
// bounds the recursion for tables that contain themselves; when it runs out, two distinct tables
// count as different.
bool sameContent(const Value& a, const Value& b, int depth) {
  if (a == b) return true;
  if (!a.isTable() || !b.isTable() || depth == 0) return false;
  Table left = a.table(), right = b.table();
  if (left.count() != right.count()) return false;
  for (auto [key, value] : left) {
    if (!sameContent(value, right[key], depth - 1)) return false;
  }
  return true;
}

constexpr int kDeepestComparison = 200;

}  // namespace

Table Table::deepCopy() const {
  std::unordered_map<const void*, Table> done;
  return deepCopyOf(*this, done).table();
}

void Table::merge(const Table& other) {
  for (auto [key, value] : other) set(key, value);
}

bool Table::hasSameContent(const Table& other) const {
  return sameContent(*this, other, kDeepestComparison);
}

void Table::Iterator::skipRemoved() {
  const std::vector<Value>& list = data_->list;
  const std::vector<Entry>& fields = data_->fields;
  while (listAt_ < list.size() && list[listAt_].isNothing()) ++listAt_;
  isInList_ = listAt_ < list.size();
  if (isInList_) return;
  while (fieldAt_ < fields.size() && !fields[fieldAt_].key) ++fieldAt_;
}

bool Table::Iterator::operator!=(std::nullptr_t) const {
  return isInList_ || fieldAt_ < data_->fields.size();
}

// Returns a copy, so the entry in hand survives when the loop's body changes or removes it.
Table::Entry Table::Iterator::operator*() const {
  if (isInList_) return {Key(listAt_ + 1), data_->list[listAt_]};
  return data_->fields[fieldAt_];
}

// ---- numbers as text

std::optional<double> parseNumber(std::string_view text) {
  constexpr std::string_view blanks = " \t\n\v\f\r";
  std::size_t from = text.find_first_not_of(blanks);
  if (from == text.npos) return std::nullopt;
  text = text.substr(from, text.find_last_not_of(blanks) - from + 1);
  // The sign is taken off here, since from_chars accepts no "+" and the hexadecimal branch expects
  // "0x" in front: "-0x10" gives -16.
  bool isNegative = text[0] == '-';
  if (text[0] == '-' || text[0] == '+') text.remove_prefix(1);
  double number = 0;
  std::from_chars_result end;
  if (text.size() > 2 && text[0] == '0' && (text[1] | 32) == 'x') {
    unsigned long long whole = 0;
    end = std::from_chars(text.data() + 2, text.data() + text.size(), whole, 16);
    number = double(whole);
  } else {
    if (text.empty() || !(text[0] == '.' || (text[0] >= '0' && text[0] <= '9'))) {
      return std::nullopt;  // such as a second sign, or "inf", which from_chars would accept
    }
    end = std::from_chars(text.data(), text.data() + text.size(), number);
  }
  // Rejects leftovers, as in "12px", and numbers out of range. A bare "0x" fails here too: it is
  // read as decimal 0 with "x" left over.
  if (end.ec != std::errc() || end.ptr != text.data() + text.size()) return std::nullopt;
  return isNegative ? -number : number;
}

std::string numberText(double number) {
  // Whole numbers below 1e14 print as integers, and -0 as "0". The rest are rounded to 14 digits:
  // 0.1 + 0.2 gives "0.3", and 1e14 gives "1e+14".
  if (number == std::floor(number) && std::fabs(number) < 1e14) {
    return std::to_string((long long)number);
  }
  char text[40];
  std::snprintf(text, sizeof text, "%.14g", number);
  return text;
}
