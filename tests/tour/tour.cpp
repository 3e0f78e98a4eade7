#include "tour/tour.h"

#include <algorithm>
#include <cstdio>
#include <set>
#include <string>
#include <vector>

#include "app/common/strings/textSplitting.h"
#include "app/start/clientRun.h"
#include "app/start/screenHeight.h"
#include "app/start/screenOpener.h"
#include "app/start/seclusion.h"
#include "engine/layout/layout.h"
#include "tour/absences.h"
#include "tour/doors.h"
#include "tour/earlyClosing.h"
#include "tour/finger.h"
#include "tour/home.h"
#include "tour/looks.h"
#include "tour/mirrorImage.h"
#include "tour/processes.h"
#include "tour/recovery.h"
#include "tour/screenChoice.h"
#include "tour/tourFindings.h"

namespace {

constexpr double kSecondsToRest = 1;  // so that everything has faded or flown in
constexpr double kSecondsToSeeMoves = 0.2;
constexpr std::size_t kMostTaps = 200;       // per screen
constexpr unsigned kSecondsForScreen = 120;  // of CPU time, after which it counts as hanging
constexpr int kHasProblems = 3;              // exit code of a visit that found problems
constexpr double kHeightToWatch = 1136;
constexpr double kHeightBetween = 1050;  // of larger tablets

// One sample in one edition and language, on a screen of one height.
class Visit {
 public:
  Visit(std::string name, ClientRun run, TourKind kind)
      : name_(std::move(name)), run_(std::move(run)), kind_(kind) {}

  // What went wrong.
  std::vector<std::string> go() {
    LogRecorder log;
    beginRun(run_);
    const bool isThere = open();
    if (isThere) {
      // Which parts of a moving screen stand still hardly depends on the height, so this is only
      // found out at one.
      const bool isWatched = run_.height == kHeightToWatch;
      world_.step(kSecondsToRest - (isWatched ? kSecondsToSeeMoves : 0));
      const Fn<void()> wait = [this] { world_.step(kSecondsToSeeMoves); };
      for (const std::string& flaw : flawsOfScene(isWatched ? wait : nullptr)) report(flaw);
    }
    if (isThere && kind_ != TourKind::Looks) tapAll(log);
    endRun();
    if (view_) report("it is still held after its end");
    for (const std::string& error : log.errors()) report(error);
    return problems_;
  }

 private:
  void report(const std::string& problem) {
    if (std::find(problems_.begin(), problems_.end(), problem) == problems_.end())
      problems_.push_back(problem);
  }

  bool open() {
    const Args data = sampleData(name_);
    isGiven_ = !data.empty();
    Handle<View> view = openScreen(name_, data);
    view_ = view.get();
    node_ = view.node();
    if (!view) report("it doesn't open");
    world_.step(0.5);
    return bool(view);
  }

  // Taps each place that takes taps. If a tap has closed the screen, it is opened again.
  void tapAll(const LogRecorder& log) {
    struct Place {
      Point at;
      std::string name;
      bool saysGo;
    };
    std::vector<Place> places;
    if (!isOpen()) return;
    for (const Node* node : touchables(*node_.get()))
      places.push_back({middleOf(*node), node->name(), saysGo(*node)});
    if (places.size() > kMostTaps) places.resize(kMostTaps);
    std::optional<TapWatch> watch;
    if (run_.language == "en" && run_.height == kHeightToWatch) {
      watch.emplace(name_, run_.edition, log);
      auto* panel = dynamic_cast<basePanel*>(view_.get());
      if (panel && panel->isAddToPanelManager)  // not for a part of a screen
        watch->tellSample(*panel, isGiven_);
      watch->listen();
    }
    const auto isThere = [&](const Place& place) {
      return isOpen() && std::ranges::any_of(touchables(*node_.get()), [&](const Node* node) {
               return middleOf(*node) == place.at && saysGo(*node) == place.saysGo;
             });
    };
    const auto tap = [&](const Place& place, bool saysGo) {
      if (watch) watch->beforeTap(place.name, saysGo);
      tapAt(world_, place.at);
      world_.step(0.1);
      if (watch) watch->afterTap([this] { world_.step(kSecondsToRest, 0.1); });
      closeOthers(view_.get());
    };
    std::vector<Place> gone;  // removed by an earlier tap, or with the screen
    for (const Place& place : places) {
      if (!isOpen() && !open()) return;
      const bool isStillThere = isThere(place);
      if (!isStillThere) gone.push_back(place);
      tap(place, place.saysGo && isStillThere);
    }
    if (!watch) return;
    for (const Place& place : gone) {
      if (!isThere(place)) {
        closeOthers(nullptr);
        if (!open()) return;
      }
      tap(place, place.saysGo && isThere(place));
    }
  }

  bool isOpen() const { return node_ && node_->isOnStage(); }

  std::string name_;
  ClientRun run_;
  TourKind kind_;
  Seclusion world_;
  Weak<View> view_;
  Weak<Node> node_;
  bool isGiven_ = false;  // whether the sample passes any data
  std::vector<std::string> problems_;
};

// A problem with the clients that have it.
struct Problem {
  std::string text;
  std::vector<std::string> clients;
};

std::vector<Problem> visitAll(const std::string& name, TourKind kind,
                              const std::vector<std::string>& languages, std::size_t& visits) {
  std::vector<Problem> problems;
  const auto visit = [&](const ClientRun& run, TourKind kind) {
    ++visits;
    const std::string client =
        run.edition + " " + run.language + " " + std::to_string(int(run.height));
    for (const std::string& text : Visit(name, run, kind).go()) {
      auto known = std::ranges::find(problems, text, &Problem::text);
      if (known == problems.end()) known = problems.insert(known, {text});
      known->clients.push_back(client);
    }
  };
  for (const std::string edition : {"kest", "zym"}) {
    if (kind == TourKind::Doors) {
      visit({edition, "en", kHeightToWatch}, kind);
      continue;
    }
    for (const std::string& language : languages) {
      // What taps break hardly depends on the height, so each language is tapped at a single one.
      const bool isEnglish = language == "en", isFirst = edition == "kest";
      visit({edition, language, 1136}, isEnglish ? kind : TourKind::Looks);
      visit({edition, language, isEnglish && !isFirst ? kHeightBetween : 960},
            isEnglish ? TourKind::Looks : kind);
      visit({edition, language, isEnglish == isFirst ? kLowestScreen : kHighestScreen},
            TourKind::Looks);
    }
  }
  return problems;
}

// Whether only the lowest and the highest devices have the fault. Such faults are compared with a
// list of known ones.
bool isOfFewDevices(const std::vector<std::string>& clients) {
  return std::ranges::all_of(clients, [](const std::string& client) {
    return client.ends_with(std::to_string(int(kLowestScreen))) ||
           client.ends_with(std::to_string(int(kHighestScreen)));
  });
}

int visitScreen(const std::string& name, TourKind kind, const std::vector<std::string>& languages) {
  std::size_t visits = 0;
  int exitCode = 0;
  for (const Problem& problem : visitAll(name, kind, languages, visits)) {
    std::string clients;
    for (const std::string& client : problem.clients)
      clients += (clients.empty() ? "" : ", ") + client;
    if (problem.clients.size() == visits) clients = "everywhere";
    const std::string told = "(" + clients + "): " + problem.text;
    if (isOfFewDevices(problem.clients)) {
      const std::string check = problem.text.substr(0, problem.text.find(':'));
      tellTour({"heights", name + " " + check, told});
      continue;
    }
    std::fprintf(stderr, "%s %s\n", name.c_str(), told.c_str());
    exitCode = kHasProblems;
  }
  return exitCode;
}

int visitHome(const std::string& edition) {
  const std::vector<std::string> errors = tapHome(edition);
  for (const std::string& error : std::set(errors.begin(), errors.end()))
    std::fprintf(stderr, "the main screen (%s): %s\n", edition.c_str(), error.c_str());
  return errors.empty() ? 0 : kHasProblems;
}

void failScreen(const std::string& name, bool withTaps) {
  for (const char* edition : {"kest", "zym"})
    for (const PoorScreen& poor : poorAfterFailures(name, {edition, "en"}, withTaps))
      tellTour({"recovery", name + " " + poor.fault, poor.detail + " (" + edition + ")"});
}

// The editions in which a screen differs. Most look and act the same in both.
std::vector<std::string> editionsOf(const std::string& name) {
  const std::string className = name.substr(0, name.find('/'));
  std::vector<std::string> editions{"kest"};
  if (hasLayout("zym_" + className)) editions.push_back("zym");
  return editions;
}

int closeScreen(const std::string& name) {
  int exitCode = 0;
  for (const std::string& edition : editionsOf(name))
    for (const std::string& error : closeEarly(name, {edition, "en", kHeightToWatch})) {
      std::fprintf(stderr, "%s, closed early (%s): %s\n", name.c_str(), edition.c_str(),
                   error.c_str());
      exitCode = kHasProblems;
    }
  return exitCode;
}

// Whether another of the samples shows the same layout.
bool isFurtherPhase(const std::string& name, const std::vector<std::string>& samples) {
  const std::size_t slash = name.find('/');
  return slash != name.npos && std::ranges::count(samples, name.substr(0, slash));
}

void mirrorScreen(const std::string& name) {
  for (const std::string& edition : editionsOf(name))
    for (const LostMirror& lost : lostMirrors(name, edition))
      tellTour({"mirror", name.substr(0, name.find('/')) + " " + lost.node,
                lost.detail + " (" + edition + ")"});
}

// Starting a process takes longer than comparing a screen, so each process compares several.
void compareMirrors(std::vector<std::string> screens, Processes& visits) {
  constexpr std::size_t kAtOnce = 16;
  std::erase_if(screens,
                [all = screens](const std::string& name) { return isFurtherPhase(name, all); });
  for (std::size_t first = 0; first < screens.size(); first += kAtOnce) {
    const std::size_t end = std::min(first + kAtOnce, screens.size());
    visits.start("mirrors from " + screens[first] + " to " + screens[end - 1], kSecondsForScreen,
                 [&]() -> int {
                   for (std::size_t i = first; i < end; ++i) mirrorScreen(screens[i]);
                   endWithoutLeakCheck(0);
                 });
  }
}

// Reads the texts, tables and layouts that all visits need. Their processes begin with them. Ends
// with the first edition, whose classes tell which screens need a door.
void readAhead() {
  Seclusion world;
  for (const char* edition : {"zym", "kest"})
    for (const char* language : {"ar", "fa", "en"}) {
      beginRun({edition, language, kHeightToWatch});
      endRun();
    }
}

// Base classes, which have no layout of their own but show those of other panels.
bool isBase(std::string_view name) {
  return name == "basePanel" || name == "basePanelEx" || name == "touchBaseView";
}

// Prints the output except for the log, whose errors are reported with the screen's name.
void readOutput(std::FILE* file, TourFindings& findings) {
  char* line = nullptr;
  std::size_t room = 0;
  while (getline(&line, &room, file) > 0) {
    const std::string_view text = line;
    if (findings.take(text)) continue;
    if (!text.starts_with("error: ") && !text.starts_with("warning: ")) std::fputs(line, stdout);
  }
  std::free(line);
}

// Prints the chosen panels without a sample, which the tour can't visit.
void printWithoutSample(std::string_view choice) {
  for (const std::string& name : ViewClass::names()) {
    const bool isChosen = choice.empty() || ViewClass::find(name)->isIn(choice);
    if (isChosen && !ViewSample::find(name) && isPanelClass(name) && !isBase(name))
      std::printf("%s has no sample\n", name.c_str());
  }
}

}  // namespace

int tourScreens(std::string_view choice, TourKind kind, std::string_view languages) {
  const std::vector<std::string> spoken =
      VornDStringSplit(languages.empty() ? "en,ar" : languages, ",");
  int passed = 0, failed = 0;
  const auto count = [&](const std::vector<std::string>& wrong) {
    for (const std::string& problem : wrong) std::printf("%s\n", problem.c_str());
    ++(wrong.empty() ? passed : failed);
  };
  TourFindings findings;
  Processes visits([&](const Processes::Ended& ended) {
    ended.exitCode == 0 ? ++passed : ++failed;
    readOutput(ended.output, findings);
    if (ended.hangs) {
      std::printf("%s hangs\n", ended.name.c_str());
    } else if (ended.exitCode != 0 && ended.exitCode != kHasProblems) {
      std::printf("%s did what stands above\n", ended.name.c_str());
    }
  });
  const std::vector<std::string> screens = screensOf(choice);
  readAhead();
  for (const std::string& name : screens) {
    const bool isAll = kind == TourKind::Taps;
    if (isAll || kind == TourKind::Looks || kind == TourKind::Doors)
      visits.start(name, kSecondsForScreen, [&]() -> int {
        const int exitCode = visitScreen(name, kind, spoken);
        if (kind == TourKind::Doors) endWithoutLeakCheck(exitCode);
        return exitCode;
      });
    if (kind == TourKind::Looks || kind == TourKind::Doors) continue;
    if (kind == TourKind::Mirror) continue;
    visits.start(name, kSecondsForScreen, [&]() -> int {
      int exitCode = 0;
      if (isAll || kind == TourKind::Recovery) failScreen(name, !choice.empty());
      if (isAll || kind == TourKind::Closing) exitCode = closeScreen(name);
      endWithoutLeakCheck(exitCode);
    });
  }
  if (kind == TourKind::Taps || kind == TourKind::Mirror) compareMirrors(screens, visits);
  if (choice.empty() && (kind == TourKind::Taps || kind == TourKind::Doors))
    for (const char* edition : {"kest", "zym"})
      visits.start("the main screen", kSecondsForScreen * 5, [&] { return visitHome(edition); });
  visits.finish();
  count(findings.judge(screens, kind));
  if (choice.empty()) count(wrongAbsences());
  printWithoutSample(choice);
  std::printf("%d passed, %d failed\n", passed, failed);
  return failed || !passed ? 1 : 0;
}
