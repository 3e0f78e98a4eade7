/*
 * Shows the alliance's log as rows in a scroll view that it may share with other content. After
 * init(), refresh() fetches the entries and place() works out how many show and where, while the
 * windowed list asks for rows and fills them. With a notice in the form, the log is uncovered in
 * steps of 20; without one it shows whole. The free function at the end leads from a tapped entry
 * to the matching place or panel.
 */
#include "app/game/alliance/allianceLogList.h"

#include <algorithm>

#include "app/common/gamePanelManager.h"
#include "app/common/panelFactory.h"
#include "app/constdef/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/facade/navigation.h"
#include "app/game/alliance/allianceLogSingle.h"
#include "app/state/allianceDesRead.h"

VIEW_CLASS(allianceLogList);

namespace {

constexpr double kWidth = 640;
constexpr int kLogLoadCountOnce = 20;

}  // namespace

void allianceLogList::init(const Form& form, LogHandler tapped) {
  form_ = form;
  tapped_ = std::move(tapped);
  rows_ = make<WindowedList>(
      scroll(), [this](int) { return makeRow(); },
      [this](int index, Node& row) {
        // The list counts rows from 0, the entries count from 1.
        row.view<allianceLogSingle>()->initData({entries_[index + 1]});
      });
  if (!form.notice) return;
  more_ = createView<nextPageNotice>(form.notice);
  more_->watch(scroll(), [this] {
    uncovered_ += kLogLoadCountOnce;
    place();
  });
}

Ref<Node> allianceLogList::makeRow() {
  Handle<allianceLogSingle> row = createView<allianceLogSingle>();
  row->setArrow(false);
  row->setTouchEventCallBack(tapped_);
  return row.node();
}

void allianceLogList::refresh() {
  int before = entries_.size();
  entries_ = allianceLogEntries();
  // What came in on top doesn't push the last ones out.
  uncovered_ = std::max(kLogLoadCountOnce, uncovered_ + (before ? entries_.size() - before : 0));
  place();
  rows_->refill();
}

void allianceLogList::place() {
  int count = form_.notice ? std::min(uncovered_, entries_.size()) : entries_.size();
  if (more_) count < entries_.size() ? more_->show() : more_->hide();
  double foot = form_.foot + (more_ ? more_->room() : 0);
  // At least as high as the view, so that a short log hangs from the top. With rows of 85, 20
  // entries and a foot of 30 the height is 1730: the first row lies at 1645, the last at 30.
  double height = std::max(form_.rowHeight * count + foot, scroll().height());
  scroll().setInnerSize({kWidth, height});
  std::vector<RowSlot> slots;
  for (int i = 1; i <= count; ++i)
    slots.push_back({{0, height - form_.rowHeight * i}, {kWidth, form_.rowHeight}});
  rows_->moveSlots(std::move(slots));
}

// entries_ and uncovered_ are kept, so the next refresh() uncovers as much as before. Needs init()
// to have made rows_.
void allianceLogList::clear() {
  rows_->clear();
  if (more_) more_->hide();
}

void openAllianceLog(const AllianceLogRecord& log) {
  switch (log.tp()) {
    case gALogType::CITY_PLUNDER:
    case gALogType::RES_POINT_PLUNDER:
    case gALogType::ALLIANCE_BUILD_BE_ATTACKED:
    case gALogType::ALLIANCE_BUILD_BE_MASSED:
      VornDGotoWorldMapPoint(log.data()["pos"], true);
      return VornDRemoveAllPanelFromManager();
    case gALogType::TECHNOLOGY_REACH: {
      Handle<basePanel> science = VornDCreatePanel("allianceScienceView");
      // The call goes out before show(), so the panel already knows the technology when it
      // appears. The second edition opens without it.
      if (!gzym()) science->call("jumpToSicence", {log.data()["tech"]});
      science->show();
      return;
    }
    case gALogType::NOTICE:
      if (allianceDesRead::checkRank()) openPanel("allianceChangeNoticeView");
      return;
    case gALogType::ADD_ALLIANCE_BWLIST:
    case gALogType::DEL_ALLIANE_BWLIST:
      if (allianceDesRead::checkRank()) openPanel("allianceBlackWhiteView");
      return;
    default:
      return;
  }
}
