/*
 * Builds a speech bubble from a body, a tail, a picture and a text, and refits it to each new
 * content. ctor creates the parts once; setTipbox then shows either the picture or the text, lets
 * one of three show methods size the body, and sets up pulsing and hiding. When the bubble hides
 * by itself it calls hidden(), which cityBuildTipBox uses to stop following a guard. The position
 * is left to the owner, except while that following runs.
 */
#include "app/facade/city/cityBubble.h"

#include <algorithm>

#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "engine/scene/action.h"
#include "engine/system/digest.h"

VIEW_CLASS(buildingTipbox);
VIEW_CLASS(cityBuildTipBox);
VIEW_SAMPLE(buildingTipbox, [] { return Args{"3"}; });
VIEW_SAMPLE(cityBuildTipBox, [] { return Args{"3"}; });

namespace {

using namespace cityBuildConstDef;

constexpr Size kLeast{125, 75};
// The tail's offset from the middle of the bubble's lower edge, and the text's offset from the
// bubble's corner.
constexpr Point kTail{12, 2}, kText{18, 13};
constexpr double kFontSize = 20;
constexpr Color kInk{40, 20, 9}, kPale{159, 168, 176};

}  // namespace

Ref<Node> cityBubble::makeNode(const ViewTarget& target) {
  return target.node ? target.node : make<Node>(className());
}

void cityBubble::ctor(const Args& text) {
  tail_ = make<Image>("city_bubble_tail.png");
  tail_->setAnchor(0.5, 0.5);
  tail_->setRotation(45);  // a corner points to the building
  ground_ = make<Image>("city_bubble_speech.png");
  ground_->setAnchor(0, 0);
  picture_ = make<Image>();
  text_ = make<Text>("", kFontSize);
  node().setAnchor(0.5, 0);
  node().addChild(tail_);
  // The body lies above the tail, so it covers all of the turned square but the corner that sticks
  // out below.
  node().addChild(ground_, 1);
  ground_->addChild(picture_);
  ground_->addChild(text_);
  ground_->onTouch(own([this](const Touch& touch) {
    VornDSupressMovePress(*this, own([this] { onPressed(); }), touch);
  }));
  if (!text.empty()) setTipbox({.boxType = TipBoxType::TEXT_TYPE_1, .content = text[0].text()});
}

void cityBubble::setTipbox(const Setting& record) {
  callback_ = record.callback;
  // A bubble that reacts to taps keeps them from the city below, which would close what the tap has
  // opened.
  ground_->setSwallowsTouches(bool(callback_));
  node().setVisible(true);
  picture_->setVisible(record.boxType == TipBoxType::IMG);
  text_->setVisible(record.boxType != TipBoxType::IMG);
  if (record.boxType == TipBoxType::IMG) {
    showPicture(record);
  } else if (record.boxType == TipBoxType::TEXT_TYPE_1) {
    showText(record);
  } else {
    showLongText(record);
  }
  // This kPale is an opacity of 178.5 and hides the colour of the same name. One pulse takes 0.8 +
  // 0.4 = 1.2 seconds.
  constexpr double kPale = 0.7 * 255, kOut = 0.8, kBack = 0.4;
  for (const Ref<Image>& part : {ground_, tail_, picture_}) {
    // The parts are reused, so an earlier pulse has to be stopped and its half-faded opacity
    // undone even if the new content doesn't pulse.
    part->stopActions();
    part->setOpacity(255);
    if (record.needFade)
      part->run(repeatForever(sequence({fadeTo(kOut, kPale), fadeTo(kBack, 255)})));
  }
  // A countdown left from the previous content would hide the new one too early.
  if (hiding_) node().cancel(std::exchange(hiding_, 0));
  if (!record.autoDelete) return;
  hiding_ = node().after(record.delayTime.value_or(double(Random::whole(3, 6))), [this] {
    // The timer has fired, so its id is forgotten before hidden() runs; a later setTipbox then has
    // nothing to cancel.
    hiding_ = 0;
    node().setVisible(false);
    hidden();
  });
}

void cityBubble::setArea(Size size) {
  ground_->setSize(size);
  node().setSize(size);
  // The tail hangs slightly right of the middle: a body 125 wide puts it at x = 62.5 + 12 = 74.5.
  tail_->setPosition(size.width / 2 + kTail.x, kTail.y);
}

void cityBubble::showPicture(const Setting& record) {
  constexpr Size kMargin{32, 20};
  picture_->setFrame(record.content);
  // Without a width in imgSize the picture keeps the size of its frame, so the frame must be set
  // first. A 60 by 60 picture gives a body of 92 by 80; the minimum size for texts doesn't apply.
  if (record.imgSize.width > 0) picture_->setSize(record.imgSize);
  setArea({picture_->width() + kMargin.width, picture_->height() + kMargin.height});
  picture_->setPosition(ground_->width() / 2, ground_->height() / 2);
}

void cityBubble::showText(const Setting& record) {
  constexpr Size kMargin{32, 30};
  text_->setTextColor(kInk);
  // Clears the wrapping area of an earlier text, so that the width measured below is that of the
  // unwrapped line.
  text_->setTextArea({});
  text_->setText(record.content);
  if (text_->width() > record.maxWidth) VornDGetAutoHeightLabel(*text_, record.maxWidth);
  // Measured after wrapping. A text of 80 by 20 would need 112 by 50 and is raised to the minimum
  // of 125 by 75, while one 100 wide gives 132.
  setArea({std::max(kLeast.width, text_->width() + kMargin.width),
           std::max(kLeast.height, text_->height() + kMargin.height)});
  if (record.needCenter) {
    text_->setAlign(Align::Center);
    text_->setAnchor(0.5, 0.5);
    return text_->setPosition(ground_->width() / 2, ground_->height() / 2);
  }
  // Mirrored when VornDFIsRA() holds: in a body 132 wide the text then ends at x = 114 instead of
  // starting at x = 18.
  text_->setAlign(VornDFIsRA() ? Align::Right : Align::Left);
  text_->setAnchor(VornDFIsRA() ? 1 : 0, 0);
  text_->setPosition(VornDFIsRA() ? ground_->width() - kText.x : kText.x, kText.y);
}

void cityBubble::showLongText(const Setting& record) {
  constexpr double kMargin = 60, kFromSide = 30;
  text_->setTextColor(kPale);
  text_->setText(record.content);
  // Unlike showText, this sets the wrapping width even for a short text, since the body's width
  // comes from maxWidth: 125 gives 185, with the text's right edge at 155 and 30 free on both
  // sides.
  VornDGetAutoHeightLabel(*text_, record.maxWidth);
  ground_->setSize({record.maxWidth + kMargin, text_->height() + kMargin});
  text_->setAlign(Align::Right);
  text_->setAnchor(1, 0);
  text_->setPosition(record.maxWidth + kFromSide, kFromSide);
}

void cityBuildTipBox::initWithData(const Setting& record, Node* follow) {
  setTipbox(record);
  follow ? startTimer(*follow) : stopTimer();
}

void cityBuildTipBox::startTimer(Node& follow) {
  constexpr double kEach = 0.02;
  static constexpr Point kBeside{4, 17};
  stopTimer();
  // The weak reference lets the guard be destroyed while the timer runs; the bubble then stays
  // where it was. The same happens if the node's name is or becomes a different one.
  following_ = node().every(kEach, [this, guard = Weak<Node>(&follow)](double) {
    if (guard && guard->name() == "soldier_guard_2")
      node().setPosition(guard->position() + kBeside);
  });
}

void cityBuildTipBox::stopTimer() { node().cancel(std::exchange(following_, 0)); }
