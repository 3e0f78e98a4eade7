// Records change only while the realm acts: a rule, the passing of time, or a sample that prepares
// a state. In developers' builds any other change is an error in the log, and so is one that a
// refused request has made.
#pragma once

#include <string_view>

#include "app/common/tables/featureEntry.h"
#include "app/state/base/request.h"

// The realm acts while one lives.
class RealmActs {
 public:
  RealmActs();
  ~RealmActs();
  RealmActs(const RealmActs&) = delete;
  RealmActs& operator=(const RealmActs&) = delete;

  // That all it has done so far came of this request.
  void check(std::string_view request, const Answer& answer) const;

 private:
  std::size_t changedBefore_, aloneBefore_;
};

// While one lives, records change by themselves: they are read for the first time, or time passes
// over them. No request is blamed for it.
class RecordsGoOn {
 public:
  RecordsGoOn();
  ~RecordsGoOn();

 private:
  RealmActs acts_;
  std::size_t changedBefore_;
};

// What the realm makes of records when they are first read, where the file tells them in short.
struct RecordsBeginning {
  std::string_view name;
  void (*begin)(Table records);
};

// From now on changes of these records are noticed.
void watchRecords(const Table& records);
void watchChangedRecords();
