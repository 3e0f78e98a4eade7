/*
 * Shows the profile of one alliance and offers what the player may do with it. initData stores the
 * alliance and its kingdom, then fills in the public facts and works out the buttons from the
 * player's own kingdom, alliance and rank. Players without an alliance get the join button;
 * members of another alliance with sufficient rank get the two list buttons. Messages later
 * refresh only the buttons, except that news about the player's own alliance reloads everything.
 */
#include "app/game/alliance/allianceHome/allianceInfoViewContent.h"

#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/mailDef.h"
#include "app/facade/chat/chatScreens.h"
#include "app/game/alliance/allianceHome/allianceJoining.h"
#include "app/state/alliance/allianceBWList.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/layout/timeline.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(allianceInfoViewContent, .isPart = true);

namespace {

constexpr double kWidestLine = 420;
constexpr double kBesideLine = 10;

}  // namespace

void allianceInfoViewContent::ctor(const Args&) {
  notice_ = createView<autoFitLabel>(node().find("Text_notice"));
  translate_ = createView<translateToggle>(node().find("Button_translate"));
  // The notice text arrives through this listener, whether it is the original or a translation, so
  // it must be set before initData passes any content to the toggle.
  translate_->onShow([this](const std::string& text) { notice_->setAutoFitString(text); });
  bindClick(*join_, [this] { btnApplyClickCallBack(); });
  bindClick(*black_, [this] { btnAddClickCallBack(gAllianceBWListType::BLACK, *black_); });
  bindClick(*white_, [this] { btnAddClickCallBack(gAllianceBWListType::WHITE, *white_); });
  bindClick(*leader_, [this] { leaderClicked(); });
  bindClick(*members_,
            [this] { openPanel("allianceNewMemberList", {alliance_.property().aid()}); });
  bindClick(*message_, [this] {
    VornDCreateAllianceChatView({{"allianceId", alliance_.property().aid()}});
  });
}

void allianceInfoViewContent::onMessageListener() {
  VornDAddMessages(this, {"MESSAGE_ALLIACNE_MEMBER_UPDATE", "MESSAGE_ALLIACNE_SETTINGS_SUCCESS"},
                   [this](const Table&) {
                     // alliance_ is only what initData was given, so the current record is fetched
                     // again. Profiles of other alliances ignore these messages.
                     if (isOwn()) initData({module<allianceMgr>().getAllianceInfo(), kid_});
                   });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_CANCEL_APPLY_JOIN",
                  [this](const Table&) { updateApplyBtn(); });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_APPLY_FRESH", [this](const Table&) { updateApplyBtn(); });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_ADD_BWLIST_SUCCESS", [this](const Table& message) {
    // The loading sign is closed before the id is compared, so it goes away even if the message is
    // about another alliance.
    VornDCloseLoading(white_.get());
    if (message["aid"].num() == alliance_.property().aid()) updateBWBtn();
  });
}

void allianceInfoViewContent::onExitPanel() {
  VornDSendMessage("MESSAGE_ALLIACNE_REFRESH_BLACKWHITE");
}

void allianceInfoViewContent::initData(const Args& allianceAndKid) {
  alliance_ = allianceAndKid[0];
  // A translation is kept when the same manifesto is shown again and dropped when the text
  // differs. The comparison must come before declaration_ is overwritten.
  if (alliance_.property().manifesto() != declaration_) translation_ = Table();
  declaration_ = alliance_.property().manifesto();
  kid_ = allianceAndKid[1];
  // Callers may leave out the kingdom; the alliance's own record then supplies it.
  if (kid_.isNothing()) kid_ = alliance_.getProperty("sourceKid");
  initPublicView();
  initApplyBtn();
}

// ---- facts about the alliance

void allianceInfoViewContent::initPublicView() {
  AllianceProperty property = alliance_.property();
  head_.show(alliance_);
  placeLeaderButton();
  allianceDesRead::showPyramidPlayoffsTop3(property.aid(), Ref<Node>(&node()));
  head_.showGiftLevel(property.giftLv());
  showRequirements();
  // Clears the label directly, so the notice of an earlier alliance cannot remain when there is no
  // text to show.
  if (property.manifesto().empty()) notice_->setAutoFitString("");
  translate_->setContent(property.manifesto(), translation_);
}

// Places the leader's button beside the alliance's name or the leader's, whichever is wider.
void allianceInfoViewContent::placeLeaderButton() {
  Text& wider = head_.name->width() > head_.leader->width() ? *head_.name : *head_.leader;
  // Undoes the scale from an earlier alliance on both lines, since the other one may have been the
  // wider then.
  for (Text* line : {&*head_.name, &*head_.leader}) line->setScale(1);
  VornDSingleLineScale(wider, kWidestLine);
  double way = std::min(wider.width(), kWidestLine) / 2 + kBesideLine + leader_->width() / 2;
  leader_->setX(head_.name->x() + (VornDFIsRA() ? -way : way));
}

void allianceInfoViewContent::showRequirements() {
  AllianceProperty property = alliance_.property();
  bool hasAny = property.joinLevel() > 0 || property.joinPower() > 0;
  // The conditions are hidden if neither level nor power is required, and also for a player who
  // has been invited.
  conditions_->setVisible(hasAny && !isInvitedTo(alliance_));
  auto set = [this](const char* name, const std::string& text) {
    setChildText(*conditions_, name, text);
  };
  set("Text_condition1", i18n("common_text_1155", {{"value", property.joinLevel()}}));
  set("Text_condition2",
      i18n("common_text_1156", {{"value", thousandsText(property.joinPower())}}));
}

// ---- what the player can do

bool allianceInfoViewContent::isOwn() const {
  // An own id of zero means no alliance and must not match.
  long long own = module<allianceMgr>().getOwnAid();
  return own && own == alliance_.property().aid();
}

bool allianceInfoViewContent::isOfOwnKingdom() const {
  // Kingdom 0 counts as the player's own.
  return kid_.num() == 0 || kid_.num() == module<lordInfoCtrl>().getBaseInfo().partition();
}

void allianceInfoViewContent::initApplyBtn() {
  bool isHere = isOfOwnKingdom();
  bool isMember = module<allianceMgr>().hasJoinAlliance();
  bool isOther = isHere && isMember && !isOwn();
  bool isLeader = alliance_.property().leader() == module<lordInfoCtrl>().getBaseInfo().uid();
  // True only for a member of another alliance in the same kingdom whose rank passes the check. It
  // picks the icon of the leader's button, what a tap on it does, and whether the list buttons can
  // appear.
  isRelation_ = isOther && allianceDesRead::checkRank();
  leader_->setImages(isRelation_ ? "zym_lianmeng_icon_lianmengzhidao.png"
                                 : "zym_lianmeng_icon_fasongxinxi.png");
  // Disabled when the player is this leader, who would otherwise open a chat with himself.
  leader_->setEnabled(isHere && !isLeader);
  message_->setEnabled(isHere);
  members_->setEnabled(isHere && !worldMapDefine::isInTeamWarForbid());

  // Only a player without an alliance, looking at one in the own kingdom, can join.
  joining_->setVisible(isHere && !isMember);
  if (joining_->isVisible()) {
    updateApplyBtn();
    playTimeline(node(), className(), {.isLooped = false});
  }
  // Both start hidden, because initData can run again for an alliance that must not show them;
  // updateBWBtn then decides.
  black_->setVisible(false);
  white_->setVisible(false);
  if (isRelation_) updateBWBtn();
}

void allianceInfoViewContent::updateApplyBtn() {
  struct Look {
    std::string_view image, title;
  };
  static constexpr Look kJoin{"zym_common_btn_claim_long.png", "common_text_068"};
  static constexpr Look kApply{"zym_common_btn_green_long.png", "common_text_182"};
  static constexpr Look kCancel{"zym_common_btn_red_long.png", "common_text_184"};
  // Stored so that a tap does what the button last showed. Any kind other than cancel or apply
  // gets the look for joining.
  joinKind_ = allianceJoinKind(alliance_);
  const Look& look = joinKind_ == gAJoinBtnType::CANCEL  ? kCancel
                     : joinKind_ == gAJoinBtnType::APPLY ? kApply
                                                         : kJoin;
  join_->setImages(look.image);
  join_->setTitle(i18n(look.title));
}

void allianceInfoViewContent::btnApplyClickCallBack() {
  // Only withdrawing an ordinary application needs the question below. Everything else, including
  // any migration alliance, goes to joinAlliance, and the button is then drawn again because its
  // kind may have changed.
  if (joinKind_ != gAJoinBtnType::CANCEL || alliance_.property().isMigration()) {
    joinAlliance(alliance_, joinKind_);
    return updateApplyBtn();
  }
  if (isSecondTap()) return;  // the tap was meant for "Apply", which "Cancel" has replaced
  VornDShowMsgBox(
      i18n("alliance_majorization_08"), i18n("common_text_204"), i18n("common_text_185"),
      onYes(own([this] { module<allianceMgr>().reqCancelApplyJoin(alliance_.property().aid()); })));
}

void allianceInfoViewContent::leaderClicked() {
  AllianceProperty property = alliance_.property();
  // Without the right to handle relations, the button writes to the leader; otherwise it opens the
  // relation panel, unless a battleground migration prevents it.
  if (!isRelation_) {
    VornDCreateChatView(Table{{"targetType", gMailType::CHAT},
                              {"target", property.leader()},
                              {"nickName", property.leaderName()},
                              {"allianceAbbr", property.abbr()}});
    return;
  }
  if (allianceDesRead::getPlayerBattleGroundMigration()) return;
  openPanel("allianceRelationApplyView", {alliance_});
}

// ---- the black list and the white list of the player's alliance

void allianceInfoViewContent::updateBWBtn() {
  allianceBWList& lists = module<allianceBWList>();
  // An alliance on either list hides both buttons, so it cannot be added a second time from here.
  bool isFree = !lists.isInBWList(alliance_.property().aid());
  auto show = [&](Button& button, int listType, const char* name) {
    button.setVisible(isFree);
    setChildText(button, "Text_list", i18n("common_text_1687", {{"list", i18n(name)}}));
    setChildText(button, "Text_cost", thousandsText(lists.getScoreCost(listType)));
  };
  show(*black_, gAllianceBWListType::BLACK, "common_text_1679");
  show(*white_, gAllianceBWListType::WHITE, "common_text_1680");
}

// Checks rank first, then the cost, and only then asks. The tip about rank is attached to the
// tapped button.
void allianceInfoViewContent::btnAddClickCallBack(int listType, Node& button) {
  bool isBlack = listType == gAllianceBWListType::BLACK;
  if (!allianceDesRead::checkRank()) {
    VornDShowMsgTip(i18n("common_text_203"),
                    isBlack ? "#icon_alliance_blacklist.png" : "#icon_alliance_whitelist.png",
                    &button);
    return;
  }
  allianceBWList& lists = module<allianceBWList>();
  // A bonus equal to the cost is enough: with a cost of 1000, 1000 passes and 999 leads to the
  // offer to open the science panel.
  if (module<allianceMgr>().getAllianceProperty("bonus").num() < lists.getScoreCost(listType)) {
    VornDShowMsgBox(i18n("common_text_273"), i18n("common_text_1684"), {},
                    onYes([] { openPanel("allianceScienceView"); }));
    return;
  }
  std::string question =
      i18n("common_text_1855", {{"alliance", allianceName(alliance_.property())},
                                {"list", i18n(isBlack ? "common_text_1679" : "common_text_1680")}});
  question += i18n(isBlack ? "common_text_1685" : "common_text_1686");
  VornDShowMsgBox(question, i18n("common_text_054"), {}, onYes(own([this, listType] {
                    module<allianceBWList>().addAllianceBWList(alliance_.property().aid(),
                                                               listType);
                    // Always on the white button, even for the black list, because the success
                    // message closes the loading sign there.
                    VornDShowLoading(white_.get());
                  })));
}
