/*
 * Applies functions to tables and argument lists, and caches results by key. The functions built
 * on walk, as well as pipeline, find, all and any, stop at the first element that is nothing or
 * false, whereas reduce goes by the size of the table. A Memory computes a result when a key is
 * first asked for and keeps it until clear.
 */
#include "app/common/tables/utilValues.h"

#include <unordered_map>

#include "app/common/strings/utilText.h"
#include "engine/base/error.h"

namespace {

constexpr int kMostApplied = 8;

// Has to agree with the equality of values, as the map needs. Tables and objects hash by identity,
// so a table whose content has changed still finds its earlier result. Values of the remaining
// kinds share one hash per kind and are told apart by comparison alone.
struct ValueHash {
  std::size_t operator()(const Value& v) const {
    switch (v.kind()) {
      case Value::Kind::Number:
        return std::hash<double>()(v.num());
      case Value::Kind::Text:
        return std::hash<std::string_view>()(v.view());
      case Value::Kind::Table:
        return std::hash<const void*>()(v.table().identity());
      case Value::Kind::Object:
        return std::hash<const void*>()(v.object());
      default:
        return std::size_t(v.kind());
    }
  }
};

// Calls `visit` with each element and its index or key, up to the first one that is nothing or
// false.
template <class F>
void walk(const Table& params, bool containKey, const F& visit) {
  if (containKey) {
    for (auto [key, value] : params) {
      // With keys, the elements visited before a false one depend on the order in which the table
      // yields them.
      if (!value.isTrue()) return;
      visit(value, key);
    }
    return;
  }
  for (int i = 1; params[i].isTrue(); ++i) visit(params[i], Key(i));
}

}  // namespace

Value iff(const Value& cond, const Value& trueValue, const Value& falseValue) {
  return cond.isTrue() ? trueValue : falseValue;
}

Value ifnil(const Value& v, const Value& defaultValue) { return v.isNothing() ? defaultValue : v; }

Value try_(const Function& f, const Function& catch_f, const Function& finally_f) {
  Value result;
  try {
    result = f(Args());
  } catch (const std::exception& error) {
    Value answer = catch_f({error.what()});
    // A true answer from catch_f becomes the message of a new error; any other answer swallows the
    // error, and the result is nothing.
    if (answer.isTrue()) throw Error(tostring(answer));
    return {};
  }
  finally_f(Args());
  return result;
}

Function util::callFun(const Function& fn, const Args& args) {
  // The function and its arguments are captured by value, because the call may come much later.
  // Arguments given to the returned function are ignored.
  return [=](const Args&) { fn(args); };
}

Value util::apply(const Function& fun, const Table& paramArr) {
  // A longer list is not cut: the function isn't called at all, and the result is nothing.
  if (paramArr.size() > kMostApplied) return {};
  const std::vector<Value>& values = paramArr.values();
  Args args;
  args.assign(values.begin(), values.end());
  return fun(args);
}

void util::eventListen(std::string_view, const Function&) {}
void util::eventEmit(std::string_view) {}

Table util::filter(const Function& fun, const Table& params, bool containKey) {
  Table kept;
  walk(params, containKey, [&](const Value& value, Key key) {
    if (!fun({value, key}).isTrue()) return;
    // Without keys the kept elements move up: if only the second and third pass, they become 1 and
    // 2.
    containKey ? kept.set(key, value) : kept.push(value);
  });
  return kept;
}

Table util::map(const Function& fun, const Table& params, bool containKey) {
  Table results;
  walk(params, containKey, [&](const Value& value, Key key) {
    Value result = fun({value, key});
    containKey ? results.set(key, result) : results.push(result);
  });
  return results;
}

Table util::flatMap(const Function& fun, const Table& datas) {
  Table results;
  walk(datas, false, [&](const Value& value, Key key) {
    for (const Value& result : fun({value, key}).table().values()) results.push(result);
  });
  return results;
}

void util::each(const Function& fun, const Table& params, bool containKey) {
  walk(params, containKey, [&](const Value& value, Key key) { fun({value, key}); });
}

Value util::reduce(const Function& fun, const Table& params, const Value& initial) {
  // An initial value of nothing or false counts as not given. The first element then takes its
  // place and the loop starts at 2: adding up {1, 2, 3} starts with 1 and goes to 3 and 6.
  bool isGiven = initial.isTrue();
  Value result = isGiven ? initial : params[1];
  for (int i = isGiven ? 1 : 2; i <= params.size(); ++i) result = fun({result, params[i], i});
  return result;
}

Value util::pipeline(Value data, const Args& functions) {
  for (const Value& f : functions) {
    if (!f.isTrue()) break;
    data = f.call({data});
  }
  return data;
}

Table util::range(std::optional<double> s, std::optional<double> e, double step) {
  Table numbers;
  if (!s) return numbers;
  if (step == 0) throw Error("util.range() a step of 0 never ends");
  // A single number is the end of a range from 1, so 3 gives 1, 2, 3. With both ends and a
  // negative step it counts down: 5, 1, -2 gives 5, 3, 1.
  double first = e ? *s : 1, last = e ? *e : *s;
  for (double n = first; step > 0 ? n <= last : n >= last; n += step) numbers.push(n);
  return numbers;
}

void util::times(int times, const Function& fn, const Args& args) {
  for (int i = 0; i <= times; ++i) fn(args);
}

Value util::find(int n, const Function& fn, const Args& args) {
  Table found;
  for (int i = 0; i < n && args[i].isTrue(); ++i)
    if (fn({args[i]}).isTrue()) found.push(args[i]);
  // For an n of 1 the caller gets the element itself, or nothing if it doesn't pass, instead of a
  // list.
  return n == 1 ? found[1] : Value(found);
}

bool util::all(const Function& fn, const Args& args) {
  // The loop has no bound of its own and relies on an index past the end giving nothing. Without
  // arguments the result is true, while any then gives false.
  for (std::size_t i = 0; args[i].isTrue(); ++i)
    if (!fn({args[i]}).isTrue()) return false;
  return true;
}

bool util::any(const Function& fn, const Args& args) {
  for (std::size_t i = 0; args[i].isTrue(); ++i)
    if (fn({args[i]}).isTrue()) return true;
  return false;
}

// Copies of a Memory share one store through the pointer, so clearing one clears them all, and
// const methods can still change it.
struct util::Memory::Store {
  Function func;
  std::unordered_map<Value, Value, ValueHash> results;
};

util::Memory::Memory(Function func) : store_(std::make_shared<Store>()) {
  store_->func = std::move(func);
}

Value util::Memory::operator[](const Value& key) const {
  auto found = store_->results.find(key);
  if (found != store_->results.end()) return found->second;
  // The function may use this same memory, so found must not be used after the call.
  Value result = store_->func({key});
  // A result of nothing is not kept, so the function runs again the next time that key is asked
  // for.
  if (!result.isNothing() && !key.isNothing()) store_->results.emplace(key, result);
  return result;
}

void util::Memory::clear() const { store_->results.clear(); }

util::Memory util::memorize(const Function& func) { return Memory(func); }

Function util::buildQuickCtor(const Table& target) {
  // The field is looked up in each call, so a constructor set or replaced later takes effect.
  return [target](const Args& args) { return target["new"].call(args); };
}
