// Messages with which other features ask the city to show something.
#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/edition.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/city/cityOverlays.h"
#include "app/scene/cityArt.h"
#include "app/scene/cityView.h"
#include "app/state/city/buildPlots.h"

namespace {

// Multiplies the scale that a screen over the lower half of the city asks for. Such a screen shows
// the castle high up, and at the unchanged scale the land would end above the lower edge of the
// display.
constexpr double kOverLowerHalf = 2;
// The height of the lowest panel that shows a building above itself.
constexpr double kLowestPanel = 280;

std::optional<double> given(const Value& number) {
  if (number.isNothing()) return {};
  return number.num();
}

// Returns the point of the screen where the panels over the city leave a building visible.
Point windowOfPanels() {
  return gzym() ? VornDGetBuildingHightlightCenterWinPosZYM()
                : VornDGetBuildingHightlightCenterWinPos();
}

}  // namespace

void cityView::rememberCamera() {
  if (!before_)
    before_ = Camera{pane_->toMap({pane_->width() / 2, pane_->height() / 2}), pane_->mapZoom()};
}

void cityView::showPlace(Point place) {
  rememberCamera();
  pane_->flyTo(place, windowOfPanels(), 0, 0.4, {}, kLowestPanel);
}

// `otherData` came with the request to show the city: a message to send, or a building to jump to.
void cityView::onShow(const Table& otherData) {
  if (otherData.isEmpty()) return;
  if (otherData["msg"].isText()) return VornDSendMessage(otherData);
  visit(meantBy(otherData.has("jumpData") ? otherData["jumpData"].table() : otherData));
}

void cityView::onMessageListener() {
  hearJumps();
  hearMarks();
  hearOrnaments();
  hearDresses();
  auto refresh = own([this](const Table&) { refreshBuildings(); });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK", refresh);
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_UNLOCK_FINISHED", refresh);
  // The camera will return to the new building, not to where it was before the panel opened.
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_CREATE_BUILD", [this](const Table& m) {
    for (const BuildPlot& plot : buildPlots::free())
      if (before_ && plot.index() == m["buildID"].integer())
        before_->place = cityArt::place(plot.x(), plot.y());
    refreshBuildings();
  });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_REMOVE_BUILD", refresh);
  VornDAddMessage(this, "MESSAGE_CHEAT_BUILD_SUCCESS", refresh);
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_ADD_BUILD_PREVIEW",
                  [this](const Table& m) { showPreview(m["index"].integer(), m["bid"]); });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_REMOVE_BUILD_PREVIEW_NEW",
                  [this](const Table&) { hidePreview(); });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_ENTER_MOVE_MODE",
                  [this](const Table&) { setMoveMode(true); });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_LEAVE_MOVE_MODE",
                  [this](const Table&) { setMoveMode(false); });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_TOGGLE_DARK",
                  [this](const Table&) { refreshNight(); });
}

void cityView::hearJumps() {
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_OFFSET_BUILD",
                  [this](const Table& m) { offsetBuild(m); });
  auto choose = [this](const Table& m) { visit(meantBy(m)); };
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_OFFSET_BUILD_TIP_HAND", choose);
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_GO_TO_BUILD", [this, choose](const Table& m) {
    node().after(m["delay"].num(), own([choose, m] { choose(m); }));
  });
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_REMOVE_BUILD_TIP", [this](const Table& m) {
    Value index = m["buildIndex"];
    if (selected() && (index.isNothing() || selected()->building().index() == index.num()))
      select(nullptr);
  });
  VornDAddMessage(this, "MESSAGE_ZYM_CITY_GOTO", [this](const Table& m) {
    cityBuilding* meant = meantBy(m);
    if (!meant) return;
    Table place = m["toPosInParent"].table();
    // A message that only names a kind of building just moves the camera, often under a screen that
    // is opening there.
    if (m["action"] == "hand" || m.has("dynamicId")) return visit(meant);
    std::optional<double> scale = given(m["toScale"]);
    if (scale && m.has("fmScale")) *scale *= kOverLowerHalf;
    // A sender that asks for a duration of 0 reads the camera immediately afterwards.
    lookAt(*meant, {.scale = scale,
                    .x = given(place["x"]),
                    .y = given(place["y"]),
                    .seconds = m["duration"].num(0.4)});
  });
}

cityBuilding* cityView::meantBy(const Table& m) const {
  if (auto node = m["building"].object<cityBuilding>()) return node.get();
  for (const char* name : {"buildIndex", "index"})
    if (!m[name].isNothing()) return buildingInSlot(m[name].integer());
  Value bid = m["bid"].isNothing() ? m["buildID"] : m["bid"];
  auto meant = playerCity().findMeant(bid, m["iid"], m["dynamicId"]);
  return meant ? getBuildingByBuildId(meant->bid(), meant->iid()) : nullptr;
}

void cityView::offsetBuild(const Table& m) {
  if (m["offsetType"].integer() == MAINCITYVIEW_OFFSET_TYPE_RECOVER) return lookBack();
  cityBuilding* meant = m["buildIndex"].isNothing() ? selected() : meantBy(m);
  if (!meant) return;
  rememberCamera();
  bool isAtOnce = m["noOffsetDuration"].isTrue() || m["skip"].isTrue();
  const bool isInWindow = !m.has("yOffset") && !m["skip"].isTrue();
  const Point window = windowOfPanels();
  lookAt(*meant, {.scale = given(m["scale"]),
                  .x = m["xOffset"].num(window.x),
                  .y = m["yOffset"].num(window.y),
                  .seconds = isAtOnce ? 0 : 0.4,
                  .below = isInWindow ? kLowestPanel : 0});
  if (m["skip"].isTrue()) before_.reset();  // `lookBack` will leave the camera there
  if (Function handle = m["handle"].function())
    node().after(m["delay"].num(), [handle] { handle({}); });
}
