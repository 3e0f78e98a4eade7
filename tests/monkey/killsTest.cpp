// A player whose game is killed at any moment finds in the next one all that was answered. It
// takes minutes, and runs when it is asked for: README.md, "Letting a monkey play".
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <random>

#include "app/state/base/recordWrites.h"
#include "app/state/base/records.h"
#include "engine/system/digest.h"
#include "engine/system/files.h"
#include "engine/system/json.h"
#include "monkey/monkey.h"

namespace {

// Counts among the records, so that it is saved together with what is counted.
void count(const char* what) {
  const RecordsGoOn counts;
  Table clock = records("clock");
  clock.set(what, clock[what].num() + 1);
}

Answer (*decideAsUsual)(std::string_view, const Args&);
Answer countAnswer(std::string_view name, const Args& values) {
  const Answer answer = decideAsUsual(name, values);
  count("answers");
  return answer;
}

// What the records hold: {answers, actions, time, digests by name}.
Table moment() {
  Table digests;
  for (const files::Entry& file : files::list("config/realm")) {
    const std::string name = file.name.substr(0, file.name.find('.'));
    digests.set(name, md5(json::write(records(name))));
  }
  const Table clock = records("clock");
  return {{"answers", clock["answers"].num()},
          {"actions", clock["actions"].num()},
          {"time", clock["time"].num()},
          {"digests", digests}};
}

std::string lostSince(const std::string& journal) {
  std::ifstream told(journal);
  Table last;
  for (std::string line; std::getline(told, line) && !told.eof();) last = json::parse(line).table();
  const Table now = moment();
  const double lost = last["answers"].num() - now["answers"].num();
  if (lost > 0) return numberText(lost) + " answers are lost";
  // Who was killed between two actions may have got on since he told of the last.
  for (const char* count : {"answers", "actions", "time"})
    if (!(last[count] == now[count])) return "";
  std::string others;
  for (const Table::Entry& e : last["digests"].table())
    if (!(now["digests"][e.key] == e.value)) others += " " + e.key.text();
  return others.empty() ? "" : "other records than before:" + others;
}

// Plays on from what is there, until it is killed. Tells first what was lost, then of each action.
[[noreturn]] void play(const std::string& folder, unsigned seed, int tell) {
  const std::string journal = folder + "/journal";
  Monkey monkey({seed, "kest", "en"}, std::tmpfile(), "0");
  keepRecords(folder + "/realm.db");
  const std::string lost = lostSince(journal) + "\n";
  if (::write(tell, lost.data(), lost.size()) < 0) ::_exit(1);
  decideAsUsual = std::exchange(decideRequest, countAnswer);
  std::ofstream(journal, std::ios::trunc);
  monkey.afterEach = [&] {
    count("actions");
    saveRecords();
    std::ofstream(journal, std::ios::app) << json::write(moment()) << std::endl;
    if (::write(tell, "+", 1) < 0) ::_exit(1);
  };
  monkey.go(1000000);
  ::_exit(1);
}

std::string lineFrom(int pipe) {
  std::string line;
  for (char c; ::read(pipe, &c, 1) == 1 && c != '\n';) line += c;
  return line;
}

}  // namespace

TEST(KillsTest, LoseNothingThatWasAnswered) {
  const char* asked = std::getenv("KILLS");
  if (!asked) GTEST_SKIP() << "asked for by KILLS=200";
  const ScratchFolder folder;
  files::setResourceFolder(std::filesystem::absolute(files::resourceFolder()));
  std::mt19937 random(1);
  for (int kill = 0, kills = std::atoi(asked); kill <= kills; ++kill) {
    if (kill == (kills + 1) / 2) {  // a damaged file is set aside
      files::write(folder.path("realm.db"), "no database");
      files::remove(folder.path("journal"));
    }
    int pipe[2];
    ASSERT_EQ(::pipe(pipe), 0);
    const pid_t child = ::fork();
    if (child == 0) play(folder.path(), unsigned(kill), pipe[1]);
    ::close(pipe[1]);
    EXPECT_EQ(lineFrom(pipe[0]), "") << "after kill " << kill;
    char action = 0;
    for (unsigned i = 0; i < 1 + random() % 8 && ::read(pipe[0], &action, 1) == 1; ++i) continue;
    EXPECT_EQ(action, '+') << "the game doesn't begin after kill " << kill;
    ::usleep(random() % 300000);
    ::kill(child, SIGKILL);
    ::waitpid(child, nullptr, 0);
    ::close(pipe[0]);
  }
}
