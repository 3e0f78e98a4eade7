// A word rises over the screen when an ally has helped the player, or his soldiers have come to
// defend the city.
#include <set>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/services/atLogin.h"
#include "app/common/strings/htmlEscape.h"
#include "app/common/strings/numberText.h"
#include "app/state/world/kingdomMapCell.h"

namespace {

// A garrison that has fought is told anew, too.
struct KnownHelpers : PlayerModule {
  std::set<long long> marches;
};

// It may not cover what a call to a rally asks.
void tellReinforcements(const std::string& words) {
  if (VornDCurrentTopPanelFromManager()) return void(VornDShowMsgTip(words));
  VornDShowMsgMultiTip(words, {}, Table{{"type", "queue"}});
}

const FeatureEntry<AtLogin> notices({[](Context&) {
  static const Ref<Object> owner = make<Object>();
  for (const Table::Entry& e : module<KingdomMapCell>().localQueueMgr.marches)
    if (const MarchQueue march = e.value; march.isWorking())
      module<KnownHelpers>().marches.insert(march.id());
  VornDAddMessage(
      owner.get(), "MESSAGE_ALLIACNE_GET_ALLIANCE_HELP_LIST_SUCCESS", [](const Table& m) {
        const std::string helper = m["helper"].text();
        // A dozen allies help with each work, and he may be reading something.
        if (helper.empty() || VornDCurrentTopPanelFromManager()) return;
        VornDShowMsgMultiTip(i18n("help_notice", {{"name", VornDHtmlEscape(helper)},
                                                  {"time", durationText(m["saved"].num())}}),
                             {}, Table{{"type", "queue"}});
      });
  VornDAddMessage(owner.get(), "MESSAGE_REINFORCEMENTS_ADD", [](const Table& m) {
    for (const Value& row : m["data"].table().values()) {
      const MarchQueue march = row["data"];
      const bool isNew = module<KnownHelpers>().marches.insert(march.id()).second;
      if (isNew && march.totalNum() > 0)  // who slept hears of nobody who has fallen since
        tellReinforcements(
            i18n("help_came", {{"name", VornDHtmlEscape(march.from()["name"].text())},
                               {"num", thousandsText(march.totalNum())}}));
    }
  });
}});

}  // namespace
