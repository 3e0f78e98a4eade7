/*
 * Makes room for the emoticons by raising the page, the background and the picker together, and
 * lowers them again afterwards. The places noted in initHost() are the base for these moves. A
 * mask over the messages is shown while the emoticons or the keyboard are open, and a touch that
 * begins on it closes both. Subclasses supply their bar through bottomView() and move their own
 * content in offsetPage(), as chatSingleView does for one list and its bar.
 */
#include "app/game/chat/chatRooms/chatHostView.h"

#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/messages/gameTimerManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelTitle.h"
#include "engine/scene/action.h"
#include "engine/scene/secondTap.h"
#include "engine/system/native.h"

namespace {

constexpr double kBarX = 320, kAboveChannels = 60;

void glide(Node& node, Point to, double seconds) {
  node.stopActions();
  node.run(moveTo(seconds, to));
}

}  // namespace

void chatHostView::initHost(const std::string& title) {
  basePanel* open = VornDSearchPanelFromManagerByName(className());
  if (open && !mayOpenTwice()) {
    open->node().stopActions();
    open->closePanel();
  }
  isHaveTextField = true;
  isHideCurrentSceneView = true;
  showTitle(*this, title);
  background_ = extendedChild<commonChatBg>(*this, "CCS_commonChatBg_node");
  background_->updateTheme();
  picker_ = extendedChild<chatEmotionPageView>(*this, "CCS_chatEmotionPageView_node");
  picker_->init(this);
  // Has to precede the noting of maskPlace_ below, so that the rise is part of the mask's normal
  // place.
  mask_->setY(mask_->y() + maskRise());
  mask_->onTouch([this](const Touch& touch) { maskTouched(touch); });
  mask_->setVisible(false);
  // Messages that were raised lie behind the title, so a touch on the title counts as a touch on
  // them.
  node().at("Top_Node_title").onTouch([this](const Touch& touch) { maskTouched(touch); });
  // Later moves add their offset to these noted places and not to the current ones, so repeated or
  // interrupted moves don't add up.
  backgroundPlace_ = background_->chatBg().position();
  pickerPlace_ = picker_->node().position();
  picker_->node().setVisible(false);
  maskPlace_ = mask_->position();
  maskHeight_ = mask_->height();
}

void chatHostView::moveAll(double y) {
  offsetPage(y);
  glide(background_->chatBg(), backgroundPlace_ + Point{0, y}, kMoveTime);
  placeMask();
  picker_->node().stopActions();
  // Visibility is settled after the move, so a closing picker can be seen sliding out. The flag is
  // read at that moment, and stopActions() above drops the ending of an interrupted move.
  picker_->node().run(sequence({moveTo(kMoveTime, pickerPlace_ + Point{0, y}),
                                own([this] { picker_->node().setVisible(isOpenEmotion_); })}));
}

// Lets the mask cover only the messages: not the title, which has buttons, nor the input bar, which
// grows with its text.
void chatHostView::placeMask() {
  const chatBottomView* bottom = bottomView();
  // With the emoticons 300 high and the bar grown by 20, the mask moves up by 320 and loses 320 of
  // its height.
  const double y = emotionOffsetX() + (bottom ? bottom->growth() : 0);
  mask_->setPosition(maskPlace_ + Point{0, y});
  mask_->setSize(mask_->width(), maskHeight_ - y);
}

double chatHostView::emotionOffsetX() const {
  // A picker that rests at y = -300 has to rise by 300, which brings it to 0.
  return isOpenEmotion_ ? std::abs(pickerPlace_.y) : 0;
}

void chatHostView::openEmotionUI() {
  noteNewScreen();  // a quick second tap isn't meant for the emoticon that appears there
  // Must be set before emotionOffsetX() is called below, which returns 0 while the flag is false.
  isOpenEmotion_ = true;
  picker_->node().setVisible(true);
  mask_->setVisible(true);
  mask_->setSwallowsTouches(true);
  moveAll(emotionOffsetX());
}

void chatHostView::hideEmotionUI() {
  noteOldScreen();
  isOpenEmotion_ = false;
  mask_->setVisible(false);
  VornDSendMessage("MESSAGE_CHAT_SCROLL_VIEW_POS_RESET", {{"duration", kMoveTime}, {"offsetY", 0}});
  moveAll(0);
  if (chatBottomView* bottom = bottomView()) bottom->switchBtn(false);
}

bool chatHostView::closeSheet() {
  if (!isOpenEmotion_) return false;
  hideEmotionUI();
  return true;
}

void chatHostView::onCloseByReturnBtn() {
  // The first press closes only what is open over the page; the screen itself closes once
  // closeSheet() finds nothing.
  if (!closeSheet()) basePanel::onCloseByReturnBtn();
}

void chatHostView::showKeyboardMask() {
  isOpenKeyBoard_ = true;
  placeMask();
  mask_->setVisible(true);
  // On a Mac the keyboard takes up no room, so the list can still be scrolled.
  mask_->setSwallowsTouches(isOpenEmotion_ || Native::current().platform() != "mac");
}

void chatHostView::hideKeyboardMask(double delayTime) {
  // Drops a delayed hiding that is still waiting, so that the latest call decides.
  mask_->stopActions();
  auto hide = own([this] {
    isOpenKeyBoard_ = false;
    // Checked when the delay is over, so emoticons opened in the meantime keep their mask.
    if (!isOpenEmotion_) mask_->setVisible(false);
  });
  delayTime > 0 ? void(mask_->run(sequence({delay(delayTime), hide}))) : hide();
}

void chatHostView::maskTouched(const Touch& touch) {
  if (touch.phase == TouchPhase::Moved) return;
  noteOldScreen();  // a quick second tap isn't meant for the message under the mask
  if (touch.phase != TouchPhase::Began) return;
  if (isOpenEmotion_) hideEmotionUI();
  if (!isOpenKeyBoard_) return;
  isOpenKeyBoard_ = false;
  mask_->setVisible(false);
  if (chatBottomView* bottom = bottomView())
    VornDSendMessage("MESSAGE_CHAT_CLOSE_IME", {{"viewType", bottom->getViewType()}});
}

void chatHostView::enterChannel(const Table& info) {
  // Must be read before merge() fills the table, or the first call would look like a later one and
  // the channel would not be entered.
  const bool isEntering = channelInfo_.isEmpty();
  channelInfo_.merge(info);
  if (!isEntering) return;
  auto& store = chatMgr<chatDataMgr>();
  store.pushChatChannelInfo();
  store.setChatChannelInfo(channelInfo_);
}

void chatHostView::leaveChannel() { chatMgr<chatDataMgr>().leaveChatChannel(channelInfo_); }

// ---- a single conversation

void chatSingleView::initSingle(const std::string& title, int chatChannel, const char* viewType,
                                int inputType, int maxLength) {
  bottom_ = extendedChild<chatBottomView>(*this, "CCS_chatBottomView_node");
  bottom_->setChatChannel(chatChannel);
  bottom_->setViewType(viewType);
  bottom_->setMaxCharCount(maxLength);
  bottom_->setChatInputType(inputType);
  bottom_->setChatDelegate(this);
  list_ = chatScrollView::in(*this);
  Size size = list_->getScroll().size();
  list_->resizeContentSize({size.width, size.height + kAboveChannels});
  initHost(title);
}

void chatSingleView::offsetPage(double y) {
  // The list rises by the bar's growth in addition to y, while the bar itself rises by y alone.
  list_->riseAbove(y + bottom_->growth(), kMoveTime);
  glide(bottom_->node(), {kBarX, y}, kMoveTime);
}

void chatSingleView::leaveSingle() {
  leaveChannel();
  // The callback captures nothing of this screen, so it may run after the screen is gone.
  VornDDelayCallOnce("closeLoading",
                     [] { VornDCloseLoading({}, std::string(gShowLoadingMark::chat)); });
}
