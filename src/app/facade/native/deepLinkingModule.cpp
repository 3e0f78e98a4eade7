/*
 * Receives links from the phone, splits them and runs the first entry of `deepLinking_config` that
 * matches. A link is held in `url` until `handlURL` takes it. On iOS it is followed as soon as it
 * arrives; on Android it waits there until a request with `needWaiting` or a call of
 * `getUrlAndRun` asks for it.
 */
#include "app/facade/native/deepLinkingModule.h"

#include <utility>

#include "app/common/device/deviceInfo.h"
#include "app/common/services/atLogin.h"
#include "app/common/strings/textSplitting.h"
#include "app/facade/native/sdkCall.h"
#include "app/facade/native/userSDKManager.h"
#include "engine/base/log.h"

namespace {

constexpr NativeClass kLinks{"JavaUtils", "KTBGameCenter"};

// Returns the piece at index `place`, or "" if there is none.
std::string piece(std::string_view text, std::string_view separator, std::size_t place) {
  const std::vector<std::string> pieces = VornDStringsSplit(text, separator);
  return place < pieces.size() ? pieces[place] : "";
}

void linkHasCome(const Value& link) {
  deepLinking::url = link.text();
  deepLinking::handlURL(deepLinking::url);
}

const NativeCallback onAndroid("DeepLinking_Android_CallBackisDeepLinking", [](const Value& link) {
  deepLinking::url = link.text();
  // Taking the flag and clearing it in one step makes one request follow one link at most. If
  // nobody waits, the link stays in `url`.
  if (std::exchange(deepLinking::isWaiting, false)) deepLinking::handlURL(deepLinking::url);
});
const NativeCallback onIos("DeepLinking_Ios_CallBackisDeepLinking", &linkHasCome);

// No screen can open before the login, so the client asks for the link again afterwards.
const FeatureEntry<AtLogin> follow({[](Context&) { deepLinking::req4Link(true); }});

}  // namespace

void deepLinking::init() {
  if (isandroid()) tellNative(kLinks, "getAppLink");
  if (isios())
    tellNative(kLinks, "registDeepLinkingCallBackFunc",
               {{"deepLinkingCallBack", [](const Args& args) { linkHasCome(args[0]); }}});
}

void deepLinking::req4Link(bool needWaiting) {
  // The flag is set before the call, so that an answer which comes during the call already finds
  // it.
  isWaiting = needWaiting;
  tellNative(kLinks, "post2clientAppLink", {}, "callBack2ClientDeepLinking");
}

void deepLinking::getUrlAndRun() {
  if (isandroid()) handlURL(std::string(url));
}

// Runs the action of the link. Never logs the link itself, which may contain something private to
// the player.
void deepLinking::handlURL(std::string_view text) {
  if (text.empty()) return;
  // `text` may be a view of `url` itself. `takeApart` copies the parts into strings, so `url` can
  // be cleared afterwards, but `text` must not be used after that.
  const Link link = takeApart(text);
  url.clear();
  if (link.scheme.empty() || link.host.empty() || link.param.empty())
    return logNote("a link without scheme, host or word leads nowhere");
  for (const LinkEntry& entry : deepLinking_config())
    if (entry.scheme == link.scheme && entry.host == link.host && entry.param == link.param)
      return entry.work(link);
  logNote("nothing is known to open for a link");
}

deepLinking::Link deepLinking::takeApart(std::string_view text) {
  // For text that is all blanks, `find_last_not_of` returns `npos`, and adding 1 wraps to 0, which
  // leaves an empty text.
  text = text.substr(0, text.find_last_not_of(" \t\n\v\f\r") + 1);
  const std::string rest = piece(text, "://", 1), path = piece(rest, "/", 1);
  Link link;
  link.scheme = piece(text, "://", 0);
  link.host = piece(rest, "/", 0);
  link.param = piece(path, "?", 0);
  link.argList = piece(path, "?", 1);
  return link;
}

std::map<std::string, std::string> deepLinking::splitTheArgList(std::string_view argList) {
  std::map<std::string, std::string> arguments;
  if (argList.empty()) return arguments;
  for (const std::string& pair : VornDStringsSplit(argList, "&"))
    arguments[piece(pair, "=", 0)] = piece(pair, "=", 1);
  return arguments;
}

void deepLinking::log2server(const std::string& host, const std::string& event,
                             const std::string& eventID, const std::string& otherArg) {
  userSDKManager::logEvent(
      TDonEvent::ad_deeplinking,
      Table{{"host", host}, {"event", event}, {"eventID", eventID}, {"otherArg", otherArg}});
}
