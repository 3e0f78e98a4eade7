// Calls controllers by name, for operations that belong to one feature but are used by all, such as
// the conditions of the main screen and the gift prompts. If this client lacks the controller, the
// answer is nothing, which callers must treat as "no": `.isTrue()`, `.num(1) <= 0`, `== false`.
//
//   MODULE_OPERATION(baronCtrl, isBuyBouns);         in the controller's .cpp
//   READER_OPERATION(petDesRead, getName);           a function of a namespace
//   askModule("baronCtrl", "isBuyBouns").isTrue()
#pragma once

#include "app/state/base/playerModule.h"

Value askModule(std::string_view ctrl, std::string_view operation, const Args& args = {});
bool hasOperation(std::string_view ctrl, std::string_view operation);

struct ModuleOperation {
  using Run = Value (*)(const Args& args);
  ModuleOperation(const char* ctrl, const char* operation, Run run);
  // A test can replace an operation by one of the same name. Destroying that one restores the
  // controller's.
  ~ModuleOperation();
  const char *ctrl, *operation;
  Run run;
  const ModuleOperation* next;
};

// Calls `f`, a member function of `C`, with `args` converted to the types `A`.
template <class C, class F, class... A, std::size_t... I>
Value runOperation(C& ctrl, F f, const Args& args, std::index_sequence<I...>) {
  if constexpr (std::is_void_v<std::invoke_result_t<F, C&, A...>>) {
    (ctrl.*f)(as<std::decay_t<A>>(args[I])...);
    return {};
  } else {
    return Value((ctrl.*f)(as<std::decay_t<A>>(args[I])...));
  }
}
template <class C, class R, class... A>
Value runOperation(C& ctrl, R (C::*f)(A...), const Args& args) {
  return runOperation<C, R (C::*)(A...), A...>(ctrl, f, args, std::index_sequence_for<A...>());
}
template <class C, class R, class... A>
Value runOperation(C& ctrl, R (C::*f)(A...) const, const Args& args) {
  return runOperation<C, R (C::*)(A...) const, A...>(ctrl, f, args,
                                                     std::index_sequence_for<A...>());
}

#define MODULE_OPERATION(Class, operation)                            \
  static const ModuleOperation moduleOperation_##Class##_##operation( \
      #Class, #operation,                                             \
      [](const Args& args) { return runOperation(module<Class>(), &Class::operation, args); })

template <class R, class... A, std::size_t... I>
Value runFunction(R (*f)(A...), const Args& args, std::index_sequence<I...>) {
  if constexpr (std::is_void_v<R>) {
    f(as<std::decay_t<A>>(args[I])...);
    return {};
  } else {
    return Value(f(as<std::decay_t<A>>(args[I])...));
  }
}
template <class R, class... A>
Value runFunction(R (*f)(A...), const Args& args) {
  return runFunction(f, args, std::index_sequence_for<A...>());
}

#define READER_OPERATION(reader, operation)                            \
  static const ModuleOperation readerOperation_##reader##_##operation( \
      #reader, #operation, [](const Args& args) { return runFunction(&reader::operation, args); })
