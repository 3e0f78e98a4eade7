#include "tour/doors.h"

#include <algorithm>

#include "app/common/device/coreHooks.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/state/world/realmMap.h"
#include "engine/scene/stage.h"

namespace {

constexpr std::string_view kMissing = "there is no ";
constexpr int kMostLooks = 3;  // how often a visit looks at the same screen, if many taps open it
constexpr const char *kGiven = "given", *kBare = "bare";

void tell(std::vector<std::string> words, const Node& screen) {
  const std::set<std::string> labels = contentsOf(screen).labels;
  words.insert(words.end(), labels.begin(), labels.end());
  tellTour(words);
}

std::string classOf(const std::string& sample) { return sample.substr(0, sample.find('/')); }

Contents contentsOfScene() {
  const Node* scene = Stage::get().scene();
  return scene ? contentsOf(*scene) : Contents();
}

bool holds(const std::vector<Weak<basePanel>>& panels, const basePanel& panel) {
  return std::ranges::any_of(panels,
                             [&](const Weak<basePanel>& one) { return one.get() == &panel; });
}

void collectParts(const Node& node, std::set<std::string>& parts) {
  for (const Ref<Node>& child : node.children()) {
    if (auto* part = child->view<basePanel>()) parts.insert(part->className());
    collectParts(*child, parts);
  }
}

// Whether a screen is fine although no tap opens it. Boxes for questions and notices show what they
// are given, the developers' screens are opened in other ways, and the call to a rally opens by
// itself. Buildings are moved and a ship's cargo is claimed in the city, which has no sample. The
// contents of a pack show only above the bag in which it was used.
bool needsNoDoor(const std::string& screen) {
  constexpr std::string_view kOpenedElsewhere[] = {"allianceWarJijieTip", "cityBuildMoveTip",
                                                   "commonOpenGiftView", "timeRewardDetail"};
  if (std::ranges::find(kOpenedElsewhere, screen) != std::end(kOpenedElsewhere)) return true;
  const ViewClass* known = ViewClass::find(screen);
  return known && (known->options.isPart || known->isIn("dialogs") || known->isIn("developer"));
}

}  // namespace

bool saysGo(const Node& button) { return contentsOf(button).texts == std::set<std::string>{"Go"}; }

TapWatch::TapWatch(std::string sample, std::string edition, const LogRecorder& log)
    : sample_(std::move(sample)), edition_(std::move(edition)), log_(log) {}

void TapWatch::listen() {
  coreHooks().panelAsked = [this](basePanel& panel, std::string_view operation, const Args& data) {
    if (operation == "show") {
      shown_.push_back(&panel);
    } else if (operation != "initData" || !data.empty()) {
      given_.push_back(&panel);
    }
  };
  VornDAddMessage(ear_.get(), "MESSAGE_MAINSCEN_ONSHOW",
                  [this](const Table& message) { tellPlace(message["otherData"].table()); });
  VornDAddMessage(ear_.get(), "MESSAGE_WORLD_MAP_GOTO_TILEPOINT",
                  [this](const Table& jump) { tellPlace(jump); });
  linesRead_ = log_.lines().size();
}

TapWatch::~TapWatch() {
  VornDRemoveMessageByTarget(ear_.get());
  coreHooks().panelAsked = {};
}

void TapWatch::tellSample(basePanel& screen, bool isGiven) {
  screen_ = Weak<basePanel>(&screen);
  tell({"sample", edition_, classOf(sample_), isGiven ? kGiven : kBare}, screen.node());
  tellParts(screen.node());
}

void TapWatch::tellParts(const Node& screen) {
  std::set<std::string> parts;
  collectParts(screen, parts);
  for (const std::string& part : parts)
    if (parts_.insert(part).second) tellTour({"part", part});
}

void TapWatch::beforeTap(const std::string& tapped, bool saysGo) {
  tapped_ = tapped;
  before_.reset();
  if (saysGo) before_ = contentsOfScene();
}

void TapWatch::afterTap(const Fn<void()>& wait) {
  for (; linesRead_ < log_.lines().size(); ++linesRead_) {
    const std::string& text = log_.lines()[linesRead_].text;
    // A name with a dot is an operation of a controller, not a screen.
    if (text.starts_with(kMissing) && text.find('.') == text.npos)
      tellLink(text.substr(kMissing.size(), text.find(',') - kMissing.size()));
  }
  bool rests = false;
  if (before_ && shown_.empty() && contentsOfScene() == *before_) {
    wait();
    rests = true;
    if (shown_.empty() && contentsOfScene() == *before_) tellLink("nothing");
  }
  for (const Weak<basePanel>& panel : std::exchange(shown_, {})) {
    if (!panel || !panel->isOnStage() || panel->className() == classOf(sample_)) continue;
    if (seen_[panel->className()]++ >= kMostLooks) continue;
    if (!std::exchange(rests, true)) wait();
    if (panel && panel->isOnStage()) tellDoor(*panel.get());
  }
  if (screen_) tellParts(screen_->node());  // the tap may have unfolded rows with further parts
  shown_.clear();
  given_.clear();
}

void TapWatch::tellDoor(basePanel& panel) {
  const char* data = holds(given_, panel) ? kGiven : kBare;
  tell({"door", edition_, panel.className(), classOf(sample_), data}, panel.node());
  tellParts(panel.node());
}

void TapWatch::tellPlace(const Table& jump) {
  const Value tile = jump["tilePoint"];
  if (!tile.isTable()) return;
  const int x = tile["x"].integer(), y = tile["y"].integer();
  if (x <= 0 && y <= 0) return tellLink("the corner of the map");  // the place isn't known
  if (jump["isSelected"].isTrue() && !module<realmMap>().at(x, y))
    tellLink("a place where nothing stands");
}

void TapWatch::tellLink(const std::string& where) {
  tellTour({"links", classOf(sample_) + " to " + where, "by a tap on " + tapped_});
}

void DoorBook::add(const std::vector<std::string>& words) {
  const auto labelsFrom = [&](int index) { return Labels(words.begin() + index, words.end()); };
  if (words[0] == "sample")
    samples_[words[1] + " " + words[2]].push_back({words[3] == kGiven, labelsFrom(4)});
  if (words[0] == "door")
    doors_.push_back({words[1], words[2], words[3], words[4] == kGiven, labelsFrom(5)});
  if (words[0] == "part") parts_.insert(words[1]);
}

// What an opened screen lacks compared with its samples: the contents of a list, or most of its
// other texts. A few may be missing, since they can depend on what is shown. But if the tap passed
// no data and all samples do, any missing text counts.
std::string DoorBook::lackOf(const Labels& usual, const Labels& shown, bool lacksData) {
  std::set<std::string> emptyLists;
  std::string missingText;
  std::size_t texts = 0, missingTexts = 0;
  for (const std::string& label : usual) {
    const std::size_t end = label.rfind(kInList);
    if (end == label.npos) {
      ++texts;
      if (shown.contains(label)) continue;
      ++missingTexts;
      missingText = label;
      continue;
    }
    const std::string list = label.substr(0, end + kInList.size());
    const auto row = shown.lower_bound(list);
    if (row == shown.end() || !row->starts_with(list)) emptyLists.insert(list);
  }
  if (!emptyLists.empty()) return "nothing in " + *emptyLists.begin();
  if (lacksData && missingTexts) return "it gets no data: nothing in " + missingText;
  if (2 * missingTexts <= texts) return {};
  return std::to_string(missingTexts) + " of " + std::to_string(texts) +
         " texts are missing, such as that in " + missingText;
}

Faults DoorBook::faults(bool isWhole) const {
  Faults poor;
  std::set<std::string> whole;
  for (const Door& door : doors_) {
    const auto samples = samples_.find(door.edition + " " + door.screen);
    if (samples == samples_.end() || needsNoDoor(door.screen)) continue;
    Labels usual = samples->second.front().labels;
    bool lacksData = !door.isGiven;
    for (const Sample& phase : samples->second) {
      usual = missing(usual, missing(usual, phase.labels));
      lacksData &= phase.isGiven;
    }
    const std::string lack = lackOf(usual, door.labels, lacksData);
    const std::string name = door.screen + " from " + door.from;
    if (lack.empty()) {
      whole.insert(name);
    } else {
      poor[name] = lack;
    }
  }
  // The main screen and the map have many places that open the same screen, with more or less data.
  // It is enough if one of them shows everything.
  std::erase_if(poor, [&](const auto& fault) {
    const std::string& name = fault.first;
    return (name.ends_with(" from mainScreen") || name.ends_with(" from worldMapView")) &&
           whole.contains(name);
  });
  if (!isWhole) return poor;
  std::set<std::string> shut;
  for (const auto& [key, labels] : samples_) shut.insert(key.substr(key.find(' ') + 1));
  for (const Door& door : doors_) shut.erase(door.screen);
  for (const std::string& screen : shut)
    if (!parts_.contains(screen) && !needsNoDoor(screen))
      poor[screen + " without a door"] = "no tap opens it";
  return poor;
}
