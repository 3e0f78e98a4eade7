// Where in the kingdom resources lie: the whole land, with a mark for each field. A tap goes there.
#include <algorithm>
#include <cmath>

#include "app/common/i18n.h"
#include "app/common/sceneViews.h"
#include "app/common/sound.h"
#include "app/constdef/constValue.h"
#include "app/constdef/worldMapDef.h"
#include "app/facade/navigation.h"
#include "app/scene/worldMap/mapThing.h"
#include "app/scene/worldMap/worldMapOverview.h"
#include "app/scene/worldMap/worldMapPlace.h"
#include "engine/stage.h"
#include "engine/text.h"
#include "engine/touch.h"

class worldResourceMap : public sceneView {
 public:
  void ctor(const Args& params) override;

 private:
  void go(Point inMap);
  Ref<Node> map_;
};

VIEW_CLASS(worldResourceMap);
VIEW_SAMPLE(worldResourceMap, [] { return Args{}; });

namespace {

constexpr double kWidth = 620;        // of the land on the screen
constexpr double kHintHeight = 0.72;  // a share of the screen
constexpr double kMark = 0.8;         // the size of a mark on the screen
constexpr Color kColors[] = {{},
                             {255, 208, 60},    // gold
                             {250, 236, 150},   // food
                             {190, 130, 70},    // wood
                             {170, 190, 214},   // iron
                             {190, 140, 255}};  // mithril

// All marks in one drawing.
class ResourceMarks : public Node {
 public:
  explicit ResourceMarks(double size) {
    const mapPictures::Picture& dot = mapPictures::find("map_dot");
    for (const MapObject& object : module<realmMap>().objects()) {
      MapThing thing(object);
      if (!thing.isResource()) continue;
      const Color color = kColors[std::clamp(object.subMapType(), 0, int(std::size(kColors)) - 1)];
      const float x = float(thing.middle.x), y = float(thing.middle.y);
      const float half = float(dot.area.width / 2 * size);
      marks_.push_back({x - half, y - half, dot.left, dot.bottom, color});
      marks_.push_back({x + half, y - half, dot.right, dot.bottom, color});
      marks_.push_back({x + half, y + half, dot.right, dot.top, color});
      marks_.push_back({x - half, y + half, dot.left, dot.top, color});
    }
  }
  void draw(Canvas& canvas) override {
    canvas.quads(mapPictures::texture(), marks_.data(), int(marks_.size()));
  }

 private:
  std::vector<Vertex> marks_;
};

}  // namespace

void worldResourceMap::ctor(const Args&) {
  const Display& display = Stage::get().display();
  const int side = gConstValue::MAPCONF.find(gKingdomClassType::normal)->rang.maxX;
  const double scale = kWidth / (2 * side * worldMapPlace::kHalfWidth);
  map_ = node().add(make<Node>());
  map_->setScale(scale);
  map_->setPosition(display.width / 2,
                    display.height / 2 + side * worldMapPlace::kHalfHeight * scale);
  auto* land = map_->add(make<worldMapOverview>(gKingdomClassType::normal, side));
  land->setLandShown(true);
  map_->addChild(make<ResourceMarks>(kMark / scale));
  Ref<Text> hint = make<Text>(i18n("map_resources"), 24);
  hint->setTextColor({255, 243, 214});
  hint->setOutline({43, 24, 12}, 2);
  hint->setAnchor(0.5, 0.5);
  hint->setPosition(display.width / 2, display.height * kHintHeight);
  node().addChild(hint);
  if (Node* pointer = VornDGetWorldMapFaceToDistanceNode()) pointer->setVisible(false);
  node().setTouchEnabled(true);
  node().onTouch(own([this](const Touch& touch) {
    if (touch.phase == TouchPhase::Ended && touch.isTap()) go(map_->toNode(touch.at));
  }));
}

void worldResourceMap::go(Point inMap) {
  VornDPlaySound();
  const Point tile = worldMapPlace::tileAt(inMap);
  const int side = gConstValue::MAPCONF.find(gKingdomClassType::normal)->rang.maxX;
  VorDCloseWordResourceMap();
  if (std::min(tile.x, tile.y) < 0 || std::max(tile.x, tile.y) >= side) return;
  VornDGotoWorldMapPoint(Table{{"x", std::floor(tile.x)}, {"y", std::floor(tile.y)}}, false);
}
