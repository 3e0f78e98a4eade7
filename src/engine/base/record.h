// Lets code access a table's known fields by names that the compiler checks. A record is a view of
// its table: all holders of the table see each other's changes, and the table keeps the fields that
// the record doesn't name.
#pragma once

#include <cmath>
#include <string>

#include "engine/base/value.h"

struct Record {
  Record() = default;
  Record(Table table) : table(std::move(table)) {}
  Record(const Value& value) : table(value.table()) {}
  operator Value() const { return table; }
  static constexpr const char* kRecordName = "Record";
  Table table;
};

template <class T>
struct IsOptional : std::false_type {};
template <class T>
struct IsOptional<std::optional<T>> : std::true_type {};

template <class Kind, class Wider>
class IdOf;
template <class T>
struct IsId : std::false_type {};
template <class Kind, class Wider>
struct IsId<IdOf<Kind, Wider>> : std::true_type {};

// Reads a value as a C++ type. A missing value gives that type's empty value.
template <class T>
T as(const Value& value) {
  if constexpr (std::is_same_v<T, Value> || IsId<T>::value) {
    return value;
  } else if constexpr (std::is_same_v<T, bool>) {
    return value.isTrue();
  } else if constexpr (std::is_enum_v<T>) {
    return T(value.integer());
  } else if constexpr (std::is_integral_v<T>) {
    // A number too large for an integer, which a damaged answer may contain, gives 0.
    double n = value.num();
    return std::fabs(n) < 9.2e18 ? T((long long)n) : T();
  } else if constexpr (std::is_floating_point_v<T>) {
    return T(value.num());
  } else if constexpr (std::is_same_v<T, std::string>) {
    return value.text();
  } else if constexpr (std::is_same_v<T, Table>) {
    return value.table();
  } else if constexpr (std::is_same_v<T, Function>) {
    return value.function();
  } else if constexpr (IsOptional<T>::value) {
    return value.isNothing() ? T() : T(as<typename T::value_type>(value));
  } else {
    return T(value.table());
  }
}

// The kinds of value that a record's field may hold, besides nothing.
enum class FieldKind { Any, Bool, Number, Text, Table, Function };
template <class T>
constexpr FieldKind fieldKind() {
  if constexpr (std::is_same_v<T, Value>) {
    return FieldKind::Any;
  } else if constexpr (std::is_same_v<T, bool>) {
    return FieldKind::Bool;
  } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T> || IsId<T>::value) {
    return FieldKind::Number;
  } else if constexpr (std::is_same_v<T, std::string>) {
    return FieldKind::Text;
  } else if constexpr (std::is_same_v<T, Function>) {
    return FieldKind::Function;
  } else if constexpr (IsOptional<T>::value) {
    return fieldKind<typename T::value_type>();
  } else {
    return FieldKind::Table;
  }
}

// Reads a field of a record. In development builds a value of the wrong kind is an error in the
// log, with the names of the record and the field.
#ifdef NDEBUG
inline Value fieldOf(const Table& table, Key name, FieldKind, const char*) { return table[name]; }
#else
Value fieldOf(const Table& table, Key name, FieldKind kind, const char* record);
#endif

#define RECORD(Name)                                \
  using Record::Record;                             \
  static constexpr const char* kRecordName = #Name; \
  Name() = default;

// FIELD(int, status) gives `int status() const` and `void status(int)`.
#define FIELD(Type, name)                                                 \
  Type name() const {                                                     \
    static const Key key(#name);                                          \
    return as<Type>(fieldOf(table, key, fieldKind<Type>(), kRecordName)); \
  }                                                                       \
  void name(Type value) {                                                 \
    static const Key key(#name);                                          \
    table.set(key, Value(std::move(value)));                              \
  }

// A list of records; positions begin at 1, as in every table.
template <class R>
struct List : Record {
  using Record::Record;
  List() = default;
  int size() const { return table.size(); }
  R operator[](int place) const { return as<R>(table[place]); }
  void push(const R& record) { table.push(Value(record)); }

  struct Iterator {
    const List* list;
    int at;
    R operator*() const { return (*list)[at]; }
    Iterator& operator++() {
      ++at;
      return *this;
    }
    bool operator!=(const Iterator& other) const { return at != other.at; }
  };
  Iterator begin() const { return {this, 1}; }
  Iterator end() const { return {this, size() + 1}; }
};
