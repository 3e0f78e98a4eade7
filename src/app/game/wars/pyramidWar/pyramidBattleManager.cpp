/*
 * Lists the alliance's members under three field tabs and a post-season tab, and lets officers
 * appoint members to the team of the chosen field. The records live in members_, which is filled
 * by the reply to requestAppointments and then changed by server messages. Those changes end in
 * initView, which filters and sorts the records for the tab in selected_, builds the rows, and
 * renews the time line and the team's totals. Because initView depends on selected_, code that may
 * change the tab has to settle it before drawing.
 */
#include "app/game/wars/pyramidWar/pyramidBattleManager.h"

#include <algorithm>
#include <vector>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/game/wars/pyramidWar/pyramidBattleManagerSingle.h"
#include "app/state/alliance/allianceLimitTeamAttrCtrl.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/base/awaitContents.h"
#include "app/state/contests/pyramidWar/pyramidClientModule.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/player/ownUid.h"

VIEW_CLASS(pyramidBattleManager);
VIEW_OPERATION(pyramidBattleManager, initDefaultSelectedBtn);

namespace {

// Tabs 1 to 3 are positions in the alliance's list of signed-up slots, while tab 4 has no slot and
// is handled apart throughout.
constexpr int kFields = 3, kPostSeasonTab = 4;
constexpr double kLockFromEnd = 9, kMarkFromEnd = 18;
constexpr Size kAroundTitle{44, 14};  // space for the marks around a tab's title
constexpr double kTimeWidth = 580, kTimeGap = 3;
// Larger than each rank in kRanks, whose highest is 9, so that these members end up last.
constexpr int kUnranked = 999;

const pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }
const pyramidNewPostSeasonWarCtrl& postSeason() { return module<pyramidNewPostSeasonWarCtrl>(); }

bool isPostSeasonSignUp() {
  return postSeason().getPostSeasonWarState() == ePyramidWarState::APPLY_ING;
}

void beginSample(int state, int allianceState) {
  // The post-season is reset first, so that a sample starts without its sign-up. The postSeason
  // sample opens it again afterwards.
  module<pyramidNewPostSeasonWarCtrl>().setState(ePyramidWarState::WAIT_OPEN);
  module<pyramidWarCtrl>().setState(state, allianceState);
}

}  // namespace

VIEW_SAMPLE(pyramidBattleManager, [] {
  beginSample(gRegularSeasonState::APPLY_ING, gRegularSeasonAllianceState::NOT_APPLY);
  // Two slots are signed up, so tab 1 stands for slot 2, tab 2 for slot 5, and tab 3 is locked.
  module<pyramidWarCtrl>().setSignUpInfo(Table::list({2, 5}));
  return Args{};
});
VIEW_PHASE(pyramidBattleManager, battle, [] {
  beginSample(gRegularSeasonState::WAIT_APPLY_NEXT, gRegularSeasonAllianceState::PREPARE);
  return Args{};
});
VIEW_PHASE(pyramidBattleManager, postSeason, [] {
  beginSample(gRegularSeasonState::APPLY_ING, gRegularSeasonAllianceState::NOT_APPLY);
  module<pyramidWarCtrl>().setSignUpInfo(Table::list({2, 5}));
  module<pyramidNewPostSeasonWarCtrl>().setState(ePyramidWarState::APPLY_ING);
  return Args{};
});

// ---- permission to see the teams

bool pyramidBattleManager::checkRight(bool notPopTip) {
  // A null refusal means that the player may see the teams. With notPopTip the answer is the same
  // but no message appears.
  const char* refusal = pyramidClientModule::whyNoTeams();
  if (refusal && !notPopTip) VornDShowMsgTip(i18n(refusal));
  return !refusal;
}

// ---- the screen

pyramidBattleManager::Look pyramidBattleManager::look() const {
  return {73, 103, 184, 113, 0.8, "#ffffff", "#afafaf"};
}

void pyramidBattleManager::ctor(const Args&) {
  isHideCurrentSceneView = true;
  isHidePrePanel = true;
  showTitle(*this, i18n("common_text_3317"));
  initTableTitle("Image_centerBar", false);
  initTableTitle("Image_centerBar_Post_Season", true);
  // The two patterns stay hidden because createRow clones them and makes only the clones visible.
  for (const char* pattern : {"Panel_item", "Panel_item_Post_Season"})
    node().at(pattern).setVisible(false);
  setChildText(node(), "Text_tip",
               i18n("new_battlefield_des_11", {{"num", APPOINT_MEM_CITYLV_MIN}}));
  // Stays blank until initView knows the tab and fills in the time.
  time_->setText("");
  Button& oneKey = node().at<Button>("Button_Quick_Manage");
  oneKey.setTitle(i18n("hero_assign_button_02"));
  VornDAutoSizeButtonTextScale(&oneKey, 0.9, 0.9);
  bindClick(oneKey, own([this] {
              // There is no slot on the post-season tab or on a tab without a sign-up, and then
              // nothing is sent.
              if (auto slot = getCurSelectedBattleFiledNo())
                follow(module<pyramidWarCtrl>().pyramidwarOnekeyAppointReq(*slot));
            }));
  bindClick(*attributes_, own([this] { showAttributes(); }));
  updateAttributesButton();
  const std::string season = "S" + std::to_string(postSeason().getCurSeasonNo());
  for (int tab = 1; tab <= kPostSeasonTab; ++tab) {
    Button& button = tabButton(tab);
    button.setTag(tab);
    button.setTitle(tab == kPostSeasonTab
                        ? i18n("Seasonfight_text_54", {{"season", season}})
                        : i18n("new_battlefield_des_66", {{"num", " " + std::to_string(tab)}}));
    bindClick(button, own([this, tab] { select(tab); }));
  }
  // The list has to exist before the request below, since the reply leads to initView, which fills
  // it.
  list_ = createView<ctGridScroll>(&*scroll_);
  initUi();
  requestAppointments();
  updateButtonStateByTag();
}

void pyramidBattleManager::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_APPOINTINFOBACK", [this](const Table& m) {
    VornDCloseLoading(this);
    // A full reply replaces all the records, unlike the later notices, which are merged into them.
    members_ = m["info"].table();
    initView();
  });
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_MANAGERCALLBACK",
                  [this](const Table& m) { appointed(m); });
  // After a refused change the list is requested again, so that the rows show the server's state
  // and not a half-made change. The sender can suppress the message with doNotTip.
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_MANAGERCALLBACKERR", [this](const Table& m) {
    if (!m["doNotTip"].isTrue()) VornDShowMsgTip(i18n("notice_0026"));
    VornDCloseLoading(this);
    requestAppointments();
  });
  // Shared by three messages that carry changed records in updatedData. It also ends the loading
  // display that follow() began.
  auto changed = [this](const Table& m) {
    VornDCloseLoading(this);
    onOneKeyManager(m["updatedData"]);
  };
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_MANAGE_APPOINT_NOTIFY", changed);
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_APPOINT_STATE_CHANGE", changed);
  VornDAddMessage(
      this, "MESSAGE_SERVER_PYRAMIDPOSTSEASON_ONE_KEY_APPOINT", [changed](const Table& m) {
        const Value data = m["updatedData"];
        // Only a table gets a message here: an empty one means that nobody was changed and has its
        // own text. Without a table, changed() still closes the loading display but leaves the
        // members as they are.
        if (data.isTable())
          VornDShowMsgTip(
              i18n(data.table().isEmpty() ? "new_battlefield_des_41" : "new_battlefield_des_40"));
        changed(m);
      });
  VornDAddMessages(this,
                   {"MESSAGE_SERVER_PYRAMIDBATTLE_MAINSTATECHANGE",
                    "MESSAGE_SERVER_PYRAMIDBATTLE_HC_WARSTATE_CHANGE",
                    "MESSAGE_SERVER_PYRAMIDBATTLE_HC_ALLIANCE_STATE_CHANGE"},
                   [this](const Table&) {
                     // Comes before initView because it may move the choice from the post-season
                     // tab back to tab 1 when the post-season is no longer available, and the rows
                     // must be built for the final choice.
                     updateButtonStateByTag();
                     initView();
                     // initView closes the screen if the player has lost the right to see the
                     // teams, so the flag is checked again before a request is made.
                     if (isOpen_) requestAppointments();  // the teams may differ in the new state
                   });
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_ALLIANCEQUIT",
                  [this](const Table&) { closePanel(); });
  VornDAddMessage(this, "MESSAGE_ALLIACNE_MEMBER_UPDATE",
                  [this](const Table&) { requestAppointments(); });
  VornDAddMessage(this, "MESSAGE_LORDINFO_BY_UID", [](const Table& m) {
    // The message is shared with other screens; targetName picks out the replies that were
    // requested for this one.
    if (m["clientData"]["targetName"] == "pyramidBattleManager" && m["lord"].isTable())
      openPanel("lordView", {m["lord"]});
  });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_LIMIT_MEMBER_VIEW_CLOSE",
                  [this](const Table&) { updateAttributesButton(); });
}

void pyramidBattleManager::requestAppointments() {
  awaitContents(*this, *scroll_,
                [] { return module<pyramidWarCtrl>().pyramidwarGetAppointInfoReq(); });
}

// Sets the titles of a table's header, all in the size of the smallest one.
void pyramidBattleManager::initTableTitle(const char* header, bool isPostSeason) {
  const Look look = this->look();
  struct Column {
    const char *label, *text;
    double width;
  };
  const Column columns[] = {
      {"Text_name", "common_text_264", isPostSeason ? 103 : look.nameWidth},
      {"Text_state", "common_text_3336", isPostSeason ? 133 : look.stateWidth},
      {"Text_force", "common_text_090", isPostSeason ? 184 : look.powerWidth},
      {"Text_wanted", "new_battlefield_title_20", isPostSeason ? 113 : look.wishWidth}};
  std::vector<Text*> titles;
  double scale = 1;
  for (const Column& column : columns) {
    Text* title = dynamic_cast<Text*>(node().at(header).find(column.label));
    // A header may lack one of the columns; the others are still titled and scaled.
    if (!title) continue;
    title->setText(i18n(column.text));
    scale = std::min(scale, VornDAutoScaleLabel(title, column.width));
    titles.push_back(title);
  }
  // The common scale has a lower bound for legibility. If the titles need 1, 0.9, 0.75 and 1, the
  // smallest is 0.75, which a bound of 0.8 raises to 0.8, while the Polish bound of 0.7 leaves it
  // at 0.75. Thai ignores the measured result and takes 0.8.
  scale = std::max(scale, GameLanguageCopy == "pl" ? 0.7 : look.leastScale);
  if (GameLanguageCopy == "th") scale = 0.8;
  for (Text* title : titles) title->setScale(scale);
}

// ---- the tabs

Button& pyramidBattleManager::tabButton(int tab) const {
  return node().at<Button>("Button_Team_" + std::to_string(tab));
}

void pyramidBattleManager::initDefaultSelectedBtn(const Value& tab) {
  const int wanted = tab.integer();
  // A number outside 1 to 4, such as 0 or 5, opens tab 1. A valid 4 can still be changed to 1 by
  // the next call if there is no post-season tab.
  selected_ = wanted >= 1 && wanted <= kPostSeasonTab ? wanted : 1;
  updateButtonStateByTag();
}

void pyramidBattleManager::select(int tab) {
  // Leaves before selected_ is touched, so a tap on a locked tab keeps the current list.
  if (ifNotSignedUp(tab)) return void(VornDShowMsgTip(i18n("new_battlefield_des_31")));
  selected_ = tab;
  // The argument marks a change of page, which makes the rows turn over and the list jump to its
  // top.
  initView(true);
  // initView may have closed the screen because of a missing right, and then the tabs are left
  // alone.
  if (isOpen_) updateButtonStateByTag();
}

bool pyramidBattleManager::ifNotSignedUp(int tab) const {
  if (tab == kPostSeasonTab) return !postSeason().isMyAllianceSignUp();
  // The list of slots is counted from 1, so with two slots tabs 1 and 2 are signed up and tab 3
  // isn't.
  return tab < 1 || tab > pyramidClientModule::getSignUpInfo().size();
}

// Shows and arranges the tabs. The post-season's tab comes first, if there is one.
void pyramidBattleManager::updateButtonStateByTag() {
  // The post-season tab exists while its sign-up is running, even if the alliance hasn't joined,
  // and afterwards only for an alliance on the shortlist.
  const bool hasPostSeason = isPostSeasonSignUp() || postSeason().isMyAllianceInShortlist();
  // A chosen tab that is about to be hidden would leave the screen showing a list without a
  // visible tab, so the choice falls back to tab 1.
  if (selected_ == kPostSeasonTab && !hasPostSeason) selected_ = 1;
  const int count = hasPostSeason ? kFields + 1 : kFields;
  const double row = tabButton(1).parent()->width(), width = row / count;
  for (int tab = 1; tab <= kPostSeasonTab; ++tab) {
    Button& button = tabButton(tab);
    button.setVisible(tab != kPostSeasonTab || hasPostSeason);
    // Places count from 0. With the post-season, tab 4 takes place 0 and tabs 1 to 3 take places 1
    // to 3; without it they take 0 to 2. In a row 800 wide with four tabs, each is 200 wide, so
    // tab 4 is centred at 100 and tab 1 at 300, before the adjustment for the reading direction.
    const int place = tab == kPostSeasonTab ? 0 : hasPostSeason ? tab : tab - 1;
    button.setSize(width, button.height());
    button.setX(VornDFPosXForRight((place + 0.5) * width, row));
    // Must follow setSize, since the space for the title is taken from the button's new size.
    VornDAutoSizeButtonText(
        &button, Size{width - kAroundTitle.width, button.height() - kAroundTitle.height});
    const bool isLocked = ifNotSignedUp(tab);
    Node& lock = button.at("commom_lock");
    lock.setVisible(isLocked);
    lock.setX(VornDFPosXForRight(kLockFromEnd, width));
    button.at("Commom_Team_Joined").setX(VornDFPosXForRight(kMarkFromEnd, width));
    // A locked tab stays touchable so that select() can explain the refusal. An unlocked tab that
    // is already chosen takes no touches, which avoids rebuilding the same page.
    button.setTouchEnabled(isLocked || tab != selected_);
    markTab(button);
  }
  showSeparators(count - 1);
  showHeader();
}

// Shows the parts that don't depend on the list of members.
void pyramidBattleManager::showHeader() {
  const bool isPostSeason = selected_ == kPostSeasonTab;
  node().at("Image_centerBar").setVisible(!isPostSeason);
  node().at("Image_centerBar_Post_Season").setVisible(isPostSeason);
  // Needs an officer, a phase in which teams may be managed, and a field tab, because the request
  // needs a slot.
  oneKey_->setVisible(pyramidClientModule::isMeOfficer() && war().isTeamManagerOperatable() &&
                      !isPostSeason);
  initMyBattleIcon();
}

void pyramidBattleManager::markTab(Button& button) const { VornDSetTapButtonTextColor(button); }

void pyramidBattleManager::showSeparators(int count) {
  for (int i = 1; i <= kFields; ++i) {
    Node& line = node().at("Image_Splitor_" + std::to_string(i));
    line.setVisible(i <= count);
    // Spreads the lines evenly between the tabs: with three lines in a row 800 wide they stand at
    // 200, 400 and 600. With two lines they stand at thirds and the last one is hidden.
    line.setX(line.parent()->width() * i / (count + 1));
  }
}

std::optional<int> pyramidBattleManager::getCurSelectedBattleFiledNo() const {
  if (selected_ == kPostSeasonTab || ifNotSignedUp(selected_)) return {};
  // Translates the tab into its slot, which is the number that members' records hold. With slots 2
  // and 5, tab 2 gives 5.
  return pyramidClientModule::getSignUpInfo()[selected_].integer();
}

// ---- the members

void pyramidBattleManager::initView(bool isChangePage) {
  // Messages may still arrive after the screen has been closed; they then change the records but
  // draw nothing.
  if (!isOpen_) return;
  if (!checkRight()) {
    // Cleared before closing, so that callers such as select() see that they must stop.
    isOpen_ = false;
    return closePanel();
  }
  showHeader();

  struct Ranked {
    int rank;
    PyramidAppointment member;
  };
  std::vector<Ranked> shown;
  for (const Table::Entry& e : members_) {
    const PyramidAppointment member = e.value;
    // A record without a city level counts as level 0 here.
    if (member.cityLevel().value_or(0) >= APPOINT_MEM_CITYLV_MIN && !ifHideMemberByState(member))
      shown.push_back({getSortRank(member), member});
  }
  // Lower ranks come first, and within a rank the stronger member. Members equal in both keep
  // their order in members_, so that they don't swap places on a refresh.
  std::ranges::stable_sort(shown, [](const Ranked& a, const Ranked& b) {
    return a.rank != b.rank ? a.rank < b.rank : a.member.power() > b.member.power();
  });
  Table items;
  for (Ranked& one : shown) {
    // Counts from 1 after sorting. createRow passes it to the row's turning animation.
    one.member.table.set("index", items.size() + 1);
    items.push(Table{{"data", one.member}});
  }
  // Set before the list is filled, because createRow reads it for each row that is built.
  isTurning_ = isChangePage;
  list_->init(
      items, [this](const Value& member, int) { return createRow(member); },
      node().at("Panel_item").size());
  // Only the first fill starts the list; later ones hand it the new items.
  if (isShown_) {
    list_->setNewTable(items);
  } else {
    list_->begin2Run();
  }
  isShown_ = true;
  // Only a change of tab makes this jump, so an update from the server doesn't throw the reader
  // back to the top.
  if (isChangePage) scroll_->jumpToTop();
  isTurning_ = false;  // rows that scroll into view later don't turn over
  initBattleFieldTime();
  initBattleInWarPeople();
}

Ref<Node> pyramidBattleManager::createRow(const PyramidAppointment& member) {
  const bool isPostSeason = selected_ == kPostSeasonTab;
  Ref<Node> cell = node().at(isPostSeason ? "Panel_item_Post_Season" : "Panel_item").clone();
  // The clone copies the hidden state of its pattern.
  cell->setVisible(true);
  Handle<pyramidManagerRow> row;
  if (isPostSeason) {
    row = createView<pyramidBattleManagerPostSeasonSingle>(cell);
  } else {
    row = createView<pyramidBattleManagerSingle>(cell);
  }
  row->setIsMe(member.uid() == ownUid());
  row->setPPanel(*this);
  row->initData(member);
  if (isTurning_) row->overTurnAction(member.table["index"].integer());
  return cell;
}

bool pyramidBattleManager::ifHideMemberByState(const PyramidAppointment& member) const {
  if (selected_ == kPostSeasonTab) {
    // On the post-season tab, members with bHC() are shown only if they belong to the own
    // alliance's team. The others are shown only during the post-season sign-up and if they
    // haven't left the alliance.
    if (member.bHC()) return member.nHcTeamId() != module<allianceMgr>().getOwnAid();
    return member.state() == gMemberState::QUIT_ALLIANCE || !isPostSeasonSignUp();
  }
  // Outside the post-season sign-up, members with bHC() don't appear under the field tabs.
  if (member.bHC() && !isPostSeasonSignUp()) return true;
  // While the regular sign-up is open and the alliance hasn't finished applying, the whole
  // alliance is listed, so that members can be picked. In other phases only the field's own team
  // remains. If the tab has no slot, the comparison below never matches and everyone is hidden.
  const bool isChoosing =
      war().regularSeasonState() == gRegularSeasonState::APPLY_ING &&
      war().regularSeasonAllianceState() != gRegularSeasonAllianceState::APPLY_ED;
  return !isChoosing && member.joinNumber() != getCurSelectedBattleFiledNo();
}

// Returns a member's place in the order of the list: first the members of the team, then those who
// want to join it, then all others.
int pyramidBattleManager::getSortRank(const PyramidAppointment& member) const {
  if (selected_ == kPostSeasonTab) {
    // The post-season order is simpler: members with bHC() who are still in the alliance, then
    // those who have left it, then the rest.
    if (!member.bHC()) return kUnranked;
    return member.state() == gMemberState::QUIT_ALLIANCE ? 2 : 1;
  }
  const std::optional<int> field = getCurSelectedBattleFiledNo();
  enum Relation { This, None, Other };
  // Slot 0 stands for no field and is tested first. The enum's order must match the rows and
  // columns of kRanks, as its values are used as indices.
  auto relation = [&](int slot) { return slot == 0 ? None : slot == field ? This : Other; };
  // Rows: the field to which the member is appointed. Columns: the field that the member asked for,
  // in the same order.
  static constexpr int kRanks[3][3] = {{1, 2, 3},   // this field
                                       {4, 6, 8},   // none
                                       {5, 7, 9}};  // another field
  // Suppose the tab shows field 2. A member without a team who asked for field 2 gets 4, one who
  // is in field 5 and asked for nothing gets 7, and one who is in field 2 but asked for 5 gets 3.
  return kRanks[relation(member.joinNumber())][relation(member.intendNumber())];
}

void pyramidBattleManager::initBattleInWarPeople() {
  using namespace gMemberState;
  const bool isPostSeason = selected_ == kPostSeasonTab;
  const std::optional<int> field = getCurSelectedBattleFiledNo();
  outMembers_ = Table();
  double power = 0;
  // Goes through all records, not just the visible rows, so the totals don't depend on the city
  // level filter in initView.
  for (const Table::Entry& e : members_) {
    const PyramidAppointment member = e.value;
    const int state = member.state();
    // Entering or leaving the battle doesn't end an appointment, so these states count towards the
    // team as well.
    const bool isAppointed = state == APPOINT_ED || state == ENTER_BATTLE || state == LEAVE_BATTLE;
    const bool isIn = isPostSeason
                          ? member.bHC() && member.nHcTeamId() == module<allianceMgr>().getOwnAid()
                          : isAppointed && field && member.joinNumber() == *field;
    if (!isIn) continue;
    // Collects the team in the same pass as the sums, so that the number of people shown always
    // equals the length of this list.
    outMembers_.push(member.uid());
    power += member.power();
  }
  inWarPeople_ = outMembers_.size();
  for (const char* sum : {"Text_people", "Text_Total_Power"})
    node().at(sum).setVisible(!members_.isEmpty());  // hidden until the members are known
  const Look look = this->look();
  const Table value = inColor(look.count), rest = inColor(look.countRest);
  setChildText(node(), "Text_people",
               i18n_html("common_text_3408",
                         {{"cur", inWarPeople_},
                          {"max", isPostSeason ? gPyramidWarCsMaxMemberCount : APPOINT_MAX}},
                         {{"cur", value}, {"max", value}, {"__default", rest}}));
  setChildText(node(), "Text_Total_Power",
               i18n_html("new_battlefield_title_05", {{"power", thousandsText(power)}},
                         {{"power", value}, {"__default", rest}}));
}

// ---- the line with the time

void pyramidBattleManager::initBattleFieldTime() {
  if (selected_ != kPostSeasonTab) {
    // If the tab has no slot, the line keeps its former text.
    if (auto field = getCurSelectedBattleFiledNo())
      showFieldTime("new_battlefield_title_02",
                    {{"time", pyramidWarltCtrl::getMatchtimeDescForSignUp(*field)}}, true);
  } else if (isPostSeasonSignUp()) {
    showFieldTime("Seasonfight_text_31", {{"num", gPyramidWarMaxTeamNum}}, false);
  } else {
    showPostSeasonDay(pyramidWarltCtrl::getPostSeasonBattleDayInManagerUi());
  }
}

void pyramidBattleManager::showFieldTime(const std::string& key, const Table& data, bool hasIcon) {
  time_->setText(i18n(key, data));
  // An earlier text may have been shrunk. The scale is reset first, and only the text without the
  // icon is then fitted to the width.
  time_->setScale(1);
  if (!hasIcon) VornDAutoScaleLabel(time_.get(), kTimeWidth);
  clock_->setVisible(hasIcon);
  // A hidden icon takes up no space in the row.
  clock_->setScaleX(hasIcon ? clock_->scaleY() : 0.01);
  centreFieldTime();
}

void pyramidBattleManager::showPostSeasonDay(const std::string& text) {
  time_->setText(text);
  time_->setScale(1);
  clock_->setVisible(true);
  // Undoes the tiny scale that showFieldTime gives to a hidden icon.
  clock_->setScaleX(clock_->scaleY());
  centreFieldTime();
}

void pyramidBattleManager::centreFieldTime() {
  VornDToCenter(timeLine_.get(), kTimeGap, VornDFIsRA(), true);
}

// Marks the tab of the team in which the player fights.
void pyramidBattleManager::initMyBattleIcon() {
  // Remains 0 if the player isn't in the list or has no team. The test for 0 below keeps such a
  // player from marking a tab whose slot also reads as 0.
  int own = 0;
  for (const Table::Entry& e : members_)
    if (const PyramidAppointment member = e.value; member.uid() == ownUid())
      own = member.joinNumber();
  for (int tab = 1; tab <= kPostSeasonTab; ++tab) {
    const int slot = pyramidClientModule::getSignUpInfo()[tab].integer();
    tabButton(tab)
        .at("Commom_Team_Joined")
        .setVisible(tab == kPostSeasonTab ? postSeason().isSelfAppointToBattle()
                                          : own != 0 && slot == own);
  }
}

// ---- changes

void pyramidBattleManager::follow(const Request& change) {
  VornDShowLoading(this);
  change.then(own([this](const Answer& answer) {
    // Nothing is done here on success, because the new state comes with a server message, whose
    // handler also ends the loading display. After a failure the list is requested anew.
    if (!answer.isDone()) requestAppointments();
  }));
}

void pyramidBattleManager::appointed(const Table& message) {
  VornDCloseLoading(this);
  const int state = message["state"].integer();
  for (const Table::Entry& e : members_) {
    PyramidAppointment member = e.value;
    // Both ids are compared as text, so it doesn't matter whether the message carries a number or
    // a string.
    if (std::to_string(member.uid()) != message["uid"].text()) continue;
    member.state(state);
    // A dismissed member gets slot 0 whatever the message says, as the filter, the ranks and the
    // tab marks take 0 for no team.
    member.joinNumber(state == gMemberState::NO_APPOINT ? 0 : message["number"].integer());
  }
  initView();
}

// Takes over changed members, but skips incomplete records of members who aren't known yet.
void pyramidBattleManager::onOneKeyManager(const Value& updatedData) {
  // A notice without records must not clear or redraw the list.
  if (!updatedData.isTable()) return;
  Table taken;
  for (const Table::Entry& e : updatedData.table())
    if (members_.has(e.key) || !e.value["cityLevel"].isNothing())
      taken.set(e.key, e.value.table().deepCopy());
  serviceFunctions::deepMerge(members_, taken);
  initView();
}

// ---- the bonuses of the team's troops

void pyramidBattleManager::updateAttributesButton() {
  // The brightness also serves as the stored permission: showAttributes reads it instead of asking
  // again, so this has to run after each change of the permission that should take effect. The
  // button stays touchable for the explanation.
  attributes_->setBright(
      module<permissionCtrl>().hasPlayerPermission(gAPermission::VIEW_LIMTEAMINFO));
}

void pyramidBattleManager::showAttributes() {
  if (attributes_->isBright()) {
    if (!members_.isEmpty())  // the team would be empty until the members are known
      openPanel("allianceTeamAttrMemberForBattleView", {getOutMembers()});
    return;
  }
  // Without the permission, the message names the lowest rank that has it.
  const std::string rank = module<allianceLimitTeamAttrCtrl>().getMinRankDes();
  VornDShowMsgTip(i18n("armyattr_text_38", {{"name", rank}}));
}
