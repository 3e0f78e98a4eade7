#include "engine/layout/layout.h"

#include <algorithm>
#include <map>
#include <memory>
#include <unordered_map>
#include <utility>

#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/layout/layoutKind.h"
#include "engine/layout/timelineData.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/scene/arrangement.h"
#include "engine/scene/view.h"
#include "engine/system/files.h"
#include "engine/system/json.h"
#include "engine/system/readAgain.h"

namespace {

const std::string kFolder = "layouts";
constexpr Size kDesignSize{640, 960};

LayoutRules rules;

// The file of each layout, by the layout's name.
using FileIndex = std::map<std::string, std::string, std::less<>>;

FileIndex findFiles() {
  FileIndex index;
  for (const files::Entry& feature : files::list(kFolder)) {
    if (!feature.isFolder) continue;
    std::string folder = kFolder + "/" + feature.name;
    for (const files::Entry& file : files::list(folder)) {
      if (!file.name.ends_with(".json")) continue;
      std::string path = folder + "/" + file.name;
      auto [at, isNew] = index.emplace(file.name.substr(0, file.name.size() - 5), path);
      if (!isNew) logError(path + ": the layout also stands in " + at->second);
    }
  }
  return index;
}

// The edges of the layout from which a node keeps its distance when the layout is used in another
// size. With neither of two opposite edges the node keeps its distance from the middle; with both
// it grows.
struct Edges {
  std::size_t child;  // index among the root's children
  bool left, right, bottom, top;
};

struct Layout {
  Ref<Node> tree;  // the original of all copies; null for a bad file
  Ref<TimelineData> timeline;
  std::vector<Edges> edges;

  Ref<Node> copy(Size size) const;
};

// Adjusts a position and a length along one axis after the space around them grew by `growth`.
void follow(double& at, double& length, double anchor, double growth, bool isNearKept,
            bool isFarKept) {
  if (isNearKept && isFarKept) {
    length += growth;
    at += anchor * growth;
  } else if (!isNearKept) {
    at += isFarKept ? growth : growth / 2;
  }
}

Ref<Node> Layout::copy(Size size) const {
  Ref<Node> node = tree->clone();
  if (size == Size() || size == node->size()) return node;
  const double wider = size.width - node->width(), higher = size.height - node->height();
  node->setSize(size);
  for (const Edges& e : edges) {
    Node& child = *node->children()[e.child];
    Point place = child.position();
    Size own = child.size();
    follow(place.x, own.width, child.anchor().x, wider, e.left, e.right);
    follow(place.y, own.height, child.anchor().y, higher, e.bottom, e.top);
    if (own != child.size()) child.setSize(own);
    child.setPosition(place);
  }
  return node;
}

// Everything that has been read from files.
struct Library {
  explicit Library(FileIndex files) : files(std::move(files)) {}
  std::string folder = files::resourceFolder();
  FileIndex files;
  std::unordered_map<std::string, Layout> layouts;  // by the names of their files
  Table styles = json::readFileIfAny(kFolder + "/styles.json");
};

std::unique_ptr<Library>& libraryPlace() {
  static auto* place = new std::unique_ptr<Library>;
  return *place;
}

Library& library() {
  auto& place = libraryPlace();
  if (!place) place = std::make_unique<Library>(findFiles());
  return *place;
}

const std::string* fileOf(std::string_view name) {
  const FileIndex& index = library().files;
  if (rules.prefix) {
    auto own = index.find(rules.prefix() + std::string(name));
    if (own != index.end()) return &own->second;
  }
  auto found = index.find(name);
  return found == index.end() ? nullptr : &found->second;
}

const Layout* layoutOf(std::string_view name);

bool hasToken(std::string_view name, std::string_view token) {
  for (std::size_t at = name.find(token); at != name.npos; at = name.find(token, at + 1)) {
    bool begins = at == 0 || name[at - 1] == '_';
    std::size_t end = at + token.size();
    if (begins && (end == name.size() || name[end] == '_')) return true;
  }
  return false;
}

// The class that a name refers to: "commonFramTitle" for "Top_CCS_commonFramTitle_node".
std::string_view subViewClass(std::string_view name) {
  constexpr std::string_view kMark = "CCS_";
  std::size_t at = name.find(kMark);
  if (at == name.npos || (at > 0 && name[at - 1] != '_')) return {};
  name.remove_prefix(at + kMark.size());
  return name.substr(0, name.find('_'));
}

}  // namespace

class LayoutReader {
 public:
  explicit LayoutReader(const std::string& file) : file_(file) {}

  Layout read() {
    Table content = json::readFile(file_);
    if (content.isEmpty()) return {};
    isMirrored_ = rules.isMirrored && rules.isMirrored();
    LayoutLine line = lineOf(content, "");
    Ref<Node> root = buildLayout(line, "");
    if (!root) {
      root = make<Node>();
      // The size may be 0; the children are then placed around the root's origin.
      bool hasSize = line.has("size");
      Size size = line.takeSize();
      root->setSize(hasSize ? size : kDesignSize);
    }
    setLook(line, *root);
    Ref<TimelineData> timeline;
    if (line.has("timeline"))
      timeline = TimelineData::read(line.value("timeline").table(),
                                    [&](const std::string& what) { line.report(what); });
    finish(line, *root);
    return isWhole_ ? Layout{root, timeline, edgesIn(*root)} : Layout();
  }

 private:
  LayoutLine lineOf(const Table& own, const std::string& path) {
    LayoutLine line;
    line.own_ = own;
    line.file_ = file_;
    line.path_ = path;
    line.isMirrored_ = isMirrored_;
    std::string style = own["style"].text();
    line.known_.insert("style");
    if (!style.empty()) {
      Value found = library().styles[style];
      if (found.isNothing()) line.report("there is no style \"" + style + "\"");
      line.style_ = found.table();
    }
    return line;
  }

  // Builds a node from its line, which begins with the node's name and place.
  Ref<Node> build(const Table& own, Node& parent, const std::string& path) {
    if (own.isEmpty()) return nullptr;
    auto [key, place] = *own.begin();
    std::string name = key.text();
    // The longer form {"name": NAME, "at": PLACE}, for names that are also keywords of the format.
    if (name == "name") {
      name = place.text();
      place = own["at"];
    }
    LayoutLine line = lineOf(own, path.empty() ? name : path + "/" + name);
    line.known_.insert({key.text(), "at"});
    line.place_ = place;

    // "FNoChange" in its name keeps a node and everything inside it from being mirrored.
    bool isFixed = hasToken(name, "FNoChange");
    bool isFlipped = isMirrored_ && !isFixed && hasToken(name, "FLIP");
    bool wasMirrored = std::exchange(isMirrored_, isMirrored_ && !isFixed && !isFlipped);
    line.isMirrored_ = isMirrored_;
    Ref<Node> node = buildKind(line, name);
    node->setName(name);
    setLook(line, *node);
    finish(line, *node);
    setPlace(place, parent, *node);
    if (wasMirrored && !isFixed) mirror(*node, parent.width(), isFlipped);
    isMirrored_ = wasMirrored;
    return node;
  }

  Ref<Node> buildKind(LayoutLine& line, const std::string& name) {
    if (Ref<Node> inner = buildLayout(line, name)) return inner;
    const LayoutKind* kind = nullptr;
    if (line.has("kind")) {
      kind = LayoutKind::find(line.word("kind"));
      if (!kind) line.report("there is no kind \"" + line.word("kind") + "\"");
    } else {
      kind = LayoutKind::ofName(name);
      if (!kind && line.has("frame")) kind = LayoutKind::find("Image");
      if (!kind && line.has("text")) kind = LayoutKind::find("Text");
    }
    if (!kind) return make<Node>();
    line.kindStyle_ = library().styles[kind->name].table();
    return kind->build(line);
  }

  // Builds another layout in place of a node.
  Ref<Node> buildLayout(LayoutLine& line, const std::string& name) {
    std::string layout = line.word("layout");
    if (layout.empty()) {
      layout = subViewClass(name);
      // Without a layout for the class, the node is built from what its own line contains.
      const bool hasOwn = line.has("kind") || line.has("children") || !ViewClass::find(layout);
      if (hasOwn && !hasLayout(layout)) return nullptr;
    }
    const Layout* inner = layoutOf(layout);
    if (inner && inner->tree) return inner->copy(line.takeSize());
    line.report("the layout \"" + layout + "\" can't stand here");
    isWhole_ = false;
    return nullptr;
  }

  void setLook(LayoutLine& line, Node& node) {
    if (!line.isSizeTaken_) {
      Size size = line.takeSize();
      if (size.width > 0 || size.height > 0) node.setSize(size);
    }
    if (line.has("anchor")) node.setAnchor(line.point("anchor"));
    Point scale = line.point("scale", {node.scaleX(), node.scaleY()});
    node.setScale(scale.x, scale.y);
    if (line.has("rotation")) node.setRotation(line.number("rotation"));
    if (line.has("opacity")) node.setOpacity(line.number("opacity"));
    if (line.has("color")) node.setColor(line.color("color"));
    if (!line.isOn("visible", true)) node.setVisible(false);
    if (line.has("z")) node.setZ(int(line.number("z")));
    if (line.has("tag")) node.setTag(int(line.number("tag")));
    if (line.has("touch")) node.setTouchEnabled(line.isOn("touch"));
    if (line.has("swallow")) node.setSwallowsTouches(line.isOn("swallow"));
    if (line.has("adapt")) node.setAdaptConfig(line.word("adapt"));
    if (line.has("allows")) node.fields().set("allows", line.word("allows"));
    if (line.has("edges")) edges_.emplace_back(&node, line.word("edges"));
  }

  // Returns how the root's children follow a change of the root's size. A child whose line names no
  // edges keeps its distance from the left and lower edges; where places are mirrored, from the
  // right and lower ones.
  std::vector<Edges> edgesIn(const Node& root) const {
    const bool isMirrored = rules.isMirrored && rules.isMirrored();
    std::vector<Edges> all;
    for (std::size_t i = 0; i < root.children().size(); ++i) {
      const Node* child = root.children()[i].get();
      auto named = std::find_if(edges_.begin(), edges_.end(),
                                [&](const auto& entry) { return entry.first == child; });
      if (named == edges_.end() && !isMirrored) continue;
      const std::string words = named == edges_.end() ? "left bottom" : named->second;
      auto has = [&](const char* edge) { return words.find(edge) != words.npos; };
      Edges e{i, has("left"), has("right"), has("bottom"), has("top")};
      if (isMirrored) std::swap(e.left, e.right);
      all.push_back(e);
    }
    return all;
  }

  // Adds the children and arranges them.
  void finish(LayoutLine& line, Node& node) {
    Node& content = node.holder();
    const Value children = line.value("children");
    if (children.isText()) {
      addChildrenOf(children.text(), line, content);
    } else {
      addChildren(children.table(), line, content);
    }
    arrange(line, content);
    for (const Table::Entry& e : line.own_) {
      if (!line.known_.count(e.key.text()))
        line.report("\"" + e.key.text() + "\" means nothing here");
    }
  }

  void addChildren(const Table& children, const LayoutLine& line, Node& content) {
    for (const Value& child : children.values())
      if (Ref<Node> built = build(child.table(), content, line.path_)) content.addChild(built);
  }

  // Adds the same children as in another layout, which must not contain itself.
  void addChildrenOf(const std::string& layout, LayoutLine& line, Node& content) {
    const std::string* file = fileOf(layout);
    if (!file || std::ranges::find(shared_, layout) != shared_.end())
      return line.report("the children of \"" + layout + "\" can't stand here");
    shared_.push_back(layout);
    addChildren(json::readFile(*file)["children"].table(), line, content);
    shared_.pop_back();
  }

  void arrange(LayoutLine& line, Node& node) {
    Arrangement a;
    if (line.has("row")) {
      a.kind = Arrangement::Kind::Row;
      a.gap.width = line.number("row");
    } else if (line.has("column")) {
      a.kind = Arrangement::Kind::Column;
      a.gap.height = line.number("column");
    } else if (line.has("grid")) {
      a.kind = Arrangement::Kind::Grid;
      Value grid = line.value("grid");
      a.columns = grid.isTable() ? grid[1].integer(1) : grid.integer(1);
      a.gap = {grid[2].num(), grid[3].num(grid[2].num())};
    } else {
      return;
    }
    a.align = line.choice("align", {"left", "center", "right"}, 1) / 2.0;
    a.padding = line.number("padding");
    a.isMirrored = isMirrored_;
    if (isMirrored_) a.align = 1 - a.align;
    a.isFitted = node.size() == Size();
    if (a.isFitted && !line.has("anchor")) node.setAnchor(0.5, 0.5);
    node.setArrangement(a);
  }

  // Sets the node's position in its parent. A node without a place is centred.
  void setPlace(const Value& place, const Node& parent, Node& node) {
    if (place.table().size() >= 2) {
      node.setPosition(place[1].num(), place[2].num());
    } else {
      Rect box = node.box();
      node.setPosition(node.position() + Point{(parent.width() - box.width) / 2 - box.x,
                                               (parent.height() - box.height) / 2 - box.y});
    }
  }

  void mirror(Node& node, double width, bool isFlipped) {
    node.setX(width - node.x());
    node.setRotation(-node.rotation());
    // A flipped node is mirrored together with everything inside it.
    if (isFlipped) {
      node.setScaleX(-node.scaleX());
    } else {
      node.setAnchor(1 - node.anchor().x, node.anchor().y);
    }
  }

  std::string file_;
  std::vector<std::pair<const Node*, std::string>> edges_;
  std::vector<std::string> shared_;  // the layouts whose children are being built
  bool isMirrored_ = false;
  bool isWhole_ = true;  // no layout inside it is missing
};

namespace {

const Layout* layoutOf(std::string_view name) {
  const std::string* file = fileOf(name);
  if (!file) return nullptr;
  auto known = library().layouts.find(*file);
  if (known != library().layouts.end()) return &known->second;
  // While the file is read, an empty layout stands for it. A layout that contains itself thus gets
  // an error and no endless recursion.
  library().layouts.emplace(*file, Layout());
  Layout layout = LayoutReader(*file).read();
  return &(library().layouts[*file] = layout);
}

}  // namespace

Ref<Node> loadLayout(std::string_view name) {
  const Layout* layout = layoutOf(name);
  if (!layout) throw Error("there is no layout \"" + std::string(name) + "\" in " + kFolder + "/");
  if (!layout->tree) throw Error(*fileOf(name) + " can't be built");
  return layout->tree->clone();
}

Ref<Node> tryLoadLayout(std::string_view name) {
  Ref<Node> tree;
  guarded([&] { tree = loadLayout(name); });
  return tree;
}

Ref<TimelineData> layoutTimeline(std::string_view name) {
  const Layout* layout = layoutOf(name);
  return layout ? layout->timeline : nullptr;
}

LayoutSide layoutSide(const Node& node, const Node& root) {
  if (!rules.isMirrored || !rules.isMirrored()) return LayoutSide::AsWritten;
  for (const Node* n = &node; n && n != &root; n = n->parent()) {
    if (hasToken(n->name(), "FNoChange")) return LayoutSide::AsWritten;
    if (hasToken(n->name(), "FLIP"))
      return n == &node ? LayoutSide::Flipped : LayoutSide::AsWritten;
  }
  return LayoutSide::Mirrored;
}

bool hasLayout(std::string_view name) { return fileOf(name) != nullptr; }

void clearLayouts() { libraryPlace().reset(); }

void rereadLayouts() {
  auto& place = libraryPlace();
  if (!place || place->folder != files::resourceFolder()) return clearLayouts();
  place = std::make_unique<Library>(std::move(place->files));
}

static const ReadAgain changedLayouts("layouts/", [](const auto&) { clearLayouts(); });

void clearLayout(std::string_view name) {
  if (const std::string* file = fileOf(name)) library().layouts.erase(*file);
}

LayoutRules setLayoutRules(const LayoutRules& newRules) {
  rereadLayouts();
  return std::exchange(rules, newRules);
}

std::string LayoutLine::picture(const char* name) {
  std::string plain = word(name), prefix = rules.prefix ? rules.prefix() : std::string();
  if (plain.empty() || prefix.empty() || plain.starts_with(prefix)) return plain;
  std::string own = prefix + plain;
  SpriteFrames& frames = SpriteFrames::get();
  return frames.isLoaded(plain) && !frames.isLoaded(own) ? plain : own;
}

std::string LayoutLine::text(const char* name) {
  std::string text = word(name);
  return rules.text && !text.empty() ? rules.text(text) : text;
}
