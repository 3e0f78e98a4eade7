// A row of the older chat. It has a box for each kind of message, which is reused for the next
// message of that kind.
#pragma once

#include "app/facade/chat/older/chatData.h"
#include "app/game/chat/chatRooms/older/chatMessageBoxes.h"
#include "app/game/chat/chatRooms/older/chatSystemInfoBox.h"

class chatDateBox : public baseView {
 public:
  void initWithData(const ChatRecord& record);
  double getItemWidth() const { return 600; }
  double getItemHeight() const { return 90; }

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  Text* text_date_ = nullptr;
};

class chatItemView : public baseView, public ChatRow, public OldChatRow {
 public:
  void initWithData(ChatRecord record);
  double getItemWidth() const { return itemWidth_; }
  double getItemHeight() const { return itemHeight_; }
  std::optional<Size> getLabelSize() const;  // nothing if no text is shown

  // ---- the translation and the original text. The list is laid out again, unless
  // `ignoreUpdateScroll` leaves this to the caller
  void toggleTranslate(bool ignoreUpdateScroll = false, bool isAutoTranslate = false);
  void showTranslate(bool ignoreUpdateScroll, bool isAutoTranslate) override;
  void showOrigin(bool ignoreUpdateScroll = false);
  void reInit(bool ignoreUpdateScroll = false) override;

  // ---- marks, which the store and the managers show and hide
  void hideTip() override;
  void showSending() override;
  void hideSending() override;
  void showWaring() override;
  void hideWarning();
  void showTranslateStatus() override;
  void hideTranslateStatus() override;
  void showUploading() { showSending(); }
  void hideUploading() override { hideSending(); }
  void showWarnUploading() override { showWaring(); }
  void hideWarnUploading() override { hideWarning(); }
  void showDownloading() override { showSending(); }
  void hideDownloading() override { hideSending(); }
  void showWarnDownloading() override { showWaring(); }
  void hideWarnDownloading() override { hideWarning(); }
  void playAudio() override;
  void stopPlayAudioAnim() override;
  void updateNetStatus() override;
  void updateWarnStatus();
  void updatePlayStatus() override;
  void updateReadStatus() override;

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  template <class Box>
  void show(Handle<Box>& box);
  void setShowTranslate(bool isShown);
  void layOutAgain(bool ignoreUpdateScroll);

  ChatRecord itemData_;
  double itemWidth_ = 600, itemHeight_ = 0;
  Handle<chatDateBox> chatDateBoxNode_;
  Handle<chatEmotionBox> chatEmotionBoxNode_;
  Handle<chatNormalBox> chatNormalBoxNode_;
  Handle<chatSystemInfoBox> chatSysBoxNode_;
};
