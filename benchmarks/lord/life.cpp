// Simulates sixty days in the life of a lord, with several rhythms of play and in both editions,
// and prints the results side by side. They are read to judge the balance of the game: nothing
// passes or fails.
//
//   lord               all lives, sixty days
//   lord 14 a/kest     two weeks of the lives whose names contain "a/kest"
//   lord 60 b/kest 2   sixty days with other luck, which moves the lord's rank by some places
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>

#include "app/common/language/language.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/edition.h"
#include "app/constdef/languageDef.h"
#include "app/realm/base/rule.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/base/records.h"
#include "app/state/overall/gametop.h"
#include "engine/base/log.h"
#include "engine/base/scheduler.h"
#include "engine/system/clock.h"
#include "engine/system/digest.h"
#include "lord/habits.h"
#include "lord/table.h"

namespace {

constexpr double kMinute = 60, kHour = 3600, kDay = 24 * kHour;
constexpr double kFirstDay = 1700000000, kEvening = 4 * kHour;  // before midnight

// How often the lord visits the game and for how long, in seconds.
struct Rhythm {
  const char* name;
  double every, stay;
  double dollars = 0;
  bool isFounder = false;
  bool isNew = false;  // begins with a castle of level 1
};
constexpr Rhythm kRhythms[] = {{"a", kDay, kHour},
                               {"b", 4 * kHour, 10 * kMinute},
                               {"c", kDay, kHour, 40},
                               {"founder", kDay, kHour, 0, true},
                               {"new", 4 * kHour, 10 * kMinute, 0, false, true}};

// Runs the game in steps of ten seconds.
void play(SteppedClock& clock, double seconds) {
  constexpr double kStep = 10;
  for (double left = seconds; left > 0; left -= kStep) {
    clock.step(kStep);
    Scheduler::main().step(kStep);
  }
}

// Lets time pass while the game is closed. The realm catches up in a single step.
void sleep(SteppedClock& clock, double seconds) {
  clock.step(seconds);
  Scheduler::main().step(1);
}

void visit(SteppedClock& clock, Lord& lord, double stay, double round) {
  for (double left = stay; left > 0; left -= round) {
    lookAround(lord);
    play(clock, round);
  }
  takeLeave(lord);
}

// Joins the first alliance that is offered to a newcomer.
void joinFirstAlliance() {
  const Request list = module<allianceQuery>().reqAllianceListByAIdList(gLanguage::EN, {});
  list.then(
      [](const Answer& answer) { module<allianceMgr>().reqJoinAlliance(answer.data["list"][1]); });
}

void live(const Rhythm& rhythm, const char* edition, int days, int luck, std::FILE* file) {
  SteppedClock clock(kFirstDay);
  printNotes(false);
  setEdition(edition);
  clock.setTime(serviceFunctions::getTomorrowZeroHourUTC(kFirstDay) - kEvening);
  VornDSetGameLanguage("en");
  Random::seed(luck);
  keepRecords({}, rhythm.isNew);
  gametop::EnterGame();
  startRealm();
  play(clock, 10);

  Lord lord{
      .away = rhythm.every - rhythm.stay, .isFounder = rhythm.isFounder, .dollars = rhythm.dollars};
  if (rhythm.isNew) {
    lord.prey = 1;
    joinFirstAlliance();
    play(clock, 10);
  }
  Diary diary(file);
  diary.endDay(0, lord);
  for (int day = 1; day <= days; ++day)
    for (double time = 0; time < kDay; time += rhythm.every) {
      diary.arrives(lord);
      // In a small city, building, research and training take minutes at most.
      visit(clock, lord, rhythm.stay, rhythm.isNew ? kMinute : 5 * kMinute);
      diary.leaves(lord);
      if (time + rhythm.every >= kDay) diary.endDay(day, lord);
      sleep(clock, rhythm.every - rhythm.stay);
    }
  diary.endLife(days, lord);
}

}  // namespace

int main(int count, char** words) {
  const int days = count > 1 ? std::atoi(words[1]) : 60;
  const std::string wanted = count > 2 ? words[2] : "";
  const int luck = count > 3 ? std::atoi(words[3]) : 1;
  std::vector<Column> lives;
  for (const Rhythm& rhythm : kRhythms)
    for (const char* edition : {"kest", "zym"}) {
      const std::string name = std::string(rhythm.name) + "/" + edition;
      if (name.find(wanted) == name.npos) continue;
      lives.push_back({name, std::tmpfile()});
      if (fork()) continue;
      live(rhythm, edition, days, luck, lives.back().diary);
      std::fflush(lives.back().diary);
      _exit(0);  // without closing what the parent process has opened
    }
  bool isWhole = true;
  for (int status; wait(&status) > 0;) {
    if (status != 0) std::fprintf(stderr, "a life ended early, with status %d\n", status);
    isWhole &= status == 0;
  }
  printTable(lives);
  return isWhole ? 0 : 1;
}
