/*
 * Turns the command line into a `CommandLine` in one pass from left to right. A switch is either a
 * flag or takes the word right after it, and when one is repeated the later one wins. The first
 * word that doesn't fit ends the reading: the caller then gets no result and finds the reason in
 * `error`. Whether the run is played is settled at the end, from whether a screen was named.
 */
#include "app/start/commandLine.h"

#include <algorithm>

#include "engine/system/json.h"

const char* const kUsage =
    "client [--open SCREEN [--data JSON]] [--shot FILE.png [--after SECONDS]]\n"
    "       [--edition kest|zym] [--language xx] [--height POINTS]\n"
    "client --new-realm: the game begins anew\n"
    "client --new-lord: the same, with a new lord in a bare city\n"
    "client --help\n"
    "SCREEN: a class, or one of its samples (class/phase)\n"
    "client_screens visits and draws many screens: client_screens --help\n";

namespace {

constexpr std::string_view kWithValue[] = {"--open",    "--data",     "--shot",  "--after",
                                           "--edition", "--language", "--height"};

// No screen is more than ten times as high as wide.
bool isHeight(double points) { return points > 0 && points <= 6400; }

// Reads the arguments for a screen. A list holds all of them; any other value is the only one.
std::optional<Args> readData(const std::string& text, std::string& error) {
  Value value = json::parse(text, &error);
  if (!error.empty()) return std::nullopt;
  Args args;
  // A list with entries is spread out: [1, 2] gives two arguments, while [] fails the size test
  // and becomes a single, empty one.
  if (value.isTable() && value.table().size() > 0) {
    for (const Value& v : value.table().values()) args.push_back(v);
  } else {
    args.push_back(value);
  }
  return args;
}

}  // namespace

std::optional<CommandLine> readCommandLine(int count, char** words, std::string& error) {
  CommandLine line;
  for (int i = 1; i < count; ++i) {
    std::string name = words[i];
    bool* const isAsked = name == "--help"        ? &line.isHelp
                          : name == "--new-realm" ? &line.isNewRealm
                          : name == "--new-lord"  ? &line.isNewLord
                                                  : nullptr;
    if (isAsked) {
      *isAsked = true;
      continue;
    }
    if (std::find(std::begin(kWithValue), std::end(kWithValue), name) == std::end(kWithValue)) {
      error = "there is no switch " + name;
      return std::nullopt;
    }
    if (i + 1 == count) {
      error = name + " needs a value";
      return std::nullopt;
    }
    // The next word is taken whatever it looks like: after "--open --help" the screen is called
    // "--help".
    std::string value = words[++i];
    if (name == "--open") {
      line.open = value;
    } else if (name == "--data") {
      line.data = readData(value, error);
      if (!line.data) {
        error = name + ": " + error;
        return std::nullopt;
      }
    } else if (name == "--shot") {
      line.shot = value;
    } else if (name == "--after" && parseNumber(value).value_or(-1) >= 0) {
      // A text that is no number counts as -1 in the test above and falls through to the complaint
      // at the end, as a negative one does; 0 is accepted.
      line.secondsToShot = *parseNumber(value);
    } else if (name == "--edition" && (value == "kest" || value == "zym")) {
      line.run.edition = value;
    } else if (name == "--language") {
      line.run.language = value;
    } else if (name == "--height" && isHeight(parseNumber(value).value_or(0))) {
      // 0 is refused, so the default height comes from leaving the switch out; 6400 passes, 6401
      // doesn't.
      line.run.height = *parseNumber(value);
    } else {
      error = name + " can't be \"" + value + "\"";
      return std::nullopt;
    }
  }
  line.run.isPlayed = line.open.empty();
  return line;
}
