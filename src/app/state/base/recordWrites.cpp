#include "app/state/base/recordWrites.h"

#include <cstdlib>

#include "engine/base/keptTables.h"
#include "engine/base/log.h"

#if __has_feature(address_sanitizer)
extern "C" void __sanitizer_print_stack_trace();
#endif

namespace {

int acting = 0;
int goingOn = 0;
std::size_t changedAlone = 0;  // changes that no request has made

#ifndef NDEBUG

void tellPlace() {
#if __has_feature(address_sanitizer)
  __sanitizer_print_stack_trace();
#endif
}

// The names of the fields, which tell a reader of the log which records these are.
std::string namesIn(const Table& table) {
  std::string names;
  for (const Table::Entry& entry : table) {
    if (names.size() > 60) return names + " …";
    names += (names.empty() ? "" : ", ") + entry.key.text();
  }
  return names;
}

[[maybe_unused]] const bool isWatched = [] {
  keptTables::changing = [](const Table& table) {
    if (acting) return;
    const std::string names = namesIn(table);
    static std::set<std::string> told;  // each set of fields is reported only once
    if (!told.insert(names).second) return;
    logError("records change without the realm: {" + names + "}");
    if (std::getenv("WRITES")) tellPlace();
  };
  return true;
}();

void watch(const Table& table) {
  constexpr std::uint32_t kWatched = 1;
  if (keptTables::idOf(table)) return;
  keptTables::keep(table, kWatched);
  for (const Table::Entry& entry : table)
    if (entry.value.isTable()) watch(entry.value.table());
}

#endif

}  // namespace

RealmActs::RealmActs() : changedBefore_(keptTables::countChanged()), aloneBefore_(changedAlone) {
  ++acting;
}
RealmActs::~RealmActs() { --acting; }

RecordsGoOn::RecordsGoOn() : changedBefore_(keptTables::countChanged()) { ++goingOn; }
RecordsGoOn::~RecordsGoOn() {
  if (!--goingOn) changedAlone += keptTables::countChanged() - changedBefore_;
}

void RealmActs::check(std::string_view request, const Answer& answer) const {
  const std::size_t changed = keptTables::countChanged() - changedBefore_;
  if (answer.isDone() || changed == changedAlone - aloneBefore_) return;
  logError(std::string(request) + " is refused with " + answer.error() +
           " and has changed records");
}

void watchRecords(const Table& records) {
#ifndef NDEBUG
  watch(records);
#endif
}

void watchChangedRecords() {
#ifndef NDEBUG
  for (const Table& table : keptTables::takeChanged())
    for (const Table::Entry& entry : table)
      if (entry.value.isTable()) watch(entry.value.table());
#endif
}
