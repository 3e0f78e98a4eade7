/*
 * Follows taps to the screens behind them and judges what those show. `TapWatch` collects panels
 * through a hook while a tap takes effect, and `afterTap` turns them, along with new lines of the
 * log, into lines of words for the tour. `DoorBook` takes such words back in, sorts them into
 * samples and doors, and holds each door against what the samples of its class have in common.
 * `faults` makes sense once the samples and doors have been added, since it compares the two.
 */
#include "app/start/doors.h"

#include "app/common/device/coreHooks.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/start/contents.h"
#include "app/state/world/realmMap.h"

namespace {

constexpr double kSecondsToRest = 1;
constexpr std::string_view kMissing = "there is no ";
constexpr int kMostLooks = 2;  // at a screen that many buttons of a visit open

// The labels follow the fixed words, and `DoorBook::add` finds them by position: after three words
// for a sample, after four for a door. A change to the number of words has to be made in both
// places.
void tell(std::vector<std::string> words, const Node& screen) {
  const std::set<std::string> labels = contentsOf(screen).labels;
  words.insert(words.end(), labels.begin(), labels.end());
  tellTour(words);
}

std::string classOf(const std::string& sample) { return sample.substr(0, sample.find('/')); }

}  // namespace

TapWatch::TapWatch(std::string sample, std::string edition, const LogRecorder& log)
    : sample_(std::move(sample)), edition_(std::move(edition)), log_(log) {}

void TapWatch::listen() {
  // The panel is merely noted here and looked at in `afterTap`, when the tap has had its effect.
  // The weak reference turns empty if the panel is gone by then.
  coreHooks().panelAsked = [this](basePanel& panel, std::string_view operation, const Args&) {
    if (operation == "show") shown_.push_back(&panel);
  };
  VornDAddMessage(ear_.get(), "MESSAGE_MAINSCEN_ONSHOW",
                  [this](const Table& message) { tellPlace(message["otherData"].table()); });
  VornDAddMessage(ear_.get(), "MESSAGE_WORLD_MAP_GOTO_TILEPOINT",
                  [this](const Table& jump) { tellPlace(jump); });
  linesRead_ = log_.lines().size();
}

// The callbacks hold `this`, so they must be taken back before the object goes.
TapWatch::~TapWatch() {
  VornDRemoveMessageByTarget(ear_.get());
  coreHooks().panelAsked = {};
}

void TapWatch::tellSample(const basePanel& screen) {
  tell({"sample", edition_, classOf(sample_)}, screen.node());
}

void TapWatch::afterTap(const std::string& tapped, Seclusion& world) {
  tapped_ = tapped;
  for (; linesRead_ < log_.lines().size(); ++linesRead_) {
    const std::string& text = log_.lines()[linesRead_].text;
    // What has a point in its name is a controller's operation.
    if (text.starts_with(kMissing) && text.find('.') == text.npos)
      tellLink(text.substr(kMissing.size()));
  }
  bool rests = false;
  // The list is emptied before the loop, because the step inside it may show more panels and add
  // them to `shown_` while this one is being walked. Those latecomers are dropped at the end.
  for (const Weak<basePanel>& panel : std::exchange(shown_, {})) {
    if (!panel || !panel->isOnStage() || panel->className() == classOf(sample_)) continue;
    if (seen_[panel->className()]++ >= kMostLooks) continue;
    // Time passes once per tap, before the first panel that is told. It may close panels, hence
    // the second look at whether this one is on the stage.
    if (!std::exchange(rests, true)) world.step(kSecondsToRest, 0.1);
    if (panel && panel->isOnStage()) tellDoor(*panel.get());
  }
  shown_.clear();
}

void TapWatch::tellDoor(basePanel& panel) {
  tell({"door", edition_, panel.className(), classOf(sample_)}, panel.node());
}

void TapWatch::tellPlace(const Table& jump) {
  if (!jump["isSelected"].isTrue()) return;
  const Value tile = jump["tilePoint"];
  if (!module<realmMap>().at(tile["x"].integer(), tile["y"].integer()))
    tellLink("a place where nothing stands");
}

void TapWatch::tellLink(const std::string& where) {
  tellTour({"links", classOf(sample_) + " to " + where, "by a tap on " + tapped_});
}

void DoorBook::add(const std::vector<std::string>& words) {
  const auto labelsFrom = [&](int index) { return Labels(words.begin() + index, words.end()); };
  if (words[0] == "sample") samples_[words[1] + " " + words[2]].push_back(labelsFrom(3));
  if (words[0] == "door") doors_.push_back({words[1], words[2], words[3], labelsFrom(4)});
}

// The sample's lists that are empty behind the door, or its texts when most of them are missing:
// one or the other may hang on what is shown.
std::string DoorBook::lackOf(const Labels& usual, const Labels& shown) {
  std::set<std::string> emptyLists;
  std::size_t texts = 0, missingTexts = 0;
  for (const std::string& label : usual) {
    const std::size_t end = label.rfind(kInList);
    if (end == label.npos) {
      ++texts;
      missingTexts += !shown.contains(label);
      continue;
    }
    // What reaches up to the last "[]" names the innermost list around the label.
    const std::string list = label.substr(0, end + kInList.size());
    // The set is sorted, so if any label begins with the list's name, the first one not before
    // that name does.
    const auto row = shown.lower_bound(list);
    if (row == shown.end() || !row->starts_with(list)) emptyLists.insert(list);
  }
  if (!emptyLists.empty()) return "nothing in " + *emptyLists.begin();
  // Up to half of the texts may be missing: of 5, 2 pass (4 <= 5) and 3 don't (6 > 5). Without any
  // texts there is no lack.
  if (2 * missingTexts <= texts) return {};
  return std::to_string(missingTexts) + " of " + std::to_string(texts) + " texts are missing";
}

Faults DoorBook::faults() const {
  Faults poor;
  for (const Door& door : doors_) {
    const auto samples = samples_.find(door.edition + " " + door.screen);
    // A box for questions and notices shows what it is given.
    const ViewClass* known = ViewClass::find(door.screen);
    if (samples == samples_.end() || (known && known->isIn("dialogs"))) continue;
    Labels usual = samples->second.front();
    // A double difference leaves what both have: from {a, b, c} and {b, c, d} the inner call gives
    // {a}, the outer one {b, c}. What just some phases show is thus not expected behind a door.
    for (const Labels& phase : samples->second) usual = missing(usual, missing(usual, phase));
    const std::string lack = lackOf(usual, door.labels);
    if (!lack.empty()) poor[door.screen + " from " + door.from] = lack;
  }
  std::set<std::string> shut;
  // The edition is cut off the key, so a door in one edition is enough for the screen in each.
  for (const auto& [key, labels] : samples_) shut.insert(key.substr(key.find(' ') + 1));
  for (const Door& door : doors_) shut.erase(door.screen);
  for (const std::string& screen : shut) poor[screen + " without a door"] = "no tap opens it";
  return poor;
}
