/*
 * Takes a voice message from the recorder to the chat, and from a tap to the speaker. A finished
 * recording appears in the chat at once as an echo, is uploaded, and is sent to the game when its
 * remote ID arrives. A tapped message plays from its local ID, or waits for its download first.
 * Uploads are tracked by local ID and downloads by remote ID, so the phone's callbacks can find
 * the chat again, and timers mark slow transfers. `setAudioTarget` must run before those callbacks
 * can arrive. While `isCapture_` is set, no message starts and playback doesn't bring the music
 * back.
 */
#include "app/facade/chat/chatAudioMgr.h"

#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/constdef/loginDef.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/chatSendMgr.h"
#include "app/facade/native/recordings.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/chat/chatroomCtrl.h"
#include "app/state/chat/mailCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/devices/audio.h"

CHAT_MANAGER(chatAudioMgr);

namespace {

constexpr double kAfterRecording = 0.01;

// Keeps a length within 1 to 59 seconds: 0 becomes 1, 30 stays, 75 becomes 59.
int messageLength(int seconds) { return std::clamp(seconds, 1, 59); }

// An empty result differs from every string, so a comparison with an ID also covers the case that
// nothing plays or waits.
std::optional<std::string> idOf(const std::optional<chatAudioMgr::Playback>& playback) {
  return playback ? std::optional(playback->audioId) : std::nullopt;
}

void tellFailure(const char* key) { VornDShowMsgTip(i18n(key), "#chat_voice.png"); }

}  // namespace

// ---- the messages' store

Ref<ChatRows> chatAudioMgr::rowsOf(const ChatPlace& place) const {
  return chatMgr<chatDataMgr>().getData(place);
}
void chatAudioMgr::setNetStatus(ChatRecord record, int netStatus) const {
  chatMgr<chatDataMgr>().setNetStatus(record, netStatus);
}
void chatAudioMgr::setPlayStatus(ChatRecord record, int playStatus) const {
  record.playStatus(playStatus);
  // A message that isn't on screen has no row, and then just the record changes.
  if (ChatRow* row = record.itemNode()) row->updatePlayStatus();
}
Value chatAudioMgr::channelInfo() const { return chatMgr<chatDataMgr>().getChatChannelInfo(); }
long long chatAudioMgr::newChatIndex() const { return chatMgr<chatSendMgr>().getNewChatIndex(); }
void chatAudioMgr::awaitCopy(const ChatPlace& place, long long chatIndex) const {
  chatMgr<chatSendMgr>().sendMsgTimeOutManage(chatIndex, place);
}

bool chatAudioMgr::deliver(const ChatRecord& record) const {
  return chatMgr<chatSendMgr>().deliver(record);
}

ChatRecord chatAudioMgr::addEcho(const ChatPlace& place, const Table& recording,
                                 long long chatIndex, const Value& alv, const Value& info) {
  ChatRecord echo =
      chatMgr<chatSendMgr>().createSendingMessage({.place = place,
                                                   .messageType = gChatTypeDef::chat_content_audio,
                                                   .message = recording,
                                                   .chatIndex = chatIndex,
                                                   .alv = alv});
  // The alliance chat needs no address. `info` may be nothing there, while `uploadAudio` has
  // already turned away mails and chat rooms without it.
  if (place.chatChannel != gChatChannel::ALLIANCE)
    echo.otherData({{"key", info["key"]}, {"target", info["target"]}, {"crid", info["crid"]}});
  chatMgr<chatDataMgr>().addChatData(
      {.place = place, .data = Table::list({echo}), .isWrapped = true, .isNeedScroll = true});
  return echo;
}

// The first voice message of the chat for which `meets` returns true; an empty record if there is
// none.
template <class Meets>
ChatRecord chatAudioMgr::findVoice(const ChatPlace& place, Meets meets) const {
  Ref<ChatRows> rows = rowsOf(place);
  // A chat without stored rows gives the same empty record as a search without a match, so callers
  // test just `table.isEmpty()`.
  if (!rows) return {};
  for (const ChatRecord& record : *rows)
    if (record.dataType() == gChatDataType::dataType_audio && meets(record)) return record;
  return {};
}
ChatRecord chatAudioMgr::voiceOf(const ChatPlace& place, const std::string& remoteId) const {
  // Finds messages that already have a remote ID. An echo gets its own in `sendAudioToGame` and is
  // searched by chat index until then.
  return findVoice(place, [&](const ChatRecord& record) {
    return record.customData()["audioId"].text() == remoteId;
  });
}

// ---- starting and clearing

void chatAudioMgr::cancel(Timers& timers) {
  // Clearing the map alone wouldn't stop the timers, and their functions would still run later.
  for (const auto& [id, timer] : timers) Scheduler::main().cancel(timer);
  timers.clear();
}

void chatAudioMgr::reset() {
  cancel(audioDelayShowLoading_);
  isCapture_ = false;
  forget();
}

void chatAudioMgr::forget() {
  // The timers are cancelled before the tables are emptied. `audioDelayShowLoading_` is left out
  // here, and `reset` cancels it.
  for (Timers* timers : {&audioUpLoadingTimer_, &audioDownLoadingTimer_, &audioPlayTimer_})
    cancel(*timers);
  audioTargets_.clear();
  tblUploadAudio_.clear();
  tblDownloadAudio_.clear();
  audioLen_.clear();
  tblCurPlayAudio_.reset();
  tblWaitPlayAudio_.reset();
  currentAudioLen_ = 1;
  resumeMusic();
}

void chatAudioMgr::registerMessageListener() {
  // Removing the listener first keeps a repeated call from subscribing twice.
  removeMessageListener();
  VornDAddMessage(this, "MESSAGE_MAINSCEN_GOTO_FOREG_BACK_GROUD",
                  [this](const Table& m) { gotoForeBackGroud(m["groudType"].integer()); });
}

void chatAudioMgr::setAudioTarget() {
  using Transfer = userSDKManager::RecTransfer;
  // The three functions keep a plain `this`, so the manager has to live as long as they can be
  // called.
  userSDKManager::setAudioTarget(
      {.stopCapture = [this](const std::string& id) { userSDKManager_stopCaptureCallBack(id); },
       .uploadRec =
           [this](const Transfer& t) {
             userSDKManager_uploadRecCallBack(t.finished, t.localIdentifier, t.remoteIdentifier);
           },
       .downloadRec =
           [this](const Transfer& t) {
             userSDKManager_downloadRecCallBack(t.finished, t.localIdentifier, t.remoteIdentifier);
           }});
}

// Calls `act` after `seconds`. Cancels the previous timer of the id, if one is still running.
void chatAudioMgr::arm(Timers& timers, const std::string& id, double seconds, Fn<void()> act) {
  // The exchange leaves 0, meaning no timer, in the map, and creates the entry if the ID is new.
  Scheduler::main().cancel(std::exchange(timers[id], 0));
  // The function refers to the map itself, so `timers` has to be one of the members, not a local
  // map. It drops its entry before it calls `act`, so `act` may arm the same ID again.
  timers[id] = Scheduler::main().after(seconds, [&timers, id, act] {
    timers.erase(id);
    act();
  });
}

// ---- during a recording

int chatAudioMgr::getAudioLenByLocalId(const std::string& localId) const {
  auto found = audioLen_.find(localId);
  // An unknown recording counts as one second long, which is also the value that
  // `currentAudioLen_` starts with.
  return found == audioLen_.end() ? 1 : found->second;
}

void chatAudioMgr::pauseMusic() {
  // The flag makes repeated calls harmless: two pauses in a row stop the music once, and a single
  // `resumeMusic` brings it back.
  if (!std::exchange(isMusicPaused_, true)) Audio::current().pauseMusic();
}
void chatAudioMgr::resumeMusic() {
  if (std::exchange(isMusicPaused_, false)) Audio::current().resumeMusic();
}

// Returns the node that was removed and the one that is now on top. Both are nothing if the stack
// was empty, and `next` is nothing after the last one.
chatAudioMgr::Popped chatAudioMgr::popAudioTarget() {
  Popped popped{getCurrentAudioTarget()};
  if (!audioTargets_.empty()) audioTargets_.pop_back();
  popped.next = getCurrentAudioTarget();
  return popped;
}
Value chatAudioMgr::getCurrentAudioTarget() const {
  return audioTargets_.empty() ? Value() : audioTargets_.back();
}

// ---- sending

void chatAudioMgr::userSDKManager_stopCaptureCallBack(const std::string& recIdentifier) {
  // An empty ID means that there is no recording to send, so the player gets a tip and nothing is
  // uploaded.
  if (recIdentifier.empty()) {
    VornDShowMsgTip(i18n("common_text_2051"),
                    isOlder() ? "#chat_voice.png" : "#icon_liaotian_yuyin.png");
    return;
  }
  Value info = channelInfo();
  // If no chat is open, the recording is dropped silently.
  if (info.isNothing()) return;
  ChatPlace place{.chatChannel = info["chatChannel"].integer(), .key = info["key"]};
  // The length is read now and not in the timer's function, because the next recording may change
  // `currentAudioLen_` before that runs.
  Table recording{{"audioLen", messageLength(currentAudioLen_)}, {"localAudioId", recIdentifier}};
  Scheduler::main().after(kAfterRecording,
                          [this, place, recording] { uploadAudioCallback(place, recording); });
}

void chatAudioMgr::uploadAudioCallback(const ChatPlace& param, const Table& recording) {
  std::string localId = recording["localAudioId"].text();
  // The order matters: the echo, the entry in `tblUploadAudio_` and the length have to be there
  // before the upload starts, since its callback looks them up. In a channel without voice
  // messages there is no entry, and `sendAudioToGame` then ignores the result.
  uploadAudio(param, recording);
  addAudioIdAndLen(localId, recording["audioLen"].integer());
  userSDKManager::uploadRec(localId);
}

void chatAudioMgr::uploadAudio(const ChatPlace& param, const Table& recording, bool hasRank) {
  Value info = channelInfo(), alv;
  ChatPlace place = param;
  switch (param.chatChannel) {
    case gChatChannel::ALLIANCE:
      // The sender's rank goes with messages to the alliance, unless the caller leaves it out.
      if (hasRank) alv = module<memberMgr>().getOwnMember().minfo().rank();
      break;
    case gChatChannel::MAIL:
    case gChatChannel::CHATROOM:
      if (info.isNothing()) return;
      // Mails and chat rooms use the key of the chat that is open at this moment.
      place.key = info["key"];
      break;
    default:
      // Other channels have no voice messages, so neither an echo nor a timer is made.
      return;
  }
  long long chatIndex = newChatIndex();
  addEcho(place, recording, chatIndex, alv, info);
  std::string localId = recording["localAudioId"].text();
  // The chat index is what finds the echo again, because it has no remote ID until the upload
  // ends.
  tblUploadAudio_[localId] = {place, chatIndex};
  uploadAudioTimeOutManage(place, chatIndex, localId);
}

void chatAudioMgr::uploadAudioTimeOutManage(const ChatPlace& param, long long chatIndex,
                                            const std::string& localAudioId) {
  arm(audioUpLoadingTimer_, localAudioId, gChatCheckOutTime::chatAudioUpLoading,
      [this, param, chatIndex] {
        // The echo is searched again when the time is up, and only if it is still uploading does
        // it get the warning. The entry in `tblUploadAudio_` stays, so an upload that ends late is
        // still sent.
        ChatRecord record = findVoice(param, [&](const ChatRecord& r) {
          return r.chatIndex() == chatIndex && netStatusOf(r) == gChatNetStatus::uploading;
        });
        if (!record.table.isEmpty()) setNetStatus(record, gChatNetStatus::warn_uploading);
      });
}

void chatAudioMgr::userSDKManager_uploadRecCallBack(bool finished,
                                                    const std::string& localIdentifier,
                                                    const std::string& remoteIdentifier) {
  // A failed upload just shows a tip here. The timer keeps running, and it is what puts the
  // warning on the message.
  if (!finished || remoteIdentifier.empty()) return tellFailure("common_text_2094");
  sendAudioToGame({{"audioLen", messageLength(getAudioLenByLocalId(localIdentifier))},
                   {"audioId", remoteIdentifier},
                   {"localAudioId", localIdentifier}});
}

Table chatAudioMgr::wrapSendAudioContent(const Value& audioId, int audioLen, long long chatIndex) {
  return {{"audioLen", audioLen}, {"audioId", audioId}, {"chatIndex", chatIndex}};
}

void chatAudioMgr::sendAudioToGame(const Table& result) {
  auto found = tblUploadAudio_.find(result["localAudioId"].text());
  if (found == tblUploadAudio_.end()) return;
  // This copies the entry, so the place and index remain valid after `found` is erased below.
  auto [place, chatIndex] = found->second;
  ChatRecord record = findVoice(place, [&, index = chatIndex](const ChatRecord& r) {
    // The warning counts as well as the normal state, so a slow upload that succeeds after all is
    // sent.
    return r.chatIndex() == index && (netStatusOf(r) == gChatNetStatus::uploading ||
                                      netStatusOf(r) == gChatNetStatus::warn_uploading);
  });
  if (record.table.isEmpty()) return;
  tblUploadAudio_.erase(found);
  setNetStatus(record, gChatNetStatus::sending);
  // The remote ID has to be in the custom data, because `voiceOf` compares it there.
  record.customData().table().set("audioId", result["audioId"]);
  record.audioId(result["audioId"]);
  // The wait for the server's copy starts before the sending. If there is nobody to send to, the
  // warning appears right away instead of after that wait.
  awaitCopy(place, chatIndex);
  if (!deliver(record)) setNetStatus(record, gChatNetStatus::warn_sending);
}

void chatAudioMgr::sendSimulated(const std::string& audioId, int seconds) {
  Value info = channelInfo();
  if (info.isNothing()) return;
  Table recording{{"audioLen", messageLength(seconds)}, {"localAudioId", audioId}};
  // No upload takes place: the echo is added and then completed at once by `sendAudioToGame`. In
  // team status the rank is left out.
  uploadAudio({.chatChannel = info["chatChannel"].integer(), .key = info["key"]}, recording,
              !worldMapDefine::isInTeamStatus());
  // One ID serves as both the local and the remote one. The local one finds the entry that
  // `uploadAudio` has just made.
  recording.set("audioId", audioId);
  sendAudioToGame(recording);
}

// ---- playing

bool chatAudioMgr::isLoading(int netStatus) {
  // A download with a warning still counts as loading. Taps on it are ignored, and its sound is
  // still accepted if it arrives late.
  return netStatus == gChatNetStatus::downloading || netStatus == gChatNetStatus::warn_downloading;
}
std::optional<std::string> chatAudioMgr::getCurPlayAudioId() const {
  return idOf(tblCurPlayAudio_);
}
std::optional<std::string> chatAudioMgr::getCurWaiPlayAudioId() const {
  return idOf(tblWaitPlayAudio_);
}

void chatAudioMgr::playOrStop(ChatRecord record) {
  if (isSending(record) || isLoading(record)) return;
  Value voice = record.customData();
  std::string localId = voice["localAudioId"].text(), remoteId = voice["audioId"].text();
  // The second tap on a playing message stops it. The ID is compared too, so a status left over in
  // another record doesn't stop the current sound.
  if (record.playStatus() == gPlayStatus::playing_audio && getCurPlayAudioId() == remoteId) {
    stopCurPlayAudio();
    return cleanWaitPlayAudio();
  }
  if (record.readStatus() == gChatReadStatus::unread) {
    // The record is marked as read before the server is told, so the next tap doesn't report it
    // again.
    record.readStatus(gChatReadStatus::normal);
    if (ChatRow* row = record.itemNode()) row->updateReadStatus();
    reqReadAudio(record);
  }
  if (localId.empty() && remoteId.empty()) return tellFailure("common_text_2089");
  Playback playback{
      {record.chatChannel(), record.chatSet(), record.key()}, localId, remoteId, record};
  // A new tap replaces the message that was waiting. The earlier download goes on, but its sound
  // won't start by itself.
  cleanWaitPlayAudio();
  if (!localId.empty()) return playAudio(playback);

  // The loading mark only appears if the download takes a while.
  record.netStatus(gChatNetStatus::downloading);
  // The row is redrawn just if the message is still downloading when this timer fires, so quick
  // downloads show no mark.
  arm(audioDelayShowLoading_, remoteId, gChatCheckOutTime::chatAudioDelayShowLoading,
      [this, place = playback.param, remoteId] {
        ChatRecord loading = voiceOf(place, remoteId);
        if (loading.netStatus() != gChatNetStatus::downloading) return;
        if (ChatRow* row = loading.itemNode()) row->updateNetStatus();
      });
  // The waiting message and the entry in `tblDownloadAudio_` have to be saved before the download
  // starts, because its callback reads both.
  saveWaitPlayAudio(playback);
  downloadAudioTimeOutManage(playback.param, remoteId);
  userSDKManager::downloadRec(remoteId);
}

void chatAudioMgr::playAudio(Playback playback) {
  // The previous message has to stop before `tblCurPlayAudio_` is overwritten, since stopping
  // reads its ID and record. It stops even during a recording, but then the new one doesn't start.
  stopCurPlayAudio();
  if (isCapture_) return;
  // The length sets the timer that ends the playback: 12 gives 12 seconds, and a missing or zero
  // length gives 1.
  double length = playback.itemData.customData()["audioLen"].num();
  tblCurPlayAudio_ = playback;
  setPlayStatus(playback.itemData, gPlayStatus::playing_audio);
  pauseMusic();
  userSDKManager::playOrStop(playback.localAudioId);
  // No callback reports the end of the sound, so a timer does.
  arm(audioPlayTimer_, playback.audioId, length > 0 ? length : 1,
      [this, place = playback.param, id = playback.audioId] { playEnded(place, id); });
}

void chatAudioMgr::playEnded(const ChatPlace& param, const std::string& remoteId) {
  // A timer that belongs to a message which is no longer the current one changes nothing.
  if (getCurPlayAudioId() != remoteId) return;
  // The record is copied first, because the reset destroys the entry that holds it.
  ChatRecord record = tblCurPlayAudio_->itemData;
  tblCurPlayAudio_.reset();
  setPlayStatus(record, gPlayStatus::normal);
  // The music stays paused during a recording, even though the message has ended.
  if (!isCapture_) resumeMusic();
}

void chatAudioMgr::stopCurPlayAudio() {
  if (!tblCurPlayAudio_) {
    // The older chat may have a sound running that isn't tracked here, so the phone is told to
    // stop anyway.
    if (isOlder()) userSDKManager::stopPlay();
    return;
  }
  // The entry is taken out first, so nothing counts as playing while the rest of the state is
  // cleaned up.
  Playback playback = *std::exchange(tblCurPlayAudio_, std::nullopt);
  if (playback.itemData.playStatus() == gPlayStatus::playing_audio)
    setPlayStatus(playback.itemData, gPlayStatus::normal);
  // The end timer goes with the sound; `find` is used so that a missing ID doesn't add an entry.
  if (auto timer = audioPlayTimer_.find(playback.audioId); timer != audioPlayTimer_.end()) {
    Scheduler::main().cancel(timer->second);
    audioPlayTimer_.erase(timer);
  }
  userSDKManager::stopPlay();
  if (!isCapture_) resumeMusic();
}

void chatAudioMgr::downloadAudioTimeOutManage(const ChatPlace& param, const std::string& remoteId) {
  // The callback reports just the IDs, so the chat of the message is kept here. The entry outlives
  // the warning below, which lets a late download find its message.
  tblDownloadAudio_[remoteId] = param;
  arm(audioDownLoadingTimer_, remoteId, gChatCheckOutTime::chatAudioDownLoading,
      [this, param, remoteId] {
        ChatRecord record = voiceOf(param, remoteId);
        if (record.netStatus() == gChatNetStatus::downloading)
          setNetStatus(record, gChatNetStatus::warn_downloading);
      });
}

void chatAudioMgr::userSDKManager_downloadRecCallBack(bool finished,
                                                      const std::string& localIdentifier,
                                                      const std::string& remoteIdentifier) {
  // The entry and the timer are left alone after a failure, so the message still gets its warning
  // when the time is up.
  if (!finished || localIdentifier.empty() || remoteIdentifier.empty())
    return tellFailure("common_text_2089");
  auto found = tblDownloadAudio_.find(remoteIdentifier);
  if (found == tblDownloadAudio_.end()) return;
  ChatPlace place = found->second;
  tblDownloadAudio_.erase(found);
  ChatRecord record = findVoice(place, [&](const ChatRecord& r) {
    // Messages with a warning are included. One that has left the loading state is passed over.
    return isLoading(r) && r.customData()["audioId"].text() == remoteIdentifier;
  });
  if (record.table.isEmpty()) return;
  // The local id is only valid on this device, so it is set in a copy: the data of a voice message
  // in a mail belongs to the stored mail.
  Table voice = record.customData().table().copy();
  voice.set("localAudioId", localIdentifier);
  record.customData(voice);
  // This also disarms the two timers of the download: they still fire, but do nothing unless the
  // status is `downloading`.
  setNetStatus(record, gChatNetStatus::normal);
  // Doesn't play the message if the player has scrolled away from it.
  if (!record.itemNode() || getCurWaiPlayAudioId() != remoteIdentifier) return;
  cleanWaitPlayAudio();
  playAudio({place, localIdentifier, remoteIdentifier, record});
}

void chatAudioMgr::reqReadAudio(const ChatRecord& record) {
  // Each channel is told in its own way: the alliance by `msgID`, a chat room by its `crid` and
  // `msgid`, a mail by its `mid`. A mail without one, like any other channel, reports nothing.
  Table message = record.serverMsg();
  switch (record.chatChannel()) {
    case gChatChannel::ALLIANCE:
      return void(
          module<chatCtrl>().reportAllianceChatMsgStatus(message["msgID"], gMsgStatus::READ));
    case gChatChannel::MAIL:
      if (Value mid = record.mail()["property"]["mid"]; !mid.isNothing())
        module<mailCtrl>().viewVoiceMsg(mid);
      return;
    case gChatChannel::CHATROOM:
      return void(module<chatroomCtrl>().reqChatRoomReportChatMsgStatus(
          message["chatroom"]["crid"], message["msgid"], gMsgStatus::READ));
  }
}

void chatAudioMgr::gotoForeBackGroud(int groudType) {
  // Only the move to the background matters. Coming back doesn't restart the sound, and since the
  // waiting message is dropped, a download that ends meanwhile doesn't start playing.
  if (groudType != GOTO_BACK_GROUD) return;
  stopCurPlayAudio();
  cleanWaitPlayAudio();
}
