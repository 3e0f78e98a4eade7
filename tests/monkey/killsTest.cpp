// If a player's game is killed at any moment, the next game must have everything that the player
// had been told. Most kills are only simulated: the game is stopped, its files are copied as a
// killed game would leave them, and it plays on. How to kill the game more often: tests/README.md,
// "Kills".
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <random>

#include "app/common/device/sdkHooks.h"
#include "app/constdef/edition.h"
#include "app/realm/base/rule.h"
#include "app/state/base/recordWrites.h"
#include "engine/system/digest.h"
#include "engine/system/files.h"
#include "engine/system/json.h"
#include "monkey/monkey.h"

namespace {

constexpr const char* kEdition = "kest";

// Adds one to a count in the records. There it is saved together with what it counts.
void count(const char* what) {
  const RecordsGoOn counts;
  Table clock = records("clock");
  clock.set(what, clock[what].num() + 1);
}

Answer (*decideAsUsual)(std::string_view, const Args&) = nullptr;
Answer countAnswer(std::string_view name, const Args& values) {
  const Answer answer = decideAsUsual(name, values);
  count("answers");
  return answer;
}

// Counts the ticks of the realm's clock. Its time alone couldn't tell apart two ticks within the
// same second.
const FeatureEntry<Clockwork> seconds({[](double, double) {
  if (decideAsUsual) count("seconds");
}});

// The counts that are saved with the records.
constexpr const char* kCounts[] = {"answers", "actions", "seconds"};

// Returns the current contents of the records: the counts, and a digest of each record by its name.
Table moment() {
  Table now;
  for (const char* count : kCounts) now.set(count, records("clock")[count].num());
  for (const files::Entry& file : files::list("config/realm")) {
    const std::string name = file.name.substr(0, file.name.find('.'));
    now.set(name, md5(json::write(records(name))));
  }
  return now;
}

// Continues from the files that a game has left, and returns what is missing in them.
std::string lostIn(const std::string& folder) {
  keepRecords(folder + "/realm.db");
  const Table last = json::parse(files::read(folder + "/journal").value_or("{}")).table();
  const Table now = moment();
  const double lost = last["answers"].num() - now["answers"].num();
  if (lost > 0) return numberText(lost) + " answers";
  // If a count differs, the killed game had gone on after its last report, so the rest can't be
  // compared with that report.
  for (const char* count : kCounts)
    if (!(last[count] == now[count])) return "";
  std::string others;
  for (const Table::Entry& e : last)
    if (!(now[e.key] == e.value)) others += " " + e.key.text();
  return others;
}

// A game in another process. It writes what the test wants to know into `told`.
struct Game {
  pid_t process;
  int told;

  explicit Game(const std::string& output, const Fn<void(int tell)>& run) {
    int pipe[2];
    if (::pipe(pipe) != 0) throw std::runtime_error("no pipe");
    process = ::fork();
    if (process == 0) {
      std::freopen(output.c_str(), "w", stdout);
      ::dup2(STDOUT_FILENO, STDERR_FILENO);
      run(pipe[1]);
      ::_exit(0);
    }
    ::close(pipe[1]);
    told = pipe[0];
  }
  ~Game() {
    ::kill(process, SIGKILL);
    ::waitpid(process, nullptr, 0);
    ::close(told);
  }
  Game(const Game&) = delete;
  Game& operator=(const Game&) = delete;

  // Returns the next line; an empty one if the process has ended.
  std::string line() const {
    std::string line;
    for (char c = 0; c != '\n' && ::read(told, &c, 1) == 1;) line += c;
    return line;
  }
};

void tell(int to, const std::string& line) {
  if (::write(to, (line + "\n").data(), line.size() + 1) < 0) ::_exit(1);
}

// Plays on from the files in the folder. Reports first what was lost, then each action.
void play(const std::string& folder, unsigned seed, int to) {
  Monkey monkey({seed, kEdition, "en"}, std::tmpfile(), "0");
  tell(to, lostIn(folder));
  decideAsUsual = std::exchange(decideRequest, countAnswer);
  sdkHooks().isBeta = [] { return false; };  // no developers' buttons: their changes aren't counted
  files::remove(folder + "/journal");
  monkey.afterEach = [&] {
    count("actions");
    saveRecords();
    files::write(folder + "/journal", json::write(moment()));
    tell(to, "an action");
  };
  monkey.go(1000000);
}

// Returns what would be lost if the game were killed now.
std::string lostNow(const Game& game, const std::string& folder) {
  const ScratchFolder left;
  ::kill(game.process, SIGSTOP);
  ::waitpid(game.process, nullptr, WUNTRACED);
  for (const char* file : {"realm.db", "realm.db-wal", "journal"})
    if (files::exists(folder + "/" + file))
      std::filesystem::copy_file(folder + "/" + file, left.path(file));
  ::kill(game.process, SIGCONT);
  const Game next(left.path("output"), [&](int to) { tell(to, lostIn(left.path())); });
  return next.line();
}

}  // namespace

TEST(KillsTest, LoseNothingThatWasAnswered) {
  const char* asked = std::getenv("KILLS");
  const int kills = asked ? std::atoi(asked) : 10, games = std::max(2, kills / 20);
  const ScratchFolder folder;
  files::setResourceFolder(std::filesystem::absolute(files::resourceFolder()));
  setEdition(kEdition);  // each edition begins with its own records
  std::mt19937 random(1);
  for (int i = 0; i <= games; ++i) {
    if (i == games) {  // the last game finds a damaged file, which is set aside
      files::write(folder.path("realm.db"), "no database");
      files::remove(folder.path("journal"));
    }
    const std::string output = folder.path("output");
    const Game game(output, [&](int to) { play(folder.path(), unsigned(i), to); });
    EXPECT_EQ(game.line(), "\n") << "lost by a kill of game " << i;
    ASSERT_EQ(game.line(), "an action\n") << "game " << i << " doesn't begin:\n"
                                          << files::read(output).value_or("");
    for (int look = 0; look < kills / games && i < games; ++look) {
      ::usleep(random() % 300000);
      EXPECT_EQ(lostNow(game, folder.path()), "\n") << "lost in game " << i;
    }
  }
}
