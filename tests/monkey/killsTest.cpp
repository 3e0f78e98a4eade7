// A player whose game is killed at any moment finds in the next one all that was answered.
//
//   KILLS=200 build/dev/client_tests --gtest_filter='KillsTest.*'
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <random>

#include "app/state/base/records.h"
#include "engine/system/digest.h"
#include "engine/system/files.h"
#include "engine/system/json.h"
#include "monkey/monkey.h"

namespace {

// Counts among the records, so that it is saved together with what each answer changes.
Answer (*decideAsUsual)(std::string_view, const Args&);
Answer countAnswer(std::string_view name, const Args& values) {
  const Answer answer = decideAsUsual(name, values);
  Table clock = records("clock");
  clock.set("answers", clock["answers"].num() + 1);
  return answer;
}

// What the realm holds, told after each action.
struct Moment {
  int answers = 0;
  std::string time;  // when the realm last looked after its works
  std::string content;

  static Moment now() {
    std::string all;
    for (const files::Entry& file : files::list("config/realm"))
      all += json::write(records(file.name.substr(0, file.name.find('.'))));
    const Table clock = records("clock");
    return {clock["answers"].integer(), numberText(clock["time"].num()), md5(all)};
  }
};

std::string lostSince(const std::string& journal) {
  std::ifstream told(journal);
  Moment last;
  for (Moment next; told >> next.answers >> next.time >> next.content;) last = next;
  const Moment now = Moment::now();
  if (now.answers < last.answers)
    return std::to_string(last.answers - now.answers) + " answers are lost";
  const bool isSame = now.answers == last.answers && now.time == last.time;
  return isSame && now.content != last.content ? "the records hold something else" : "";
}

// Plays on from what is there, until it is killed. Tells first what was lost, then when it begins.
[[noreturn]] void play(const std::string& folder, unsigned seed, int tell) {
  const std::string journal = folder + "/journal";
  files::setWritableFolder(folder);
  Monkey monkey({seed, "kest", "en"}, std::tmpfile(), "0");
  keepRecords(folder + "/realm.db");
  const std::string lost = lostSince(journal) + "\n";
  if (::write(tell, lost.data(), lost.size()) < 0) ::_exit(1);
  decideAsUsual = std::exchange(decideRequest, countAnswer);
  std::ofstream(journal, std::ios::trunc);
  monkey.afterEach = [&] {
    saveRecords();
    const Moment now = Moment::now();
    std::ofstream(journal, std::ios::app)
        << now.answers << " " << now.time << " " << now.content << std::endl;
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
  const ScratchFolder folder;
  files::setResourceFolder(std::filesystem::absolute(files::resourceFolder()));
  std::mt19937 random(1);
  for (int kill = 0, kills = asked ? std::atoi(asked) : 5; kill <= kills; ++kill) {
    if (kill == kills / 2) {  // a damaged file is set aside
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
