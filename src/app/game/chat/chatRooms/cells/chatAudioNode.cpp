/*
 * Measures, draws and animates a voice message. The static measureSize and initContent share one
 * helper for the content's size, so the row and the bubble agree on the width. initContent then
 * takes the colors from the bubble's skin and passes the record's play status to setPlayStatus,
 * which starts or stops the speaker. alignContent reads the corners of the bubble, so the bubble
 * must have placed its content by then.
 */
#include "app/game/chat/chatRooms/cells/chatAudioNode.h"

#include <algorithm>
#include <cmath>

#include "app/constdef/edition.h"
#include "app/game/chat/chatRooms/cells/chatNodeFactory.h"
#include "engine/scene/action.h"

CHAT_CELL(chatAudioNode, gChatNodeType::audio);

namespace {

constexpr double kShortest = 100, kLongest = 230, kLongestSeconds = 60;
constexpr Size kIcon{24, 32};
constexpr double kSecondsSize = 22;
double bottomSize() { return gzym() ? 18 : 20; }
constexpr Color kBottom{125, 125, 125}, kIdle{54, 54, 54}, kPlaying{127, 255, 0};
constexpr const char* kSilent = "et_laba_display03.png";
constexpr double kPlayFrameSeconds = 0.25;

// The width grows evenly with the length: 30 seconds give 100 + 130 / 2 = 165 points, and from 60
// seconds on it stays at 230.
void measure(const ChatRecord& record) {
  double share = std::min(1.0, record.audioLen() / kLongestSeconds);
  ChatMeasures::of(record).contentSize = Size{std::lerp(kShortest, kLongest, share), kIcon.height};
}

}  // namespace

Size chatAudioNode::measureSize(const ChatRecord& record) {
  measure(record);
  measureBottom(record, bottomSize(), 0);
  return chatBubbleNode::measureSize(record);
}

void chatAudioNode::ctor(const Args& params) {
  chatContentNode::ctor(params);
  icon_ = node().add(make<Sprite>(gzym() ? "zym_liangtian_bg_012.png" : kSilent), 1);
  icon_->setName("audio_sprite");
  icon_->setAnchor(0.5, 0);
  seconds_ = addLabel("auto_time_texts", kSecondsSize);
  seconds_->setAnchor(0.5, 0.5);
}

void chatAudioNode::initContent(const ChatRecord& record) {
  measure(record);
  skin_ = chatSkinRead::getBubbleCfg(record.bubbleId());
  // Reads one color of the skin through a pointer to its getter. `other` applies if the bubble has
  // no skin.
  auto colorOf = [&](Value (BubbleCfg::*color)() const, Color other) {
    return skin_ ? skinColor(((*skin_).*color)(), other) : other;
  };
  idleColor_ = colorOf(&BubbleCfg::audiocolor_rgb, kIdle);
  playingColor_ = colorOf(&BubbleCfg::audioplaycolor_rgb, kPlaying);
  seconds_->setText(numberText(record.audioLen()) + "''");
  seconds_->setTextColor(colorOf(&BubbleCfg::fontcolor_rgb, {255, 255, 255}));
  showBottom(record, bottomSize(), 0, colorOf(&BubbleCfg::bottomcolor_rgb, kBottom));
  // Comes after the colors, because it tints the speaker with idleColor_ or playingColor_ at once.
  setPlayStatus(record.playStatus());
}

// The speaker stands at one end of the content and the seconds end at the other. The speaker's
// anchor is its lower edge, so it takes the corner's y, while the seconds are centred 32 / 2 = 16
// points higher.
chatAudioNode::Places chatAudioNode::placesOf(bool isRA) const {
  Point left = bubble().getContentPos(), right = bubble().getContentPosRB();
  double half = secondsWidth() / 2, middle = left.y + kIcon.height / 2;
  if (isRA) return {{right.x - kIcon.width / 2, right.y}, {left.x + half, middle}};
  return {{left.x + kIcon.width / 2, left.y}, {right.x - half, middle}};
}

void chatAudioNode::alignContent() {
  chatContentNode::alignContent();
  auto [icon, seconds] = placesOf(data_.table["isRA"].isTrue());
  icon_->setPosition(icon);
  icon_->setFlipped(data_.direction() == gChatDirection::left, false);
  seconds_->setPosition(seconds);
}

// ---- playing

void chatAudioNode::setPlayStatus(int status) {
  if (status == gPlayStatus::playing_audio) {
    showPlayAudioAnim();
  } else {
    stopPlayAudioAnim();
  }
}

void chatAudioNode::showPlayAudioAnim() {
  FrameAnimation playing = numberedFrames("et_laba_display%02d.png", 1, 3, kPlayFrameSeconds);
  // The loop shows pictures 1, 2, 3 and 1 for 0.25 seconds each, so it takes one second.
  playing.frames.push_back(playing.frames[0]);
  // If even one picture isn't loaded, the speaker stays exactly as it was.
  for (const std::string& frame : playing.frames)
    if (!hasSpriteFrame(frame)) return;
  icon_->stopActions();
  icon_->run(repeatForever(animate(playing)));
  icon_->setColor(playingColor_);
}

void chatAudioNode::stopPlayAudioAnim() {
  icon_->stopActions();
  icon_->setFrame(kSilent);
  icon_->setColor(idleColor_);
}
