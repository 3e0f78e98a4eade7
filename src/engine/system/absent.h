// What somebody calls by name and this client doesn't have yet: screens, operations and hooks. The
// folder `res/absent/` lists them, an empty file for each, so that branches which add and remove
// names never meet in one file.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/fn.h"

std::vector<std::string> absentNames();
// A call by that name found nothing. In development builds that is an error, unless it is listed.
void reportMiss(std::string_view name);

// A hook knows its name, so that one which nobody fills in can be told.
class NamedHook {
 public:
  explicit NamedHook(const char* name);
  NamedHook(const NamedHook& other) : name_(other.name_) {}  // a copy is no hook of the client
  NamedHook& operator=(const NamedHook&) { return *this; }
  virtual ~NamedHook();
  virtual bool isEmpty() const = 0;
  // The names of those that are empty.
  static std::vector<std::string> empty();

 private:
  const char* name_;
};

// A function that another module fills in at start-up; until then it gives nothing.
template <class Signature>
class Hook : public Fn<Signature>, public NamedHook {
 public:
  explicit Hook(const char* name) : NamedHook(name) {}
  using Fn<Signature>::operator=;
  bool isEmpty() const override { return !*this; }
};
