/*
 * Asks the native social classes for the player's friends and passes their answers on as game
 * messages. A request returns at once, and its answer comes later through a named native callback
 * that sends the matching message. On the desktop the answers are built from the realm's data but
 * take the same callbacks, so listeners see no difference. One table links the callback names with
 * the messages, and its indices serve as the kinds of answers throughout.
 */
#include "app/facade/native/facebookFriendModule.h"

#include "app/common/device/deviceInfo.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/facade/native/sdkCall.h"
#include "app/facade/native/userSDKManager.h"
#include "app/state/base/realmFile.h"
#include "engine/base/scheduler.h"
#include "engine/system/json.h"

namespace {

constexpr NativeClass kSocial{"AchievementModule", "KTBGameCenter"};

// An answer from the SDK: the names of its callback, and the message that the callback sends.
struct SdkAnswer {
  const char *android, *ios, *role;
  MessageName message;
};
// The position is the kind: 0 for friends who play, 1 for the first page of all friends, 2 for a
// following page. hear, callbacks and answerLocally rely on this order.
constexpr SdkAnswer kAnswers[] = {
    {"FacebookFriendModule_Android_BackJoinedFriends", "FacebookFriendModule_IOS_BackJoinedFriends",
     "funcJoinedFri", "MESSAGE_FACEBOOK_FLAGBACK_MSGARRIVED"},
    {"FacebookFriendModule_Android_BackAllFriends", "FacebookFriendModule_IOS_BackAllFriends",
     "funcAllFri", "MESSAGE_FACEBOOK_FLAGBACK_ALLFRIENDS"},
    {"FacebookFriendModule_Android_BackAllNextFriends",
     "FacebookFriendModule_IOS_BackAllNextFriends", "funcNextFri",
     "MESSAGE_FACEBOOK_FLAGBACK_ALLNEXTFRIENDS"},
};
constexpr const char* kAuthorized = "FacebookFriendModule_IOS_AuthorizeorBindBack";

// The kind is a template argument, so that each kind has its own plain function with the index
// built in.
template <int kind>
void hear(const Value& answer) {
  VornDSendMessage(kAnswers[kind].message, {{"redata", answer}});
}
const NativeCallback callbacks[] = {
    {kAnswers[0].android, &hear<0>},
    {kAnswers[0].ios, &hear<0>},
    {kAnswers[1].android, &hear<1>},
    {kAnswers[1].ios, &hear<1>},
    {kAnswers[2].android, &hear<2>},
    {kAnswers[2].ios, &hear<2>},
    {kAuthorized, [](const Value&) { facebookFriendModule::onEnterForeground(); }},
};

Value callable(const char* callback) {
  return [callback](const Args& args) { callFromNative(callback, args[0]); };
}

// ---- the desktop's friends

constexpr int kFriendsOnAPage = 6;
// The page last requested on the desktop, counted from 0.
int localPage = 0;

void answerLocally(int kind) {
  Table friends;
  int place = 0;
  for (const Value& known : realmFile::read("socialFriends")["friends"].table().values()) {
    // With 6 friends on a page, places 0 to 5 are page 0 and place 6 begins page 1. Kind 0 ignores
    // pages and picks by isPlaying. Past the last page the list is empty, but the flag is still 1.
    const int page = place++ / kFriendsOnAPage;
    if (kind == 0 ? known["isPlaying"].isTrue() : page == localPage)
      friends.set(known["fID"].text(), known);
  }
  // The text is written now and delivered by the scheduler, so the caller isn't answered in the
  // middle of its own request.
  Scheduler::main().after(0,
                          [kind, text = json::write(Table{{"flag", 1}, {"friendList", friends}})] {
                            callFromNative(kAnswers[kind].android, text);
                          });
}

}  // namespace

void facebookFriendModule::init() {
  if (!isios()) return;
  Table callables;
  for (const SdkAnswer& answer : kAnswers) callables.set(answer.role, callable(answer.ios));
  callables.set("funcAuthorizeorBind", callable(kAuthorized));
  tellNative(kSocial, "registFacebookCallBackFunc", callables);
}

void facebookFriendModule::getJoinedFriends() {
  if (isDesktop()) return answerLocally(0);
  tellNative(kSocial, "getFBJoinedFriends");
}

void facebookFriendModule::getFBAllFriends(bool isNext) {
  if (isDesktop()) {
    // A request without isNext starts again at page 0.
    localPage = isNext ? localPage + 1 : 0;
    return answerLocally(isNext ? 2 : 1);
  }
  tellNative(kSocial, isNext ? "getFBNextFriends" : "getFBAllFriends");
}

void facebookFriendModule::call4HelpFB(const std::string& message, const std::string& ids) {
  tellNative(kSocial, "call4HelpFB", {{"message", message}, {"friendsList", ids}});
}

void facebookFriendModule::authorize4FB() { tellNative(kSocial, "authorize4FB"); }

void facebookFriendModule::onEnterForeground() {
  VornDSendMessage("MESSAGE_FACEBOOK_FLAGBACK_TREASUREREAUTHORIZE");
}

void facebookFriendModule::recordInfo(const Table& record) {
  Table data;
  // Copies only these fields, and leaves out those that the record lacks.
  for (const char* field : {"type", "chestlv", "chestsc", "chestscMax", "ouid"})
    if (Value value = record[field]; !value.isNothing()) data.set(field, value);
  userSDKManager::logEvent(TDonEvent::facebook_treasure_log, data);
}
