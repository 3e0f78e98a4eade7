#include "app/scene/gameFlows.h"

#include "app/common/device/coreHooks.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/g_fgMgr.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/sceneViews.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/atLogin.h"
#include "app/common/services/gameFlow.h"
#include "app/common/tabMachine/g_t.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/progress/dayAndNight.h"
#include "app/facade/progress/popUpPrompts.h"
#include "app/scene/cityArt.h"
#include "app/scene/cityView.h"
#include "app/scene/loginFlow.h"
#include "app/scene/mainUiMgr.h"
#include "app/state/city/buildPlots.h"

namespace {

cityView* shownCity() {
  MainSceneBase* scene = MainSceneBase::running();
  return scene ? dynamic_cast<cityView*>(scene->currentSceneShowView()) : nullptr;
}

// Wraps an operation on the city's view. The operation returns nothing while the city isn't shown.
template <class F>
Tab::Part onCity(F operation) {
  return [operation](Context&, const Args& args) -> Value {
    cityView* city = shownCity();
    if constexpr (std::is_invocable_v<F, cityView&, const Args&>) {
      return city ? Value(operation(*city, args)) : Value();
    } else {
      return city ? Value(operation(*city)) : Value();
    }
  };
}

// Runs until the list of what can be built closes. Arguments: bid, buildType.
const Tab& buildTab() {
  static const Tab tab{
      {"s1",
       [](Context& c, const Args& args) {
         const int slot = buildPlots::first();
         Handle<basePanel> list = VornDCreatePanel("buildCreatePanel");
         if (list) list->call("setBuildTypeAndData", {args[1], slot, args[0]});
         if (cityView* city = shownCity()) city->showPlot(slot);
         c.call(list->tabShow(), "s2");
       }},
  };
  return tab;
}

// Runs as long as the city is shown. Its argument is {cityMode, homePageInfo, layoutInfo}.
const Tab& cityTab() {
  static const Tab tab{
      {"s1",
       [](Context& c, const Args& args) {
         c.v.set("cityMode", args[0]["cityMode"].integer(gCityMode::city));
         c.v.set("isEntering", true);
         c.call(g_t::skipFrames(1), "enter1");
       }},
      {"enter2",
       [](Context& c) {
         c.v.set("isEntering", false);
         VornDCloseSwitcherView();
       }},
      {"event", g_t::empty_event},
      {"final", [](Context&) { coreHooks().stopNpcSound(); }},

      {"isEntering", [](Context& c) { return c.v["isEntering"]; }},
      {"getCityMode", [](Context& c) { return c.v["cityMode"]; }},
      {"isMoving", onCity([](cityView& city) { return city.pane().isMoving(); })},
      {"startBuild",
       [](Context& c, const Args& args) {
         c.abort("build");
         c.call(buildTab(), "build", {}, args);
       }},
      {"isInEditMode", onCity([](cityView& city) { return city.isMoveMode(); })},
      // Other code asks for a touch handler, the time of day or an event manager, and then calls
      // what it gets. This context answers all of those calls.
      {"getMapTouchHandler", [](Context& c) { return Value(&c); }},
      {"getDayNight", [](Context& c) { return Value(&c); }},
      {"getIsNight", onCity([](cityView& city) { return city.isNight(); })},
      {"getEventMgr", [](Context& c) { return Value(&c); }},
      {"getRescueEventId", [](Context&) { return playerCity().getRescueEventId(); }},
      {"getMapScale", onCity([](cityView& city) { return city.getMapScale(); })},
      {"getBuildingByBuildId",
       onCity([](cityView& city, const Args& args) { return city.getBuildingByBuildId(args[0]); })},
      {"showToptips", onCity([](cityView& city) { return city.setMarksShown(true), true; })},
      {"hideToptips", onCity([](cityView& city) { return city.setMarksShown(false), true; })},
      {"showNpcs", onCity([](cityView& city) { return city.life().setPeopleShown(true), true; })},
      {"hideNpcs", onCity([](cityView& city) { return city.life().setPeopleShown(false), true; })},
      {"hideCityEagles", onCity([](cityView& city, const Args& args) {
         return city.life().setBirdsShown(!args[0].isTrue()), true;
       })},
  };
  return tab;
}

// The new player's guide as other flows see it: only the current step.
const Tab& guideTab() {
  static const Tab tab{
      {"s1",
       [](Context& c) {
         c.registerMsg("MESSAGE_SERVER_GUIDE_STEP_ON",
                       [](Context& c, const Table& m) { c.v.set("step", m["step"]); });
         c.registerMsg("MESSAGE_SERVER_GUIDE_STEP_END", [](Context& c, const Table&) {
           c.v.set("step", {});
           g_fgMgr::step();
         });
       }},
      {"event", g_t::empty_event},
      {"hasGuide", [](Context& c) { return !c.v["step"].isNothing(); }},
      {"isInMainGuide", [](Context& c) { return !c.v["step"].isNothing(); }},
      {"returnStep", [](Context& c) { return c.v["step"]; }},
  };
  return tab;
}

bool isGuideRunning() {
  Ref<Context> guide = g_gameFlow::getObject("gamePlay.guide");
  return guide && guide->invoke("hasGuide").isTrue();
}

Tab featureTab(const AtLogin& feature) {
  return {{"s1", [&feature](Context& c) { feature.start(c); }}, {"event", g_t::empty_event}};
}

// Lets the player see their city for a moment before a window covers it.
const Tab& greetingTab() {
  static constexpr double kLook = 2.5;
  static const Tab tab{{"s1", [](Context& c) { c.call(g_t::delay(kLook), "s2"); }},
                       {"s3", [](Context&) {
                          if (shownCity()) VornDOfferPopUpWindows();
                        }}};
  return tab;
}

// The running game. The flow of the city begins and ends with the city's view.
const Tab& gamePlayTab() {
  static const Tab tab{
      {"s1",
       [](Context& c) {
         cityArt::load();
         c.call(tabOf<mainUiMgr>(), "_mainUiMgr");
         c.call(guideTab(), "guide");
         c.registerMsg("MESSAGE_SENCE_CHANGE_END", [](Context& c, const Table& m) {
           c.abort("city");
           if (m["viewType"] == VIEW_TYPE_CITY) c.call(cityTab(), "city", {}, {m["data"]});
         });
         if (shownCity()) {
           c.call(cityTab(), "city");
           VornDResetBackGroundMusic();  // only now is it known whether it is night
         }
         for (const AtLogin* feature : FeatureEntry<AtLogin>::all())
           c.call(featureTab(*feature), "feature");
         g_fgMgr::step();  // opens windows that waited during the login
         c.call(greetingTab(), "greeting");
         c.start("day1");
       }},
      // Compares days by the server's clock, because frames stop while the device sleeps.
      {"day1",
       [](Context& c) {
         c.v.set("seen", serviceFunctions::systemTime());
         c.call(g_t::delay(1), "day2");
       }},
      {"day3",
       [](Context& c) {
         if (!serviceFunctions::isSameDayByServerTimeZone(c.v["seen"].num()))
           VornDSendMessage("MESSAGE_GLOBAL_ZERO_REFRESH");
         c.thenStart("day1");
       }},
      {"event", g_t::empty_event},
      {"final", [](Context&) { cityArt::unload(); }},
      {"leaveCity", [](Context& c) { c.abort("city"); }},
      {"enterCity",
       [](Context& c, const Args& args) {
         c.abort("city");
         c.call(cityTab(), "city", {}, {args[0]["data"]});
       }},
  };
  return tab;
}

}  // namespace

const Tab& gameRootTab() {
  coreHooks().isGuideRunning = &isGuideRunning;
  static const Tab tab = g_gameFlow::rootTab().with({
      {"startLogin",
       [](Context& c) {
         c.abort("login");
         c.call(loginTab(), "login");
       }},
      {"startGamePlay",
       [](Context& c) {
         c.abort("gamePlay");
         c.call(gamePlayTab(), "gamePlay");
       }},
      {"callTabOnStage",
       [](Context&, const Args& flow) { callTabOnStage(Tab(flow[0]), Key::of(flow[1])); }},
      {"stopGamePlay", [](Context& c) { c.abort("gamePlay"); }},
  });
  return tab;
}
