// A word rises over the screen when an ally has helped the player.
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/services/atLogin.h"
#include "app/common/strings/htmlEscape.h"

namespace {

const FeatureEntry<AtLogin> notices({[](Context&) {
  static const Ref<Object> owner = make<Object>();
  VornDAddMessage(
      owner.get(), "MESSAGE_ALLIACNE_GET_ALLIANCE_HELP_LIST_SUCCESS", [](const Table& m) {
        const std::string helper = m["helper"].text();
        // A dozen allies may help with each job, so nothing is shown while the player is using a
        // panel.
        if (helper.empty() || VornDCurrentTopPanelFromManager()) return;
        VornDShowMsgMultiTip(i18n("help_notice", {{"name", VornDHtmlEscape(helper)},
                                                  {"time", durationText(m["saved"].num())}}),
                             {}, Table{{"type", "queue"}});
      });
}});

}  // namespace
