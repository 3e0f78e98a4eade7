/*
 * Shows the alliance log as rows and opens what an entry is about. The whole log is held in
 * entries_, and paging merely uncovers more of it without a request. The owner calls init once and
 * then refresh whenever the log should be read again.
 */
#include "app/game/alliance/allianceHome/allianceLogList.h"

#include <algorithm>

#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/facade/world/navigation.h"
#include "app/game/alliance/allianceHome/allianceLogSingle.h"
#include "app/state/alliance/allianceDesRead.h"

VIEW_CLASS(allianceLogList);

namespace {

constexpr int kLogLoadCountOnce = 20;

}  // namespace

void allianceLogList::init(const Form& form, LogHandler tapped, Node* notice) {
  // Both members are set before the base class gets its callbacks, since makeRow hands tapped_ to
  // each row.
  tapped_ = std::move(tapped);
  isPaged_ = notice != nullptr;
  pagedList::init(
      form, [this](int) { return makeRow(); },
      [this](int index, Node& row) {
        row.as<allianceLogSingle>().initData({entries_[index + 1]});
      });
  if (!isPaged_) return;
  setNotice(notice, [this] {
    // May run past the end, as showUncovered limits it: with 50 entries, 20 grows to 40 and then
    // 60, which shows 50 and offers no more.
    uncovered_ += kLogLoadCountOnce;
    showUncovered();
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
  // The growth in size counts as new entries on top. From 50 to 53 entries, added is 3 and 20
  // uncovered rows become 23. The first filling counts as 0, because no row has to keep its place
  // yet.
  entries_ = allianceLogEntries();
  // Makes room for the new entries at the top, so that they don't push out those at the end.
  const int added = before ? entries_.size() - before : 0;
  uncovered_ = std::max(kLogLoadCountOnce, uncovered_ + added);
  showUncovered(added);
}

void allianceLogList::showUncovered(int added) {
  int count = isPaged_ ? std::min(uncovered_, entries_.size()) : entries_.size();
  show(count, count < entries_.size(), added);
}

void openAllianceLog(const AllianceLogRecord& log) {
  switch (log.tp()) {
    case gALogType::CITY_PLUNDER:
    case gALogType::RES_POINT_PLUNDER:
    case gALogType::ALLIANCE_BUILD_BE_ATTACKED:
    case gALogType::ALLIANCE_BUILD_BE_MASSED:
      // Goes to the place on the map, then removes the panels that would cover it.
      VornDGotoWorldMapPoint(log.data()["pos"], true, log.data()["pos"]["kingdomId"]);
      VornDRemoveAllPanelFromManager();
      return;
    case gALogType::TECHNOLOGY_REACH: {
      Handle<basePanel> science = VornDCreatePanel("allianceScienceView");
      // The jump is made before the panel is shown; the gzym edition opens it without one.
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
