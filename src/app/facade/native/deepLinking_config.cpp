// Where links from outside lead.
#include "app/facade/native/deepLinkingModule.h"
#include "app/facade/native/userSDKManager.h"
#include "app/state/overall/gametop.h"

namespace {

using deepLinking::LinkArgs;

// The screen is a template argument, so each one yields a plain function that fits the pointer
// `LinkEntry::work`.
template <void (*openScreen)()>
void open(const LinkArgs& link) {
  // A link that comes before the login is dropped here. `handlURL` has already cleared `url`, so
  // the link must be requested again.
  if (!gametop::isLoggedIn()) return;
  // Without an "id" in the link, an empty one is logged.
  deepLinking::log2server(link.host, link.param, deepLinking::splitTheArgList(link.argList)["id"]);
  openScreen();
}

}  // namespace

const std::vector<deepLinking::LinkEntry>& deepLinking::deepLinking_config() {
  using namespace userSDKManager;
  static const std::vector<LinkEntry> entries{
      {"game", "open", "shop", &open<&event_openGameMall>},
      {"game", "open", "packs", &open<&event_openRechargeView>},
      {"game", "open", "events", &open<&event_openEventCenterView>},
      {"game", "open", "mails", &open<&event_openMailView>},
      {"game", "open", "achievements", &open<&event_showAchievements>},
      {"game", "open", "notices", &open<&event_openNoticeBorad>},
  };
  return entries;
}
