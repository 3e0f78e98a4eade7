#include "tour/home.h"

#include <map>
#include <set>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/sceneViews.h"
#include "app/constdef/sceneViewDef.h"
#include "app/game/items/bag/bagItemsView.h"
#include "app/realm/shared/goods.h"
#include "app/scene/cityView.h"
#include "app/scene/worldMap/worldMapView.h"
#include "app/start/clientRun.h"
#include "app/start/screenOpener.h"
#include "app/start/seclusion.h"
#include "app/state/base/request.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/overall/gametop.h"
#include "app/state/overall/itemLogic.h"
#include "engine/scene/stage.h"
#include "tour/doors.h"
#include "tour/finger.h"

namespace {

constexpr int kMostPlots = 2000;  // plots are numbered up to this, with gaps

class Home {
 public:
  explicit Home(const std::string& edition) : watch_("mainScreen", edition, log_) {
    beginRun({.edition = edition, .language = "en", .height = 1136, .isPlayed = true});
    gametop::EnterGame();
    world_.waitForGame();
    world_.step(1);
    watch_.listen();
  }
  ~Home() { endRun(); }

  void tapMainScreen() {
    comeBack();
    tapEach([] { return VornDCurrentMainUI() ? &VornDCurrentMainUI()->node() : nullptr; });
  }

  void tapBuildings() {
    comeBack();
    for (int slot = 0; slot < kMostPlots; ++slot) {
      if (!city() || !city()->buildingInSlot(slot)) continue;
      tapEach([&] { return ringOf(slot); });
      for (const Slot mark : {Slot::Progress, Slot::Bubble, Slot::Arrival})
        tapEach([&] { return markOf(slot, mark); });
    }
  }

  // On the world map, selects one thing of each kind and owner, and taps all its actions.
  void tapMap() {
    scene_ = VIEW_TYPE_MAP;
    comeBack();
    std::map<std::pair<int, MapThing::Side>, Point> kinds;
    if (map())
      for (const MapThing& thing : map()->things().things())
        kinds.emplace(std::pair(thing.type, thing.side), Point{double(thing.x), double(thing.y)});
    for (const auto& [kind, tile] : kinds) tapEach([&, at = tile] { return cardOf(at); });
    scene_ = VIEW_TYPE_CITY;
  }

  // For each screen that is opened by using an item, gives the player such an item and uses it.
  void useThings() {
    std::set<const ItemScreen*> known;
    for (const Value& id : backpackltCtrl::ids().values()) {
      const ItemScreen* screen = itemLogic::screenOf(id);
      if (!screen || !known.insert(screen).second) continue;
      {
        ActsAtOnce prepared;
        playerGoods::gain(id, 1);
      }
      comeBack();
      openPanel("bagView");
      world_.step(0.5, 0.1);
      Node* const bag = bagItems(*Stage::get().scene());
      if (!bag || !bag->as<bagItemsView>().jumpToItem(id)) continue;
      world_.step(0.5, 0.1);
      if (Node* use = bag->find("Button_use"); use && use->isShown()) tap(*use);
      basePanel* const question = VornDCurrentTopPanelFromManager();
      if (Node* yes = question ? question->node().find("Button_yes") : nullptr) tap(*yes);
    }
    comeBack();
  }

  std::vector<std::string> errors() const { return log_.errors(); }

 private:
  using Slot = cityBuilding::Slot;
  static cityView* city() { return dynamic_cast<cityView*>(VornDCurrentSceneShowView()); }
  static worldMapView* map() { return dynamic_cast<worldMapView*>(VornDCurrentSceneShowView()); }
  bool isBack() const { return scene_ == VIEW_TYPE_CITY ? city() != nullptr : map() != nullptr; }

  void comeBack() {
    closeOthers(nullptr);
    if (!isBack()) VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW", {{"viewType", scene_}});
    for (int i = 0; i < 100 && (!isBack() || VornDHasSwitcherView()); ++i) world_.step(0.1, 0.1);
    if (city()) city()->select(nullptr);
    if (map()) map()->deselect();
    world_.step(0.5, 0.1);
  }

  // Returns the card with the actions for what is on a tile of the map, or null.
  Node* cardOf(Point tile) {
    if (!map()) return nullptr;
    map()->onShow({{"tilePoint", Table{{"x", tile.x}, {"y", tile.y}}}, {"isSelected", true}});
    world_.step(0.5, 0.1);
    return map() ? map()->node().find("Node_actions") : nullptr;
  }

  static Node* bagItems(Node& node) {
    if (node.view<bagItemsView>()) return &node;
    for (const Ref<Node>& child : node.children())
      if (Node* found = bagItems(*child)) return found;
    return nullptr;
  }

  // Returns the mark over a building, or null.
  Node* markOf(int slot, Slot mark) {
    cityBuilding* building = city() ? city()->buildingInSlot(slot) : nullptr;
    if (!building || !building->has(mark)) return nullptr;
    city()->lookAt(*building, {.seconds = 0});
    world_.step(0.1);
    return &building->slot(mark);
  }

  // Taps a building and returns the ring of actions around it.
  Node* ringOf(int slot) {
    cityBuilding* building = city() ? city()->buildingInSlot(slot) : nullptr;
    if (!building) return nullptr;
    city()->lookAt(*building, {.seconds = 0});
    world_.step(0.1);
    tap(city()->pane().fromMap(building->middle()), "a building", false);
    return city() ? city()->node().find("buildTipPanel") : nullptr;
  }

  // Taps every place in the node that `find` returns. The node is looked up again before each tap.
  template <class F>
  void tapEach(F find) {
    std::size_t count = 1;
    for (std::size_t i = 0; i < count; ++i) {
      Node* node = find();
      if (!node) return;
      const std::vector<Node*> places = touchables(*node);
      count = places.size();
      if (i < count) tap(*places[i]);
      comeBack();
    }
  }

  void tap(const Node& node) { tap(middleOf(node), node.name(), saysGo(node)); }
  void tap(Point at, const std::string& name, bool saysGo) {
    watch_.beforeTap(name, saysGo);
    tapAt(world_, at);
    world_.step(0.5);
    watch_.afterTap([this] { world_.step(1, 0.1); });
  }

  LogRecorder log_;
  Seclusion world_;
  TapWatch watch_;
  int scene_ = VIEW_TYPE_CITY;
};

}  // namespace

std::vector<std::string> tapHome(const std::string& edition) {
  Home home(edition);
  home.tapMainScreen();
  home.tapBuildings();
  home.tapMap();
  home.useThings();
  return home.errors();
}
