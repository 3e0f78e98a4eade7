/*
 * Logs in to a run of its own and taps what can be touched on the main screen and around the
 * city's buildings. Each tap goes to the `TapWatch`, which tells what it opened, and then the
 * client is led back to the city so that the next tap starts from there. Nodes aren't kept from
 * one tap to the next, since a tap may rebuild the screen; they are looked up again and picked by
 * their index.
 */
#include "app/start/home.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/sceneViews.h"
#include "app/constdef/sceneViewDef.h"
#include "app/scene/cityView.h"
#include "app/start/clientRun.h"
#include "app/start/doors.h"
#include "app/start/finger.h"
#include "app/start/screenOpener.h"
#include "app/state/overall/gametop.h"
#include "engine/scene/stage.h"

namespace {

constexpr int kMostPlots = 2000;  // they are numbered up to there, with gaps

class Home {
 public:
  explicit Home(const std::string& edition) : watch_("mainScreen", edition, log_) {
    beginRun({.edition = edition, .language = "en", .height = 1136, .isPlayed = true});
    gametop::EnterGame();
    world_.waitForGame();
    world_.step(1);
    // Listening starts after the login has settled, so what opens by itself until then isn't taken
    // for a door.
    watch_.listen();
  }
  ~Home() { endRun(); }

  void tapMainScreen() {
    comeHome();
    tapEach([] { return VornDCurrentMainUI() ? &VornDCurrentMainUI()->node() : nullptr; });
  }

  void tapBuildings() {
    comeHome();
    for (int slot = 0; slot < kMostPlots; ++slot)
      if (city() && city()->buildingInSlot(slot)) tapEach([&] { return ringOf(slot); });
  }

 private:
  static cityView* city() { return dynamic_cast<cityView*>(VornDCurrentSceneShowView()); }

  void comeHome() {
    closeOthers(nullptr);
    if (!city()) VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW", {{"viewType", VIEW_TYPE_CITY}});
    // Gives the change of scene up to 100 steps of 0.1, ten seconds of the run, and goes on even
    // if the city hasn't come.
    for (int i = 0; i < 100 && (!city() || VornDHasSwitcherView()); ++i) world_.step(0.1, 0.1);
    if (city()) city()->select(nullptr);
    world_.step(0.5, 0.1);
  }

  // The operations around a building that was tapped.
  Node* ringOf(int slot) {
    cityBuilding* building = city() ? city()->buildingInSlot(slot) : nullptr;
    if (!building) return nullptr;
    // The view has to jump there at once: the point for the tap is worked out from where the
    // building lies on the screen.
    city()->lookAt(*building, {.seconds = 0});
    world_.step(0.1);
    tap(city()->pane().fromMap(building->middle()), "a building");
    return city() ? city()->node().find("buildTipPanel") : nullptr;
  }

  // Every place of a node that is looked for anew before each tap.
  template <class F>
  void tapEach(F find) {
    // Starts at 1 to let the first round in; each round then sets the real number. If three places
    // shrink to two before the third round, the index 2 is out of range, nothing is tapped and the
    // loop ends.
    std::size_t count = 1;
    for (std::size_t i = 0; i < count; ++i) {
      Node* node = find();
      if (!node) return;
      const std::vector<Node*> places = touchables(*node);
      count = places.size();
      if (i < count) tap(middleOf(*places[i]), places[i]->name());
      comeHome();
    }
  }

  void tap(Point at, const std::string& name) {
    tapAt(world_, at);
    world_.step(0.5);
    watch_.afterTap(name, world_);
  }

  // `watch_` is built with a reference to `log_`, so `log_` has to be declared before it.
  LogRecorder log_;
  Seclusion world_;
  TapWatch watch_;
};

}  // namespace

void tapHome(const std::string& edition) {
  Home home(edition);
  home.tapMainScreen();
  home.tapBuildings();
}
