/*
 * Edits one team at a time in the `cur…` fields and `selectedHeroList_`, while the controller
 * keeps the stored page. `switchPage` copies a stored page into the fields and draws them.
 * Choosing a hero or an army changes the fields, recalculates the additions, and lets
 * `checkBtnState` compare the result with the stored page. Saving sends `currentPage`, and the
 * save button stays dim until both the answer has come and the countdown is over. Switching to
 * another tab overwrites the fields, so unsaved changes are dropped.
 */
#include "app/game/wars/allianceTeams/allianceTeamAttrView.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/services/gameFlow.h"
#include "app/common/services/sound.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/armyDef.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/base/tellLoss.h"
#include "app/state/chat/allianceMsg.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/heroes/newPetCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "engine/base/log.h"
#include "engine/scene/stage.h"

VIEW_CLASS(allianceTeamAttrView);
VIEW_SAMPLE(allianceTeamAttrView, [] { return Args{}; });

namespace {

constexpr double kDesign = 1136;
constexpr int kRestSeconds = 5;
constexpr Color kDimmed{200, 200, 200}, kOtherMembers{255, 239, 210};

}  // namespace

void allianceTeamAttrView::ctor(const Args&) {
  isHideCurrentSceneView = true;
  showTitle(*this, i18n("armyattr_text_01"));
  VornDToCenter(&node().at("Node_center_title"), 10, VornDFIsRA(), true);
  VornDToCenter(&node().at("Center_Node_center_des"), 10, false, true);

  // Slots count from 1, as in the node names and the stored heroes, but the arrays count from 0.
  for (int slot = 1; slot <= kSlots; ++slot) {
    Handle<rewardHeroItem>& item = heroItems_[slot - 1];
    item = extendedChild<rewardHeroItem>(*this, "CCS_rewardHeroItem_" + std::to_string(slot));
    item->setIsShowRemoveButtonMode(true);
    item->setNameBestSize({125, 40});  // room for two names side by side
    if (gzym()) item->setNameDefaultColor({0, 0, 0});
    item->initData({{"order", slot}});
    item->forceShowOrder();
    item->setHandler([this, slot](const Table&, rewardHeroItem&) { onClickedHero(slot); });
    item->setRemoveHandler(
        [this, slot](const Table&, rewardHeroItem&) { onHeroSelected(slot, 0); });
  }
  VornDToCenter(&node().at("Node_Center_Hero_Artifact"), 150, VornDFIsRA(), true);
  for (int line = 1; line <= kAdditions; ++line)
    node().at<Text>("Text_skill_des_" + std::to_string(line)).setMarkup(true);
  if (VornDFIsRA()) portrait_->setScaleX(-portrait_->scaleX());

  armies_ = extendedChild<allianceTeamAttrSelectNode>(*this, "CCS_allianceTeamAttrSelectNode");
  armies_->setClickedHandle([this](int armyType) { onArmyChosen(armyType); });
  // Reports army 0 to `onArmyChosen`, which hides the portrait until a page with an army is shown.
  // The handler has to be set before this.
  armies_->initData();
  std::vector<std::string> names;
  for (int page = 1; page <= kTeamPages; ++page)
    names.push_back(module<allianceLimitTeamAttrCtrl>().getTeamName(page).name);
  // The tabs are numbered from 1, so a button's number is also its page number.
  pages_ = switchGroup(node().at("Top_Node_team_btns"), "Button_team_", 1, names,
                       [this](int page) { switchPage(page); });

  for (Button* button : {otherMembers_.get(), save_.get(), &node().at<Button>("Button_help")})
    VornDAutoSizeButtonTextScale(button, 0.9, 0.9);
  shown_->setSelected(false);
  shown_->onSelect([this](bool isShown) {
    VornDPlaySound();
    curShowFlag_ = isShown;
    checkBtnState();
  });
  shown_->hearWords(node().at("Text_check_tip"));
  // Dimmed instead of disabled, because `save` still wants the tap to tell the player what is
  // missing.
  save_->setBright(false);
  share_->setBright(false);
  waiting_->setVisible(false);
  unsaved_->setVisible(false);
  bindClick(*save_, [this] { save(); });
  bindClick(*share_, [this] { share(); });
  bindClick(*otherMembers_, [this] { openOtherMembers(); });
  bindClick(node().at("Button_change_name"),
            [this] { openPanel("allianceTeamRenameView", {curSelectedTeamId_}); });
  bindClick(node().at("Button_help"), [] {
    std::string help;
    for (int line = 21; line <= 25; ++line)
      help += (help.empty() ? "" : "\n") + i18n("armyattr_text_" + std::to_string(line));
    VornDShowHelpMsgTip(help);
  });
  adaptDevice();
}

// The lower parts stay at the lower edge of a tall screen. On a short screen everything is scaled
// down.
void allianceTeamAttrView::adaptDevice() {
  Node& top = node().at("Top_Node");
  const double height = Stage::get().display().height;
  // Shrinks the content by what the display lacks: with a height of 960 and `top` at 880, the
  // scale is 880 / (176 + 880), about 0.83. At the full 1136 it would be 1.
  if (height < kDesign) return top.setScale(top.y() / (kDesign - height + top.y()));
  VornDDeviceFitOffset(node().at("Top_Node_content"), {}, kDesign);
  if (gzym()) VornDDeviceFitOffset(node().at("Top_Node_bg"), {}, kDesign);
  for (const char* name : {"Node_checkbox", "Node_bottom"}) {
    Node& part = node().at(name);
    // Moves the part down by the panel's extra height, so 1336 lowers it by 200. The shift starts
    // from the current position, so a second call would add to it.
    part.setY(part.y() - (getPanelOffsetHeight() - kDesign));
  }
}

void allianceTeamAttrView::onMessageListener() {
  // `tabSave` calls `saveAnswered` too, so it can run twice for one save. That does no harm, as it
  // only clears the flag and draws again.
  VornDAddMessage(this, "MESSAGE_ALLIANCE_LIMIT_TEAM_ATTR_UPDATE",
                  [this](const Table&) { saveAnswered(); });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_LIMIT_TEAM_ATTR_RENAME", [this](const Table& message) {
    // The renamed page needn't be the one on the screen, so its tab is looked up by number, and
    // the title changes only if the page is current.
    const int page = message["data"]["pageNum"].integer();
    Button& tab = node().at<Button>("Button_team_" + std::to_string(page));
    tab.setTitle(module<allianceLimitTeamAttrCtrl>().getTeamName(page).name);
    VornDAutoSizeButtonTextScale(&tab, 0.9, 0.8);
    if (page == curSelectedTeamId_) showPageName();
  });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_BE_KICKED", [this](const Table&) { closePanel(); });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_LIMIT_MEMBER_VIEW_CLOSE",
                  [this](const Table&) { showOtherMembersButton(); });
}

void allianceTeamAttrView::initData(const Args&) {
  initHeroList();
  // Loads the first page through `switchPage`, as a tap on its tab would, but without the sound.
  pages_->clickCustom(1);
}

// ---- the current page

TeamPage allianceTeamAttrView::stored() const {
  return module<allianceLimitTeamAttrCtrl>().getOwnAttrInfo(curSelectedTeamId_);
}

// Fills all the fields before `checkBtnState` and `showPage`, which read them. Otherwise the new
// page would be compared or drawn with values of the old one.
void allianceTeamAttrView::switchPage(int pageNum) {
  curSelectedTeamId_ = pageNum;
  const TeamPage page = stored();
  curSelectedArmyType_ = page.hasArmy() ? page.armyType() : 0;
  selectedHeroList_ = {};
  for (int slot = 1; slot <= kSlots; ++slot) selectedHeroList_[slot - 1] = page.heros()[slot].id();
  // A page without a flag counts as shown. `isInfoChanged` uses the same default, so that an
  // untouched page doesn't look changed.
  curShowFlag_ = page.showFlag().value_or(true);
  // A copy keeps the edited additions apart from the stored ones, which `isInfoChanged` compares
  // them with.
  curArmyAdds_ = page.armyAdds().copy();
  checkBtnState();
  showPage();
}

void allianceTeamAttrView::showPage() {
  showHeroes();
  showPageName();
  shown_->setSelected(curShowFlag_);
  showOtherMembersButton();
  setChildText(
      node(), "Text_check_tip",
      i18n("armyattr_text_06", {{"name", module<allianceLimitTeamAttrCtrl>().getMinRankDes()}}));
  // This reports the army back to `onArmyChosen`. For a page with an army, the additions are
  // therefore recalculated as soon as it is shown, and may differ slightly from the saved ones.
  armies_->initData(curSelectedArmyType_);
}

void allianceTeamAttrView::showPageName() {
  pageName_->setText(module<allianceLimitTeamAttrCtrl>().getTeamName(curSelectedTeamId_).name);
  VornDToCenter(&node().at("Node_center_team"), 10, VornDFIsRA(), true);
}

void allianceTeamAttrView::onArmyChosen(int armyType) {
  // Type 0 comes from `initData` for a page without an army. It leaves the fields as they are and
  // only updates the portrait and the texts.
  if (armyType) {
    curSelectedArmyType_ = armyType;
    calAttrAdditionValues();
    checkBtnState();
  }
  portrait_->setVisible(armyType);
  if (const int* best = gHightLvArmyId.find(armyType))
    portrait_->setFrame(armyDesRead::getPortrait(*best));
  refreshSkillDes();
}

void allianceTeamAttrView::showOtherMembersButton() {
  // The brightness also serves as the permission for `openOtherMembers`, which reads it instead of
  // asking again.
  const bool mayView = module<permissionCtrl>().hasPlayerPermission(gAPermission::VIEW_LIMTEAMINFO);
  otherMembers_->setBright(mayView);
  otherMembers_->setTitleColor(mayView ? kOtherMembers : kDimmed);
}

// Leaves out a slot for which no hero is found, so if only the second slot is filled, its hero
// becomes the first entry. Level and star are read afresh, so a hero who has gained a level since
// the last save makes the page count as changed.
Table allianceTeamAttrView::currentHeroes() const {
  Table heroes;
  for (int id : selectedHeroList_)
    if (auto hero = module<heroCtrl>().getHeroMgr().getHero(id))
      heroes.push(Table{{"id", id}, {"lv", hero->getHeroLevel()}, {"star", hero->getHeroStar()}});
  return heroes;
}

TeamPage allianceTeamAttrView::currentPage() const {
  // The name comes from the stored page, since this screen doesn't edit it: renaming has its own
  // panel and its own request.
  return Table{{"pageNum", curSelectedTeamId_},    {"pageName", stored().table["pageName"]},
               {"showFlag", curShowFlag_},         {"heros", currentHeroes()},
               {"rune", Table{{"page", 1}}},       {"pets", module<newPetCtrl>().getOwnedPets()},
               {"armyType", curSelectedArmyType_}, {"armyAdds", curArmyAdds_.copy()}};
}

bool allianceTeamAttrView::isInfoChanged() const {
  // Compares the heroes, army, additions and flag, which are what the player can change here. The
  // stored page is read again on each call, so a finished save is seen without further steps.
  const TeamPage page = stored();
  if (page.showFlag().value_or(true) != curShowFlag_) return true;
  if (!currentHeroes().hasSameContent(page.heros().table)) return true;
  if (page.armyType() != curSelectedArmyType_) return true;
  for (int i = 1; i <= kAdditions; ++i)
    if (!isSameAddition(curArmyAdds_[i], page.armyAdds()[i])) return true;
  return false;
}

bool allianceTeamAttrView::isCfgValid() const {
  // A team needs both heroes and an army before it can be saved or shared.
  return selectedHeroList_[0] && selectedHeroList_[1] && curSelectedArmyType_;
}

void allianceTeamAttrView::checkBtnState() {
  // Has to run after any change to the fields, to `waitingMessage_` or to `timeHandle_`, because
  // `save` trusts the brightness set here.
  const bool canSave = isInfoChanged() && isCfgValid() && !waitingMessage_ && !timeHandle_;
  save_->setBright(canSave);
  if (gzym()) save_->setTitleColor(canSave ? Color{255, 255, 255} : kDimmed);
  unsaved_->setVisible(canSave);
  share_->setBright(isCfgValid());
}

// ---- saving and sharing

void allianceTeamAttrView::save() {
  if (!save_->isBright()) {
    const bool isResting = timeHandle_ || waitingMessage_;
    // Only an incomplete team gets a message; the other reasons go to the log.
    if (!isResting && !isCfgValid()) VornDShowMsgTip(i18n("armyattr_text_31"));
    logNote(timeHandle_       ? "cd中..."
            : waitingMessage_ ? "等待服务器返回"
            : !isCfgValid()   ? "配置无效"
                              : "配置没有改变");
    return;
  }
  // Set before the request starts, so that an early answer can't be overwritten by this line.
  waitingMessage_ = true;
  callTabOnStage(tabSave(), "save");
  if (timeHandle_) return;
  // One more than the rest period, because the direct call of `coolDown` below counts down at
  // once: 6 becomes 5, which is the first number shown. The timer then goes on to 0, where it
  // ends.
  cding_ = kRestSeconds + 1;
  timeHandle_ = VorndCreateTimer(this, [this](double) { coolDown(); });
  coolDown();
}

// Saves the team. `saveAnswered` runs even if the request is refused or lost.
Tab allianceTeamAttrView::tabSave() {
  return {{"s1",
           [this](Context& c) {
             c.call(module<allianceLimitTeamAttrCtrl>().tabRequest(
                        &allianceLimitTeamAttrCtrl::reqUpdateAttrInfo, currentPage()),
                    "s2");
           }},
          {"s3", [this, self = Weak<View>(this)](Context&) {
             // The panel may be closed before the request ends, so the view is checked before it
             // is used.
             if (self) saveAnswered();
           }}};
}

void allianceTeamAttrView::saveAnswered() {
  waitingMessage_ = false;
  refreshSkillDes();
  checkBtnState();
}

void allianceTeamAttrView::coolDown() {
  const bool isResting = --cding_ > 0;
  // Clears `timeHandle_` before `checkBtnState` below reads it; otherwise the button would stay
  // dim after the last second.
  if (!isResting) VornDManagerRemoveTimer(this, std::exchange(timeHandle_, 0));
  waiting_->setVisible(isResting);
  setChildText(node(), "Text_waiting", std::to_string(cding_));
  save_->setTitle(isResting ? "" : i18n("armyattr_text_26"));
  checkBtnState();
}

void allianceTeamAttrView::share() {
  if (!isCfgValid()) return void(VornDShowMsgTip(i18n("armyattr_text_31")));
  // The page is captured when the box opens, so a confirmed share sends the team as it was then.
  VornDShowMsgBox(i18n("common_text_4807"), i18n("common_text_533"), i18n("common_text_185"),
                  onYes(own([this, page = currentPage()] { sendShare(page); })));
}

void allianceTeamAttrView::sendShare(const TeamPage& page) {
  if (module<allianceMsg>().isLordInShieldList(VornDGetMyUid()))
    return void(VornDShowMsgTip(i18n("common_text_2766"), "#icon_mail_lock.png"));
  const auto team = module<allianceLimitTeamAttrCtrl>().getTeamName(page.pageNum());
  const Table player{{"nickName", module<lordInfoCtrl>().getBaseInfo().nickName()}};
  // The page is stored under "1" whatever its number is; team 7 is told apart by `teamId`.
  tellLoss(module<chatCtrl>().sendAllianceMessage(
      {{"text", "common_text_4808"},
       {"values", Table{{"armyType", page.armyType()},
                        {"isDefault", team.isDefault},
                        {"teamId", page.pageNum()},
                        {"teamName", team.name}}},
       {"attrInfo", Table{{"oriPages", Table{{"1", page}}}, {"playerInfo", player}}}},
      gChatTypeDef::chat_content_alliance_team_attr));
}

void allianceTeamAttrView::openOtherMembers() {
  if (otherMembers_->isBright()) {
    // Folds up the army list first, so that it isn't still open when the player returns.
    armies_->hidePanel();
    // Without any data, `openPanel` wouldn't call `initData`.
    openPanel("allianceTeamAttrMemberView", {Value()});
    return;
  }
  const std::string rank = module<allianceLimitTeamAttrCtrl>().getMinRankDes();
  VornDShowMsgTip(i18n("armyattr_text_38", {{"name", rank}}));
}
