// Somebody speaks to the player: a line of text with the speaker above it. A touch goes on.
#include "app/common/basePanel.h"
#include "app/common/i18n.h"
#include "app/common/mirroring.h"
#include "app/common/sound.h"
#include "app/state/lordLocalData.h"
#include "engine/action.h"
#include "engine/skeleton.h"
#include "engine/text.h"
#include "engine/touch.h"

// Callers fill in the line, the speaker and the times, then show the panel. From show on,
// shownFor_ measures the time; goOn checks it for touches and the back button, the frame step
// checks it for the automatic close, and both finish through end. The delay has to be set before
// the panel enters, as the fade is built from it there.
class guideDialogue : public basePanel {
 public:
  // The line, and the speaker's picture.
  void initData(const Args& data) override {
    setMsg(data[0].text());
    setNpcImage(data[1].text());
  }
  // The line comes after `delay` seconds, and stays at least until the other have passed.
  void setDelay(double delay, double delayForTouch) {
    // With 1 and 2 the line starts to fade in after 1 s, and touches count from 3 s on.
    delay_ = delay;
    delayForTouch_ = delayForTouch;
  }
  void setMsg(const std::string& msg) { msg_->setText(msg); }
  // Zero, the default, means that only the player closes the panel. The time runs from the end of
  // the delay: a delay of 1 and 4 here close it at 5 s, even if touches are still held back.
  void setAutoClose(double seconds) { autoClose_ = seconds; }
  // Runs once, when the line has been read; not when the panel goes with its parent.
  void setEndCallBack(const Function& callBack) { endCallBack_ = callBack; }

  // ---- the speaker; on the left unless told otherwise
  void setNpcZorder(int z) { npc_->setZ(z); }
  void setNpcImage(const std::string& frame) { npcImage_->setFrame(frame); }
  void setNewPos(const Value& at) { npc_->setPosition(at["x"].num(), at["y"].num()); }
  void setNPCScale(double scale) { npc_->setScale(scale); }
  void setSpineNpcOffsetPos(const Value& offset) {
    // Only setNpcSpine reads this, and only at the moment it places its figure, so the offset has
    // to be given before.
    offset_ = {offset["x"].num(), offset["y"].num()};
  }
  void addLordSpineAnimation(const Value& imageId, const Value& at) {
    // The animated lord takes the place of the still picture, which shares the same parent node.
    npcImage_->setVisible(false);
    Ref<Node> lord = lordLocalData::getSpineAnimationNode(imageId, Ref<Node>(npc_.get()));
    // Lifted by half the speaker's height: a y of 20 becomes 200.
    lord->setPosition(at["x"].num(), at["y"].num() + kSpeakerHeight / 2);
  }
  void showLabelTouch(bool isOnOtherSide) {
    // Mirrors the present position, so a second call with true brings the label back.
    if (isOnOtherSide) touch_->setX(-touch_->x());
  }

  bool show(Node* parent, int zOrder) override {
    // A panel that is shown again counts from zero, and its touches are held back anew.
    shownFor_ = 0;
    return basePanel::show(parent, zOrder);
  }

  void onEnterPanel() override {
    Node* line = node().find("Bottom_Node_dialogue");
    // Hidden before the sequence starts, or the line would be seen during the delay.
    line->setOpacity(0);
    line->run(sequence({::delay(delay_), fadeTo(kFadeIn, 255)}));
    // A full blink takes 1.2 s and never fades the label out completely.
    touch_->run(repeatForever(sequence({fadeTo(0.6, 90), fadeTo(0.6, 255)})));
    node().every(0, [this](double seconds) {
      shownFor_ += seconds;
      if (autoClose_ > 0 && shownFor_ >= delay_ + autoClose_) end();
    });
  }

  // The back button obeys the same waiting time as a touch and also runs the end callback.
  void onCloseByReturnBtn() override { goOn(); }

 protected:
  void ctor(const Args&) override {
    isHidePrePanel = false;
    node().onTouch([this](const Touch& touch) {
      if (touch.phase == TouchPhase::Ended) goOn();
    });
  }

  void placeSpeaker(bool isOnRight, bool isFlipped) {
    // Right in a left-to-right language gives 1, right in a mirrored one gives -1, and left the
    // reverse.
    double side = isOnRight != VornDFIsRA() ? 1 : -1;
    // The absolute value makes the result independent of where the speaker stood before, so
    // repeated calls don't swap sides.
    npc_->setX(side * std::abs(npc_->x()));
    // Always ends up negative, so flipping twice is the same as flipping once.
    if (isFlipped) npc_->setScaleX(-std::abs(npc_->scaleX()));
  }

  void goOn() {
    if (shownFor_ < delay_ + delayForTouch_) return;
    VornDPlaySound();
    end();
  }

  void end() {
    // Taken out of the member before closing: the local copy outlives the panel, and a second end
    // finds no callback left to repeat.
    Function callBack = std::exchange(endCallBack_, {});
    closePanel();
    callBack({});
  }

  static constexpr double kFadeIn = 0.2;
  static constexpr double kSpeakerHeight = 360;
  Child<Node> npc_{this, "Node_npc"};
  Child<Image> npcImage_{this, "Image_npc"};
  Child<Text> msg_{this, "Text_msg"};
  Child<Text> touch_{this, "Text_touch"};
  Function endCallBack_;
  Point offset_;  // of a speaker that moves
  double delay_ = 0, delayForTouch_ = 0, autoClose_ = 0, shownFor_ = 0;
};

class gameGuideOpeningView : public guideDialogue {
 public:
  void setNpcAlignR(bool isFlipped) { placeSpeaker(true, isFlipped); }
};
VIEW_CLASS(gameGuideOpeningView, .layout = "guideDialogue");
VIEW_OPERATION(gameGuideOpeningView, setNpcAlignR);
VIEW_SAMPLE(gameGuideOpeningView, [] {
  return Args{i18n("common_text_sample"), lordLocalData::getPortrait(3)};
});

class gameIdleGuideView : public guideDialogue {
 public:
  // Left means the side where lines begin, so in a mirrored language the speaker stands on the
  // right.
  void setNpcAlignL() { placeSpeaker(false, false); }
  // The first touch goes on.
  void clickTouchQuick() { delayForTouch_ = 0; }
  void setNpcSpine(const std::string& name, const std::string& skin, bool isOnRight) {
    // The name serves as both folder and file: "a" loads spine/guide/a/a.skel.
    auto figure = make<Skeleton>("spine/guide/" + name + "/" + name + ".skel");
    // `skin` is used as the name of the looping animation; an empty one plays "idle".
    figure->setAnimation(0, skin.empty() ? "idle" : skin, true);
    figure->setPosition(offset_.x, offset_.y + kSpeakerHeight / 2);
    npcImage_->setVisible(false);
    npc_->addChild(figure);
    placeSpeaker(isOnRight, false);
  }
  // A look without npcScale leaves the speaker at scale 1.
  void setNpcScale(const Value& look) { setNPCScale(look["npcScale"].num(1)); }
};
VIEW_CLASS(gameIdleGuideView, .layout = "guideDialogue");
VIEW_OPERATION(gameIdleGuideView, setNpcAlignL);
VIEW_OPERATION(gameIdleGuideView, clickTouchQuick);
VIEW_OPERATION(gameIdleGuideView, setNpcSpine);
VIEW_OPERATION(gameIdleGuideView, setNpcScale);
VIEW_SAMPLE(gameIdleGuideView, [] {
  return Args{i18n("common_text_sample"), lordLocalData::getPortrait(8)};
});

VIEW_OPERATION(guideDialogue, setDelay);
VIEW_OPERATION(guideDialogue, setMsg);
VIEW_OPERATION(guideDialogue, setAutoClose);
VIEW_OPERATION(guideDialogue, setEndCallBack);
VIEW_OPERATION(guideDialogue, setNpcZorder);
VIEW_OPERATION(guideDialogue, setNpcImage);
VIEW_OPERATION(guideDialogue, setNewPos);
VIEW_OPERATION(guideDialogue, setNPCScale);
VIEW_OPERATION(guideDialogue, setSpineNpcOffsetPos);
VIEW_OPERATION(guideDialogue, addLordSpineAnimation);
VIEW_OPERATION(guideDialogue, showLabelTouch);
