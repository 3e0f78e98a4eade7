/*
 * Lets the player choose how many of each kind of wounded troops to heal, and prices that choice
 * in time, resources and gold. The rows hold the chosen counts: a slider writes into its row, and
 * refreshRes then works out the costs, the button states and the instant price anew from all rows.
 * updateData rebuilds the rows from the troop counts, while showRows makes row views only near the
 * visible part. The ways to heal all end in send, which orders the chosen counts in one of three
 * modes. Code that sets counts itself must call showRows and refreshRes afterwards.
 */
#include "app/game/army/hospital/hospitalView.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/city/cityResources.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/costs/livePrice.h"
#include "app/state/base/playerBonus.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/buildLogic.h"
#include "app/state/world/worldMapDefine.h"

VIEW_CLASS(hospitalView);
VIEW_OPERATION(hospitalView, setLV);
VIEW_OPERATION(hospitalView, updateData);
VIEW_OPERATION(hospitalView, initHospitalGuideView);
VIEW_SAMPLE(hospitalView, [] { return Args{}; });
VIEW_PHASE(hospitalView, nobody, [] {
  // The loop runs over a copy, so that orders that change the table of the wounded can't disturb
  // it.
  for (const Table::Entry& e : module<armyCtrl>().getWoundedArmy().copy())
    module<armyCtrl>().fireArmyReq(std::stoi(e.key.text()), e.value.num(), gArmyOpType::wounded);
  return Args{};
});

namespace {

constexpr int kResources[] = {gIDDef::FOOD, gIDDef::WOOD, gIDDef::IRON, gIDDef::MITHRIL};
// kTopLevel caps the level shown in the title; the other two cut an army id down to its last
// digits.
constexpr int kTopLevel = 30, kLevelDigits = 100, kKindDigits = 1000;
// Rows are shown from `kBelow` list heights below the list's lower edge to `kAbove` list heights
// above that edge.
constexpr double kGap = 4, kHelpGap = 30, kBelow = 0.5, kAbove = 2;
constexpr Color kWhite{255, 255, 255}, kDim{200, 200, 200}, kGold{255, 230, 100},
    kTime{255, 250, 150};

// An id of 2107 leaves 107 and then 7, so the level is what the last two digits say.
int levelOf(int armyId) { return armyId % kKindDigits % kLevelDigits; }

// Whether healing any of the wounded costs the resource. The player must see every cost, even of
// resources that the city doesn't have yet.
bool isNeeded(int resid) {
  // A kind with a count of 0 doesn't make its costs needed, just as updateData gives it no row.
  for (const Table::Entry& e : module<armyCtrl>().getWoundedArmy())
    for (const Value& cost : armyLogic::getArmyCureCostRes(e.key).values())
      if (cost["resid"] == resid && e.value.num() > 0) return true;
  return false;
}

}  // namespace

// The order matters. updateData ends in refreshRes, which needs the war and cooldown flags from
// judgeIsPyramidWar and the cells from makeCells. The first choice can be made only once the rows
// exist.
void hospitalView::ctor(const Args&) {
  isHideCurrentSceneView = true;
  armyDesRead::loadSoldierPromotionRes();
  const struct {
    const char *label, *text;
  } texts[] = {{"Center_textNoWounded", "common_text_409"},
               {"textPyramidBattleTip", "common_text_3354"},
               {"textHealNow", "common_text_402"},
               {"textHeal", "common_text_065"}};
  for (const auto& [label, text] : texts) setChildText(node(), label, i18n(text));
  bindClick(*selectAll_, [this] { selectedAll(); });
  bindClick(*heal_, [this] { heal(); });
  bindClick(*healNow_, [this] { healNow(); });
  bindClick(node().at("btnHelp"), [] {
    const Table styles{
        {"s1", inColor("#FF9000")}, {"s2", inColor("#FF1919")}, {"__default", inColor("#FFF9CB")}};
    VornDShowHelpMsgTip(i18n_embed_html("losttip_text_03", Value(styles)),
                        {.align = Align(VornDFLabelR()), .isRichText = true});
  });
  list_->onScroll([this](ScrollEvent) { showRows(); });
  initUi();
  setTextWounded(0);
  judgeIsPyramidWar();
  makeCells();
  updateData();
  // Starts with what the city can afford. Without rows, updateData has already brought the costs
  // and buttons to their empty state.
  if (!rows_.empty()) curTreatableCasualty();
  setLV({});
}

void hospitalView::onMessageListener() {
  // Rebuilt rows start with a count of 0, so a dismissal also clears the player's choice.
  VornDAddMessage(this, "MESSAGE_ARMY_DISMISSAL", [this](const Table&) { updateData(); });
  // Updates the list if the number of wounded has changed: more soldiers were wounded, or an
  // earlier order was carried out only now. The chosen counts and the scroll position are kept.
  VornDAddMessage(this, "MESSAGE_ARMY_TOOL_UPDATE", [this](const Table&) {
    double shown = 0;
    std::map<int, double> chosen;
    for (const Row& row : rows_) {
      shown += row.army.num;
      chosen[row.army.id] = row.army.cur;
    }
    if (shown == module<armyCtrl>().getTotalWoundedArmyCount()) return;
    // Must be read before updateData, which lays the rows out again and jumps to the top of the
    // list.
    const Point place = list_->offset();
    updateData();
    list_->setOffset(place);
    // A choice of 50 shrinks to 30 if only 30 are still wounded. A kind that had no row before
    // isn't in the map, so it starts at 0.
    for (Row& row : rows_) row.army.cur = std::min(chosen[row.army.id], row.army.num);
    showRows();
    refreshRes();
  });
  VornDAddMessage(this, "MESSAGE_RESOURCE_UPDATE", [this](const Table&) { refreshRes(); });
  followBonuses(*this, [this] {
    // The time for one soldier is stored in the row, so it has to be read again before the totals
    // are worked out; the capacity is read anew by showBeds.
    for (Row& row : rows_) row.army.seconds = armyLogic::getArmyCureTime(row.army.id);
    refreshRes();
    showBeds();
  });
  VornDAddMessage(this, "MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END", [this](const Table&) {
    showBeds();
    // Passes on the stored value. If that is nothing, the title picks up the new level of the
    // player's own hospital; a level that was given explicitly stays.
    setLV(level_);
  });
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HOSPITALCDCHANGE", [this](const Table&) {
    judgeIsPyramidWar();
    refreshRes();
  });
}

void hospitalView::setLV(const Value& level) {
  // In this edition the title has no level, so the method ends before it stores or looks up one.
  if (gzym()) return showTitle(*this, i18n("common_text_065"));
  level_ = level;
  const int lv = level.isNothing() ? std::max(0, gGetHospitaltLv()) : level.integer();
  const int warLv = buildLogic::transformBuildLvToWarLv(lv);
  // A positive war level replaces the plain level. Otherwise the level is capped: 33 with a war
  // level of 0 is shown as 30.
  showTitle(*this, warLv > 0 ? i18n("common_text_1957",
                                    {{"build", buildDescribeRead::getName(BUILDID::HOSTPITAL)},
                                     {"lv", warLv}})
                             : i18n("common_text_407", {{"level", std::min(lv, kTopLevel)}}));
}

void hospitalView::setTextWounded(double power) {
  force_->setText(i18n("common_text_2534", {{"num", thousandsText(power)}}));
}

// ---- the list

// Soldiers who are still wounded keep their rows, because the player may be typing a count or
// dragging a slider.
void hospitalView::updateData(const Value& list) {
  // Keeps the existing views by army id while the rows are rebuilt. Each one taken over below
  // leaves this map, so what remains at the end belongs to kinds that are no longer listed.
  std::map<int, Handle<hospitalSingle>> standing;
  for (const Row& row : rows_)
    if (row.view.get()) standing[row.army.id] = row.view;
  rows_.clear();
  const Table wounded = list.isTable() ? list.table() : module<armyCtrl>().getWoundedArmy();
  for (const Table::Entry& e : wounded) {
    const int id = std::stoi(e.key.text());
    if (e.value.num() <= 0) continue;
    // The chosen count isn't set here and so begins at 0; callers that want to keep a choice must
    // put it back.
    rows_.push_back({{.id = id,
                      .num = e.value.num(),
                      .seconds = armyLogic::getArmyCureTime(id),
                      .power = armyltCtrl::powerOf(id),
                      .cost = armyLogic::getArmyCureCostRes(id)}});
  }
  std::ranges::sort(rows_, {}, [](const Row& row) { return row.army.id; });
  // extract takes the view out of the map, which protects it from the removal below.
  for (Row& row : rows_)
    if (const auto kept = standing.extract(row.army.id)) row.view = kept.mapped();
  for (const auto& [id, view] : standing) view.node()->removeFromParent();
  node().at("Center_textNoWounded").setVisible(rows_.empty());
  showBeds();
  // In a war the button stays active even with an empty list.
  selectAll_->setTouchEnabled(!rows_.empty() || isInWar_);
  if (gzym()) selectAll_->setTitleColor(selectAll_->isTouchEnabled() ? kWhite : kDim);
  // The positions must be set before the costs are refreshed for the new rows, because laying out
  // also passes the reset counts to the views that were kept.
  layOutRows();
  refreshRes();
}

void hospitalView::showBeds() {
  double total = 0;
  for (const Row& row : rows_) total += row.army.num;
  // The capacity isn't necessarily a number; if it is something else, its own text is shown.
  const Value most = armyLogic::getHostpitalMaxCapacity().total;
  Text& title = node().at<Text>("textTitle");
  title.setText(i18n("hospital_text_01") + thousandsText(total) + "/" +
                (most.isNumber() ? thousandsText(most) : most.text()));
  // Keeps the help button just beyond the end of the title, whose width changes with the numbers.
  // A title 200 wide puts it 130 from the title's position, on the left in mirrored layouts.
  const double end = title.width() / 2 + kHelpGap;
  node().at("btnHelp").setX(title.x() + (VornDFIsRA() ? -end : end));
}

void hospitalView::initHospitalGuideView(const Table& list) {
  updateData(list);
  // selectedAll is a toggle that clears if anything is chosen, so all counts must be 0 for it to
  // choose everyone.
  for (Row& row : rows_) row.army.cur = 0;
  selectedAll();
}

void hospitalView::layOutRows() {
  const Rows look = rows();
  const double count = rows_.size();
  // With the default sizes, 3 rows take 3 * 152 - 2 * 5 = 446. The inner height is never less than
  // the list's own, so a short list begins at the top and not at the bottom.
  const double length = std::max(0.0, count * look.height + (count - 1) * look.gap);
  const double height = std::max(length, list_->height());
  list_->setInnerSize({list_->width(), height});
  list_->jumpToTop();
  // y is a row's upper edge, counted up from the bottom of the content. With a height of 446 the
  // three rows get 446, 299 and 152, and the last one ends at 0.
  for (std::size_t i = 0; i < rows_.size(); ++i)
    rows_[i].y = height - i * (look.height + look.gap) + look.shift;
  showRows();
}

// Rows are made when they come near the view, and hidden when they leave it.
void hospitalView::showRows() {
  // The offset is the height in the content at which the visible part begins. With a list 600 high
  // and an offset of 1000, rows whose upper edge lies from 700 to 2200 are shown.
  const double offset = -list_->innerPosition().y, view = list_->height();
  const double from = std::max(0.0, offset - kBelow * view), to = offset + kAbove * view;
  for (std::size_t i = 0; i < rows_.size(); ++i) {
    Row& row = rows_[i];
    const bool isNear = row.y >= from && row.y <= to, isNew = !row.view.get();
    // Views that move away are only hidden, so scrolling back doesn't make them again. While
    // hidden they miss changes of the count, and catch up when they come near.
    if (!isNew) row.view.node()->setVisible(isNear);
    if (!isNear) continue;
    if (isNew) {
      row.view = createView<hospitalSingle>();
      row.view->setScroll(list_.get());
      // The anchor at the middle of the top edge makes the view's position match the row's y.
      row.view.node()->setAnchor(0.5, 1);
      list_->addChild(row.view.node());
    }
    // Set again on each pass, because the callback finds its row by index, and a view kept by
    // updateData may now belong to a different index.
    row.view->setSliderChangeBack([this, i](double cur) {
      rows_[i].army.cur = cur;
      refreshRes();
    });
    row.view.node()->setPosition(list_->width() / 2, row.y);
    // A new view needs everything about its troops, while an existing one is only given the
    // current count.
    isNew ? row.view->showArmy(row.army) : row.view->setCurVal(row.army);
  }
}

// ---- costs

void hospitalView::makeCells() {
  std::vector<int> open;
  // A resource gets a cell if either test holds, so a cost can't stay hidden because of the first
  // test alone.
  for (int resid : kResources)
    if (VornDResIsLock(resid) || isNeeded(resid)) open.push_back(resid);
  // Up to two cells share one line at 111. With three or four, the first two go to 127 and the
  // others to 92, in columns at 200 and 460.
  const bool isOneLine = open.size() <= 2;
  for (std::size_t i = 0; i < open.size(); ++i) {
    auto cell = createView<hospitalResSingle>();
    const double x = i % 2 ? 460 : 200, y = isOneLine ? 111 : i < 2 ? 127 : 92;
    cell.node()->setPosition(VornDFIsRA() ? -x : x, y);
    cell.node()->setTag(open[i]);
    node().at("nodeResPlace").addChild(cell.node());
    cell->showCost({{"resid", open[i]}, {"rescount", 0}, {"curcount", gGetResCount(open[i])}}, {});
    cells_.push_back(cell);
  }
}

hospitalView::Totals hospitalView::totals() const {
  Totals sum;
  for (const Row& row : rows_) {
    sum.seconds += row.army.seconds * row.army.cur;
    sum.power += row.army.power * row.army.cur;
    for (const Value& cost : row.army.cost.values())
      sum.need[cost["resid"].integer()] += cost["rescount"].num() * row.army.cur;
  }
  // Rounds the sum for each resource and not the share of each kind, so that fractions are added
  // up first: 1.5 and 1.5 count as 3.
  for (auto& [resid, need] : sum.need) need = armyLogic::wholeCureCost(need);
  return sum;
}

void hospitalView::refreshRes() {
  Totals sum = totals();
  double resourceGold = 0;
  Table needs;
  for (int resid : kResources) {
    // Indexing the map gives 0 for a resource that nothing chosen needs. Only the shortfall is
    // turned into gold: 500 needed and 300 owned means the price of 200.
    const double owned = gGetResCount(resid), need = sum.need[resid];
    if (need > owned) resourceGold += serviceFunctions::resConvertToGold(resid, need - owned);
  }
  // The list of all costs is completed first, because each cell is given the whole of it along
  // with its own cost.
  for (const Handle<hospitalResSingle>& cell : cells_)
    needs.push(Table{{"resid", cell->resid()},
                     {"rescount", sum.need[cell->resid()]},
                     {"curcount", gGetResCount(cell->resid())}});
  for (const Handle<hospitalResSingle>& cell : cells_)
    cell->showCost({{"resid", cell->resid()},
                    {"rescount", sum.need[cell->resid()]},
                    {"curcount", gGetResCount(cell->resid())}},
                   needs);
  setChildText(node(), "textHealTime", VornDConvertSecondToString(std::ceil(sum.seconds)));
  setTextWounded(wholeBelow(sum.power));
  showHealNow(sum.seconds, resourceGold);
  // A healing time above 0 stands for "something is chosen". The same test picks the label of the
  // select button, whose next press then clears the choice.
  heal_->setEnabled(sum.seconds > 0);
  healNow_->setEnabled(sum.seconds > 0 && isPyramidCDOut_);
  selectAll_->setTitle(i18n(sum.seconds > 0 ? "common_text_2246" : "common_text_404"));
  // Comes after the buttons are enabled or disabled, because the colours are read from their
  // state.
  colorButtons();
}

void hospitalView::showHealNow(double seconds, double resourceGold) {
  // The two parts are rounded down separately: 12.7 for time and 3.6 for resources make 12 + 3 =
  // 15, not 16. In a war only the time counts. healNow later charges this stored amount.
  needGold_ = std::floor(serviceFunctions::timeConvertToGold(seconds, true)) +
              (isInWar_ ? 0 : std::floor(resourceGold));
  setChildText(node(), "textGold", thousandsText(needGold_));
  // The centring must follow the new texts, since their widths decide the positions.
  VornDToCenter(&node().at("nodeRightNowGold"), kGap, VornDFIsRA(), true);
  node().at("imgTime").setVisible(gzym());
  VornDToCenterEx({&node().at("imgTime"), &node().at("textHealTime")}, heal_->width() / 2,
                  VornDFIsRA(), kGap, true, true);
}

void hospitalView::colorButtons() {
  // Other editions keep the colours that their layout gives the labels.
  if (!gzym()) return;
  const struct {
    const char* label;
    const Button& button;
    Color bright;
  } labels[] = {{"textHeal", *heal_, kWhite},
                {"textHealTime", *heal_, kTime},
                {"textHealNow", *healNow_, kWhite},
                {"textGold", *healNow_, kGold}};
  for (const auto& [label, button, bright] : labels)
    node().at<Text>(label).setTextColor(button.isBright() ? bright : kDim);
  VornDSetNodeGray(&node().at("imgTime"), !heal_->isBright());
  VornDSetNodeGray(&node().at("imgGold"), !healNow_->isBright());
}

// In wars, shows a tip in place of the costs, because healing costs no resources there. In the
// pyramid, instant healing has a cooldown.
void hospitalView::judgeIsPyramidWar() {
  // The first place that matches decides the tip, and having a tip is what marks a war. That flag
  // also takes the resources out of the instant price and out of the check in heal.
  const char* tip = worldMapDefine::isInPyramid()     ? "common_text_3354"
                    : worldMapDefine::isInNewTrial()  ? "devilvalley_text_60"
                    : worldMapDefine::isInRemains()   ? "dragonbattle_text_170"
                    : worldMapDefine::isInCloudPeak() ? "Teamfight_text_233"
                                                      : nullptr;
  isInWar_ = tip != nullptr;
  node().at("nodeResPlace").setVisible(!isInWar_);
  node().at("textPyramidBattleTip").setVisible(isInWar_);
  if (tip) setChildText(node(), "textPyramidBattleTip", i18n(tip));
  // Outside the pyramid the wait is 0, so the cooldown counts as over and the gold price is
  // visible.
  const double wait =
      worldMapDefine::isInPyramid() ? module<armyCtrl>().getHostpitalPyramidWarCDQueueTime() : 0;
  isPyramidCDOut_ = wait <= 0;
  Node& time = node().at("textRightTime");
  Node& gold = node().at("nodeRightNowGold");
  time.setVisible(!isPyramidCDOut_);
  gold.setVisible(isPyramidCDOut_);
  // Only a running cooldown needs the timer, which swaps the waiting text for the price when it
  // ends.
  if (isPyramidCDOut_) return;
  auto timer = VornDCreateTimerLabel(time);
  timer->setTimeLast([](const std::string& left, double) {
    return i18n("common_text_3250", {{"time", left}});
  });
  timer->setTimeEndListener([&time, &gold] {
    time.setVisible(false);
    gold.setVisible(true);
  });
  timer->beginTime(wait);
}

// ---- choosing

// Chooses as many of the wounded as the resources can heal, the best troops first.
void hospitalView::curTreatableCasualty() {
  std::map<int, double> owned;
  for (int resid : kResources) owned[resid] = gGetResCount(resid);
  std::vector<Row*> order;
  for (Row& row : rows_) order.push_back(&row);
  // Sorts by falling level, then by the rest of the id. Of 2007 and 1105 the first goes ahead with
  // level 7 against 5; 1105 goes ahead of 1205, as both have level 5.
  std::ranges::sort(order, {}, [](const Row* row) {
    return std::pair(-levelOf(row->army.id), row->army.id % kKindDigits);
  });
  for (Row* row : order) {
    WoundedArmy& army = row->army;
    // Starts from all the wounded and lowers the count to what the scarcest resource allows. With
    // 100 wounded, 1000 food at 30 each allows 33 and 500 wood at 20 each allows 25, so 25 are
    // chosen. Costs of 0 are skipped to avoid dividing by them, and a resource outside kResources
    // counts as not owned.
    army.cur = army.num;
    for (const Value& cost : army.cost.values())
      if (cost["rescount"].num() > 0)
        army.cur =
            std::min(army.cur, std::floor(owned[cost["resid"].integer()] / cost["rescount"].num()));
    // Deducted in a second loop, once the count is final, so that the next kind sees what is
    // really left: in that example 250 food and no wood.
    for (const Value& cost : army.cost.values())
      owned[cost["resid"].integer()] -= army.cur * cost["rescount"].num();
  }
  showRows();
  refreshRes();
}

void hospitalView::selectedAll() {
  // A partial choice counts as chosen, so the first press clears it and the second chooses
  // everyone.
  const bool hasChosen =
      std::ranges::any_of(rows_, [](const Row& row) { return row.army.cur != 0; });
  for (Row& row : rows_) row.army.cur = hasChosen ? 0 : row.army.num;
  showRows();
  refreshRes();
}

// ---- healing

void hospitalView::send(int mode) {
  // Holds only kinds with a count above 0, keyed by army id.
  Table chosen;
  for (const Row& row : rows_)
    if (row.army.cur > 0) chosen.setById(row.army.id, row.army.cur);
  const Request healing = module<armyCtrl>().cureWoundedArmyReq(chosen, mode);
  VornDCreatrNewLoading(this);
  // A failed order leaves the panel open with the choice intact; a successful one closes it.
  healing.then(own([this](const Answer& answer) {
    if (!answer.isDone()) return VornDCloseLoading(this);
    closePanel();
  }));
}

void hospitalView::heal() {
  Table missing;
  double gold = 0;
  // Includes resources that the city doesn't produce yet.
  for (const auto& [resid, need] : totals().need) {
    // Negative when something is missing, and handed to the shop that way: 300 owned and 500
    // needed gives -200, priced as 200. In a war nothing counts as missing.
    const double left = gGetResCount(resid) - need;
    if (isInWar_ || left >= 0) continue;
    gold += serviceFunctions::resConvertToGold(resid, -left);
    missing.push(Table{{"resid", resid}, {"rescount", left}});
  }
  if (missing.isEmpty()) return send(OPERATE_MODE::NORMAL);
  auto shop = VornDCreatePanel("buildCreateResBuy");
  shop->initData(
      Args{Table{{"resToGold", gold}, {"retCostRes", missing}}, RESBUYVIEW_TYPE::HEAL_ARMY});
  // The order itself waits until the shop calls back, and is then sent in the mode in which gold
  // replaces the missing resources.
  shop->call("setBuyResCallBack",
             {Value(own([this](const Args&) { send(OPERATE_MODE::GOLD_REPLACE); }))});
  shop->show();
}

void hospitalView::healNow() {
  // The box gets a function for the price as well as its present value, because needGold_ can
  // change while the box is open.
  followPrice(VornDShowBuyBox(i18n("common_text_3398"), needGold_, i18n("common_text_065"),
                              own([this](int answer) {
                                // Reads the price again at the moment of the answer, so the check
                                // for enough gold uses the current amount.
                                if (answer == MSGBOX_CALLBACK_YES && VornDEnoughGold(needGold_))
                                  send(OPERATE_MODE::IMMEDIATELY);
                              })),
              own([this] { return needGold_; }));
}
