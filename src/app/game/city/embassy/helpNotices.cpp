// A word rises over the screen when an ally has helped the player, or his soldiers have come to
// defend the city.
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/atLogin.h"
#include "app/common/strings/htmlEscape.h"
#include "app/common/strings/numberText.h"
#include "app/state/world/marchQueue.h"

namespace {

const FeatureEntry<AtLogin> notices({[](Context&) {
  static const Ref<Object> owner = make<Object>();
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
    constexpr double kNews = 5;  // seconds; a garrison that has fought is told anew, too
    for (const Value& row : m["data"].table().values()) {
      const MarchQueue march = row["data"];
      if (march.statusStartTime() < serviceFunctions::systemTime() - kNews) continue;
      VornDShowMsgMultiTip(
          i18n("help_came", {{"name", VornDHtmlEscape(march.from()["name"].text())},
                             {"num", thousandsText(march.totalNum())}}),
          {}, Table{{"type", "queue"}});
    }
  });
}});

}  // namespace
