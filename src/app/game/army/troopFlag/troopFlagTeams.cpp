/*
 * Edits and saves one formation: its soldiers, heroes and switch for automatic heroes. req4result
 * requests the data, and the message that answers leads to formationCame, which fills heroes,
 * limit and rows in that order. tableArmy_ is the working copy of the soldiers: both kinds of
 * slider and a falling limit write to it, and countChosen derives the totals from it. nowCount_,
 * the number the chosen heroes can lead, must be up to date before counts are fitted to it.
 * Changes stay in this panel until btnGoClick sends them.
 */
#include "app/game/army/troopFlag/troopFlagTeams.h"

#include <algorithm>
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/directionMarks.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/wholeAmounts.h"
#include "app/common/services/sound.h"
#include "app/common/strings/htmlEscape.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/army/armyAttributes.h"
#include "app/facade/progress/unlocks.h"
#include "app/state/base/keepAsking.h"
#include "app/state/base/playerBonus.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/buildLogic.h"
#include "app/state/heroes/expeditionTypeltCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"

VIEW_CLASS(troopFlagTeams);
VIEW_OPERATION(troopFlagTeams, req4result);
VIEW_SAMPLE(troopFlagTeams, [] { return Args{1}; });

namespace {

constexpr double kWidth = 640;

double limitWith(const Table& heroes) { return buildLogic::getExpArmyCount(heroes).total; }

// A missing value becomes an empty list, not a list with an empty entry.
Table listOfOne(const Value& value) { return value.isNothing() ? Table() : Table::list({value}); }

}  // namespace

troopFlagTeams::Look troopFlagTeams::look() const {
  return {140, 0, {0, 190, 30}, {255, 255, 255}, {190, 28}};
}

void troopFlagTeams::ctor(const Args&) {
  isHidePrePanel = true;
  title_ = extendedChild<commonFramTitle>(*this, "Top_CCS_commonFramTitle_title");
  showEmpty(false);
  count_->setDirectionMark(TextDirectionMark::None);
  count_->setText("0/");
  limit_->setText("0");
  setChildText(node(), "textWeight", "0");

  for (int slot = 1; slot <= kSlots; ++slot) {
    Handle<rewardHeroItem>& item = heroItems_[slot - 1];
    item = extendedChild<rewardHeroItem>(*this, "CCS_rewardHeroItem_" + std::to_string(slot));
    item->setIsShowRemoveButtonMode(true);
    item->setNameBestSize(look().heroName);
    // Shows the empty slot until the formation arrives and refreshHeroView fills it.
    item->initData({{"order", slot}});
    item->setHandler([this, slot](const Table&, rewardHeroItem&) { onClickedHero(slot); });
    item->setRemoveHandler([this, slot](const Table&, rewardHeroItem&) { onRemoveHero(slot); });
  }
  bindClick(*go_, [this] { btnGoClick(); });
  bindClick(node().at("Button_select"), [this] {
    // The node's visibility is itself the state of the switch: btnGoClick saves what isVisible
    // returns, and formationCame sets it from the stored formation.
    autoHero_->setVisible(!autoHero_->isVisible());
    hasAutoHeroChange_ = true;
    checkBtnState();
  });
  bindClick(node().at("Center_btnConvene"), [] { openPanel("armyBuildingsView"); });
  bindClick(node().at("imgCount"), [] { VornDShowMsgTip(i18n("common_text_4344")); });
  bindClick(node().at("imgWeight"), [] { VornDShowMsgTip(i18n("lordskill_name_11001")); });
  bindClick(node().at("Button_hero_detail"), [this] {
    Handle<basePanel> detail = VornDCreatePanel("dispatchArmyDetailInfo");
    detail->call("initWithData", {curCount_, troopPower(), curWeight_, chosenHeroes()});
    detail->show();
  });
  title_->setTitleBgClickCallBack([this] {
    VornDPlaySound();
    openPanel("troopFlagTeamsRename", {troopID_});
  });
  autoHero_->setVisible(false);
  // Stays off until a formation has come and there is something to save.
  go_->setEnabled(false);
  afterInitUi();
}

void troopFlagTeams::afterInitUi() {
  node().at<Button>("Button_hero_detail").setTitle(i18n("common_text_059"));
  initPercentSlider();
}

void troopFlagTeams::initPercentSlider() {
  percent_ = extendedChild<commonSlider>(*this, "CCS_commonSlider_slider");
  setChildText(node(), "textPercent", "%");
  percent_->initData({.maxValue = 100});
  percent_->setSliderCallBack([this](double percent) { armyChange(percent); });
}

void troopFlagTeams::showEmpty(bool isEmpty) {
  for (const char* part : {"Center_textNotice", "Center_btnConvene"})
    node().at(part).setVisible(isEmpty);
}

void troopFlagTeams::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ARMY_TEAMORGANIZE_BACKDATA", [this](const Table& formation) {
    // An answer for another formation is ignored. clientData carries the number that troopID_ is
    // compared with.
    if (formation["clientData"].integer() == troopID_) formationCame(formation);
  });
  VornDAddMessage(this, "MESSAGE_WALLS_TROOPNAME_CHANGENAME",
                  [this](const Table& message) { renameFunc(message["redata"].table()); });
  // Bonuses and finished buildings can change how many soldiers may be led, so the limit is worked
  // out anew and the chosen soldiers are then cut to it.
  const auto followLimit = [this] {
    refreshLimitData();
    refreshLimitDataChange();
  };
  followBonuses(*this, followLimit);
  VornDAddMessage(this, "MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END",
                  [followLimit](const Table&) { followLimit(); });
  VornDAddMessage(this, "MESSAGE_ARMY_TOOL_UPDATE", [this](const Table&) { followSoldiers(); });
}

// ---- loading

void troopFlagTeams::req4result(int troopID) {
  // Set before the request, because the listener compares the answer with it.
  troopID_ = troopID;
  // formationCame closes this again.
  VornDCreatrNewLoading(this);
  keepAsking(*this, [troopID] { return module<armyCtrl>().getArmyCompile(troopID); });
  const std::optional<std::string> name = module<armyCtrl>().getArmyCompileName(troopID);
  // A formation without a name of its own gets a general word followed by its number.
  setFormationTitle(name.value_or(i18n("chuzheng_text_01") + std::to_string(troopID)));
}

void troopFlagTeams::setFormationTitle(const std::string& name) {
  constexpr double kGap = 26;
  title_->setTitle(name);
  // Read after setTitle, since the pencil's place depends on the width of the new title. A title
  // 200 wide at scale 1 puts the pencil at 320 + 100 + 26 = 446 before mirroring.
  const Text* shown = title_->returnTitle();
  Node& pencil = node().at("spriteChangeName");
  pencil.setX(
      VornDFPosXForRight(kWidth / 2 + shown->width() * shown->scaleX() / 2 + kGap, &pencil));
}

void troopFlagTeams::renameFunc(const Table& renamed) {
  // A name for another formation is ignored, as is an empty answer.
  if (renamed.isEmpty() || renamed["tid"].num() != troopID_) return;
  setFormationTitle(renamed["tName"].text());
  VornDShowMsgTip(i18n("common_text_1427", {{"num", VornDHtmlEscape(renamed["tName"].text())}}));
}

void troopFlagTeams::formationCame(const Table& formation) {
  VornDCloseLoading(this);
  // The arriving formation replaces what is on the screen, so earlier unsaved changes no longer
  // count.
  hasHeroChange_ = hasAutoHeroChange_ = false;
  selectedArtifactIndex_ = formation["compileRunePages"][1];
  // A formation stored without a rune page counts as changed, so the button is on as soon as
  // soldiers are chosen.
  runePageChanged_ = selectedArtifactIndex_.isNothing();
  selectedPetId_ = formation["pets"][1];
  autoHero_->setVisible(formation["bAutoHero"].isTrue());
  selectedHeroList_ = {};
  int slot = 0;
  // The slots fill from the first without gaps: a heroine is passed over while the rescue task
  // exists, and heroes beyond the last slot are dropped.
  for (const Value& id : formation["reHeros"].table().values())
    if (slot < kSlots && !(VornDRescueTaskQueueExist() && VornDIsHeroine(id)))
      selectedHeroList_[slot++] = id.integer();
  initHeroData();
  refreshHeroView();
  // Must come before showSoldiers, because initRows scales the saved counts to this limit.
  refreshLimitData();
  updateView();
  showSoldiers(formation["redata"].table());
  scroll_->jumpToTop();
  checkBtnState();
}

void troopFlagTeams::showSoldiers(const Table& chosen) {
  initRows(chosen);
  showEmpty(tableArmy_.empty());
  initScroll();
  countChosen();
}

// Updates the rows when soldiers have fallen or were added. Keeps the chosen counts as far as
// possible.
void troopFlagTeams::followSoldiers() {
  if (!rows_) return;  // the formation hasn't arrived yet
  // Keyed by id as text, the same form in which btnGoClick saves the soldiers, so initRows can
  // read either.
  Table chosen;
  for (const DispatchRow& row : tableArmy_)
    chosen.set(std::to_string(row.armyid()), row.curCount());
  // Remembered because showSoldiers lays the list out again, and the player should stay at the
  // same place.
  const Point place = scroll_->offset();
  showSoldiers(chosen);
  scroll_->setOffset(place);
  if (curCount_ <= 0) go_->setEnabled(false);
}

void troopFlagTeams::initHeroData() {
  curHeroList_ = {};
  // Leaves out the same heroes as formationCame, so that one who can't be in a slot isn't offered
  // for it either.
  for (const Hero& hero : module<heroCtrl>().getHeroMgr().getAllHeros())
    if (!(VornDRescueTaskQueueExist() && VornDIsHeroine(hero.id()))) curHeroList_.push(hero);
  curHeroIdList_ = expeditionTypeltCtrl::sortHeros(gMapExpeditionType::formation, curHeroList_);
}

void troopFlagTeams::initRows(const Table& saved) {
  const armyCtrl& army = module<armyCtrl>();
  // The key is the negative level, then the last three digits: 101205 gives (-5, 205) and comes
  // before 101104 with (-4, 104).
  const auto placeOf = [](const DispatchRow& row) {
    const int id = row.armyid() % 1000;
    return std::pair(-(id % 100), id);
  };
  tableArmy_.clear();
  allCount_ = 0;
  for (const Value& id : army.getArmyIDList().values()) {
    const double owned = army.getArmyCount(id, gArmyOpType::all);
    if (owned <= 0) continue;
    // Soldiers may have been lost since saving: with 500 saved and 300 owned, 300 are chosen.
    const double chosen = std::min(owned, saved.byId(id).num());
    tableArmy_.emplace_back(
        Table{{"armyid", id.integer()}, {"armycount", owned}, {"curCount", chosen}});
    allCount_ += chosen;
  }
  std::ranges::stable_sort(tableArmy_, {}, placeOf);
  // Scales the kinds in proportion: with 1000 chosen and a limit of 600, a row of 500 goes down to
  // 300. allCount_ keeps the sum from before the cut, while countChosen works out the current one.
  if (allCount_ > nowCount_)
    for (DispatchRow& row : tableArmy_)
      row.curCount(wholeBelow(row.curCount() * nowCount_ / allCount_));
}

void troopFlagTeams::initScroll() {
  const Look look = this->look();
  // At least as high as the visible part, because y is measured from the bottom and a few rows
  // would otherwise not begin at the top. With rows of 140, no top margin and a height of 800, the
  // first centres are at 730 and 590.
  const double height = std::max(tableArmy_.size() * look.singleH + look.top, scroll_->height());
  scroll_->setInnerSize({kWidth, height});
  // The list is made once, and later calls just replace its slots. That it exists also tells
  // followSoldiers that a formation has arrived.
  if (!rows_) {
    const auto makeRow = [this](int) {
      auto row = createView<worldDispatchArmySingle>();
      row->setScroll(&*scroll_);
      row->node().setAnchor(0.5, 0.5);
      return row.node();
    };
    const auto fillRow = [this](int index, Node& node) {
      auto& row = node.as<worldDispatchArmySingle>();
      // The handler is taken off while the row gets its data, so that filling a reused row isn't
      // mistaken for a choice by the player.
      row.setSliderChangeBack({});
      row.initData(tableArmy_[std::size_t(index)]);
      row.setSliderChangeBack([this](worldDispatchArmySingle& changed, const Table& chosen) {
        singleSliderChange(changed, chosen);
      });
    };
    rows_ = make<WindowedList>(*scroll_, makeRow, fillRow);
  }
  std::vector<RowSlot> slots;
  for (std::size_t i = 0; i < tableArmy_.size(); ++i)
    slots.push_back({{kWidth / 2, height - look.top - (i + 0.5) * look.singleH}, {}});
  rows_->setSlots(std::move(slots));
}

// ---- soldiers

void troopFlagTeams::countChosen() {
  // Counts from zero on each call, so nothing can drift. The bonus depends on the heroes: 100
  // soldiers who carry 5 with a bonus of 0.2 make 600.
  curCount_ = curWeight_ = 0;
  const double weightPlus = 1 + module<kingdomMapCtrl>().getArmyWeightPlus(chosenHeroes());
  for (const DispatchRow& row : tableArmy_) {
    curCount_ += row.curCount();
    curWeight_ += row.curCount() * armyDesRead::getFreeWeightAndSp(row.armyid()) * weightPlus;
  }
  updateView();
}

void troopFlagTeams::singleSliderChange(worldDispatchArmySingle& row, const Table& chosen) {
  // In the slider's table `armycount` is the chosen number, whereas in a DispatchRow it is the
  // number owned.
  for (DispatchRow& data : tableArmy_)
    if (data.armyid() == chosen["armyid"].integer()) data.curCount(chosen["armycount"].num());
  countChosen();
  go_->setEnabled(curCount_ > 0);
  // `setCurVal` calls this function again, with a count that fits.
  if (curCount_ > nowCount_) row.setCurVal(countTheMax(row.getArmyId()));
}

// Returns how many soldiers of the kind the heroes can lead in addition to all other chosen
// soldiers.
double troopFlagTeams::countTheMax(int changedArmyId) const {
  // With a limit of 1000 and 700 soldiers of other kinds, 300 remain. If the others already exceed
  // the limit, the result is 0.
  double others = 0;
  for (const DispatchRow& row : tableArmy_)
    if (row.armyid() != changedArmyId) others += row.curCount();
  return std::max(0.0, nowCount_ - others);
}

void troopFlagTeams::armyChange(double percent) {
  double capacity = 0;
  for (const DispatchRow& row : tableArmy_) capacity += row.armycount();
  // Percentages beyond the limit are cut: with 2000 owned and a limit of 1000, 80 becomes 50. The
  // check for zero avoids a division by it.
  if (capacity > 0) percent = std::min(percent, nowCount_ * 100 / capacity);
  // Cleared first because countTheMax counts the other rows, and their old values would take up
  // room.
  for (DispatchRow& row : tableArmy_) row.curCount(0);
  // Rounding up can overshoot, so later rows get what is left. Three kinds of 5 with a limit of 7
  // become 3, 3 and 1.
  for (DispatchRow& row : tableArmy_)
    row.curCount(std::min(std::ceil(row.armycount() * percent / 100), countTheMax(row.armyid())));
  countsChanged();
  // Moves the slider to the percentage really applied, which may be less than the player asked
  // for.
  percent_->updateSlier(capacity > 0 ? std::ceil(percent) : 0, true);
}

void troopFlagTeams::countsChanged() {
  // There is no list before the first formation. After that, the visible rows must be filled again
  // because their counts changed outside the sliders.
  if (rows_) rows_->refill();
  countChosen();
  go_->setEnabled(curCount_ > 0);
}

void troopFlagTeams::refreshLimitData() {
  nowCount_ = limitWith(chosenHeroes());
  // Compares the limit with a figure worked out without heroes. updateView picks the colour of the
  // limit by this.
  inBuff_ = nowCount_ > buildLogic::getExpArmyCount().unchangesize;
}

// Reduces all kinds in proportion if the heroes can't lead all chosen soldiers any more.
void troopFlagTeams::refreshLimitDataChange() {
  // The totals are worked out even if nothing has to be cut, since other heroes change the weight
  // bonus.
  if (curCount_ <= nowCount_) return countChosen();
  const double scale = nowCount_ / curCount_;
  double total = 0;
  for (DispatchRow& row : tableArmy_) {
    // Rounds up, but not past what is left of the limit. With 301 and 200 chosen and a limit of
    // 250, the kinds become 151 and 99.
    row.curCount(std::min(std::ceil(row.curCount() * scale), std::max(0.0, nowCount_ - total)));
    total += row.curCount();
  }
  countsChanged();
}

double troopFlagTeams::troopPower() const {
  double power = 0;
  for (const DispatchRow& row : tableArmy_)
    power += gGetArmyAttrAndSp(row.armyid(), ARMY_ATTR::POWER, true) * row.curCount();
  return power;
}

void troopFlagTeams::updateView() {
  constexpr double kEnd = 45;
  // Both texts are set before anything is placed, because the positions below depend on their new
  // widths.
  count_->setText(thousandsText(std::floor(curCount_)) + "/");
  limit_->setText(thousandsText(std::floor(nowCount_)));
  limit_->setTextColor(inBuff_ ? look().inBuff : look().plain);
  // The count is left of the slash in every language.
  if (VornDFIsRA()) {
    // Works from the right: the limit ends at 45, and the count ends where the limit begins.
    for (Text* text : {&*count_, &*limit_}) text->setAnchor(1, 0.5);
    limit_->setX(kEnd);
    count_->setX(kEnd - limit_->width());
  } else {
    limit_->setX(count_->x() + count_->width());
  }
  setChildText(node(), "textWeight", thousandsText(wholeBelow(curWeight_)));
  setChildText(node(), "Text_troop_all_power",
               i18n("common_text_4400", {{"num", thousandsText(wholeBelow(troopPower()))}}));
}

// ---- saving

void troopFlagTeams::btnGoClick() {
  // Kinds with nothing chosen are left out of what is saved.
  Table soldiers;
  for (const DispatchRow& row : tableArmy_)
    if (row.curCount() > 0) soldiers.set(std::to_string(row.armyid()), row.curCount());
  const Request saving = module<armyCtrl>().setArmyCompile(
      soldiers, troopID_, chosenHeroes(), autoHero_->isVisible(), listOfOne(selectedArtifactIndex_),
      listOfOne(selectedPetId_));
  // The flags are cleared without waiting for the answer, which turns the button off and prevents
  // a second save of the same state.
  hasHeroChange_ = hasAutoHeroChange_ = runePageChanged_ = false;
  checkBtnState();
  saving.then(own([this](const Answer& answer) {
    if (answer.isDone()) return;
    hasHeroChange_ = true;  // lets the player save again
    checkBtnState();
  }));
}

void troopFlagTeams::checkBtnState() {
  // Needs both a change and at least some soldiers. Changed counts have no flag here: the slider
  // methods turn the button on themselves.
  go_->setEnabled((hasAutoHeroChange_ || hasHeroChange_ || runePageChanged_) && curCount_ > 0);
}
