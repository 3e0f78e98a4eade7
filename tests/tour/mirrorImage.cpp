#include "tour/mirrorImage.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>

#include "app/common/effects/maps/VornDTMXTiledMap.h"
#include "app/common/language/language.h"
#include "app/common/widgets/HtmlRichText.h"
#include "app/scene/mapPane.h"
#include "app/start/clientRun.h"
#include "app/start/screenOpener.h"
#include "app/start/seclusion.h"
#include "engine/effects/particleSystem.h"
#include "engine/gpu/canvas.h"
#include "engine/layout/layout.h"
#include "engine/scene/hiddenMask.h"
#include "engine/scene/stage.h"
#include "engine/text/text.h"

namespace {

constexpr double kSlack = 25;  // points by which gaps and margins may differ

// The left and right ends of something on the screen.
struct Span {
  double left, right;
};

// Records where a node draws.
struct Area : Canvas {
  explicit Area(const Transform& toWorld) : toWorld(toWorld) {}
  Color tint() const override { return {}; }
  const Transform& transform() const override { return toWorld; }
  void quads(Texture*, const Vertex* v, int count) override { add(v, count); }
  void triangles(Texture*, const Vertex* v, int count) override { add(v, count); }
  void clip(const Rect&) override {}
  void unclip() override {}
  void add(const Vertex* v, int count) {
    for (int i = 0; i < count; ++i) {
      const double x = toWorld(Point{v[i].x, v[i].y}).x;
      span = span ? Span{std::min(span->left, x), std::max(span->right, x)} : Span{x, x};
    }
  }
  const Transform toWorld;
  std::optional<Span> span;
};

// A node as it is drawn, with those inside it.
struct Part {
  std::string name, text;
  std::string words;  // all texts inside the node
  std::optional<Span> span;
  bool isSeen = false;  // the node has content within the screen and the lists around it
  std::vector<Part> parts;
};

bool mayStay(const Node& node) {
  return node.name().find("FNoChange") != std::string::npos ||
         node.field("allows").text().find("mirror") != std::string::npos;
}

// Whether the child is the panel's layout and needn't be mirrored. Then the nodes that the panel
// adds beside the layout needn't be mirrored either.
bool isLayoutThatMayStay(const Ref<Node>& child) {
  return child->name() == "ccsView" && mayStay(*child);
}

// Returns the part of `window` in which the node's children can be seen.
Span windowInside(const Node& node, Span window) {
  if (!node.clips()) return window;
  const double a = node.toWorld()(Point{0, 0}).x, b = node.toWorld()(Point{node.width(), 0}).x;
  return {std::max(window.left, std::min(a, b)), std::min(window.right, std::max(a, b))};
}

Part partOf(Node& node, Span window) {
  Part part{.name = node.name()};
  const auto* text = dynamic_cast<const Text*>(&node);
  // These aren't mirrored: sparks fly at random, a scrolling text follows the direction of its own
  // language, and maps keep north at the top.
  const bool hasOwnWay = dynamic_cast<ParticleSystem*>(&node) || node.view<HtmlRichText>() ||
                         (text && node.hasActions()) || dynamic_cast<mapPane*>(&node) ||
                         dynamic_cast<VornDTMXTiledMap*>(&node);
  if (isHidden(node) || node.opacity() <= 0 || hasOwnWay || mayStay(node) ||
      std::ranges::any_of(node.children(), isLayoutThatMayStay))
    return part;
  if (text) part.text = part.words = text->text();
  Area area(node.toWorld());
  node.draw(area);
  part.span = area.span;
  part.isSeen = area.span && area.span->right > window.left && area.span->left < window.right;
  window = windowInside(node, window);
  for (const Ref<Node>& child : node.children()) {
    part.parts.push_back(partOf(*child, window));
    part.words += part.parts.back().words + "\n";
  }
  return part;
}

// The sample's scene with English texts, so that these have the same length in both directions.
Part sceneOf(const std::string& sample, const std::string& edition, const std::string& language) {
  Seclusion world;
  beginRun({edition, language, 1136});
  if (language != "en") {
    VornDSetGameLanguage("en", false, true);
    rereadLayouts();
  }
  openScreen(sample);
  world.step(1, 0.25);
  Part scene = partOf(*Stage::get().scene(), {0, Stage::get().display().width});
  endRun();
  return scene;
}

bool isNumber(const std::string& text) {
  return !text.empty() && text.find_first_not_of("0123456789.,/KMB ") == text.npos;
}

class Comparison {
 public:
  void compare(const Part& left, const Part& right, std::string path) {
    if (!left.name.empty()) path = path.substr(path.rfind('/') + 1) + "/" + left.name;
    // Nodes whose names or texts depend on the language aren't compared.
    if (left.name != right.name || left.text != right.text) return;
    if (left.span && right.span && (left.isSeen || right.isSeen)) {
      const double width = Stage::get().display().width;
      const Span wanted{width - left.span->right, width - left.span->left};
      if (std::abs(right.span->left - wanted.left) > kSlack) {
        const auto places = [](const Span& s) {
          return std::to_string(int(s.left)) + " to " + std::to_string(int(s.right));
        };
        lost.push_back({path, "at " + places(*right.span) + " instead of " + places(wanted)});
        return;
      }
    }
    // The order of nodes differs between the directions, so they are matched by their names, and
    // those of the same name by their texts.
    std::map<std::string, std::vector<const Part*>> counterparts;
    for (const Part& part : right.parts)
      for (const std::string& key : {part.name, part.name + "\n" + part.words})
        counterparts[key].push_back(&part);
    std::map<std::string, std::size_t> met;
    // A fraction in two labels, such as "842,500/" and "3,277", isn't mirrored.
    const bool hasFraction = std::ranges::any_of(left.parts, [](const Part& part) {
      return isNumber(part.text) && part.text.find('/') != std::string::npos;
    });
    for (const Part& part : left.parts) {
      if (hasFraction && isNumber(part.text)) continue;
      const std::string full = part.name + "\n" + part.words;
      const std::size_t i = met[part.name]++, j = met[full]++;
      const auto &named = counterparts[part.name], &equal = counterparts[full];
      if (j < equal.size()) {
        compare(part, *equal[j], path);
      } else if (i < named.size()) {
        compare(part, *named[i], path);
      }
    }
  }
  std::vector<LostMirror> lost;
};

}  // namespace

std::vector<LostMirror> lostMirrors(const std::string& sample, const std::string& edition) {
  Comparison comparison;
  comparison.compare(sceneOf(sample, edition, "en"), sceneOf(sample, edition, "fa"), "");
  return comparison.lost;
}
