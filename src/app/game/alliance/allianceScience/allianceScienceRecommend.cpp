/*
 * Fills a strip of rows with the technology under research, or else with those ready for research,
 * highest id first. Each relevant message and each tap on the expand button leads to
 * initScrollView, which reads the list afresh, sizes the strip and hands the records to the table
 * behind the layout. The layout is made once, on the first pass, and later passes just replace the
 * table's contents.
 */
#include "app/game/alliance/allianceScience/allianceScienceRecommend.h"

#include <algorithm>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/game/alliance/allianceScience/allianceScienceRecommendItem.h"

VIEW_CLASS(allianceScienceRecommend, .isPart = true);
VIEW_SAMPLE(allianceScienceRecommend, [] { return Args{}; });

namespace {

constexpr double ITEM_HEIGHT = 112, kWidth = 640;
constexpr double kMostRows = 4.5;  // half a row hints that there are more

// The technology under research, or else those that are ready for research.
Table listed() {
  allianceScience& science = module<allianceScience>();
  // A running research hides the ready technologies, even if there are several. If the module has
  // no record of it, the list is empty.
  if (const auto research = runningResearch()) {
    const auto technology = science.getScienceData(research->data()["sciid"]);
    return technology ? Table::list({*technology}) : Table();
  }
  std::vector<Value> ready = science.getReadyResearchItemList().table.values();
  std::ranges::sort(ready, std::greater(),
                    [](const Value& technology) { return technology["id"].num(); });
  Table list;
  for (const Value& technology : ready) list.push(technology);
  return list;
}

}  // namespace

void allianceScienceRecommend::ctor(const Args&) {
  node().setTouchEnabled(false);
  node().at("Panel_R1").setVisible(false);
  bindClick(*expand_, [this] {
    isExpand = !isExpand;
    initScrollView();
  });
  initScrollView();
}

void allianceScienceRecommend::onMessageListener() {
  for (MessageName changed :
       {MessageName("MESSAGE_ALLIACNE_DONATE_VIEW_CLOSE"),
        MessageName("MESSAGE_ALLIACNE_REMMOND_SCIENCE"), MessageName("MESSAGE_ALLIANCE_STUDY_BACK"),
        MessageName("MESSAGE_ALLIANCE_SCIENCE_NOTIFY")})
    VornDAddMessage(this, changed, [this](const Table&) { initScrollView(); });
}

void allianceScienceRecommend::initScrollView() {
  const Table list = listed();
  const bool isResearching = runningResearch().has_value();
  // Research leaves at most one row to show, so the strip folds, and it stays folded after the
  // research ends until the player expands it again.
  if (isResearching) isExpand = false;
  if (!eTable) makeLayout();

  const double count = list.size();
  // An expanded strip shows 3 rows for three technologies and 4.5 for five or more. A folded one
  // keeps the height of one row, even if the list is empty.
  const double rows = isExpand ? std::min(kMostRows, count) : 1;
  rows_->setSize(kWidth, rows * ITEM_HEIGHT);
  // Three rows are 336 high and start at y = -224, so the upper edge stays at 112, as with a
  // single row.
  rows_->setY((1 - rows) * ITEM_HEIGHT);  // the strip grows downwards
  scrollLayout->setHeight(rows * ITEM_HEIGHT);
  eTable->replace(list);
  rows_->setDirection(rows > 1 ? ScrollView::Direction::Vertical : ScrollView::Direction::None);
  rows_->jumpToBottom();
  expand_->setVisible(!isResearching && count > 1);
  arrow_->setScaleY(isExpand ? -1 : 1);
}

void allianceScienceRecommend::makeLayout() {
  eTable = make<eventTable>();
  // The cells are clones of this panel, which the constructor has hidden, so each clone has to be
  // made visible. The layout keeps a reference to it, so the panel must stay in place as long as
  // cells can be created.
  Node& sample = node().at("Panel_R1");
  scrollLayout = VornDCreateLayout(
      rows_->inner(), {.eTable = eTable,
                       .scroll = rows_.get(),
                       .createCell =
                           [&sample](const CellInfo&) {
                             Ref<Node> row = sample.clone();
                             row->setVisible(true);
                             return createView<allianceScienceRecommendItem>(row).node();
                           },
                       .refreshCell =
                           [](const CellInfo& info) {
                             info.cell->as<allianceScienceRecommendItem>().initData(info.getData(),
                                                                                    info.index);
                           },
                       .getCellSize =
                           [](const Value&) {
                             return Size{kWidth, ITEM_HEIGHT};
                           }});
}
