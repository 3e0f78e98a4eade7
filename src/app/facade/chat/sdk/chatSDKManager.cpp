/*
 * Carries calls between the game and the phone's native chat. Outgoing data is packed into one
 * text by the `send` helpers and reaches the platform through `Call2SDK`. Incoming JSON enters at
 * `chatSDKManager_SDK2ClientCallBack`, which unpacks it, looks up the callback by name and either
 * runs it at once or holds it until `onEnterForegroundEvent`. State kept between calls is the list
 * of held callbacks and the data and handler of one dialog, which `ShowSDKDialog` stores and
 * `answerDialog` uses. Static objects register hooks and named operations, so other modules can
 * reach these functions without including the header.
 */
#include "app/facade/chat/sdk/chatSDKManager.h"

#include <utility>
#include <vector>

#include "app/common/device/coreHooks.h"
#include "app/common/device/deviceInfo.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/services/atLogin.h"
#include "app/facade/chat/sdk/chatDataClient.h"
#include "app/facade/native/sdkCall.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/chat/translateCtrl.h"
#include "app/state/player/settingCtrl.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"
#include "engine/system/native.h"

namespace {

constexpr NativeClass kChat{"ChatSDKManager", "ChatSDKManager"};

// One slot for the dialog on show: its `customData` and its handler stay on this side, and only
// the texts go to the native side.
Value dialogData, dialogCallBack;

// A delayed call, with its arguments already unpacked, so nothing is left to parse when the game
// returns to the foreground.
struct Held {
  void (*run)(const Table& args);
  Table args;
};
// Built at first use and never destroyed, so it works whatever the order of static initialisation
// and stays valid during exit.
std::vector<Held>& onEnterForegroundEventList() {
  static auto* held = new std::vector<Held>;
  return *held;
}

// ---- encoding data for the native side

void send(const char* method, const std::string& parameter) {
  chatSDKManager::Call2SDK({{"name", method}, {"args", Table{{"parameter", parameter}}}});
}
// Encodes twice: `data` becomes JSON text, and that text becomes the `parameter` of a second JSON
// record. The receiver has to parse two times. Missing data is replaced by an empty text before
// encoding.
void sendWrapped(const char* method, const Value& data) {
  const std::string inner = json::write(data.isNothing() ? Value("") : data);
  send(method, json::write(Table{{"parameter", inner}}));
}
// Encodes once as JSON and then for a URL, unlike `sendWrapped`, so the two formats can't be
// exchanged for the same method.
void sendEncoded(const char* method, const Value& data) {
  send(method, urlEncode(json::write(data)));
}
// The data is JSON text inside the JSON record. For id 7 and data {count = 3}, `parameter` is the
// text {"count":3}, and the record around it is then written as JSON and URL-encoded. `empty`
// decides whether an empty table in the data is written as a record or as a list.
void respond(const Value& requestId, const Table& data, json::Empty empty = json::Empty::Record) {
  sendEncoded("Response", Table{{"requestId", requestId}, {"parameter", json::write(data, empty)}});
}

// A copy of `data` with its parameter as text.
Table asPlain(const Table& data) {
  Table plain = data.copy();
  // Only a table is converted. A parameter that is text already stays as it is, as writing it
  // again would add a second layer of quotes.
  if (Value inner = data["parameter"]; inner.isTable()) plain.set("parameter", json::write(inner));
  return plain;
}

using namespace chatSDKManager;

const NativeCallback entry("chatSDKManager_SDK2ClientCallBack", &chatSDKManager_SDK2ClientCallBack);

// The value is of no use; its initialiser runs once at program start and fills the hooks through
// which common code reaches the native chat.
[[maybe_unused]] const bool isSet = [] {
  coreHooks().dismissNativeChat = [] { Dismiss(); };
  // The handler is added to a copy, so the caller's table stays unchanged. `answerDialog` passes
  // the button first and the custom data second; only the button is handed on, as an integer.
  sdkHooks().showChatDialog = [](const Table& question, Fn<void(int)> answered) {
    Table dialog = question.copy();
    dialog.set("callBackHandle", [answered](const Args& args) { answered(args[0].integer()); });
    ShowSDKDialog(dialog);
  };
  return true;
}();

// Runs at every login, as a logout ends its subscriptions.
const FeatureEntry<AtLogin> listen({[](Context&) { chatDataClient::get().init(); }});

// Operations that the chat's own modules call by name.
READER_OPERATION(chatSDKManager, AddMessage);
READER_OPERATION(chatSDKManager, Call2SDK);
READER_OPERATION(chatSDKManager, Dismiss);
READER_OPERATION(chatSDKManager, IsSDKOpened);
READER_OPERATION(chatSDKManager, OpenChat);
READER_OPERATION(chatSDKManager, QuitAlliance);
READER_OPERATION(chatSDKManager, ShowMsgTip);
READER_OPERATION(chatSDKManager, ShowSDKDialog);
READER_OPERATION(chatSDKManager, addTagMessage);
READER_OPERATION(chatSDKManager, chatSDKManager_MessageActionCallBack);
READER_OPERATION(chatSDKManager, cleanSystemNotice);
READER_OPERATION(chatSDKManager, isSDKVersion);
READER_OPERATION(chatSDKManager, openLBS);
READER_OPERATION(chatSDKManager, setAutoTranslationInfo);
READER_OPERATION(chatSDKManager, setLuckyPackInfo);
READER_OPERATION(chatSDKManager, setUnReadInfo);
// Reads the variable at each call, so callers get the current value and not the one at
// registration.
const ModuleOperation chatType("chatSDKManager", "currentChatType",
                               [](const Args&) { return Value(currentChatType); });

}  // namespace

bool chatSDKManager::isSDKVersion() { return false; }
bool chatSDKManager::IsSDKOpened() { return false; }
bool chatSDKManager::isNeedRefreshGame() { return true; }

// ---- to the native side

Value chatSDKManager::Call2SDK(const Table& call) {
  const std::string method = call["name"].text();
  const Value args = call["args"];
  // Stops before any native call. The caller gets an empty value even if it asked for a return
  // value.
  if (isDesktop()) return logNote("no native chat for " + method), Value();
  // Android gets exactly one entry, `parameter`: taken from `args` if that is a table, otherwise
  // `args` itself. Other entries of the table are dropped there, while iOS receives the whole
  // table.
  const Table arguments =
      isandroid() ? Table{{"parameter", args.isTable() ? args["parameter"] : args}} : args.table();
  if (call["hasReturnValue"].isTrue()) return askNative(kChat, method.c_str(), "", arguments);
  tellNative(kChat, method.c_str(), arguments);
  return {};
}

// Shows a tip on the game's side and sends nothing to the native chat; the argument is ignored.
void chatSDKManager::OpenChat(const Value&) { VornDShowMsgTip(i18n("SDK聊天已经启用!")); }
void chatSDKManager::Dismiss(const Value& data) { sendWrapped("Dismiss", data); }
void chatSDKManager::DismissLBS() { sendWrapped("DismissLBS", {}); }
void chatSDKManager::cleanMessages(const Value& data) { sendWrapped("cleanMessages", data); }

void chatSDKManager::RemoveAll() {
  Dismiss();
  cleanMessages();
}

// The data and handler are stored before the request goes out, so they are in place when the
// answer arrives. They overwrite those of an earlier dialog, whose handler then no longer runs.
void chatSDKManager::ShowSDKDialog(const Table& data) {
  dialogData = data["customData"];
  dialogCallBack = data["callBackHandle"];
  sendEncoded("ShowSDKDialog", Table{{"showMsg", data["showMsg"]},
                                     {"yesBtnTitle", data["yesBtnTitle"]},
                                     {"noBtnTitle", data["noBtnTitle"].text()}});
}
void chatSDKManager::answerDialog(const Value& btnEvent) {
  // A dialog without a handler is valid, and its answer is then ignored.
  if (dialogCallBack.isFunction()) dialogCallBack.call({btnEvent, dialogData});
}

// Sends the bare text, URL-encoded but without JSON around it.
void chatSDKManager::ShowMsgTip(const std::string& text) { send("ShowMsgTip", urlEncode(text)); }
void chatSDKManager::addTagMessage(const Table& data) { sendEncoded("AddTagMessage", data); }
void chatSDKManager::QuitAlliance(const Table& data) {
  send("QuitAlliance", json::write(asPlain(data)));
}
void chatSDKManager::cleanSystemNotice(const Table& data) {
  send("cleanSystemNotice", json::write(asPlain(data)));
}

void chatSDKManager::setAutoTranslationInfo() {
  Table languages;
  // The list maps a language to a flag; only the languages whose flag is true are sent. With {en =
  // true, fr = false} the result holds just "en".
  for (const auto& [language, isWanted] : module<settingCtrl>().getTLList())
    if (isWanted == true) languages.push(language.text());
  // If no language is wanted, `langsNeedToTrans` must still be a list, so an empty table is
  // written as [] here and not as {}.
  send("setAutoTranslationInfo",
       json::write(Table{{"targetLanguage", module<settingCtrl>().getTranslateLanguage()},
                         {"isAutoTranslation", module<translateCtrl>().isAutoTranslateOpen()},
                         {"langsNeedToTrans", languages}},
                   json::Empty::List));
}

void chatSDKManager::setPlayer() { sendEncoded("SetPlayer", getLordInfo()); }
void chatSDKManager::openLBS(const Value& data) { send("openLBS", json::write(data)); }
void chatSDKManager::addEffects(int effectType) {
  send("AddEffects", json::write(Table{{"effectType", effectType}}));
}
void chatSDKManager::clearEffects() { send("ClearEffects", ""); }

// Do nothing, as the client's own chat shows notices and messages.
void chatSDKManager::SendNotice(const Value&) {}
void chatSDKManager::AddMessage(const Value&) {}

void chatSDKManager::resetGameRefreshStatus() {
  // Goes to the native side directly and not through `Call2SDK`, as it has no parameter to fit to
  // the platform.
  if (isandroid()) tellNative(kChat, "resetGameRefreshStatus");
}

void chatSDKManager::setUnReadInfo(const Value& requestId, const Table& data) {
  respond(requestId, data);
}
void chatSDKManager::setLuckyPackInfo(const Value& requestId, const Table& data) {
  respond(requestId, data);
}
void chatSDKManager::setHornCountAndPrice(const Value& requestId, const Table& data) {
  respond(requestId, data);
}
void chatSDKManager::setPlayerInfo(const Value& requestId, const Table& playerInfo) {
  respond(requestId, playerInfo);
}
void chatSDKManager::setPopupItems(const Value& requestId, const Table& items) {
  // Items are a list, so no items must go out as [] and not as {}, which `respond` would write by
  // default.
  respond(requestId, items, json::Empty::List);
}

// ---- calls from the native side

void chatSDKManager::registCallBackFunc() {
  // iOS is handed the function itself here. The static `entry` above registers the same callback
  // by name.
  if (!isios()) return;
  tellNative(kChat, "registCallBackFunc", {{"sdk2ClientCallBack", [](const Args& args) {
                                              chatSDKManager_SDK2ClientCallBack(args[0]);
                                            }}});
}

// Runs the callback that the JSON text names. Its arguments may be JSON texts themselves; these are
// parsed first.
void chatSDKManager::chatSDKManager_SDK2ClientCallBack(const Value& text) {
  // Up to three layers are unpacked: the text itself, then `args` if it is URL-encoded JSON text,
  // then `parameter` if it is JSON text. Layers that arrive as tables already are used as they
  // are.
  const Value told = json::parse(text.text());
  if (!told.isTable()) return logNote("the native chat says something that is no JSON");
  Value args = told["args"];
  if (args.isText()) args = json::parse(urlDecode(args.text()));
  // The parsed parameter is set in a copy, so the received table isn't changed.
  Table arguments = args.table().copy();
  if (Value parameter = arguments["parameter"]; parameter.isText())
    arguments.set("parameter", json::parse(parameter.text()));
  // An unknown name is logged, while a known name without a function is silently accepted. Both
  // are sorted out before the delay is looked at, so each held call has a function to run.
  const Callback* callback = SDK2ClientCallBackListEnum(told["name"].text());
  if (!callback) return logNote("the native chat calls what isn't there");
  if (!callback->run) return;
  if (told["isDelay"] == true)
    return onEnterForegroundEventList().push_back({callback->run, arguments});
  callback->run(arguments);
}

void chatSDKManager::onEnterForegroundEvent() {
  // The list is emptied before the first callback runs. A callback may thus hold a further call
  // without disturbing this loop; that call waits for the next return to the foreground. Calls run
  // in the order in which they came.
  for (const Held& held : std::exchange(onEnterForegroundEventList(), {}))
    guarded([&] { held.run(held.args); });
}
