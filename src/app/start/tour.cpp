#include "app/start/tour.h"

#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <string>
#include <thread>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/start/absences.h"
#include "app/start/clientRun.h"
#include "app/start/screenOpener.h"
#include "app/start/seclusion.h"
#include "engine/base/log.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"

namespace {

constexpr double kFrame = 1.0 / 60;
constexpr int kMostTaps = 200;               // a screen
constexpr unsigned kSecondsForScreen = 120;  // then it hangs
constexpr int kHasProblems = 3;              // exit code of a visit that told them

Point middleOf(const Node& node) {
  return node.toWorld(Point{node.width() / 2, node.height() / 2});
}

void collectTappable(const Node& node, std::vector<Point>& places) {
  if (!node.isVisible()) return;
  if (node.isTouchEnabled()) {
    Point at = middleOf(node);
    const Display& display = Stage::get().display();
    if (Rect{0, 0, display.width, display.height}.contains(at)) places.push_back(at);
  }
  for (const Ref<Node>& c : node.children()) collectTappable(*c, places);
}

// One screen in one edition and language.
class Visit {
 public:
  Visit(std::string name, ClientRun run) : name_(std::move(name)), run_(std::move(run)) {}

  // What went wrong.
  std::vector<std::string> go() {
    LogRecorder log;
    beginRun(run_);
    if (open()) tapAll();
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
    Handle<View> view = openScreen(name_);
    view_ = view.get();
    node_ = view.node();
    if (!view) report("it doesn't open");
    world_.step(0.5);
    return bool(view);
  }

  // Each place where something can be tapped, on a screen that is opened anew when a tap closed it.
  void tapAll() {
    std::vector<Point> places;
    if (node_) collectTappable(*node_.get(), places);
    if (places.size() > kMostTaps) places.resize(kMostTaps);
    for (Point at : places) {
      if (!isOpen() && !open()) return;
      TouchDispatcher::get().began(0, at);
      world_.step(kFrame);
      TouchDispatcher::get().ended(0, at);
      world_.step(0.1);
      closeOthers();
    }
  }

  bool isOpen() const { return node_ && node_->isOnStage(); }

  void closeOthers() {
    auto* panel = isOpen() ? dynamic_cast<basePanel*>(view_.get()) : nullptr;
    if (panel && VornDSearchPanelFromManager(panel)) {
      VornDRemoveAllAfterPanelFromManager(panel, true);
    } else {
      VornDRemoveAllPanelFromManager();
    }
  }

  std::string name_;
  ClientRun run_;
  Seclusion world_;
  Weak<View> view_;
  Weak<Node> node_;
  std::vector<std::string> problems_;
};

// All editions and directions of one screen, in a process of its own.
int visitScreen(const std::string& name) {
  bool isFine = true;
  for (const char* edition : {"kest", "zym"}) {
    for (const char* language : {"en", "ar"}) {
      for (const std::string& problem :
           Visit(name, {.edition = edition, .language = language}).go()) {
        std::fprintf(stderr, "%s (%s, %s): %s\n", name.c_str(), edition, language, problem.c_str());
        isFine = false;
      }
    }
  }
  return isFine ? 0 : kHasProblems;
}

// Others' layouts are shown in these; they have none of their own.
bool isBase(std::string_view name) {
  return name == "basePanel" || name == "basePanelEx" || name == "touchBaseView";
}

struct Part {
  std::string name;
  std::FILE* output;
};

// Starts the visit; its output goes to a file of its own.
pid_t startVisit(const std::string& name, std::FILE* output) {
  std::fflush(nullptr);
  pid_t process = fork();
  if (process != 0) return process;
  dup2(fileno(output), STDERR_FILENO);
  std::freopen("/dev/null", "w", stdout);
  alarm(kSecondsForScreen);
  std::exit(visitScreen(name));
}

// All but the log, whose errors are told with the screen's name.
void printProblems(std::FILE* file) {
  std::rewind(file);
  char line[4096];
  while (std::fgets(line, sizeof line, file)) {
    std::string_view text = line;
    if (!text.starts_with("error: ") && !text.starts_with("warning: ")) std::fputs(line, stdout);
  }
}

}  // namespace

int tourScreens() {
  std::vector<std::string> screens, without;
  for (const std::string& name : ViewClass::names()) {
    if (ViewSample::find(name)) {
      screens.push_back(name);
    } else if (isPanelClass(name) && !isBase(name)) {
      without.push_back(name);
    }
  }

  unsigned most = std::max(1u, std::thread::hardware_concurrency());
  std::map<pid_t, Part> running;
  int passed = 0, failed = 0;
  auto finishOne = [&] {
    int status = 0;
    pid_t process = wait(&status);
    Part part = running.at(process);
    running.erase(process);
    if (WIFEXITED(status) && WEXITSTATUS(status) == 0) {
      ++passed;
    } else {
      ++failed;
      printProblems(part.output);
      bool hangs = WIFSIGNALED(status) && WTERMSIG(status) == SIGALRM;
      if (hangs) std::printf("%s hangs\n", part.name.c_str());
      if (!hangs && !(WIFEXITED(status) && WEXITSTATUS(status) == kHasProblems))
        std::printf("%s did what stands above\n", part.name.c_str());
    }
    std::fclose(part.output);
  };
  for (const std::string& name : screens) {
    if (running.size() == most) finishOne();
    std::FILE* output = std::tmpfile();
    running[startVisit(name, output)] = {name, output};
  }
  while (!running.empty()) finishOne();

  const std::vector<std::string> wrong = wrongAbsences();
  for (const std::string& problem : wrong) std::printf("%s\n", problem.c_str());
  ++(wrong.empty() ? passed : failed);
  for (const std::string& name : without) std::printf("%s has no sample\n", name.c_str());
  std::printf("%d passed, %d failed\n", passed, failed);
  return failed ? 1 : 0;
}
