/*
 * Lets the player put together a march from soldiers and up to two heroes, and sends it to a
 * target on the world map. initData() stores the target, picks heroes, loads the soldiers and
 * chooses as many as fit. The choice lives in troops_ and heroes_, and the widgets are redrawn
 * from these two. Heroes take part in the size limit, so a change of hero can force a new choice
 * of soldiers, and showTotals() has to run after each change. march() ends in a contest sign-up or
 * in send(), which gotoDispatch() also uses for a march without soldiers and heroes.
 */
#include "app/game/march/worldDispatchArmyView.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "app/common/device/coreHooks.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/constdef/armyDef.h"
#include "app/constdef/errDef.h"
#include "app/constdef/heroDef.h"
#include "app/constdef/mapDef.h"
#include "app/facade/army/worldDispatchArmySingle.h"
#include "app/facade/costs/costChecks.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(worldDispatchArmyView);
VIEW_OPERATION(worldDispatchArmyView, setInitArmyList);
VIEW_OPERATION(worldDispatchArmyView, updateMaxCount);
VIEW_OPERATION(worldDispatchArmyView, gotoDispatch);
VIEW_SAMPLE(worldDispatchArmyView, [] {
  return Args{Table{{"toPoint", Table{{"x", 412}, {"y", 388}}},
                    {"dispatchType", worldMapDefine::worldMapTipButtonType_jijie},
                    {"instanceType", gMapObjTypeDef::mapObjTypePlayer},
                    {"targetName", "Der Müller"}}};
});

namespace {

using namespace worldMapDefine;
using namespace gMapMoveLineServerType;

// The minutes serve as the tags of the tabs as well, and send() turns the chosen tag into seconds.
constexpr int kRallyMinutes[] = {5, 15, 30, 60};
constexpr double kRowWidth = 600, kRowHeight = 104, kTargetWidth = 390;

// Translates the button that was tapped on the map into the march type for the server. The same
// button can give different types: gongji means an attack on an alliance building, on an NPC or,
// for the remaining targets, on a lord.
int queueTypeOf(const DispatchTarget& target) {
  bool isBuild = target.instanceType() == gMapObjTypeDef::mapObjTypeAllianceBuild;
  switch (target.dispatchType()) {
    case worldMapTipButtonType_shibingYuabzhu:
      return moveLineTypeArmyHelp;
    case worldMapTipButtonType_ziyuanYuanzhu:
      return moveLineTypeResourceHelp;
    case worldMapTipButtonType_xiefang:
      return isBuild ? moveLineTypeGuardAllianceBuild : moveLineTypeArmyHelp;
    case worldMapTipButtonType_xuanZhan:
      return moveLineTypeMassSlave;
    case worldMapTipButtonType_caiji:
      return target.instanceType() == gMapObjTypeDef::mapObjTypeSuperResource
                 ? moveLineTypeSuperResource
                 : moveLineTypeCollResource;
    case worldMapTipButtonType_bangzhuyayun:
      return moveLineTypeEscortAssist;
    case worldMapTipButtonType_zhencha:
      return moveLineTypeScout;
    case worldMapTipButtonType_jijie:
      return isBuild ? moveLineTypeMassAllianceBuild : moveLineTypeMass;
    case worldMapTipButtonType_gongji:
      return isBuild ? moveLineTypeAttackAllianceBuild
             : target.instanceType() == gMapObjTypeDef::mapObjTypeNpc ? moveLineTypeKillNpc
                                                                      : moveLineTypeAttackLord;
    // Button types that aren't listed above end up as a march to a camp, so a new type needs its
    // own case if it means something else.
    default:
      return moveLineTypeToCamp;
  }
}

double powerOf(int armyId) { return armyltCtrl::getArmyAttrAndSp(armyId, "power"); }

}  // namespace

void worldDispatchArmyView::ctor(const Args&) {
  auto title = extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_march");
  title->setTitle(i18n("march_title"));
  list_ = createView<dynamicScroll>(node().find("Top_Size_ScrollView_list"));
  // Slots count from 0 in heroes_ and heroViews_, but the nodes in the layout are numbered from 1.
  for (int slot : {0, 1}) {
    heroViews_[slot] =
        extendedChild<heroHeadView>(*this, "CCS_heroHeadView_" + std::to_string(slot + 1));
    heroViews_[slot]->btnAddHero->onClick([this, slot] { chooseHero(slot); });
    heroViews_[slot]->heroItem->setDefaultHandler([this, slot](const Table&) { chooseHero(slot); });
  }
  rallyTimes_ = extendedChild<commonTabButtonNode>(*this, "CCS_commonTabButtonNode_rally");
  // A toggle: if somebody is chosen it clears the choice, otherwise it fills it up. showTotals()
  // picks the button's title by the same condition, so the two must be changed together.
  most_->onClick([this] {
    VornDPlaySound();
    if (chosenCount() > 0) {
      chooseNone();
    } else {
      chooseMost();
    }
  });
  march_->onClick([this] {
    VornDPlaySound();
    march();
  });
}

void worldDispatchArmyView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_COMPETITION_SIGN_UP_SUCCESS", [this](const Table&) {
    // march() doesn't close the view after a sign-up request. It stays open until the success
    // message arrives.
    if (target_.isACMode()) closePanel();
  });
}

// The order matters. limit() reads the target and the heroes, so both must be set before
// chooseMost(), which in turn needs the soldiers from loadTroops().
void worldDispatchArmyView::initData(const Args& data) {
  target_ = data[0].table();
  bool isRally = target_.dispatchType() == worldMapTipButtonType_jijie;
  rallyTimes_->node().setVisible(isRally);
  std::vector<TabButton> tabs;
  for (int minutes : kRallyMinutes)
    tabs.push_back({i18n("march_minutes", {{"min", minutes}}), {}, minutes});
  // The list gives up the height of the tabs and a gap of 6. A list of 500 with tabs of 60 becomes
  // 434 high.
  if (isRally) {
    rallyTimes_->initData(tabs);
    ScrollView& scroll = list_->scroll();  // the times stand below it
    scroll.setSize(scroll.width(), scroll.height() - rallyTimes_->node().height() - 6);
  }
  if (double seconds = data[1].num(); seconds > 0)
    node().after(seconds, [this] { closePanel(); });  // the rally has left

  targetName_->setText(i18n(target_.targetName()));
  VornDAutoScaleLabel(targetName_.get(), kTargetWidth);
  // The heroes that came with the target are placed first, either as tables with an id or as bare
  // ids, and those beyond the second are ignored. War heroes then fill the slots that are left, in
  // the order of getAllHeros().
  int slot = 0;
  for (const Value& hero : target_.selectHero().values())
    if (slot < 2) heroes_[slot++] = hero.isTable() ? hero["id"].integer() : hero.integer();
  for (const Hero& hero : module<heroCtrl>().getAllHeros())
    if (slot < 2 && heroRead::getHeroType(hero.id()) == gHeroType::HERO_WAR)
      heroes_[slot++] = hero.id();
  loadTroops();
  chooseMost();
  showHeroes();
}

// Replaces the whole choice with the given one. Kinds of soldiers that aren't in troops_ are
// skipped, and a number is cut to what the player owns: 500 asked with 320 owned gives 320.
void worldDispatchArmyView::setInitArmyList(const Table& list) {
  for (Troop& troop : troops_) troop.chosen = 0;
  for (const Value& entry : list.values())
    for (Troop& troop : troops_)
      if (troop.id == entry["armyId"].integer())
        troop.chosen = std::min(entry["num"].num(), troop.owned);
  showTroops();
}

void worldDispatchArmyView::updateMaxCount(double count) {
  target_.maxCount(count);
  // A choice that still fits is kept as the player made it. One that is now too big is thrown away
  // and filled anew from the strongest soldiers.
  if (chosenCount() > limit()) chooseMost();
  showTotals();
}

// ---- soldiers

void worldDispatchArmyView::loadTroops() {
  const armyCtrl& own = module<armyCtrl>();
  // For a scout the list stays empty after this, which makes showTroops() show its text in place
  // of rows.
  troops_.clear();
  if (target_.dispatchType() == worldMapTipButtonType_zhencha) return;  // scouts go alone
  for (const Value& id : own.getArmyIDList().values())
    if (double owned = own.getArmyCount(id, gArmyOpType::normal); owned > 0)
      troops_.push_back({id.integer(), owned, 0});
  // Strongest first, because chooseMost() hands out the places from the front. The stable sort
  // keeps kinds of equal power in the order of the id list.
  std::ranges::stable_sort(troops_, std::greater(), [](const Troop& t) { return powerOf(t.id); });
}

// Builds the rows anew from troops_. The list gets indices rather than soldiers, and each row
// looks its entry up by index, so troops_ mustn't be reordered or shortened without calling this
// again.
void worldDispatchArmyView::showTroops() {
  Table places;
  for (int i = 0; i < int(troops_.size()); ++i) places.push(i);
  nobody_->setVisible(troops_.empty());
  if (target_.dispatchType() == worldMapTipButtonType_zhencha)
    nobody_->setText(i18n("march_scout"));
  // The scroll position is taken before init() and put back after it, so that the most and none
  // buttons don't move the list under the player's finger.
  Point place = list_->scroll().offset();
  list_->init(
      places,
      [this](int, const Value& at, Node* reused) {
        // Rows that have scrolled away come back here with another index, so everything that
        // depends on the soldiers is set again below, including the callback.
        Handle<worldDispatchArmySingle> row = reused ? &reused->as<worldDispatchArmySingle>()
                                                     : createView<worldDispatchArmySingle>().get();
        Troop& troop = troops_[std::size_t(at.integer())];
        row->initData(
            Table{{"armyid", troop.id}, {"armycount", troop.owned}, {"curCount", troop.chosen}});
        row->setSliderChangeBack([this, at](worldDispatchArmySingle& row, const Table& chosen) {
          // setCurVal() below can trigger this callback again. The flag stops that inner call from
          // computing the choice a second time.
          if (isChanging_) return;
          Troop& changed = troops_[std::size_t(at.integer())];
          // What this kind may take is the room left plus what it holds already. With a limit of
          // 1000, 700 chosen in all and 200 of them here, the slider may go up to 500. If the
          // choice is over the limit, the result can be negative and is raised to 0 below.
          double free = limit() - chosenCount() + changed.chosen;
          changed.chosen = std::min(chosen["armycount"].num(), std::max(free, 0.0));
          isChanging_ = true;
          // The slider is moved back only if the number was cut, so a normal drag isn't disturbed.
          if (changed.chosen != row.getCurNum()) row.setCurVal(changed.chosen);
          isChanging_ = false;
          showTotals();
        });
        return row.node();
      },
      {kRowWidth, kRowHeight});
  list_->scroll().setOffset(place);
  showTotals();
}

// Fills the march from the front of the sorted list until the limit is used up. With a limit of
// 1000 and 600, 500 and 300 owned, it chooses 600, 400 and 0.
void worldDispatchArmyView::chooseMost() {
  double free = limit();
  for (Troop& troop : troops_) {
    troop.chosen = std::min(troop.owned, free);
    free -= troop.chosen;
  }
  showTroops();
}

void worldDispatchArmyView::chooseNone() {
  for (Troop& troop : troops_) troop.chosen = 0;
  showTroops();
}

// The smaller of the army size that the heroes allow and the target's own maximum. A target
// without a maximum leaves the first as it is.
double worldDispatchArmyView::limit() const {
  double size = buildLogic::getExpArmyCount(heroIds()).total;
  return std::min(size, target_.maxCount().value_or(size));
}

double worldDispatchArmyView::chosenCount() const {
  return std::accumulate(troops_.begin(), troops_.end(), 0.0,
                         [](double sum, const Troop& t) { return sum + t.chosen; });
}

// The chosen soldiers in the form that the requests and the travel time take. Kinds with nobody
// chosen are left out.
Table worldDispatchArmyView::army() const {
  Table army;
  for (const Troop& troop : troops_)
    if (troop.chosen > 0) army.push(Table{{"id", troop.id}, {"num", troop.chosen}});
  return army;
}

// Brings everything that depends on the choice up to date: count, load, button states and travel
// time. It changes no choice itself, so it may be called after each change without starting a
// loop.
void worldDispatchArmyView::showTotals() {
  double chosen = chosenCount(), load = 0;
  for (const Troop& troop : troops_)
    load += troop.chosen * armyDesRead::getFreeWeightAndSp(troop.id);
  bool isScout = target_.dispatchType() == worldMapTipButtonType_zhencha;
  count_->setText(isScout ? ""
                          : i18n("march_count", {{"count", thousandsText(chosen)},
                                                 {"max", thousandsText(limit())}}));
  // The load per soldier can have fractions, so the sum is rounded down: 1234.8 counts as 1234.
  load_->setText(isScout ? "" : i18n("march_load", {{"load", thousandsText(std::floor(load))}}));
  most_->setTitle(i18n(chosen > 0 ? "march_none" : "march_most"));
  most_->setVisible(!isScout);
  // A scout leaves without soldiers, whereas other marches need at least one.
  march_->setEnabled(isScout || chosen > 0);
  // The travel time is asked for with the current army, so it is computed again with each new
  // choice. A contest sign-up shows no time.
  double seconds = module<kingdomMapCtrl>().getArmyMoveTime(
      target_.instanceType(), target_.dispatchType(), army(), target_.toPoint());
  time_->setText(target_.isACMode() ? "" : VornDConvertSecondToString(seconds));
}

// ---- heroes

Table worldDispatchArmyView::heroIds() const {
  Table ids;
  // An id of 0 stands for an empty slot and isn't passed on.
  for (int id : heroes_)
    if (id) ids.push(id);
  return ids;
}

// A slot whose hero isn't found gets an empty table and the add button. The totals follow because
// the heroes set the maximum that is shown there.
void worldDispatchArmyView::showHeroes() {
  for (int slot : {0, 1}) {
    auto hero = module<heroCtrl>().getHero(heroes_[slot]);
    heroViews_[slot]->setHeroData(hero ? hero->table : Table());
    heroViews_[slot]->showAddHero(!hero);
  }
  showTotals();
}

void worldDispatchArmyView::chooseHero(int slot) {
  VornDPlaySound();
  Table offered;
  // The hero in the other slot isn't offered, so the player can't put one hero into both places.
  // With two slots, 1 - slot is the other one.
  for (const Hero& hero : module<heroCtrl>().getAllHeros())
    if (hero.id() != heroes_[1 - slot]) offered.push(hero);
  Handle<basePanel> chooser = VornDCreatePanel("heroSelectionView");
  chooser->call("setHandler", {Function(own([this, slot](const Args& answer) {
                  heroAnswered(slot, answer[0]["id"].integer(), answer[1] == "confirm");
                  return Value();
                }))});
  // An empty slot is passed as an empty Value, so the chooser starts without a selected hero.
  auto current = module<heroCtrl>().getHero(heroes_[slot]);
  chooser->initData({Table{{"heroDataList", offered},
                           {"selectedHeroData", current ? Value(*current) : Value()},
                           {"title", i18n("common_text_choose_hero")}}});
  chooser->show();
}

// Handles both answers of the chooser. A confirmed hero takes the slot, and another answer opens
// the details of that hero and leaves the slot alone.
void worldDispatchArmyView::heroAnswered(int slot, int heroId, bool isConfirmed) {
  if (isConfirmed) {
    heroes_[slot] = heroId;
    showHeroes();
    // The new hero may allow a smaller army than the old one. This has to come after the slot is
    // set, since limit() reads heroes_.
    if (chosenCount() > limit()) chooseMost();
    return;
  }
  // Beside the hero whose place it would be.
  bool isNew = heroes_[slot] && heroes_[slot] != heroId;
  Handle<basePanel> detail =
      VornDCreatePanel(isNew ? "heroAdditionCompareDetailView" : "heroAdditionDetailViewWithPet");
  // The two panels take different arguments: the comparison wants the present and the new id, the
  // plain detail a list that holds one id.
  detail->initData(isNew ? Args{heroes_[slot], heroId} : Args{Table::list({heroId})});
  detail->show();
}

// ---- on the way

void worldDispatchArmyView::march() {
  // In this mode the army and heroes go to the contest as a sign-up for a branch, and nothing is
  // dispatched on the map.
  if (target_.isACMode())
    return module<allianceCompetitionCtrl>().reqSignUp(target_.branchIndex(), heroIds(), army());
  if (VornDEnoughTroops()) send(army(), heroIds());
}

// Sends to a new target right away, with neither soldiers nor heroes. It replaces target_ because
// send() takes the march type, the destination and the extra data from there.
void worldDispatchArmyView::gotoDispatch(const Table& target, bool) {
  target_ = target;
  if (VornDEnoughTroops()) send({}, {});
}

void worldDispatchArmyView::send(const Table& army, const Table& heroes) {
  bool isRally = target_.dispatchType() == worldMapTipButtonType_jijie;
  Table other = target_.otherData();
  // The rally time goes out in seconds, so the tab for 15 minutes gives 900. Marches that aren't
  // rallies send 0.
  std::string_view error = module<kingdomMapCtrl>().dispatch(
      {.queueType = queueTypeOf(target_),
       .toPoint = target_.toPoint(),
       .army = army,
       .heroes = heroes,
       .rallyTime = isRally ? rallyTimes_->currentTag() * 60.0 : 0,
       .massId = other["massId"],
       .resourceList = other["resourceList"].table()});
  // After a refusal the view stays open with its choice, so the player can change it and try
  // again.
  if (error != gErrDef::Err_None) return coreHooks().showRefusal(error);
  VornDShowMsgTip(i18n("march_sent"));
  if (isOnStage()) closePanel();
}
