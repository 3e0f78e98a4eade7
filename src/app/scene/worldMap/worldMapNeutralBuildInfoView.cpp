// Shows what is known about a stronghold, and where it is.
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/screenTimers.h"
#include "app/common/widgets/timerLabel.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/world/navigation.h"
#include "app/scene/worldMap/worldMapTip.h"
#include "app/state/others/realmWorld.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/widgets/button.h"

class worldMapNeutralBuildInfoView : public touchBaseView {
 public:
  // A stronghold's record: {bid, state, stateEndTime, leagueID}
  void initData(const Args& data) override;
  // Shows the coordinates, which lead to the stronghold. Not needed if the map already shows it.
  void showCoordinate();
  void onMessageListener() override;

 private:
  Value bid_;
  Child<Image> picture_{this, "Image_picture"};
  Child<Text> holder_{this, "Text_holder"};
  Child<Text> teams_{this, "Text_teams"};
  Child<Text> state_{this, "Text_state"};
  Child<Text> time_{this, "Text_time"};
  Child<Button> place_{this, "Button_place"};
};

VIEW_CLASS(worldMapNeutralBuildInfoView);
VIEW_OPERATION(worldMapNeutralBuildInfoView, showCoordinate);
VIEW_SAMPLE(worldMapNeutralBuildInfoView, [] {
  return Args{Table{{"bid", 3801}, {"state", gNeutralBuildState::war}, {"leagueID", 3100}}};
});

namespace {

std::string stateText(int state) {
  if (state == gNeutralBuildState::protect) return i18n("map_state_protected");
  return i18n(state == gNeutralBuildState::war ? "map_state_war" : "common_text_004");
}

// The stronghold on the kingdom's map, or nothing if it isn't there.
std::optional<MapObject> placeOf(const Value& bid) {
  for (const MapObject& object : module<realmMap>().objects())
    if (object.objType() == gMapObjTypeDef::mapTypeNeutralBuild && object.objId() == bid.num())
      return object;
  return {};
}

}  // namespace

void worldMapNeutralBuildInfoView::initData(const Args& data) {
  const Value& record = data[0];
  bid_ = record["bid"];
  picture_->setFrame(worldMapDefine::getNeutralBuildingModel(bid_));
  showTitle(*this, worldMapDefine::getNeutralBuildingName(bid_));
  auto holder = module<realmWorld>().alliance(record["leagueID"]);
  holder_->setText(holder ? "[" + holder->property().abbr() + "] " + holder->property().name()
                          : i18n("map_land_free"));
  teams_->setText(
      i18n("map_teams", {{"num", worldMapDefine::getNeutralBuildingMaxTeamCount(bid_)}}));
  state_->setText(stateText(record["state"].integer()));
  const double end = record["stateEndTime"].num();
  time_->setVisible(end > 0);
  if (end > 0) VornDCreateTimerLabel(*time_)->beginTime(end - serviceFunctions::systemTime());
  place_->setVisible(false);
}

// The strongholds' screen requests its list again when a state ends or a stronghold is taken. A
// stronghold that the alliance has lost isn't in that answer, so its record comes from the map.
void worldMapNeutralBuildInfoView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TERRITORY_NEUTRAL", [this](const Table&) {
    const auto object = placeOf(bid_);
    if (!object) return;
    Table record = object->table["build"].table().copy();
    record.merge({{"bid", bid_}, {"leagueID", object->aid()}});
    const bool isWayShown = place_->isVisible();
    initData({record});
    place_->setVisible(isWayShown);
  });
}

void worldMapNeutralBuildInfoView::showCoordinate() {
  auto object = placeOf(bid_);
  place_->setVisible(object.has_value());
  if (!object) return;
  place_->setTitle(placeText(object->x(), object->y()));
  place_->onClick([tile = Table{{"x", object->x()}, {"y", object->y()}}] {
    VornDPlaySound();
    VornDGotoWorldMapPoint(tile, true);
    VornDRemoveAllPanelFromManager();
  });
}
