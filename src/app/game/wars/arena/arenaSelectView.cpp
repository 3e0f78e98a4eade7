/*
 * Shows a list of opponents whose rows open to reveal their heroes, together with the player's own
 * row, the fights left, and buttons to buy a fight or request other opponents. Everything that
 * waits runs as a named flow under the panel's context: "load", "refresh", "coolDown" and "buy". A
 * reply with opponents goes through listCame, which sorts it and hands it to rows_, and rows_
 * draws it with the two row callbacks from makeList. Labels are drawn from arenaCtrl again
 * whenever a message reports a change. While a requested refresh runs, isRefreshing_ keeps buy
 * from starting.
 */
#include "app/game/wars/arena/arenaSelectView.h"

#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/numberText.h"
#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/g_t.h"
#include "app/constdef/panelDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/costs/priceColors.h"
#include "app/game/wars/arena/arenaRows.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(arenaSelectView, .height = 1136);
VIEW_OPERATION(arenaSelectView, tabWaitScroll);
VIEW_SAMPLE(arenaSelectView, [] { return Args{}; });

namespace {

constexpr double kTopMargin = 5, kTickSeconds = 0.5, kAgainSeconds = 3;
constexpr Size kRow{540, 101}, kHeroes{540, 78};
constexpr double kOwnNameWidth = 360, kNameWidth = 205, kFightTitle = 105;
constexpr double kHeadScale = 0.7;
constexpr double kPriceMiddle = 106, kPriceGap = 5;
constexpr ArenaHeroesLook kHeroesLook{
    .heroMiddle = -3.5, .heroGap = 83, .teamMiddle = 270, .teamGap = 177};
constexpr Color kWhite{255, 255, 255}, kGray{175, 175, 175};
// The choice to skip the price question is stored under this key. The shop has a key of its own,
// so one choice doesn't affect the other.
constexpr const char* kNoTip = "Game:arenaSelectView:noTipToday~integer";

}  // namespace

void arenaSelectView::ctor(const Args&) {
  useController = true;
  showTitle(*this, i18n("Trial_new_text_04"));
  bindClick(*refresh_, [this] {
    Ref<Context> flow = c();
    // Asks the state again at the tap instead of relying on the look of the button, which is only
    // updated every kTickSeconds.
    const bool isPossible = !module<arenaCtrl>().getRefreshDownTime();
    if (flow && isPossible && !flow->hasSub("refresh"))
      flow->call(tabRefreshHandle(false), "refresh");
  });
  bindClick(*buy_, [this] {
    if (!isSecondTap()) buy();  // a second tap would buy another fight, at a higher price
  });
  refreshFightInfo();
  refreshSelfSingle();
}

void arenaSelectView::onMessageListener() {
  VornDEnterBattleToHidePanel(*this);
  VornDAddMessage(this, "MESSAGE_UI_ARENA_FIGHT_RESULT", [this](const Table&) { closePanel(); });
  // The lord's data is included because the color of the price depends on the player's gold.
  VornDAddMessages(this,
                   {"MESSAGE_UI_ARENA_BUY_COUNT", "MESSAGE_UI_ARENA_ZERO_REFRESH",
                    "MESSAGE_LORDINFO_UPDATE_BASE"},
                   [this](const Table&) { refreshFightInfo(); });
  // These messages also load the opponents again, while the ones above only change the labels.
  VornDAddMessages(this, {"MESSAGE_UI_ARENA_SELECT_UPDATE", "MESSAGE_UI_ARENA_RANK_CHANGE"},
                   [this](const Table&) {
                     refreshSelfSingle();
                     reload();
                   });
}

Tab arenaSelectView::tabMain() {
  return {{"s1", [this](Context&) {
             makeList();
             reload();
             // Needed even if there is nothing to count down, because showCoolDown also writes the
             // plain title of the button.
             if (Ref<Context> flow = c()) flow->call(tabCoolDown(), "coolDown");
           }}};
}

Node* arenaSelectView::gameGuide_getTarget(std::string_view itemName, const Table&) {
  if (itemName != "scroll_last" || !layout_) return nullptr;
  Node* last = nullptr;
  // Each match replaces the one before, so the last opponent wins. Entries without a cell are
  // passed over, and so are the hero rows, which would otherwise replace the button that was
  // found.
  for (const CellInfo& cell : layout_->getArrCellData())
    if (cell.cell && !ArenaOpenRows::isHeroes(cell.data)) last = cell.cell->find("Button_fight");
  return last;
}

// ---- fights that are left

void arenaSelectView::refreshFightInfo() {
  const arenaCtrl& arena = module<arenaCtrl>();
  const auto [left, perDay] = arena.getSubFightCount();
  Text& fights = node().at<Text>("Text_fights");
  fights.setText(
      i18n("common_text_1000", {{"name", i18n("Trial_new_text_33")},
                                {"msg", std::to_string(left) + "/" + std::to_string(perDay)}}));

  const auto [canBuy, price] = arena.getBuyFightNumGold();
  const bool hasGold = VornDEnoughGold(price, true);
  buy_->setBright(canBuy);
  Text& label = node().at<Text>("Text_price");
  Image& gold = node().at<Image>("Image_gold");
  gold.setVisible(price != 0);
  label.setText(price == 0 ? i18n("common_text_049") : thousandsText(price));
  // Gray comes first: if no more fights can be bought, a lack of gold is not shown.
  label.setTextColor(!canBuy ? kGray : hasGold ? kWhite : kGoldShort);
  node().at<Text>("Text_buy").setTextColor(canBuy ? kWhite : kGray);
  gold.setColor(canBuy ? kWhite : kGray);
  gold.setGray(!canBuy);
  // A free fight has no gold icon, so only the label is centered. Including the hidden icon would
  // push the label off the middle.
  const NodeArray row = price == 0 ? NodeArray{&label} : NodeArray{&gold, &label};
  VornDAlignNodeArrayOnCenterX(kPriceMiddle, row, VornDFIsRA(), evenPaddings(row, kPriceGap));
}

// Checks whether a fight can be bought, asks about the price unless the player has turned the
// question off for today, and then starts tabBuyFightNum with the price that was read here.
void arenaSelectView::buy() {
  Ref<Context> flow = c();
  if (!flow || isRefreshing_) return;
  const auto [canBuy, price] = module<arenaCtrl>().getBuyFightNumGold();
  if (!canBuy) return void(VornDShowMsgTip(i18n("gems_text_3")));
  auto purchase = own([this, price = price] {
    // One purchase at a time, because the next fight has another price.
    Ref<Context> flow = c();
    if (flow && !flow->hasSub("buy")) flow->call(tabBuyFightNum(price), "buy");
  });
  if (arenaRead::isNoMoreTipToday(kNoTip)) return purchase();
  auto answered = [purchase, page = Weak<arenaSelectView>(this), price = price](
                      int answer, commonPromptBox& box) mutable {
    // The question may be answered after the panel is gone, so the panel is held weakly and tested
    // before anything else uses it.
    if (!page || answer != MSGBOX_CALLBACK_YES) return;
    // An earlier purchase may have gone through while the question was open, which changes the
    // price.
    if (module<arenaCtrl>().getBuyFightNumGold().gold != price) return page->buy();
    // Stored only after a yes to a price that still holds. If the price went from 50 to 100
    // meanwhile, the question is asked again and the tick in this box is dropped.
    if (box.getIsNoMoreTipOptionChecked()) arenaRead::setNoMoreTipConfig(kNoTip);
    purchase();
  };
  Handle<commonPromptBox> box =
      VornDShowMsgBox(i18n("ZYM_common_text_4954"), i18n("common_text_204"), {}, answered,
                      {.isShowNoMoreTip = true, .isRichText = true});
  box->setNoMoreTipText(i18n("common_text_4452"));
}

// Gold is checked once more just before the request. The reply is kept under "reply" for s3, which
// reports success only if there was no error. The labels are not touched here, because the
// messages in onMessageListener bring them up to date.
Tab arenaSelectView::tabBuyFightNum(double price) {
  return {{"s1",
           [price](Context& c) {
             if (VornDEnoughGold(price))
               c.call(tabRequest(arenaCtrl::reqBuyFightNum), "s2", {"reply"});
           }},
          {"s3", [](Context& c) {
             if (c.v["reply"]["err"] == gErrDef::Err_None)
               VornDShowMsgTip(i18n("common_text_2666"));
           }}};
}

// ---- rows

void arenaSelectView::refreshSelfSingle() {
  // Puts the player's own data into the same kind of row that opponents have, so that
  // showArenaPlayer can draw both. Name and abbreviation come from the lord, rank and power from
  // the arena.
  const LordInfo lord = module<lordInfoCtrl>().getLordInfo();
  arenaPlayerRow row;
  row.abbr(lord.abbr());
  row.nickName(lord.base().nickName());
  row.rank(module<arenaCtrl>().getCurRank());
  row.power(module<arenaCtrl>().getCurPower());
  showArenaPlayer(node().at("Node_own"), row,
                  {.headScale = kHeadScale, .nameWidth = kOwnNameWidth, .isSelf = true});
}

void arenaSelectView::refreshSingle(Node& row, const arenaPlayerRow& player) {
  showArenaPlayer(row, player,
                  {.headScale = kHeadScale, .nameWidth = kNameWidth, .scroll = list_.get()});
  row.at("Image_arrow").setRotation(rows_.isOpen(player) ? 180 : 0);
  // A tap anywhere on the row opens or closes its heroes, except on the fight button, which has
  // its own action.
  bindCellTap(row, own([this, player] { rows_.onSelectHandle(player); }));
  Button& fight = row.at<Button>("Button_fight");
  fight.setTitle(i18n("Trial_new_text_04"));
  VornDSingleLineScaleBtn(fight, kFightTitle, true);
  bindCellTap(fight, [player] {
    // Counted at the tap, because fights may have been used or bought since the row was drawn.
    if (module<arenaCtrl>().getSubFightCount().left <= 0)
      return void(VornDShowMsgTip(i18n("Trial_new_text_59")));
    Handle<basePanel> panel = VornDCreatePanel("arenaFightView");
    panel->show();
    panel->initData({player});
  });
  // Keeps a tap on the button from reaching the row below it, which would open or close the heroes
  // as well.
  fight.setSwallowsTouches(true);
}

void arenaSelectView::refreshHerosSingle(Node& row, const arenaPlayerRow& player) {
  showArenaHeroes(
      row, [&](int team) { return player.fight().team(team); }, kHeroesLook);
}

// Opponents and their heroes are separate entries of one list, each with its own height and
// callback. The layout is kept for gameGuide_getTarget, which finds nothing before this has run.
void arenaSelectView::makeList() {
  layout_ = rows_.showIn(
      *list_, {"arenaOpponentRow", kRow, kHeroes, {.top = kTopMargin}},
      [this](Node& row, const Value& entry) { refreshSingle(row, entry); },
      [this](Node& row, const Value& entry) { refreshHerosSingle(row, entry); });
}

// ---- opponents

void arenaSelectView::reload() {
  // Passing true makes the load repeat until it succeeds, and leaves isRefreshing_ alone, so
  // fights can be bought during it.
  if (Ref<Context> flow = c()) flow->call(tabRefreshHandle(true), "load");
}

Tab arenaSelectView::tabWaitScroll() {
  return {{"s1",
           [this](Context& wait) {
             Ref<Context> flow = c();
             // Joins the load that is already running instead of starting another. If none is
             // running, the answer is given at once from the rows that are there.
             if (flow && flow->hasSub("load")) wait.call(flow->tabProxy("load"), "s2");
           }},
          {"s3", [this](Context& wait) { wait.output({rows_.rows->size() > 0}); }}};
}

// Loads the opponents or, if `isInit` is false, requests others. Loading is repeated until it
// succeeds, because without opponents there is nobody to fight.
Tab arenaSelectView::tabRefreshHandle(bool isInit) {
  return {{"s1",
           [this, isInit](Context& c) {
             // Remains set through the cool-down too, since that runs inside this flow, and is
             // cleared in "final".
             if (!isInit) isRefreshing_ = true;
             // The loading sign is only for an empty list. Otherwise the earlier opponents stay
             // visible until the reply comes.
             if (rows_.rows->size() == 0) VornDCreatrNewLoading(list_.get());
             c.call(module<arenaCtrl>().tabReqFightList(!isInit), "s2", {"reply"});
           }},
          {"s3",
           [this, isInit](Context& c) {
             VornDCloseLoading(list_.get());
             // Anything but a table counts as a failed request, and then the rows stay as they
             // are.
             const bool hasCome = c.v["reply"].isTable();
             if (hasCome) listCame(c.v["reply"]["data"]["fightList"].table());
             if (!isInit)
               return c.call(tabCoolDown(), "coolDown");  // even if no other opponents have arrived
             // Going back by way of s0 runs s1 again, so a failed load is repeated after 3
             // seconds.
             if (!hasCome) c.call(g_t::delay(kAgainSeconds), "s0");
           }},
          {"final", [this, isInit](Context&) {
             if (!isInit) isRefreshing_ = false;
           }}};
}

// Counts down on the refresh button until the server offers other opponents again.
Tab arenaSelectView::tabCoolDown() {
  return {{"s1", [this](Context& c) {
             // Repeats every half second while time is left. The last pass finds none and so
             // restores the button before the flow ends.
             if (showCoolDown()) c.call(g_t::delay(kTickSeconds), "s0");
           }}};
}

void arenaSelectView::listCame(const Table& opponents) {
  std::vector<arenaPlayerRow> sorted;
  for (const Value& row : opponents.values()) sorted.push_back(completeArenaRow(row));
  // Lowest rank number first: 12, 7, 9 becomes 7, 9, 12. Rows with equal ranks keep the order in
  // which they came.
  std::ranges::stable_sort(sorted, {}, [](const arenaPlayerRow& row) { return row.rank(); });
  rows_.replace(Table::listOf(sorted));
}

bool arenaSelectView::showCoolDown() {
  const auto left = module<arenaCtrl>().getRefreshDownTime();
  std::string title = i18n("common_text_911");
  if (left) title += "(" + std::to_string(int(*left)) + ")";
  refresh_->setBright(!left);
  refresh_->setTitle(title);
  refresh_->setTitleColor(left ? kGray : kWhite);
  return left.has_value();
}
