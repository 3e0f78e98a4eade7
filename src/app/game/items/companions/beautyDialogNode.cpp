/*
 * Plays one line of a conversation: it types the text out, then either closes by itself or offers
 * the answers in a random order. initData() and, if wanted, needOpenAction() must run before the
 * node enters the screen, because entering starts initView(), which reads the data and the delay
 * they have set. From there type() leads to whenShowAllText(), either when the typing ends or when
 * a tap cuts it short. maskHandle_ holds what the next tap does, and onExitOther() tells the owner
 * that the line has gone.
 */
#include "app/game/items/companions/beautyDialogNode.h"

#include <algorithm>

#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/messages/gameTimerManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/talkText.h"
#include "app/state/base/soundFileRead.h"
#include "engine/scene/action.h"
#include "engine/scene/touch.h"
#include "engine/system/digest.h"

VIEW_CLASS(beautyDialogNode, .isPart = true);

namespace {

constexpr double textPosY1 = 167, textPosY2 = 129;  // without and with a speaker
constexpr Size textContent1{580, 111}, textContent2{580, 73};
constexpr int actionSpeed = 3;  // frames per letter
constexpr double delayShowOpt = 0.5, openActionDuration = 0.3, showBtnActionDuration = 0.3;
constexpr double kUnseen = 0.45;  // seconds until the player has seen the answers
constexpr double textOffsetW = 34, kOpenWay = 206, kButtonsWay = 640;
constexpr Color kSpoken{255, 214, 236}, kNarrated{175, 209, 254};
constexpr int kAnswerSound = 11;

}  // namespace

// A node that the caller already has is used as it is; otherwise the layout is loaded.
Ref<Node> beautyDialogNode::makeNode(const ViewTarget& target) {
  return target.node ? target.node : VornDCreateCSBNodeEx("beautyDialogNode");
}

void beautyDialogNode::ctor(const Args&) {
  skip_->setVisible(false);
  buttonGroup_->setOpacity(100);
  for (int i = 0; i < 3; ++i) {
    node().at("FNoChange_IncludeSelf_Node_btn_" + std::to_string(i + 1)).setVisible(false);
    bindClick(*buttons_[i], [this, i] { answer(std::size_t(i)); });
  }
}

void beautyDialogNode::initData(const BeautyTalk& data, Fn<void()> closeHandle,
                                Fn<void(const BeautyTalkOption&)> clickOptHandle) {
  data_ = data;
  closeHandle_ = closeHandle;
  clickOptHandle_ = clickOptHandle;
  maskHandle_ = [this] { firstTouchHandle(); };
  struct Drawn {
    long long weight;
    BeautyTalkOption option;
  };
  // Sorting by a random weight shuffles the answers. In the guide all weights are 0, and the
  // stable sort then keeps the order of the data.
  std::vector<Drawn> drawn;
  for (const BeautyTalkOption& option : data.arrOptions()) {
    BeautyTalkOption copy = option.table.copy();
    // The index is the place before shuffling, counted from 1, so the third option keeps index 3
    // even if it appears on the first button. It is set on a copy to leave the caller's data as it
    // was.
    copy.table.set("index", int(drawn.size()) + 1);
    drawn.push_back({VornDIsGameGuide() ? 0 : Random::whole(0, 9999999), copy});
  }
  std::ranges::stable_sort(drawn, std::greater(), &Drawn::weight);
  arrSortOpts_.clear();
  for (const Drawn& d : drawn) arrSortOpts_.push_back(d.option);
}

void beautyDialogNode::needOpenAction() {
  isOpening_ = true;
  // Typing waits for the slide to end: 0.25 + 0.3 = 0.55 seconds.
  delayPlay_ += openActionDuration;
}

void beautyDialogNode::initView() {
  const std::string name = data_.talkerName();
  speaker_->setVisible(!name.empty());
  if (!name.empty()) {
    Text& label = node().at<Text>("Text_name");
    label.setText(captionText(name));
    Node& plate = node().at("Image_name_bg");
    // The plate is sized after the name is set, because its width follows that of the text.
    plate.setSize(label.contentSize().width + textOffsetW, plate.height());
  }
  content_->setY(name.empty() ? textPosY1 : textPosY2);
  content_->setTextArea(name.empty() ? textContent1 : textContent2);
  content_->setTextColor(name.empty() ? kNarrated : kSpoken);
  content_->setText("");
  node().run(sequence({delay(delayPlay_), [this] { type(); }}));
  if (!isOpening_) return;
  // The position from the layout is where the slide ends, so it is kept before the node is moved
  // down.
  const Point place = node().position();
  node().setY(place.y - kOpenWay);
  node().run(moveTo(openActionDuration, place).eased(curve::expoEaseOut));
}

void beautyDialogNode::type() {
  // The mask gets its handler only now, so a tap before the typing starts skips nothing.
  mask_->onTouch([this](const Touch& touch) {
    if (touch.phase != TouchPhase::Ended) return;
    VornDPlaySound();
    // The call may replace maskHandle_ or remove this node, so a copy is called to keep the
    // running function alive.
    Fn<void()> handle = maskHandle_;
    handle();
  });
  VornDTalkModelShowText(&*content_, data_.dialogueDes(), actionSpeed,
                         own([this] { whenShowAllText(); }));
}

void beautyDialogNode::firstTouchHandle() {
  // The timers of the text node end first, so that the typing can't go on over the full text.
  VornDManagerRemoveTimerByTarget(&*content_);
  content_->setText(data_.dialogueDes());
  whenShowAllText();
}

void beautyDialogNode::secondTouchHandle() {
  // A question ignores this tap and stays until one of its answers is chosen.
  if (data_.dialogueType() == statement) node().removeFromParent();
}

void beautyDialogNode::whenShowAllText() {
  // From here on a tap no longer completes the text but closes a statement.
  maskHandle_ = [this] { secondTouchHandle(); };
  if (data_.dialogueType() == statement) {
    // Stops an earlier countdown, so that only one runs at a time.
    node().stopActionsByTag(acAutoClose);
    node().run(sequence({delay(data_.showTime()), removeSelf()}).tagged(acAutoClose));
    skip_->setVisible(true);
    return;
  }
  node().run(sequence({delay(delayShowOpt), [this] { showAnswers(); }}));
}

void beautyDialogNode::showAnswers() {
  VornDPlaySound(soundFileRead::getBeautySound(kAnswerSound));
  needBtnsAction();
  for (std::size_t i = 0; i < 3; ++i) {
    // With two answers the third button stays hidden; a fourth answer would have no button.
    const bool hasOption = i < arrSortOpts_.size();
    node().at("FNoChange_IncludeSelf_Node_btn_" + std::to_string(i + 1)).setVisible(hasOption);
    if (hasOption) buttons_[i]->setTitle(arrSortOpts_[i].optionDes());
    buttons_[i]->setTouchEnabled(false);
  }
  // The answers can't be tapped yet: a player who taps to skip the typing doesn't mean the answer
  // that appears there.
  node().run(sequence({delay(kUnseen), [this] {
                         for (auto& button : buttons_) button->setTouchEnabled(true);
                       }}));
  if (!arrSortOpts_.empty() && VornDIsGameGuide())
    VornDSendMessage("MESSAGE_GUIDE_BEAUTY_TALK_END");
}

void beautyDialogNode::needBtnsAction() {
  // The layout gives the place where the buttons come to rest; they start 640 to the left of it,
  // fully transparent.
  const Point place = buttonGroup_->position();
  buttonGroup_->setX(place.x - kButtonsWay);
  buttonGroup_->setOpacity(0);
  buttonGroup_->run(parallel({moveTo(showBtnActionDuration, place), fadeIn(showBtnActionDuration)})
                        .eased(curve::expoEaseOut));
}

void beautyDialogNode::answer(std::size_t button) {
  // The choice is reported before the line is removed, so the owner knows the answer by the time
  // closeHandle_ runs.
  if (button < arrSortOpts_.size()) clickOptHandle_(arrSortOpts_[button]);
  node().removeFromParent();
}

void beautyDialogNode::onExitOther() {
  if (!closeHandle_) return;
  VornDManagerRemoveTimerByTarget(&*content_);
  // The member is emptied before the call, so leaving the screen again, even from within the
  // handler, can't report the closing twice.
  Fn<void()> handle = std::exchange(closeHandle_, {});
  handle();
}
