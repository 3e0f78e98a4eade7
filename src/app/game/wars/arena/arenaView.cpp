/*
 * Shows the ranking as a list that grows page by page, with badges and the player's own row around
 * it. The layout asks for pages through doReq; tabPage fetches one, and pageCame stores its rows
 * in rankList and appends them to rows_. Messages from the arena's state refresh single parts of
 * the screen. When the player's rank or defence changes, rankList is corrected first, and rebuild
 * then makes the visible list from it. The last entry of rows_ is a tip row, which pageCame,
 * showTip and rebuild rely on.
 */
#include "app/game/wars/arena/arenaView.h"

#include "app/common/device/settings.h"
#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/g_t.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/layoutDef.h"
#include "app/game/wars/arena/arenaRows.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/base/keepAsking.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "engine/layout/layout.h"

VIEW_CLASS(arenaView);
VIEW_SAMPLE(arenaView, [] { return Args{}; });
// The state is changed before the view is opened, so that the view starts with a player who has no
// rank.
VIEW_PHASE(arenaView, unranked, [] {
  module<arenaCtrl>().setNewcomer();
  return Args{};
});

namespace {

constexpr int kPage = 10, kLastRank = 100;  // ranks in a page, and the last rank that is listed
// Stands in for the rank of a player without one, so that it compares as worse than the listed
// ranks.
constexpr int kUnranked = 99999;
constexpr double kTopMargin = 2, kAgainSeconds = 3, kDetailTitle = 100;
constexpr Size kRow{640, 98}, kHeroes{640, 150}, kTip{640, 70};
constexpr Size kColumn{100, 195}, kShortColumn{100, 105};
constexpr ArenaHeroesLook kHeroesLook{
    .heroMiddle = -4, .heroGap = 92, .teamMiddle = 320, .teamGap = 200.5};
constexpr const char* kSeen = "Game:arenaView:recordList~table";

bool isTip(const Value& entry) { return entry["name"] == "commonTip"; }
// Returns 2 for the tip, 1 for a row of heroes and 0 for a player. The layouts and sizes in
// listParams are indexed by this number, so their order has to match.
int kindOf(const Value& entry) { return isTip(entry) ? 2 : ArenaOpenRows::isHeroes(entry) ? 1 : 0; }

}  // namespace

void arenaView::ctor(const Args&) {
  useController = true;
  isHideCurrentSceneView = true;
  showTitle(*this, i18n("Trial_new_text_01"));
  const std::pair<const char*, const char*> doors[] = {
      {"Button_help", "arenaRuleView"},           {"Button_fight", "arenaSelectView"},
      {"Button_defend", "arenaDefendView"},       {"Button_record", "arenaBattleRecordView"},
      {"Button_shop", "arenaShopView"},           {"Button_reward", "arenaRankRewardView"},
      {"Button_box", "arenaStageRankRewardView"}, {"Text_shop", "arenaShopView"},
      {"Text_reward", "arenaRankRewardView"},
  };
  // The screen's name is copied into each handler, as the table of doors is gone once ctor
  // returns.
  for (auto [button, screen] : doors)
    bindClick(node().at(button), [screen = screen] { openPanel(screen); });

  node().at("Image_rewardPoint").setVisible(false);
  // The records haven't been asked for yet. This badge is set later, by checkRecords or by
  // MESSAGE_UI_ARENA_RECORD.
  node().at("Image_recordPoint").setVisible(false);
  node().at("Node_fightEf").addChild(VornDCreatAnimationEx("fightBtnEF"));
  // Puts the tip row in place before any page arrives, since pages are inserted in front of it.
  rows_.replace(Table::list({tip("")}));
  refreshTopConfig();
  refreshAllRedPoint();
  refreshBoxState();
}

// Each message refreshes only the parts that depend on it. Changes of rank or defence also correct
// the rows that are already loaded.
void arenaView::onMessageListener() {
  VornDEnterBattleToHidePanel(*this);
  VornDAddMessage(this, "MESSAGE_UI_ARENA_FIGHT_RESULT", [this](const Table&) {
    refreshSelfSingle();
    refreshFightPoint();
  });
  VornDAddMessage(this, "MESSAGE_UI_ARENA_BUY_COUNT",
                  [this](const Table&) { refreshFightPoint(); });
  VornDAddMessage(this, "MESSAGE_UI_ARENA_ZERO_REFRESH", [this](const Table&) {
    refreshFightPoint();
    refreshRedPoint("Image_shopPoint", module<arenaCtrl>().isShopRedPoint());
  });
  VornDAddMessage(this, "MESSAGE_SERVER_EVENT_COMMON_RED_POINT_REFRESH", [this](const Table& m) {
    // The message is shared by several events, and those other than the arena's are ignored.
    if (m["eventID"].num() != gActivityTimeActivityID::ARENA_ACTIVITY) return;
    refreshTopConfig();
    refreshTaskPoint();
  });
  VornDAddMessage(this, "MESSAGE_UI_ARENA_RECORD", [this](const Table& m) {
    refreshRedPoint("Image_recordPoint", m["isVisible"].isTrue());
  });
  VornDAddMessage(this, "MESSAGE_UI_ARENA_UPDATE_TOPTIP", [this](const Table&) {
    refreshRedPoint("Image_defendPoint", module<arenaCtrl>().isWaitConfigArmy());
    refreshSelfSingle();  // the number of soldiers may have changed
  });
  VornDAddMessage(this, "MESSAGE_UI_ARENA_STAGE_RANK", [this](const Table&) { refreshBoxState(); });
  VornDAddMessage(this, "MESSAGE_UI_ARENA_UPDATE_DEFEND", [this](const Table&) {
    refreshSelfSingle();
    const int rank = module<arenaCtrl>().getCurRank();
    // Only the player's own row is requested again, and only if it is among the loaded rows. The
    // others aren't affected by a change of the player's defence.
    if (rankList.contains(rank)) readAgain(rank);
  });
  VornDAddMessage(this, "MESSAGE_UI_ARENA_RANK_CHANGE", [this](const Table& m) {
    refreshRedPoint("Image_defendPoint", module<arenaCtrl>().isWaitConfigArmy());
    refreshSelfSingle();
    rankChanged(m["oldRank"].integer());
  });
  VornDAddMessage(this, "MESSAGE_UI_ARENA_SHOP", [this](const Table&) {
    refreshRedPoint("Image_shopPoint", module<arenaCtrl>().isShopRedPoint());
  });
}

// The list is created here rather than in ctor, because doReq drops a request when there is no
// flow to run it in.
Tab arenaView::tabMain() {
  return {{"s1", [this](Context& c) {
             arenaCtrl& arena = module<arenaCtrl>();
             refreshSelfSingle();
             tabScroll();
             askForRecords();
             if (arena.isDataDirty()) c.call(tabRequest(arenaCtrl::reqNewDay), "newDay");
           }}};
}

// Only the fight button can be a target of the guide; for other names the result is null.
Node* arenaView::gameGuide_getTarget(std::string_view itemName, const Table&) {
  return itemName == "Button_fight" ? &node().at("Button_fight") : nullptr;
}

// ---- badges

void arenaView::refreshRedPoint(const char* image, int count) {
  // Callers pass either a number or a bool, which arrives as 0 or 1. The number is written only if
  // the badge has a label for it.
  Node& point = node().at(image);
  point.setVisible(count != 0);
  if (Node* label = point.find("Text_num")) static_cast<Text&>(*label).setText(numberText(count));
}

void arenaView::refreshFightPoint() {
  refreshRedPoint("Image_fightPoint", module<arenaCtrl>().getSubFightCount().left);
}

void arenaView::refreshTaskPoint() {
  refreshRedPoint("Image_rewardPoint", module<arenaCtrl>().isUnceiveRankTaskRewardNum());
}

void arenaView::refreshAllRedPoint() {
  refreshFightPoint();
  refreshTaskPoint();
  refreshRedPoint("Image_defendPoint", module<arenaCtrl>().isWaitConfigArmy());
  refreshRedPoint("Image_shopPoint", module<arenaCtrl>().isShopRedPoint());
}

void arenaView::askForRecords() {
  keepAsking(*this, [this] {
    return module<arenaCtrl>().reqGetBattleRecord().then(own([this](const Answer& answer) {
      if (answer.isDone()) checkRecords(answer.data["data"]["recordList"].table());
    }));
  });
}

// Shows a badge if there are attacks that the player hasn't seen yet.
void arenaView::checkRecords(const Table& records) {
  const Table seen = VornDConfigGet(kSeen, {.byUID = true}).table();
  bool hasNew = false;
  // An attack counts as seen if its battle time is a key with a true value in the player's saved
  // table. One unseen attack is enough for the badge.
  for (const Value& record : records.values())
    hasNew |= arenaRead::checkIsEnemyAttack(record) && !seen[record["battleTime"].text()].isTrue();
  refreshRedPoint("Image_recordPoint", hasNew);
}

// Once all task rewards are received, the reward button's node is hidden and the background of the
// column shrinks from a height of 195 to 105.
void arenaView::refreshTopConfig() {
  const bool isDone = module<arenaCtrl>().isTaskAllReceive();
  node().at("Node_reward").setVisible(!isDone);
  node().at("Image_button_bg").setSize(isDone ? kShortColumn : kColumn);
}

void arenaView::refreshBoxState() {
  const bool isReady = module<arenaCtrl>().isStageReward();
  Node& effect = node().at("Node_effect_box");
  for (const char* glow : {"FNoChange_Node_effect_box_1", "Node_effect_box_2"})
    node().at(glow).setVisible(isReady);
  // The animation is created only when a reward is first ready. After that the same one is kept:
  // it plays while a reward waits and is held at its start otherwise.
  if (!boxAnimation_ && !isReady) return;
  if (!boxAnimation_) {
    boxAnimation_ = VornDCreatAnimationEx("arenaView", &effect);
    return;
  }
  Ref<Timeline> timeline = boxAnimation_->field("action").object<Timeline>();
  if (isReady) {
    timeline->play();
  } else {
    timeline->hold(0);
  }
}

// ---- rows

void arenaView::refreshSelfSingle() {
  // The row is put together from the player's own state, not from rankList, so it also works when
  // the player has no rank or stands below the loaded pages.
  const LordInfo lord = module<lordInfoCtrl>().getLordInfo();
  arenaPlayerRow row;
  row.abbr(lord.abbr());
  row.nickName(lord.base().nickName());
  row.rank(module<arenaCtrl>().getCurRank());
  row.power(module<arenaCtrl>().getCurPower());
  showArenaPlayer(*own_, row, {.isSelf = true});
}

void arenaView::refreshSingle(Node& row, const arenaPlayerRow& player) {
  showArenaPlayer(row, player, {.scroll = list_.get()});
  // The arrow is set on every refresh, in both directions, because a cell may have shown another
  // player before.
  row.at("Image_arrow").setRotation(rows_.isOpen(player) ? 180 : 0);
  bindCellTap(row, own([this, player] { rows_.onSelectHandle(player); }));
}

void arenaView::refreshHerosSingle(Node& row, const arenaPlayerRow& player) {
  // The heroes are read from the player's row through a callback, one team at a time.
  showArenaHeroes(
      row, [&](int team) { return player.fight().team(team); }, kHeroesLook);
  Button& detail = row.at<Button>("Button_detail");
  detail.setTitle(i18n("Trial_new_text_07"));
  VornDSingleLineScaleBtn(detail, kDetailTitle, true);
  bindCellTap(detail, [player] {
    Handle<basePanel> panel = VornDCreatePanel("arenaPlayerDetail");
    panel->show();
    panel->initData({player});
  });
}

// ---- the ranking

LayoutParams arenaView::listParams(bool asksFirstPage, int alignV) {
  return {.eTable = rows_.rows,
          .scroll = list_.get(),
          .createCell =
              [](const CellInfo& info) {
                const char* kinds[] = {"arenaRankRow", "arenaHeroRow", "arenaTipRow"};
                return loadLayout(kinds[kindOf(info.getData())]);
              },
          .refreshCell =
              [this](const CellInfo& info) {
                const Value& entry = info.getData();
                if (isTip(entry)) {
                  setChildText(*info.cell, "Text_tip", entry["str"].text());
                } else if (ArenaOpenRows::isHeroes(entry)) {
                  refreshHerosSingle(*info.cell, entry);
                } else {
                  refreshSingle(*info.cell, entry);
                }
              },
          .getCellSize =
              [](const Value& entry) {
                const Size sizes[] = {kRow, kHeroes, kTip};
                return sizes[kindOf(entry)];
              },
          .getCellKind = &kindOf,
          .padding = {.top = kTopMargin},
          .alignV = alignV,
          .mutableCell = true,
          .reqMode = true,
          .firstReq = asksFirstPage,
          .refreshTip = [this](int state) { showTip(state); },
          .doReq = [this](commonLayout&, const Value& index) { doReq(index); }};
}

void arenaView::tabScroll() {
  VornDShowLoading(this);
  // If the first request is made while the layout is still being created, layout_ isn't set yet,
  // which is why tabPage checks it.
  layout_ = VornDCreateLayout(list_->inner(), listParams(true, gAlignV::top));
}

// Requests a page of the ranking, in place of a request that is still running.
void arenaView::doReq(const Value& index) {
  Ref<Context> flow = c();
  if (!flow) return;
  // The abort keeps a late reply of the older request from being added to the list as well.
  flow->abort("doReq");
  flow->call(tabPage(index), "doReq");
}

// An index of nothing stands for the first page and is sent as rank 1. Other indexes are the first
// rank of the page, as set by pageCame.
Tab arenaView::tabPage(const Value& index) {
  return {{"s1",
           [this, index](Context& c) {
             list_->stop();
             if (layout_) layout_->setReqState(gScrollingReqState::normal);
             c.call(tabRequest(arenaCtrl::reqArenaOpen, index.integer(1), kPage), "s2", {"reply"});
           }},
          {"s3", [this, index](Context& c) {
             // Closed for errors too, so that the loading sign from tabScroll doesn't stay over
             // the screen while the request is repeated.
             VornDCloseLoading(this);
             const Table reply = c.v["reply"].table();
             if (reply["err"] == gErrDef::Err_None) return pageCame(index, reply["data"].table());
             // The page didn't arrive. The first page is requested again automatically; for other
             // pages, the player has to pull the list again.
             layout_->setReqState(gScrollingReqState::normal);
             layout_->refreshTip();
             if (index.isNothing()) c.call(g_t::delay(kAgainSeconds), "s0");
           }}};
}

// Stores the row under its rank, replacing the one that was there. Reading a rank twice therefore
// leaves no duplicate.
void arenaView::keepRow(const Value& sent) {
  const arenaPlayerRow row = completeArenaRow(sent);
  rankList[row.rank()] = row;
}

// Takes in a page that arrived and decides whether there is another one to ask for.
void arenaView::pageCame(const Value& index, const Table& data) {
  const Table sent = data["topList"].table();
  for (const Value& row : sent.values()) keepRow(row);
  if (!data["rank"].isNothing()) refreshSelfSingle();
  const int first = index.integer(1);
  Table page;
  // The rows are taken from rankList, which is sorted by rank, and not in the order of the reply.
  // For first = 11, these are ranks 11 to 20.
  for (const auto& [rank, row] : rankList)
    if (rank >= first && rank < first + kPage) page.push(row);
  // Positions count from 1, so size() is the place of the tip. Inserting there pushes the tip down
  // and keeps it last.
  rows_.rows->insertTable(rows_.rows->size(), page);

  using namespace gScrollingReqState;
  const int next = first + kPage;
  // A page with fewer than 10 rows is the last one. So is the page from rank 91, since the next
  // would start at 101, beyond kLastRank.
  if (sent.size() == kPage && next <= kLastRank) {
    layout_->setReqState(normal);
    layout_->setReqData(next);
  } else {
    // The first page has end states of its own, which tell an empty ranking from one that fits
    // into a single page.
    const int atOnce = sent.size() == 0 ? first_nothing : first_no_more;
    layout_->setReqState(index.isNothing() ? atOnce : no_more);
  }
  layout_->refreshTip();
  // Later pages leave the list where the player has scrolled to.
  if (index.isNothing()) list_->jumpToTop();
}

void arenaView::showTip(int state) {
  using namespace gScrollingReqState;
  std::string text;
  if (state == normal) text = i18n("common_text_089");
  if (state == gScrollingReqState::release) text = i18n("common_text_084");
  if (state == loading) text = "...";
  if (state == no_more) text = i18n("Trial_new_text_58");
  if (state == first_nothing) text = i18n("common_text_1464");
  // The tip is replaced in place, at the last position. States without a text of their own get an
  // empty one.
  rows_.rows->update(rows_.rows->size(), tip(text));
  if (state != first_nothing) return;
  // With no players to list, the layout is set up again so that the tip stands in the middle. The
  // state is set after init so that the layout has it in its new setup.
  layout_->init(listParams(false, gAlignV::center));
  layout_->setReqState(first_nothing);
}

// ---- changes of the player's rank or teams

void arenaView::rankChanged(int oldRank) {
  auto place = [](int rank) { return rank > 0 ? rank : kUnranked; };
  const int old = place(oldRank), cur = place(module<arenaCtrl>().getCurRank());
  // The limit is the last loaded rank, or 100 while nothing is loaded. A change entirely beyond it
  // doesn't touch the list.
  const int limit = rankList.empty() ? kLastRank : rankList.rbegin()->first;
  if (old > limit && cur > limit) return;
  const bool hasOld = rankList.contains(old), hasCur = rankList.contains(cur);
  if (!hasOld && !hasCur) return;
  if (!hasOld || !hasCur) return readAgain(hasOld ? old : cur);
  // After several changes in a row, for example while the phone slept, each message only tells the
  // final rank. The ranking is then requested again.
  if (rankList[old].uid() != ownUid()) return readAgain(1, limit);
  std::swap(rankList[old], rankList[cur]);
  // The swap moved the rows together with the ranks written in them, so each row gets the rank of
  // its new place.
  rankList[old].rank(old);
  rankList[cur].rank(cur);
  rebuild();
}

// Requests `count` ranks from `rank` on, and replaces their rows in rankList. An answer that isn't
// done leaves the list as it is.
void arenaView::readAgain(int rank, int count) {
  keepAsking(*this, [this, rank, count] {
    return module<arenaCtrl>().reqArenaOpen(rank, count).then(own([this](const Answer& answer) {
      if (!answer.isDone()) return;
      for (const Value& row : answer.data["data"]["topList"].table().values()) keepRow(row);
      rebuild();
    }));
  });
}

// Makes the visible list again from rankList, in order of rank, and carries over the tip from the
// end of the old list.
void arenaView::rebuild() {
  const Value open = rows_.open();
  Table list;
  for (const auto& [rank, row] : rankList) list.push(row);
  list.push(rows_.rows->getData(rows_.rows->size()));
  rows_.replace(list);
  // The open row was remembered before the list was replaced. It is opened again only if the new
  // list still contains it.
  if (rows_.rows->indexOf(open)) rows_.onSelectHandle(open);
}
