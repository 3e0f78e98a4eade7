#include "tour/diary.h"

#include <algorithm>
#include <cstdlib>
#include <set>

#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/touchBaseView.h"
#include "app/start/screenOpener.h"
#include "app/start/seclusion.h"
#include "engine/scene/stage.h"
#include "engine/system/clock.h"
#include "engine/system/digest.h"
#include "engine/system/files.h"
#include "tour/diaryPage.h"
#include "tour/finger.h"
#include "tour/processes.h"
#include "tour/screenChoice.h"

namespace {

constexpr double kSecondsToRest = 0.5, kLongFrame = 0.1;  // for the pause after each action
constexpr std::size_t kMostTaps = 200;                    // per screen or pop-up
constexpr unsigned kSecondsForPage = 600;  // CPU time; a slower page counts as hanging
constexpr unsigned kSeed = 1;

struct Place {
  Point at;
  std::string name;
  bool operator==(const Place&) const = default;
};

std::string nameOf(const Node* node) {
  while (node->name().empty() && node->parent()) node = node->parent();
  return node->name();
}

// The places that can be tapped. Nodes at the same point count as one place, with the name of the
// topmost.
std::vector<Place> placesOf(Node* node) {
  std::vector<Place> places;
  if (!node) return places;
  for (const Node* found : touchables(*node)) {
    const Point at = middleOf(*found);
    const auto known = std::ranges::find(places, at, &Place::at);
    if (known == places.end()) {
      places.push_back({at, nameOf(found)});
    } else {
      known->name = nameOf(found);
    }
  }
  if (places.size() > kMostTaps) places.resize(kMostTaps);
  return places;
}

bool holds(const std::vector<Place>& places, const Place& place) {
  return std::ranges::find(places, place) != places.end();
}

// A sample, opened in a newly started client.
class Opened {
 public:
  Opened(const std::string& sample, const ClientRun& run, DiaryPage& page)
      : sample_(sample), page_(page) {
    Random::seed(kSeed);
    std::srand(kSeed);
    beginRun(run);
    open("opened");
  }
  ~Opened() { endRun(); }

  std::vector<Place> places() { return isOpen() ? placesOf(node_.get()) : std::vector<Place>(); }

  // Returns the places that the tap has brought up, unless they belong to a screen with a page of
  // its own. If the screen's texts have changed, the earlier places may do something else now, so
  // one of each name is returned as well.
  std::vector<Place> tap(const Place& place, const std::string& deed) {
    const std::vector<Place> before = placesOf(Stage::get().scene());
    tapAt(world_, place.at);
    const bool hasChanged = rest(deed);
    if (isElsewhere()) return {};
    std::set<std::string> names{place.name};
    std::vector<Place> further;
    for (const Place& now : placesOf(Stage::get().scene()))
      if (!holds(before, now) || (hasChanged && names.insert(now.name).second))
        further.push_back(now);
    return further;
  }

  void comeBack() {
    closeOthers(view_.get());
    if (isOpen()) {
      rest("back");
    } else {
      open("opened again");
    }
  }

 private:
  void open(const std::string& deed) {
    const Args data = sampleData(sample_);
    page_.beginHere();
    Handle<View> view = openScreen(sample_, data);
    view_ = view.get();
    node_ = view.node();
    rest(deed);
  }
  bool rest(const std::string& deed) {
    world_.step(kSecondsToRest, kLongFrame);
    return page_.write(deed, isOpen() ? node_.get() : nullptr);
  }
  bool isOpen() const { return node_ && node_->isOnStage(); }
  // Whether another screen with a page of its own is open. Pop-ups don't count, since what they do
  // often depends on what opened them.
  bool isElsewhere() const {
    basePanel* top = VornDCurrentTopPanelFromManager();
    return top && top != view_.get() && !dynamic_cast<touchBaseView*>(top) &&
           ViewSample::find(top->className());
  }

  std::string sample_;
  DiaryPage& page_;
  Seclusion world_;
  Weak<View> view_;
  Weak<Node> node_;
};

// The places that a tap has brought up, which are tapped in turn.
struct Found {
  Place from;
  std::vector<Place> places;
};

// Rows of a list bring up places of the same kind. Only one of them is followed.
std::string kindOf(const Found& found) {
  std::string kind = found.from.name;
  for (const Place& place : found.places) kind += "/" + place.name;
  return kind;
}

void writePage(const std::string& sample, const ClientRun& run, const std::string& file) {
  DiaryPage page(file);
  std::vector<Found> all;
  {
    std::set<std::string> kinds;
    Opened screen(sample, run, page);
    for (const Place& place : screen.places()) {
      const Found found{place, screen.tap(place, "tap " + place.name)};
      if (!found.places.empty() && kinds.insert(kindOf(found)).second) all.push_back(found);
      screen.comeBack();
    }
  }
  for (const Found& found : all) {
    Opened screen(sample, run, page);
    std::vector<Place> now;
    for (const Place& place : found.places) {
      if (!holds(now, place)) {
        screen.comeBack();
        now = screen.tap(found.from, "tap " + found.from.name);
      }
      if (!holds(now, place)) continue;
      const std::string deed = "tap " + found.from.name + ", " + place.name;
      for (const Place& answer : screen.tap(place, deed))
        if (answer.name == "Button_yes") screen.tap(answer, deed + ", " + answer.name);
      now.clear();
    }
  }
}

std::string fileOf(std::string sample, const std::string& edition) {
  std::ranges::replace(sample, '/', '-');
  return edition + "/" + sample + ".txt";
}

}  // namespace

int writeDiary(const std::string& folder, std::string_view choice, const ClientRun& run) {
  if (!files::list(folder).empty()) {
    std::fprintf(stderr, "%s isn't empty\n", folder.c_str());
    return 2;
  }
  setTimeZone("UTC");
  int written = 0, failed = 0;
  Processes pages([&](const Processes::Ended& ended) {
    ++(ended.exitCode == 0 ? written : failed);
    if (ended.exitCode != 0)
      std::printf("%s %s\n", ended.name.c_str(), ended.hangs ? "hangs" : "breaks off");
  });
  for (const std::string edition : {"kest", "zym"}) {
    if (!run.edition.empty() && run.edition != edition) continue;
    if (!files::makeFolders(folder + "/" + edition)) {
      std::fprintf(stderr, "nothing can be written into %s\n", folder.c_str());
      return 2;
    }
    for (const std::string& sample : screensOf(choice)) {
      const std::string file = fileOf(sample, edition);
      pages.start(file, kSecondsForPage, [&]() -> int {
        ClientRun own = run;
        own.edition = edition;
        if (own.language.empty()) own.language = "en";
        writePage(sample, own, folder + "/" + file);
        endWithoutLeakCheck(0);
      });
    }
  }
  pages.finish();
  std::printf("%d pages written, %d broke off\n", written, failed);
  return failed || !written ? 1 : 0;
}
