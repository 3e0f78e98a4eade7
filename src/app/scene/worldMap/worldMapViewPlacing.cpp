// Placing an alliance's building or the player's city on the map.
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/constdef/world/mapPlacementDef.h"
#include "app/facade/world/alliancePlacing.h"
#include "app/scene/worldMap/worldMapView.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/allianceRoseGardenCtrl.h"
#include "app/state/world/kingdomGround.h"
#include "engine/layout/layout.h"
#include "engine/widgets/button.h"

namespace {

constexpr const char* kFlagPopup = "allianceBuildFlagBuildView";
constexpr double kButtonsHeight = 250;

// `kind` is tested before `bid`, because for a city `bid` is the id of the item that is used up,
// not of a building.
Request place(const Placement& what, CityTile tile) {
  using namespace worldMapLayInstanceTypeDef;
  if (what.kind == layInstanceCity)
    return module<backpackCtrl>().reqUseItem(what.bid, 1, Table{{"x", tile.x}, {"y", tile.y}});
  if (what.kind == layInstanceRoseGarden)
    return module<allianceRoseGardenCtrl>().placeRoseGarden(what.bid, tile);
  if (allianceBuild::isMine(what.bid)) return module<allianceBuild>().placeBuilding(what.bid, tile);
  return module<allianceTerritoryAPI>().placeAllianceBuilding(what.bid, tile);
}

}  // namespace

// With layInstanceNone this only ends the present placing, which jump() relies on when it is to
// select something.
void worldMapView::beginPlacing(int kind, const Value& data) {
  using namespace worldMapLayInstanceTypeDef;
  endPlacing();
  if (kind == layInstanceNone) return;
  const char* bid = kind == layInstanceAllianceManor ? "buildClassID"
                    : kind == layInstanceCity        ? "itemID"
                                                     : "allianceResourceBid";
  const Placement what{kind, data[bid].integer(), data["allianceResourceIiD"],
                       data["order"].integer()};
  // The placing is a layer of the map and moves with it, while its buttons belong to node() and
  // keep their place on the screen.
  placing_ = land_->parent()->add(make<worldMapPlacing>(what), kPlacingLayer);
  placingButtons_ = loadLayout("worldMapPlacing");
  placingButtons_->setPosition(middle().x, kButtonsHeight);
  node().addChild(placingButtons_, 3);
  Button& build = placingButtons_->at<Button>("Button_build");
  if (kind == layInstanceCity) build.setTitle(i18n("common_text_204"));
  build.onClick(own([this] { finishPlacing(); }));
  placingButtons_->at("Button_cancel").onClick(own([this] {
    VornDPlaySound();
    endPlacing();
  }));
  movePlacing();
  showWayHome();
}

void worldMapView::movePlacing() {
  if (!placing_) return;
  // If two tiles are in the middle of the screen, `shownX_` and `shownY_` give the first.
  const int half = (placing_->size() - 1) / 2;
  // The tile is the corner with the lowest coordinates. With (100, 100) in the middle, a size of 3
  // gives (99, 99) and covers 99 to 101, and a size of 2 gives (100, 100) and covers 100 to 101.
  const CityTile tile{shownX_ - half, shownY_ - half};
  // The ground is tested only when the tile changes. Objects may change while the map rests, so
  // finishPlacing() tests it again.
  if (!(tile == placing_->tile())) placing_->moveTo(tile, !whatBarsPlacing(tile));
}

// The key of the text that says why nothing can be placed there, or null if something can.
const char* worldMapView::whatBars(CityTile tile, int size) const {
  if (!kingdomGround::isDry(land_->getLayer("tile")->grid(), tile, size)) return "map_taken";
  const long long own = module<realmWorld>().own().minfo().aid();
  for (int x = tile.x; x < tile.x + size; ++x)
    for (int y = tile.y; y < tile.y + size; ++y) {
      if (things_->at(x, y)) return "map_taken";
      if (const long long holder = territory_->holderOf(x, y); holder && holder != own)
        return "map_foreign";
    }
  return nullptr;
}

// Needs `placing_` to be set. For gMoveToAllianceItem the corner tile must be held by the player's
// own alliance, so a member is refused even on land without a holder, which whatBars() allows.
const char* worldMapView::whatBarsPlacing(CityTile tile) const {
  const Placement& what = placing_->what();
  if (what.kind == worldMapLayInstanceTypeDef::layInstanceCity && what.bid == gMoveToAllianceItem &&
      territory_->holderOf(tile.x, tile.y) != module<realmWorld>().own().minfo().aid())
    return "map_foreign";
  return whatBars(tile, placing_->size());
}

void worldMapView::finishPlacing() {
  VornDPlaySound();
  if (const char* reason = whatBarsPlacing(placing_->tile()))
    return VornDShowMsgTip(i18n(reason)), void();
  // The tile is kept from the moment of the tap, as the map may move before the player confirms.
  // If the placing has been cancelled or replaced by then, the order is dropped.
  Fn<void()> order = own([this, placing = placing_, tile = placing_->tile()] {
    if (placing_ != placing) return;
    VornDShowLoading(&placingButtons_->at("Button_build"));
    place(placing->what(), tile).then(own([=, this](const Answer& answer) {
      hearPlaced(answer, placing);
    }));
  });
  // The player confirms a flag's cost here. The cost of any other building was confirmed before the
  // map opened, and has to be confirmed again if it has grown since.
  const int bid = placing_->what().bid, told = placing_->what().order;
  if (bid != gAllianceBuilding::FLAG || !ViewClass::find(kFlagPopup)) {
    // If `told` is 3 and countOf() now gives 3, the next building is the 4th and its cost is
    // asked. If it gives 2, the order goes out at once, as it does when `told` is 0.
    const int next = module<allianceTerritoryAPI>().countOf(bid) + 1;
    return told > 0 && next > told ? alliancePlacing::askCost(bid, next, order) : order();
  }
  Handle<basePanel> popup = VornDCreatePanel(kFlagPopup);
  popup->call("setHandle", {[order](const Args&) -> Value { return order(), Value(); }});
  popup->show();
}

// After a refusal the player can try another place.
void worldMapView::hearPlaced(const Answer& answer, const Ref<worldMapPlacing>& placing) {
  if (placing_ != placing) return;
  if (answer.isDone()) return endPlacing();
  // movePlacing() would skip an unchanged tile, so moveTo() is called directly to show whether the
  // place is still free.
  placing_->moveTo(placing_->tile(), !whatBarsPlacing(placing_->tile()));
}

// `placing_` and `placingButtons_` are set and cleared together, so one check covers both.
// showWayHome() comes last, because it keeps the pointer hidden as long as `placing_` is set.
void worldMapView::endPlacing() {
  if (!placing_) return;
  placing_->removeFromParent();
  placingButtons_->removeFromParent();
  placing_ = nullptr;
  placingButtons_ = nullptr;
  showWayHome();
}
