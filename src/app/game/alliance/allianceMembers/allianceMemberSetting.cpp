/*
 * Shows one person with portrait, crown or post, and icons for the operations that the player may
 * perform on them. initData() stores the record and refresh() draws everything from it, ending
 * with createMenu(), which picks the operations and hands them to the icons through fill().
 * Messages later update the record and draw again, or close the panel when the person no longer
 * belongs here. The virtual methods are the points where a derived class can change the layout,
 * the effects and the special icons.
 */
#include "app/game/alliance/allianceMembers/allianceMemberSetting.h"

#include "app/common/dialogs/tips.h"
#include "app/common/effects/effectNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/constValue.h"
#include "app/facade/players/playerFacts.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceOfficerDesRead.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/famousCityCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/lordLocalData.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/KWKingdomCtrl.h"

VIEW_CLASS(allianceMemberSetting);

namespace {

constexpr int kGroupSize = 4;
constexpr double kBackdrop = 204;
constexpr double kPortraitPart = 0.8;  // the portrait's share of its frame's height
constexpr const char* kAllianceEffects = "Effect/AllianceLeader_effect/";

// Sample data: a member of rank `rank`, seen by a player of rank `ownRank`.
Args seenBy(int ownRank, int rank) {
  // The leader is set before the rank, and only when the viewer is to be R6.
  if (ownRank == gAllianceRank::R6)
    module<realmWorld>().setLeader(module<allianceMgr>().getAllianceInfo(),
                                   module<realmWorld>().own());
  module<memberMgr>().getOwnMember().minfo().rank(ownRank);
  return {module<allianceMgr>().getMemberList()[std::to_string(rank)].table()[1], true};
}

}  // namespace

VIEW_SAMPLE(allianceMemberSetting, [] { return seenBy(gAllianceRank::R6, gAllianceRank::R3); });
VIEW_PHASE(allianceMemberSetting, plainMember,
           [] { return seenBy(gAllianceRank::R1, gAllianceRank::R3); });
VIEW_PHASE(allianceMemberSetting, applicant,
           [] { return seenBy(gAllianceRank::R6, gAllianceRank::R0); });
// Grants both special rights, so that the icon for the throne and the one for the famous city can
// appear together.
VIEW_PHASE(allianceMemberSetting, king, [] {
  module<KWKingdomCtrl>().getInfo().set("isProxyKing", true);
  module<famousCityCtrl>().getInfo().set("canAppoint", true);
  return seenBy(gAllianceRank::R6, gAllianceRank::R3);
});
// With no third argument the stranger has no post and is shown with the crown of their rank.
VIEW_PHASE(allianceMemberSetting, stranger, [] {
  return Args{module<realmWorld>().lords()[3], false};
});

void allianceMemberSetting::ctor(const Args&) {
  isHidePrePanel = false;
  setEnableTouchCloseSelf(false);
  setBackGround(kBackdrop);
  showTitle(*this, i18n("alliance_member_1"));
  bindClick(node().at("Panel_touch"), [this] { askLord(); });
  // Both special icons must start hidden, because createMenu() doesn't touch them for a member of
  // another alliance.
  showKing(false);
  famousCity().setVisible(false);
  initUI();
}

void allianceMemberSetting::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_MEMBER_UPDATE",
                  [this](const Table&) { onMemberUpdate(); });
  VornDAddMessage(this, "MESSAGE_LORDINFO_UPDATE_BASE", [this](const Table&) {
    // Matters only when the player looks at their own entry. Portrait and name then come straight
    // from lordInfoCtrl, and the menu isn't built again.
    if (uid().num() != ownUid()) return;
    const LordBase lord = module<lordInfoCtrl>().getBaseInfo();
    showPortrait(lord.imageId());
    name_->setText(lord.nickName());
    initPortait();
  });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_MEMBER_SETTING_CLOSE", [this](const Table& message) {
    if (message["uid"].num() == uid().num()) VornDRemoveAllAfterPanelFromManager(this);
  });
  VornDAddMessage(this, "MESSAGE_SERVER_KINGDOMWAR_KINGDOMUSR_CHANGED",
                  [this](const Table&) { VornDRemoveAllAfterPanelFromManager(this); });
  VornDAddMessage(this, "MESSAGE_FAMOUS_CITY_APPOINT_BACK", [this](const Table& reply) {
    // createMenu() can show this icon but doesn't hide it, so a successful appointment of this
    // member hides it here. After an error it stays.
    const bool isHis = reply["data"]["voteUid"].num() == uid().num();
    if (isHis && reply["err"] == gErrDef::Err_None) famousCity().setVisible(false);
  });
  VornDAddMessage(this, "MESSAGE_LORDINFO_BY_UID",
                  [this](const Table& message) { showLord(message); });
}

void allianceMemberSetting::initData(const Args& args) {
  tableSingleData = args[0].table();
  isOwnAlliance = args[1].isTrue();
  officerType = as<std::optional<int>>(args[2]);
  // Kept apart from the record, so that onMemberUpdate() can tell a promotion from a demotion.
  rank = tableSingleData.getProperty("rank").integer();
  refresh();
}

void allianceMemberSetting::refresh() {
  // In the player's own alliance the post is looked up again at each refresh, so a new appointment
  // shows. For another alliance it stays the one given to initData().
  const std::optional<int> post =
      isOwnAlliance ? module<memberMgr>().getAllianceOfficerId(uid()) : officerType;
  crown_->setFrame(post ? "common_alliance_r00.png" : allianceDesRead::getCrown(rank));
  node().at("FLIP_Image_officerBg").setVisible(post.has_value());
  // The empty text removes the name of a post that the member has lost.
  setChildText(node(), "Text_officerName",
               post ? i18n(allianceOfficerDesRead::getOfficerName(*post)) : "");
  showPortrait(tableSingleData.getProperty("iconID"));
  name_->setText(nickName());
  initPortait();
  createMenu();
}

void allianceMemberSetting::showPortrait(const Value& imageId) {
  Node& holder = node().at("Node_spine");
  holder.removeAllChildren();
  const Ref<Node> figure = lordLocalData::getSpineAnimationNode(imageId, Ref<Node>(&holder));
  const double room = node().at("Panel_touch").height() * kPortraitPart;
  // Fits figures of different sizes to the frame: with a frame 500 high the room is 400, so a
  // figure 800 high is scaled by 0.5. A figure without height keeps its scale, which avoids a
  // division by zero.
  if (figure->height() > 0) figure->setScale(room / figure->height());
}

// ---- the menu

void allianceMemberSetting::createMenu() {
  // Stays empty when players look at themselves, and fill() then hides the icons of both groups.
  permissionCtrl::Menu menu;
  if (!isOwnAlliance) {
    menu.right = Table::list({gAPermission::MAIL_ALL});
  } else {
    const permissionCtrl& permissions = module<permissionCtrl>();
    if (uid().num() != ownUid()) {
      const bool isApplicant = rank == gAllianceRank::R0;
      // Set both ways, so that the crown returns once an applicant has been accepted.
      crown_->setVisible(!isApplicant);
      menu = isApplicant ? permissions.getNewMemberMenu() : permissions.getMemberMenu(rank);
    }
    // Evaluated at each refresh, so the offer disappears when the player loses rank R6 or the
    // right of the proxy king.
    showKing(allianceDesRead::getOwnRank() == gAllianceRank::R6 &&
             module<KWKingdomCtrl>().isProxyKing());
    if (module<famousCityCtrl>().canAppointWithUid(uid())) offerFamousCity();
  }
  // The sides are crossed: the menu's right list fills the icons named left, which count as the
  // first group, and its left list fills those named right. shownIcons() uses the same assignment.
  fill("CCS_allianceSettingIcon_left_", menu.right, true);
  fill("CCS_allianceSettingIcon_right_", menu.left, false);
  // Comes last, since only now is it settled which icons are visible.
  setIconPos();
}

void allianceMemberSetting::fill(const char* group, const Table& operations, bool isFirstGroup) {
  const bool isOfficer = module<memberMgr>().istOfficer(uid());
  for (int i = 1; i <= kGroupSize; ++i) {
    auto icon = cellChild<allianceSettingIcon>(node(), group + std::to_string(i));
    // Operations count from 1. With three operations, icons 1 to 3 are shown and icon 4 is hidden;
    // operations beyond the fourth get no icon.
    icon->node().setVisible(i <= operations.size());
    if (i > operations.size()) continue;
    int operation = operations[i].integer();
    // A member who holds a post is relieved of it instead of being demoted, so the icon in the
    // second group changes its operation.
    if (!isFirstGroup && isOfficer && operation == gAPermission::DEMOTE_MEMBER)
      operation = gAPermission::RELIEVE_OFFICER;
    icon->initData({operation, tableSingleData, isFirstGroup});
  }
}

// Returns the visible icons of a group in the order of their numbers. It reads the visibility that
// fill() has set, so it must be called after it.
std::vector<Node*> allianceMemberSetting::shownIcons(bool isFirstGroup) {
  const char* group =
      isFirstGroup ? "CCS_allianceSettingIcon_left_" : "CCS_allianceSettingIcon_right_";
  std::vector<Node*> icons;
  for (int i = 1; i <= kGroupSize; ++i) {
    Node& icon = node().at(group + std::to_string(i));
    if (icon.isVisible()) icons.push_back(&icon);
  }
  return icons;
}

void allianceMemberSetting::showKing(bool isOffered) {
  auto icon = cellChild<allianceSettingIcon>(node(), "CCS_allianceSettingIcon_middle");
  icon->node().setVisible(isOffered);
  // The old light goes first, whether or not the throne is offered: this method runs at each
  // refresh, and the lights would otherwise pile up. The name set below is how the next call finds
  // it.
  if (Node* old = icon->node().child("parNode_ak")) old->removeFromParent();
  if (!isOffered) return;
  icon->initData({gAPermission::APPOINT_KING, tableSingleData, true});
  const Ref<Node> light =
      VornDCreateEffectNode({{.plist = "et_rmking_display_01.plist"},
                             {.plist = "et_rmking_display_02.plist", .scale = 1.3}},
                            "Effect/Lord_effect/");
  light->setName("parNode_ak");
  icon->node().addChild(light);
}

void allianceMemberSetting::offerFamousCity() {
  // Without the view for the appointment there is nothing to open, so the icon stays hidden.
  if (!ViewClass::find("famousCityAppointCityView")) return;
  famousCity().setVisible(true);
  cellChild<allianceSettingIcon>(node(), famousCity().name())
      ->initFamousCityData(uid(), nickName());
}

// ---- changes of the member

void allianceMemberSetting::onMemberUpdate() {
  const auto member = module<memberMgr>().getMember(uid());
  const long long own = module<allianceMgr>().getOwnAid();
  // Applicants don't carry the alliance's id yet; they belong here as long as it is in their list
  // of applications.
  const bool applies = member && placeOfId(member->curApplyList(), own);
  // Closes the panel if the member is unknown or, when shown as one of the player's own alliance,
  // has left it or is no longer applying. A member of another alliance may change alliances
  // without closing it.
  if (!member || (isOwnAlliance && !applies && member->minfo().aid() != own))
    return VornDRemoveAllAfterPanelFromManager(this);
  // The old rank has to be read before it is overwritten, and the new one stored before refresh(),
  // which chooses crown and menu by it. Going from 3 to 4 plays the promotion, from 4 to 3 the
  // demotion, and an equal rank neither.
  const int before = rank;
  tableSingleData = *member;
  rank = member->minfo().rank();
  if (rank != before) playRankChange(rank > before);
  refresh();
}

void allianceMemberSetting::playRankChange(bool isPromoted) {
  const std::vector<ParticleEffect> up{{.plist = "et_alliance_step_promote_01.plist"},
                                       {.plist = "et_alliance_step_promote_02.plist"},
                                       {.plist = "et_alliance_step_promote_02.plist"},
                                       {.plist = "et_alliance_step_promote_02.plist"}};
  const std::vector<ParticleEffect> down{
      {.plist = "et_alliance_step_reduce_01.plist", .scale = 1.5},
      {.plist = "et_alliance_step_reduce_02.plist"}};
  const Ref<Node> effect = VornDCreateEffectNode(isPromoted ? up : down, kAllianceEffects, true);
  effect->setPosition(node().width() / 2, node().height() / 2);
  node().addChild(effect, 1);
}

// ---- the lord's own page

void allianceMemberSetting::askLord() {
  // For such an account a tip replaces the request, and no answer is awaited.
  if (gCheckLogout(uid())) {
    VornDShowMsgTip(i18n("log_off_text_01"));
    return;
  }
  isAskingLord_ = true;
  // The class name and the uid come back with the answer as "clientData", by which showLord()
  // recognises its own request.
  module<lordInfoCtrl>().getLordInfoByUid(uid(), module<gametop>().getKingdomID(),
                                          Table{{"targetName", className()}, {"uid", uid()}});
}

// Ignores a late answer about a member who was shown before.
void allianceMemberSetting::showLord(const Table& message) {
  const Value asked = message["clientData"];
  if (!isAskingLord_ || asked["targetName"].text() != className() ||
      asked["uid"].num() != uid().num())
    return;
  // Cleared before the page opens, so after several taps only the first matching answer opens it.
  // An answer without a lord also ends the waiting, but opens nothing.
  isAskingLord_ = false;
  if (message["lord"].isTable()) openPanel("lordView", {message["lord"]});
}
