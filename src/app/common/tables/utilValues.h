// Tools for values of any kind: type tests, choices, iteration over lists, caches and small
// expressions kept as text. "Present" means neither nothing nor false.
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

// Runs `f`, then `finally_f` if there was no error. Otherwise passes the error to `catch_f`, and
// raises what that returns, if anything, in its place.
Value try_(const Function& f, const Function& catch_f = {}, const Function& finally_f = {});

namespace util {

// ---- calls

// Returns a function without parameters that calls `fn` with these arguments.
Function callFun(const Function& fn, const Args& args = {});
// Calls `fun` with the elements as arguments. Does nothing if there are more than eight.
Value apply(const Function& fun, const Table& paramArr);
// Remnants of an event system that no longer exists; they do nothing.
void eventListen(std::string_view eventName, const Function& func);
void eventEmit(std::string_view eventName);

// ---- lists
//
// `reduce` goes over the whole list. The others go over the list or, with `containKey`, over all
// entries, and stop at the first value that isn't present; `fun` gets the value and its index or
// key.
Table filter(const Function& fun, const Table& params, bool containKey = false);
Table map(const Function& fun, const Table& params, bool containKey = false);
Table flatMap(const Function& fun, const Table& datas);
void each(const Function& fun, const Table& params, bool containKey = false);
Value reduce(const Function& fun, const Table& params, const Value& initial = {});
// Passes the data through one function after the other.
Value pipeline(Value data, const Args& functions);
// The numbers from `s` to `e`, or from 1 to `s` if `e` is missing.
Table range(std::optional<double> s = {}, std::optional<double> e = {}, double step = 1);
// Calls `fn` one time more than `times` says.
void times(int times, const Function& fn, const Args& args = {});
// Tests the first `n` arguments. For an `n` of 1, returns the argument if it passes, otherwise a
// list of those that pass.
Value find(int n, const Function& fn, const Args& args);
bool all(const Function& fn, const Args& args);
bool any(const Function& fn, const Args& args);

// ---- caches

// Caches the results of a function of one argument. A result of nothing isn't cached.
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

// Compiles expressions such as "|a,b|a+b" and "_.lv>3" to functions. Raises an error for anything
// else.
Function lambda(std::string_view f);
// Compiles expressions like `lambda`, but each text only once.
const Memory& lambdaMemorize();
void clearLambdaMemorize();

// Returns a function that creates an object of the class by calling its `new`.
Function buildQuickCtor(const Table& target);

}  // namespace util
