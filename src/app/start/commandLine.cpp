#include "app/start/commandLine.h"

#include <algorithm>

#include "engine/system/json.h"

const char* const kUsage =
    "client [--open SCREEN [--data JSON]] [--shot FILE.png [--after SECONDS]]\n"
    "       [--edition kest|zym] [--language xx] [--height POINTS]\n"
    "client --sheet FILE.png --open SCREENS [--after SECONDS] [--edition …] [--language …] …\n"
    "client --tour|--looks|--doors|--recovery [--open SCREENS]\n"
    "client --looks --language xx,yy [--open SCREENS]\n"
    "client --diary FOLDER [--open SCREENS]\n"
    "client --new-realm: the game begins anew\n"
    "client --new-lord: the same, with a new lord in a bare city\n"
    "client --help\n"
    "SCREENS: classes, single samples (class/phase) or folders of features, apart by commas\n";

namespace {

constexpr std::string_view kWithValue[] = {"--open",    "--data",     "--shot",
                                           "--sheet",   "--diary",    "--after",
                                           "--edition", "--language", "--height"};

// No screen is ten times as high as wide, and no device draws much more.
bool isHeight(double points) { return points > 0 && points <= 6400; }

// A list holds all the arguments; any other value is the only one.
std::optional<Args> readData(const std::string& text, std::string& error) {
  Value value = json::parse(text, &error);
  if (!error.empty()) return std::nullopt;
  Args args;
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
    bool* const isAsked = name == "--tour"        ? &line.isTour
                          : name == "--looks"     ? &line.isLooks
                          : name == "--doors"     ? &line.isDoors
                          : name == "--recovery"  ? &line.isRecovery
                          : name == "--help"      ? &line.isHelp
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
    } else if (name == "--sheet") {
      line.sheet = value;
    } else if (name == "--diary") {
      line.diary = value;
    } else if (name == "--after" && parseNumber(value).value_or(-1) >= 0) {
      line.secondsToShot = *parseNumber(value);
    } else if (name == "--edition" && (value == "kest" || value == "zym")) {
      line.run.edition = value;
    } else if (name == "--language") {
      line.run.language = value;
    } else if (name == "--height" && isHeight(parseNumber(value).value_or(0))) {
      line.run.height = *parseNumber(value);
    } else {
      error = name + " can't be \"" + value + "\"";
      return std::nullopt;
    }
  }
  line.run.isPlayed = line.open.empty();
  return line;
}
