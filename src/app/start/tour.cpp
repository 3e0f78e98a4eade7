/*
 * Visits each chosen screen through `Processes`, with a time limit, and counts which visits pass.
 * `visitScreen` runs a fresh `Visit` for each edition, language and height, merges equal problems
 * and prints them to stderr. Its result becomes the exit code, by which `tourScreens` tells a
 * visit with problems from one that hangs or ends in another way. A `Visit` opens the screen, lets
 * it settle, looks for flaws, taps it if asked to, and ends the run before it checks for leaks.
 */
#include "app/start/tour.h"

#include <algorithm>
#include <cstdio>
#include <string>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/start/absences.h"
#include "app/start/clientRun.h"
#include "app/start/looks.h"
#include "app/start/processes.h"
#include "app/start/screenOpener.h"
#include "app/start/seclusion.h"
#include "engine/base/log.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"

namespace {

constexpr double kFrame = 1.0 / 60;
constexpr double kSecondsToRest = 1;         // until what fades or flies in has come
constexpr int kMostTaps = 200;               // a screen
constexpr unsigned kSecondsForScreen = 120;  // then it hangs
constexpr int kHasProblems = 3;              // exit code of a visit that told them
constexpr double kHeights[] = {1136, 960};

Point middleOf(const Node& node) {
  return node.toWorld(Point{node.width() / 2, node.height() / 2});
}

// Lists the middles of touchable nodes, parents before their children. A node whose middle is off
// the display is left out, but its children are still searched.
void collectTappable(const Node& node, std::vector<Point>& places) {
  if (!node.isVisible()) return;
  if (node.isTouchEnabled()) {
    Point at = middleOf(node);
    const Display& display = Stage::get().display();
    if (Rect{0, 0, display.width, display.height}.contains(at)) places.push_back(at);
  }
  for (const Ref<Node>& c : node.children()) collectTappable(*c, places);
}

// One sample in one edition and language, on a screen of one height.
class Visit {
 public:
  Visit(std::string name, ClientRun run, TourKind kind)
      : name_(std::move(name)), run_(std::move(run)), kind_(kind) {}

  // What went wrong.
  std::vector<std::string> go() {
    // Recording starts before the run does, so errors told while it begins, opens, is tapped or
    // ends are all reported.
    LogRecorder log;
    beginRun(run_);
    const bool isThere = open();
    if (isThere) {
      world_.step(kSecondsToRest);
      for (const std::string& flaw : flawsOfScene()) report(flaw);
    }
    if (isThere && kind_ == TourKind::Taps) tapAll();
    endRun();
    // `view_` is weak, so if it is still set after `endRun`, something keeps the view alive.
    if (view_) report("it is still held after its end");
    for (const std::string& error : log.errors()) report(error);
    return problems_;
  }

 private:
  void report(const std::string& problem) {
    // Each text is kept once per visit; `visitScreen` relies on this when it compares the number
    // of clients with that of visits.
    if (std::find(problems_.begin(), problems_.end(), problem) == problems_.end())
      problems_.push_back(problem);
  }

  bool open() {
    Handle<View> view = openScreen(name_);
    // Only weak references are kept, as a strong one would hold the view itself and spoil the
    // check for leaks in `go`.
    view_ = view.get();
    node_ = view.node();
    if (!view) report("it doesn't open");
    world_.step(0.5);
    return bool(view);
  }

  // Each place where something can be tapped, on a screen that is opened anew when a tap closed it.
  void tapAll() {
    std::vector<Point> places;
    // The places are collected once, from the first opening, and are used again as they are when
    // the screen has to be reopened.
    if (node_) collectTappable(*node_.get(), places);
    if (places.size() > kMostTaps) places.resize(kMostTaps);
    for (Point at : places) {
      // If the screen doesn't open again, `open` has reported it and the remaining places are
      // given up.
      if (!isOpen() && !open()) return;
      TouchDispatcher::get().began(0, at);
      // One frame passes between touch and release, so the game runs with the finger down.
      world_.step(kFrame);
      TouchDispatcher::get().ended(0, at);
      world_.step(0.1);
      // Removes what the tap opened, or it would cover the screen and catch the next tap.
      closeOthers();
    }
  }

  bool isOpen() const { return node_ && node_->isOnStage(); }

  void closeOthers() {
    // Without a view on the stage, or with one that isn't a managed panel, there is nothing to
    // keep, so all panels go.
    auto* panel = isOpen() ? dynamic_cast<basePanel*>(view_.get()) : nullptr;
    if (panel && VornDSearchPanelFromManager(panel)) {
      VornDRemoveAllAfterPanelFromManager(panel, true);
    } else {
      VornDRemoveAllPanelFromManager();
    }
  }

  std::string name_;
  ClientRun run_;
  TourKind kind_;
  Seclusion world_;
  Weak<View> view_;
  Weak<Node> node_;
  std::vector<std::string> problems_;
};

// A problem with the clients that have it.
struct Problem {
  std::string text;
  std::vector<std::string> clients;
};

std::vector<Problem> visitAll(const std::string& name, TourKind kind, std::size_t& visits) {
  std::vector<Problem> problems;
  for (const char* edition : {"kest", "zym"})
    for (const char* language : {"en", "ar"})
      for (const double height : kHeights) {
        // Two editions, two languages and two heights make 8 visits for a sample.
        ++visits;
        const ClientRun run{.edition = edition, .language = language, .height = height};
        const std::string client =
            run.edition + " " + run.language + " " + std::to_string(int(height));
        for (const std::string& text : Visit(name, run, kind).go()) {
          auto known = std::ranges::find(problems, text, &Problem::text);
          // `insert` returns the place of the new problem, so `known` is valid even if the vector
          // has moved its elements.
          if (known == problems.end()) known = problems.insert(known, {text});
          known->clients.push_back(client);
        }
      }
  return problems;
}

int visitScreen(const std::string& name, TourKind kind) {
  std::size_t visits = 0;
  const std::vector<Problem> problems = visitAll(name, kind, visits);
  for (const Problem& problem : problems) {
    std::string clients;
    for (const std::string& client : problem.clients)
      clients += (clients.empty() ? "" : ", ") + client;
    // A problem with 8 clients after 8 visits is told as "everywhere" instead of with a list.
    if (problem.clients.size() == visits) clients = "everywhere";
    std::fprintf(stderr, "%s (%s): %s\n", name.c_str(), clients.c_str(), problem.text.c_str());
  }
  return problems.empty() ? 0 : kHasProblems;
}

// Others' layouts are shown in these; they have none of their own.
bool isBase(std::string_view name) {
  return name == "basePanel" || name == "basePanelEx" || name == "touchBaseView";
}

// All but the log, whose errors are told with the screen's name.
void printProblems(std::FILE* file) {
  char line[4096];
  while (std::fgets(line, sizeof line, file)) {
    std::string_view text = line;
    if (!text.starts_with("error: ") && !text.starts_with("warning: ")) std::fputs(line, stdout);
  }
}

// The panels of the choice that nobody can look at.
void printWithoutSample(std::string_view choice) {
  for (const std::string& name : ViewClass::names()) {
    const bool isChosen = choice.empty() || ViewClass::find(name)->isIn(choice);
    if (isChosen && !ViewSample::find(name) && isPanelClass(name) && !isBase(name))
      std::printf("%s has no sample\n", name.c_str());
  }
}

}  // namespace

int tourScreens(std::string_view choice, TourKind kind) {
  int passed = 0, failed = 0;
  Processes visits([&](const Processes::Ended& ended) {
    ended.exitCode == 0 ? ++passed : ++failed;
    if (ended.exitCode == 0) return;
    printProblems(ended.output);
    if (ended.hangs) {
      std::printf("%s hangs\n", ended.name.c_str());
    } else if (ended.exitCode != kHasProblems) {
      std::printf("%s did what stands above\n", ended.name.c_str());
    }
  });
  for (const std::string& name : screensOf(choice))
    visits.start(name, kSecondsForScreen, [&] { return visitScreen(name, kind); });
  // The counts are complete only after this, as the visits' ends are what raises them.
  visits.finish();
  if (choice.empty()) {
    const std::vector<std::string> wrong = wrongAbsences();
    for (const std::string& problem : wrong) std::printf("%s\n", problem.c_str());
    // The check of absences counts as one more pass or failure, whatever the number of its
    // problems, and is made only for the whole tour.
    ++(wrong.empty() ? passed : failed);
  }
  printWithoutSample(choice);
  std::printf("%d passed, %d failed\n", passed, failed);
  // A choice that matches no screen passes nothing and so fails, too.
  return failed || !passed ? 1 : 0;
}
