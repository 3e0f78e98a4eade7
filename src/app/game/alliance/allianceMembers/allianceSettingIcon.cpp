/*
 * Carries out one operation on one member from a button. initData stores the operation in pID and
 * the member's record in tableSingleData. A tap leads to tapped, which refuses, opens another
 * panel, sends a request at once or asks the player first. The answer comes back through makeSure,
 * which sends the request if pID is still the operation noted in curID at the tap. In the famous
 * city mode a tap only opens the panel for that appointment.
 */
#include "app/game/alliance/allianceMembers/allianceSettingIcon.h"

#include <algorithm>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/constValue.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/panelDef.h"
#include "app/facade/chat/chatScreens.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/costs/costChecks.h"
#include "app/game/alliance/allianceMembers/allianceNewMemberList.h"
#include "app/state/activities/romeActivityCtrl.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceOfficerDesRead.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/KWKingdomCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(allianceSettingIcon);
VIEW_SAMPLE(allianceSettingIcon, [] {
  return Args{gAPermission::MAIL_ALL, module<realmWorld>().lords()[3], true};
});

namespace {

void tell(const char* text) { VornDShowMsgBox(i18n(text), i18n("common_text_204")); }

}  // namespace

void allianceSettingIcon::ctor(const Args&) {
  for (Node* pressed : {static_cast<Node*>(&*button_), static_cast<Node*>(&*title_)})
    bindClick(*pressed, [this] {
      if (!isSecondTap()) tapped();  // the button may have changed from "Accept" to "Promote"
    });
}

void allianceSettingIcon::initData(const Args& args) {
  pID = args[0].integer();
  tableSingleData = args[1].table();
  uiType = args[2].isTrue();
  updateTypeUi();
  title_->setText(allianceDesRead::getPermissionName(pID));
  node().at("Sprite_icon").showFrame(allianceDesRead::getPermissionIcon(pID));
}

void allianceSettingIcon::initFamousCityData(PlayerId uid, const std::string& nickName) {
  isFamousCity_ = true;
  // Builds a record with just the two fields that tapped reads in this mode. pID isn't set here,
  // which is why tapped tests isFamousCity_ before it looks at the operation.
  tableSingleData = Table{{"minfo", Table{{"uid", uid}}}, {"uinfo", Table{{"nickName", nickName}}}};
  title_->setText(i18n("city_text_13"));
  node().at("Sprite_icon").showFrame("icon_mczd_rm.png");
}

void allianceSettingIcon::tapped() {
  const Value uid = get("uid"), name = get("nickName");
  if (isFamousCity_) {
    openPanel("famousCityAppointCityView", {uid, name});
    return;
  }
  // Notes which operation the coming question belongs to. The button can be filled anew while the
  // box is open, and makeSure compares the two.
  curID = pID;
  switch (pID) {
    case gAPermission::DEMISE:
      if (module<romeActivityCtrl>().isOpenAllianceRomeActivity()) return tell("common_text_1511");
      if (allianceDesRead::checkAlliancePackStatus())
        confirm(i18n("common_text_667", {{"name", name}}));
      return;
    case gAPermission::REPLACE_LEADER:
      return replaceLeader();
    case gAPermission::EXPEL_MEMBER:
      return expel();
    case gAPermission::RECRUIT:
      // Sends no closing message, unlike a rejection, since the button may go on as "Promote" for
      // the same person.
      return void(module<allianceMgr>().reqAgreeApplication(uid));
    case gAPermission::REJECT:
      module<allianceMgr>().reqRejectApplication(uid);
      return closeSettingView(uid);
    case gAPermission::DEMOTE_MEMBER:
      return changeRank(-1);
    case gAPermission::PROMOTE_MEMBER:
      return changeRank(1);
    case gAPermission::INVITE_MOVE_CITY:
      if (module<permissionCtrl>().checkPermission(pID)) confirm(i18n("common_text_673"));
      return;
    case gAPermission::HELP_RESOURCE:
      // A missing market is explained by a tip at the button. If VornDEnoughTroops returns false,
      // the market isn't opened.
      if (!gHasMarket()) {
        VornDShowMsgTip(i18n("common_text_498"), {}, button_.get());
      } else if (VornDEnoughTroops()) {
        openPanel("marketView", {Table{{"uid", uid}}});
      }
      return;
    case gAPermission::HELP_SOLDIERS:
      if (module<kingdomMapCtrl>().hasArmyHelpQueue2Player(uid)) {
        VornDShowMsgTip(i18n("common_text_704"));
      } else {
        openPanel("reinforcementsMsgBox",
                  {Table{{"uid", uid},
                         {"dispatchType", worldMapDefine::worldMapTipButtonType_shibingYuabzhu}}});
      }
      return;
    case gAPermission::MAIL_ALL:
      VornDCreateChatView(Table{{"targetType", gMailType::CHAT},
                                {"target", uid},
                                {"nickName", name},
                                {"allianceAbbr", get("abbr")}});
      return;
    case gAPermission::RELIEVE_OFFICER:
      // The post is looked up by the member's uid, and nothing is asked if they hold none.
      if (auto post = module<memberMgr>().getAllianceOfficerId(uid))
        confirm(i18n(
            "alliance_officer_19",
            {{"name", name}, {"officer", i18n(allianceOfficerDesRead::getOfficerName(*post))}}));
      return;
    case gAPermission::APPOINT_KING:
      // Appointing a king takes two answers: the first yes only opens a second question, and the
      // yes to that one reaches makeSure.
      VornDShowMsgBox(i18n("common_text_1186", {{"name", name}}), i18n("common_text_054"), {},
                      onYes(own([this] { confirm(i18n("common_text_1185")); })));
      return;
  }
}

// ---- questions

void allianceSettingIcon::confirm(const std::string& question) {
  VornDShowMsgBox(question, i18n("common_text_054"), {},
                  onYes(own([this] { makeSure(MSGBOX_CALLBACK_YES); })));
}

// Asks the player, then changes the member's rank if it is still the one that the question named.
void allianceSettingIcon::changeRank(int by) {
  // The rank is captured for the answer, because the request carries the uid but no rank. If a
  // member of rank 2 were to be promoted to 3 and reached 3 while the box was open, the yes would
  // no longer fit the question, so it ends in a notice.
  const int rank = get("rank").integer();
  VornDShowMsgBox(i18n("common_text_672",
                       {{"name", get("nickName")}, {"fromRank", rank}, {"toRank", rank + by}}),
                  i18n("common_text_054"), {}, onYes(own([this, rank] {
                    if (get("rank").integer() != rank) return tell("notice_0026");
                    makeSure(MSGBOX_CALLBACK_YES);
                  })));
}

void allianceSettingIcon::expel() {
  const Value uid = get("uid");
  kingdomMapCtrl& map = module<kingdomMapCtrl>();
  // Each of these three queues bars the expulsion with a message of its own. The question is asked
  // only if the member has none of them.
  if (map.isHasMassQueue4Uid(uid)) return tell("common_text_670");
  if (map.hasKWQueue(uid)) return tell("common_text_1440");
  if (map.hasAtkAllianceBuildQueue(uid)) return tell("AllianceArea_text_122");
  confirm(i18n("common_text_671", {{"name", get("nickName")}}));
}

// Offers to replace the leader for gold. If the player can't, the box says why.
void allianceSettingIcon::replaceLeader() {
  const double gold = ALLIANCE_BE_NEW_LORD_GOLD;
  // The lambda refers to locals and is called only while this method runs. The callback handed to
  // the box outlives it and therefore captures just this.
  auto offer = [&](const char* text, bool canBuy) {
    VornDShowBuyBox(i18n(text, {{"gold", gold}}), gold, i18n("common_text_229"),
                    own([this](int result) { makeSure(result); }), {.canBuy = canBuy});
  };
  // Until the leader has been away for longer than the limit, the box appears without the means to
  // buy. An absence of exactly the limit is still too short.
  if (get("online").num() <= gConstValue::ALLIANCE_LEADER_LOGOUT_DAY_TO_SECOND)
    return offer("common_text_669", false);
  if (module<romeActivityCtrl>().isOpenAllianceRomeActivity()) return tell("common_text_1511");
  const bool isNext = checkReplaceLeaderCondition();
  // One flag picks both the text and canBuy, so the explanation matches what the box allows.
  offer(isNext ? "common_text_668" : "common_text_4824", isNext);
}

// Members of R4 and R5 may always replace the leader. Others may only if nobody but the leader has
// a higher rank; in R1, only the most powerful member may.
bool allianceSettingIcon::checkReplaceLeaderCondition() {
  const int rank = module<memberMgr>().getOwnMember().minfo().rank();
  if (rank == gAllianceRank::R4 || rank == gAllianceRank::R5) return true;
  const Table groups = module<allianceMgr>().getMemberList();
  // Looks at the ranks between the player's own and R6, which is left out as the leader's. For R3,
  // anybody in R4 or R5 is enough to refuse.
  for (int above = rank + 1; above < gAllianceRank::R6; ++above)
    if (!groups[std::to_string(above)].table().isEmpty()) return false;
  if (rank != gAllianceRank::R1) return true;
  const double power = module<lordInfoCtrl>().getLordInfo().fcInfo().totalFc();
  // The comparison is strict, so a member of equal power doesn't stand in the way, and neither
  // does the player's own record at the same power.
  return std::ranges::none_of(groups["1"].table().values(), [&](const Value& member) {
    return Member(member).uinfo().totalFc() > power;
  });
}

// ---- requests

void allianceSettingIcon::makeSure(int result) {
  // The buy box passes on whatever result it gets, so other answers than yes end here.
  if (result != MSGBOX_CALLBACK_YES) return;
  if (curID != pID) return tell("notice_0026");  // the button's operation has changed
  allianceMgr& alliance = module<allianceMgr>();
  const Value uid = get("uid");
  // Recruiting, rejecting, helping and mailing have no case here, because tapped deals with them
  // without a question.
  switch (pID) {
    case gAPermission::DEMISE:
      return void(alliance.reqDemiseAlliance(uid));
    case gAPermission::REPLACE_LEADER:
      return void(alliance.reqReplaceLeader(uid));
    case gAPermission::DEMOTE_MEMBER:
      return void(alliance.reqDemoteMember(uid));
    case gAPermission::PROMOTE_MEMBER:
      return void(alliance.reqPromoteMember(uid));
    case gAPermission::INVITE_MOVE_CITY:
      return inviteMoveCity();
    case gAPermission::RELIEVE_OFFICER:
      // Looks the post up again, so that the request names the post held at the time of the
      // answer. Nothing is sent if there is none by then.
      if (auto post = module<memberMgr>().getAllianceOfficerId(uid))
        alliance.reqOfficerRelieve(*post, uid);
      return;
    case gAPermission::EXPEL_MEMBER:
      alliance.reqExpelMember(uid);
      return closeSettingView(uid);
    case gAPermission::APPOINT_KING:
      module<KWKingdomCtrl>().appiontKing(uid);
      return closeSettingView(uid);
  }
}

void allianceSettingIcon::inviteMoveCity() {
  // The permission may have been lost while the question was open, so it is checked again before
  // the request.
  if (!module<permissionCtrl>().checkPermission(gAPermission::INVITE_MOVE_CITY)) {
    VornDShowMsgTip(i18n(module<permissionCtrl>().refusal()));
    return;
  }
  // Without a position in the member list's parameters, the invitation goes out as BLUR with an
  // empty table; with one, it is EXACT.
  const Table pos = allianceNewMemberList::getParam()["inviteMoveCityPos"].table();
  module<allianceMgr>().reqInviteMoveCity(
      get("uid"), pos, pos.isEmpty() ? gInviteMoveCityType::BLUR : gInviteMoveCityType::EXACT);
}

void allianceSettingIcon::closeSettingView(PlayerId uid) {
  // The uid lets a receiver tell whose settings are to close.
  VornDSendMessage("MESSAGE_ALLIACNE_MEMBER_SETTING_CLOSE", {{"uid", uid}});
}
