/*
 * Runs the treasure panel with its three tabs: treasures on offer, the player's own, and those of
 * other members. A tab change or a message leads to the show method of a tab, which asks the
 * treasure module for the current state, turns its list into TreasureRow values and passes them to
 * layRows. A tap on a row's button comes back to an action method, which checks conditions, may
 * ask for confirmation, shows the loading mark and sends a request. The show methods close that
 * mark and redraw. tabTag tells them whether their tab is the current one, so it must be set
 * before they run.
 */
#include "app/game/alliance/allianceTreasure/allianceStoreHouseView.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/progress/redPoints.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/keepAsking.h"
#include "engine/scene/secondTap.h"
#include "engine/scene/stage.h"

VIEW_CLASS(allianceStoreHouseView);
VIEW_OPERATION(allianceStoreHouseView, gotoBtn);
VIEW_SAMPLE(allianceStoreHouseView, [] { return Args{}; });
VIEW_PHASE(allianceStoreHouseView, mine, [] { return Args{2}; });
VIEW_PHASE(allianceStoreHouseView, help, [] { return Args{3}; });
// Asks to help with a treasure before the panel is opened, so that the help list has one in the
// helped state.
VIEW_PHASE(allianceStoreHouseView, helped, [] {
  const Treasure treasure = module<allianceTreasureCtrl>().getHelpList()[1];
  module<allianceTreasureCtrl>().reqHelpAlies(treasure.ownUid(), treasure.index());
  return Args{3};
});
VIEW_PHASE(allianceStoreHouseView, locked, [] {
  // Puts the joining ten minutes back, well inside the first hour during which showLock keeps the
  // lists closed.
  module<memberMgr>().getOwnMember().minfo().joinTime(serviceFunctions::systemTime() - 600);
  return Args{};
});

namespace {

constexpr int kMostRewards = 8;  // while this many rewards wait, no more treasures can be dug
constexpr double kGap = 5;
constexpr double kTabBar = 50;  // from the screen's top to the tabs

struct TabButton {
  int tag;
  const char *name, *title;
};
constexpr TabButton kTabs[] = {{1, "Button_treasureList", "allitreas_btn_01"},
                               {2, "Button_myTreasure", "allitreas_btn_02"},
                               {3, "Button_helpList", "allitreas_btn_03"}};

allianceTreasureCtrl& treasures() { return module<allianceTreasureCtrl>(); }

// Runs `act` when the player agrees. The box is returned so that closeWhen can watch it.
Handle<commonPromptBox> ask(const std::string& question, Fn<void()> act) {
  return VornDShowMsgBox(question, i18n("common_text_204"), {}, onYes(std::move(act)));
}

// Returns a function that tells whether the treasures on offer have been renewed since this call.
Fn<bool()> isOfferNew() {
  // The value is the number of seconds left, so it falls until a new period begins. If 120 were
  // left at the call, 60 means the same offer, while 3600 means that it has been renewed.
  return [left = treasures().getNextAutoRefreshTime()] {
    return treasures().getNextAutoRefreshTime() > left;
  };
}

// A deep copy, so that later changes to the module's list don't reach the remembered one.
List<Treasure> snapshot(const List<Treasure>& list) { return list.table.deepCopy(); }

}  // namespace

void allianceStoreHouseView::ctor(const Args&) {
  showTitle(*this, i18n("allitreas_title_01"));
  for (const TabButton& tab : kTabs) {
    Button& button = node().at<Button>(tab.name);
    button.setTitle(i18n(tab.title));
    bindClick(button, [this, tag = tab.tag] { onBtnClick(tag); });
  }
  // Uses gotoBtn rather than onBtnClick, so this jump isn't held back by isRunaction.
  find_->onClick([this] { gotoBtn(Offered); });
  // The locked button shares the handler of the refresh button, and onBtnRefreshClick itself
  // answers with a tip during the lock. The cast gives both entries of the list the same pointer
  // type.
  for (Node* refresh : {static_cast<Node*>(&*refresh_), &node().at("Button_lock")})
    bindClick(*refresh, [this] { onBtnRefreshClick(); });
  bindClick(node().at("Top_Button_faq"), [] {
    userSDKManager::showFAQSection(userSDKManager::FAQSectionType::ALLIANCE_TREASURE);
  });
  list_->onScroll([this](ScrollEvent) { refreshScroll(); });
  updateClickUi(Offered);
  refreshGreenPoint();
}

void allianceStoreHouseView::onMessageListener() {
  // Both messages are passed on with their content, because showTreasureListView reads the error,
  // the message's name and its flags from it.
  for (MessageName change : {MessageName("MESSAGE_ALLIANCE_TREASURE_INIT_BACK"),
                             MessageName("MESSAGE_ALLIANCE_TREASURE_LIST_REFRESH")})
    VornDAddMessage(this, change, [this](const Table& m) { showTreasureListView(m); });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_STORE_DIG_REFRESH",
                  [this](const Table&) { animationRefreshList(); });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TREASURE_DIGLIST_REFRESH",
                  [this](const Table&) { animationRefreshMyList(); });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TREASURE_HELPLIST_REFRESH",
                  [this](const Table&) { showHelpListView(); });
  VornDAddMessage(this, "MESSAGE_GREEN_POINT_UPDATE",
                  [this](const Table&) { refreshGreenPoint(); });
  // Someone who has been removed from the alliance has no use for open panels, so all of them are
  // closed and not just this one.
  VornDAddMessage(this, "MESSAGE_ALLIACNE_BE_KICKED",
                  [](const Table&) { VornDRemoveAllPanelFromManager(); });
}

// ---- tabs

void allianceStoreHouseView::gotoBtn(int tag) {
  // A tag outside the three tabs is ignored, so the current tab stays as it is.
  if (tag >= Offered && tag <= HelpList) updateClickUi(tag);
}

void allianceStoreHouseView::onBtnClick(int tag) {
  // A tap on a tab is dropped, not delayed, while isRunaction is set.
  if (!isRunaction) updateClickUi(tag);
}

void allianceStoreHouseView::updateClickUi(int tag) {
  // Must be first: the tab buttons, the show methods and visibleHeight all read tabTag.
  tabTag = tag;
  updateTabBtns();
  initViewByTag();
  list_->jumpToTop();
}

void allianceStoreHouseView::paintTabs(Color chosen, Color other) {
  for (const TabButton& tab : kTabs) {
    Button& button = node().at<Button>(tab.name);
    button.setBright(tab.tag == tabTag);
    // The chosen tab takes no taps, so tapping it again doesn't rebuild the list and jump to the
    // top.
    button.setTouchEnabled(tab.tag != tabTag);
    button.setTitleColor(tab.tag == tabTag ? chosen : other);
  }
}

void allianceStoreHouseView::updateTabBtns() { paintTabs({255, 253, 231}, {166, 160, 143}); }

void allianceStoreHouseView::initViewByTag() {
  if (tabTag == Mine) return showMyTreasureView();
  if (tabTag == HelpList) return showHelpListView();
  // isInit is used up by the first visit to the offer, which loads the data. Later visits draw at
  // once from what the module holds.
  if (!std::exchange(isInit, false)) return showTreasureListView();
  showContent("");
  showLoadingMark();
  keepAsking(*this, [this] {
    return treasures().reqInitData().then(own([this](const Answer& answer) {
      // Only a failure is handled here, by drawing what the module has. After a success the list
      // is drawn by the listener for MESSAGE_ALLIANCE_TREASURE_INIT_BACK.
      if (!answer.isDone()) showTreasureListView();
    }));
  });
}

void allianceStoreHouseView::showLoadingMark() { VornDCreatrNewLoading(this); }

void allianceStoreHouseView::refreshGreenPoint() {
  VornDShowRedPoint(node().at("Button_myTreasure").at("Sprite_green"),
                    treasures().getDigRewardCount());
  VornDShowRedPoint(node().at("Button_helpList").at("Sprite_green"),
                    treasures().getHelpRewardCount());
}

void allianceStoreHouseView::showContent(const char* content) {
  // Shows one of the three headers, or none for an empty name. The nodes that the tabs share are
  // hidden as well, so a show method must call this first and then turn on what it needs.
  for (const char* name : {"Top_Node_bzList", "Top_Node_mine", "Top_Node_helpList"})
    node().at(name).setVisible(std::string_view(name) == content);
  for (const char* frame : {"Top_Node_have_item", "Top_Node_not_item"})
    node().at(frame).setVisible(false);
  for (Node* hidden : {&*none_, &*lockMessage_, &*lockTime_, &*bar_, &node().at("Top_Node_wait")})
    hidden->setVisible(false);
}

void allianceStoreHouseView::showEmpty(const char* text, bool leadsToOffer) {
  // `leadsToOffer` chooses the frame and whether the button to the offer appears. The offer tab
  // passes false when its list is empty, as the button would lead to itself.
  node().at(leadsToOffer ? "Top_Node_not_item" : "Top_Node_have_item").setVisible(true);
  none_->setVisible(true);
  lock_->setVisible(false);
  find_->setVisible(leadsToOffer);
  static_cast<Button&>(*find_).setTitle(i18n("allitreas_btn_08"));
  setChildText(node(), "Text_noTreasure", i18n(text));
  // Laying out an empty list clears the rows of the tab that was shown before.
  layRows(tabTag, {});
}

// Shows that new members can't take part for an hour after joining. Returns false if that hour is
// over.
bool allianceStoreHouseView::showLock(const char* message, const char* empty) {
  if (treasures().getJoin1hourTime() <= 0) return false;
  // This order matters: showContent hides the frames and the lock message, showEmpty brings back
  // the empty frame, and only then can the lock message be shown.
  showContent("");
  showEmpty(empty, true);
  lockMessage_->setVisible(true);
  setChildText(node(), "Text_join1hour", i18n(message));
  return true;
}

void allianceStoreHouseView::showLockedOffer() {
  // The result isn't needed, because the caller has already found time left on the lock.
  showLock("allitreas_text_23", "allitreas_text_34");
  // Reverses what showEmpty did inside showLock: on the offer tab the button to the offer is
  // useless, and the locked button with its countdown takes its place.
  find_->setVisible(false);
  lock_->setVisible(true);
  lockTime_->setVisible(true);
  VornDCreateTimerLabel(*lockTime_)->beginTime(treasures().getJoin1hourTime());
}

// ---- the treasures on offer

void allianceStoreHouseView::showTreasureListView(const Table& message) {
  // Done before the check of the tab, so that the loading mark goes away even if the player has
  // changed tabs in the meantime. An error also closes the panel from any tab.
  VornDCloseLoading(this);
  const Value error = message["err"];
  if (!error.isNothing() && error != gErrDef::Err_None) return closePanel();
  // Another tab is in front, so nothing is drawn. The offer is built when the player comes back to
  // it.
  if (tabTag != Offered) return;
  closeSettled();
  const bool isRefreshMessage = message["msg"] == "MESSAGE_ALLIANCE_TREASURE_LIST_REFRESH";
  // Both flags count only in a refresh message. isRefresh asks for the animated change of rows,
  // and isFree says that a free dig has just become available.
  const bool isRefresh = isRefreshMessage && message["isRefresh"].isTrue();
  const bool isFree = isRefreshMessage && message["forceFree"].isTrue();
  showContent("Top_Node_bzList");
  if (treasures().getJoin1hourTime() > 0) {
    showLockedOffer();
    return endBuild();
  }
  node().at("Top_Node_have_item").setVisible(true);
  bar_->setVisible(true);
  showChances();
  showAutoRefresh(treasures().getNextAutoRefreshTime());
  showRefreshButton();

  const std::vector<TreasureRow> rows = offeredRows(isFree);
  // Read before layRows replaces the rows, because the folding animation needs old rows to start
  // from.
  const bool hadRows = !tableSingle.empty();
  itemsOldData = snapshot(treasures().getTreasureList());
  // Old rows are exchanged with an animation only if there are rows both before and after.
  // Otherwise the new state is laid out directly.
  if (isRefresh && hadRows && !rows.empty()) {
    animateRefresh(rows);
    return endBuild();
  }
  if (rows.empty()) {
    showEmpty("allitreas_text_27", false);
  } else {
    layRows(Offered, rows);
    // After a refresh that found no old rows, the new ones still unfold. An entry may have no row
    // object, hence the check of `point`.
    for (const Row& row : tableSingle)
      if (isRefresh && row.point) row.point->doShowAction();
  }
  endBuild();
}

std::vector<TreasureRow> allianceStoreHouseView::offeredRows(bool isFree) {
  // The state and the price hold for the whole offer, so they are read once and copied into every
  // row.
  auto [status, gold] = treasures().getDigBtnStatus();
  // The forced free state never overrides UNDIG, in which digging isn't possible at all.
  if (isFree && status != gTreasureBtnStatus::UNDIG) status = gTreasureBtnStatus::FREE;
  std::vector<TreasureRow> rows;
  for (const Treasure& treasure : treasures().getTreasureList()) {
    TreasureRow row{.data = treasure, .tipText = treasure.openTime()};
    row.text = i18n(status == gTreasureBtnStatus::FREE ? "allitreas_btn_04" : "allitreas_btn_05");
    row.btnStyle = status == gTreasureBtnStatus::FREE        ? 1
                   : status == gTreasureBtnStatus::COST_GOLD ? 2
                                                             : 3;
    row.isBtnFree = status == gTreasureBtnStatus::FREE;
    // totalTime stays 0 in these rows, so setPrice shows this amount as a fixed price without a
    // timer.
    row.gold = gold;
    if (status != gTreasureBtnStatus::UNDIG)
      row.handle = byFirstTap(&allianceStoreHouseView::onBtnDigClick);
    rows.push_back(row);
  }
  return rows;
}

void allianceStoreHouseView::showChances() {
  setChildText(node(), "Text_chance",
               i18n("allitreas_text_08", {{"num", treasures().getLeftChance()}}));
  setChildText(node(), "Text_tips", i18n("allitreas_text_11"));
  const bool hasChance = treasures().getLeftChance() > 0;
  auto show = [this, hasChance](double seconds) {
    std::string tip = i18n("allitreas_text_09");
    if (seconds > 0)
      tip = i18n("allitreas_text_10", {{"time", VornDConvertSecondToString(seconds)}});
    setChildText(node(), "Text_free", hasChance ? tip : "");
    // The line's width changes with the text, so it is centred again after each update.
    VornDToCenter(&node().at("Node_chance"), kGap, VornDFIsRA());
  };
  const double seconds = treasures().getNextFreeTime();
  // There is something to wait for only if chances are left, a dig is going on and time remains.
  // Otherwise show(0) gives the text without a time, or an empty one without chances.
  const bool isWaiting = hasChance && treasures().isDigging() && seconds > 0;
  if (!isWaiting && nextAutoTimer) VornDManagerRemoveTimer(this, std::exchange(nextAutoTimer, 0));
  show(isWaiting ? seconds : 0);
  // A running timer is kept when the list is redrawn. It asks the module for the time at each
  // tick, so it needs no new start value.
  if (!isWaiting || nextAutoTimer) return;
  nextAutoTimer = VorndCreateTimer(this, [this, show](double) {
    const double left = treasures().getNextFreeTime();
    show(left);
    if (left > 0) return;
    // The id is cleared before the message is sent, because the message leads back to showChances,
    // which would take an old id for a running timer. Its forceFree flag then turns the dig
    // buttons free.
    VornDManagerRemoveTimer(this, std::exchange(nextAutoTimer, 0));
    VornDSendMessage("MESSAGE_ALLIANCE_TREASURE_LIST_REFRESH", {{"forceFree", true}});
  });
}

std::string allianceStoreHouseView::autoRefreshText(const std::string& time) const {
  return i18n("allitreas_text_12", {{"time", time}});
}

void allianceStoreHouseView::showAutoRefresh(double seconds) {
  // The end time is fixed inside the lambda, so a redraw with a new time needs a new timer, and
  // the old one has to go first.
  if (autoTimer) VornDManagerRemoveTimer(this, std::exchange(autoTimer, 0));
  auto show = [this, over = serviceFunctions::systemTime() + seconds] {
    const double left = std::max(0.0, over - serviceFunctions::systemTime());
    Node& line = node().at("Text_autoFreshTime");
    line.setVisible(left > 0);
    setChildText(node(), "Text_autoFreshTime", autoRefreshText(VornDConvertSecondToString(left)));
    if (left <= 0 && autoTimer) VornDManagerRemoveTimer(this, std::exchange(autoTimer, 0));
  };
  show();
  // With no time left, show() has hidden the line already and no timer is started.
  if (seconds > 0) autoTimer = VorndCreateTimer(this, [show](double) { show(); });
}

std::string allianceStoreHouseView::refreshFrame(bool isPaid) const {
  return isPaid ? "common_btn_brown_long.png" : "common_btn_blue_long.png";
}

void allianceStoreHouseView::showRefreshButton() {
  const bool hasChance = treasures().getLeftChance() > 0;
  const double price = treasures().getRefreshCostGold();
  // Without chances the button is disabled and shows its plain title, even if the module still
  // names a price.
  const bool isPriced = hasChance && price > 0;
  refresh_->setNormalImage(refreshFrame(isPriced));
  refresh_->setTitle(isPriced ? "" : i18n("allitreas_btn_06"));
  refresh_->setEnabled(hasChance);
  refresh_->at("Node_info").setVisible(isPriced);
  setChildText(*refresh_, "Text_gold", thousandsText(price));
}

double allianceStoreHouseView::visibleHeight() const {
  // The offer tab leaves less room for the list. With the buttons at y = 1200 it gets 1200 - 292 -
  // 50 = 858, and the other tabs get 968.
  return node().at("Top_Node_btns").y() - (tabTag == Offered ? 292 : 182) - kTabBar;
}

// ---- the player's own treasures

void allianceStoreHouseView::showMyTreasureView() {
  VornDCloseLoading(this);
  // As on the offer tab, the loading mark is closed first, and a tab that isn't in front draws
  // nothing.
  if (tabTag != Mine) return;
  showContent("Top_Node_mine");
  setChildText(node(), "Text_mineTips", i18n("allitreas_text_13"));
  // showLock draws the locked state itself when it returns true, so the rows are built only after
  // the hour is over.
  if (!showLock("allitreas_text_23", "allitreas_text_25")) {
    itemsMyOldData = snapshot(treasures().getDigList());
    const std::vector<TreasureRow> rows = myRows();
    if (rows.empty()) {
      showEmpty("allitreas_text_25", true);
    } else {
      node().at("Top_Node_have_item").setVisible(true);
      layRows(Mine, rows);
    }
  }
  endBuild();
}

std::vector<TreasureRow> allianceStoreHouseView::myRows() {
  std::vector<TreasureRow> rows;
  for (const Treasure& treasure : treasures().getDigList()) {
    // The module works out the state by the treasure's index, together with the seconds that the
    // row counts down.
    const auto [status, time] = treasures().getDigedBtnStatus(treasure.index());
    TreasureRow row{.data = treasure,
                    .tipText = treasure.openTime(),
                    .status = status,
                    .time = time,
                    .assistNickName = treasure.assistNickName(),
                    .text = i18n("allitreas_btn_07")};
    // A state without a branch here, such as BE_HELPED, keeps the default style 4 and so has no
    // button.
    if (status == gTreasureDigStatus::CALL_HELP) {
      row.btnStyle = 1;
      row.handle = byFirstTap(&allianceStoreHouseView::onBtnCallHelpClick);
    } else if (status == gTreasureDigStatus::CALLED_HELP) {
      // Help can be called once: the row keeps its text, but the button is disabled.
      row.btnStyle = 3;
    } else if (status == gTreasureDigStatus::REWARD) {
      row.btnStyle = 1;
      row.isReward = true;
      row.text = i18n("common_text_854");
      row.handle = own([this](const Treasure& t) { onBtnReceiveClick(t); });
    }
    rows.push_back(row);
  }
  return rows;
}

// ---- other members' treasures

void allianceStoreHouseView::showHelpListView() {
  VornDCloseLoading(this);
  if (tabTag != HelpList) return;
  closeSettled();
  // Clears the flag that all rows share, so that an unanswered request for a player's record
  // doesn't block the pictures in the rebuilt list.
  allianceStoreHouseSingle::isOpenLordInfo = false;
  showContent("Top_Node_helpList");
  setChildText(node(), "Text_helpCount",
               i18n("allitreas_text_18", {{"num", treasures().getHelpCount()}}));
  setChildText(node(), "Text_helpTips", i18n("allitreas_text_31"));
  if (!showLock("allitreas_text_22", "allitreas_text_26")) {
    const std::vector<TreasureRow> rows = helpRows();
    if (rows.empty()) {
      showEmpty("allitreas_text_26", true);
    } else {
      node().at("Top_Node_have_item").setVisible(true);
      layRows(HelpList, rows);
    }
  }
  endBuild();
}

std::vector<TreasureRow> allianceStoreHouseView::helpRows() {
  std::vector<TreasureRow> rows;
  for (const Treasure& treasure : treasures().getHelpList()) {
    // Treasures here belong to different players, so the index alone isn't enough and the owner's
    // id goes with it.
    const auto help = treasures().getHelpDigStatus(treasure.ownUid(), treasure.index());
    const bool isHelped = help.status == gTreasureHelpStatus::HELPED;
    // `time` is the time left once help has been given, and the full opening time before that.
    // curTime and totalTime let setPrice lower the price as the time runs out.
    TreasureRow row{.data = treasure,
                    .status = help.status,
                    .time = isHelped ? help.time : treasure.openTime(),
                    .btnStyle = 1,
                    .text = i18n("common_text_037"),
                    .gold = help.gold,
                    .curTime = help.time,
                    .totalTime = help.totalTime};
    if (help.status == gTreasureHelpStatus::REWARD) {
      row.isReward = true;
      row.text = i18n("common_text_854");
      row.handle = own([this](const Treasure& t) { onBtnReceiveClick(t); });
    } else if (isHelped) {
      // The treasure is still being opened, and gold finishes it early. isReward together with
      // style 2 makes buttonFrame choose the brown button.
      row.btnStyle = 2;
      row.isReward = true;
      row.text = i18n("common_text_018");
      row.handle = byFirstTap(&allianceStoreHouseView::onBtnHelpOtherByGoldClick);
    } else if (help.status == gTreasureHelpStatus::CAN_HELP) {
      row.handle = byFirstTap(&allianceStoreHouseView::onBtnHelpOtherClick);
    } else {
      row.btnStyle = 3;
    }
    rows.push_back(row);
  }
  return rows;
}

// ---- actions

// Ignores the second of two quick taps, because another row may be under the finger. Rewards don't
// need this: a player who goes on tapping is collecting them all.
Fn<void(const Treasure&)> allianceStoreHouseView::byFirstTap(RowAction action) {
  // Binds the action to this panel and returns it in the form that a row's handler needs.
  return own([this, action](const Treasure& treasure) {
    if (!isSecondTap()) (this->*action)(treasure);
  });
}

void allianceStoreHouseView::closeWhen(const Handle<commonPromptBox>& question,
                                       Fn<bool()> isSettled) {
  // Just one question is remembered, and a newer one replaces it. The reference is weak, so it
  // doesn't keep a closed box alive.
  question_ = Weak<basePanel>(question.get());
  isSettled_ = std::move(isSettled);
}

void allianceStoreHouseView::closeSettled() {
  // The condition is tested last, so it runs only for a question that still exists and is on the
  // stage. The offer and help tabs call this as they redraw.
  if (question_ && question_->isOnStage() && isSettled_()) question_->closePanel();
}

void allianceStoreHouseView::onBtnRefreshClick() {
  if (treasures().getJoin1hourTime() > 0) return void(VornDShowMsgTip(i18n("allitreas_text_23")));
  const double price = treasures().getRefreshCostGold();
  if (!VornDEnoughGold(price)) return;
  auto send = own([this] {
    showLoadingMark();
    treasures().reqReFresh();
  });
  // Only this one price is confirmed by a question. A free refresh, or one at a different price,
  // is sent directly.
  if (price != ALLIANCE_TREASURE_GOLD_REFRESH) return send();
  // If the offer renews itself while the question is open, the question is closed, since the
  // player would pay to replace treasures that they haven't seen.
  closeWhen(ask(i18n("allitreas_text_29", {{"num", price}}), send), isOfferNew());
}

bool allianceStoreHouseView::checkHaveRewardTreasure() const {
  return treasures().getDigRewardCount() >= kMostRewards;
}

void allianceStoreHouseView::onBtnDigClick(const Treasure& treasure) {
  userSDKManager::logEvent(TDonEvent::click_alliance_treasure_dig);
  // Too many uncollected rewards stop the dig before any price is mentioned. Agreeing leads to the
  // player's own treasures, where they can be collected.
  if (checkHaveRewardTreasure())
    return void(ask(i18n("allitreas_text_36"), own([this] { gotoBtn(Mine); })));
  const double price = treasures().getDigBtnStatus().gold;
  // The treasure is captured by value, because the rows may be rebuilt before the player answers.
  auto send = own([this, treasure] {
    showLoadingMark();
    treasures().reqDig(treasure.index());
  });
  if (price <= 0) return send();
  // Gold is checked when the player agrees and not when the question opens, as the amount may have
  // changed in between.
  const auto question = ask(i18n("allitreas_text_30", {{"num", price}}), [price, send]() mutable {
    if (VornDEnoughGold(price)) send();
  });
  // The question is out of date once the offer is renewed or the price differs. If it asked for 20
  // and the dig has become free, it closes.
  closeWhen(question, [price, isNew = isOfferNew()] {
    return isNew() || treasures().getDigBtnStatus().gold != price;
  });
}

void allianceStoreHouseView::onBtnCallHelpClick(const Treasure& treasure) {
  showLoadingMark();
  treasures().reqCallHelp(treasure.index());
}

bool allianceStoreHouseView::checkHaveHelpRewardTreasure() const {
  return std::ranges::any_of(treasures().getHelpList().table.values(), [](const Value& treasure) {
    return Treasure(treasure).status() == gTreasureDigStatus::REWARD;
  });
}

void allianceStoreHouseView::onBtnHelpOtherClick(const Treasure& treasure) {
  // A waiting reward blocks further help. The box only informs, so agreeing does nothing.
  if (checkHaveHelpRewardTreasure()) return void(ask(i18n("allitreas_text_37"), [] {}));
  showLoadingMark();
  userSDKManager::logEvent(TDonEvent::click_alliance_treasure_help);
  treasures().reqHelpAlies(treasure.ownUid(), treasure.index());
}

void allianceStoreHouseView::onBtnHelpOtherByGoldClick(const Treasure& treasure) {
  // Looks the state up again at each call, so the price and the condition below follow the running
  // time and aren't frozen at the tap.
  auto help = [uid = treasure.ownUid(), index = treasure.index()] {
    return treasures().getHelpDigStatus(uid, index);
  };
  auto price = [help] {  // falls over time
    const auto now = help();
    // The same fall as in the row's setPrice: 50 gold with 900 of 3600 seconds left gives 12.5,
    // rounded down to 12. Here it never drops below 1, and without a total time it is 1.
    return now.totalTime > 0 ? std::max(1.0, std::floor(now.gold * now.time / now.totalTime)) : 1;
  };
  auto send = own([this, treasure, price] {
    // The price is worked out again on agreement, so the check uses what it has fallen to by then.
    if (!VornDEnoughGold(price())) return;
    showLoadingMark();
    treasures().reqHelpAliesByGold(treasure.ownUid(), treasure.index());
  });
  const auto asked = help();
  const auto question = ask(i18n("allitreas_text_28", {{"num", price()}}), send);
  // The box gets the starting values of the price as well, so that its text can follow the fall
  // while it is open.
  question->setTimerText("allitreas_text_28", {{"num", price()}},
                         {.gold = asked.gold, .curTime = asked.time, .totalTime = asked.totalTime});
  // Once the treasure leaves the HELPED state there is nothing left to speed up, so the question
  // closes.
  closeWhen(question, [help] { return help().status != gTreasureHelpStatus::HELPED; });
}

void allianceStoreHouseView::onBtnReceiveClick(const Treasure& treasure) {
  showLoadingMark();
  // The first argument tells the two kinds of reward apart: 2 for a treasure from the help list, 1
  // for the player's own. It follows the tab that is open at the tap.
  treasures().reqReceive(tabTag == HelpList ? 2 : 1, treasure.ownUid(), treasure.index());
}
