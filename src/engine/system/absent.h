// Screens, operations and hooks that are called by name but don't exist in this client yet. The
// folder `res/absent/` lists them, with an empty file for each, so that branches which add or
// remove names never conflict in a shared file.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/fn.h"

std::vector<std::string> absentNames();
// Reports a call by a name that doesn't exist. Development builds log it as an error, unless the
// name is listed.
void reportMiss(std::string_view name);

// A hook that knows its name, so that hooks nobody has filled in can be reported.
class NamedHook {
 public:
  explicit NamedHook(const char* name);
  NamedHook(const NamedHook& other) : name_(other.name_) {}  // a copy isn't registered
  NamedHook& operator=(const NamedHook&) { return *this; }
  virtual ~NamedHook();
  virtual bool isEmpty() const = 0;
  // The names of all empty hooks.
  static std::vector<std::string> empty();

 private:
  const char* name_;
};

// A function that another module fills in at start-up; until then, calling it does nothing.
template <class Signature>
class Hook : public Fn<Signature>, public NamedHook {
 public:
  explicit Hook(const char* name) : NamedHook(name) {}
  using Fn<Signature>::operator=;
  bool isEmpty() const override { return !*this; }
};
