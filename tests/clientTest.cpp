/*
 * Begins a run of the client, feeds it touches and frames, and reads back what it shows and sends.
 * Hooks set by `begin` fill two records: `messages_`, which `sent` searches, and `asked_`, which
 * both forms of `opened` read; `forget` empties both. `tap` and `drag` look up a node in the scene
 * and pass it to `touch`, which checks that it can be reached and then moves the clock and the
 * stage through `step`. Lookups that find nothing add a failure but let the test go on.
 */
#include "clientTest.h"

#include <algorithm>
#include <map>

#include "app/common/device/coreHooks.h"
#include "app/common/rules/gameDefines.h"
#include "app/start/screenOpener.h"
#include "engine/scene/secondTap.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/system/json.h"
#include "engine/text/text.h"

namespace {

constexpr double kFrame = 1.0 / 60;

// Returns the panels of each layer and the layer itself, the topmost first.
std::vector<Node*> panelsFromTop() {
  std::vector<Node*> panels;
  Node* scene = Stage::get().scene();
  if (!scene) return panels;
  // Later children count as higher. Testing before the decrement ends the loop properly for an
  // unsigned index, also when there are no children.
  for (std::size_t i = scene->children().size(); i-- > 0;) {
    Node& layer = *scene->children()[i];
    for (std::size_t j = layer.children().size(); j-- > 0;)
      panels.push_back(layer.children()[j].get());
    // Walking a layer visits its panels again, but `find` gets this far only if none of them had a
    // shown match.
    panels.push_back(&layer);
  }
  return panels;
}

void eachNode(Node& node, const Fn<void(Node&)>& call) {
  call(node);
  for (const Ref<Node>& c : node.children()) eachNode(*c, call);
}

std::string nameOf(const Node& node) {
  std::string name = node.name().empty() ? std::string("a ") + node.kind() : node.name();
  return "\"" + name + "\"";
}

// Removes the invisible marks that give names within a text their own direction.
std::string legible(std::string text) {
  for (std::string_view mark : {"\u200F", "\u2066", "\u2068", "\u2069"})
    for (std::size_t at; (at = text.find(mark)) != text.npos;) text.erase(at, mark.size());
  return text;
}

// Returns a copy without objects, so that the messages which the tests keep hold no closed screen.
// `copies` has the copies made so far, by the identity of the original tables.
Value withoutObjects(const Value& value, std::map<const void*, Table>& copies) {
  if (value.isObject()) return {};
  if (!value.isTable()) return value;
  // The empty copy is entered before its content is copied. A table that contains itself thus
  // meets its own entry and gets the same shared copy instead of recursing forever.
  const auto [known, isNew] = copies.try_emplace(value.table().identity());
  Table copy = known->second;
  if (isNew)
    for (const auto& [key, inner] : value.table()) copy.set(key, withoutObjects(inner, copies));
  return copy;
}
Value withoutObjects(const Value& value) {
  std::map<const void*, Table> copies;
  return withoutObjects(value, copies);
}

Point middleOf(const Node& node) {
  return node.toWorld(Point{node.width() / 2, node.height() / 2});
}

}  // namespace

void ClientTest::begin(ClientRun run) {
  // `SetUp` has already begun a run when a test calls `begin` itself, so that run must end first.
  if (hasBegun_) endRun();
  if (run.edition.empty()) run.edition = "kest";
  if (run.language.empty()) run.language = "en";
  hasBegun_ = true;
  replies({});
  beginRun(run);
  // On a second `begin` the earlier hook is still set while the new run begins, so the records are
  // emptied after `beginRun`.
  forget();
  coreHooks().panelAsked = [this](basePanel& panel, std::string_view operation, const Args& args) {
    noteAsked(panel, operation, args);
  };
  for (std::string_view name : kMessageNames)
    VornDAddMessage(spy_.get(), MessageName::known(name), [this](const Table& message) {
      messages_.push_back(withoutObjects(message).table());
    });
}

void ClientTest::TearDown() {
  // The run ends while the hooks are still in place, and the log is read last, so errors logged
  // while ending fail the test too.
  endRun();
  GameLanguageCopy.clear();  // tests that don't start the client expect no language
  coreHooks().panelAsked = {};
  // `replyWay` isn't a member of the fixture and would carry over into the next test.
  replies({});
  for (const std::string& error : errors()) ADD_FAILURE() << "in the log: " << error;
}

Handle<View> ClientTest::open(std::string_view name) {
  InGame running(*this);
  return openedByTest(openScreen(name), name);
}

Handle<View> ClientTest::open(std::string_view name, const Args& data) {
  InGame running(*this);
  return openedByTest(openScreen(name, data), name);
}

Handle<View> ClientTest::openedByTest(Handle<View> view, std::string_view name) {
  EXPECT_TRUE(view) << name << " doesn't open";
  // Drops the record of the test's own opening but keeps those of other panels that the screen
  // opened meanwhile. It happens before the frame below, so whatever opens in that frame stays
  // listed.
  std::erase_if(asked_, [&](const Asked& a) { return a.panel.get() == view.get(); });
  step(kFrame);
  return view;
}

void ClientTest::step(double seconds) {
  // `InGame` objects may nest: an inner one finds `atOnce_` empty already and leaves restoring it
  // to the outermost.
  InGame running(*this);
  // The last frame may be shorter: 0.025 s gives one of 1/60 s and one of about 0.0083 s. The
  // tolerance keeps a rounding remainder from adding a tiny extra frame. Zero or less passes no
  // frame.
  for (double left = seconds; left > 1e-9; left -= kFrame) {
    double frame = std::min(left, kFrame);
    clock_.step(frame);
    Stage::get().frame(frame);
  }
}

// ---- taps and drags

void ClientTest::tap(std::string_view nameOrText) {
  // A name takes precedence over a text, even if the node of that name is hidden; `touch` then
  // reports that.
  Node* found = find(nameOrText, false);
  if (!found) found = find(nameOrText, true);
  if (found) return tap(*found);
  std::string seen;
  for (const std::string& t : texts()) seen += " \"" + t + "\"";
  ADD_FAILURE() << "Nothing is called or reads \"" << nameOrText << "\". There is" << seen;
}

void ClientTest::tap(Node& node) { touch(node, {0, 0}); }

// Makes none of the checks of `touch` and doesn't call `forgetTaps` either.
void ClientTest::tapAt(Point at) {
  InGame running(*this);
  TouchDispatcher::get().began(0, at);
  step(kFrame);
  TouchDispatcher::get().ended(0, at);
  step(kFrame);
}

void ClientTest::drag(Node& node, Point way) { touch(node, way); }

void ClientTest::touch(Node& node, Point way) {
  InGame running(*this);
  // The touch may close the screen, so the node is held until the end.
  Ref<Node> alive(&node);
  // A hidden ancestor hides the node as well, so the whole way to the root is checked, and the
  // message names the one that is hidden.
  for (const Node* n = &node; n; n = n->parent())
    if (!n->isVisible()) {
      ADD_FAILURE() << nameOf(node) << " can't be tapped: " << nameOf(*n) << " is hidden";
      return;
    }
  Point at = middleOf(node);
  const Display& display = Stage::get().display();
  if (!Rect{0, 0, display.width, display.height}.contains(at)) {
    ADD_FAILURE() << nameOf(node) << " can't be tapped: it is off the screen at " << at.x << ", "
                  << at.y;
    return;
  }
  // The nearest ancestor that takes touches stands in for the node, so that the label inside a
  // button can be tapped. It is null if there is none.
  const Node* target = &node;
  while (target && !target->isTouchEnabled()) target = target->parent();

  forgetTaps();  // so that the tap isn't ignored as an accidental second one
  TouchDispatcher& fingers = TouchDispatcher::get();
  fingers.began(0, at);
  // The dispatcher is asked after `began`, since the hearers belong to a touch in progress. If the
  // target isn't among them, the touch is cancelled, so that finger 0 doesn't stay down.
  std::vector<Node*> hearers = fingers.hearers(0);
  if (!target || std::find(hearers.begin(), hearers.end(), target) == hearers.end()) {
    ADD_FAILURE() << nameOf(node) << " can't be tapped: "
                  << (hearers.empty() ? "nothing there takes touches"
                                      : nameOf(*hearers.front()) + " takes the touch");
    fingers.canceled(0);
    return;
  }
  constexpr int kSteps = 10;
  // A way of (100, 0) gives ten moves, one per frame, to 10, 20 and so on up to 100. A tap has no
  // way and skips the loop, but the frame after it still separates press and release.
  for (int i = 1; i <= kSteps && !(way == Point()); ++i) {
    fingers.moved(0, at + way * (double(i) / kSteps));
    step(kFrame);
  }
  step(kFrame);
  fingers.ended(0, at + way);
  step(kFrame);
}

// ---- finding and reading nodes

Node* ClientTest::find(std::string_view nameOrText, bool isText) {
  // The first match of all, returned if no panel shows one, so that the caller can tell hidden
  // from absent.
  Node* hidden = nullptr;
  for (Node* panel : panelsFromTop()) {
    Node* shown = nullptr;
    eachNode(*panel, [&](Node& n) {
      bool fits = isText ? dynamic_cast<Text*>(&n) && text(n) == nameOrText
                         : n.nameKey() && n.nameKey() == Key::known(nameOrText);
      if (!fits) return;
      if (!shown && n.isShown()) shown = &n;
      if (!hidden) hidden = &n;
    });
    if (shown) return shown;
  }
  return hidden;
}

Node& ClientTest::node(std::string_view name) {
  if (Node* found = find(name, false)) return *found;
  ADD_FAILURE() << "There is no \"" << name << "\" on the screen";
  return *Stage::get().scene();
}

Node& ClientTest::beside(std::string_view text, std::string_view name) {
  // Climbs from the text and searches below each ancestor in turn, so the match in the smallest
  // common part wins: the button in the same row comes before those of other rows.
  for (Node* n = find(text, true); n; n = n->parent())
    if (Node* found = n->find(name)) return *found;
  ADD_FAILURE() << "There is no \"" << name << "\" beside \"" << text << "\"";
  return *Stage::get().scene();
}

bool ClientTest::isShown(std::string_view name) {
  Node* found = find(name, false);
  return found && found->isShown();
}

std::string ClientTest::text(std::string_view name) { return text(node(name)); }

std::string ClientTest::text(const Node& node) {
  // A label answers for itself, even when empty. Other nodes give the first non-empty text below
  // them, whether it is shown or not.
  if (auto* label = dynamic_cast<const Text*>(&node)) return legible(label->text());
  for (const Ref<Node>& c : node.children()) {
    std::string inside = text(*c);
    if (!inside.empty()) return inside;
  }
  return {};
}

std::vector<std::string> ClientTest::texts() {
  std::vector<std::string> all;
  eachNode(*Stage::get().scene(), [&](Node& n) {
    if (dynamic_cast<Text*>(&n) && n.isShown() && !text(n).empty()) all.push_back(text(n));
  });
  return all;
}

bool ClientTest::reads(std::string_view part) {
  for (const std::string& t : texts())
    if (t.find(part) != t.npos) return true;
  return false;
}

// ---- observing the client

std::vector<Table> ClientTest::sent(MessageName name) const {
  std::vector<Table> found;
  for (const Table& message : messages_)
    if (message["msg"] == name.text()) found.push_back(message);
  return found;
}

void ClientTest::noteAsked(basePanel& panel, std::string_view operation, const Args& args) {
  // A freed panel leaves its weak reference empty, so a new panel at the same address gets its own
  // entry. The name is stored apart because entries outlive their panels.
  auto known = std::ranges::find_if(asked_, [&](auto& a) { return a.panel.get() == &panel; });
  if (known == asked_.end()) known = asked_.insert(known, {&panel, panel.className()});
  if (operation == "show") {
    known->isShown = true;
  } else {
    Args data;
    for (const Value& value : args) data.push_back(withoutObjects(value));
    known->calls.push_back({std::string(operation), data});
  }
}

std::string ClientTest::opened() const {
  std::string all;
  for (const Asked& asked : asked_) {
    if (!asked.isShown) continue;
    std::string data, calls;
    for (const Asked::Call& call : asked.calls) {
      std::string args = json::write(Table::listOf(call.args));
      // Swaps the brackets of the list for parentheses: `[3]` becomes `(3)`.
      args = "(" + args.substr(1, args.size() - 2) + ")";
      // The data goes right behind the name whenever `initData` was called, and its last call
      // counts; other calls keep their order.
      call.operation == "initData" ? data = args : calls += "." + call.operation + args;
    }
    all += (all.empty() ? "" : " ") + asked.name + data + calls;
  }
  return all;
}

std::vector<Args> ClientTest::opened(std::string_view name) const {
  std::vector<Args> all;
  for (const Asked& asked : asked_) {
    if (!asked.isShown || asked.name != name) continue;
    // Stays empty for a screen that was shown without `initData`.
    Args data;
    for (const Asked::Call& call : asked.calls)
      if (call.operation == "initData") data = call.args;
    all.push_back(data);
  }
  return all;
}

void ClientTest::forget() {
  messages_.clear();
  // A panel that is still open gets a new entry at its next call, which isn't listed until the
  // panel is shown again.
  asked_.clear();
}

void ClientTest::replies(ReplyWay way) {
  replyWay = [way](std::string_view) { return way; };
}

std::vector<std::string> ClientTest::errors() {
  std::vector<std::string> all = log_.errors();
  log_.clear();
  return all;
}
