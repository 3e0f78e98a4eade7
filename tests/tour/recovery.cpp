#include "tour/recovery.h"

#include <algorithm>

#include "app/common/panels/basePanel.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/errDef.h"
#include "app/start/screenOpener.h"
#include "app/start/seclusion.h"
#include "app/state/base/request.h"
#include "engine/base/error.h"
#include "engine/widgets/scrollView.h"
#include "tour/contents.h"
#include "tour/finger.h"

namespace {

constexpr double kSecondsToAnswer = 2;
constexpr double kSecondsToGiveUp = 35;  // a request gives up after 30 seconds
constexpr double kLongFrame = 0.25;      // frame time while nobody looks at the screen
constexpr double kPull = 200;
constexpr std::size_t kMostTaps = 40;
constexpr int kTries = 3;         // how often a player repeats a refused tap
constexpr double kOwnPause = 25;  // seconds within which a waiting screen asks again by itself

enum class Network { Works, Loses, Refuses };

// Whether the chat sends and repeats the request by itself, without a tap.
bool isOfTheChatItself(std::string_view request) {
  return request == "chatCtrl.setChatChannel" || request == "chatDataModuleAPI.readChatMsg" ||
         request == "chatDataModuleAPI.reqPromptInfo";
}

// Decides what happens to the answers of requests, and records which requests were sent.
class Answers {
 public:
  Answers() {
    replyWay = [this](std::string_view request) -> ReplyWay {
      asked_ += !isOfTheChatItself(request);
      last_ = request;
      if (network_ == Network::Works) answered_.insert(last_);
      if (network_ == Network::Loses) return {.isLost = true};
      if (network_ == Network::Refuses) return {.refusal = gErrDef::Err_SERVICE_EXCEPTION};
      return {};
    };
  }
  ~Answers() { replyWay = {}; }
  void set(Network network) {
    network_ = network;
    if (network != Network::Works) answered_.clear();
  }
  int asked() const { return asked_; }
  const std::string& last() const { return last_; }
  // Whether the request was answered after the last failure of the network.
  bool isAnswered(const std::string& request) const { return answered_.contains(request); }

 private:
  Network network_ = Network::Works;
  int asked_ = 0;
  std::string last_;
  std::set<std::string> answered_;
};

void collectLists(Node& node, std::vector<ScrollView*>& lists) {
  if (!node.isVisible()) return;
  if (auto* list = dynamic_cast<ScrollView*>(&node)) return lists.push_back(list);
  for (const Ref<Node>& child : node.children()) collectLists(*child, lists);
}

// Whether the button's layout allows something to lie over it and take its taps.
bool mayBeCovered(const Node& button) {
  for (const Node* node = &button; node; node = node->parent())
    if (node->field("allows").text().find("covered") != std::string::npos) return true;
  return false;
}

// A sample that is opened while the network is in a given state.
class Opened {
 public:
  Opened(const std::string& sample, const ClientRun& run, Network network) {
    beginRun(run);
    const Args data = sampleData(sample);
    fail(network, [&] {
      Handle<View> view = openScreen(sample, data);
      view_ = view.get();
      node_ = view.node();
      return true;
    });
  }
  ~Opened() { endRun(); }

  bool isThere() const { return node_ && node_->isOnStage(); }
  int asked() const { return answers_.asked(); }
  Contents contents() { return isThere() ? contentsOf(*node_.get()) : Contents(); }
  void wait(double seconds) { world_.step(seconds, kLongFrame); }

  // What is missing from the usual contents.
  std::set<std::string> lackOf(const Contents& usual) {
    const Contents now = contents();
    std::set<std::string> lack = missing(usual.texts, now.texts);
    return lack.empty() ? missing(usual.labels, now.labels) : lack;
  }

  // Whether a player can bring back all of the usual contents by waiting, pulling or tapping.
  bool bringsBack(const Contents& usual) {
    const auto isBack = [&] { return lackOf(usual).empty(); };
    if (isBack()) return true;
    for (const Weak<ScrollView>& list : lists())
      for (const double way : {kPull, -kPull, kPull}) pull(list, way);
    if (isBack()) return true;
    for (int round = 0; round < 2; ++round)
      for (const Place& place : places()) {
        if (!isThere()) return false;
        tapAsks(place);
        if (isBack()) return true;
      }
    return false;
  }

  // Taps everything while the network is in the given state. Returns a button that has sent a
  // request once but doesn't do so again, although the player tries; "" if there is none.
  std::string tapAll(Network network) {
    std::string dead;
    std::vector<Place> lost;
    fail(network, [&] {
      for (const Place& place : places()) {
        if (!isThere()) return false;
        if (!tapAsks(place)) continue;
        if (network == Network::Loses) {
          lost.push_back({place.at, place.name, place.node, answers_.last()});  // tried again below
        } else if (!asksAgain(place)) {
          dead = place.name;
        }
      }
      return true;
    });
    // Leaves out the taps whose requests the screen has repeated by itself, since they have had
    // their effect, such as choosing a tab. Also leaves out buttons that are no longer shown, such
    // as those on another tab.
    std::erase_if(lost, [this](const Place& place) {
      return answers_.isAnswered(place.request) || (place.node && !place.node->isShown());
    });
    if (lost.empty()) return dead;
    fail(Network::Refuses, [&] {  // so that no answer replaces the other buttons
      for (const Place& place : lost)
        if (!asksAgain(place)) dead = place.name;
      return true;
    });
    return dead;
  }

  // Whether the screen can't be closed. If its X brings up a question first, that is fine, too.
  bool isStuck() {
    const Node* shown = cross();
    return shown && !mayBeCovered(*shown) && staysAfterClosing() &&
           VornDCurrentTopPanelFromManager() == view_.get();
  }

  // Taps the X, if there is one, and returns whether the screen is still there.
  bool staysAfterClosing() {
    const Node* shown = cross();
    if (!shown) return isThere();
    tapAt(world_, middleOf(*shown));
    wait(1);
    return isThere();
  }

  // Pulls a list beyond its end, where it may request its next page. Returns the list's height
  // afterwards.
  double drawnOn(std::size_t index, Network network, int times = 1) {
    double height = 0;
    fail(network, [&] {
      for (int i = 0; i < times; ++i) {
        const auto all = lists();
        if (index >= all.size()) return false;
        all[index]->jumpToBottom();
        pull(all[index], -kPull);
        wait(kSecondsToAnswer);
      }
      return true;
    });
    const auto all = lists();
    if (index < all.size()) height = all[index]->innerSize().height;
    return height;
  }
  std::vector<Weak<ScrollView>> lists() {
    std::vector<ScrollView*> found;
    if (isThere()) collectLists(*node_.get(), found);
    return {found.begin(), found.end()};
  }

 private:
  void fail(Network network, const Fn<bool()>& act) {
    answers_.set(network);
    guarded([&] { act(); });
    world_.step(kSecondsToAnswer);
    answers_.set(Network::Works);
    if (network != Network::Works) wait(kSecondsToGiveUp);
  }

  void pull(const Weak<ScrollView>& list, double way) {
    if (!list || !list->isShown()) return;
    drag(world_, middleOf(*list.get()), {0, -way});
    wait(1);
  }

  // Returns the visible close button. A hidden title may have another one.
  const Node* cross() const {
    if (!isThere()) return nullptr;
    const std::vector<Node*> all = touchables(*node_.get());
    const auto found = std::ranges::find(all, "Button_close", &Node::name);
    return found == all.end() ? nullptr : *found;
  }

  struct Place {
    Point at;
    std::string name;
    Weak<Node> node;
    std::string request = {};  // the request that a tap on the place has sent
  };
  bool tapAsks(const Place& place) {
    const int before = asked();
    tapAt(world_, place.at);
    wait(0.5);
    closeOthers(view_.get());
    return asked() > before;
  }

  bool asksAgain(const Place& place) {
    bool asks = false;
    for (int i = 0; i < kTries && isThere(); ++i) asks |= tapAsks(place);
    return asks || !isThere() || asksByItself() || !isStillAt(place);
  }

  // Whether the same button is still there. An earlier tap may have unfolded or opened something
  // else.
  bool isStillAt(const Place& place) {
    return std::ranges::any_of(places(), [&place](const Place& now) {
      return now.name == place.name && now.at == place.at;
    });
  }

  // Whether the screen sends requests without a tap, so that nobody can tell whether the tap sent
  // one.
  bool asksByItself() {
    const int before = asked();
    wait(kOwnPause);
    return asked() > before;
  }

  std::vector<Place> places() {
    std::vector<Place> found;
    if (!isThere()) return found;
    for (Node* node : touchables(*node_.get())) {
      const bool closes = node == node_.get() || node->name().find("close") != std::string::npos;
      if (!closes && found.size() < kMostTaps)
        found.push_back({middleOf(*node), node->name(), node});
    }
    return found;
  }

  Seclusion world_;
  Answers answers_;
  Weak<View> view_;
  Weak<Node> node_;
};

// What is wrong with a screen after everything on it was tapped; "" if nothing is.
std::string endOfTaps(const std::string& sample, const ClientRun& run, Network network) {
  Opened screen(sample, run, Network::Works);
  const std::string dead = screen.tapAll(network);
  if (screen.isStuck()) return "its X doesn't work";
  return dead.empty() ? dead : dead + " does nothing any more";
}

const std::pair<const char*, Network> kFailures[] = {{"lost", Network::Loses},
                                                     {"refused", Network::Refuses}};

}  // namespace

std::vector<PoorScreen> poorAfterFailures(const std::string& sample, const ClientRun& run,
                                          bool withTaps) {
  std::vector<PoorScreen> poor;
  Contents usual;
  bool asks = false, closes = false;
  struct List {
    std::size_t index;
    double height;               // the list's height including the next page
    std::set<std::string> rows;  // the new texts, if the list didn't grow
  };
  std::vector<List> growing;
  {
    Opened screen(sample, run, Network::Works);
    if (!screen.isThere()) return {};
    asks = screen.asked() > 0;
    const Contents first = screen.contents();
    for (std::size_t i = 0; i < screen.lists().size() && i < 3; ++i) {
      screen.lists()[i]->jumpToBottom();
      screen.wait(0.5);
      const int before = screen.asked();
      const std::set<std::string> end = screen.contents().texts;
      const double height = screen.lists()[i]->innerSize().height;
      const double more = screen.drawnOn(i, Network::Works);
      if (screen.asked() == before) continue;
      const std::set<std::string> rows = missing(screen.contents().texts, end);
      if (more > height) {
        growing.push_back({i, more, {}});
      } else if (!rows.empty()) {
        growing.push_back({i, more, rows});
      }
    }
    for (const auto& list : screen.lists()) list->jumpToTop();
    screen.wait(kSecondsToGiveUp);
    usual = first.common(screen.contents());
    if (screen.isStuck()) poor.push_back({"always", "its X doesn't work"});
    closes = !screen.isThere();
  }
  for (const auto& [failure, network] : kFailures) {
    if (asks) {
      Opened screen(sample, run, network);
      if (!screen.isThere()) {
        // A refusal may close a screen, because the player can open it again, which repeats the
        // request.
        if (network == Network::Loses) poor.push_back({failure, "it closes by itself"});
      } else {
        const std::set<std::string> gone = screen.lackOf(usual);
        if (!screen.bringsBack(usual)) {
          poor.push_back({failure, "it stays without \"" + *gone.begin() + "\""});
        } else if (closes && screen.staysAfterClosing()) {
          poor.push_back({failure, "its X doesn't work"});
        }
      }
    }
    if (withTaps && closes) {
      // A fault that taps also cause while the network works doesn't count. A fault that lost and
      // refused answers have in common is only reported for refused ones.
      const std::string end = endOfTaps(sample, run, network);
      const Network other = network == Network::Loses ? Network::Refuses : Network::Works;
      if (!end.empty() && end != endOfTaps(sample, run, other))
        poor.push_back({std::string("tap ") + failure, end});
    }
    for (const List& list : growing) {
      Opened screen(sample, run, Network::Works);
      screen.drawnOn(list.index, network);
      if (screen.drawnOn(list.index, Network::Works, 2) < list.height ||
          !missing(list.rows, screen.contents().texts).empty())
        poor.push_back({std::string("next page ") + failure, "the list doesn't go on"});
    }
  }
  return poor;
}
