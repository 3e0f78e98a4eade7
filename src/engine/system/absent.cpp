/*
 * Logs calls by unknown names, as a note if the folder lists them and otherwise as an error, and
 * keeps a register of the living hooks.
 */
#include "engine/system/absent.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/system/files.h"

std::vector<std::string> absentNames() {
  std::vector<std::string> names;
  for (const files::Entry& file : files::list("absent")) names.push_back(file.name);
  return names;
}

void reportMiss(std::string_view name) {
#ifndef NDEBUG
  const std::string text = "there is no \"" + std::string(name) + "\"";
  static const std::vector<std::string> listed = absentNames();  // sorted
  if (!std::ranges::binary_search(listed, name))
    return logError(text + ", and res/absent/ doesn't list it");
  logNote(text);
#endif
}

// ---- hooks

static std::vector<const NamedHook*>& hooks() {
  // Created on first use and never deleted, so static hooks in any file can register early and
  // still remove themselves at exit.
  static auto* all = new std::vector<const NamedHook*>;
  return *all;
}

NamedHook::NamedHook(const char* name) : name_(name) { hooks().push_back(this); }
NamedHook::~NamedHook() { std::erase(hooks(), this); }

std::vector<std::string> NamedHook::empty() {
  std::vector<std::string> names;
  for (const NamedHook* hook : hooks())
    if (hook->isEmpty()) names.emplace_back(hook->name_);
  return names;
}
