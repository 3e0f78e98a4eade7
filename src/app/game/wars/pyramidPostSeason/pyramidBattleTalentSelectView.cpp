/*
 * Offers the talents in a grid, shows the text of the chosen one and lets the player activate it
 * while there is a place left. initData joins the configured talents with the active ones into
 * buffData, from which refreshView fills the grid, the text and the button. A click on a cell
 * changes only the choice; confirming sends a request, and the update message leads back to
 * initData. The talent won by cheers is a special case: it is in the grid only for those who won
 * it, and counts as active for them.
 */
#include "app/game/wars/pyramidPostSeason/pyramidBattleTalentSelectView.h"

#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/strings/textSplitting.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/pyramidWar/battleGroundAttrCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"

VIEW_CLASS(pyramidBattleTalentSelectView, .height = 1136);

namespace {

constexpr int kCheerTalent = 1;  // type of the talent that is won by cheers
// How many cells fit into the visible room of the grid: they set the size of a cell, not the
// number of talents.
constexpr int kColumns = 4, kRows = 2;
constexpr double kGap = 55, kStep = 110;
constexpr Point kFirstActived{15, 60};

Args inBattle(const Table& active) {
  module<pyramidWarCtrl>().setState(gRegularSeasonState::WAIT_APPLY_NEXT,
                                    gRegularSeasonAllianceState::RUNNING);
  module<pyramidWarCtrl>().pyramidwarEnterReq();
  for (const Value& talent : active.values())
    module<battleGroundAttrCtrl>().reqSetBattleGroundAttribute(talent.integer());
  return {};
}

}  // namespace

VIEW_SAMPLE(pyramidBattleTalentSelectView, [] { return inBattle(Table::list({3})); });
VIEW_PHASE(pyramidBattleTalentSelectView, none, [] { return inBattle({}); });
VIEW_PHASE(pyramidBattleTalentSelectView, full, [] { return inBattle(Table::list({2, 5})); });

void pyramidBattleTalentSelectView::ctor(const Args&) {
  showTitle(*this, i18n("Seasonfight_text_08"));
  // These texts stay as long as the chosen index has no entry in buffData.
  setChildText(node(), "Text_Skill_Name", "???");
  setChildText(node(), "Text_Skill_Desc", "??????");
  bindClick(*confirm_, [this] { onBtnSelectedTalentConfirmClick(); });
  grid_ = createView<dynamicScroll>(&node().at("ScrollView_Skills"));
  // ctor is an ordinary virtual method and not the constructor, so this call reaches the override
  // of a derived view.
  initUi();
}

void pyramidBattleTalentSelectView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_TALENT_INFO_UPDATE", [this](const Table&) {
    VornDCloseLoading();
    initData();
  });
}

// Gives the active talents as places in the configuration, in ascending order. The talent won by
// cheers is added if the controller doesn't list it, and never twice. Relies on isCheerWin and
// cheerWinBuffIndex, which initData sets first.
std::vector<int> pyramidBattleTalentSelectView::getActivedAttrList() const {
  std::vector<int> active;
  for (const Value& place : module<battleGroundAttrCtrl>().getPyramidBattleAttr().values())
    active.push_back(place.integer());
  if (isCheerWin && std::ranges::find(active, cheerWinBuffIndex) == active.end())
    active.push_back(cheerWinBuffIndex);
  std::ranges::sort(active);
  return active;
}

void pyramidBattleTalentSelectView::initData(const Args&) {
  isCheerWin = module<battleGroundAttrCtrl>().isCheerWinner();
  // 0 means that nothing was chosen yet, so a choice of the player outlasts later updates. Winners
  // of the cheers start at talent 1, others at talent 2.
  if (!selectedSkillIndex) selectedSkillIndex = isCheerWin ? 1 : 2;
  const Table talents = pyramidWarltCtrl::getPyramidWarTalentData();
  for (int i = 1; i <= talents.size(); ++i)
    if (talents[i]["type"].integer() == kCheerTalent) cheerWinBuffIndex = i;
  const std::vector<int> active = getActivedAttrList();
  buffData.clear();
  // The full configuration is walked so that `index` remains the place there, even when the talent
  // won by cheers is left out.
  for (int i = 1; i <= talents.size(); ++i)
    if (i != cheerWinBuffIndex || isCheerWin)
      buffData.push_back({.index = i,
                          .talentCfg = talents[i].table(),
                          .selected = i == selectedSkillIndex,
                          .actived = std::ranges::find(active, i) != active.end()});
  refreshView();
}

// Null if the chosen talent isn't in buffData. The pointer leads into that vector, so it holds
// only until initData fills it again.
const TalentEntry* pyramidBattleTalentSelectView::selected() const {
  const auto found = std::ranges::find(buffData, selectedSkillIndex, &TalentEntry::index);
  return found == buffData.end() ? nullptr : &*found;
}

void pyramidBattleTalentSelectView::refreshView() {
  Table places;
  // The grid's items are positions in buffData from 0, while TalentEntry::index counts from 1. If
  // talent 1 is left out, position 0 holds talent 2.
  for (std::size_t i = 0; i < buffData.size(); ++i) places.push(int(i));
  if (std::exchange(isShown_, true)) {
    grid_->setList(places);
  } else {
    const Size room = grid_->node().size();
    grid_->init(places,
                [this](int, const Value& place, Node* reused) {
                  Ref<Node> cell(reused);
                  // The click handler is set only on a new cell. A reused one keeps it and gets
                  // another talent from initData below.
                  if (!cell) {
                    auto made = createView<pyramidBattleTalentSingleNode>();
                    made->setSelectedHandler([this](int index) { onItemClicked(index); });
                    cell = made.node();
                  }
                  cell->as<pyramidBattleTalentSingleNode>().initData(
                      buffData[std::size_t(place.integer())]);
                  return cell;
                },
                {room.width / kColumns, room.height / kRows});
  }

  const TalentEntry* chosen = selected();
  if (chosen) {
    Table values;
    // The numbers for the description are in one string: "10;5" gives value1 = 10 and value2 = 5.
    const auto numbers = VornDStringSplit(chosen->talentCfg["num"].text(), ";");
    for (std::size_t i = 0; i < numbers.size(); ++i)
      values.set("value" + std::to_string(i + 1), numbers[i]);
    setChildText(node(), "Text_Skill_Name", i18n(chosen->talentCfg["name"].view()));
    setChildText(node(), "Text_Skill_Desc", i18n(chosen->talentCfg["des"].view(), values));
  }
  const bool isActive = chosen && chosen->actived;
  // The talent won by cheers takes up a place in the list of active ones, hence the third place. A
  // winner with that one and one more has 2 < 3 and can still confirm.
  const int limit = isCheerWin ? 3 : 2;
  showConfirm(int(getActivedAttrList().size()) < limit && !isActive);
  confirm_->setTitle(i18n(isActive ? "common_text_1765" : "lucky_bless_button_04"));
  updateActivedTalentInfo();
}

void pyramidBattleTalentSelectView::showConfirm(bool canConfirm) {
  confirm_->setEnabled(canConfirm);
}

void pyramidBattleTalentSelectView::updateActivedTalentInfo() {
  const bool isEmpty = getActivedAttrList().empty();
  heading_->setText(i18n("common_text_1765") + " : " +
                    (isEmpty ? i18n("alliance_officer_1") : std::string()));
  // Aligned after the text is set, because the heading's width depends on it.
  VornDAlignNodeArray({heading_.get(), row_.get()}, VornDFIsRA(), {kGap});
  showActived(kStep);
}

void pyramidBattleTalentSelectView::showActived(double step) {
  row_->removeAllChildren();
  const Table talents = pyramidWarltCtrl::getPyramidWarTalentData();
  double x = kFirstActived.x;
  for (int index : getActivedAttrList()) {
    // An index without a configuration takes no place in the row.
    if (!talents[index].isTable()) continue;
    auto cell = createView<pyramidBattleTalentSingleNode>();
    cell->initData({.index = index,
                    .talentCfg = talents[index].table(),
                    .actived = true,
                    .hideYesIcon = true});
    cell->hideNameLabel();
    cell->node().setAnchor(0.5, 0.5);
    // From right to left, x is measured from the right edge of the row. With a step of 110 the
    // cells are 15, 125 and 235 points from the edge where reading starts.
    cell->node().setPosition(VornDFIsRA() ? row_->width() - x : x, kFirstActived.y);
    row_->addChild(cell.node());
    x += step;
  }
}

void pyramidBattleTalentSelectView::onItemClicked(int index) {
  if (index == selectedSkillIndex) return;
  selectedSkillIndex = index;
  // The grid's cells take their mark from the entries, so these have to follow the new choice
  // before refreshView.
  for (TalentEntry& entry : buffData) entry.selected = entry.index == index;
  refreshView();
}

void pyramidBattleTalentSelectView::onBtnSelectedTalentConfirmClick() {
  // Remains until the message about the talents arrives, whose handler closes it.
  VornDCreatrNewLoading();
  module<battleGroundAttrCtrl>().reqSetBattleGroundAttribute(selectedSkillIndex);
}
