// Data that crosses from one module to another: server records, messages, settings, parameters.
//
// A Value holds nothing, a bool, a number, a text, a Table, a function or an object; nothing,
// false, 0 and "" all differ. A Table is a reference: copies share the content. It has a list part
// that begins at 1, and fields that keep the order of their insertion.
#pragma once

#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/fn.h"
#include "engine/base/object.h"

class Args;
class Table;
class Value;
struct TableData;
using Function = Fn<Value(const Args&)>;

// The name or number under which a table holds a value. Names are interned: equal ones are one
// pointer, so comparing costs nothing.
class Key {
 public:
  Key() = default;  // no key; no table holds anything under it
  Key(const char* name) : Key(std::string_view(name)) {}
  Key(const std::string& name) : Key(std::string_view(name)) {}
  Key(std::string_view name);
  template <class N>
  requires std::is_integral_v<N> Key(N number) : bits_(std::intptr_t(number) * 2 + 1) {}

  // The key of a name that has been used as a key before, or no key. Doesn't store new names.
  static Key known(std::string_view name);
  // The key for a whole number or a text; no key for any other value.
  static Key of(const Value& value);

  bool isNumber() const { return bits_ & 1; }
  bool isText() const { return bits_ && !isNumber(); }
  long long number() const { return isNumber() ? (bits_ - 1) / 2 : 0; }
  // The name, or the number in digits.
  std::string text() const;
  // The name itself, empty for a number.
  std::string_view name() const;
  explicit operator bool() const { return bits_ != 0; }
  friend bool operator==(Key a, Key b) { return a.bits_ == b.bits_; }
  std::size_t hash() const { return std::size_t(bits_) * 0x9E3779B97F4A7C15u >> 20; }

 private:
  std::intptr_t bits_ = 0;
};

class Value {
 public:
  enum class Kind : unsigned char { Nothing, Bool, Number, Text, Table, Function, Object };

  Value() = default;
  Value(std::nullptr_t) {}
  template <class B>
  requires std::is_same_v<B, bool> Value(B b) : kind_(Kind::Bool) { bool_ = b; }
  template <class N>
  requires((std::is_arithmetic_v<N> && !std::is_same_v<N, bool>) || std::is_enum_v<N>) Value(N n)
      : kind_(Kind::Number) {
    number_ = double(n);
  }
  Value(const char* text) : Value(std::string_view(text)) {}
  Value(std::string_view text);
  Value(std::string text);
  Value(const Table& table);
  Value(Function function);
  template <class F>
  requires(!std::is_same_v<std::decay_t<F>, Function> &&
           std::is_invocable_v<std::decay_t<F>&, const Args&>) Value(F f)
      : Value(Function(std::move(f))) {}
  Value(Object* object);
  template <class T>
  Value(const Ref<T>& object) : Value(static_cast<Object*>(object.get())) {}
  template <class T>
  Value(const std::optional<T>& value) : Value(value ? Value(*value) : Value()) {}
  Value(Key key) : Value(key.isNumber() ? Value(key.number()) : Value(key.name())) {}
  Value(const Value& other) : kind_(other.kind_), bits_(other.bits_) {
    if (kind_ >= Kind::Text) retain();
  }
  Value(Value&& other) noexcept
      : kind_(std::exchange(other.kind_, Kind::Nothing)), bits_(other.bits_) {}
  ~Value() {
    if (kind_ >= Kind::Text) release();
  }
  // Only an lvalue can be assigned to: `table["x"] = 1` would change a copy.
  Value& operator=(Value other) & noexcept {
    std::swap(kind_, other.kind_);
    std::swap(bits_, other.bits_);
    return *this;
  }

  Kind kind() const { return kind_; }
  bool isNothing() const { return kind_ == Kind::Nothing; }
  bool isBool() const { return kind_ == Kind::Bool; }
  bool isNumber() const { return kind_ == Kind::Number; }
  bool isText() const { return kind_ == Kind::Text; }
  bool isTable() const { return kind_ == Kind::Table; }
  bool isFunction() const { return kind_ == Kind::Function; }
  bool isObject() const { return kind_ == Kind::Object; }

  // False only for nothing and false: 0 and "" are true.
  bool isTrue() const { return kind_ != Kind::Nothing && (kind_ != Kind::Bool || bool_); }
  // The number, or the number in a text ("12"); the fallback for anything else.
  double num(double fallback = 0) const {
    return kind_ == Kind::Number ? number_
           : kind_ == Kind::Text ? numberOfText(fallback)
                                 : fallback;
  }
  int integer(int fallback = 0) const;
  // The text, or a number in its shortest form; anything else gives "".
  std::string text() const;
  // The text without a copy, valid while this value lives; "" when this isn't a text.
  std::string_view view() const;
  // The table, shared; a new empty one when this isn't a table.
  Table table() const;
  // Calls the function. Returns nothing when this isn't one.
  Value call(const Args& args) const;
  Value call() const;
  Function function() const;
  // The number of references to the table, function or object; 0 for plain data.
  int holders() const;
  Object* object() const { return kind_ == Kind::Object ? object_ : nullptr; }
  // The object as a T; null when it isn't one.
  template <class T>
  Ref<T> object() const {
    return Ref<T>(dynamic_cast<T*>(object()));
  }
  // A field when this is a table, else nothing.
  Value operator[](Key key) const;

  // Whether kind and content are the same; tables, functions and objects only equal themselves.
  friend bool operator==(const Value& a, const Value& b) { return a.equals(b); }
  friend bool operator==(const Value& a, std::string_view b) { return a.isText() && a.view() == b; }
  friend bool operator==(const Value& a, const char* b) { return a == std::string_view(b); }
  friend bool operator==(const Value& a, const std::string& b) { return a == std::string_view(b); }
  template <class N>
  requires std::is_arithmetic_v<N>
  friend bool operator==(const Value& a, N b) {
    if constexpr (std::is_same_v<N, bool>) return a.isBool() && a.bool_ == b;
    return a.isNumber() && a.number_ == double(b);
  }

 private:
  friend class Table;
  struct TextData;
  struct FunctionData;
  void retain();
  void release();
  bool equals(const Value& other) const;
  double numberOfText(double fallback) const;

  Kind kind_ = Kind::Nothing;
  union {
    std::uint64_t bits_ = 0;
    bool bool_;
    double number_;
    TextData* text_;
    TableData* table_;
    FunctionData* function_;
    Object* object_;
  };
};

// Arguments of a call. An argument that wasn't given reads as nothing.
class Args : public std::vector<Value> {
 public:
  using std::vector<Value>::vector;
  const Value& operator[](std::size_t i) const;
  void set(std::size_t i, Value value);
};

class Table {
 public:
  struct Entry {
    Key key;
    Value value;
  };

  Table();
  Table(std::initializer_list<Entry> entries);
  static Table list(std::initializer_list<Value> values);
  template <class Range>
  static Table listOf(const Range& values) {
    Table t;
    for (const auto& v : values) t.push(Value(v));
    return t;
  }
  Table(const Table& other);
  Table(Table&& other) noexcept : data_(std::exchange(other.data_, nullptr)) {}
  ~Table();
  Table& operator=(Table other) & noexcept {
    std::swap(data_, other.data_);
    return *this;
  }

  Value operator[](Key key) const;
  Value operator[](std::string_view name) const { return (*this)[Key::known(name)]; }
  Value operator[](const char* name) const { return (*this)[Key::known(name)]; }
  Value operator[](const std::string& name) const { return (*this)[Key::known(name)]; }
  template <class N>
  requires std::is_integral_v<N> Value operator[](N number) const { return (*this)[Key(number)]; }
  // The value under an id, whether its key is a number or a text.
  Value byId(const Value& id) const;
  // The value in the table, valid until the table changes; null when there is none.
  const Value* find(Key key) const;
  bool has(Key key) const { return find(key) != nullptr; }

  // Setting nothing removes the entry.
  void set(Key key, Value value);
  void setById(const Value& id, Value value);
  void push(Value value);
  // Inserts a value before that position of the list; later elements move up.
  void insert(int place, Value value);
  // Removes an element of the list and returns it; later elements move down.
  Value remove(int place);
  void clear();

  int size() const;   // number of elements in the list part
  int count() const;  // the number of all entries
  bool isEmpty() const { return count() == 0; }
  Table copy() const;              // shallow: inner tables are shared
  Table deepCopy() const;          // also copies inner tables, each only once
  void merge(const Table& other);  // takes over all entries of `other`
  bool hasSameContent(const Table& other) const;
  // Distinguishes this table from all others while it lives.
  const void* identity() const { return data_; }

  // Iterates over all entries, the list first. During the iteration entries may be changed and
  // removed, but none may be added.
  class Iterator {
   public:
    explicit Iterator(TableData* data) : data_(data) { skipRemoved(); }
    Entry operator*() const;
    Iterator& operator++() {
      ++(isInList_ ? listAt_ : fieldAt_);
      skipRemoved();
      return *this;
    }
    bool operator!=(std::nullptr_t) const;

   private:
    void skipRemoved();
    TableData* data_;
    // Separate positions, since the list may shrink during the iteration.
    std::size_t listAt_ = 0;
    std::size_t fieldAt_ = 0;
    bool isInList_ = true;
  };
  Iterator begin() const { return Iterator(data_); }
  std::nullptr_t end() const { return nullptr; }
  // The list's values alone: `for (const Value& v : t.values())`. A temporary table returns them by
  // value.
  const std::vector<Value>& values() const&;
  std::vector<Value> values() &&;

  friend bool operator==(const Table& a, const Table& b) { return a.data_ == b.data_; }

 private:
  friend class Value;
  explicit Table(TableData* data);
  TableData* data_;
};

// The number that a text contains, decimal or 0x…; blanks around it are allowed.
std::optional<double> parseNumber(std::string_view text);
// Returns the shortest text for `number`, with at most 14 significant digits.
std::string numberText(double number);
