/*
 * Gathers lines about requests, panels, log messages and texts, and writes them below the action
 * that caused them. While a page exists, it listens through `decideRequest` and `panelAsked`,
 * whose calls add to `heard_` as they happen. `write` then adds the log and the changes in the
 * texts, puts everything into the file and empties `heard_`. The hooks and the two pointers below
 * are shared by the whole program, so only one page may exist at a time.
 */
#include "tour/diaryPage.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "app/common/device/coreHooks.h"
#include "app/common/panels/basePanel.h"
#include "engine/scene/hiddenMask.h"
#include "engine/scene/stage.h"
#include "engine/system/json.h"
#include "engine/text/text.h"

namespace {

constexpr int kDeepest = 30;  // tables may contain themselves

DiaryPage* writing = nullptr;
// The function that decided requests before the page took its place. `hear` passes each request on
// to it.
Answer (*realm)(std::string_view, const Args&) = nullptr;

// A copy with its fields in alphabetical order.
Value inOrder(const Value& value, int depth = 0) {
  // Functions and objects are replaced by words or a class name, which are equal in two runs.
  if (value.isFunction()) return "a function";
  if (const Object* object = value.object()) {
    const auto* view = dynamic_cast<const View*>(object);
    return view ? view->className() : "an object";
  }
  if (!value.isTable()) return value;
  if (depth > kDeepest) return "…";
  Table ordered;
  std::map<std::string, Value> fields;
  const Table table = value.table();
  for (const Value& element : table.values()) ordered.push(inOrder(element, depth + 1));
  // The elements of the list part are already in `ordered`. Only the other keys go through the
  // map, which sorts them as text.
  for (const Table::Entry& entry : table)
    if (!ordered.has(entry.key)) fields.emplace(entry.key.text(), inOrder(entry.value, depth + 1));
  for (const auto& [name, field] : fields) ordered.set(name, field);
  return ordered;
}

std::string written(const Args& values) {
  const std::string text = json::write(inOrder(Table::listOf(values)), json::Empty::List);
  // Cuts off the brackets of the outer list: the arguments 1 and 2, written as [1,2], become 1,2.
  return text.substr(1, text.size() - 2);
}

Color mixed(Color a, Color b) {
  // 255 leaves the other part as it is, while 128 with 128 gives 16384 / 255 = 64.
  const auto part = [](int x, int y) { return std::uint8_t(x * y / 255); };
  return {part(a.r, b.r), part(a.g, b.g), part(a.b, b.b)};
}

std::string lineOf(const Text& label, const std::string& place, Color tint) {
  const Color color = mixed(label.textColor(), tint);
  char colorText[8];
  std::snprintf(colorText, sizeof colorText, "%02x%02x%02x", color.r, color.g, color.b);
  std::string text = label.text();
  // Keeps a label on one line of the page. The inserted text holds no line break, so the search
  // can go on from the same position.
  for (std::size_t at = 0; (at = text.find('\n', at)) != text.npos;) text.replace(at, 1, "\\n");
  return place + ": " + text + "  #" + colorText;
}

struct Label {
  Point at;
  std::string line;
};

// Collects the labels, each with its own name and that of the node that holds it.
void collect(const Node& node, const Node* except, const std::string& holder, Color tint,
             std::vector<Label>& labels) {
  if (&node == except || isHidden(node) || node.opacity() <= 0) return;
  const std::string name = node.name();
  const Color own = mixed(node.color(), tint);
  if (auto* label = dynamic_cast<const Text*>(&node); label && !label->text().empty())
    labels.push_back({label->toWorld(Point{}), lineOf(*label, holder + "/" + name, own)});
  for (const Ref<Node>& child : node.children())
    collect(*child, except, name.empty() ? holder : name, node.colorCascades() ? own : tint,
            labels);
}

// The texts from top to bottom. They are sorted by place, since the order in which a list's rows
// were made may depend on addresses.
std::vector<std::string> read(const Node& node, const Node* except = nullptr) {
  std::vector<Label> labels;
  collect(node, except, "", {}, labels);
  std::ranges::stable_sort(labels, [](const Label& a, const Label& b) {
    // The greatest y comes first. Rounding puts labels at 99.8 and 100.2 into the same row, where
    // x decides, and the stable sort keeps the tree's order for equal places.
    return std::pair(-std::lround(a.at.y), a.at.x) < std::pair(-std::lround(b.at.y), b.at.x);
  });
  std::vector<std::string> lines;
  for (Label& label : labels) lines.push_back(std::move(label.line));
  return lines;
}

// Looks at the parents too, because `read` starts at the screen itself and wouldn't notice that
// something around it is hidden.
bool isCovered(const Node& node) {
  for (const Node* n = &node; n; n = n->parent())
    if (isHidden(*n)) return true;
  return false;
}

// Removes the digits from a line with a time in it, so that a running countdown doesn't count as a
// change.
std::string withoutTime(std::string line) {
  const auto isFigure = [](char c) { return c >= '0' && c <= '9'; };
  // One time is enough to remove all digits of the line: "Text_time: 05:40:00" becomes "Text_time:
  // ::". The bounds keep both neighbours within the line, also after it has shrunk.
  for (std::size_t at = 1; at + 1 < line.size(); ++at)
    if (line[at] == ':' && isFigure(line[at - 1]) && isFigure(line[at + 1]))
      std::erase_if(line, isFigure);
  return line;
}

// The lines that `others` lacks, each as often as it is missing there.
std::vector<std::string> without(const std::vector<std::string>& lines,
                                 const std::vector<std::string>& others) {
  std::map<std::string, int> known;
  for (const std::string& line : others) ++known[withoutTime(line)];
  std::vector<std::string> rest;
  // If `others` has a line once and `lines` has it three times, two are returned. Lines are
  // compared without times but returned with them.
  for (const std::string& line : lines)
    if (--known[withoutTime(line)] < 0) rest.push_back(line);
  return rest;
}

}  // namespace

DiaryPage::DiaryPage(const std::string& file) : file_(std::fopen(file.c_str(), "w")) {
  if (!file_) logError("the diary can't write " + file);
  writing = this;
  realm = std::exchange(decideRequest, hear);
  coreHooks().panelAsked = [this](basePanel& panel, std::string_view operation, const Args& data) {
    const bool isShown = operation == "show";
    heard_.push_back(isShown ? "opens " + panel.className()
                             : "tells " + panel.className() + "." + std::string(operation) + " " +
                                   written(data));
  };
}

DiaryPage::~DiaryPage() {
  coreHooks().panelAsked = {};
  // Comes before `writing` is cleared, because `hear` uses that pointer unchecked.
  decideRequest = realm;
  writing = nullptr;
  if (file_) std::fclose(file_);
}

Answer DiaryPage::hear(std::string_view request, const Args& values) {
  // Remembers the index, since `realm` may cause further lines before it returns. The request's
  // line then isn't the last, and a reference to it could have become invalid.
  const std::size_t place = writing->heard_.size();
  writing->heard_.push_back("asks " + std::string(request) + " " + written(values));
  const Answer answer = realm(request, values);
  if (!answer.isDone()) writing->heard_[place] += " refused: " + answer.error();
  return answer;
}

// Leaves `onScreen_` and `over_` alone, so that a screen opened again is compared with its texts
// as last read.
void DiaryPage::beginHere() {
  heard_.clear();
  log_.clear();
}

void DiaryPage::tellLog() {
  for (const LogRecorder::Line& line : log_.lines())
    if (line.level != LogLevel::Note) heard_.push_back("log: " + line.text);
  log_.clear();
}

bool DiaryPage::tellTexts(const Node* screen) {
  const Node* scene = Stage::get().scene();
  const Lines over = scene ? read(*scene, screen) : Lines();
  if (!screen) heard_.push_back("closes");
  // The texts of a covered or closed screen stay as they were, to be compared when it shows again.
  const Lines shown = !screen || isCovered(*screen) ? onScreen_ : read(*screen);
  const Lines gone = without(onScreen_, shown), fresh = without(shown, onScreen_);
  for (const std::string& line : gone) heard_.push_back("- " + line);
  for (const std::string& line : fresh) heard_.push_back("+ " + line);
  for (const std::string& line : without(over, over_)) heard_.push_back("+ " + line);
  onScreen_ = shown;
  over_ = over;
  return !gone.empty() || !fresh.empty();
}

bool DiaryPage::write(const std::string& deed, const Node* screen) {
  tellLog();
  const bool hasChanged = tellTexts(screen);
  if (!file_ || heard_.empty()) return hasChanged;
  std::fprintf(file_, "%s\n", deed.c_str());
  for (const std::string& line : heard_) std::fprintf(file_, "  %s\n", line.c_str());
  std::fflush(file_);  // so that it survives a crash
  heard_.clear();
  return hasChanged;
}
