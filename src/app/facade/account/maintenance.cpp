/*
 * Asks a web service whether a kingdom is under maintenance and, if so, shows its notice as a web
 * page in a panel. One check posts a signed JSON request and acts on the status in the answer,
 * returning the player to the login where needed; the other fetches the notice's page itself and
 * only decides whether to show it. Both fix the kingdom and the time before sending, so the notice
 * uses the same values as the request.
 */
#include "app/facade/account/maintenance.h"

#include "app/common/device/httpRequests.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/device/serverConfig.h"
#include "app/common/device/settings.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/language.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/mainSceneBase.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/analyticsDef.h"
#include "app/facade/account/login.h"
#include "engine/system/clock.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"
#include "engine/system/native.h"

namespace {

constexpr const char *kNotice = "commonMaintainView", *kAction = "getnotice", *kSource = "system";

KingdomId kingdomOf(KingdomId kid) {
  if (!kid.isNothing()) return kid;
  return VornDConfigGet("Game:LoginView:setKingdomID~integer");
}

void showNotice(KingdomId kid, double time) {
  // An open notice is replaced, so repeated checks don't stack several on top of each other.
  if (basePanel* open = VornDSearchPanelFromManagerByName(kNotice)) open->closePanel();
  Handle<basePanel> notice = VornDCreatePanel(kNotice);
  notice->initData({time});
  notice->call("loadWeb", {VornDGetWebMaintainURL(kid, VornDGetDefaultLanguage())});
  notice->show();
  sdkHooks().logEvent(TDonEvent::server_maintain, {});
}

// The request to the service. Its signature covers exactly the text in `data`.
std::string signedRequest(KingdomId kid, double time) {
  const Table& config = gSvrConfig();
  std::string data = json::write(Table{{"action", kAction},
                                       {"appid", config["appId"]},
                                       {"kid", kid},
                                       {"lang", VornDGetDefaultLanguage()}});
  // The parts are joined without separators and in this order: for the time 100, the text is
  // getnotice100, then `data`, then system, then the key. `data` is therefore written once and
  // embedded below as a string; writing its table again could change the text and break the
  // signature.
  std::string signature =
      md5(kAction + numberText(time) + data + kSource + config["maintainKey"].text());
  return urlEncode(json::write(Table{{"action", kAction},
                                     {"createtime", time},
                                     {"data", data},
                                     {"source", kSource},
                                     {"sign", signature}}));
}

void leaveGame() {
  MainSceneBase* scene = MainSceneBase::running();
  // A player who is already at the login view stays there, since showing it again would tear down
  // and restart the login.
  if (scene && !scene->hasLoginView()) VornDShowLoginView();
}

}  // namespace

bool VornDPostCheckMaintain(KingdomId kid, std::optional<double> time,
                            Fn<void()> noMaintainCallback) {
  // On a Mac no request is sent, so neither a notice nor MESSAGE_NO_MAINTAIN nor the callback
  // follows.
  if (Native::current().platform() == "mac") return false;
  Value kingdom = kingdomOf(kid);
  double now = time.value_or(deviceSeconds());
  auto answered = [=](const Value& answer) {
    if (answer["status"].num() == 1) {
      // Leaving comes first because VornDShowLoginView removes all panels from the manager, and
      // would take the notice with them.
      leaveGame();
      return showNotice(kingdom, now);
    }
    VornDSendMessage("MESSAGE_NO_MAINTAIN");
    noMaintainCallback();
  };
  VornDHttpRequest(answered, gSvrConfig()["webMaintainURLEx"].text(), "POST",
                   signedRequest(kingdom, now));
  return false;
}

void VornDHttpMaintainReq(KingdomId kid, std::optional<double> time) {
  Value kingdom = kingdomOf(kid);
  double now = time.value_or(deviceSeconds());
  // If there is a notice, the answer is its web page. That isn't JSON, so `answer` is nothing.
  auto answered = [=](const Value& answer) {
    if (answer.isNothing()) showNotice(kingdom, now);
  };
  VornDHttpRequest(answered, VornDGetWebMaintainURL(kingdom, VornDGetDefaultLanguage()));
}
