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

// A choice that was made before the editor was reopened may only take effect now.
void changeAllianceLanguageNode::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_SETTINGS_SUCCESS",
                  [this](const Table&) { showSpoken(); });
}

// Keeps showing the player's last choice until it has been answered.
void changeAllianceLanguageNode::showSpoken() {
  if (!orders_) languages_.choose(spoken());
}
