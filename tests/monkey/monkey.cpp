#include "monkey/monkey.h"

#include <algorithm>
#include <chrono>
#include <thread>

#include "app/MyApp.h"
#include "app/common/dialogs/commonLoading.h"
#include "app/common/panels/backKey.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/services/gameFlow.h"
#include "app/facade/account/login.h"
#include "app/start/screenOpener.h"
#include "engine/base/error.h"
#include "engine/scene/hiddenMask.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/text/text.h"
#include "engine/widgets/keyboard.h"
#include "nullCanvas.h"
#include "tour/screenChoice.h"

namespace {

constexpr double kFrame = 1.0 / 60;
constexpr double kLongestFrame = 0.1;     // the game's window has the same limit
constexpr double kLongestWait = 90;       // game seconds; a stuck login offers a retry after 60
constexpr double kUsualWait = 25;         // seconds, if all replies come; a loading mark ends at 30
constexpr unsigned kLongestAction = 120;  // seconds of CPU time; a client that takes longer hangs
constexpr int kActionsToHomecoming = 120;
constexpr int kTriesToLeave = 150;

// Base classes, which show the layouts of other panels.
constexpr std::string_view kBases[] = {"basePanel", "basePanelEx", "touchBaseView"};

// Parts of the log's messages about names that don't exist.
constexpr std::string_view kMissingNames[] = {"there is no \"", "message not define",
                                              "which isn't there", "csb 文件不存在"};

// What a player writes must be shown as written. This tag must neither take effect nor appear
// escaped.
constexpr const char* kTag = "<u >";
constexpr const char* kEscapedTag = "&lt;u ";

const std::vector<std::string> kTexts = {"Rowan",
                                         "abc",
                                         "0",
                                         "7",
                                         "-1",
                                         "1.5",
                                         "1e99",
                                         "99999999999999999999",
                                         " ",
                                         "\n",
                                         "%s %d %{name} %1",
                                         kTag,
                                         "</font>&lt;",
                                         "Ünïcödé",
                                         "فرسان (12) abc",
                                         "สวัสดี",
                                         "👨‍👩‍👧‍👦",
                                         "\xff\xc3",
                                         "../..",
                                         "[(*+?",
                                         std::string(600, 'W')};

// Calls `call` for each visible node, in drawing order.
void eachShown(Node& node, const Fn<void(Node&)>& call) {
  if (isHidden(node)) return;
  call(node);
  for (const Ref<Node>& child : node.children()) eachShown(*child, call);
}

Rect screen() { return {0, 0, Stage::get().display().width, Stage::get().display().height}; }

Point middleOf(const Node& node) {
  return node.toWorld(Point{node.width() / 2, node.height() / 2});
}

// Returns "view/node", which is the same for all rows of a list.
std::string nameOf(const Node& node) {
  const Node* owner = &node;
  while (owner->parent() && (owner->views().empty() || owner->views()[0]->className().empty()))
    owner = owner->parent();
  return (owner->views().empty() ? "" : owner->views()[0]->className()) + "/" +
         (node.name().empty() ? node.kind() : node.name());
}

bool isUnder(const Node& node, Point at) {
  for (const Node* n = node.parent(); n; n = n->parent())
    if (n->clips() && !n->hits(at)) return false;
  return node.hits(at);
}

std::vector<Node*> touchables() {
  std::vector<Node*> all;
  eachShown(*Stage::get().scene(), [&](Node& n) {
    if (n.isTouchEnabled()) all.push_back(&n);
  });
  return all;
}

// Returns the node that takes a touch on the middle of the given one: that node itself, one that
// covers it, or null.
Node* takerOf(const std::vector<Node*>& all, std::size_t index) {
  Point at = middleOf(*all[index]);
  if (!screen().contains(at) || !isUnder(*all[index], at)) return nullptr;
  for (std::size_t i = all.size(); --i > index;)
    if (all[i]->swallowsTouches() && isUnder(*all[i], at)) return all[i];
  return all[index];
}

// Names the loading mark, or the cover shown while the scene changes. Empty if the player needn't
// wait.
std::string waitShown() {
  std::string found = VornDHasSwitcherView() ? "the cover over the scene" : "";
  eachShown(*Stage::get().scene(), [&](Node& n) {
    if (n.view<commonLoading>()) found = "a loading mark on " + nameOf(*n.parent());
  });
  return found;
}

std::string openPanels() {
  std::string names;
  for (basePanel* panel : VornDPanelManager()) names += " " + panel->className();
  return "[" + names + " ]";
}

// Whether a label shows the key of a text, as it does when the text is missing.
bool isKey(const std::string& text) {
  return text.find('_') != text.npos && std::islower(static_cast<unsigned char>(text[0])) &&
         std::all_of(text.begin(), text.end(),
                     [](unsigned char c) { return std::isalnum(c) || c == '_'; });
}

TouchDispatcher& fingers() { return TouchDispatcher::get(); }

void flick(Point at) {
  fingers().began(0, at);
  fingers().ended(0, at);
}

std::string mainScreenFault() {
  if (!VornDPanelManager().empty()) return {};
  View *main = VornDCurrentMainUI(), *view = VornDCurrentSceneShowView();
  if (!main || !main->node().isShown()) return "no panel is open, and no main screen is shown";
  if (!view || !view->node().isShown()) return "no panel is open, and no city or map is shown";
  std::vector<Node*> all = touchables();
  std::string cover = "nothing";
  for (std::size_t i = 0; i < all.size(); ++i) {
    Node* taker = all[i]->isInside(&main->node()) ? takerOf(all, i) : nullptr;
    if (taker == all[i]) return {};
    if (taker) cover = nameOf(*taker);
  }
  return "the main screen takes no touches; " + cover + " covers it";
}

}  // namespace

std::string MonkeyGame::name() const {
  return "seed " + std::to_string(seed) + " " + edition + "/" + language +
         (isUnkind ? " unkind" : "");
}

Monkey::Monkey(const MonkeyGame& game, std::FILE* journal, const std::string& samples)
    : game_(game), journal_(journal), random_(game.seed) {
  isAtHomeInSamples_ = samples != "0" && samples != "1";
  if (isAtHomeInSamples_) samples_ = screensOf(samples);
  for (const std::string& name : ViewClass::names()) {
    if (!isPanelClass(name) || std::ranges::count(kBases, name)) continue;
    journal_.write(Entry::Class, name);
    if (samples == "1" && ViewSample::find(name) && !ViewClass::find(name)->options.isPart)
      samples_.push_back(name);
  }
}

void Monkey::beginAnew() {
  const ActsAtOnce prepared;
  play({.edition = game_.edition, .language = game_.language});
  if (!game_.isUnkind) return;
  replyWay = [this](std::string_view) {
    const std::vector<ReplyWay> ways = {{},
                                        {},
                                        {.seconds = 3},
                                        {.isAnswerLost = true},
                                        {.isLost = true},
                                        {.refusal = gErrDef::Err_CONDITION_NOT_REACH}};
    return oneOf(ways);
  };
}

void Monkey::go(int actions) {
  limitWork(kLongestAction);
  const InGame running(*this);
  beginAnew();
  for (int i = 1; i <= actions; ++i) {
    limitWork(kLongestAction);
    guarded([&] { act(); });  // handles errors as the window's loop does
    pass(oneOf<double>({kFrame, kFrame, 0.1, 0.3, 0.6}));
    look();
    afterEach();
    if (chance(0.2)) awaitMarks();
    if (i % kActionsToHomecoming == 0) goHome();
  }
  endRun();
  readLog();
}

Point Monkey::anywhere() { return {between(0, screen().width), between(0, screen().height)}; }

// Returns the least touched of a few touchable nodes, so that the monkey gets deep into the game.
Monkey::Place Monkey::target() {
  constexpr int kCompared = 4;
  std::vector<Node*> all = touchables();
  std::vector<std::size_t> order(all.size());
  for (std::size_t i = 0; i < order.size(); ++i) {
    order[i] = i;
    std::swap(order[i], order[below(i + 1)]);
  }
  std::vector<Place> places;
  for (std::size_t i : order)
    if (places.size() < kCompared && takerOf(all, i) == all[i])
      places.push_back({middleOf(*all[i]), nameOf(*all[i])});
  if (places.empty()) return {anywhere(), "anywhere"};
  Place least = *std::min_element(places.begin(), places.end(), [&](auto& a, auto& b) {
    return touched_[a.name] < touched_[b.name];
  });
  ++touched_[least.name];
  return least;
}

void Monkey::act() {
  struct Kind {
    std::size_t weight;
    void (Monkey::*run)();
  };
  static constexpr Kind kKinds[] = {
      {560, &Monkey::tapOnce},      {50, &Monkey::tapAnywhere}, {70, &Monkey::tapTwice},
      {40, &Monkey::tapTwoAtOnce},  {90, &Monkey::dragOne},     {10, &Monkey::pinch},
      {40, &Monkey::holdAndDoMore}, {60, &Monkey::goBack},      {25, &Monkey::jumpInTime},
      {8, &Monkey::leaveAndReturn}, {4, &Monkey::logInAgain},   {25, &Monkey::openSample}};
  if (Keyboard::get().isOpen() && chance(0.7)) return typeText();
  if (isAtHomeInSamples_ && VornDPanelManager().empty() && chance(0.7)) return openSample();
  std::size_t sum = 0;
  for (const Kind& kind : kKinds) sum += kind.weight;
  std::size_t lot = below(sum);
  for (const Kind& kind : kKinds) {
    if (lot < kind.weight) return (this->*kind.run)();
    lot -= kind.weight;
  }
}

void Monkey::tapOnce() {
  Place place = target();
  tell("tap " + place.name);
  tapAt(place.at);
}

void Monkey::tapAnywhere() {
  Point at = anywhere();
  tell("tap at " + std::to_string(int(at.x)) + ", " + std::to_string(int(at.y)));
  tapAt(at);
}

void Monkey::tapTwice() {
  Place first = target(), second = chance(0.7) ? first : target();
  tell("tap in one frame " + first.name + " and " + second.name);
  flick(first.at);
  flick(second.at);
}

void Monkey::tapTwoAtOnce() {
  Place first = target(), second = target();
  tell("two fingers on " + first.name + " and " + second.name);
  fingers().began(0, first.at);
  fingers().began(1, second.at);
  pass(kFrame);
  fingers().ended(0, first.at);
  if (chance(0.5)) pass(kFrame);
  fingers().ended(1, second.at);
}

void Monkey::dragOne() {
  constexpr int kSteps = 4;
  Place place = target();
  Point way = anywhere() - place.at;
  tell("drag " + place.name);
  fingers().began(0, place.at);
  for (int i = 1; i <= kSteps; ++i) {
    fingers().moved(0, place.at + way * (double(i) / kSteps));
    pass(kFrame);
  }
  chance(0.1) ? fingers().canceled(0) : fingers().ended(0, place.at + way);
}

void Monkey::pinch() {
  tell("pinch");
  Point to[] = {anywhere(), anywhere()};
  for (int f : {0, 1}) fingers().began(f, anywhere());
  for (int f : {0, 1}) fingers().moved(f, to[f]);
  pass(kFrame);
  for (int f : {0, 1}) fingers().ended(f, to[f]);
}

// Holds a finger on a node for a while, and sometimes presses the back key meanwhile. The node may
// disappear under the finger.
void Monkey::holdAndDoMore() {
  Place place = target();
  bool goesBack = chance(0.3);
  tell("hold " + place.name + (goesBack ? " and the back key" : ""));
  fingers().began(0, place.at);
  pass(between(0.1, 1.5));
  if (goesBack) pressBackKey();
  pass(kFrame);
  fingers().ended(0, place.at);
}

void Monkey::goBack() {
  tell("back key");
  pressBackKey();
}

void Monkey::typeText() {
  using Editing = Keyboard::EditingKey;
  std::size_t text = below(kTexts.size());
  tell("type text " + std::to_string(text));
  for (std::size_t i = chance(0.5) ? below(20) : 0; i > 0; --i)
    Keyboard::get().press(Editing::Erase);
  chance(0.8) ? Keyboard::get().type(kTexts[text]) : Keyboard::get().compose(kTexts[text]);
  Keyboard::get().press(Editing(below(std::size_t(Editing::Enter) + 1)));
}

void Monkey::jumpInTime() {
  double seconds = oneOf<double>({5, 60, 600, 3600, 86400, 40 * 86400, -3600});
  tell("time jumps by " + std::to_string(int(seconds)) + " s");
  seconds > 0 ? clock_.step(seconds) : clock_.setTime(clock_.time() + seconds);
}

void Monkey::leaveAndReturn() {
  tell("to the background and back");
  MyApp::get().setInFront(false);
  clock_.step(oneOf<double>({1, 600, 86400}));
  MyApp::get().setInFront(true);
}

// Taps something just before the login, so that a request may still be under way.
void Monkey::logInAgain() {
  bool isQuick = chance(0.5);
  Place place = target();
  tell("tap " + place.name + (isQuick ? " and log in quickly" : " and log in anew"));
  flick(place.at);
  isQuick ? void(VornDQuickLogin()) : VornDShowLoginView();
  awaitLogin();
}

// During a login the monkey only taps: a player couldn't get to the screen, and its requests would
// go to the previous game.
void Monkey::openSample() {
  if (samples_.empty() || !g_gameFlow::getObject("gamePlay")) return tapOnce();
  std::string name = oneOf(samples_);
  tell("open the sample of " + name);
  isInSample_ = true;
  openScreen(name);
}

void Monkey::pass(double seconds) {
  for (double left = seconds; left > 1e-9; left -= kLongestFrame) {
    clock_.step(std::min(left, kLongestFrame));
    Stage::get().frame(std::min(left, kLongestFrame));
  }
}

// Runs frames until the player is in the game. Sleeps in each, because pictures are read in the
// background. If the login's answer is lost, a box offers another try, which is accepted.
void Monkey::awaitLogin() {
  // An unkind server loses one login in three, and each lost one takes a minute.
  const int longest = game_.isUnkind ? 60000 : 15000;  // frames
  for (int i = 1; i < longest && !g_gameFlow::getObject("gamePlay"); ++i) {
    pass(kFrame);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    if (i % 300) continue;
    if (basePanel* box = VornDSearchPanelFromManagerByName("commonPromptBox"))
      guarded([&] { tapAt(middleOf(box->node().at("Button_yes"))); });
  }
  if (!g_gameFlow::getObject("gamePlay")) problem("the login doesn't end");
  pass(1);
}

void Monkey::look() {
  guarded([] { NullCanvas().drawAll(*Stage::get().scene()); });
  if (VornDPanelManager().empty()) isInSample_ = false;
  eachShown(*Stage::get().scene(), [&](Node& n) {
    for (const Ref<View>& view : n.views())
      if (dynamic_cast<basePanel*>(view.get()))
        journal_.write(isInSample_ ? Entry::Sampled : Entry::Played, view->className());
    if (auto* label = dynamic_cast<Text*>(&n)) read(*label);
  });
  readLog();
  forget();
  failRequests();
}

void Monkey::read(const Text& label) {
  std::string text = label.text();
  if (isKey(text)) journal_.write(Entry::Missing, "text? " + text + " in " + nameOf(label));
  if (text.find(label.isMarkup() ? kTag : kEscapedTag) != text.npos)
    problem(nameOf(label) + (label.isMarkup() ? " obeys" : " garbles") + " a player's tag");
}

// Lets all requests to the network fail, because there is none here. The screens that made them
// must stop waiting, too.
void Monkey::failRequests() {
  for (FakeHttp::Asked& asked : std::exchange(http_.asked, {}))
    guarded([&] { asked.answer({.error = "no network"}); });
}

void Monkey::readLog() {
  for (const LogRecorder::Line& line : heard_.lines()) {
    auto isTold = [&](std::string_view how) { return line.text.find(how) != line.text.npos; };
    if (line.level == LogLevel::Error) {
      problem("error in the log: " + line.text);
    } else if (std::any_of(std::begin(kMissingNames), std::end(kMissingNames), isTold)) {
      journal_.write(Entry::Missing, line.text);
    } else if (line.level == LogLevel::Warning) {
      journal_.write(Entry::Warning, line.text);
    }
  }
  heard_.clear();
}

void Monkey::awaitMarks() {
  if (!g_gameFlow::getObject("gamePlay")) awaitLogin();
  const double longest = game_.isUnkind ? kLongestWait : kUsualWait;
  for (double waited = 0; !waitShown().empty(); waited += 1) {
    if (waited >= longest) {
      problem(waitShown() + " never ends");
      return beginAnew();
    }
    pass(1);
    failRequests();
  }
}

// Wherever players are, they must get back to a main screen that they can use.
void Monkey::goHome() {
  for (int i = 0; i < kTriesToLeave && !VornDPanelManager().empty(); ++i) {
    awaitMarks();
    basePanel* top = VornDCurrentTopPanelFromManager();
    const bool isTyping = Keyboard::get().isOpen();
    guarded([&] { goBack(); });
    pass(0.5);
    if (isTyping) continue;  // the back key has only ended the typing in a text field
    // A screen that stays open may need a tap, and one that asks before it closes needs an answer.
    basePanel* next = VornDCurrentTopPanelFromManager();
    if (next && (next == top || next->className() == "commonPromptBox"))
      guarded([&] { tapOnce(); });
    pass(0.5);
    look();
  }
  if (basePanel* top = VornDCurrentTopPanelFromManager()) {
    // A panel that only its opener closes can't be left in a sample, which no panel has opened. Nor
    // can the panels that such a panel has opened.
    const auto staysOpen = [](const basePanel* panel) { return panel->isCantCloseByReturn; };
    const bool isExcused = isInSample_ && std::ranges::any_of(VornDPanelManager(), staysOpen);
    journal_.write(isExcused ? Entry::Warning : Entry::Problem,
                   top->className() + " can't be left");
    return beginAnew();
  }
  // A panel may have led to a new login.
  if (!g_gameFlow::getObject("gamePlay")) awaitLogin();
  // What isn't on the panel stack may disappear by itself, or after a tap.
  for (int i = 0; i < kLongestWait && !mainScreenFault().empty(); ++i) {
    pass(1);
    if (i >= kLongestWait / 2 && !mainScreenFault().empty()) guarded([&] { tapOnce(); });
  }
  if (mainScreenFault().empty()) return;
  problem(mainScreenFault());
  beginAnew();
}

void Monkey::tell(const std::string& action) {
  journal_.write(Entry::Action, action + " " + openPanels());
}
