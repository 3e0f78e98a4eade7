/*
 * Opens a sample again and again, each time in a run of its own: first with a network that works,
 * to learn what it shows, then with one that fails, to see whether the player gets back to that.
 * `Answers` decides what becomes of each request, `Opened` is the run with what a player can do in
 * it, and `poorAfterFailures` compares. A failure lasts for one act and the two seconds after it;
 * then the network works again, and what is judged is the state after that. `replyWay` is shared
 * by the program, so one `Opened` must end before the next begins.
 */
#include "app/start/recovery.h"

#include <algorithm>

#include "app/constdef/errDef.h"
#include "app/start/contents.h"
#include "app/start/finger.h"
#include "app/start/screenOpener.h"
#include "app/start/seclusion.h"
#include "app/state/base/request.h"
#include "engine/base/error.h"
#include "engine/widgets/scrollView.h"

namespace {

constexpr double kSecondsToAnswer = 2;
constexpr double kSecondsToGiveUp = 35;  // a wait ends by itself after 30
constexpr double kLongFrame = 0.25;      // while nobody looks
constexpr double kPull = 200;
constexpr std::size_t kMostTaps = 40;

enum class Network { Works, Loses, Refuses };

// What becomes of the answers to requests, and how many there were.
class Answers {
 public:
  Answers() {
    replyWay = [this](std::string_view) -> ReplyWay {
      ++asked_;
      if (network_ == Network::Loses) return {.isLost = true};
      if (network_ == Network::Refuses) return {.refusal = gErrDef::Err_SERVICE_EXCEPTION};
      return {};
    };
  }
  ~Answers() { replyWay = {}; }
  void set(Network network) { network_ = network; }
  int asked() const { return asked_; }

 private:
  Network network_ = Network::Works;
  int asked_ = 0;
};

void collectLists(Node& node, std::vector<ScrollView*>& lists) {
  if (!node.isVisible()) return;
  // The search doesn't go into a list, so lists inside another one aren't found.
  if (auto* list = dynamic_cast<ScrollView*>(&node)) return lists.push_back(list);
  for (const Ref<Node>& child : node.children()) collectLists(*child, lists);
}

// A sample that was opened while the network was like that.
class Opened {
 public:
  // The members are built before this body, so requests made while the run begins are counted too;
  // the failure, though, is set just for the opening of the screen.
  Opened(const std::string& sample, const ClientRun& run, Network network) {
    beginRun(run);
    const Args data = sampleData(sample);
    fail(network, [&] {
      Handle<View> view = openScreen(sample.substr(0, sample.find('/')), data);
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

  // Whether a player brings it about that these texts are read: by waiting, pulling or tapping.
  bool bringsBack(const std::set<std::string>& texts) {
    // More may be shown than was asked for, but none of `texts` may be missing.
    const auto isBack = [&] { return missing(texts, contents().texts).empty(); };
    if (isBack()) return true;
    for (const Weak<ScrollView>& list : lists())
      for (const double way : {kPull, -kPull, kPull}) pull(list, way);
    if (isBack()) return true;
    // The places are gathered once a round, so the second round also reaches buttons that the
    // first has brought up. They are points and not nodes, as a tap may remove the nodes.
    for (int round = 0; round < 2; ++round)
      for (const Point at : places()) {
        if (!isThere()) return false;
        tapAt(world_, at);
        wait(0.5);
        // Closes what the tap has opened, but not the screen itself, so that the next tap reaches
        // it.
        closeOthers(view_.get());
        if (isBack()) return true;
      }
    return false;
  }

  // Taps the X, if there is one, and tells whether the screen is still there.
  bool staysAfterClosing() {
    Node* cross = isThere() ? node_->find("Button_close") : nullptr;
    // Without an X in sight nothing is tapped, and the answer is just whether the screen is there.
    if (!cross || !cross->isShown()) return isThere();
    tapAt(world_, middleOf(*cross));
    wait(1);
    return isThere();
  }

  // The lists that ask for more when they are drawn beyond their end, by their place; how high they
  // are then.
  double drawnOn(std::size_t index, Network network, int times = 1) {
    double height = 0;
    fail(network, [&] {
      for (int i = 0; i < times; ++i) {
        // Looked up anew each time, since the answer to the last pull may have rebuilt the lists.
        const auto all = lists();
        if (index >= all.size()) return false;
        all[index]->jumpToBottom();
        pull(all[index], -kPull);
        wait(kSecondsToAnswer);
      }
      return true;
    });
    // Measured after `fail` has returned, so with the network working again and its waits over. A
    // list that is gone gives 0, which counts as one that didn't go on.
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
    // The answers must come due before the network is switched back, or they would arrive as
    // usual. After a failure another 35 seconds pass, so that a wait of 30 has ended.
    world_.step(kSecondsToAnswer);
    answers_.set(Network::Works);
    if (network != Network::Works) wait(kSecondsToGiveUp);
  }

  void pull(const Weak<ScrollView>& list, double way) {
    if (!list || !list->isShown()) return;
    // `way` has the opposite sign of the finger's move: -200, as used at a list's end, drags by
    // +200.
    drag(world_, middleOf(*list.get()), {0, -way});
    wait(1);
  }

  std::vector<Point> places() {
    std::vector<Point> found;
    if (!isThere()) return found;
    for (const Node* node : touchables(*node_.get())) {
      // The screen itself and whatever has "close" in its name are left out, or the search for
      // lost texts could shut the screen.
      const bool closes = node == node_.get() || node->name().find("close") != std::string::npos;
      if (!closes && found.size() < kMostTaps) found.push_back(middleOf(*node));
    }
    return found;
  }

  Seclusion world_;
  Answers answers_;
  Weak<View> view_;
  Weak<Node> node_;
};

const std::pair<const char*, Network> kFailures[] = {{"lost", Network::Loses},
                                                     {"refused", Network::Refuses}};

}  // namespace

std::vector<PoorScreen> poorAfterFailures(const std::string& sample, const ClientRun& run) {
  std::set<std::string> usual;
  bool asks = false, closes = false;
  struct List {
    std::size_t index;
    double height;  // with its next page
  };
  std::vector<List> growing;
  {
    // The block ends this run before the next ones begin.
    Opened screen(sample, run, Network::Works);
    if (!screen.isThere()) return {};
    asks = screen.asked() > 0;
    const Contents first = screen.contents();
    for (std::size_t i = 0; i < screen.lists().size() && i < 3; ++i) {
      const int before = screen.asked();
      const double height = screen.lists()[i]->innerSize().height;
      const double more = screen.drawnOn(i, Network::Works);
      // A list counts as growing if drawing it on has sent a request and made it higher. With one
      // more request and a height that went from 900 to 1500, 1500 is kept as the height to reach
      // after a failure.
      if (screen.asked() > before && more > height) growing.push_back({i, more});
    }
    // With no request at the opening and no list that grows, there is nothing that could fail.
    if (!asks && growing.empty()) return {};
    for (const auto& list : screen.lists()) list->jumpToTop();
    screen.wait(kSecondsToGiveUp);
    // Just the texts of both looks count, 35 seconds apart; a notice that fades in between would
    // otherwise be missed later on.
    usual = first.common(screen.contents()).texts;
    // Comes last, because it may close the screen that the steps above look at.
    closes = !screen.staysAfterClosing();
  }
  std::vector<PoorScreen> poor;
  for (const auto& [failure, network] : kFailures) {
    if (asks) {
      Opened screen(sample, run, network);
      if (!screen.isThere()) {
        poor.push_back({failure, "it closes by itself"});
      } else {
        const std::set<std::string> gone = missing(usual, screen.contents().texts);
        // `gone` was taken before the attempts. If they fail, something was missing at that
        // moment, so it has a first element.
        if (!screen.bringsBack(usual)) {
          poor.push_back({failure, "it stays without \"" + *gone.begin() + "\""});
        } else if (closes && screen.staysAfterClosing()) {
          poor.push_back({failure, "its X doesn't work"});
        }
      }
    }
    for (const List& list : growing) {
      Opened screen(sample, run, Network::Works);
      // The failure hits the first pull; then the list has two more with a working network to
      // reach its full height. If it stays at 900 where 1500 was kept, that is a fault.
      screen.drawnOn(list.index, network);
      if (screen.drawnOn(list.index, Network::Works, 2) < list.height)
        poor.push_back({std::string("next page ") + failure, "the list doesn't go on"});
    }
  }
  return poor;
}
