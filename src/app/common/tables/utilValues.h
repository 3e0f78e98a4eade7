// Tools for data of any kind: tests of its type, choices, walks over lists, caches and small
// expressions kept as text. "Present" is all but nothing and false.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/value.h"

inline bool isnil(const Value& v) { return v.isNothing(); }
inline bool isnotnil(const Value& v) { return !v.isNothing(); }
inline bool isnumber(const Value& v) { return v.isNumber(); }
inline bool isstring(const Value& v) { return v.isText(); }
inline bool isboolean(const Value& v) { return v.isBool(); }
inline bool istable(const Value& v) { return v.isTable(); }
inline bool isfunction(const Value& v) { return v.isFunction(); }
inline bool isuserdate(const Value& v) { return v.isObject(); }
Value iff(const Value& cond, const Value& trueValue, const Value& falseValue);
Value ifnil(const Value& v, const Value& defaultValue);

// Runs `f`, then `finally_f` if nothing was raised. Otherwise `catch_f` hears the error, and what
// it answers is raised in its place.
Value try_(const Function& f, const Function& catch_f = {}, const Function& finally_f = {});

namespace util {

// ---- calls

// A function without parameters that calls `fn` with these arguments.
Function callFun(const Function& fn, const Args& args = {});
// At most eight elements become arguments; with more nothing is called.
Value apply(const Function& fun, const Table& paramArr);
// Left over from an event system that is gone; do nothing.
void eventListen(std::string_view eventName, const Function& func);
void eventEmit(std::string_view eventName);

// ---- lists
//
// A walk goes over the list until an element isn't present; with `containKey` over all entries,
// until a value is false. `fun` gets the element and its place or key.
Table filter(const Function& fun, const Table& params, bool containKey = false);
Table map(const Function& fun, const Table& params, bool containKey = false);
Table flatMap(const Function& fun, const Table& datas);
void each(const Function& fun, const Table& params, bool containKey = false);
Value reduce(const Function& fun, const Table& params, const Value& initial = {});
// Hands the data through one function after the other.
Value pipeline(Value data, const Args& functions);
// The numbers from `s` to `e`; with one number those from 1 to it.
Table range(std::optional<double> s = {}, std::optional<double> e = {}, double step = 1);
// Once more than `times`.
void times(int times, const Function& fn, const Args& args = {});
// Looks at the first `n` arguments: the one that passes for 1, else the list of those that do.
Value find(int n, const Function& fn, const Args& args);
bool all(const Function& fn, const Args& args);
bool any(const Function& fn, const Args& args);

// ---- caches

// Keeps what a function gives for each single argument; nothing isn't kept.
class Memory {
 public:
  explicit Memory(Function func);
  Value operator[](const Value& key) const;
  Value operator()(const Args& args) const { return (*this)[args[0]]; }
  void clear() const;

 private:
  struct Store;
  std::shared_ptr<Store> store_;
};
Memory memorize(const Function& func);

// ---- expressions as text (utilLambda.cpp)

// "|a,b|a+b" and "_.lv>3" become functions. Raises an error for anything else.
Function lambda(std::string_view f);
// The same, each text read once.
const Memory& lambdaMemorize();
void clearLambdaMemorize();

// A function that makes an object of the class: calls its `new`.
Function buildQuickCtor(const Table& target);

}  // namespace util
