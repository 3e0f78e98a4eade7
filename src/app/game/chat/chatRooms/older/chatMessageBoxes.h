// A message in a row of the older chat: the head, the name, the content, and marks for the status
// of the message.
#pragma once

#include <optional>
#include <string>

#include "app/facade/players/playerAvatarBox.h"
#include "app/game/chat/chatRooms/older/playerChatParts.h"
#include "engine/widgets/button.h"

struct Touch;

class chatMessageBox : public baseView {
 public:
  double getItemWidth() const { return node().width(); }
  double getItemHeight() const { return node().height(); }

  // Showing the spinner hides the warning button, and the other way round.
  void showSending();
  void hideSending();
  void showWaring();
  void hideWarning();
  void updateNetStatus();
  void updateWarnStatus();

 protected:
  static constexpr double kWidth = 600;
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

  // Puts head, name and content on the writer's side, below a crown when there is one.
  void arrange(playerChatPart& content, bool hasCrown);
  void placeOnSide(Node& part, double fromEdge, double y);
  // Places a mark at that distance from the row's edge on the writer's side.
  void placeMark(Node& mark, double fromEdge, double y);
  // The mark's position, measured from the row's edge on the writer's side.
  virtual Point iconTipPos() const = 0;
  virtual playerChatPart& content() const = 0;
  virtual void tapped(bool isOnHead) = 0;
  virtual bool showsTransfer(int netStatus) const = 0;
  virtual bool showsWarning(int warnStatus) const = 0;
  virtual void btnReSend() = 0;
  void confirmSend();
  void askMenu();
  void ask(const char* question, Fn<void()> confirmed);
  bool isOwn() const;

  ChatRecord itemData_;
  Handle<playerAvatarBox> avatar_;
  Handle<playerNameBox> name_;

 private:
  void onChatPanel(const Touch& touch);
  void resend();
  Image* imgSending_ = nullptr;
  Button* btnWarning_ = nullptr;
};

// Texts, voice messages, red packets, shares, reports.
class chatNormalBox : public chatMessageBox {
 public:
  void initWithData(ChatRecord record);
  Size getLabelSize() const { return content_->getLabelSize(); }

  void showPlayAudioAnim() { content_->showPlayAudioAnim(); }
  void stopPlayAudioAnim() { content_->stopPlayAudioAnim(); }
  void showAudioUnRead();
  void hideAudioUnRead();
  void showTranslateStatus();
  void hideTranslateStatus();
  void updateNetStatus();
  void updatePlayStatus();
  void udpateReadStatus();

 protected:
  void ctor(const Args& params) override;
  playerChatPart& content() const override { return *content_; }
  Point iconTipPos() const override;
  void tapped(bool isOnHead) override;
  bool showsTransfer(int netStatus) const override;
  bool showsWarning(int warnStatus) const override;
  void btnReSend() override;

 private:
  void showAvatar();
  void showContent();
  void tapContent();
  void confirmUpload();
  void confirmDownload();
  Point iconUnReadPos() const;
  double topOfContent() const { return isShowKing_ || isShowLegendKing_ ? 100 : 35; }

  Handle<playerChatContent> content_;
  Image* imgUnRead_ = nullptr;
  Sprite* spriteTranslate_ = nullptr;
  bool isShowKing_ = false, isShowLegendKing_ = false, isShowHegemon_ = false;
};

class chatEmotionBox : public chatMessageBox {
 public:
  void initWithData(ChatRecord record);

 protected:
  void ctor(const Args& params) override;
  playerChatPart& content() const override { return *content_; }
  Point iconTipPos() const override;
  void tapped(bool isOnHead) override;
  bool showsTransfer(int netStatus) const override;
  bool showsWarning(int warnStatus) const override;
  void btnReSend() override;

 private:
  Handle<playerChatEmotion> content_;
};
