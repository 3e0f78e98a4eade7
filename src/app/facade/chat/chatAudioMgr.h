// Voice messages in the alliance chat, mails and chat rooms: uploads and sends recordings,
// downloads and plays messages. Only one message plays at a time, and the music pauses for it.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatMgrs.h"
#include "engine/base/scheduler.h"

class chatAudioMgr : public chatBaseMgr {
 public:
  void reset() override;
  // Like `reset`, but doesn't end a recording, and doesn't cancel the timers that show loading
  // marks.
  void forget();
  void registerMessageListener() override;
  // Subscribes to the phone's callbacks for recordings and transfers.
  void setAudioTarget();

  // ---- for the input bar, while it records

  void setIsCapture(bool isCapture) { isCapture_ = isCapture; }
  bool getIsCapture() const { return isCapture_; }
  void resetCurrentAudioLen() { currentAudioLen_ = 1; }
  void setCurrentAudioLen(int seconds) { currentAudioLen_ = seconds; }
  int getCurrentAudioLen() const { return currentAudioLen_; }
  void addAudioIdAndLen(const std::string& localId, int seconds) { audioLen_[localId] = seconds; }
  void delAudioIdAndLen(const std::string& localId) { audioLen_.erase(localId); }
  int getAudioLenByLocalId(const std::string& localId) const;
  void pauseMusic();
  void resumeMusic();

  // The nodes of the input bars that show a recording, as a stack with the latest on top.
  void pushAudioTarget(const Value& target) { audioTargets_.push_back(target); }
  struct Popped {
    Value target, next;
  };
  Popped popAudioTarget();
  Value getCurrentAudioTarget() const;

  // ---- sending

  // `recording` is {audioLen, localAudioId}.
  void uploadAudioCallback(const ChatPlace& param, const Table& recording);
  void uploadAudioTimeOutManage(const ChatPlace& param, long long chatIndex,
                                const std::string& localAudioId);
  void sendAudioToGame(const Table& result);
  // Sends a silent voice message to the open chat, for devices without a recorder.
  void sendSimulated(const std::string& audioId, int seconds);
  static Table wrapSendAudioContent(const Value& audioId, int audioLen, long long chatIndex);

  // ---- playing

  void playOrStop(ChatRecord record);
  void stopCurPlayAudio();
  struct Playback {
    ChatPlace param = {};
    std::string localAudioId = {}, audioId = {};
    ChatRecord itemData = {};
  };
  bool hasCurPlayAudio() const { return tblCurPlayAudio_.has_value(); }
  std::optional<std::string> getCurPlayAudioId() const;
  // The voice message that the player tapped and that plays as soon as its sound is downloaded.
  void saveWaitPlayAudio(Playback entry) { tblWaitPlayAudio_ = std::move(entry); }
  void cleanWaitPlayAudio() { tblWaitPlayAudio_.reset(); }
  bool hasCurWaitPlayAudio() const { return tblWaitPlayAudio_.has_value(); }
  std::optional<std::string> getCurWaiPlayAudioId() const;
  void downloadAudioTimeOutManage(const ChatPlace& param, const std::string& remoteId);
  static bool isSending(const ChatRecord& record) { return record.isUnsent(); }
  bool isLoading(const ChatRecord& record) const { return isLoading(netStatusOf(record)); }
  static bool isLoading(int netStatus);

  // ---- the phone's callbacks

  void userSDKManager_stopCaptureCallBack(const std::string& recIdentifier);
  void userSDKManager_uploadRecCallBack(bool finished, const std::string& localIdentifier,
                                        const std::string& remoteIdentifier);
  void userSDKManager_downloadRecCallBack(bool finished, const std::string& localIdentifier,
                                          const std::string& remoteIdentifier);

 protected:
  // ---- where the messages are kept, and how they show their state; the older chat overrides this
  virtual Ref<ChatRows> rowsOf(const ChatPlace& place) const;
  virtual int netStatusOf(const ChatRecord& record) const { return record.netStatus(); }
  virtual void setNetStatus(ChatRecord record, int netStatus) const;
  virtual void setPlayStatus(ChatRecord record, int playStatus) const;
  virtual Value channelInfo() const;  // describes the chat that is open
  virtual ChatRecord addEcho(const ChatPlace& place, const Table& recording, long long chatIndex,
                             const Value& alv, const Value& info);
  virtual long long newChatIndex() const;
  virtual void awaitCopy(const ChatPlace& place, long long chatIndex) const;
  virtual bool deliver(const ChatRecord& record) const;  // false if there is nobody to send it to
  virtual void playAudio(Playback playback);
  virtual bool isOlder() const { return false; }

  std::optional<Playback> tblCurPlayAudio_, tblWaitPlayAudio_;

 private:
  struct Upload {
    ChatPlace param;
    long long chatIndex;
  };
  using Timers = std::map<std::string, TimerId>;
  static void cancel(Timers& timers);
  void arm(Timers& timers, const std::string& id, double seconds, Fn<void()> act);
  void uploadAudio(const ChatPlace& param, const Table& recording, bool hasRank = true);
  template <class Meets>
  ChatRecord findVoice(const ChatPlace& place, Meets meets) const;
  ChatRecord voiceOf(const ChatPlace& place, const std::string& remoteId) const;
  void playEnded(const ChatPlace& param, const std::string& remoteId);
  void reqReadAudio(const ChatRecord& record);
  void gotoForeBackGroud(int groudType);

  std::vector<Value> audioTargets_;
  std::map<std::string, Upload> tblUploadAudio_;       // by local id
  std::map<std::string, ChatPlace> tblDownloadAudio_;  // by remote id
  Timers audioUpLoadingTimer_, audioDownLoadingTimer_, audioPlayTimer_, audioDelayShowLoading_;
  std::map<std::string, int> audioLen_;  // seconds, by local id
  int currentAudioLen_ = 1;
  bool isCapture_ = false;
  bool isMusicPaused_ = false;
};
