/*
 * Finds an alliance worth recommending, asks for its data and shows it on a card that slides into
 * view. The pop-up entry decides whether the card is due and passes the id to initData, which
 * sends the request. The card stays hidden until the matching answer arrives through the message
 * listener, which fills in the card and starts the slide. A tap then opens the alliance's profile
 * and closes the card, and the message for joining an alliance closes it too.
 */
#include "app/game/alliance/allianceHome/allianceRecommendView.h"

#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/progress/popUpPrompts.h"
#include "app/game/alliance/allianceHome/allianceJoining.h"
#include "app/game/alliance/allianceHome/allianceScore.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/keepAsking.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/scene/action.h"
#include "engine/system/digest.h"

VIEW_CLASS(allianceRecommendView);
VIEW_SAMPLE(allianceRecommendView,
            [] { return Args{module<realmWorld>().alliances()[1].property().aid()}; });

namespace {

constexpr double kWidth = 640;
constexpr double kSlideTime = 0.6;
constexpr int kTips = 3;

// Picks one of the first three keys in a list separated by semicolons; lists count from 1. An
// empty key is returned as it is, without a translation, and leaves the tip blank.
std::string randomTip() {
  Table keys = serviceFunctions::split(constantRead::getValueByKey("ALLIANCE_ACCOMENED_TEXT"), ";");
  std::string key = keys[Random::whole(1, kTips)].text();
  return key.empty() ? key : i18n(key);
}

// The alliance that best suits a player without one: in their kingdom, with a free place, and with
// requirements that they meet. Leaves out alliances to which they have already applied.
Value recommended() {
  constexpr int kSettled = 5;  // castle level; newer players have other things to discover first
  if (module<allianceMgr>().hasJoinAlliance() || gGetCastleLv() < kSettled) return {};
  List<Alliance> near;
  for (const Alliance& alliance : module<realmWorld>().alliances())
    if (alliance.property().sourceKid() == module<lordInfoCtrl>().getMapSourceKid() &&
        !alliance.property().isMigration() && meetsRequirements(alliance) &&
        alliance.getMemberCount() < alliance.property().limitCount() &&
        allianceJoinKind(alliance) != gAJoinBtnType::CANCEL)
      near.push(alliance);
  // Sorting puts the best match first, so entry 1 is the answer. If no alliance passed the filter,
  // the result is nothing and the pop-up isn't due.
  allianceListSort(near);
  return near.size() ? Value(near[1].property().aid()) : Value();
}

// The search runs once to decide whether the card is due and again for its data, so it must stay
// free of side effects.
const FeatureEntry<PopUpWindow> window({.panel = "allianceRecommendView",
                                        .isDue = [] { return !recommended().isNothing(); },
                                        .data = [] { return Args{recommended()}; }});

}  // namespace

void allianceRecommendView::ctor(const Args&) {
  isAddToPopManager = true;
  setSwallowTouches(false);
  setBackGround(0);
  // Hidden until slideIn, because the name, language and flag are unknown before the answer.
  node().setVisible(false);
  tip_->setText(randomTip());
  bindClick(node().at("Button_open_info"), [this] { openProfile(); });
  bindBtnClose();
}

void allianceRecommendView::initData(const Args& aid) {
  aid_ = aid[0];
  // The request captures its own copy of the id, since `aid_` is emptied once the answer has come.
  keepAsking(*this, [aid = aid_] { return module<allianceQuery>().reqAllianceByID(aid, {}); });
}

// Other screens request alliances too, so only the answer about `aid_` counts.
void allianceRecommendView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIANCE_REQ_INFO_BACK", [this](const Table& message) {
    Alliance alliance = message["alliance"];
    if (aid_.isNothing() || alliance.property().aid() != aid_.num()) return;
    // Emptying the id makes later answers about the same alliance fail the check above, so the
    // card slides in just once.
    aid_ = {};
    showAlliance(alliance);
    slideIn();
  });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_JOIN_FRESH", [this](const Table&) { closePanel(); });
}

void allianceRecommendView::showAlliance(const Alliance& alliance) {
  alliance_ = alliance;
  AllianceProperty property = alliance.property();
  name_->setText(allianceName(property));
  language_->setText(i18n_html(
      "alliance_majorization_11",
      {{"context", allianceDesRead::getLanguageName(property.language())}},
      {{"context", Table{{"color", "#006401"}}}, {"__default", Table{{"color", "#481A06"}}}}));
  flag_->addChild(allianceDesRead::createFlagNode({property.flag(), property.allianceColour()}));
}

// Slides in from the side where lines of text end.
void allianceRecommendView::slideIn() {
  bool isRA = VornDFIsRA();
  node().setVisible(true);
  // Starts one card width away from the resting place, so both directions end at x = 320: 960 -
  // 640 normally, and -320 + 640 when mirrored.
  node().setX(isRA ? -kWidth / 2 : kWidth * 1.5);
  node().run(moveBy(kSlideTime, {isRA ? kWidth : -kWidth, 0}).eased(&curve::expoEaseOut));
}

void allianceRecommendView::openProfile() {
  userSDKManager::logEvent(TDonEvent::click_act_alliance_recommoned, Table());
  // Passes on the whole record that showAlliance stored, so this relies on the answer having
  // arrived.
  openPanel("allianceInfoView", {alliance_});
  closePanel();
}
