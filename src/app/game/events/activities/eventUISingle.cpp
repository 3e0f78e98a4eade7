#include "app/game/events/activities/eventUISingle.h"

#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/facade/activities/clientEventMgr.h"
#include "app/facade/progress/redPoints.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/city/cityBase.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/contests/allianceCompetitionRead.h"
#include "app/state/contests/playerMobilizationCtrl.h"

VIEW_CLASS(eventUISingle);

namespace {

// Returns the castle level that the player needs to take part, 0 if there is none.
int castleFor(int eventId) {
  using namespace gACtivityCenterUIEnum;
  if (eventId == ALLIANCE_MOBILIZATION_ACTIVITY) return MOBILIZATION_CASTLE_NEED;
  if (eventId == ALLIANCE_COMPETITION) return allianceCompetitionRead::getSignUpCastleLevel();
  if (eventId == PYRAMID_BATTLE || eventId == BATTLE_HUB) return APPOINT_MEM_CITYLV_MIN;
  return eventId == KINGDOM_BATTLE ? CASTLE_LV16_LIMITED : 0;
}

// Returns the text that invites the player to the event. It is different during the rounds of the
// alliance competition, when nobody can sign up.
std::string invitationTo(const EventDescriptor& event) {
  const allianceCompetitionCtrl& league = module<allianceCompetitionCtrl>();
  if (event.eventID != gACtivityCenterUIEnum::ALLIANCE_COMPETITION ||
      league.getStatusType() == gAllianceCompetitionViewState::signUp)
    return event.eventDes;
  return i18n(league.getOwnSignBranch() ? "showdown_tips_037" : "showdown_tips_184");
}

// Returns why the player can't take part, so that they needn't open the event to find out; "" if
// they can.
std::string obstacleTo(int eventId) {
  using namespace gACtivityCenterUIEnum;
  const int castle = castleFor(eventId);
  if (playerCity().getCastleLv() < castle) return i18n("common_text_1155", {{"value", castle}});
  const bool isForAllies = castle > 0 && eventId != KINGDOM_BATTLE;
  return isForAllies && !module<allianceMgr>().hasJoinAlliance() ? i18n("common_text_067") : "";
}

}  // namespace

void eventUISingle::ctor(const Args&) {
  countdown_ = VornDCreateTimerLabel(*time_);
  bindCellTap(node().at("Image_page_FLIP"), [this] { tapped_(eventId_); });
}

void eventUISingle::showEvent(const EventDescriptor& event) {
  eventId_ = event.eventID;
  node().at("Image_page_FLIP").showFrame(event.pageBg);
  node().at("Image_flag").showFrame(event.flagIcon);
  name_->setText(event.eventName);
  VornDAutoScaleLabel(name_.get(), about_->width());
  // The configured texts invite the player to take part, so they are left out before an event opens
  // and after it.
  const bool isOthers = eventId_ == gACtivityCenterUIEnum::MOBILIZATION_QUESTS &&
                        !module<playerMobilizationCtrl>().hasQuests();
  const bool isClosed = isOthers || (event.eventType && event.eventState != gActivityState::OPEN);
  const std::string obstacle = obstacleTo(eventId_);
  about_->setText(!obstacle.empty()                               ? obstacle
                  : isClosed || event.eventDes == event.eventName ? ""
                                                                  : invitationTo(event));

  countdown_->endTime();
  time_->setText("");
  clientEventMgr::getEventTimeString(
      event.eventLeftTime,
      [this](const clientEventMgr::Formatter& format) {
        std::optional<EventQueue> queue = clientEventMgr::getEventTimer(eventId_);
        if (!queue) return;
        countdown_->setTimeLast(
            [format](const std::string& time, double) { return format ? format(time) : time; });
        countdown_->beginTimeNode([end = queue->timerNode()] { return end.getRemainTime(); });
      },
      [this](const std::string& message) { time_->setText(message); }, {});

  NewAndRedPointInfo marks = module<clientEventMgr>().getNewAndRedPointInfo(eventId_);
  node().at("Image_new").setVisible(marks.isNew);
  VornDShowRedPoint(node().at("Image_count"), marks.redPoint);
}
