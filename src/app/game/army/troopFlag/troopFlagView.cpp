/*
 * Fills one scrolling list with either the troops at home or the marches that are out, and keeps
 * it current. switchTab flips curShowInside_, and refreshData then rebuilds the list through
 * initData or initOutData. Both stack ready-made parts such as headlines, hero panels and troop
 * grids. A timer compares a snapshot of the relevant numbers with the one in counts_ each second
 * and refreshes when they differ, while messages trigger direct refreshes. Choosing a formation
 * goes through onOptionSelected, which opens the editor or tells why it is locked.
 */
#include "app/game/army/troopFlag/troopFlagView.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/tips.h"
#include "app/common/language/directionMarks.h"
#include "app/common/language/i18n.h"
#include "app/common/language/markupText.h"
#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/scrollFit.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/numberSigns.h"
#include "app/common/strings/numberText.h"
#include "app/facade/account/guardedOperations.h"
#include "app/facade/army/heroRecords.h"
#include "app/facade/city/cityBuildings.h"
#include "app/game/army/troopFlag/troopFlagHead.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyLogic.h"
#include "app/state/city/buildLogic.h"
#include "app/state/heroes/heroAppointCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"

VIEW_CLASS(troopFlagView);
VIEW_SAMPLE(troopFlagView, [] { return Args{}; });
// The view opens on the home tab, so one more switchTab leads to the marches. The switch is
// scheduled because this function still has to return the arguments for the view.
VIEW_PHASE(troopFlagView, marching, [] {
  Scheduler::main().after(0, [] {
    if (basePanel* screen = VornDCurrentTopPanelFromManager())
      screen->node().as<troopFlagView>().switchTab();
  });
  return Args{};
});

namespace {

constexpr double kWidth = 640, kEmptyHeight = 60, kEmptyDown = 30;

// Where the march stays or is heading: the player's city on the way home.
Table goalOf(const MarchQueue& march) { return march.isReturning() ? march.from() : march.to(); }

// "12.3/h", "2,500/h"
std::string foodText(double food) {
  // The text is used just for values below 1000, such as "999.9", so 16 characters are enough.
  // snprintf cuts off longer ones, which the next line doesn't use.
  char text[16];
  std::snprintf(text, sizeof text, "%.1f", food);
  // Zero and values from 1000 up are shown without decimals, and the large ones are rounded up:
  // 2499.2 becomes 2,500, while 12.34 becomes 12.3.
  return perHourText(food == 0 || food >= 1000 ? thousandsText(std::ceil(food)) : withPoint(text));
}

}  // namespace

const troopFlagView::Look& troopFlagView::look() const {
  // The object is static because callers get a reference to it; an override must also return
  // something that outlives the call. The colour for hero names can stay empty here, since
  // heroPanel ignores it while the gap is 0.
  static const Look look{{190, 170, 140},
                         "#E6E6E6",
                         {175, 175, 175},
                         20,
                         Table{{"width", kWidth}, {"heroItemPosx", 220}},
                         {},
                         0};
  return look;
}

void troopFlagView::ctor(const Args&) {
  isHideCurrentSceneView = true;
  showTitle(*this, i18n("buildDes_name_109"));
  formations_ =
      extendedChild<troopFlagDropDownBox>(*this, "Top_CCS_troopFlagDropDownBox_formation");
  formations_->initPanelTouch(&node().at("Top_Size_Panel_Touch"));
  formations_->initData(Args{});
  formations_->setOptionSelectedHandler(
      [this](int tag, bool isUnlockBtn) { onOptionSelected(tag, isUnlockBtn); });
  for (Button* tab : {&*in_, &*out_}) bindClick(*tab, [this] { switchTab(); });
  // ctor is an ordinary virtual method and not a C++ constructor, so the overrides of afterCtor
  // and showTabs are reached from here.
  afterCtor();
  // curShowInside_ starts as false, so this first flip opens the home tab and fills the list.
  switchTab();
  // The snapshot is taken before the timer starts. With an empty counts_ the first tick would see
  // a difference and rebuild the list for nothing.
  counts_ = counts();
  node().every(1, [this](double) { followCounts(); });
}

// Flattens what the view depends on into one vector, so that a plain comparison finds a change.
// There are 8 fixed values and two coordinates for each march, so two marches give 12 numbers. A
// march that starts or ends changes the length, and one that turns back changes its goal.
troopFlagView::Counts troopFlagView::counts() {
  const armyCtrl& army = module<armyCtrl>();
  Counts counts{army.getTotalArmyCount(),
                army.getTotalArmyCostFood(),
                army.getTotalWoundedArmyCount(),
                army.getTrapTotalCount(),
                double(module<kingdomMapCtrl>().isHasQueue()),
                armyLogic::getHostpitalMaxCapacity().total.num(),
                armyLogic::getTotalTrapCapacity().total,
                double(buildLogic::getExpQueueCount().total)};
  for (const MarchQueue& march : module<kingdomMapCtrl>().getMapEventList())
    for (const char* axis : {"x", "y"}) counts.push_back(goalOf(march)[axis].num());
  return counts;
}

// Refreshes the list when something in `counts` has changed, because training has ended or an army
// moved on.
void troopFlagView::followCounts() {
  const Counts now = counts();
  // exchange stores the new numbers and returns the old ones, so a change leads to one refresh and
  // not to one each second.
  if (std::exchange(counts_, now) != now) refreshInPlace();
}

void troopFlagView::refreshInPlace() {
  // The list is rebuilt below, so the scroll position is saved first and set again as the last
  // step. Otherwise the player could lose their place while reading.
  const Point place = scroll_->offset();
  refreshData();
  // initOutData leaves the summary lines alone, so they need this call when the marches are shown.
  initTopInfo();
  scroll_->setOffset(place);
}

void troopFlagView::afterCtor() {
  for (const auto& [tab, title] :
       {std::pair{&*in_, "common_text_4440"}, {&*out_, "common_text_4441"}}) {
    tab->setTitle(i18n(title));
    tab->setPressZoom(false);
    VornDAutoSizeButtonTextScale(tab, 0.9, 0.8);
  }
}

// Changes to the army rebuild the open list. A new formation limit or name concerns just the
// formation box, so the list stays as it is.
void troopFlagView::onMessageListener() {
  VornDAddMessages(
      this, {"MESSAGE_ARMY_DISMISSAL", "MESSAGE_ARMY_TRAIN_IMM_BACK", "MESSAGE_ARMY_TOOL_UPDATE"},
      [this](const Table&) { refreshData(); });
  VornDAddMessages(this,
                   {"MESSAGE_ARMY_COMPILE_LIMIT_UPDATE", "MESSAGE_WALLS_TROOPNAME_CHANGENAME"},
                   [this](const Table&) { formations_->initData(Args{}); });
}

// Both tab buttons call this, and it flips without asking which one was pressed. That works
// because the open tab's button is disabled: if it stayed enabled, pressing it would lead away
// from its own list.
void troopFlagView::switchTab() {
  curShowInside_ = !curShowInside_;
  in_->setEnabled(!curShowInside_);
  out_->setEnabled(curShowInside_);
  showTabs();
  refreshData();
}

void troopFlagView::showTabs() {
  constexpr Color kTitle{255, 255, 255};
  for (Button* tab : {&*in_, &*out_}) tab->setTitleColor(kTitle);
}

void troopFlagView::refreshData() { curShowInside_ ? initData(Args{}) : initOutData(); }

// ---- parts of the list

Ref<Node> troopFlagView::headline(const std::string& text) const {
  auto head = createView<troopFlagHead>();
  head->initData(text);
  return head.node();
}

// With a gap of 0 the node is still added but takes no height, so the list is put together in the
// same way for each look.
Ref<Node> troopFlagView::gap() const {
  auto gap = make<Node>();
  gap->setSize(kWidth, look().gap);
  return gap;
}

Ref<Node> troopFlagView::heroPanel(const Table& heroes) const {
  // The layout is copied so that the heroes aren't written into the static Look that later calls
  // share.
  TroopsData data = look().heroes.table.copy();
  data.heros(heroes);
  auto panel = createView<commonTroopsPanel>();
  panel->initData(data);
  // A gap above 0 also marks a look that brings its own colour for hero names. Without one, the
  // names keep the colour that the panel gave them.
  if (look().gap > 0)
    for (const Handle<rewardHeroItem>& hero : panel->getHeroItems())
      hero->setNameDefaultColor(look().heroName);
  return panel.node();
}

Ref<Node> troopFlagView::emptyTip(const char* key, double height) const {
  auto box = make<Node>();
  box->setSize(kWidth, height);
  auto tip = make<Text>(i18n(key), look().emptyFontSize);
  tip->setTextColor(look().empty);
  tip->setAlign(Align::Center);
  tip->setAnchor(0.5, 0.5);
  // The text sits in the middle, but at least 30 below the top edge. A height of 60 gives y = 30
  // and a height of 800 gives 400, while a height of 40 would give 10 instead of 20.
  tip->setPosition(kWidth / 2, height - std::max(kEmptyDown, height / 2));
  box->addChild(tip);
  return box;
}

// The grid gets the scroll view before its data; both callers fill it afterwards.
Handle<troopFlagSingle> troopFlagView::grid() {
  auto grid = createView<troopFlagSingle>();
  grid->setScroll(&*scroll_);
  return grid;
}

// ---- at home

void troopFlagView::initData(const Args&) {
  const armyCtrl& army = module<armyCtrl>();
  Table heroes;
  for (int slot : {1, 2}) {
    const std::optional<int> id = module<heroAppointCtrl>().getGarrionHero(slot);
    // A slot without a hero, or with an id that the manager doesn't know, is left out, so the
    // panel gets between zero and two heroes. The id is read below only if a hero was found, which
    // implies that it is set.
    const std::optional<Hero> hero =
        id ? module<heroCtrl>().getHeroMgr().getHero(*id) : std::nullopt;
    if (hero)
      heroes.push(Table{{"id", *id}, {"lv", hero->getHeroLevel()}, {"star", hero->getHeroStar()}});
  }
  const bool hasTraps = !army.getTrapList().isEmpty();
  // Both grids are created in any case, but an empty kind is replaced by a tip in the list and its
  // grid is not added.
  Handle<troopFlagSingle> soldiers = grid(), traps = grid();
  // The soldiers' grid is filled first because the headline below takes its number from it.
  soldiers->initData(true);
  const bool hasSoldiers = !army.getArmyIDList().isEmpty();
  if (hasTraps) traps->initData(false);
  stackInScrollView(
      *scroll_,
      {headline(i18n(heroes.isEmpty() ? "common_text_4480" : "common_text_4479")),
       heroPanel(heroes), gap(),
       headline(i18n("common_text_1166", {{"have", thousandsText(soldiers->getArmyInCity())}})),
       gap(), hasSoldiers ? soldiers.node() : emptyTip("common_text_1415", kEmptyHeight),
       headline(i18n("common_text_1508") + " " + thousandsText(army.getTrapTotalCount()) + "/" +
                thousandsText(armyLogic::getTotalTrapCapacity().total)),
       gap(), hasTraps ? traps.node() : emptyTip("common_text_1416", kEmptyHeight)});
  initTopInfo();
}

void troopFlagView::initTopInfo() {
  const armyCtrl& army = module<armyCtrl>();
  const auto ofTotal = [](const Value& member, const Value& total) {
    return i18n("common_text_155", {{"member", member}, {"total", total}});
  };
  showSummary("text1", "common_text_1507", thousandsText(army.getTotalArmyCount()));
  showSummary("text2", "common_text_586", foodText(army.getTotalArmyCostFood()));
  showSummary("text3", "common_text_587",
              ofTotal(thousandsText(army.getTotalWoundedArmyCount()),
                      thousandsText(armyLogic::getHostpitalMaxCapacity().total)));
  showSummary("text4", "common_text_585",
              ofTotal(module<kingdomMapCtrl>().isHasQueue(), buildLogic::getExpQueueCount().total));
}

// The label has the text's own colour, while the value is wrapped in markup with a second colour.
// That allows two colours in one text node.
void troopFlagView::showSummary(const char* line, const char* label, const std::string& value) {
  Text& text = node().at<Text>(line);
  text.setTextColor(look().label);
  text.setText(i18n(label) + VornDWrapHtmlTagByStyle(value, inColor(look().value)));
}

// ---- soldiers who are away from the city

void troopFlagView::initOutData() {
  Parts parts;
  int number = 0;
  for (const MarchQueue& march : module<kingdomMapCtrl>().getMapEventList()) {
    const Value from = march.table["from"];
    // An entry without an army is skipped before the number goes up, so the numbering has no
    // holes: if the second of three has none, the headlines say 1 and 2.
    if (!from.isTable() || !from["army"].isTable()) continue;
    ++number;
    Handle<troopFlagSingle> soldiers = grid();
    // Must come before the headline, which reads the number of soldiers from this grid.
    soldiers->initOutData(march.table);
    const Table goal = goalOf(march);
    const std::string title =
        _q(i18n("common_text_4478", {{"num", number}, {"x", goal["x"]}, {"y", goal["y"]}}));
    const Parts rows{headline(title + thousandsText(soldiers->getArmyOutCount())),
                     heroPanel(VornDGetHeroList(from["heros"].table())), soldiers.node()};
    // The three rows go in front as a block and keep their own order. After two marches the list
    // reads headline, heroes and soldiers of march 2, then those of march 1.
    parts.insert(parts.begin(), rows.begin(), rows.end());  // the latest march first
  }
  // The tip gets the full height of the scroll view, so it appears in the middle of the empty area
  // and not at its top.
  if (parts.empty()) parts.push_back(emptyTip("common_text_1415", scroll_->height()));
  stackInScrollView(*scroll_, parts);
}

// ---- formations

void troopFlagView::onOptionSelected(int tag, bool isUnlockBtn) {
  // The building lock is checked first, so its tip wins even if the unlock button was pressed. The
  // VIP tip follows, and just an open formation reaches the editor, with its tag as the formation
  // number.
  if (const FormationLock lock = gFormationIsLocked())
    return showFormationLock(gGetBuildName(lock.bid), lock.lv);
  if (isUnlockBtn) return void(VornDShowVipLvNotEnough(i18n("common_text_1147")));
  openPanel("troopFlagTeams", {tag});
}

void troopFlagView::showFormationLock(const std::string& building, int lv) {
  VornDShowMsgTip(i18n("hero_assign_des_08", {{"build", building}, {"lv", lv}}));
}
