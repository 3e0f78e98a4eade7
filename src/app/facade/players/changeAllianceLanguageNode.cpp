#include "app/facade/players/changeAllianceLanguageNode.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceSetting.h"
#include "app/state/alliance/permissionCtrl.h"

VIEW_CLASS(changeAllianceLanguageNode);
VIEW_SAMPLE(changeAllianceLanguageNode, [] { return Args{}; });

namespace {

constexpr double kRow = 65;

}  // namespace

static int spoken() { return module<allianceMgr>().getAllianceProperty("language").integer(); }

void changeAllianceLanguageNode::ctor(const Args&) {
  const int now = spoken();
  int rows = LanguageCells::rows();
  list_->setInnerSize({list_->width(), rows * kRow});
  languages_.fill(list_->inner(), {rows * kRow, kRow}, now, [this](int language) {
    ++orders_;
    module<allianceSetting>().reqModifyLanguage(language).then(own([this](const Answer&) {
      --orders_;
      showSpoken();
    }));
  });
  int place = placeOfId(module<permissionCtrl>().getLanguageMenu(), now);
  if (place > 0) list_->jumpToPercent(100.0 * ((place - 1) / 2) / (rows - 1));
}

// Ticks the alliance's new language once the server has confirmed it, even if the player chose it
// before this editor was opened.
void changeAllianceLanguageNode::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_SETTINGS_SUCCESS",
                  [this](const Table&) { showSpoken(); });
}

// Ticks the alliance's language, unless the player's last choice is still waiting for an answer.
void changeAllianceLanguageNode::showSpoken() {
  if (!orders_) languages_.choose(spoken());
}
