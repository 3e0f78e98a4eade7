/*
 * Draws one stronghold card, counts down its current state and handles its two buttons. The
 * constructor wires the buttons, initData fills the card and starts the timer, and updateTime
 * redraws the remaining time from the record. When a running countdown ends, updateTime asks for
 * the list of strongholds again. The button handlers read the same record, so they have something
 * to show only after initData.
 */
#include "app/game/alliance/strongholds/allianceStrongholdStudySingle.h"

#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/definition.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/allianceWorks/allianceLargeRes.h"
#include "app/state/base/keepAsking.h"
#include "app/state/world/allianceTerritoryV3Read.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/pictures/sprite.h"
#include "engine/widgets/button.h"

VIEW_CLASS(allianceStrongholdStudySingle, .isPart = true);
VIEW_SAMPLE(allianceStrongholdStudySingle, [] {
  return Args{Table{{"bid", 3801},
                    {"state", gNeutralBuildState::war},
                    {"stateEndTime", serviceFunctions::systemTime() + 5400},
                    {"leagueID", module<allianceMgr>().getOwnAid()},
                    {"isAct", true}}};
});

namespace {

struct State {
  const char *picture, *tip;
};
// A state without an entry here is allowed: initData then hides the sign, and no tip opens.
constexpr auto kStates = definitionMap<int, State>({
    {gNeutralBuildState::protect, {"zym_youjian_fy.png", "alliance_outpost_protection"}},
    {gNeutralBuildState::war, {"zym_youjian_gj.png", "alliance_outpost_siege"}},
    {gNeutralBuildState::occupy, {"zym_youjian_bzl.png", "alliance_outpost_attack"}},
});

constexpr double kGap = 10;

}  // namespace

void allianceStrongholdStudySingle::ctor(const Args&) {
  node().at("Node_invalid").setVisible(false);
  node().at("Node_tip").setVisible(false);
  Button& jump = node().at<Button>("Button_view");
  jump.setTitle(i18n("common_text_829"));
  // Lets the list underneath receive the same touch, so it can be scrolled by dragging on a card.
  // That is why the handler has to tell a drag from a tap.
  jump.setSwallowsTouches(false);
  // A drag plays the sound as well, but opens nothing.
  jump.onTouch(own([this](const Touch& touch) {
    // Cleared at the start of a touch, or one drag would block all later taps.
    if (touch.phase == TouchPhase::Began) isDragged_ = false;
    // The mark sticks: a finger that moves away and returns to its start still counts as dragging.
    // Only the horizontal way is measured.
    isDragged_ |= std::abs(touch.at.x - touch.begin.x) > TOUCH_MOVED_ERROR_VALUE;
    if (touch.phase != TouchPhase::Ended) return;
    VornDPlaySound();
    if (!isDragged_) showOnMap();
  }));
  node().at("Button_tip").onTouch(own([this](const Touch& touch) {
    // The tip shows while the button is held. Moves are ignored, and any phase other than the
    // beginning hides it.
    if (touch.phase != TouchPhase::Moved) onButtonTip(touch.phase == TouchPhase::Began);
  }));
}

void allianceStrongholdStudySingle::initData(const Args& data) {
  record_ = data[0];
  const int bid = record_.bid();
  const auto rules = allianceTerritoryV3Read::getNeutralBuildCfgByBid(bid);
  setChildText(node(), "Text_lv", i18n("common_text_100", {{"lv", rules.buildLv()}}));
  node().at<Image>("Image_build").setFrame(rules.pic());
  status_->setText(worldMapDefine::getNeutralBuildingName(bid));
  const State* state = kStates.find(record_.state());
  Node& sign = node().at("Image_status");
  sign.setVisible(state != nullptr);
  if (state) static_cast<Image&>(sign).setFrame(state->picture);
  // The stronghold's name stays only if the player's own alliance holds it. Otherwise one text
  // stands for another alliance and one for no holder, an id of 0.
  if (const auto holder = record_.leagueID(); holder != module<allianceMgr>().getOwnAid())
    status_->setText(i18n(holder ? "common_text_2083" : "common_text_1450"));
  node().at<Image>("Image_type").setFrame(worldMapDefine::getNeutralBuildTypeIcon(bid));
  // Has to follow the last change of the status text, as the centring depends on its width.
  VornDToCenter(&node().at("Node_status"), kGap, VornDFIsRA(), true);
  // A card can be filled more than once, so the timer is made only the first time.
  if (!timer_) timer_ = VorndCreateTimer(this, [this](double) { updateTime(); });
  // Makes updateTime see no running countdown. Without it, a card that had time left and now gets
  // a state already over would send a request at once.
  remaining_ = 0;
  updateTime();
  node().at("Node_invalid").setVisible(!record_.isAct());
}

void allianceStrongholdStudySingle::updateTime() {
  // Counts a started second as a whole one: 4.2 seconds left give 5, and 0.3 give 1. At 0.5 past
  // the end the result is 0. The old value is kept to spot the step from positive to zero, so one
  // ending sends one request.
  const double before = std::exchange(
      remaining_, std::floor(record_.stateEndTime() - serviceFunctions::systemTime()) + 1);
  // The state has ended: requests the list again, which contains the next state.
  if (before > 0 && remaining_ <= 0)
    keepAsking(*this, [] {
      return module<allianceLargeRes>().reqAllianceNeutralBuild(module<allianceMgr>().getOwnAid());
    });
  // The value goes on falling below zero after the end, so the display is held at 0.
  setChildText(node(), "Text_time", VornDConvertSecondToString(std::max(0.0, remaining_)));
  VornDToCenter(&node().at("Node_time"), kGap, VornDFIsRA(), true);
}

void allianceStrongholdStudySingle::onButtonTip(bool isPressed) {
  const State* state = kStates.find(record_.state());
  node().at("Node_tip").setVisible(isPressed && state);
  if (isPressed && state) setChildText(node(), "Text_tip", i18n(state->tip));
}

void allianceStrongholdStudySingle::showOnMap() {
  Handle<basePanel> info = VornDCreatePanel("worldMapNeutralBuildInfoView");
  // The view gets the stored record, and its coordinates are set up before it is shown.
  info->initData({record_});
  info->call("showCoordinate");
  info->show();
}
