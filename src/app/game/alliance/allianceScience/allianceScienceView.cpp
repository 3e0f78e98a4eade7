/*
 * Builds the list of technology groups and keeps its rows, their fold states and their positions
 * in step. readGroups collects the data, rowOf makes rows on demand, and updateScrollView stacks
 * them from the top down; it has to run after anything that can change a row's height. updateData
 * starts over with the default fold states, while refreshDataAndView renews the contents and
 * leaves the rows folded or unfolded as they are. Officers also get a strip of research, which
 * readGroups refreshes along the way.
 */
#include "app/game/alliance/allianceScience/allianceScienceView.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/tables/keyedTables.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/allianceWorks/allianceltCtrl.h"

VIEW_CLASS(allianceScienceView);
VIEW_OPERATION(allianceScienceView, jumpToSicence);
VIEW_SAMPLE(allianceScienceView, [] { return Args{}; });
VIEW_PHASE(allianceScienceView, nothingResearched, [] {
  if (auto queue = module<allianceScience>().queryQueue(SCIENCE_RESEARCH_QUEUE))
    queue->finishTime(0);
  return Args{};
});
VIEW_PHASE(allianceScienceView, plainMember, [] {
  module<memberMgr>().getOwnMember().minfo().rank(gAllianceRank::R3);
  return Args{};
});

namespace {

constexpr double kMiddle = 320, kWidth = 640;
constexpr double kBelow = 200;  // the room below the last row

bool isOpenForDonations(const ScienceGroup& group) {
  return std::ranges::any_of(group.data.values(), [](const AllianceTechnology& technology) {
    return technology.takesDonations();
  });
}

}  // namespace

void allianceScienceView::ctor(const Args&) {
  showTitle(*this, i18n("common_text_191"));
  updateData();
}

void allianceScienceView::onMessageListener() {
  // A change in the recommendations resets the folds, because it can decide which row is unfolded
  // by default; the messages below keep them.
  VornDAddMessage(this, "MESSAGE_ALLIACNE_REMMOND_SCIENCE", [this](const Table&) { updateData(); });
  for (MessageName changed : {MessageName("MESSAGE_ALLIACNE_DONATE_VIEW_CLOSE"),
                              MessageName("MESSAGE_ALLIANCE_SCIENCE_NOTIFY")})
    VornDAddMessage(this, changed, [this](const Table&) { refreshDataAndView(); });
}

void allianceScienceView::endShow() {
  if (allianceDesRead::isPlayerMigrated()) closePanel();
}

Node* allianceScienceView::gameGuide_getTarget(std::string_view itemName, const Table&) {
  return itemName == "btnFirstScience" ? rowOf(1).getGuideBtn() : nullptr;
}

// ---- contents of the rows

void allianceScienceView::readGroups() {
  allianceScience& science = module<allianceScience>();
  updateBottomResearchTech();
  // The recommended technologies take the first place even if there are none. This keeps group n
  // in row n + 1 and lets initStates read entry 0 without a check.
  tableScienceList = {{.data = science.getRecommendList().table}};
  const Table groups = science.getScienceGroup();
  for (const Key& group : VornDSortHashTable(groups))
    tableScienceList.push_back({.data = groups[group].table()});
  const auto next = science.getNextGroupSciIDList();
  // At most one locked group is added, after the open ones, with bare ids for its technologies.
  if (!next.ids.isEmpty())
    tableScienceList.push_back({.data = next.ids, .isOpened = false, .needLv = next.needLv});
  setChildText(node(), "Text_lv", i18n("common_text_2474", {{"lv", science.getCurSciTotalLv()}}));
}

void allianceScienceView::updateData() {
  readGroups();
  initScroll();
  updateScrollView();
}

void allianceScienceView::refreshDataAndView() {
  readGroups();
  for (std::size_t i = 0; i < tableScienceList.size(); ++i)
    rowOf(int(i) + 1).initData(int(i) + 1, tableScienceList[i]);
  updateScrollView();
}

void allianceScienceView::initScroll() {
  initStates();
  for (std::size_t i = 0; i < tableScienceList.size(); ++i) {
    const int number = int(i) + 1;
    allianceScienceMenuSingle& row = rowOf(number);
    row.initData(number, tableScienceList[i]);
    row.setState(tableAllianceScienceListState[number]);
  }
}

// Unfolds the recommended technologies, or else the first group that takes donations, or else the
// last open group.
void allianceScienceView::initStates() {
  tableAllianceScienceListState.clear();
  if (!tableScienceList[0].data.isEmpty()) {
    tableAllianceScienceListState[1] = true;
    return;
  }
  for (std::size_t i = 0; i < tableScienceList.size(); ++i) {
    const ScienceGroup& group = tableScienceList[i];
    const int number = int(i) + 1;
    if (!group.isOpened) {
      // The row before the locked one is the last open group. If rows 2 and 3 are open but take no
      // donations and row 4 is locked, row 3 unfolds.
      tableAllianceScienceListState[number - 1] = true;
    } else if (isOpenForDonations(group)) {
      tableAllianceScienceListState[number] = true;
      return;
    }
  }
}

// Row numbers count from 1, and missing rows up to rowNumber are created on the way. Rows are
// reused afterwards, so callers fill them again with initData. A new row starts folded.
allianceScienceMenuSingle& allianceScienceView::rowOf(int rowNumber) {
  while (int(tableSingle.size()) < rowNumber) {
    auto row = createView<allianceScienceMenuSingle>();
    row->setScroll(list_.get());
    row->setClickCallBack([this](allianceScienceMenuSingle& tapped, bool isUnfolded) {
      // Records the fold under the row's number and then moves the rows below. The row also calls
      // this when a card reports a new height, in which case the state is unchanged.
      tableAllianceScienceListState[tapped.index()] = isUnfolded;
      updateScrollView();
    });
    list_->addChild(row.node());
    tableSingle.push_back(row);
    row->node().setTag(int(tableSingle.size()));
  }
  return *tableSingle[rowNumber - 1];
}

// ---- places of the rows

void allianceScienceView::updateScrollView() {
  double total = kBelow;
  for (const auto& row : tableSingle) total += row->getSingleH();
  list_->setInnerSize({kWidth, total});  // keeps the visible part in place
  // If the rows need 440 but the view is 900 high, the first row starts at 900, so a short list
  // hangs from the top instead of sitting at the bottom.
  double y = list_->innerSize().height;  // at least the height of the view
  for (const auto& row : tableSingle) {
    row->node().setPosition(kMiddle, y);
    y -= row->getSingleH();
  }
}

void allianceScienceView::jumpToSicence(ScienceId technologyId) {
  const int group = allianceltCtrl::scienceAttr(technologyId, gAScienceInfo::GROUP).integer();
  for (const auto& row : tableSingle) {
    // Folds every row but the technology's own group, which is row group + 1. setState doesn't
    // report back, so the state is recorded here.
    row->setState(row->index() == group + 1);
    tableAllianceScienceListState[row->index()] = row->isLaunched();
  }
  // The jump reads the row's position and the container's height, so the rows must be in their new
  // places first. Index group in tableSingle is row group + 1.
  updateScrollView();
  if (group < int(tableSingle.size())) tableSingle[group]->jumpToSicence(technologyId);
}

// ---- the strip of research

void allianceScienceView::updateBottomResearchTech() {
  // The strip is created the first time the player is found to be an officer. It is kept from then
  // on and just hidden if the rank is lost or nothing is ready, so the rank is checked again on
  // every call.
  const bool isOfficer = allianceDesRead::checkRank();
  if (isOfficer && !recommendView) {
    Node& banner = node().at("Top_imgTitleBg");
    recommendView = createView<allianceScienceRecommend>();
    recommendView->node().setAnchor(banner.anchor());
    recommendView->node().setPosition(banner.position());
    banner.parent()->addChild(recommendView.node(), 1);
  }
  if (!recommendView) return;
  const bool isShown = isOfficer && module<allianceScience>().getReadyResearchItemList().size() > 0;
  recommendView->node().setVisible(isShown);
  if (isShown) recommendView->refreshView();
}
