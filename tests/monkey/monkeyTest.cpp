// How to let the monkey play longer, or replay a finding: tests/README.md, "The monkey".
#include <cstdlib>
#include <filesystem>
#include <sstream>

#include "engine/system/files.h"
#include "monkey/monkey.h"

namespace {

constexpr unsigned kSecondsToBegin = 90;  // afterwards each action has its own limit
constexpr std::size_t kActionsTold = 8;

std::string setting(const char* name, const char* usual) {
  const char* value = std::getenv(name);
  return value && *value ? value : usual;
}

std::vector<MonkeyGame> gamesAskedFor() {
  const std::string only = setting("MONKEY_ONLY", "");
  std::vector<MonkeyGame> games;
  std::istringstream seeds(setting("MONKEY_SEEDS", "1"));
  for (std::string seed; std::getline(seeds, seed, ',');) {
    const auto number = unsigned(std::stoul(seed));
    for (const char* edition : {"kest", "zym"})
      for (const char* language : {"en", "ar"}) games.push_back({number, edition, language});
    games.push_back({number, "kest", "en", true});
  }
  std::erase_if(games, [&](const MonkeyGame& game) { return !game.name().ends_with(only); });
  return games;
}

}  // namespace

TEST(MonkeyTest, BreaksNothing) {
  // Outside the project's folder, a program only finds "res" relative to the folder where it was
  // started.
  files::setResourceFolder(std::filesystem::absolute(files::resourceFolder()));
  const std::string actions = setting("MONKEY_ACTIONS", "400");
  const std::string samples = setting("MONKEY_SAMPLES", "1");
  const bool isTraced = setting("MONKEY_TRACE", "0") != "0";

  struct Started {
    std::FILE* journal;
    std::string again;
  };
  std::map<std::string, Started> started;
  Findings findings(isTraced ? std::size_t(-1) : kActionsTold);
  Processes games([&](const Processes::Ended& ended) {
    const Started& game = started.at(ended.name);
    findings.add(ended, game.journal, game.again);
    std::fclose(game.journal);
  });
  for (const MonkeyGame& game : gamesAskedFor()) {
    const std::string client = game.name().substr(game.name().find(game.edition));
    Started& here = started[game.name()] = {
        std::tmpfile(), "MONKEY_SEEDS=" + std::to_string(game.seed) + " MONKEY_ACTIONS=" + actions +
                            " MONKEY_SAMPLES=" + samples + " MONKEY_ONLY='" + client + "'"};
    games.start(game.name(), kSecondsToBegin, [&] {
      Monkey(game, here.journal, samples).go(std::stoi(actions));
      return 0;
    });
  }
  games.finish();
  findings.tell();
}
