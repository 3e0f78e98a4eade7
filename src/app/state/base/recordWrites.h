// Records may change only while the realm acts: when it applies a rule, when time passes, or when a
// sample prepares a state. In developers' builds any other change is logged as an error, and so is
// a change made by a refused request.
#pragma once

#include <string_view>

#include "app/common/tables/featureEntry.h"
#include "app/state/base/request.h"

// While an instance lives, the realm counts as acting, so records may change.
class RealmActs {
 public:
  RealmActs();
  ~RealmActs();
  RealmActs(const RealmActs&) = delete;
  RealmActs& operator=(const RealmActs&) = delete;

  // Logs an error if the request was refused but has changed records.
  void check(std::string_view request, const Answer& answer) const;

 private:
  std::size_t changedBefore_, aloneBefore_;
};

// While an instance lives, changes aren't attributed to any request: records are read for the first
// time, or change as time passes.
class RecordsGoOn {
 public:
  RecordsGoOn();
  ~RecordsGoOn();

 private:
  RealmActs acts_;
  std::size_t changedBefore_;
};

// Completes records when they are first read, if their file has them in a short form.
struct RecordsBeginning {
  std::string_view name;
  void (*begin)(Table records);
};

// Begins to check every change of `records`.
void watchRecords(const Table& records);
void watchChangedRecords();
