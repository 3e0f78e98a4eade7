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
#include "tour/recovery.h"
#include "tour/screenChoice.h"
#include "tour/tourFindings.h"
#include "tour/visits.h"

namespace {

constexpr double kSecondsToRest = 1;  // so that everything has faded or flown in
constexpr double kSecondsToSeeMoves = 0.2;
constexpr std::size_t kMostTaps = 200;       // per screen
constexpr unsigned kSecondsForScreen = 120;  // CPU time; a slower screen counts as hanging
constexpr unsigned kSecondsForHome = 600;
constexpr double kHeightToWatch = 1136;
constexpr double kHeightBetween = 1050;  // the height of larger tablets

// One sample in one edition and language, on a screen of one height.
class Visit {
 public:
  Visit(std::string name, ClientRun run, TourKind kind)
      : name_(std::move(name)), run_(std::move(run)), kind_(kind) {}

  // Visits the screen, and returns what went wrong.
  std::vector<std::string> go() {
    LogRecorder log;
    beginRun(run_);
    const bool isThere = open();
    if (isThere) {
      // Moving screens are only watched at one height, because the parts that stand still are
      // nearly the same at all heights.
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
      if (panel && panel->isAddToPanelManager)  // parts of a screen aren't reported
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
    // Places that weren't there when their turn came, because an earlier tap had changed or closed
    // the screen. They are tapped once more at the end.
    std::vector<Place> gone;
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

// A problem, and the clients in which it was found.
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
      // What taps break hardly depends on the height, so each language is tapped at only one
      // height.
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

bool visitScreen(const std::string& name, TourKind kind,
                 const std::vector<std::string>& languages) {
  std::size_t visits = 0;
  bool isFine = true;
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
    isFine = false;
  }
  return isFine;
}

bool visitHome(const std::string& edition) {
  const std::vector<std::string> errors = tapHome(edition);
  for (const std::string& error : std::set(errors.begin(), errors.end()))
    std::fprintf(stderr, "the main screen (%s): %s\n", edition.c_str(), error.c_str());
  return errors.empty();
}

void failScreen(const std::string& name, bool withTaps) {
  for (const char* edition : {"kest", "zym"})
    for (const PoorScreen& poor : poorAfterFailures(name, {edition, "en"}, withTaps))
      tellTour({"recovery", name + " " + poor.fault, poor.detail + " (" + edition + ")"});
}

// Returns the editions in which to check a screen. The second edition is left out if it has no
// layout of its own for the screen.
std::vector<std::string> editionsOf(const std::string& name) {
  const std::string className = name.substr(0, name.find('/'));
  std::vector<std::string> editions{"kest"};
  if (hasLayout("zym_" + className)) editions.push_back("zym");
  return editions;
}

bool closeScreen(const std::string& name) {
  bool isFine = true;
  for (const std::string& edition : editionsOf(name))
    for (const std::string& error : closeEarly(name, {edition, "en", kHeightToWatch})) {
      std::fprintf(stderr, "%s, closed early (%s): %s\n", name.c_str(), edition.c_str(),
                   error.c_str());
      isFine = false;
    }
  return isFine;
}

// Leaves out a screen's further samples ("name/phase") if it also has a main one, since they show
// the same layout.
std::vector<std::string> withoutFurtherPhases(const std::vector<std::string>& samples) {
  std::vector<std::string> first;
  for (const std::string& name : samples) {
    const std::size_t slash = name.find('/');
    if (slash == name.npos || !std::ranges::count(samples, name.substr(0, slash)))
      first.push_back(name);
  }
  return first;
}

bool mirrorScreen(const std::string& name) {
  for (const std::string& edition : editionsOf(name))
    for (const LostMirror& lost : lostMirrors(name, edition))
      tellTour({"mirror", name.substr(0, name.find('/')) + " " + lost.node,
                lost.detail + " (" + edition + ")"});
  return true;
}

// Reads the texts, tables and layouts that all visits need, so that the visits' processes begin
// with them. Reads those of the first edition last, because `DoorBook` later asks its classes which
// screens a tap has to open.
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
  const std::vector<std::string> screens = screensOf(choice);
  const bool isAll = kind == TourKind::Taps;
  TourFindings findings;
  Visits visits(findings);
  readAhead();
  if (choice.empty() && (isAll || kind == TourKind::Doors))
    for (const char* edition : {"kest", "zym"})
      visits.start({"the main screen"}, kSecondsForHome, true,
                   [&](const std::string&) { return visitHome(edition); });
  if (isAll || kind == TourKind::Looks || kind == TourKind::Doors)
    visits.start(screens, kSecondsForScreen, kind != TourKind::Doors,
                 [&](const std::string& name) { return visitScreen(name, kind, spoken); });
  if (isAll || kind == TourKind::Recovery || kind == TourKind::Closing)
    visits.start(screens, kSecondsForScreen, false, [&](const std::string& name) {
      if (kind != TourKind::Closing) failScreen(name, !choice.empty());
      return kind == TourKind::Recovery || closeScreen(name);
    });
  if (isAll || kind == TourKind::Mirror)
    visits.start(withoutFurtherPhases(screens), kSecondsForScreen, false, mirrorScreen);
  visits.finish();
  const auto count = [&](const std::vector<std::string>& wrong) {
    for (const std::string& problem : wrong) std::printf("%s\n", problem.c_str());
    ++(wrong.empty() ? visits.passed : visits.failed);
  };
  count(findings.judge(screens, kind));
  if (choice.empty()) count(wrongAbsences());
  printWithoutSample(choice);
  std::printf("%d passed, %d failed\n", visits.passed, visits.failed);
  return visits.failed || !visits.passed ? 1 : 0;
}
