/*
 * Turns what the player types into a message for the delegate or a notice to the kingdom, and
 * keeps the buttons and the bar's height in step with the text. A timer compares the field with
 * the text last seen and refreshes the buttons; `send` runs the checks, hands the text over and
 * clears the field. Notices skip the delegate and go to `chatCtrl`. The screen must set the
 * delegate and the channel before the input type, because laying out the row already sends a
 * height message that uses both.
 */
#include "app/game/chat/chatRooms/input/chatBottomView.h"

#include <algorithm>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodePlacing.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/nodes/textFields.h"
#include "app/common/panels/globalMask.h"
#include "app/common/strings/ascii.h"
#include "app/common/strings/util_utf8.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/analyticsDef.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/edition.h"
#include "app/constdef/panelDef.h"
#include "app/facade/chat/chatAudioMgr.h"
#include "app/facade/chat/chatSendMgr.h"
#include "app/facade/chat/chatThemeMgr.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/native/userSDKManager.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/chat/chatroomCtrl.h"
#include "app/state/chat/kingdomSettingAPI.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/shop/shopltCtrl.h"
#include "engine/scene/action.h"

VIEW_CLASS(chatBottomView, .isPart = true);

namespace {

namespace Type = chatConst::ChatInputType;

constexpr int noticeItemId = 502001, kNoticeInShop = 1000059;
constexpr double inputFontSize = 24, kPlaceholderWidth = 394;
constexpr double kBoxHeight = 64, kMostFieldHeight = 150;
constexpr double kSide = 10;  // free space beside the row
constexpr double kWatchInterval = 0.05, kKeyboardDelay = 0.3, kSecondTap = 0.4;
constexpr double kMaskDelay = 0.1;  // the mask must still get the touch that closes the keyboard

// What differs between the editions.
struct Look {
  struct {
    double left, right, top, bottom;
  } paddingEditbox;
  double paddingBtnSend, paddingBtnAudio, paddingBtnEmoticon, paddingInput;
};
const Look& _defaultParam() {
  static constexpr Look first{{15, 15, 12, 12}, 6, 6, 4, 6}, second{{5, 35, 12, 12}, 8, 8, 13, 8};
  return gzym() ? second : first;
}

struct RowOfType {
  double width, zymWidth;  // the widths of the text box in the two editions
  bool hasVoice, hasEmoticons, hasHorn, hasPhrases;
};
// Rows with a voice button never have the horn, and no row has both the horn and the phrases, so
// at most one button comes after the text box.
RowOfType rowOf(int type) {
  switch (type) {
    case Type::Input_Text_Emo:
      return {496, 436, false, true, false, false};
    case Type::Input_Text_Emo_Horn:
      return {425, 365, false, true, true, false};
    case Type::Input_Text_Emo_Audio:
      return {496, 436, true, true, false, false};
    case Type::Input_Text_Audio:
      return {560, 507, true, false, false, false};
    case Type::Input_Text_Horn:
      return {488, 436, false, false, true, false};
    // Despite its name, this type brings the phrases button and not the horn.
    case Type::Input_Text_Emo_Audio_Horn:
      return {425, 365, true, true, false, true};
  }
  return {560, 507, false, false, false, false};
}

// Whether the send button is only offered while there is a text, and the voice button otherwise.
bool swapsVoice(int type) {
  return type == Type::Input_Text_Emo_Audio || type == Type::Input_Text_Emo_Audio_Horn;
}

}  // namespace

void chatBottomView::ctor(const Args&) {
  // The hooks come first, because the margins read just below are theirs to change.
  initUi();
  initCfg();
  horn_->fields().merge(
      {{"__marginLeft", kNoticeMarginLeft}, {"__marginRight", kNoticeMarginRight}});
  send_->setFlipped(VornDFIsRA(), false);
  // The order counts: `layOut` rewrites entry 0 of `groundHeights_`, so the text box must stay
  // first.
  grounds_ = {textBg_.get(), normalFrame_.get(), noticeFrame_.get(), clip_.get()};
  makeTextField();
  // These heights belong to a bar with one line of text. `fieldGrew` adds the growth to them, and
  // the bottom anchor makes the boxes grow upwards.
  for (std::size_t i = 0; i < grounds_.size(); ++i) {
    groundHeights_[i] = grounds_[i]->height();
    VornDAnchorBottom(*grounds_[i]);
  }
  bindButtons();
  for (Node* hidden :
       {static_cast<Node*>(quick_.get()), static_cast<Node*>(theme_.get()), noticeFrame_.get()})
    hidden->setVisible(false);
  VornDCreateTimerEx(
      this, [this](double) { watchText(); }, kWatchInterval);
  // The timer does nothing while the field is as empty as `seenText_` is at the start, so the send
  // button must be disabled here.
  refreshSendButton();
  voice_.init();
  // This push needs the pop in `onExitOther`.
  chatMgr<chatAudioMgr>().pushAudioTarget(Value(&node()));
  voice_.hide();
}

void chatBottomView::makeTextField() {
  field_ = &textBg_->at<TextField>("textField");
  VornDAnchorBottom(*field_);
  field_->setAlign(VornDFIsRA() ? Align::Right : Align::Left);
  field_->setInputMode(InputMode::Any);
  field_->setInputFlag(InputFlag::CapitalSentences);
  field_->setFontSize(inputFontSize);
  field_->setPlaceholderSize(inputFontSize);
  field_->setPlaceholder(i18n("common_text_072"));
  if (gzym())
    VornDSetPlaceHolderFontSize(*field_, kPlaceholderWidth, i18n("common_text_072"), inputFontSize);
  fieldHeight_ = field_->height();
  field_->onEdit([this](EditEvent event) { edited(event); });
}

void chatBottomView::bindButtons() {
  bindClick(*horn_, [this] { toggleNotice(); });
  bindClick(*quick_, [this] {
    if (!chatDelegate_) return;
    chatDelegate_->toogleSelectBottomUI();
    hideKeyPad();
  });
  theme_->onClick([] {
    chatMgr<chatThemeMgr>().changeToChatTheme(
        gCurrentChatTheme == gChatTheme::normal ? gChatTheme::dark : gChatTheme::normal);
  });
  bindClick(*send_, [this] { send(); });
  bindClick(*emotion_, [this] { openEmoticons(); });
  emotion_->setSwallowsTouches(false);
  bindClick(*keypad_, [this] { openKeypad(); });
  audio_->onTouch([this](const Touch& touch) {
    if (touch.phase == TouchPhase::Began) {
      if (hasJustSent_) return;
      if (chatDelegate_) chatDelegate_->hideSelectBottomUI();
    }
    voice_.onBtnAudio(touch);
  });
}

void chatBottomView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_CHAT_CLOSE_IME", [this](const Table& m) {
    // A message without a `viewType` closes nothing; the forced one below closes the keyboard
    // whatever the view.
    if (!m["viewType"].isNothing() && m["viewType"].text() == viewType_) closeIME();
  });
  VornDAddMessage(this, "MESSAGE_CHAT_CLOSE_IME_FORCE", [this](const Table&) { closeIME(); });
}

void chatBottomView::onExitOther() {
  gHideGlobalMask();
  chatMgr<chatAudioMgr>().popAudioTarget();
  voice_.drop();
  field_->closeKeyboard();
}

// ---- settings made by the screen

void chatBottomView::setViewType(const std::string& viewType) {
  viewType_ = viewType;
  // Only the channels use the placeholder to tell a player that he can't chat. `canChat` is read
  // once here, so a later change needs another call.
  if (viewType != "chatView") return;
  field_->setPlaceholder(
      i18n(module<chatCtrl>().canChat() ? "common_text_072" : "common_text_1039"));
  if (gzym())
    VornDSetPlaceHolderFontSize(*field_, kPlaceholderWidth, i18n("common_text_072"), inputFontSize);
}

void chatBottomView::setMaxCharCount(int count) {
  maxCharCount_ = count;
  field_->setMaxLength(count);
}

void chatBottomView::setChatInputType(int type) {
  if (type == chatInputType_) return;
  chatInputType_ = type;
  layOut(type);
  // `layOut` shows the send or the voice button by type alone. With `isDirty_` set, `watchText`
  // refreshes them even for an unchanged text, so a bar that already holds "hi" gets its send
  // button back.
  isDirty_ = true;
  watchText();
  // The emoticon button has its place in the row only after `layOut`, and the keypad button takes
  // turns with it there.
  keypad_->setPosition(emotion_->position());
  voice_.keepPlaces();
}

void chatBottomView::layOut(int type) {
  const Look& look = _defaultParam();
  const RowOfType row = rowOf(type);
  const auto& inset = look.paddingEditbox;
  double width = (gzym() ? row.zymWidth : row.width) + inputWidthOffset,
         height = kBoxHeight + inputHeightoffset;
  textBg_->setSize({width, height});
  groundHeights_[0] = height;
  for (Node* frame : {normalFrame_.get(), noticeFrame_.get(), clip_.get()}) {
    frame->setSize(width, frame->height());
    frame->setX(width / 2);
  }
  // Without offsets the field is 64 - 12 - 12 = 40 high, and for Input_Text_Emo in the first look
  // 496 - 15 - 15 = 466 wide.
  fieldHeight_ = height - inset.top - inset.bottom;
  field_->setSize(width - inset.left - inset.right - fieldOffsetWidth, fieldHeight_);
  field_->setGrowth(fieldHeight_, kMostFieldHeight);
  // The left edge must land on the inset whatever the anchor is: with an anchor of 0.5 and a width
  // of 466, x is 15 + 233 = 248. The anchor is at the bottom, so y needs no such term.
  field_->setPosition(inset.left + field_->anchor().x * field_->width(),
                      inset.bottom + editBoxHeightOffset);
  fieldGrew();  // the text may need fewer lines in a wider field
  if (gzym())
    VornDSetPlaceHolderFontSize(*field_, width - 30, field_->placeholder(), inputFontSize);

  keypad_->setVisible(false);
  // For the types in `swapsVoice` this is only a start; `refreshSendButton` then decides by the
  // text.
  send_->setVisible(!row.hasVoice);
  audio_->setVisible(row.hasVoice);
  emotion_->setVisible(row.hasEmoticons);
  horn_->setVisible(row.hasHorn);
  quick_->setVisible(row.hasPhrases);
  voice_.setVisible(row.hasVoice);
  // A row with a voice button has no horn to leave the notice mode with, so the mode ends here.
  if (row.hasVoice) setNotice(false);
  if (type == Type::Input_Text_Horn) noticeFrame_->setVisible(true);
  if (type != Type::Input_Text_Horn && !row.hasVoice) noticeFrame_->setVisible(false);

  // The row is built from the send or voice button onwards. Entry i of `gaps` belongs to node i;
  // the horn or the phrases button needs none, since it ends the row.
  NodeArray nodes{row.hasVoice ? audio_.get() : send_.get()};
  Paddings gaps{row.hasVoice ? look.paddingBtnAudio : look.paddingBtnSend};
  if (row.hasEmoticons) {
    nodes.push_back(emotion_.get());
    gaps.push_back(look.paddingBtnEmoticon);
  }
  nodes.push_back(textBg_.get());
  gaps.push_back(look.paddingInput);
  if (row.hasHorn) nodes.push_back(horn_.get());
  if (row.hasPhrases) nodes.push_back(quick_.get());
  nodes[0]->setX(VornDFPosX(nodes[0]->width() / 2 + kSide));
  VornDAlignNodeArray(nodes, !VornDFIsRA(), gaps);
  // The send button isn't in this row, so it takes the place of the voice button, and swapping the
  // two moves nothing.
  if (row.hasVoice) send_->setX(audio_->x());
}

// A type without emoticons shows neither button, yet `isEmotionBtnShow_` still records the choice.
void chatBottomView::switchBtn(bool showKeypad) {
  const bool hasEmoticons = chatConst::hasEmoInput(chatInputType_);
  isEmotionBtnShow_ = !showKeypad;
  keypad_->setVisible(showKeypad && hasEmoticons);
  emotion_->setVisible(!showKeypad && hasEmoticons);
}

void chatBottomView::showKeyPad() {
  field_->openKeyboard();
  if (chatDelegate_) chatDelegate_->showKeyboardMask();
}

void chatBottomView::hideKeyPad() {
  field_->closeKeyboard();
  if (chatDelegate_) chatDelegate_->hideKeyboardMask();
}

void chatBottomView::sendAudio(const Value& clip) {
  if (chatDelegate_) chatDelegate_->chatSendOneMessage({gChatTypeDef::chat_content_audio, clip});
}

// ---- the text

void chatBottomView::watchText() {
  // The text is read instead of waiting for an edit event, so a text set by `clearText` or
  // `giveBack` is noticed too.
  std::string text = field_->written();
  if (!isDirty_ && text == seenText_) return;
  isDirty_ = false;
  seenText_ = std::move(text);
  refreshSendButton();
}

// A text of spaces alone brings up the send button in place of the voice button but leaves it
// disabled, since only the second test trims.
void chatBottomView::refreshSendButton() {
  if (swapsVoice(chatInputType_)) {
    send_->setVisible(!seenText_.empty());
    audio_->setVisible(seenText_.empty());
  }
  send_->setEnabled(!ascii::trimmed(seenText_).empty());
}

bool chatBottomView::isBarred() const {
  // This is the channel that the player reads now, which needn't be the bar's own `chatChannel_`.
  int channel = chatMgr<chatDataMgr>().getChatChannel().integer();
  return isPublicChatChannel(channel) && !module<chatCtrl>().canChat();
}

bool chatBottomView::isKicked() const {
  auto room = module<chatroomCtrl>().getChatRoom(crid_);
  return room && room->state() == gChatRoomState::KICKED;
}

void chatBottomView::send() {
  if (isBarred()) return void(VornDShowMsgTip(i18n("common_text_4604")));
  if (isKNotice_) return sendNotice();
  // An empty field skips the checks and goes straight to `clearText`, which may bring up a
  // returned text.
  std::string text = field_->text();
  if (!text.empty()) {
    int channel = chatMgr<chatDataMgr>().getChatChannel().integer();
    // Every refusal from here on returns before `clearText`, so the text stays in the field.
    if (channel == gChatChannel::CHATROOM && isKicked())
      return void(VornDShowMsgTip(i18n("common_text_2213")));
    if (!chatMgr<chatSendMgr>().checkIntervalTime(gChatChannel2MsgInterval(channel, targetType_),
                                                  isKeyboardShow_))
      return;
    if (chatDelegate_ &&
        !chatDelegate_->chatSendOneMessage({gChatTypeDef::chat_content_text, text}))
      return;
    // The voice button now replaces the send button, and a quick second tap isn't meant for it.
    hasJustSent_ = true;
    node().after(kSecondTap, own([this] { hasJustSent_ = false; }));
  }
  clearText();
}

// The oldest returned text comes first: with "a" and "b" waiting, this call puts "a" in the field,
// the next one "b", and the one after that empties it.
void chatBottomView::clearText() {
  std::string next;
  if (!givenBack_.empty()) {
    next = givenBack_.front();
    givenBack_.erase(givenBack_.begin());
  }
  field_->setText(next);
}

void chatBottomView::giveBack(const std::string& text) {
  field_->text().empty() ? field_->setText(text) : givenBack_.push_back(text);
}

// ---- notices to the kingdom

void chatBottomView::setNotice(bool isKNotice) {
  isKNotice_ = isKNotice;
  normalFrame_->setVisible(!isKNotice);
  // The notice frame is only hidden here; `layOut` shows it once the type is Input_Text_Horn.
  if (!isKNotice) noticeFrame_->setVisible(false);
  if (!inputBgImage.empty())
    textBg_->setFrame(inputBgImage);  // without `inputBgImage` the layout's picture stays
}

void chatBottomView::toggleNotice() {
  // This flips `isKNotice_`, which the next two choices read: the first tap gives the notice limit
  // and Input_Text_Horn, the second the normal limit and Input_Text_Emo_Horn.
  setNotice(!isKNotice_);
  setMaxCharCount(isKNotice_ ? gChatMaxLength::kongdomNoticeChatLength
                             : gChatMaxLength::normalChatLength);
  setChatInputType(isKNotice_ ? Type::Input_Text_Horn : Type::Input_Text_Emo_Horn);
}

void chatBottomView::sendNotice() {
  auto allowed = kingdomSettingAPI::canUseKingdomBugle();
  if (!allowed.isAllowed)
    return void(VornDShowMsgTip(i18n("common_text_3670", {{"lv", allowed.level}})));
  std::string itemName = itemDesRead::getName(noticeItemId);
  // An item in the backpack is used before gold is offered. Either way nothing is sent until the
  // player confirms.
  if (module<backpackCtrl>().getItemCount(noticeItemId) >= 1) {
    VornDShowMsgBox(i18n("common_text_505", {{"num", 1}, {"itemName", itemName}}),
                    i18n("common_text_054"), i18n("common_text_185"),
                    onYes(own([this] { sendNoticeText(false); })));
    return;
  }
  VornDShowBuyBox(i18n("common_text_506", {{"itemName", itemName}}),
                  shopltCtrl::getPrice(kNoticeInShop), i18n("common_text_054"),
                  onYes(own([this] { sendNoticeText(true); })), {.canBuy = true});
  hideKeyPad();
}

void chatBottomView::sendNoticeText(bool isForGold) {
  // The field is read after the confirmation, so it may have changed or become empty since the
  // tap.
  const std::string whole = field_->text();
  if (whole.empty()) return;
  std::string text = whole;
  if (int(text.size()) > gChatMaxLength::kongdomNoticeChatLength)
    text = SubStringUTF8(text, 1, gChatMaxLength::kongdomNoticeChatLength);
  chatCtrl& chat = module<chatCtrl>();
  const Request notice =
      isForGold ? chat.sendServiceMessageByGold(text) : chat.sendServiceMessageByProp(text);
  // The field is cleared before the answer arrives, so a failure has to return the text, and it
  // returns `whole`, not the shortened one.
  clearText();
  notice.then(own([this, whole](const Answer& answer) {
    if (!answer.isDone()) giveBack(whole);
  }));
}

// ---- emoticons and the keyboard

void chatBottomView::openEmoticons() {
  if (isBarred()) return void(VornDShowMsgTip(i18n("common_text_4604")));
  userSDKManager::logEvent(TDonEvent::click_emoticon_btn);
  if (!chatDelegate_) return;
  hideKeyPad();
  chatDelegate_->openEmotionUI();
  isEmotionBtnShow_ = false;
  keypad_->setVisible(true);
  emotion_->setVisible(false);
}

void chatBottomView::openKeypad() {
  if (!module<chatCtrl>().canChat()) return void(VornDShowMsgTip(i18n("common_text_4604")));
  if (!chatDelegate_) return;
  // The keyboard opens only after the delay, so `hideEmotionUI` below runs first although it is
  // written later.
  field_->run(sequence({delay(kKeyboardDelay), own([this] {
                          // A hidden field means that the player has gone to another chat.
                          if (field_->isShown()) showKeyPad();
                        })}));
  chatDelegate_->hideEmotionUI();
  isEmotionBtnShow_ = true;
  keypad_->setVisible(false);
  emotion_->setVisible(true);
}

void chatBottomView::edited(EditEvent event) {
  switch (event) {
    case EditEvent::Began:
      // A tap on the field itself can open the keyboard while the keypad button is shown, so the
      // emoticon button must come back here too.
      if (keypad_->isVisible()) switchBtn(false);
      if (chatDelegate_) chatDelegate_->showKeyboardMask();
      isKeyboardShow_ = true;
      return;
    case EditEvent::Ended:
    case EditEvent::Return:
      isKeyboardShow_ = false;
      if (chatDelegate_) chatDelegate_->hideKeyboardMask(kMaskDelay);
      return;
    case EditEvent::SizeChanged:
      return fieldGrew();
    default:
      return;
  }
}

double chatBottomView::growth() const { return field_->height() - fieldHeight_; }

void chatBottomView::fieldGrew() {
  // The growth is measured from one line, not from the last size, so repeated calls don't add up:
  // a field of 70 over a base of 40 gives 30, and a box of 64 becomes 94.
  const double growth = this->growth();
  for (std::size_t i = 0; i < grounds_.size(); ++i)
    grounds_[i]->setSize(grounds_[i]->width(), groundHeights_[i] + growth);
  // `deltaHeight` is the whole rise of the list: with 30 from the text and 200 from the delegate
  // it is 230.
  double rise = chatDelegate_ ? chatDelegate_->emotionOffsetX() : 0;
  // The message names the bar's own channel, because a refused text may return to the field while
  // the player reads another channel.
  VornDSendMessage("MESSAGE_CHAT_EDITBOX_HEIGHT_CHANGE",
                   {{"chatChannel", chatChannel_}, {"deltaHeight", growth + rise}});
  // The mask is placed above the bar, so the boxes must have their new size first.
  if (chatDelegate_) chatDelegate_->placeMask();
}
