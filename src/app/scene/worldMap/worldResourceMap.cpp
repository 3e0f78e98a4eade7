// A map of the whole land that shows where resources lie in the kingdom, with a mark for each
// field. A tap opens the world map at that place.
#include <algorithm>
#include <cmath>

#include "app/common/language/mirroring.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/services/sound.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/world/worldMapDef.h"
#include "app/facade/world/navigation.h"
#include "app/scene/worldMap/mapThing.h"
#include "app/scene/worldMap/worldMapOverview.h"
#include "app/scene/worldMap/worldMapPlace.h"
#include "app/state/items/resDesRead.h"
#include "app/state/overall/gametop.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"

// Land, marks and city all hang under map_, in the units of worldMapPlace. One scale therefore
// fits them to the screen, and a tap converted into map_'s space can be turned straight back into
// a tile.
class worldResourceMap : public sceneView {
 public:
  void ctor(const Args& params) override;

 private:
  // Takes a point in map_'s own units, not in those of the screen.
  void go(Point inMap);
  Ref<Node> map_;
  // Both are set once in ctor; side_ is the number of tiles along one edge, which go needs to
  // reject taps beside the land.
  int kingdom_ = 0, side_ = 0;
};

VIEW_CLASS(worldResourceMap);
VIEW_SAMPLE(worldResourceMap, [] { return Args{}; });

namespace {

constexpr double kWidth = 620;  // the width of the land on the screen
constexpr double kMark = 0.6;   // the size of a mark on the screen
constexpr double kHome = 0.42;  // the size of the player's city on the screen
constexpr double kLegendHeight = 0.3, kLegendStep = 104, kLegendMark = 0.9;

// A kind of field. `kKinds` is in the order of the objects' `subMapType`.
struct Kind {
  Color color;
  int resource;
};
// The first entry only fills index 0: its resource is 0, so the legend leaves it out.
constexpr Kind kKinds[] = {{{}, 0},
                           {{255, 208, 60}, gIDDef::GOLD},
                           {{250, 236, 150}, gIDDef::FOOD},
                           {{190, 130, 70}, gIDDef::WOOD},
                           {{170, 190, 214}, gIDDef::IRON},
                           {{96, 226, 214}, gIDDef::MITHRIL}};

// Draws all marks in one call.
class ResourceMarks : public Node {
 public:
  // Adds the four corners of a square in order around it, starting at the lower left. The
  // picture's width sets both dimensions. Nothing is drawn until draw passes on the whole list,
  // where each four vertices form one mark.
  void mark(Point at, double size, Color color) {
    const mapPictures::Picture& dot = mapPictures::find("map_dot");
    const float x = float(at.x), y = float(at.y);
    const float half = float(dot.area.width / 2 * size);
    marks_.push_back({x - half, y - half, dot.left, dot.bottom, color});
    marks_.push_back({x + half, y - half, dot.right, dot.bottom, color});
    marks_.push_back({x + half, y + half, dot.right, dot.top, color});
    marks_.push_back({x - half, y + half, dot.left, dot.top, color});
  }
  bool isEmpty() const { return marks_.empty(); }
  void draw(Canvas& canvas) override {
    canvas.quads(mapPictures::texture(), marks_.data(), int(marks_.size()));
  }

 private:
  std::vector<Vertex> marks_;
};

Ref<ResourceMarks> makeFields(int kingdom, double size) {
  Ref<ResourceMarks> fields = make<ResourceMarks>();
  for (const MapObject& object : module<realmMap>().objects(kingdom)) {
    MapThing thing(object);
    if (!thing.isResource()) continue;
    // A type outside the table takes the nearest entry instead of reading past it: 9 becomes 5,
    // and -1 becomes 0.
    const int kind = std::clamp(object.subMapType(), 0, int(std::size(kKinds)) - 1);
    fields->mark(thing.middle, size, kKinds[kind].color);
  }
  return fields;
}

// Explains the colours, in a row around the middle.
Ref<Node> makeLegend() {
  Ref<ResourceMarks> legend = make<ResourceMarks>();
  // Six kinds without the empty one leave five entries and four gaps, so the first stands 104 * 4
  // / 2 = 208 from the middle. The steps go the opposite way and end equally far on the other
  // side.
  double x = VornDFSign(kLegendStep) * (std::size(kKinds) - 2) / 2;
  for (const Kind& kind : kKinds) {
    if (!kind.resource) continue;
    legend->mark({x + VornDFSign(20), 0}, kLegendMark, kind.color);
    Ref<Sprite> icon = make<Sprite>(resDesRead::getSIcon(kind.resource));
    icon->setPosition(x + VornDFSign(-12), 0);
    legend->addChild(icon);
    x += VornDFSign(-kLegendStep);
  }
  return legend;
}

}  // namespace

void worldResourceMap::ctor(const Args&) {
  const Display& display = Stage::get().display();
  const int atHome = module<gametop>().getMapID();
  // Shows the kingdom that the world map is set to, or the player's own if none is set.
  kingdom_ = worldMapDefine::currentMapKindomID.value_or(atHome);
  const int kingdomClass = worldMapDefine::getKingdomMapClassByKingdomId(kingdom_);
  side_ = sideOfMap(kingdomClass);
  // The land is a diamond, 2 * side_ half tiles wide. If that comes to 6200 units, the scale is
  // 620 / 6200 = 0.1.
  const double scale = kWidth / (2 * side_ * worldMapPlace::kHalfWidth);
  map_ = node().add(make<Node>());
  map_->setName("map_FNoChange");
  map_->setScale(scale);
  // The origin of the map is a corner of the land, so a shift by half the land's height brings its
  // middle to the centre of the screen.
  map_->setPosition(display.width / 2,
                    display.height / 2 + side_ * worldMapPlace::kHalfHeight * scale);
  auto* land = map_->add(make<worldMapOverview>(kingdomClass, side_));
  land->setLandShown(true);
  // Dividing by the scale cancels that of map_: at 0.1, a mark is made 6 times its size and
  // appears at 0.6.
  const Ref<ResourceMarks> fields = makeFields(kingdom_, kMark / scale);
  map_->addChild(fields);
  // The city's coordinates mean something only in its own kingdom; on another map they would mark
  // an unrelated place.
  if (kingdom_ == atHome) {
    const CityTile city = playerCity().getCurCityPos();
    Ref<Sprite> home = make<Sprite>("btn_main_castle.png");
    home->setName("Sprite_home");
    home->setPosition(worldMapPlace::of(city.x, city.y));
    home->setScale(kHome / scale);
    map_->addChild(home);
  }
  // Without marks there is nothing to explain, so the legend is left out.
  if (!fields->isEmpty()) {
    Ref<Node> legend = makeLegend();
    legend->setPosition(display.width / 2, display.height * kLegendHeight);
    node().addChild(legend);
  }
  if (Node* pointer = VornDGetWorldMapFaceToDistanceNode()) pointer->setVisible(false);
  node().setTouchEnabled(true);
  node().onTouch(own([this](const Touch& touch) {
    // Reacts only when a finger lifts after a tap, so a drag doesn't leave the map.
    if (touch.phase == TouchPhase::Ended && touch.isTap()) go(map_->toNode(touch.at));
  }));
}

void worldResourceMap::go(Point inMap) {
  VornDPlaySound();
  const Point tile = worldMapPlace::tileAt(inMap);
  // Copied before the view is closed, so that nothing after that call depends on its members.
  const int kingdom = kingdom_, side = side_;
  VorDCloseWordResourceMap();
  // A tap beside the land still closes the map but leads nowhere. The test uses the unrounded
  // values: with a side of 100, 99.9 passes and becomes tile 99, while -0.3 and 100 are rejected.
  if (std::min(tile.x, tile.y) < 0 || std::max(tile.x, tile.y) >= side) return;
  VornDGotoWorldMapPoint(Table{{"x", std::floor(tile.x)}, {"y", std::floor(tile.y)}}, false,
                         kingdom);
}
