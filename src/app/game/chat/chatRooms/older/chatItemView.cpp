/*
 * Draws one row of the older chat by handing its record to a box chosen by data type. Boxes are
 * made when first needed and then kept, with one visible at a time, and the row takes its size
 * from that box. Switching between translation and original changes a flag in the record, drops
 * the stored sizes and fills the row again, after which the list can be told to lay itself out.
 * Marks such as sending or warning are passed on to the boxes that exist.
 */
#include "app/game/chat/chatRooms/older/chatItemView.h"

#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/state/base/recordWrites.h"
#include "app/state/chat/translateCtrl.h"
#include "app/state/player/settingCtrl.h"

VIEW_CLASS(chatDateBox);
VIEW_CLASS(chatItemView);

namespace {

// Common fields for the samples below; the fields of the single sample are merged in last.
Args lineOf(const Table& more) {
  Table line{{"chatType", gChatTypeUI::kingdom},
             {"playerId", 1200142},
             {"imageId", 12},
             {"alliance", "HBL"},
             {"nickName", "Ragnhild"},
             {"isVip", true},
             {"vipLv", 5},
             {"align", int(VornDFIsRA())},
             {"time", "11-14 20:00"}};
  line.merge(more);
  return {line};
}

}  // namespace

VIEW_SAMPLE(chatItemView, [] {
  return lineOf({{"content", "The gold mine near x:186 y:337 is free, who wants to gather?"},
                 {"warnStatus", chatConst::warnStatus::warn_sending}});
});
VIEW_PHASE(chatItemView, voice, [] {
  return lineOf({{"dataType", gChatDataType::dataType_audio},
                 {"content", "7''"},
                 {"align", int(!VornDFIsRA())},
                 {"isKing", true},
                 {"readStatus", chatConst::readStatus::audio_unread}});
});
VIEW_PHASE(chatItemView, emoticon, [] {
  return lineOf({{"dataType", gChatDataType::dataType_emotion}, {"content", "4"}});
});

namespace {

constexpr Size kDateGround{160, 34};
// The x of 300 is half of the 600 that chatDateBox gives as its width.
constexpr Point kDateMiddle{300, 40};

}  // namespace

// ---- the date before the first message of a day

Ref<Node> chatDateBox::makeNode(const ViewTarget& target) {
  return target.node ? target.node : make<Node>("chatDateBox");
}

void chatDateBox::ctor(const Args&) {
  auto ground = make<Image>("frame_mailinfo_10.png");
  ground->setCapInsets({10, 10, 72, 14});
  ground->setSize(kDateGround);
  ground->setPosition(kDateMiddle);
  node().addChild(ground);
  text_date_ = ground->add(make<Text>("", 24, "Default/defaultBMFont.fnt"));
  text_date_->setAnchor(0.5, 0.5);
  // Relative to the ground, not to the row: 160 by 34 gives the point 80, 17.
  text_date_->setPosition(kDateGround.width / 2, kDateGround.height / 2);
}

void chatDateBox::initWithData(const ChatRecord& record) {
  text_date_->setText(record.date().text());
}

// ---- the row

Ref<Node> chatItemView::makeNode(const ViewTarget& target) {
  return target.node ? target.node : make<Node>("chatItemView");
}

void chatItemView::ctor(const Args& params) {
  // Without a table the row stays empty, with a height of 0, until initWithData is called.
  if (params[0].isTable()) initWithData(params[0]);
}

template <class Box>
void chatItemView::show(Handle<Box>& box) {
  // A box from an earlier message is reused, so everything in it must be set again by its
  // initWithData. The size is read only after that call, when the box holds the new message.
  if (!box) {
    box = createView<Box>();
    box->node().setAnchor(0, 0);
    node().addChild(box.node(), 1);
  }
  box->node().setVisible(true);
  box->initWithData(itemData_);
  itemWidth_ = box->getItemWidth();
  itemHeight_ = box->getItemHeight();
  node().setSize({itemWidth_, itemHeight_});
}

void chatItemView::initWithData(ChatRecord record) {
  // An empty record changes nothing: the row goes on showing its former message.
  if (record.table.isEmpty()) return;
  itemData_ = record;
  // Reused boxes may still carry marks of the former message. Clearing them before the box is
  // filled leaves alone whatever the box sets for the new one.
  hideTip();
  // Hides the box of the former message, whatever its kind; show then makes the chosen one visible
  // again.
  for (const Ref<Node>& box : node().children()) box->setVisible(false);
  switch (record.dataType()) {
    case gChatDataType::dataType_emotion:
      return show(chatEmotionBoxNode_);
    case gChatDataType::dataType_date:
      return show(chatDateBoxNode_);
    case gChatDataType::dataType_chatroom_sys_op:
      return show(chatSysBoxNode_);
  }
  // Takes each type without a case above, voice messages among them.
  show(chatNormalBoxNode_);
}

std::optional<Size> chatItemView::getLabelSize() const {
  // A box left over from an earlier message still exists while hidden, and its label size would
  // not belong to the present one.
  if (!chatNormalBoxNode_ || !chatNormalBoxNode_->node().isVisible()) return {};
  return chatNormalBoxNode_->getLabelSize();
}

// ---- translations

// Also sets the flag in the mail or room message from which the row was made.
void chatItemView::setShowTranslate(bool isShown) {
  itemData_.isShowTranslate(isShown);
  const RealmActs notes;  // lets the client add a field of its own to the server's record
  if (Value data = itemData_.mail()["property"]["data"]; data.isTable())
    data.table().set("isShowTranslate", isShown);
  if (Value data = itemData_.serverMsg()["data"];
      itemData_.chatType() == gChatTypeUI::chatRoom && data.isTable())
    data.table().set("isShowTranslate", isShown);
}

void chatItemView::layOutAgain(bool ignoreUpdateScroll) {
  // These sizes belong to the text shown until now, so they are cleared before the box is filled
  // with the other text. Filling the row also hides its marks, because initWithData calls hideTip.
  itemData_.table.set("labelSize", {});
  itemData_.itemWidth(0);
  itemData_.itemHeight(0);
  initWithData(itemData_);
  if (!ignoreUpdateScroll)
    VornDSendMessage("MESSAGE_CHAT_UPDATE_SCROLLVIEW", {{"chatType", itemData_.chatType()}});
}

void chatItemView::toggleTranslate(bool ignoreUpdateScroll, bool isAutoTranslate) {
  const Value isShown = itemData_.isShowTranslate();
  if (isShown == false) return showTranslate(ignoreUpdateScroll, isAutoTranslate);
  showOrigin(ignoreUpdateScroll);
}

void chatItemView::showTranslate(bool ignoreUpdateScroll, bool isAutoTranslate) {
  const Value isShown = itemData_.isShowTranslate();
  // Nothing happens before a normal box has been made, while the translation is already shown, or
  // when the record has no translation table.
  if (!chatNormalBoxNode_ || isShown.isTrue() || !itemData_.translation().isTable()) return;
  const Translation translation = itemData_.translation();
  bool isThere = false;
  if (isShown == false && !translation.tText().isEmpty()) {
    // An automatic switch asks translateCtrl, and needs both its answer that no translation is
    // needed and a text from it. A switch by hand needs a text in the language chosen in the
    // settings.
    if (isAutoTranslate) {
      auto need = module<translateCtrl>().needTranslate(translation);
      isThere = !need.isNeeded && need.text;
    } else {
      isThere = translation.textIn(module<settingCtrl>().getTranslateLanguage()).has_value();
    }
  }
  // Also runs when no text was found. A flag that was neither true nor false thereby becomes
  // false, so the next toggle can reach the translation.
  setShowTranslate(isThere);
  if (isThere) layOutAgain(ignoreUpdateScroll);
}

void chatItemView::showOrigin(bool ignoreUpdateScroll) {
  // When the original is already shown, this avoids a needless new layout of the list.
  if (!chatNormalBoxNode_ || itemData_.isShowTranslate() == false) return;
  setShowTranslate(false);
  layOutAgain(ignoreUpdateScroll);
}

void chatItemView::reInit(bool ignoreUpdateScroll) { layOutAgain(ignoreUpdateScroll); }

// ---- marks

void chatItemView::hideTip() {
  hideSending();
  hideWarning();
  hideTranslateStatus();
}

// Both boxes are told, even if one is hidden. A mark left on the hidden one does no harm, because
// hideTip clears it before that box is shown again. Date and system rows have no marks.
void chatItemView::showSending() {
  if (chatNormalBoxNode_) chatNormalBoxNode_->showSending();
  if (chatEmotionBoxNode_) chatEmotionBoxNode_->showSending();
}
void chatItemView::hideSending() {
  if (chatNormalBoxNode_) chatNormalBoxNode_->hideSending();
  if (chatEmotionBoxNode_) chatEmotionBoxNode_->hideSending();
}
void chatItemView::showWaring() {
  if (chatNormalBoxNode_) chatNormalBoxNode_->showWaring();
  if (chatEmotionBoxNode_) chatEmotionBoxNode_->showWaring();
}
void chatItemView::hideWarning() {
  if (chatNormalBoxNode_) chatNormalBoxNode_->hideWarning();
  if (chatEmotionBoxNode_) chatEmotionBoxNode_->hideWarning();
}

void chatItemView::showTranslateStatus() {
  // From here on only the normal box is told, since emoticons have neither a translation nor sound
  // to play.
  if (chatNormalBoxNode_) chatNormalBoxNode_->showTranslateStatus();
}
void chatItemView::hideTranslateStatus() {
  if (chatNormalBoxNode_) chatNormalBoxNode_->hideTranslateStatus();
}
void chatItemView::playAudio() {
  if (chatNormalBoxNode_) chatNormalBoxNode_->showPlayAudioAnim();
}
void chatItemView::stopPlayAudioAnim() {
  if (chatNormalBoxNode_) chatNormalBoxNode_->stopPlayAudioAnim();
}
void chatItemView::updateNetStatus() {
  if (chatNormalBoxNode_) chatNormalBoxNode_->updateNetStatus();
}
void chatItemView::updateWarnStatus() {
  if (chatNormalBoxNode_) chatNormalBoxNode_->updateWarnStatus();
}
void chatItemView::updatePlayStatus() {
  if (chatNormalBoxNode_) chatNormalBoxNode_->updatePlayStatus();
}
void chatItemView::updateReadStatus() {
  if (chatNormalBoxNode_) chatNormalBoxNode_->udpateReadStatus();
}
