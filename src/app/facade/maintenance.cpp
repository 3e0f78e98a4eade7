/*
 * Asks in two ways whether a kingdom is under maintenance, and opens the notice if it is. One way
 * posts a signed request and reads a status, the other fetches the notice's web page. Both settle
 * the kingdom and time before asking, so that the notice shown later uses the values of the
 * request.
 */
#include "app/facade/maintenance.h"

#include "app/common/gameMessageManager.h"
#include "app/common/gamePanelManager.h"
#include "app/common/httpRequests.h"
#include "app/common/language.h"
#include "app/common/mainSceneBase.h"
#include "app/common/msgBox.h"
#include "app/common/panelFactory.h"
#include "app/common/sdkHooks.h"
#include "app/common/serverConfig.h"
#include "app/common/settings.h"
#include "app/constdef/analyticsDef.h"
#include "app/facade/login.h"
#include "engine/clock.h"
#include "engine/digest.h"
#include "engine/json.h"
#include "engine/native.h"

namespace {

constexpr const char *kNotice = "commonMaintainView", *kAction = "getnotice", *kSource = "system";

Value kingdomOf(const Value& kid) {
  return kid.isNothing() ? VornDConfigGet("Game:LoginView:setKingdomID~integer") : kid;
}

void showNotice(const Value& kid, double time) {
  // Closing a notice that is still open keeps two answers from stacking two of them.
  if (basePanel* open = VornDSearchPanelFromManagerByName(kNotice)) open->closePanel();
  Handle<basePanel> notice = VornDCreatePanel(kNotice);
  notice->initData({time});
  notice->call("loadWeb", {VornDGetWebMaintainURL(kid, VornDGetDefaultLanguage())});
  notice->show();
  sdkHooks().logEvent(TDonEvent::server_maintain, {});
}

// The signature covers the very text that is sent.
std::string signedRequest(const Value& kid, double time) {
  const Table& config = gSvrConfig();
  // `data` is written to text once and put into the outer record as a string, not as a table.
  // Writing it a second time could change its form, and the signature would no longer match.
  std::string data = json::write(Table{{"action", kAction},
                                       {"appid", config["appId"]},
                                       {"kid", kid},
                                       {"lang", VornDGetDefaultLanguage()}});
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
  if (scene && !scene->hasLoginView()) VornDShowLoginView();
}

}  // namespace

// The result is false on both paths and says nothing about maintenance. The outcome comes later,
// through the notice or `noMaintainCallback`.
bool VornDPostCheckMaintain(const Value& kid, std::optional<double> time,
                            Fn<void()> noMaintainCallback) {
  if (Native::current().platform() == "mac") return false;
  Value kingdom = kingdomOf(kid);
  double now = time.value_or(deviceSeconds());
  auto answered = [=](const Value& answer) {
    if (answer["status"].num() == 1) {
      // The login view comes first, so that the notice is shown after the change of view.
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

void VornDHttpMaintainReq(const Value& kid, std::optional<double> time) {
  Value kingdom = kingdomOf(kid);
  double now = time.value_or(deviceSeconds());
  // A page is there when the answer is no record.
  auto answered = [=](const Value& answer) {
    if (answer.isNothing()) showNotice(kingdom, now);
  };
  VornDHttpRequest(answered, VornDGetWebMaintainURL(kingdom, VornDGetDefaultLanguage()));
}
