/*
 * Opens the dress screen over the city, moves the city's camera to the castle, and restores the
 * city when the screen closes. The constructor arranges the layout, binds the buttons and builds
 * the filters. onEnterPanel() then creates the stage, the categories, the strip and the bonuses in
 * an order where later steps use what earlier ones set up. Dresses chosen by other code go through
 * tapCategory(), just as a player's tap does. The choice of day or night is shared through
 * g_debugNight and lasts until onExitPanel() clears it.
 */
#include "app/game/items/dress/zym_castleChangeView.h"

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/calendar.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/dayPeriodDef.h"
#include "app/constdef/edition.h"
#include "app/facade/city/gamePlay.h"
#include "app/facade/progress/dayAndNight.h"
#include "app/state/dress/dressltCtrl.h"
#include "engine/scene/stage.h"

VIEW_CLASS(zym_castleChangeView, .layout = "dressUpView");
VIEW_OPERATION(zym_castleChangeView, jumpToDressByID);
VIEW_OPERATION(zym_castleChangeView, showScene);
VIEW_SAMPLE(zym_castleChangeView, [] { return Args{}; });
VIEW_PHASE(zym_castleChangeView, timed, [] { return Args{80510211}; });
VIEW_PHASE(zym_castleChangeView, notOwned, [] { return Args{80510370}; });
VIEW_PHASE(zym_castleChangeView, scenes, [] { return Args{80560010}; });
VIEW_PHASE(zym_castleChangeView, marches, [] { return Args{80530020}; });
VIEW_PHASE(zym_castleChangeView, effects, [] { return Args{80570020}; });

namespace {

constexpr double kUnderLine = 56, kUnderTop = 101;  // margins of the preview's lower and upper edge

// Shrinks the buttons on short screens, which leaves room below them for the dress's bonuses.
void fitLowScreen(Node& view) {
  constexpr double kLowScreen = 960, kSmall = 0.8, kCloser = 20, kHigher = 36;
  // From a height of 960 upwards the layout is used unchanged.
  if (Stage::get().display().height >= kLowScreen) return;
  for (const char* button : {"Button_Illustration", "Button_jump", "Tab_day_night"})
    view.at(button).setScale(kSmall);
  Node& world = view.at("Button_jump");
  world.setY(world.y() + kCloser);
  for (const char* line : {"Center_spriteLine", "Center_Node_1"})
    view.at(line).setY(view.at(line).y() + kHigher);
}

}  // namespace

void zym_castleChangeView::ctor(const Args&) {
  dressingView::ctor({});
  // Has to come first: on low screens it raises Center_Node_1, from which the strip's position is
  // taken next.
  fitLowScreen(node());
  // Places the strip between the preview and the description of the dress.
  node().at("Panel_strip").setY(node().at("Center_Node_1").y() - node().at("Panel_fake").height());
  extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_lord")
      ->setTitle(i18n("cityeffect_name_10"));
  bindClick(node().at("Button_jump"), [this] {
    refreshMask();
    // stage_ is used without a check, so this button relies on onEnterPanel() having built the
    // stage.
    changeWorld(!stage_->isWorld());
  });
  bindClick(node().at("Tab_day_night"), [this] { toggleNight(); });
  bindClick(node().at("Image_Show"), [this] {
    // Ownership may have changed since the list was last open, so the colours are updated before
    // it appears.
    colorFilters();
    showFilters(!node().at("Panel_Sort").isVisible());
  });
  for (const char* button : {"Button_uesing", "Button_Acquisition"})
    bindClick(node().at(button), [this] { use(); });
  for (const char* button : {"Button_obtain", "Button_more"})
    bindClick(node().at(button), [this] { obtain(); });
  // Starts with the current time of day, which the player can then switch.
  showNight(VornDGetDayPeriod() == gDay::DAY_NIGHT);
  VornDCreatAnimation("dressUpView", &node());
  buildFilters();
}

void zym_castleChangeView::onMessageListener() {
  dressingView::onMessageListener();
  VornDAddMessage(this, "MESSAGE_SENCE_CHANGE_END", [this](const Table&) { closePanel(); });
  VornDAddMessage(this, "MESSAGE_UI_SKIN_DRESS_NEW", [this](const Table&) { refreshDressRed(); });
}

Rect zym_castleChangeView::previewArea() const {
  const double low = node().toNode(node().at("Center_spriteLine").toWorld({0, 0})).y - kUnderLine;
  // Runs from 56 below the line to 101 below the top of the screen. With a height of 1136 and the
  // line at 456, low is 400 and the area is 635 high. The width of 640 matches the centre of 320
  // used for the stage and the mask.
  return {0, low, 640, Stage::get().display().height - kUnderTop - low};
}

void zym_castleChangeView::endShow() {
  if (!first_.empty()) jumpToDressByID(first_[0]);
}

void zym_castleChangeView::onEnterPanel() {
  const Display& display = Stage::get().display();
  const Rect area = previewArea();
  // Aims at the middle of the preview, then a little lower depending on the screen: 50 at a height
  // of 1136 or more, 45 from 960, and 40 below that. Taller screens also get a larger scale.
  Point at{display.width / 2, area.y + area.height / 2};
  double scale = 0.27;
  if (display.height >= 1136) {
    scale = 0.43;
    at.y -= 50;
  } else if (display.height >= 960) {
    scale = 0.32;
    at.y -= 45;
  } else {
    at.y -= 40;
  }
  if (isCityRunning()) {
    VornDSendMessage("MESSAGE_ZYM_CITY_GOTO",
                     {{"toScale", scale},
                      {"building", askCity("getBuildingByBuildId", {ZYM_BUILDID::CASTLE})},
                      {"toPosInParent", Table{{"x", at.x}, {"y", at.y}}},
                      {"duration", 0},
                      {"fmScale", 0.25}});
    for (const char* hide : {"hideToptips", "hideNpcs", "hideAreaToptip"}) askCity(hide);
    askCity("hideCityEagles", {true});
  }
  // Comes before buildCategories(), which asks the stage whether it shows the map.
  buildStage();
  node().at<Text>("Text_selectShow").setText(i18n("common_text_635"));
  buildCategories();
  updateData();
  buildStrip();
  fitInfo();
  // Keeps the remaining time up to date while the screen is open.
  VorndCreateTimer(this, [this](double) { openTimeUp(); });
  isInit_ = false;
  // Needs the scroll view's final size from fitInfo().
  updataDressInfo();
  refreshDressRed();
  tellPreview();
}

// ---- day and night

void zym_castleChangeView::showNight(std::optional<bool> isNight) {
  isNight_ = isNight.value_or(false);
  node()
      .at<Sprite>("Sprite_33")
      .setFrame(isNight_ ? "zym_shejixueyuan_button_yejianmoshi.png"
                         : "zym_shejixueyuan_button_baitian.png");
  // Set before the message goes out, so that its receivers already find the new value.
  g_debugNight = isNight;
  VornDSendMessage("MESSAGE_MAINCITYVIEW_TOGGLE_DARK");
}

void zym_castleChangeView::toggleNight() { showNight(!isNight_); }

// ---- dresses that other code chooses

void zym_castleChangeView::jumpToDressByID(DressId dressID) {
  buildStage();
  // Must be set before tapCategory(), which then stays silent and clears the flag again.
  isShowSence_ = true;
  const std::string type = dressltCtrl::getDressType(dressID);
  for (int category : {1, 9, 2, 3, 10})
    if (std::to_string(category) == type) tapCategory(category);
  // Searches the strip, so the category of the dress has to be opened first.
  chooseAlike(dressID);
  changeWorld(true);
}

void zym_castleChangeView::showScene() {
  isShowSence_ = true;
  tapCategory(9);
  // An empty strip has no first dress to choose.
  if (!strip_.empty()) listDress->setCurSelectedIndex(0);
}

// ---- leaving

void zym_castleChangeView::onExitPanel() {
  dressingView::onExitPanel();
  if (gzym()) {
    giveCityBack(ZYM_BUILDID::DESIGN);
    // Undoes what onEnterPanel() hid, so anything added to the list there needs its counterpart
    // here.
    for (const char* show : {"showToptips", "showNpcs", "showAreaToptip"}) askCity(show);
    askCity("hideCityEagles", {false});
  } else {
    showCastleAgain();
  }
  // Clearing the value before the message ends the player's choice of day or night along with the
  // screen.
  g_debugNight.reset();
  VornDSendMessage("MESSAGE_MAINCITYVIEW_TOGGLE_DARK");
}
