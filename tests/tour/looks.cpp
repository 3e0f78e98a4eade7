#include "tour/looks.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>
#include <regex>

#include "app/common/language/i18n.h"
#include "app/scene/mapPane.h"
#include "engine/gpu/canvas.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/hiddenMask.h"
#include "engine/scene/node.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/text/text.h"
#include "engine/text/textFit.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"
#include "engine/widgets/textField.h"

namespace {

constexpr double kSlack = 3;  // the pictures of letters have a transparent border
constexpr double kLeastType = 15, kLeastOnTablets = 13;
constexpr double kLeastPhoneHeight = 960;  // lower screens are those of tablets, which are larger
constexpr double kNarrowest = 0.7;
constexpr double kLeastOpacity = 0.3;          // anything fainter can't be read
constexpr int kFewPictures = 3;                // no more than a frame with its close button
constexpr double kFrameWidth = 300;            // narrower pictures are badges or icons, not frames
constexpr std::string_view kWritten = "<u >";  // markup in a player's name, from the samples
constexpr double kBackdrop = 600;              // larger buttons are meant to be covered

Rect common(const Rect& a, const Rect& b) {
  const double x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::min(a.right(), b.right()) - x, std::min(a.top(), b.top()) - y};
}
bool isEmpty(const Rect& r) { return r.width <= 0 || r.height <= 0; }

// How far a box extends beyond another, horizontally and vertically.
Size excess(const Rect& box, const Rect& around) {
  return {std::max(around.x - box.x, box.right() - around.right()),
          std::max(around.y - box.y, box.top() - around.top())};
}

// Records where letters are drawn, which a label's box doesn't tell.
struct Letters : Canvas {
  std::vector<Rect> boxes;
  Transform same;
  Color tint() const override { return {}; }
  const Transform& transform() const override { return same; }
  void quads(Texture*, const Vertex* v, int count) override {
    for (int i = 0; i + 3 < count; i += 4)
      boxes.push_back({v[i].x, v[i].y, v[i + 2].x - v[i].x, v[i + 2].y - v[i].y});
  }
  void triangles(Texture*, const Vertex*, int) override {}
  void clip(const Rect&) override {}
  void unclip() override {}
};

// What applies to a node because of its ancestors.
struct Surroundings {
  Rect clip;
  bool scrollsAcross = false, scrollsUp = false;  // the player can scroll the rest into view
  std::optional<Rect> content;                    // bounds of everything that scrolls
  bool moves = false;
  bool comesNearer = false;  // on a map that the player can enlarge
  double opacity = 1;
  std::string allowed;
};

struct Label {
  const Text* node;
  Surroundings around;
  std::string text;
  Rect box;  // the box around the label's letters
  std::vector<Rect> letters;
};

struct Target {
  Node* node;
  Surroundings around;
};

using Places = std::map<const Node*, Transform>;

void takePlaces(const Node& node, Places& places) {
  places[&node] = node.toWorld();
  for (const Ref<Node>& child : node.children()) takePlaces(*child, places);
}

bool isSame(const Transform& a, const Transform& b) {
  const auto near = [](double x, double y) { return std::abs(x - y) < 0.001; };
  return near(a.a, b.a) && near(a.b, b.b) && near(a.c, b.c) && near(a.d, b.d) && near(a.tx, b.tx) &&
         near(a.ty, b.ty);
}

class Looks {
 public:
  explicit Looks(Places before) : before_(std::move(before)) {}

  std::vector<std::string> go() {
    Node* scene = Stage::get().scene();
    if (!scene) return {};
    const Display& display = Stage::get().display();
    walk(*scene, {{0, 0, display.width, display.height}});
    const bool isBareFrame = widestPicture_ > kFrameWidth && pictures_ <= kFewPictures;
    if (labels_.empty() && (!pictures_ || isBareFrame)) tell("empty", *scene, {}, "no label");
    for (const Label& label : labels_) checkWords(label), checkPlace(label), checkWhole(label);
    checkOverlaps();
    for (const Target& target : targets_) checkTarget(target);
    return std::move(flaws_);
  }

 private:
  void tell(const char* check, const Node& node, const Surroundings& around, std::string detail) {
    if (around.allowed.find(check) != std::string::npos) return;
    std::ranges::replace(detail, '\n', ' ');
    std::string path;
    // Uses the nearest nodes that have a name, since lists are full of nodes without one.
    for (const Node* n = &node; n && std::ranges::count(path, '/') < 2; n = n->parent())
      if (!n->name().empty()) path = n->name() + (path.empty() ? "" : "/" + path);
    const std::string flaw = std::string(check) + ": " + path + ": " + detail;
    if (!std::ranges::count(flaws_, flaw)) flaws_.push_back(flaw);
  }

  void walk(Node& node, Surroundings around) {
    if (isHidden(node)) return;
    around.opacity *= node.opacity() / 255;
    around.moves |= node.hasActions();
    around.comesNearer |= dynamic_cast<mapPane*>(&node) != nullptr;
    if (const Value allowed = node.field("allows"); !allowed.isNothing())
      around.allowed += " " + allowed.text();
    if (node.clips()) {
      const Rect clip = common(around.clip, node.worldBox());
      around.clip = clip;
    }
    if (auto* list = dynamic_cast<ScrollView*>(&node)) {
      around.scrollsAcross |= list->innerSize().width > list->width() + 1;
      around.scrollsUp |= list->innerSize().height > list->height() + 1;
      around.content = list->inner().worldBox();
    } else if (node.dragArea()) {
      around.scrollsAcross = around.scrollsUp = true;
    }
    if (around.opacity > kLeastOpacity) note(node, around);
    for (const Ref<Node>& child : node.children()) walk(*child, around);
  }

  void note(Node& node, Surroundings around) {
    // A timeline runs on the root of its layout, but most nodes in it don't move.
    if (const auto before = before_.find(&node); around.moves && before != before_.end())
      around.moves = !isSame(before->second, node.toWorld());
    if (auto* text = dynamic_cast<Text*>(&node)) return noteLabel(*text, around);
    const bool acts = node.touchHandler() || dynamic_cast<TextField*>(&node);
    if (acts && node.isTouchEnabled() && !node.dragArea()) targets_.push_back({&node, around});
    auto* sprite = dynamic_cast<Sprite*>(&node);
    auto* image = dynamic_cast<Image*>(&node);
    if (image) checkBehind(*image, around);
    const bool hasPicture =
        (sprite && !sprite->frameName().empty()) || (image && !image->frameName().empty());
    const Rect seen = common(node.worldBox(), around.clip);
    if (!hasPicture || isEmpty(seen)) return;
    ++pictures_;
    widestPicture_ = std::max(widestPicture_, seen.width);
  }

  // Reports the buttons that were drawn before this picture and are hidden behind it.
  void checkBehind(const Image& picture, const Surroundings& around) {
    if (!picture.frame() || !picture.frame()->isOpaque || around.opacity < 1) return;
    const Rect hidden = common(picture.worldBox(), around.clip);
    for (const Target& target : targets_) {
      const bool scrolls = target.around.scrollsAcross || target.around.scrollsUp;
      const bool isOwn = &picture == target.node || picture.isInside(target.node);
      if (scrolls || isOwn || !dynamic_cast<Button*>(target.node)) continue;
      const Rect box = common(target.node->worldBox(), target.around.clip);
      const Size out = excess(box, hidden), room = excess(hidden, box);
      // A selected tab lies over its plain version.
      const bool isSameSize = room.width < kSlack && room.height < kSlack;
      if (!isEmpty(box) && !isSameSize && out.width < kSlack && out.height < kSlack)
        tell("covered", *target.node, target.around, "behind " + picture.name());
    }
  }

  void noteLabel(Text& text, const Surroundings& around) {
    Letters letters;
    text.draw(letters);
    if (letters.boxes.empty()) return;
    Label label{&text, around, text.text()};
    for (const Rect& letter : letters.boxes) {
      label.letters.push_back(text.toWorld()(letter));
      label.box =
          label.letters.size() == 1 ? label.letters[0] : label.box.united(label.letters.back());
    }
    labels_.push_back(std::move(label));
  }

  void checkWords(const Label& l) {
    static const std::regex key(R"((^|[\s>])[a-z][A-Za-z0-9]*(_[A-Za-z0-9]+)+($|[\s<]))");
    static const std::regex hole(R"(\{\w*\}|%[sd]|(^|[\s(:+/-])(nil|nan|inf|null)($|[\s).,%/]))");
    static const std::regex tag("<[^>]*>");
    const bool isObeyed = l.node->isMarkup() && l.text.find(kWritten) != std::string::npos;
    const bool isGarbled = !l.node->isMarkup() && l.text.find("&lt;u ") != std::string::npos;
    if (isObeyed || isGarbled)
      tell("unfilled", *l.node, l.around, "a player's own tag in " + l.text);
    std::string words = l.node->isMarkup() ? std::regex_replace(l.text, tag, "") : l.text;
    if (const std::size_t at = words.find(kWritten); at != std::string::npos)
      words.erase(at, kWritten.size());
    if (std::regex_search(words, key)) tell("key", *l.node, l.around, words);
    if (std::regex_search(words, hole) || std::regex_search(words, tag))
      tell("unfilled", *l.node, l.around, words);
    checkBreaks(l);
    if (l.around.moves || l.around.comesNearer) return;
    const Transform t = l.node->toWorld();
    // A text may be squeezed sideways to `kNarrowest` of its width before it counts as smaller.
    const double scale = std::min(std::hypot(t.a, t.b) / kNarrowest, std::hypot(t.c, t.d));
    const double size = l.node->fontSize() * scale;
    const bool isTablet = Stage::get().display().height < kLeastPhoneHeight;
    const double least = isTablet ? kLeastOnTablets : kLeastType;
    if (size < least - 0.01 && !isEmpty(common(l.box, l.around.clip)))
      tell("small", *l.node, l.around, std::to_string(int(size)) + " points: " + words);
  }

  void checkBreaks(const Label& l) {
    const double room = l.node->textArea().width;
    if (room <= 0 || l.node->isMarkup()) return;
    if (widestWord(l.text, l.node->style()) > room + 1) tell("broken", *l.node, l.around, l.text);
  }

  void checkPlace(const Label& l) {
    if (l.around.moves) return;
    const Size out = excess(l.box, l.around.clip);
    const double beyond =  // beyond the end of the list
        l.around.content ? excess(l.box, *l.around.content).height : 0;
    const double most =
        std::max(l.around.scrollsAcross ? 0 : out.width, l.around.scrollsUp ? beyond : out.height);
    if (most > kSlack) tell("outside", *l.node, l.around, l.text);
  }

  void checkWhole(const Label& l) {
    const Size area = l.node->textArea();
    if (area.height <= 0) return;
    const Ref<Node> copy = l.node->clone();
    Text& whole = static_cast<Text&>(*copy);
    whole.setTextArea({area.width, 0});
    if (whole.lineCount() > l.node->lineCount()) tell("cut", *l.node, l.around, l.text);
  }

  void checkOverlaps() {
    for (std::size_t i = 0; i < labels_.size(); ++i)
      for (std::size_t j = i + 1; j < labels_.size(); ++j) {
        const Label &a = labels_[i], &b = labels_[j];
        const Rect seen = common(common(a.box, b.box), common(a.around.clip, b.around.clip));
        if (isEmpty(seen) || a.around.moves || b.around.moves) continue;
        // A selected tab lies over its plain version.
        if (a.text == b.text && seen.width > a.box.width - 2 * kSlack) continue;
        Surroundings both = a.around;
        both.allowed += b.around.allowed;
        if (doMeet(a, b, seen)) tell("overlap", *a.node, both, a.text + " | " + b.text);
      }
  }

  static bool doMeet(const Label& a, const Label& b, const Rect& seen) {
    for (const Rect& p : a.letters)
      for (const Rect& q : b.letters) {
        const Rect both = common(common(p, q), seen);
        if (both.width > kSlack + 1 && both.height > kSlack + 1) return true;
      }
    return false;
  }

  void checkTarget(const Target& target) {
    const Rect box = target.node->worldBox();
    const Rect& clip = target.around.clip;
    if (isEmpty(box) || (box.width > kBackdrop && box.height > kBackdrop)) return;
    const Point middle{box.x + box.width / 2, box.y + box.height / 2};
    if (!clip.contains(middle)) {
      const Size out = excess({middle.x, middle.y, 0, 0}, clip);
      const std::optional<Rect>& content = target.around.content;
      const bool isReached = (out.width <= 0 || target.around.scrollsAcross) &&
                             (out.height <= 0 || target.around.scrollsUp) &&
                             (!content || content->contains(middle));
      if (!isReached && !target.around.moves)
        tell("outside", *target.node, target.around, "a button");
      return;
    }
    TouchDispatcher& fingers = TouchDispatcher::get();
    fingers.began(0, middle);
    const std::vector<Node*> hearers = fingers.hearers(0);
    fingers.canceled(0);
    const bool isHeard = std::ranges::count(hearers, target.node) ||
                         (!hearers.empty() && hearers[0]->isInside(target.node));
    if (!isHeard && !hearers.empty())
      tell("covered", *target.node, target.around, "by " + hearers[0]->name());
  }

  Places before_;
  std::vector<Label> labels_;
  std::vector<Target> targets_;
  std::vector<std::string> flaws_;
  int pictures_ = 0;
  double widestPicture_ = 0;
};

}  // namespace

std::vector<std::string> flawsOfScene(const Fn<void()>& wait) {
  Places before;
  if (const Node* scene = Stage::get().scene(); wait && scene) {
    takePlaces(*scene, before);
    wait();
  }
  return Looks(std::move(before)).go();
}
