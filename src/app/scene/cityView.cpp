/*
 * Builds the city as layers on a movable map pane and keeps them in step with the player's data.
 * `ctor` sets up the layers, `refreshBuildings` matches the shown buildings to the player's list,
 * and a timer refreshes the marks. At most one building is selected; selecting it flies the camera
 * there and drops the view in `before_`, to which `lookBack` would return. On leaving, the
 * camera's place is stored for the next visit.
 */
#include "app/scene/cityView.h"

#include <algorithm>
#include <utility>

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/city/buildDef.h"
#include "app/facade/progress/dayAndNight.h"
#include "app/scene/cityArt.h"
#include "app/scene/cityNight.h"
#include "app/state/base/playerModule.h"
#include "engine/scene/secondTap.h"
#include "engine/scene/stage.h"

VIEW_OPERATION(cityView, getSelectedBuild);

namespace {

constexpr double kLeastZoom = 0.6, kMostZoom = 1.5, kUsualZoom = 0.9;
constexpr double kNearZoom = 1.1;  // the least zoom at a selected building
constexpr double kNameTime = 2.5;
constexpr Point kGateTile{23, 39.7};

// Later layers cover earlier ones: the night darkens the ground, objects and air, while the marks
// above it stay bright.
enum Layer { kGround, kObjects, kAir, kNight, kMarks };

// Where the player last looked, which is shown again when they return to the city.
struct LastLook : PlayerModule {
  Point place;
  // 0 until the player first leaves the city; until then `makeCamera` shows the usual view.
  double zoom = 0;
};

}  // namespace

// The order matters: the art is loaded before pictures are made from it, `life_` needs `objects_`,
// and `refreshBuildings` needs `marks_` for new buildings and `land_` for the dresses.
void cityView::ctor(const Args&) {
  cityArt::load();
  makeCamera();
  pane_->map().add(cityArt::ground(), kGround);
  land_ = pane_->map().add(makeLandColor(), kGround);
  objects_ = pane_->map().add(make<Node>("objects"), kObjects);
  addScenery();
  life_ = pane_->map().add(make<cityLife>(*objects_), kAir);
  refreshNight();
  marks_ = pane_->map().add(make<Node>("marks"), kMarks);
  refreshBuildings();
}

void cityView::makeCamera() {
  pane_ = node().add(make<mapPane>());
  const Display& display = Stage::get().display();
  pane_->setSize(display.width, display.fullHeight());
  pane_->setY(-display.insetBottom);
  pane_->setArea(cityArt::kGround);
  // Raises the least zoom where needed so that the ground fills the pane's height: a pane 900 high
  // over ground 1000 high would give 0.9 instead of 0.6.
  pane_->setZoomRange(std::max(kLeastZoom, pane_->height() / cityArt::kGround.height), kMostZoom);
  Point middle{pane_->width() / 2, pane_->height() / 2};
  if (const LastLook& last = module<LastLook>(); last.zoom > 0) {
    pane_->show(last.place, middle, last.zoom);
  } else {
    pane_->show(cityArt::place(21, 22), middle, kUsualZoom);
  }
  pane_->onMove([this] { fitRing(); });
  // A tap on the ground does one thing at a time: it ends the selection, or else move mode, and
  // only with neither does it show the names.
  pane_->onClick(own([this] {
    if (selected()) return select(nullptr);
    if (isMoveMode_) return setMoveMode(false);
    showNames(true);
    noteNewScreen();  // a quick second tap must not hit a name that has just appeared
    // Without this, the timer of an earlier tap would hide the names before their 2.5 seconds are
    // over.
    node().cancel(namesEnd_);
    namesEnd_ = node().after(kNameTime, own([this] { showNames(false); }));
  }));
}

void cityView::addScenery() {
  for (const Value& thing : cityArt::about("scenery").values()) {
    Ref<Sprite> picture = cityArt::picture(thing[1].view());
    picture->setPosition(cityArt::place(thing[2].num(), thing[3].num()));
    objects_->addChild(picture, cityArt::depth(picture->position()));
  }
}

void cityView::refreshNight() {
  const bool isWanted = g_debugNight.value_or(VornDIsNight());
  if (isWanted == isNight()) return;
  if (isWanted) {
    night_ = pane_->map().add(makeCityNight(), kNight);
  } else {
    // Empties `night_` as well, because `isNight` judges by it.
    std::exchange(night_, nullptr)->removeFromParent();
  }
}

void cityView::onEnterOther() {
  if (std::exchange(wasAway_, false)) refreshBuildings();
  VorndCreateTimer(this, [this](double) { refreshMarks(); });
}

void cityView::onExitOther() {
  setMoveMode(false);  // otherwise its hint would stay on the screen, over the world map
  wasAway_ = true;
  Point middle{pane_->width() / 2, pane_->height() / 2};
  module<LastLook>().place = pane_->toMap(middle);
  module<LastLook>().zoom = pane_->mapZoom();
  cityArt::unload();
}

// ---- buildings

void cityView::refreshBuildings() {
  // Buildings that are still in the city are taken back out of `gone`; what remains there is no
  // longer listed or has no tile, and is removed below.
  std::vector<Ref<cityBuilding>> gone = std::move(buildings_);
  buildings_.clear();
  for (const Value& value : playerCity().getBuildList().values()) {
    Building building = value;
    auto tile = building.bid() == BUILDID::WALLS ? std::optional(kGateTile) : tileOf(building);
    if (!tile) continue;
    Point place = cityArt::place(tile->x, tile->y);
    auto known = std::ranges::find_if(
        gone, [&](const Ref<cityBuilding>& b) { return b->building().table == building.table; });
    if (known == gone.end()) {
      Ref<cityBuilding> made = make<cityBuilding>(building, place, *marks_);
      // A strong reference in the building's own handler would keep the building alive after its
      // removal.
      made->onClick(own([this, weak = Weak<cityBuilding>(made)] {
        if (weak) tapped(*weak.get());
      }));
      objects_->addChild(made);
      buildings_.push_back(made);
      continue;
    }
    (*known)->moveTo(place);
    (*known)->refresh();
    buildings_.push_back(*known);
    // Comes last, because erasing invalidates `known`.
    gone.erase(known);
  }
  for (const Ref<cityBuilding>& b : gone) {
    if (b == selected()) select(nullptr);
    b->remove();
  }
  refreshPlots();
  // Set before `refreshMarks`, which clears it and then updates the offers.
  areOffersNew_ = true;
  refreshMarks();
  refreshDresses();
}

cityBuilding* cityView::getBuildingByBuildId(BuildingId bid, PlotId iid) const {
  for (const Ref<cityBuilding>& b : buildings_)
    if (b->is(bid, iid)) return b.get();
  return nullptr;
}

cityBuilding* cityView::buildingInSlot(int index) const {
  for (const Ref<cityBuilding>& b : buildings_)
    if (b->building().index() == index) return b.get();
  return nullptr;
}

void cityView::select(cityBuilding* building) {
  if (building == selected()) return;
  if (cityBuilding* last = selected()) {
    last->setSelected(false);
    last->showName(false);
    hideRing();
  }
  // Set before `showNames`, which leaves the selected building's name alone.
  selected_ = building;
  noteNewScreen();  // a quick second tap must not hit what the move brings under the finger
  if (isMoveMode_ && moveTip_)
    moveTip_->showTip(i18n(building ? "city_move_place" : "city_move_choose"));
  if (!building) return;
  // Forgets the place to which `lookBack` would return: some screens move the camera and never call
  // it.
  before_.reset();
  showNames(false);
  building->setSelected(true);
  building->showName(isMoveMode_);  // otherwise its ring shows the name
  // Never zooms out: from 0.9 it goes to 1.1, and from 1.3 it stays at 1.3.
  lookAt(*building, {.scale = std::max(kNearZoom, pane_->mapZoom())});
}

void cityView::showNames(bool areShown) {
  // The bar over a building at work takes the place of its name.
  for (const Ref<cityBuilding>& b : buildings_)
    if (b != selected()) b->showName(areShown && !b->has(cityBuilding::Slot::Progress));
  if (areShown) {
    VornDSendMessage("MESSAGE_SHOW_NAME_ON_TOUCH");
  } else {
    VornDSendMessage("MESSAGE_HIDE_NAME_ON_TOUCH");
  }
}

// ---- the camera

void cityView::lookAt(const cityBuilding& building, const Framing& framing, Fn<void()> arrived) {
  Point at{framing.x.value_or(pane_->width() / 2), framing.y.value_or(pane_->height() * 0.52)};
  // A scale of 0 keeps the current zoom.
  pane_->flyTo(building.middle(), at, framing.scale.value_or(0), framing.seconds,
               std::move(arrived), framing.below);
}

void cityView::lookBack() {
  if (!before_) return;
  pane_->flyTo(before_->place, {pane_->width() / 2, pane_->height() / 2}, before_->zoom, 0.4);
  // A second call then does nothing, and the next feature that moves the camera can store its own
  // starting view.
  before_.reset();
}
