/*
 * Runs the quest page: a header with league, stage, points and refresh price, and a body that
 * shows a countdown, the quest cards or a message, depending on the event's phase and the player's
 * part in it. init gathers and sorts the quests and stores the phase in status, which updateView
 * and updateScore read afterwards. Messages drive the rest: new quests rebuild the cards through
 * onRefresh, and a change of phase or alliance goes through showPhase, which clears the page
 * first. Changes of score, gold or refresh count touch just the header.
 */
#include "app/game/alliance/mobilization/allianceTaskQuest.h"

#include <algorithm>

#include "app/common/device/settings.h"
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/rewardPopUps.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/messages/gameTimerManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/mobilizationDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/progress/taskDetailRead.h"
#include "app/game/alliance/mobilization/mobilizationShare.h"
#include "app/game/alliance/mobilization/mobilizationTask.h"
#include "app/state/activities/taskCtrl.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/mobilizationltCtrl.h"
#include "engine/scene/action.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(allianceTaskQuest, .isPart = true);

namespace {

// Used for the message text alone; whether the alliance had enough members is read from the
// player's status.
constexpr int kLeastMembers = 25;  // members that an alliance needs at the start
constexpr Color kEnough{255, 238, 187}, kShort{255, 0, 0};
constexpr const char* kNoMoreTip = "allianceTaskQuest:refreshTask~integer";

// Gives an empty table while there is no information, so callers can read fields without a check.
Table mobilizationInfo() {
  return module<playerMobilizationCtrl>().getAllianceMobiInfo().value_or(Table());
}

// The setting holds the time of the tick, not a flag, so it lapses by itself on another day. The
// value 0 counts as never ticked.
bool isNoMoreTipToday() {
  const double ticked = VornDConfigGet(kNoMoreTip, {.byUID = true}).num();
  return ticked != 0 && serviceFunctions::isSameDay(ticked, serviceFunctions::systemTime());
}

void recountRedPoints() {
  VornDSendMessage("MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH",
                   {{"eventID", gActivityTimeActivityID::ALLIANCE_MOBILIZATION_ACTIVITY}});
}

}  // namespace

void allianceTaskQuest::initCfg() { singleHeight = 155; }

void allianceTaskQuest::ctor(const Args&) {
  useController = true;
  node().setTouchEnabled(false);  // leaves taps to the main screen's tabs above
  // Sets the height of a card, so it has to run before init, which may place cards.
  initCfg();
  Button &join = node().at<Button>("Button_1"), &sources = node().at<Button>("btnInfo");
  join.setTitle(i18n("common_text_167"));
  sources.setTitle(i18n("equip_text_get_2"));
  for (Node* hidden : {join_.get(), clock_.get(), more_.get()}) hidden->setVisible(false);
  list_->setDirection(ScrollView::Direction::None);
  bindClick(join, [] { openPanel("allianceJoinView"); });
  bindClick(sources, [] { openPanel("allianceSourceView"); });
  bindClick(node().at("btnRules"), [] { openPanel("allianceTaskNodeIntegralRule"); });
  bindClick(node().at("btnRewar"), [this] { btnRefreshQuest(); });
  init();
  initUI();
}

void allianceTaskQuest::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TASK_UPDATE_UPDATAEVENT",
                  [this](const Table& message) { onRefresh(message["isComplete"].isTrue()); });
  // Joining an alliance can change which message or list applies, so it is handled like a change
  // of phase.
  VornDAddMessages(this, {"MESSAGE_ALLIANCE_TASK_UPDATE_STATE", "MESSAGE_ALLIANCE_JOIN_FRESH"},
                   [this](const Table&) { showPhase(); });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TASK_DELETE_BACK",
                  [](const Table&) { VornDCloseLoading(); });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TASK_UPDATE_SCORE",
                  [this](const Table&) { updateScore(); });
  VornDAddMessage(this, "MESSAGE_COMMON_ACTIVITY_TASK_REWARD_GETBACK",
                  [this](const Table& reply) { showMailGainItems(reply["data"]); });
  VornDAddMessage(this, "MESSAGE_LORDINFO_UPDATE_BASE", [this](const Table&) { updateGold(); });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_TASK_FRESH", [this](const Table&) { updateFreshNum(); });
}

// Lists completed quests above unfinished ones.
void allianceTaskQuest::init() {
  quest.clear();
  for (const Table::Entry& e : module<playerMobilizationCtrl>().getPsnMissionDta()) {
    const auto task = module<taskCtrl>().getTaskCellByDynamicId(e.value["dynamicId"]);
    // The status is copied into the entry, so the sort below compares fixed values. A quest that
    // the task controller does not know gets 0.
    quest.push_back({e.value.table(), task ? task->getTaskStatus() : 0});
  }
  std::ranges::sort(quest, [](const Quest& a, const Quest& b) {
    // A higher status comes first, and the id decides among equals: quests with (status, id) of
    // (0, 4), (1, 9) and (0, 2) end up as 9, 2, 4.
    return a.status != b.status ? a.status > b.status : a.record["id"].num() < b.record["id"].num();
  });
  // Must be set before the two calls below, which choose the page and the league by it.
  status = module<playerMobilizationCtrl>().getActivityStatus().status();
  updateView();
  updateScore();
}

// ---- states of the event

void allianceTaskQuest::updateView() {
  using namespace gMobilizationActivityStatus;
  if (status == ACTIVITY_PREPAREING) showPreparation();
  if (status == ACTIVITY_OPEN) showOpen();
  // A member of an alliance gets nothing from this method in this phase; the page keeps what it
  // showed, or what showPhase left.
  if (status == ACTIVITY_CALCULATE && !module<allianceMgr>().hasJoinAlliance())
    showMessage(i18n("event_quest_text_3"));
}

void allianceTaskQuest::showPreparation() {
  const auto preparation = module<playerMobilizationCtrl>().getActivityStatus().preparetime();
  tip_->setText(i18n(
      "common_text_3556",
      {{"time", VornDConvertTimeToDateForAr(preparation ? preparation->getFinishTime() : 0)}}));
  clock_->setVisible(true);
  time_->setVisible(true);
  beginTime();
  join_->setVisible(!module<allianceMgr>().hasJoinAlliance());
}

void allianceTaskQuest::beginTime() {
  // The page may enter the preparation again after a message, and a second timer would otherwise
  // run beside the first.
  if (timeHandler) VornDManagerRemoveTimer(this, timeHandler);
  timeHandler = VorndCreateTimer(this, [this](double) { updateTime(); });
  updateTime();
}

void allianceTaskQuest::updateTime() {
  const auto left = module<playerMobilizationCtrl>().getActivityStatus().preparetime();
  time_->setText(VornDConvertSecondToString(left ? left->getRemainTime() : 0));
}

void allianceTaskQuest::showOpen() {
  using namespace gMobilizationAliStatus;
  const playerMobilizationCtrl& mobilization = module<playerMobilizationCtrl>();
  const bool hasAlliance = module<allianceMgr>().hasJoinAlliance();
  // The first decision on the join button; two cases of the switch below replace it with their
  // own.
  join_->setVisible(!hasAlliance &&
                    mobilization.getCurAliStatus() == gMobiCurAliStatus::CUR_ALI_INVALID);
  switch (mobilization.getUserMobiAliStatus()) {
    case STATUS_NORMAL:
    // Despite its own status, this player gets the quests just as in the normal case.
    case STATUS_NOT_CASTLE_NOTENOUGH:
      return createItem();
    case STATUS_ALLIANCE_UNORGANIZED:
      return showMessage(i18n("common_text_3558", {{"num", kLeastMembers}}));
    case STATUS_NOT_ORIGIN_ALLIANCE_AND_NO_ALI:
      // Overrides the decision above for a player who has left the original alliance and has none
      // now, then falls through to share the message.
      join_->setVisible(true);
      [[fallthrough]];
    case STATUS_NOT_ORIGIN_ALLIANCE:
      return showMessage(i18n("common_text_3559", {{"abbr", originAllianceName()}}));
    case STATUS_NOT_JOIN_WHEN_START:
      join_->setVisible(!hasAlliance);
      return showMessage(i18n("common_text_3557"));
  }
}

void allianceTaskQuest::showMessage(const std::string& text) {
  // An inner size equal to the visible size, with the direction off, leaves nothing to scroll
  // under the message.
  list_->setInnerSize(list_->size());
  list_->setDirection(ScrollView::Direction::None);
  for (Node* hidden : {more_.get(), clock_.get(), static_cast<Node*>(time_.get())})
    hidden->setVisible(false);
  message_->setVisible(true);
  tip_->setVisible(true);
  tip_->setText(text);
}

void allianceTaskQuest::createItem() {
  // Never lower than the visible list. Five quests need 5 * 155 = 775; in a list 600 high that is
  // used, while two quests need 310 and get 600, so that the cards still start at the top.
  const double height = std::max(double(quest.size()) * singleHeight, list_->height());
  list_->setInnerSize({list_->width(), height});
  list_->setDirection(ScrollView::Direction::Vertical);
  message_->setVisible(false);
  tip_->setVisible(false);
  more_->setVisible(true);
  for (std::size_t i = 0; i < quest.size(); ++i) {
    const int row = int(i) + 1;
    Ref<Node> card = createEventItem(quest[i].record).node();
    card->setAnchor(0, 0);
    // Positions count upwards from the bottom, so the first row gets the largest value. With a
    // height of 775 and rows of 155, row 1 starts at 620 and row 5 at 0, both less singleOffsetY.
    card->setPosition(0, height - row * singleHeight - singleOffsetY);
    list_->addChild(card);
    // Remembered so that onRefresh can remove the cards before new ones are added.
    cards_.push_back(card);
    // onRefresh sets both flags. The cards turn just when it was told that the update is not a
    // completion; showPhase passes true, so a change of phase does not flip them.
    if (isFinish && !isComplete) flip(card->at("Panel_single"), row);
  }
}

Handle<eventCommonTaskSingle> allianceTaskQuest::createEventItem(const Table& itemData) {
  auto card = createView<eventCommonTaskSingle>();
  card->initData({itemData});
  return card;
}

// Flips a new quest's card, later for a higher `row`: the cards flip one after another.
void allianceTaskQuest::flip(Node& body, int row) {
  constexpr double kWait = 0.05, kTurn = 0.2, kMiddle = 78.5, kRest = 2;
  // Moves the anchor and the y together. With the anchor in the middle the card folds around its
  // centre line; the last step puts the anchor back to the lower edge and the card to its resting
  // place.
  auto hold = [&body](double anchorY, double y) {
    return [&body, anchorY, y] {
      body.setAnchor(body.anchor().x, anchorY);
      body.setY(y);
    };
  };
  // Row 3 waits 0.15 seconds, then folds for 0.2 and unfolds for 0.2.
  body.run(sequence({delay(kWait * row), hold(0.5, kMiddle), scaleTo(kTurn, 1, 0),
                     scaleTo(kTurn, 1, 1), hold(0, kRest)}));
}

void allianceTaskQuest::onRefresh(bool isComplete) {
  // The parameter hides the member of the same name, hence this->. Both flags must be set before
  // init, because createItem reads them while it builds the cards.
  this->isComplete = isComplete;
  isFinish = true;
  VornDCloseLoading();
  for (const Ref<Node>& card : cards_) card->removeFromParent();
  cards_.clear();
  init();
}

// Hides what the previous phase showed, then shows the page for the current phase and the player's
// present part in it.
void allianceTaskQuest::showPhase() {
  for (Node* hidden : {join_.get(), clock_.get(), more_.get(), static_cast<Node*>(time_.get())})
    hidden->setVisible(false);
  message_->setVisible(true);
  tip_->setVisible(true);
  // Emptied because some phases set no text, and the message of the previous phase would stay.
  tip_->setText("");
  onRefresh(true);
}

// ---- the header

void allianceTaskQuest::updateScore() {
  const Table info = mobilizationInfo();
  const bool isPreparing = status == gMobilizationActivityStatus::ACTIVITY_PREPAREING;
  // During the preparation the league is taken from newmatchlev and the score counts as 0, so the
  // header shows the start of the coming round. A missing level counts as league 1.
  const int league = info[isPreparing ? "newmatchlev" : "matchlev"].integer(1);
  const double score = module<playerMobilizationCtrl>().getAllianceScore();
  const StageProgress progress = stageProgress(isPreparing ? 0 : score, league);
  node().at("imgIcon").showFrame(mobilizationltCtrl::getMobilizationIconByLv(league));
  // The names of the leagues follow each other in the language data: league 3 gives
  // common_text_3613.
  setChildText(node(), "Text_LeagueName", i18n("common_text_" + std::to_string(3610 + league)));
  setChildText(node(), "Text_stage", i18n("common_text_3198", {{"num", progress.stage}}));
  setChildText(node(), "text_percent", progress.text);
  node().at<LoadingBar>("lodingbarProgress").setPercent(progress.percent);
  // The refresh price is left alone during the preparation.
  if (!isPreparing) updateFreshNum();

  const double own = info["psnScore"].num();
  const Table number{{"color", gzym() ? "#be5028" : "#FFE600"}};
  setChildText(node(), "text_alliance_score",
               i18n_html("common_text_1256", {{"num", thousandsText(own)}},
                         {{"num", number}, {"__default", Table{{"color", "#000000"}}}}));
  // The invitation takes the place of the usual text until the player has points.
  setChildText(node(), "textRewar",
               own > 0 ? i18n("alliance_task_text_13") : mobilizationInvitation());
  leagueShown({league, progress.percent});
}

// Empty here; updateScore calls it last, with the league and the percentage it has just drawn.
void allianceTaskQuest::leagueShown(const Header&) {}

// Asks for the price of the coming refresh, hence the + 1: after two refreshes it is the price of
// the third.
double allianceTaskQuest::refreshPrice() const {
  const Table info = mobilizationInfo();
  return mobilizationltCtrl::getRefreshPrice(info["matchlev"].integer(),
                                             info["refresh"].integer() + 1);
}

void allianceTaskQuest::updateFreshNum() {
  const double price = refreshPrice();
  // A price of 0 is shown as a word instead of a number.
  price_->setText(price == 0 ? i18n("common_text_049") : Value(price).text());
  updateGold();
  priceShown();
}

// Works out the price again itself, so a change of the player's gold can recolour the label
// without rewriting it.
void allianceTaskQuest::updateGold() {
  price_->setTextColor(VornDEnoughGold(refreshPrice(), true) ? kEnough : kShort);
}

// ---- new quests

void allianceTaskQuest::btnRefreshQuest() {
  if (isSecondTap())
    return;  // the first tap has brought new quests, and the next refresh costs more
  const double price = refreshPrice();
  // A request still on its way blocks another one, and too little gold ends the tap before any
  // question is asked.
  if (refresh_.isRunning() || !VornDEnoughGold(price)) return;
  if (isNoMoreTipToday()) return refreshQuests();
  // Holds the page weakly, because it may be closed while the question is open. The price is kept
  // from the time of asking, so the player does not pay more than was current then.
  auto answered = [page = Weak<allianceTaskQuest>(this), price](int result, commonPromptBox& box) {
    // An earlier refresh may have succeeded while the question was open; the next one costs more.
    if (!page || result != MSGBOX_CALLBACK_YES || page->refreshPrice() != price) return;
    // Reached only after a yes that still holds, so ticking the box and answering no does not
    // silence the question.
    if (box.getIsNoMoreTipOptionChecked())
      VornDConfigSet(kNoMoreTip, serviceFunctions::systemTime(), {.byUID = true});
    page->refreshQuests();
  };
  Handle<commonPromptBox> box =
      VornDShowMsgBox(i18n("alliance_task_text_12"), i18n("common_text_204"),
                      i18n("common_text_185"), answered, {.isShowNoMoreTip = true});
  box->setNoMoreTipText(i18n("common_text_4452"));
}

// A refresh also pays out the rewards of completed quests. The rewards are taken from the answer,
// because the player may have collected one of them meanwhile.
void allianceTaskQuest::refreshQuests() {
  // Kept in a member so that btnRefreshQuest can see whether the request is still running.
  refresh_ = module<playerMobilizationCtrl>().reqRefreshQuest();
  refresh_.then(own([](const Answer& answer) {
    // A failed refresh shows no rewards and leaves the red points as they are.
    if (!answer.isDone()) return;
    VornDMailGainItems(VornDIntArr2FormatTable(answer.data["rewards"].table()), true);
    recountRedPoints();
  }));
}

// Shows the rewards of a quest of this list that the player has claimed.
void allianceTaskQuest::showMailGainItems(const Value& claimed) {
  const Value dynamicId = claimed["data"]["dynamicId"];
  // The message also arrives for tasks of other pages, so the claimed id is looked up among the
  // quests listed here.
  const bool isListed = std::ranges::any_of(
      quest, [&](const Quest& own) { return own.record["dynamicId"].num() == dynamicId.num(); });
  const auto task = module<taskCtrl>().getTaskCellByDynamicId(dynamicId);
  // The reward is shown when the quest is listed, its task is still known and the claim succeeded;
  // otherwise the red points are not recounted either.
  if (!isListed || !task || !(claimed["err"] == gErrDef::Err_None)) return;
  VornDMailGainItems(taskDetailRead::getTaskReward(task->getTaskId(), "id"), true);
  recountRedPoints();
}
