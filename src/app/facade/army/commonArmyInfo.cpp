/*
 * Keeps the player's choice of two heroes and a count for each kind of soldier, and draws it as
 * two heads above a list of sliders. `initData` stores the choice, loads the available soldiers
 * into `troops_` and applies the given counts. The heroes determine how many soldiers can march,
 * so code that changes heroes does so before it calls `refresh` or `takeMost`, which fit the
 * counts to that limit. Redrawing the soldiers or the heroes ends with `changed_`, which lets the
 * surrounding screen update its totals.
 */
#include "app/facade/army/commonArmyInfo.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/common/services/sound.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/player/heroDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/army/worldDispatchArmySingle.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/base/playerBonus.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/heroes/expeditionTypeltCtrl.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "engine/layout/layout.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(commonArmyInfo);
VIEW_SAMPLE(commonArmyInfo, [] {
  return Args{Table{{"expType", gMapExpeditionType::arena},
                    {"heros", Table::list({1404, 1402})},
                    {"army", Table::list({Table{{"id", 405}, {"num", 900}}})}}};
});

namespace {

constexpr double kRowWidth = 600, kRowHeight = 104;
constexpr double kHeadsHeight = 104;  // from the centre of the heroes' heads to the soldiers' list

double powerOf(int armyId) { return armyltCtrl::getArmyAttrAndSp(armyId, "power"); }

}  // namespace

Ref<Node> commonArmyInfo::makeNode(const ViewTarget& target) {
  return target.node ? target.node : loadLayout("commonArmyInfo");
}

void commonArmyInfo::ctor(const Args& params) {
  list_ = createView<dynamicScroll>(scroll_.get());
  // Slots count from 0 here, but from 1 in the layout's names and in the tables of heroes: slot 0
  // is `CCS_heroHeadView_1`.
  for (int slot : {0, 1}) {
    heroViews_[slot] =
        extendedChild<heroHeadView>(*this, "CCS_heroHeadView_" + std::to_string(slot + 1));
    heroViews_[slot]->btnAddHero->onClick([this, slot] { chooseHero(slot); });
    heroViews_[slot]->heroItem->setDefaultHandler([this, slot](const Table&) { chooseHero(slot); });
  }
  // Without a table, the widget stays empty until its owner calls `initData`.
  if (params[0].isTable()) initData(params[0].table());
}

// When the player gains or loses soldiers, keeps the chosen counts as far as enough soldiers are
// left.
void commonArmyInfo::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ARMY_TOOL_UPDATE", [this](const Table&) {
    // The counts have to be copied first, because `loadTroops` rebuilds `troops_` with nothing
    // chosen. `setArmy` then puts them back, cut to what is still owned.
    Table chosen;
    for (const Troop& troop : troops_) chosen.push(Table{{"id", troop.id}, {"num", troop.chosen}});
    loadTroops();
    setArmy(chosen);
  });
  followBonuses(*this, [this] { refresh(); });
  // The castle may have been upgraded, which lets more soldiers march.
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK",
                  [this](const Table&) { refresh(); });
}

// The list keeps its lower edge and ends `kHeadsHeight` below the heads: with y = 700 and the foot
// at 50, it becomes 700 - 104 - 50 = 546 high.
void commonArmyInfo::setAdjustPosition(double x, double y) {
  heads_->setPosition(VornDFIsRA() ? -x : x, y);
  const double foot = scroll_->y();
  scroll_->setSize(scroll_->width(), y - kHeadsHeight - foot);
  nobody_->setY(foot + scroll_->height() / 2);
}

// Raises the lower edge and leaves the top where it is. Calls add up: 40 and then 40 again keep 80
// free.
void commonArmyInfo::setFoot(double height) {
  scroll_->setY(scroll_->y() + height);
  scroll_->setSize(scroll_->width(), scroll_->height() - height);
}

void commonArmyInfo::setBaseColor(Color color) {
  // The hint changes at once, but rows and heads take the colour when they are next drawn.
  baseColor_ = color;
  nobody_->setTextColor(color);
}

void commonArmyInfo::setNameColor(std::optional<Color> hero, std::optional<Color> soldier) {
  heroColor_ = hero;
  soldierColor_ = soldier;
}

void commonArmyInfo::initData(const ArmyChoice& choice) {
  choice_ = choice;
  // The heroes must be in place before `setArmy`, whose `refresh` works out the limit from them.
  for (int slot : {0, 1}) heroes_[slot] = choice.heros()[slot + 1].integer();
  loadTroops();
  setArmy(choice.army());
  showHeroes();
  heads_->setVisible(!choice.isAlone());
}

// ---- soldiers

void commonArmyInfo::loadTroops() {
  const armyCtrl& own = module<armyCtrl>();
  troops_.clear();
  // A scout takes no soldiers, so the list stays empty and `showTroops` shows the hint for scouts.
  if (choice_.isAlone()) return;
  for (const Value& id : own.getArmyIDList().values())
    if (const double owned =
            isNoMarch() ? arenaRead::soldiers(id) : own.getArmyCount(id, gArmyOpType::normal);
        owned > 0)
      troops_.push_back({id.integer(), owned, 0});
  // `takeMost` relies on this order to pick the strongest first. Kinds of equal power keep the
  // order of the id list.
  std::ranges::stable_sort(troops_, std::greater(), [](const Troop& t) { return powerOf(t.id); });
}

// Kinds missing from `army` end at 0, and kinds the player doesn't have are ignored. Asking for
// 900 of which 500 are owned gives 500; `refresh` then applies the limit for the whole army.
void commonArmyInfo::setArmy(const Table& army) {
  for (Troop& troop : troops_) troop.chosen = 0;
  for (const Value& entry : army.values())
    for (Troop& troop : troops_)
      if (troop.id == entry["id"].integer())
        troop.chosen = std::min(entry["num"].num(), troop.owned);
  refresh();
}

void commonArmyInfo::showTroops() {
  Table places;
  // The list holds indexes into `troops_`, which `cell` uses to find its soldiers, so `troops_`
  // must not be reordered without calling `showTroops`.
  for (int i = 0; i < int(troops_.size()); ++i) places.push(i);
  nobody_->setVisible(troops_.empty());
  nobody_->setText(i18n(choice_.isAlone() ? "march_scout" : "common_text_1415"));
  // Reuses the rows, as the player may be typing a count or dragging a slider.
  const Point place = scroll_->offset();
  // The list is initialised once; later calls only hand it new places.
  if (std::exchange(hasRows_, true))
    list_->setList(places);
  else
    list_->init(places,
                [this](int, const Value& at, Node* reused) { return cell(at.integer(), reused); },
                {kRowWidth, kRowHeight});
  scroll_->setOffset(place);
  changed_();
}

Ref<Node> commonArmyInfo::cell(int at, Node* reused) {
  Handle<worldDispatchArmySingle> row =
      reused ? &reused->as<worldDispatchArmySingle>() : createView<worldDispatchArmySingle>().get();
  const Troop& troop = troops_[std::size_t(at)];
  row->initData(
      Table{{"armyid", troop.id}, {"armycount", troop.owned}, {"curCount", troop.chosen}});
  if (baseColor_) row->showOnPaper(soldierColor_.value_or(*baseColor_), *baseColor_);
  row->setSliderChangeBack([this, at](worldDispatchArmySingle& row, const Table& chosen) {
    // Ignores a callback caused by `setCurVal` below, which would otherwise enter this code again.
    if (isChanging_) return;
    // Looked up by index at each change, as a reference kept from `cell` would dangle after
    // `loadTroops` rebuilds the vector.
    Troop& changed = troops_[std::size_t(at)];
    const Count count = getCurCountAndMaxCount();
    // This kind's own soldiers count as free, since the new number replaces them. With a limit of
    // 1000 and 900 chosen, 300 of them here, the slider may go up to 1000 - 900 + 300 = 400.
    const double free = count.max - count.count + changed.chosen;
    changed.chosen = std::min(chosen["armycount"].num(), std::max(free, 0.0));
    isChanging_ = true;
    if (changed.chosen != row.getCurNum()) row.setCurVal(changed.chosen);
    isChanging_ = false;
    changed_();
  });
  return row.node();
}

// Replaces all counts. With room for 1000 and 700, 500 and 300 owned, it takes 700, 300 and 0. The
// caller has to redraw.
void commonArmyInfo::takeMost() {
  double free = getCurCountAndMaxCount().max;
  for (Troop& troop : troops_) {
    troop.chosen = std::min(troop.owned, free);
    free -= troop.chosen;
  }
}

void commonArmyInfo::autoSelectArmy() {
  // Fills the slots before `takeMost`, because more soldiers may be able to march with the new
  // heroes. Heroes already chosen stay.
  for (int slot : {0, 1})
    if (!heroes_[slot] && !choice_.isAlone()) fillPlace(slot);
  takeMost();
  showTroops();
  showHeroes();
}

void commonArmyInfo::clearArmyInfo() { setArmy({}); }

// An empty `count` lifts the limit, but soldiers already taken off by a lower one don't come back.
void commonArmyInfo::setMaxCount(std::optional<double> count) {
  maxCount_ = count;
  refresh();
}

// Updates the soldiers' rows. If fewer soldiers can march than are chosen, first reduces all kinds
// in proportion.
void commonArmyInfo::refresh() {
  const Count count = getCurCountAndMaxCount();
  if (count.count > count.max) {
    double free = count.max;
    for (Troop& troop : troops_) {
      // Rounding up alone could exceed the limit, so each kind also gets no more than what is
      // left. With 50 of each of three kinds and a limit of 100, the counts become 34, 34 and 32.
      troop.chosen = std::min(std::ceil(troop.chosen * count.max / count.count), free);
      free -= troop.chosen;
    }
  }
  showTroops();
}

// ---- totals

commonArmyInfo::Count commonArmyInfo::getCurCountAndMaxCount() const {
  // `maxCount_` can only lower the limit: with a size of 5000, 3000 gives 3000 and 8000 still
  // gives 5000.
  const double size = buildLogic::getExpArmyCount(heroIds()).total;
  return {std::accumulate(troops_.begin(), troops_.end(), 0.0,
                          [](double sum, const Troop& t) { return sum + t.chosen; }),
          std::min(size, maxCount_.value_or(size))};
}

double commonArmyInfo::getCurPower() const {
  double power = 0;
  for (const Troop& troop : troops_)
    power += troop.chosen * armyltCtrl::armyAttr(troop.id, "power").num();
  for (int id : heroes_)
    if (auto hero = module<heroCtrl>().getHero(id)) power += hero->getCombat();
  return wholeBelow(power);
}

double commonArmyInfo::getCurWeight() const {
  double load = 0;
  for (const Troop& troop : troops_)
    load += troop.chosen * armyDesRead::getFreeWeightAndSp(troop.id);
  // The bonus is a fraction that depends on the heroes: a load of 1000 with a bonus of 0.2 makes
  // 1200.
  return wholeBelow(load * (1 + module<kingdomMapCtrl>().getArmyWeightPlus(heroIds())));
}

Table commonArmyInfo::getArmyData() const {
  Table army;
  // The keys differ from those `setArmy` reads, `id` and `num`, so this list can't be passed back
  // to it as it is.
  for (const Troop& troop : troops_)
    if (troop.chosen > 0) army.push(Table{{"armyid", troop.id}, {"curCount", troop.chosen}});
  return {{"heros", Table::list({heroes_[0], heroes_[1]})}, {"armyInfo", army}};
}

Table commonArmyInfo::heroIds() const {
  Table ids;
  for (int id : heroes_)
    if (id) ids.push(id);
  return ids;
}

// ---- heroes

bool commonArmyInfo::isFree(int heroId, int slot) const {
  // `1 - slot` is the other slot. The hero who already stands in this slot counts as free, so the
  // chooser offers him too.
  return heroId != heroes_[1 - slot] && !choice_.limitHeros().byId(heroId).isTrue();
}

void commonArmyInfo::setHeroes(const Table& heroes) {
  // Both slots are emptied first, so that two heroes can swap places; otherwise each would be
  // refused as still standing in the other slot. If the same id is given twice, only the first
  // slot gets it.
  for (int slot : {0, 1}) heroes_[slot] = 0;
  for (int slot : {0, 1})
    if (const int id = heroes[slot + 1].integer(); isFree(id, slot)) heroes_[slot] = id;
  showHeroes();
}

void commonArmyInfo::setLimitHeroes(const Table& heroes) {
  choice_.limitHeros(heroes);
  // Leaves empty slots empty. A barred hero is replaced by the best one available, or by nobody if
  // none qualifies.
  for (int slot : {0, 1})
    if (heroes_[slot] && !isFree(heroes_[slot], slot)) fillPlace(slot);
  refresh();
  showHeroes();
}

bool commonArmyInfo::isNoMarch() const {
  return choice_.isNoMarch() || choice_.expType() == gMapExpeditionType::arena;
}

// Puts the best available hero into the slot. City heroes stay to guard the city while others
// march, so they only qualify for fights without a march, such as the arena.
void commonArmyInfo::fillPlace(int slot) {
  heroes_[slot] = 0;
  const Table best =
      expeditionTypeltCtrl::sortHeros(choice_.expType(), module<heroCtrl>().getAllHeros());
  // The heroes come sorted, so the first who qualifies is taken and the rest are passed over. If
  // nobody does, the slot stays 0.
  for (const Value& id : best.values())
    if (!heroes_[slot] && isFree(id.integer(), slot) &&
        (isNoMarch() || heroRead::getHeroType(id) == gHeroType::HERO_WAR))
      heroes_[slot] = id.integer();
}

void commonArmyInfo::showHeroes() {
  for (int slot : {0, 1}) {
    const auto hero = module<heroCtrl>().getHero(heroes_[slot]);
    heroViews_[slot]->setHeroData(hero ? hero->table : Table());
    heroViews_[slot]->showAddHero(!hero);
    // The heroes' own colour goes before the base colour. With neither, the head keeps its colour.
    if (const auto color = heroColor_ ? heroColor_ : baseColor_)
      heroViews_[slot]->heroItem->setNameDefaultColor(*color);
  }
  changed_();
}

void commonArmyInfo::chooseHero(int slot) {
  VornDPlaySound();
  Table offered;
  // City heroes are offered as well, even for a march; only `fillPlace` leaves them out.
  for (const Hero& hero : module<heroCtrl>().getAllHeros())
    if (isFree(hero.id(), slot)) offered.push(hero);
  if (offered.isEmpty()) return void(VornDShowMsgTip(i18n("march_no_hero")));
  Handle<basePanel> chooser = VornDCreatePanel("heroSelectionView");
  chooser->call("setHandler", {Function(own([this, slot](const Args& answer) {
                  heroAnswered(slot, answer[0]["id"].integer(), answer[1] == "confirm");
                  return Value();
                }))});
  const auto current = module<heroCtrl>().getHero(heroes_[slot]);
  chooser->initData({Table{{"heroDataList", offered},
                           {"selectedHeroData", current ? Value(*current) : Value()},
                           {"title", i18n("common_text_choose_hero")}}});
  chooser->show();
}

void commonArmyInfo::heroAnswered(int slot, int heroId, bool isConfirmed) {
  if (isConfirmed) {
    // The hero may have set out, or taken the other slot, since the list was opened.
    if (!choice_.limitHeros().byId(heroId).isTrue()) heroes_[slot] = heroId;
    // If 1402 is confirmed for slot 0 while also in slot 1, slot 1 is cleared and gets the best
    // other hero.
    if (heroes_[0] == heroes_[1]) fillPlace(1 - slot);
    // A different hero can change the limit, so the soldiers are fitted again before the heads are
    // drawn.
    refresh();
    return showHeroes();
  }
  // Show the hero beside the one who would have to leave the slot.
  const bool isNew = heroes_[slot] && heroes_[slot] != heroId;
  Handle<basePanel> detail =
      VornDCreatePanel(isNew ? "heroAdditionCompareDetailView" : "heroAdditionDetailViewWithPet");
  detail->initData(isNew ? Args{heroes_[slot], heroId} : Args{Table::list({heroId})});
  detail->show();
}
