// Visits many screens one after the other: the tour, sheets of pictures, the diary.
#include <clocale>
#include <cstdio>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "app/start/heap.h"
#include "tour/contactSheet.h"
#include "tour/diary.h"
#include "tour/tour.h"

namespace {

constexpr char kUsageOfScreens[] =
    "client_screens --tour|--looks|--doors|--recovery|--closing|--mirror [--open SCREENS]\n"
    "client_screens --looks --language xx,yy [--open SCREENS]\n"
    "client_screens --sheet FILE.png [--open SCREENS] [--after SECONDS]\n"
    "               [--edition kest|zym] [--language xx] [--height POINTS]\n"
    "client_screens --diary FOLDER [--open SCREENS] [--edition …] [--language …] [--height …]\n"
    "client_screens --help\n"
    "SCREENS: classes, single samples (class/phase) or folders of features, separated by commas\n";

// Gives nothing for "--sheet", "--diary" and an empty word, which main handles separately.
std::optional<TourKind> tourOf(std::string_view word) {
  if (word == "--tour") return TourKind::Taps;
  if (word == "--looks") return TourKind::Looks;
  if (word == "--doors") return TourKind::Doors;
  if (word == "--recovery") return TourKind::Recovery;
  if (word == "--closing") return TourKind::Closing;
  if (word == "--mirror") return TourKind::Mirror;
  return std::nullopt;
}

}  // namespace

int main(int count, char** words) {
  setUpHeap();
  std::setlocale(LC_TIME, "");  // dates in the device's own form
  std::string task, path;       // what to do, and the file or folder to write into
  std::vector<char*> others;    // the switches that the client has, too
  // Starts at 0 so that the program's name stays first among the words passed on, as in an
  // ordinary argument list.
  for (int i = 0; i < count; ++i) {
    const std::string_view word = words[i];
    const bool writes = word == "--sheet" || word == "--diary";
    if (writes || tourOf(word)) {
      // If several tasks are given, the last one wins: "--tour --looks" runs only the looks.
      task = word;
      // Takes the next word whatever it is, so "--sheet --open x" would write to "--open". As the
      // last word, the switch leaves the path empty, which is reported below.
      if (writes && i + 1 < count) path = words[++i];
    } else {
      others.push_back(words[i]);
    }
  }
  std::string error;
  std::optional<CommandLine> line = readCommandLine(int(others.size()), others.data(), error);
  // Help comes before any task, even if one is given as well.
  if (line && line->isHelp) {
    std::fputs(kUsageOfScreens, stdout);
    return 0;
  }
  if (line) {
    line->run.isPlayed = false;  // samples open in an empty scene
    if (const auto tour = tourOf(task)) return tourScreens(line->open, *tour, line->run.language);
    if (task == "--sheet" && !path.empty()) return drawContactSheets(path, *line);
    if (task == "--diary" && !path.empty()) return writeDiary(path, line->open, line->run);
    // Tours have returned by now, so either no task was given or a sheet or diary lacks its path.
    error = task.empty() ? "there is nothing to do" : task + " needs a value";
  }
  // If the switches couldn't be read, the message is the one that readCommandLine left in `error`.
  std::fprintf(stderr, "%s\n%s", error.c_str(), kUsageOfScreens);
  return 2;
}
