/*
 * Shows the sign-up period with a countdown, and a button that signs the alliance up or, once that
 * is done, opens the panel for managing teams. A click has to pass checkRight() before the request
 * is sent; the button changes only when the server's message arrives. Whether the alliance has
 * signed up is asked of the controller each time and not stored here.
 */
#include "app/game/wars/pyramidPostSeason/pyramidBattlePostSeasonSignUpNode.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/contests/pyramidWar/pyramidClientModule.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidSchedule.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(pyramidBattlePostSeasonSignUpNode, .isPart = true);

namespace {

constexpr int kPostSeasonTeam = 4;

pyramidNewPostSeasonWarCtrl& postSeason() { return module<pyramidNewPostSeasonWarCtrl>(); }

// Serves as the condition for counting members in checkRight(); the minimum level itself is
// enough.
bool canFight(const Member& member) { return member.uinfo().cityLevel() >= APPOINT_MEM_CITYLV_MIN; }

}  // namespace

void pyramidBattlePostSeasonSignUpNode::ctor(const Args&) {
  // Created here because refreshStateTime() uses the label on each refresh.
  end_ = VornDCreateTimerLabel(node().at("Text_SignUp_End_Tip"));
  end_->setTimeLast([](const std::string& time, double) {
    return i18n("Seasonfight_text_28", {{"time", time}});
  });
  Button& teams = node().at<Button>("Button_SignUpTeamsInfo");
  teams.setTitle(i18n("Seasonfight_text_24"));
  bindClick(teams, [] { openPanel("pyramidBattleSignUpTeamsRankView"); });
  bindClick(*signUp_, [this] { btnSignUpClickCallBack(); });
}

void pyramidBattlePostSeasonSignUpNode::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_SIGN_UP",
                  [this](const Table&) { onSignUpSuccess(); });
}

void pyramidBattlePostSeasonSignUpNode::refreshView() {
  signUp_->setTitle(
      i18n(postSeason().isMyAllianceSignUp() ? "common_text_3317" : "Seasonfight_btn_06"));
  refreshStateTime();
}

void pyramidBattlePostSeasonSignUpNode::refreshStateTime() {
  const Table time = postSeason().getPostSeasonWarStateTime();
  // The countdown gets the seconds left and not the end time. With nothing left, 0 or less, the
  // timer is ended instead of started with a useless length.
  const double end = time["endTime"].num(), left = end - serviceFunctions::systemTime();
  setChildText(node(), "Text_Time", pyramidSchedule::periodText(time["startTime"].num(), end));
  if (left > 0)
    end_->beginTime(left);
  else
    end_->endTime();
}

void pyramidBattlePostSeasonSignUpNode::onSignUpSuccess() {
  VornDShowMsgTip(i18n("Seasonfight_mail_title_02"));
  refreshView();
}

void pyramidBattlePostSeasonSignUpNode::btnSignUpClickCallBack() {
  // The controller decides which job the button has. A refused sign-up ends here as well, after
  // the tip from checkRight().
  if (!postSeason().isMyAllianceSignUp()) {
    if (checkRight()) postSeason().reqPwHcApply();
    return;
  }
  if (isSecondTap()) return;  // the first tap has signed the alliance up
  Handle<basePanel> teams = VornDCreatePanel("pyramidBattleManager");
  teams->show();
  // Called by name, as the handle only has the type basePanel.
  teams->call("initDefaultSelectedBtn", {kPostSeasonTeam});
}

bool pyramidBattlePostSeasonSignUpNode::checkRight() {
  // The first obstacle that applies picks the tip, so the order counts: membership is checked
  // before rank, and rank before the members' levels. A single member of sufficient level is
  // enough. Null means that nothing stands in the way.
  const char* refusal =
      !module<allianceMgr>().hasJoinAlliance()                         ? "common_text_3329"
      : !pyramidClientModule::isMeOfficer()                            ? "new_battlefield_des_03"
      : !module<memberMgr>().getAllianceMemCountByCondition(&canFight) ? "new_battlefield_des_90"
      : module<pyramidWarCtrl>().pyramidWarOpenState() == gPyramidWarOpenState::NOT_OPEN
          ? "new_battlefield_des_04"
      : postSeason().getPostSeasonWarState() != ePyramidWarState::APPLY_ING
          ? "new_battlefield_des_67"
          : nullptr;
  if (refusal) VornDShowMsgTip(i18n(refusal));
  return !refusal;
}
