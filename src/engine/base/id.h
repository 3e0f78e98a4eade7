// The number that names one thing. It may arrive as a number or as text; both are the same id.
//
//   using ThingId = IdOf<struct ThingKind>;
//   using ItemId = IdOf<struct ItemKind, ThingId>;  // each item is one of the things
//
// Values, keys and plain numbers convert implicitly to an id of any kind. An id converts only to
// the wider kind that its own kind names. A missing id differs from 0; it is read like a missing
// Value, with `isNothing()` or a fallback.
#pragma once

#include <algorithm>
#include <climits>

#include "engine/base/value.h"

constexpr long long kNoId = LLONG_MIN;

// Converts a number to the number of an id. Returns 0 when it is too large for an integer, as it
// may be in a damaged answer.
template <class N>
requires std::is_arithmetic_v<N>
constexpr long long idNumber(N number) {
  if constexpr (std::is_integral_v<N>) return (long long)number;
  return number > -9.2e18 && number < 9.2e18 ? (long long)number : 0;
}
long long idNumber(const Value& value);

#ifdef NDEBUG
inline void checkId(const Value&, const char*) {}
#else
// Logs an error for a value that is neither nothing, a number nor the text of a number.
void checkId(const Value& value, const char* kind);
#endif

template <class Kind, class Wider = void>
class IdOf {
 public:
  constexpr IdOf() = default;
  template <class N>
  requires(std::is_arithmetic_v<N> && !std::is_same_v<N, bool>) constexpr IdOf(N number)
      : number_(idNumber(number)) {}
  IdOf(const Value& value) : number_(idNumber(value)) { checkId(value, __PRETTY_FUNCTION__); }
  IdOf(Key key) : IdOf(Value(key)) {}
  template <class N>
  IdOf(const std::optional<N>& value) {
    if (value) number_ = idNumber(*value);
  }
  template <class Narrower>
  constexpr IdOf(IdOf<Narrower, IdOf> id) {
    if (!id.isNothing()) number_ = idNumber(id.num());
  }

  constexpr bool isNothing() const { return number_ == kNoId; }
  constexpr double num(double fallback = 0) const {
    return isNothing() ? fallback : double(number_);
  }
  constexpr int integer(int fallback = 0) const {
    return isNothing() ? fallback : int(std::clamp<long long>(number_, INT_MIN, INT_MAX));
  }
  std::string text() const { return isNothing() ? "" : std::to_string(number_); }
  operator Value() const { return isNothing() ? Value() : Value(number_); }

  friend constexpr bool operator==(IdOf a, IdOf b) { return a.number_ == b.number_; }
  friend bool operator==(IdOf a, const Value& b) { return a == IdOf(b); }
  template <class N>
  requires std::is_arithmetic_v<N>
  friend constexpr bool operator==(IdOf a, N b) { return a == IdOf(b); }
  template <class Narrower>
  friend constexpr bool operator==(IdOf a, IdOf<Narrower, IdOf> b) {
    return a == IdOf(b);
  }

 private:
  long long number_ = kNoId;
};
