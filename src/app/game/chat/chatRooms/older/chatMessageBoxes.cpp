/*
 * Lays out one chat message as a row 600 points wide and keeps its status marks in step with the
 * record. The base box builds the head and the name, places the parts, handles taps and sends
 * again; the two derived boxes supply the content and decide which statuses get a mark. Filling a
 * row stores the record, fills the parts, arranges them and then updates the marks, because the
 * marks are placed from the finished content width and row height. A tap on the warning button
 * asks first, checks the status again and then repeats the failed step.
 */
#include "app/game/chat/chatRooms/older/chatMessageBoxes.h"

#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/services/sound.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/older/chatData.h"
#include "app/facade/chat/parsers/chatDataParser.h"
#include "app/facade/native/recordings.h"
#include "app/state/chat/chatroomCtrl.h"
#include "app/state/chat/mailCtrl.h"
#include "app/state/chat/mailFunctions.h"
#include "app/state/chat/redenvelopesCtrl.h"
#include "app/state/chat/translateCtrl.h"
#include "app/state/player/lordLocalData.h"
#include "app/state/player/settingCtrl.h"
#include "engine/scene/action.h"
#include "engine/scene/touch.h"

VIEW_CLASS(chatNormalBox);
VIEW_CLASS(chatEmotionBox);

namespace {

namespace Net = chatConst::netStatus;
namespace Warn = chatConst::warnStatus;

// Distances from the row's edges, and sizes, in points.
constexpr double minHeight = 105;
// arrange() multiplies the head's height by this as well, because it needs the height as it
// appears in the row.
constexpr double kHeadScale = 0.75;
constexpr double deltaTopAvatar = 5, deltaSideAvatar = 10;
constexpr double deltaSideChatBg = 110, deltaTopChatBg = 35;
constexpr double deltaSideNameBox = 135, deltaTopNameBox = 10;
// arrange() adds this once to the row's height and takes it off the y of head, content and name,
// which keeps room for the crown above them.
constexpr double deltaKingCapHeight = 50;
// sizeChatTip enters the position of a mark but doesn't resize it, while the unread dot is set to
// sizeRedPointTip.
constexpr Size sizeChatTip{61, 16}, sizeRedPointTip{18, 18};
constexpr double deltaChatRedPointBg = 10, deltaChatTipBgOfEmotion = 10;
constexpr Color kUnRead{179, 22, 0};
constexpr double kTranslateFrame = 0.25;

// The same keys go to the head's data and into mail and chat room messages that are sent again, so
// a renamed key affects both uses.
Table crownsOf(const ChatRecord& record) {
  return {{"isKing", record.isKing()},
          {"isLegendKing", record.isLegendKing()},
          {"isHegemon", record.isHegemon()}};
}

// Decides whether an emoticon's row gets extra height. chatNormalBox uses its own flags instead,
// because it leaves the crown off for some kinds of message.
bool hasCrown(const ChatRecord& record) {
  return record.isKing() || record.isLegendKing() || record.isHegemon();
}

int warnStatusOf(const ChatRecord& record) { return record.table["warnStatus"].integer(); }

// Returns the record's chat as the manager of voice messages identifies it: by its channel.
ChatPlace placeOf(const ChatRecord& record) { return {gChatTypeUI2ChatChannel(record.chatType())}; }

// A kid of 0 makes the name line leave out its "#" prefix.
playerNameBox::Line nameLineOf(const ChatRecord& record) {
  return {.name = mailFunctions::getWrappedName(record.alliance(), record.nickName()),
          .isVip = record.isVip(),
          .vipLv = record.vipLv().integer(),
          .isGM = record.isGM(),
          .kid = record.kid().integer()};
}

}  // namespace

// ---- common parts of both boxes

Ref<Node> chatMessageBox::makeNode(const ViewTarget& target) {
  return target.node ? target.node : make<Node>("ChatPanel");
}

void chatMessageBox::ctor(const Args&) {
  // With the origin in the lower left corner, y counts up from the bottom of the row. That is why
  // arrange() and the mark positions subtract their distances from the row's height.
  node().setAnchor(0, 0);
  node().setSize({kWidth, minHeight});
  node().onTouch([this](const Touch& touch) { onChatPanel(touch); });
  // Touches also go on to the nodes beneath, so the row doesn't block dragging in a list that
  // holds it.
  node().setSwallowsTouches(false);
  avatar_ = createView<playerAvatarBox>();
  // onChatPanel() decides what a tap on the head does, so the head's own button is switched off.
  avatar_->setBtnTouchEnabled(false);
  avatar_->node().setScale(kHeadScale);
  name_ = createView<playerNameBox>();
  node().addChild(avatar_.node());
  node().addChild(name_.node());
}

// Mirrors the part for align 1 and counts its scaled width, so the gap to the edge is equal on
// both sides. Content 200 wide at distance 110 starts at x 110 on the left, or at 600 - 110 - 200
// = 290 on the right. With another align the part stays where it is.
void chatMessageBox::placeOnSide(Node& part, double fromEdge, double y) {
  if (itemData_.align() == 0) part.setPosition(fromEdge, y);
  if (itemData_.align() == 1) part.setPosition(kWidth - fromEdge - part.width() * part.scaleX(), y);
}

void chatMessageBox::arrange(playerChatPart& content, bool hasCrown) {
  // The distances are taken from the top, so the height has to be settled before a part is placed.
  // Content 100 high without a crown gives a row of 135 with the content at y 0. Content 60 high
  // would need 95, so the minimum of 105 applies and the content sits at y 10.
  const double crown = hasCrown ? deltaKingCapHeight : 0,
               height = std::max(minHeight, content.getItemHeight() + deltaTopChatBg + crown);
  node().setSize({kWidth, height});
  placeOnSide(avatar_->node(), deltaSideAvatar,
              height - deltaTopAvatar - avatar_->getItemHeight() * kHeadScale - crown);
  placeOnSide(content.node(), deltaSideChatBg,
              height - deltaTopChatBg - content.getItemHeight() - crown);
  placeOnSide(name_->node(), deltaSideNameBox,
              height - deltaTopNameBox - name_->getItemHeight() - crown);
}

// Unlike placeOnSide(), this subtracts no width, so the distance reaches to the mark's anchor. A
// distance of 340.5 gives x 340.5 on the left and 259.5 on the right.
void chatMessageBox::placeMark(Node& mark, double fromEdge, double y) {
  mark.setPosition(itemData_.align() == 0 ? fromEdge : kWidth - fromEdge, y);
}

bool chatMessageBox::isOwn() const {
  return chatFunctions::getIsPlayerSelf(itemData_.playerId()) == true;
}

// ---- marks

void chatMessageBox::showSending() {
  hideWarning();
  if (!imgSending_) imgSending_ = node().add(make<Image>("icon_circle_small.png"), 1);
  imgSending_->setVisible(true);
  // Stops the rotation of an earlier call, or a second one would run on top of it and the spinner
  // would turn faster.
  imgSending_->stopActions();
  imgSending_->run(repeatForever(rotateBy(1, 360)));
  // The position is set on each call because the row may have been filled with content of another
  // width since the spinner was made.
  placeMark(*imgSending_, iconTipPos().x, iconTipPos().y);
}

void chatMessageBox::hideSending() {
  if (!imgSending_) return;
  imgSending_->stopActions();
  imgSending_->setVisible(false);
}

void chatMessageBox::showWaring() {
  hideSending();
  // The button is made at the first warning and kept; later calls show it again and move it.
  if (!btnWarning_) {
    btnWarning_ = node().add(make<Button>("icon_warning_small.png"), 1);
    btnWarning_->setName("btnWarning");
    btnWarning_->onTouch([this](const Touch& touch) {
      // A drag that ends on the button is not a tap and asks nothing.
      if (touch.phase == TouchPhase::Ended && touch.isTap()) btnReSend();
    });
  }
  btnWarning_->setVisible(true);
  placeMark(*btnWarning_, iconTipPos().x, iconTipPos().y);
}

void chatMessageBox::hideWarning() {
  if (btnWarning_) btnWarning_->setVisible(false);
}

// Statuses that are neither the default nor listed by showsTransfer() leave the spinner as it is.
void chatMessageBox::updateNetStatus() {
  const int status = itemData_.netStatus();
  if (status == Net::default_) hideSending();
  if (showsTransfer(status)) showSending();
}

// Runs after updateNetStatus() when a row is filled. If a record carries both a transfer and a
// warning, the warning is what remains visible, since showWaring() hides the spinner.
void chatMessageBox::updateWarnStatus() {
  const int status = warnStatusOf(itemData_);
  if (status == Warn::default_) hideWarning();
  if (showsWarning(status)) showWaring();
}

// ---- taps

void chatMessageBox::onChatPanel(const Touch& touch) {
  if (touch.phase != TouchPhase::Ended || !touch.isTap()) return;
  // The head is tested first, so a point inside both head and content counts as the head. A tap
  // elsewhere in the row, such as on the name, does nothing.
  if (avatar_->getIsTouchPointInPlayer(touch.at)) return tapped(true);
  if (content().getIsTouchPointInPlayer(touch.at)) tapped(false);
}

void chatMessageBox::askMenu() {
  VornDSendMessage("MESSAGE_CHAT_SHOW_CHAT_MENU",
                   {{"itemData", itemData_}, {"sender", Value(&node())}});
}

// The action runs on the answer yes. Time passes until then, so the action has to check the
// message's status itself, as the confirm methods do.
void chatMessageBox::ask(const char* question, Fn<void()> confirmed) {
  VornDShowMsgBox(i18n(question), i18n("common_text_054"), {}, onYes(own(std::move(confirmed))));
}

// ---- sending again

void chatMessageBox::confirmSend() {
  // The message may have arrived while the question was open.
  if (chatData::statusOf(itemData_) != gChatNetStatus::warn_sending) return;
  // Spinner and statuses change before the request goes out. Clearing warnStatus matters too, or
  // the next updateWarnStatus() would bring the warning button back over the spinner.
  showSending();
  itemData_.netStatus(Net::sending);
  itemData_.table.set("warnStatus", Warn::default_);
  resend();
}

// Sends the message again, with the request for its kind of chat. The spinner stops when the
// server's copy arrives or the time is up.
void chatMessageBox::resend() {
  chatData& store = chatData::get();
  // A message without an index gets a new one, which is stored in the record. The line below
  // relies on this when it reads the index, and the same number goes into the request and the time
  // limit.
  if (!itemData_.chatIndex()) itemData_.chatIndex(store.getNewChatIndex());
  const long long chatIndex = *itemData_.chatIndex();
  const Value voice = itemData_.customData();
  const bool isVoice = itemData_.dataType() == gChatDataType::dataType_audio,
             isEmoticon = itemData_.dataType() == gChatDataType::dataType_emotion;
  // Mail adds these two fields directly to its content, while a chat room gets them as a table of
  // their own.
  Table voiceContent{{"audioLen", voice["audioLen"]}, {"audioId", voice["audioId"]}};
  switch (itemData_.chatType()) {
    case gChatTypeUI::kingdom:
    case gChatTypeUI::alliance:
      // Kingdom and alliance chat hand the message to the store, with the whole custom data as the
      // message if it is a voice message. No time limit is set here, unlike in the two cases
      // below.
      return store.reSendMessage(
          {{"message", isVoice ? voice : Value(itemData_.content())},
           {"messageType", isVoice      ? gChatTypeDef::chat_content_audio
                           : isEmoticon ? gChatTypeDef::chat_content_expression
                                        : gChatTypeDef::chat_content_text},
           {"chatIndex", chatIndex}});
    case gChatTypeUI::mail: {
      const Value target = itemData_.otherData()["target"];
      // The time limit is set before the target is checked, so it also covers a record without a
      // target, for which no request is made.
      store.sendMsgTimeOutManage(chatIndex, itemData_.chatType());
      if (target.isNothing()) return;
      Table content = crownsOf(itemData_);
      content.merge({{"chatIndex", chatIndex},
                     {"contentType", isVoice      ? gChatMailContentType::content_audio
                                     : isEmoticon ? gChatMailContentType::content_emo
                                                  : gChatMailContentType::content_text},
                     {"content", itemData_.content()}});
      if (isVoice) {
        // The second merge has to follow the first table, because it replaces "content" with the
        // length as text. An audioLen of 5 becomes 5''.
        content.merge(voiceContent);
        content.merge({{"content", voice["audioLen"].text() + "''"},
                       {"isRead", false},
                       {"isSendToAll", itemData_.isSendToAll()}});
      }
      return void(module<mailCtrl>().sendChatMail(target, content));
    }
    case gChatTypeUI::chatRoom: {
      const Value crid = itemData_.otherData()["crid"];
      // As with mail, the time limit comes before the check, here for the room's id.
      store.sendMsgTimeOutManage(chatIndex, itemData_.chatType());
      if (crid.isNothing()) return;
      Table message = crownsOf(itemData_);
      // A voice message carries its index inside the content table, and the outer "chatIndex" is
      // then an empty value. Texts and emoticons carry it in the outer field.
      voiceContent.set("chatIndex", chatIndex);
      message.merge({{"chatIndex", isVoice ? Value() : Value(chatIndex)},
                     {"chatType", isVoice      ? gChatRoomChatType::VOICE
                                  : isEmoticon ? gChatRoomChatType::EMOJI
                                               : gChatRoomChatType::TEXT},
                     {"content", isVoice ? Value(voiceContent) : Value(itemData_.content())}});
      return void(module<chatroomCtrl>().reqChatRoomSendMsg(crid, message));
    }
  }
}

// ---- messages other than emoticons

void chatNormalBox::ctor(const Args& params) {
  // The base has to come first, since it sets up the row and makes the head and the name that
  // initWithData() fills.
  chatMessageBox::ctor(params);
  content_ = createView<playerChatContent>();
  node().addChild(content_.node());
}

void chatNormalBox::initWithData(ChatRecord record) {
  // The helpers read itemData_, so it is stored first. showAvatar() must run before arrange()
  // because it sets the crown flags, and showContent() because it gives the content its size. The
  // marks come last, as their positions use the arranged height.
  itemData_ = record;
  showAvatar();
  showContent();
  name_->initWithData(nameLineOf(record));
  arrange(*content_, isShowKing_ || isShowLegendKing_ || isShowHegemon_);
  updateNetStatus();
  updateWarnStatus();
  updatePlayStatus();
  udpateReadStatus();
}

void chatNormalBox::showAvatar() {
  const ChatRecord& record = itemData_;
  // Clears what an earlier record left. The alliance branch returns before the flags are set, so
  // without this it could keep another message's crown.
  isShowKing_ = isShowLegendKing_ = isShowHegemon_ = false;
  // An alliance message with an alliance id shows the alliance's flag data instead of a player's
  // head.
  if (record.chatType() == gChatTypeUI::allianceMsg && record.allianceId().num() != 0)
    return avatar_->initWithAllianceData({{"allianceId", record.allianceId()},
                                          {"allianceFlag", record.allianceFlag()},
                                          {"playerId", record.playerId()},
                                          {"chatType", record.chatType()}});
  // System messages, notices and red packets show no crown, even if the record names a king.
  if (!record.isSysMsg() && !record.isKNotice() &&
      record.dataType() != gChatDataType::dataType_red_packet) {
    isShowKing_ = record.isKing();
    isShowLegendKing_ = record.isLegendKing();
    isShowHegemon_ = record.isHegemon();
  }
  // Without an image id the standard picture is used instead of a lookup.
  const Value imageId = record.imageId();
  avatar_->initWithData(
      {{"playerId", record.playerId()},
       {"imageId", imageId},
       {"avatar", record.avatarUrl()},
       {"imgPlayer", imageId.isTrue() ? lordLocalData::getHead(imageId) : "head_m_001.png"},
       {"chatType", record.chatType()},
       {"alv", record.alv()},
       {"isKing", isShowKing_},
       {"isLegendKing", isShowLegendKing_},
       {"isHegemon", isShowHegemon_}});
}

void chatNormalBox::showContent() {
  std::string content = itemData_.content(), info = itemData_.time();
  // A translation replaces the text if the message isn't the player's own, a translation exists
  // and the record asks for it to be shown.
  if (!itemData_.isSelf().isTrue() && itemData_.translation().isTable() &&
      itemData_.isShowTranslate().isTrue()) {
    const Translation translation = itemData_.translation();
    content = translation.textIn(module<settingCtrl>().getTranslateLanguage()).value_or("");
    // The origin of the translation goes in front of the time. If the parser gives no text, a
    // source language "en" and the time "12:30" make "from en  12:30".
    info =
        chatDataParser::getTranlsateInfo(translation.table).value_or("from " + translation.sl()) +
        "  " + info;
  }
  // A size stored in the record saves measuring the text. It has to belong to the text being
  // shown, because the content part uses it unchecked.
  const Value known = itemData_.table["labelSize"];
  std::optional<Size> labelSize;
  if (known.isTable()) labelSize = Size{known["width"].num(), known["height"].num()};
  content_->initWithData(itemData_, content, info, labelSize);
}

// Returns the place of the mark beside the middle of the content. `x` is measured from the edge of
// the row on the writer's side.
Point chatNormalBox::iconTipPos() const {
  // For content 200 wide and 100 high in a row of 135 without a crown, x is 110 + 200 + 30.5 =
  // 340.5 and y is 135 - (35 + 50 + 8) = 42.
  return {
      deltaSideChatBg + content_->getItemWidth() + sizeChatTip.width / 2,
      getItemHeight() - (topOfContent() + content_->getItemHeight() / 2 + sizeChatTip.height / 2)};
}
Point chatNormalBox::iconUnReadPos() const {
  // Puts the dot beside the top of the content. With the same 200 by 100 content, x is 110 + 200 +
  // 10 + 9 = 329 and y is 135 - (35 + 9) = 91.
  return {
      deltaSideChatBg + content_->getItemWidth() + deltaChatRedPointBg + sizeRedPointTip.width / 2,
      getItemHeight() - (topOfContent() + sizeRedPointTip.height / 2)};
}

bool chatNormalBox::showsTransfer(int status) const {
  return status == Net::sending || status == Net::uploading || status == Net::downloading;
}
bool chatNormalBox::showsWarning(int status) const {
  // These three are the cases btnReSend() handles. A status added here needs a case there, or its
  // button would do nothing.
  return status == Warn::warn_sending || status == Warn::warn_uploading ||
         status == Warn::warn_downloading;
}

void chatNormalBox::updateNetStatus() {
  // This method hides the base one and isn't virtual, so a call through chatMessageBox updates the
  // spinner but not the translation icon.
  chatMessageBox::updateNetStatus();
  itemData_.netStatus() == Net::translating ? showTranslateStatus() : hideTranslateStatus();
}

void chatNormalBox::updatePlayStatus() {
  // Filling the content stops the animation, so a record that is still playing needs it started
  // again here.
  itemData_.playStatus() == chatConst::playStatus::playing_audio ? showPlayAudioAnim()
                                                                 : stopPlayAudioAnim();
}

void chatNormalBox::udpateReadStatus() {
  itemData_.readStatus() == chatConst::readStatus::audio_unread ? showAudioUnRead()
                                                                : hideAudioUnRead();
}

void chatNormalBox::showAudioUnRead() {
  // The dot is made when first needed. Its position is set anew on each call, as it depends on the
  // width of the current content.
  if (!imgUnRead_) {
    imgUnRead_ = node().add(make<Image>("icon_liaotian_dot.png"), 1);
    imgUnRead_->setSize(sizeRedPointTip);
    imgUnRead_->setColor(kUnRead);
  }
  imgUnRead_->setVisible(true);
  placeMark(*imgUnRead_, iconUnReadPos().x, iconUnReadPos().y);
}

void chatNormalBox::hideAudioUnRead() {
  if (imgUnRead_) imgUnRead_->setVisible(false);
}

void chatNormalBox::showTranslateStatus() {
  // Stops an animation that is still running, so that two of them don't change the frames at once.
  hideTranslateStatus();
  if (!spriteTranslate_) spriteTranslate_ = node().add(make<Sprite>("icon_translation_ar.png"), 1);
  spriteTranslate_->setVisible(true);
  spriteTranslate_->run(repeatForever(
      animate({{"icon_translation_ar.png", "icon_translation_en.png"}, kTranslateFrame})));
  placeMark(*spriteTranslate_, iconTipPos().x, iconTipPos().y);
}

void chatNormalBox::hideTranslateStatus() {
  if (!spriteTranslate_) return;
  spriteTranslate_->stopActions();
  // The next showing starts from the first frame, wherever the animation stopped.
  spriteTranslate_->setFrame("icon_translation_ar.png");
  spriteTranslate_->setVisible(false);
}

void chatNormalBox::tapped(bool isOnHead) {
  const bool isVoice = itemData_.dataType() == gChatDataType::dataType_audio;
  if (!isOnHead) return tapContent();
  VornDPlaySound();
  // A tap on the head opens the menu except for the player's own voice messages and for records
  // whose playerId is 0. The sound plays in those cases too.
  if (!(isVoice && isOwn()) && itemData_.playerId().num() != 0) askMenu();
}

void chatNormalBox::tapContent() {
  switch (itemData_.dataType()) {
    // Red packets and voice messages return from their own cases, so a tap on their content
    // doesn't open the menu.
    case gChatDataType::dataType_red_packet:
      VornDShowLoading();
      module<redenvelopesCtrl>().sendCheck(itemData_.customData()["redPacketInfo"]["RID"]);
      VornDPlaySound();
      return;
    case gChatDataType::dataType_audio: {
      // A voice message that is on its way or waits for another try can't be played.
      const int status = chatData::statusOf(itemData_);
      if (status != gChatNetStatus::normal && status != gChatNetStatus::translating) return;
      // Read before playOrStop(), which may change the play status. The sound below is meant for a
      // start, not for a stop, and needs a recording id.
      const bool isPlaying = itemData_.playStatus() == chatConst::playStatus::playing_audio;
      const Value voice = itemData_.customData();
      // The voice manager goes by the channel, so the record must carry it before it is handed
      // over.
      itemData_.chatChannel(placeOf(itemData_).chatChannel);
      chatData::get().audio().playOrStop(itemData_);
      if (!isPlaying && (voice["localAudioId"].isTrue() || voice["audioId"].isTrue()))
        VornDPlaySound();
      return;
    }
  }
  // Without a player behind the message there is neither a menu nor a sound.
  if (itemData_.playerId().num() == 0) return;
  askMenu();
  VornDPlaySound();
}

void chatNormalBox::btnReSend() {
  // Sending and uploading ask the same question but repeat different steps, so the warning status
  // picks the action.
  switch (warnStatusOf(itemData_)) {
    case Warn::warn_sending:
      return ask("common_text_896", [this] { confirmSend(); });
    case Warn::warn_uploading:
      return ask("common_text_896", [this] { confirmUpload(); });
    case Warn::warn_downloading:
      return ask("common_text_2090", [this] { confirmDownload(); });
  }
}

void chatNormalBox::confirmUpload() {
  // The upload may have been started or finished while the question was open; then nothing is
  // repeated.
  if (chatData::statusOf(itemData_) != gChatNetStatus::warn_uploading) return;
  const std::string localId = itemData_.customData()["localAudioId"].text();
  chatData::setStatus(itemData_, gChatNetStatus::uploading);
  showSending();
  // The time limit is registered before the upload starts, so that a quick result finds it in
  // place. A message without an index is registered with 0.
  chatData::get().audio().uploadAudioTimeOutManage(placeOf(itemData_),
                                                   itemData_.chatIndex().value_or(0), localId);
  userSDKManager::uploadRec(localId);
}

void chatNormalBox::confirmDownload() {
  if (chatData::statusOf(itemData_) != gChatNetStatus::warn_downloading) return;
  const std::string audioId = itemData_.customData()["audioId"].text();
  chatData::setStatus(itemData_, gChatNetStatus::downloading);
  showSending();
  chatAudioMgr& audio = chatData::get().audio();
  // The message is noted as waiting to be played, and the time limit set, before the download
  // begins. In the other order a result could arrive before either exists.
  audio.saveWaitPlayAudio({.param = placeOf(itemData_), .audioId = audioId, .itemData = itemData_});
  audio.downloadAudioTimeOutManage(placeOf(itemData_), audioId);
  userSDKManager::downloadRec(audioId);
}

// ---- emoticons

void chatEmotionBox::ctor(const Args& params) {
  chatMessageBox::ctor(params);
  content_ = createView<playerChatEmotion>();
  node().addChild(content_.node());
}

void chatEmotionBox::initWithData(ChatRecord record) {
  itemData_ = record;
  // Crowns are taken straight from the record here, and arrange() below uses the same three values
  // through hasCrown(), so head and row height agree.
  Table head = crownsOf(record);
  head.merge({{"playerId", record.playerId()},
              {"imageId", record.imageId()},
              {"avatar", record.avatarUrl()},
              {"imgPlayer", lordLocalData::getHead(record.imageId())},
              {"chatType", record.chatType()},
              {"alv", record.alv()}});
  avatar_->initWithData(head);
  content_->initWithData(record, record.time());
  name_->initWithData(nameLineOf(record));
  arrange(*content_, hasCrown(record));
  updateNetStatus();
  updateWarnStatus();
}

Point chatEmotionBox::iconTipPos() const {
  // For an emoticon 124 wide, x is 110 + 124 + 10 + 30.5 = 274.5. Without a crown, y is the middle
  // of the content: content 120 high in a row of 155 gives 155 - (35 + 60) = 60.
  return {
      deltaSideChatBg + content_->getItemWidth() + deltaChatTipBgOfEmotion + sizeChatTip.width / 2,
      getItemHeight() - (deltaTopChatBg + content_->getItemHeight() / 2)};
}

// An emoticon has no recording to upload or download, so sending is the one transfer that shows a
// spinner.
bool chatEmotionBox::showsTransfer(int status) const { return status == Net::sending; }
bool chatEmotionBox::showsWarning(int status) const { return status == Warn::warn_sending; }

// Head and content react alike. The player's own emoticon plays the sound but opens no menu.
void chatEmotionBox::tapped(bool) {
  VornDPlaySound();
  if (!isOwn()) askMenu();
}

void chatEmotionBox::btnReSend() {
  // The button appears for warn_sending alone, so no choice between actions is needed as in
  // chatNormalBox.
  ask("common_text_896", [this] { confirmSend(); });
}
