/*
 * Runs a voice message from press to release: a touch begins it, a timer counts the seconds, and
 * it ends by being sent, cancelled or refused as too short. The audio manager's capture flag tells
 * whether a recording is under way, and delayed steps check it before they act. Three flags of the
 * row remember how a press ended, so that the moves and the release that still follow from the
 * same finger are ignored or handled differently. `reset` stops the timer and moves the row's
 * parts back after a recording.
 */
#include "app/game/chat/chatRooms/input/chatVoiceRow.h"

#include <cmath>
#include <cstdio>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/panels/globalMask.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/edition.h"
#include "app/facade/chat/chatAudioMgr.h"
#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/native/recordings.h"
#include "app/game/chat/chatRooms/input/chatBottomView.h"
#include "app/state/chat/allianceMsg.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/chat/chatroomCtrl.h"
#include "app/state/chat/kingdomSettingAPI.h"
#include "engine/scene/action.h"
#include "engine/system/clock.h"
#include "engine/system/native.h"

namespace {

constexpr double kWidth = 640;
constexpr int kMostSeconds = 59;
constexpr double kTipWidth = 260, kArrowGap = 20, kDotGap = 25;
constexpr double kStartDelay = 0.01, kSlideTime = 0.15, kQuickAside = 40;
constexpr double kAboveKeyboard = 700;
constexpr const char* kLock = "#icon_mail_lock.png";

chatAudioMgr& audio() { return chatMgr<chatAudioMgr>(); }

Action slideTo(Point place) { return moveTo(kSlideTime, place); }

bool hasRecorder() {
  std::string platform = Native::current().platform();
  return platform == "ios" || platform == "android";
}

}  // namespace

void chatVoiceRow::init() {
  Node& row = bar_.node();
  button_ = &row.at<Button>("Button_audio");
  textBox_ = &row.at("textBg");
  quick_ = &row.at("btn_quick_send");
  emotion_ = &row.at("Button_Emotion");
  keypad_ = &row.at("Button_Keypad");
  time_ = &row.at<Text>("text_record_time");
  tip_.node = &row.at("text_op_tip");
  arrow_.node = &row.at("img_arrow_record");
  dot_.node = &row.at("img_red_point");
  clock_.node = time_;

  const double side = VornDFIsRA() ? -1 : 1;
  const double tipWidth =
      tip_.node->width() * (gzym() ? VornDAutoScaleLabel(tip_.node, kTipWidth) : 1);
  // Puts the arrow beside the centred hint, 20 away from it. For a hint 200 wide it is at 200, or
  // at 440 in a mirrored layout.
  arrow_.node->setX(kWidth / 2 - side * (tipWidth / 2 + kArrowGap));
  row.at<Image>("img_arrow_record").setFlipped(VornDFIsRA(), false);
  // The text must be set before `waitBeyond` reads its width to place it just off the screen.
  showTime(kMostSeconds);
  // The hint and its arrow slide in from the button's side, the dot and the time from the other
  // side.
  auto waitBeyond = [&](Part& part, bool isFromRight) {
    // Both places start as the one from the layout, so they share its height and differ only in
    // `x`.
    part.target = part.origin = part.node->position();
    double half = part.node->width() / 2;
    part.origin.x = isFromRight ? kWidth + half : -half;
    part.node->setPosition(part.origin);
  };
  waitBeyond(tip_, !VornDFIsRA());
  waitBeyond(arrow_, !VornDFIsRA());
  waitBeyond(dot_, VornDFIsRA());
  waitBeyond(clock_, VornDFIsRA());
  // The finger has to travel as far as the arrow is from the edge it is pushed towards: 200 for an
  // arrow at 200, or at 440 when mirrored.
  cancelAudioDist_ = VornDFIsRA() ? kWidth - arrow_.target.x : arrow_.target.x;
  // How far the arrow can move before it comes within 25 of the dot. With the arrow at 200 and the
  // dot at 60 this is 115.
  deltaArrowRedPoint_ = std::abs(dot_.target.x - arrow_.target.x) - kDotGap;
  keepPlaces();
}

void chatVoiceRow::keepPlaces() {
  textPlace_ = textBox_->position();
  quickPlace_ = quick_->position();
}

void chatVoiceRow::setVisible(bool isVisible) {
  tip_.node->setVisible(isVisible);
  arrow_.node->setVisible(isVisible);
  dot_.node->setVisible(false);
  time_->setVisible(false);
}

void chatVoiceRow::hide() {
  button_->setVisible(false);
  setVisible(false);
}

void chatVoiceRow::drop() {
  if (!audio().getIsCapture()) return;
  userSDKManager::cancelCapture();
  audio().setIsCapture(false);
  audio().resumeMusic();
  // The finger may still be down. This makes its later moves and release leave the recording
  // alone.
  isForbidAudio_ = true;
}

void chatVoiceRow::showTime(int seconds) {
  char text[8];
  std::snprintf(text, sizeof text, "%02d:%02d", seconds / 60 % 60, seconds % 60);
  time_->setText(text);
}

// ---- pressing the voice button

bool chatVoiceRow::isRefused() {
  auto refuse = [](const std::string& text, const char* icon = nullptr) {
    VornDShowMsgTip(text, icon ? TipIcon(icon) : TipIcon());
    return true;
  };
  auto tooLow = [&](const char* key, const kingdomSettingAPI::Permission& permission) {
    return !permission.isAllowed && refuse(i18n(key, {{"lv", permission.level}}));
  };
  const int channel = chatMgr<chatDataMgr>().getChatChannel().integer();
  if (isPublicChatChannel(channel) && !module<chatCtrl>().canChat())
    return refuse(i18n("common_text_1039"), kLock);
  if (channel == gChatChannel::ALLIANCE) {
    if (tooLow("common_text_3667", kingdomSettingAPI::canChatInAlliance())) return true;
    if (module<allianceMsg>().isLordInShieldList(chatFunctions::getSelfId()))
      return refuse(i18n("common_text_2766"), kLock);
  }
  if (channel == gChatChannel::MAIL || channel == gChatChannel::CHATROOM)
    if (tooLow("common_text_3668", kingdomSettingAPI::canSendChatMail())) return true;
  if (channel == gChatChannel::CHATROOM) {
    auto room = module<chatroomCtrl>().getChatRoom(bar_.chatRoomId());
    if (room && room->state() == gChatRoomState::KICKED) return refuse(i18n("common_text_2213"));
  }
  return false;
}

void chatVoiceRow::onBtnAudio(const Touch& touch) {
  switch (touch.phase) {
    case TouchPhase::Began:
      // The flag outlives this call, so the moves and the release of a refused press do nothing to
      // a recording.
      isForbidAudio_ = isRefused();
      if (isForbidAudio_) return;
      // Later moves are measured from here, in the bar's own coordinates.
      startX_ = bar_.node().toNode(touch.at).x;
      return begin();
    case TouchPhase::Moved:
      return slide(bar_.node().toNode(touch.at).x - startX_);
    case TouchPhase::Ended:
    case TouchPhase::Canceled:
      // If something else covers the game, such as an incoming call, the recording is cancelled, so
      // that no incomplete message is sent.
      if (!gIsGameInFrontOrBack && audio().getIsCapture()) cancel();
      return release(touch.phase == TouchPhase::Ended);
  }
}

void chatVoiceRow::begin() {
  isCancelAudio_ = isAudioForceStopped_ = false;
  audioTime_ = 0;
  audio().resetCurrentAudioLen();
  // Set before the recorder starts. A release during the short delay clears it again, and the
  // delayed step then doesn't start the recorder.
  audio().setIsCapture(true);
  showTime(0);
  beginAnimation();
  gShowGlobalMask();
}

void chatVoiceRow::beginAnimation() {
  stopMoves();  // the row may still be moving back after the last recording
  dot_.node->setVisible(true);
  time_->setVisible(true);
  emotion_->setVisible(false);
  keypad_->setVisible(false);
  // Runs on the button and not on a part of the row, because the parts' actions stop when the
  // finger moves.
  button_->run(sequence({delay(kStartDelay), bar_.own([this] {
                           // Several presses may have come within one slow frame.
                           if (!audio().getIsCapture() || timer_) return;
                           audio().stopCurPlayAudio();
                           audio().pauseMusic();
                           timer_ = VorndCreateTimer(&bar_, [this](double) { tick(); });
                           userSDKManager::capture();
                         }),
                         delay(kStartDelay), bar_.own([this] {
                           // Checked once more, because the press may have ended since the
                           // recorder was started.
                           if (audio().getIsCapture()) slideIn();
                         })}));
}

void chatVoiceRow::slideIn() {
  const bool isRA = VornDFIsRA();
  // The moves follow one another: the text box leaves first, the hint, the arrow and the dot
  // arrive from 0.15 to 0.3 seconds, and the time from 0.3 to 0.45.
  textBox_->run(slideTo({isRA ? kWidth : 0, textBox_->y()}));
  if (quick_->isVisible())
    quick_->run(slideTo({isRA ? kWidth + kQuickAside : -kQuickAside, quick_->y()}));
  for (Part* part : {&tip_, &arrow_, &dot_})
    part->node->run(sequence({delay(kSlideTime), slideTo(part->target)}));
  time_->run(sequence({delay(2 * kSlideTime), slideTo(clock_.target)}));
}

void chatVoiceRow::tick() {
  showTime(++audioTime_);
  if (audioTime_ < kMostSeconds) return;
  gHideGlobalMask();
  // The message goes out at 59 seconds while the finger is still down. The flag keeps the later
  // release from sending it a second time.
  isAudioForceStopped_ = true;
  finish(kMostSeconds);
}

// ---- sliding the finger to cancel the recording

void chatVoiceRow::slide(double x) {
  if (isForbidAudio_ || isCancelAudio_ || isAudioForceStopped_) return;
  // `way` is positive towards the cancelling side. A finger that moved from 300 to 250 gives 50,
  // or -50 in a mirrored layout, where nothing happens.
  const double side = VornDFIsRA() ? 1 : -1, way = side * x;
  if (way <= 0) return;
  if (way > cancelAudioDist_) return cancel();
  // Parts that are still sliding in would otherwise overwrite the positions set below.
  for (Part* part : {&tip_, &arrow_, &dot_, &clock_}) part->node->stopActions();
  tip_.node->setPosition(tip_.target + Point{x, 0});
  arrow_.node->setPosition(arrow_.target + Point{x, 0});
  // The arrow pushes the dot and the time ahead of it. With an arrow at 200, a dot at 60 and a
  // `way` of 150, the arrow is at 50 and the dot at 25, which keeps the gap of 25.
  const double pushed = side * std::max(0.0, way - deltaArrowRedPoint_);
  dot_.node->setPosition(dot_.target + Point{pushed, 0});
  time_->setPosition(clock_.target + Point{pushed, 0});
}

void chatVoiceRow::cancel() {
  audio().setIsCapture(false);
  userSDKManager::cancelCapture();
  reset();
  audio().resumeMusic();
  gHideGlobalMask();
  // The finger is still down. Further moves are now ignored, and `release` neither sends a message
  // nor shows the tip for a short one.
  isCancelAudio_ = true;
}

// ---- the end of the recording

void chatVoiceRow::release(bool isOnButton) {
  // Comes before the checks, so that the mask also goes after `drop`, which leaves it up.
  gHideGlobalMask();
  if (isForbidAudio_ || isAudioForceStopped_) return;
  isForbidAudio_ = true;
  if (isCancelAudio_) {
    if (isOnButton) return reset();
    if (bar_.isEmotionBtnShow()) showButtons();
    return;
  }
  // Less than one full second counts as too short and is thrown away with a tip.
  if (audioTime_ >= 1) return finish(audioTime_);
  reset();
  audio().setIsCapture(false);
  userSDKManager::cancelCapture();
  TipOptions options;
  if (bar_.isKeyboardShow()) options.customY = kAboveKeyboard;
  VornDShowMsgTip(i18n("common_text_2052"), "#chat_voice.png", nullptr, options);
  audio().resumeMusic();
}

void chatVoiceRow::finish(int seconds) {
  reset();
  audio().setIsCapture(false);
  if (hasRecorder()) {
    // The length is stored before the recorder is told to stop. On platforms without a recorder a
    // simulated message is sent instead, named after the device's time.
    audio().setCurrentAudioLen(seconds);
    userSDKManager::stopCapture();
  } else {
    audio().sendSimulated(std::to_string((long long)deviceSeconds()), seconds);
  }
  audio().resumeMusic();
}

void chatVoiceRow::stopMoves() {
  for (Node* node : {textBox_, quick_, tip_.node, arrow_.node, dot_.node, clock_.node})
    node->stopActions();
}

void chatVoiceRow::reset() {
  // Clearing `timer_` matters, since the next press starts no recorder while it is set.
  VornDManagerRemoveTimer(&bar_, std::exchange(timer_, 0));
  stopMoves();
  textBox_->run(sequence({delay(kSlideTime), slideTo(textPlace_)}));
  if (quick_->isVisible()) quick_->run(sequence({delay(kSlideTime), slideTo(quickPlace_)}));
  for (Part* part : {&tip_, &arrow_, &dot_}) part->node->run(slideTo(part->origin));
  // The buttons come back only after the time has left. A new press stops this sequence through
  // `stopMoves`, so it can't hide the dot and the time of the next recording.
  time_->run(sequence({slideTo(clock_.origin), bar_.own([this] {
                         dot_.node->setVisible(false);
                         time_->setVisible(false);
                         showButtons();
                       })}));
}

void chatVoiceRow::showButtons() { bar_.switchBtn(!bar_.isEmotionBtnShow()); }
