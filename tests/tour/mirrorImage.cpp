#include "tour/mirrorImage.h"

#include <algorithm>
#include <cmath>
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

constexpr double kSlack = 20;  // points; gaps between a picture and its text needn't be the same

// Where something begins and ends across the screen.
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
  std::optional<Span> span;
  std::vector<Part> parts;
};

bool isMirrored(const Node& node) {
  return node.name().find("FNoChange") == std::string::npos &&
         node.field("allows").text().find("mirror") == std::string::npos;
}

Part partOf(Node& node) {
  Part part{node.name(), {}, {}, {}};
  // Sparks fly at random, a text runs in the direction of its own language, and north is above.
  const bool hasOwnWay = dynamic_cast<ParticleSystem*>(&node) || node.view<HtmlRichText>() ||
                         dynamic_cast<mapPane*>(&node) || dynamic_cast<VornDTMXTiledMap*>(&node);
  if (isHidden(node) || node.opacity() <= 0 || hasOwnWay || !isMirrored(node)) return part;
  if (auto* text = dynamic_cast<const Text*>(&node)) part.text = text->text();
  Area area(node.toWorld());
  node.draw(area);
  part.span = area.span;
  for (const Ref<Node>& child : node.children()) part.parts.push_back(partOf(*child));
  return part;
}

// The sample's scene with English texts, so that these have the same length in both directions.
Part sceneOf(const std::string& sample, const std::string& edition, const std::string& language) {
  Seclusion world;
  beginRun({edition, language, 1136});
  VornDSetGameLanguage("en", false, true);
  rereadLayouts();
  openScreen(sample);
  world.step(1, 0.25);
  Part scene = partOf(*Stage::get().scene());
  endRun();
  return scene;
}

class Comparison {
 public:
  void compare(const Part& left, const Part& right, std::string path) {
    if (!left.name.empty()) path = path.substr(path.rfind('/') + 1) + "/" + left.name;
    if (left.name != right.name || left.text != right.text) return;  // the language decides that
    if (left.span && right.span) {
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
    for (std::size_t i = 0; i < std::min(left.parts.size(), right.parts.size()); ++i)
      compare(left.parts[i], right.parts[i], path);
  }
  std::vector<LostMirror> lost;
};

}  // namespace

std::vector<LostMirror> lostMirrors(const std::string& sample, const std::string& edition) {
  Comparison comparison;
  comparison.compare(sceneOf(sample, edition, "en"), sceneOf(sample, edition, "fa"), "");
  return comparison.lost;
}
