/*
 * Shows the strikes as a ranked list and renews it when a message brings a new set. showList
 * serves both cases: its first call, from ctor, creates the scrolling list, and later calls only
 * hand over the new data. Leaving the panel clears the red points.
 */
#include "app/game/alliance/allianceCounterAttack/allianceCounterAttackView.h"

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/facade/native/userSDKManager.h"
#include "app/game/alliance/allianceCounterAttack/allianceCounterAttackSingle.h"

VIEW_CLASS(allianceCounterAttackView);
VIEW_SAMPLE(allianceCounterAttackView, [] { return Args{}; });

namespace {

constexpr double kRowHeight = 117;

}  // namespace

void allianceCounterAttackView::ctor(const Args&) {
  isHideCurrentSceneView = true;
  extendedChild<commonFramTitle>(*this, "CCS_commonFramTitle_title")
      ->setTitle(i18n("Counterattack_title_01"));
  bindClick(node().at("Top_Button_help"), [] {
    userSDKManager::showFAQSection(userSDKManager::FAQSectionType::ALLIANCE_COUNTER_ATTACK);
  });
  showList(module<allianceCounterAttackCtrl>().getStrikeList());
}

void allianceCounterAttackView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_COUNTER_ATTACK", [this](const Table& message) {
    // A message without a table leaves the list as it is, while an empty table empties it and
    // shows the note.
    if (Value strikes = message["redata"]["data"]; strikes.isTable()) showList(strikes.table());
  });
}

void allianceCounterAttackView::onExitPanel() {
  // Done on leaving instead of on opening, so that points for strikes that arrive in the meantime
  // are cleared too.
  module<allianceCounterAttackCtrl>().clearRedPoints();
}

void allianceCounterAttackView::showList(const Table& strikes) {
  Table sorted = Table::listOf(sortedStrikes(strikes));
  empty_->setVisible(sorted.isEmpty());
  if (list_) return list_->setList(sorted);
  auto* scroll = &node().at<ScrollView>("Top_Size_ScrollView_strikes");
  list_ = createView<dynamicScroll>(scroll);
  list_->init(sorted,
              [](int rank, const Value& strike, Node* reused) {
                // A row is created only if there is none to reuse. initData then overwrites the
                // contents in both cases, so nothing of the former strike remains.
                Ref<Node> row(reused);
                if (!row) row = createView<allianceCounterAttackSingle>().node();
                row->as<allianceCounterAttackSingle>().initData({strike, rank});
                return row;
              },
              {scroll->width(), kRowHeight});
}
