/*
 * Fills the box from its content, stacks its parts from the bottom edge upwards and reports the
 * player's answer. A record is first turned into a MsgBoxContent; `initData` then sets the texts,
 * binds the buttons and arranges the box, and several setters arrange it again because they change
 * its height. A button leads to `answer`, while a close without an answer is reported as a cancel
 * by `onExitPanel`. The two share `isAnswered_` and `closeHandler_`, so that no cancel follows an
 * answer and the close handler runs once.
 */
#include "app/common/dialogs/commonPromptBox.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/HtmlRichText.h"
#include "app/constdef/panelDef.h"
#include "engine/base/error.h"
#include "engine/system/clock.h"
#include "engine/widgets/checkBox.h"

VIEW_CLASS(commonPromptBox);
VIEW_SAMPLE(commonPromptBox, [] {
  return Args{Table{{"msg", i18n("common_text_sample")},
                    {"yes", i18n("common_text_204")},
                    {"no", i18n("common_text_185")},
                    {"isShowNoMoreTip", true},
                    {"data", Table{{"title", i18n("common_text_notice")}}}}};
});

namespace {

// Shows the text as markup, with the pictures in it, or as plain text.
void showMarkup(Text& label, bool isMarkup) {
  label.setMarkup(isMarkup);
  if (isMarkup) HtmlRichText::create(&label);
}

constexpr double kMargin = 28;      // inside the box's frame
constexpr double kGap = 16;         // between two elements
constexpr double kBelowClose = 48;  // from the top edge to below the close button
constexpr double kLeastMessage = 90;
constexpr double kTails = 6;  // how far letters may extend beyond a text's box

void fitTitle(Button& button) { VornDAutoScaleLabel(&button.title(), button.width() - kMargin); }

MsgBoxButtonStyle styleOf(const Value& value) {
  return {value["normal"].text(), value["pressed"].text(), value["cancel"].text()};
}

// No value is different from a default here: it lets `initData` fall back to the next source of
// the alignment.
std::optional<Align> alignOf(const Value& value) {
  if (!value.isNumber()) return std::nullopt;
  return Align(value.integer());
}

}  // namespace

MsgBoxContent commonPromptBox::contentOf(const Table& record) {
  Table data = record["data"].table();
  MsgBoxContent content{record["msg"].text(), record["yes"].text(), record["no"].text()};
  content.align = alignOf(record["align"]);
  content.isShowNoMoreTip = record["isShowNoMoreTip"].isTrue();
  content.isRichText = record["isRichText"].isTrue();
  content.data.title = data["title"].text();
  content.data.align = alignOf(data["align"]);
  content.data.yesStyle = styleOf(data["yesStyle"]);
  content.data.noStyle = styleOf(data["noStyle"]);
  content.data.delayTouch = data["delayTouch"].num();
  content.data.canNotClose = data["canNotClose"].isTrue();
  content.data.canNotBtnClose = data["canNotBtnClose"].isTrue();
  content.data.basePanelPowerValue = data["basePanelPowerValue"].integer(1);
  // The key alone asks for the third button. If its title is empty, `initData` puts in a standard
  // one.
  if (data.has("otherBtn")) content.data.otherBtn = data["otherBtn"]["title"].text();
  if (Function handle = record["handle"].function()) {
    content.handle = [handle](int result, commonPromptBox& box) {
      handle({Value(result), Value(&box.node())});
    };
  }
  return content;
}

void commonPromptBox::ctor(const Args&) {
  setBackGround(150);
  btnClose_->onClick([this] { closeByPlayer(); });
  labelWarning_->setVisible(false);
  labelLink_->setVisible(false);
  labelNoMoreTip_->onClick([this] { setNoMoreTipSelected(!getIsNoMoreTipOptionChecked()); });
}

void commonPromptBox::initData(const Args& data) { initData(contentOf(data[0].table())); }

void commonPromptBox::initData(const MsgBoxContent& content) {
  const MsgBoxData& data = content.data;
  // A content without a handler keeps the one that `setHandle` has set before.
  if (content.handle) handle_ = content.handle;
  canNotClose_ = data.canNotClose;
  canNotBtnClose_ = data.canNotBtnClose;
  showPanelPowerValue = data.basePanelPowerValue;
  delayTouch = data.delayTouch;
  isCantCloseByReturn = canNotClose_;
  btnClose_->setVisible(!canNotClose_);

  labelTitle->setText(data.title);
  labelTitle->setVisible(!data.title.empty());
  VornDAutoScaleLabel(labelTitle.get(), labelTitle->parent()->width() - 2 * kMargin);
  if (Node* plate = node().find("Image_title")) plate->setVisible(!data.title.empty());

  showMarkup(*labelMsg, content.isRichText);
  labelMsg->setText(content.msg);
  // The content's own alignment wins over the one in `data`; without either, the text is centred.
  labelMsg->setAlign(content.align.value_or(data.align.value_or(Align::Center)));

  bindButton(*btnYes, content.yes, data.yesStyle, MSGBOX_CALLBACK_YES);
  bindButton(*btnNo, content.no, data.noStyle, MSGBOX_CALLBACK_NO);
  std::string other = data.otherBtn.value_or("");
  if (data.otherBtn && other.empty()) other = i18n("common_text_1029");
  bindButton(*btnOther_, other, {}, MSGBOX_CALLBACK_OTHER);
  noMoreTip_->setVisible(content.isShowNoMoreTip);
  arrange();
}

// ---- answers

// Closes the box when the view that asked is gone. Checks this a frame after a panel has closed,
// when all parts of the panel are gone as well.
void commonPromptBox::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_MAINUI_PANEL_CLOSE", [this](const Table&) {
    node().after(0, [this] {
      if (!handle_.isHeard()) closePanel();
    });
  });
}

void commonPromptBox::bindButton(Button& button, const std::string& title,
                                 const MsgBoxButtonStyle& style, int result) {
  button.setVisible(!title.empty());
  button.setTitle(title);
  // Without a style the button keeps the pictures it already has.
  if (!style.normal.empty()) button.setImages(style.normal, style.pressed, style.cancel);
  button.onClick([this, result] {
    if (!isSilent_) VornDPlaySound();
    answer(result);
  });
}

// Closes the box before calling the handler, which may open another panel in its place. With
// `canNotBtnClose_` the handler closes the box itself.
void commonPromptBox::answer(int result) {
  Handle<commonPromptBox> alive(this);
  MsgBoxHandler handle = handle_;
  // Must be set before the box closes, or `onExitPanel` would report a cancel as well.
  isAnswered_ = true;
  // `closeHandler_` stays in place here, and `onExitPanel` calls it when the box closes later.
  if (canNotBtnClose_) return handle(result, *this);
  // Taken out before closing, so that `onExitPanel` finds nothing to call and the close handler
  // runs after the handler of the answer.
  Fn<void()> closed = std::exchange(closeHandler_, {});
  closePanel();
  guarded([&] { handle(result, *this); });
  closed();
}

// The close button and the back key both end here, so this one check covers them both.
void commonPromptBox::closeByPlayer() {
  if (!canNotClose_) touchBaseView::closeByPlayer();
}

void commonPromptBox::onCloseByReturnBtn() { closeByPlayer(); }

void commonPromptBox::onExitPanel() {
  touchBaseView::onExitPanel();
  // The flag is set before the handler runs, so a handler that closes the box again can't cause a
  // second cancel.
  if (!std::exchange(isAnswered_, true)) guarded([&] { handle_(MSGBOX_CALLBACK_CANCEL, *this); });
  std::exchange(closeHandler_, {})();
}

// ---- additions by callers

bool commonPromptBox::getIsNoMoreTipOptionChecked() const { return checkBox_->isSelected(); }
void commonPromptBox::setNoMoreTipSelected(bool isSelected) { checkBox_->setSelected(isSelected); }

void commonPromptBox::setNoMoreTipText(const std::string& text) {
  labelNoMoreTip_->setText(text);
  arrange();
}

void commonPromptBox::setNomoreTipNodePosX(double x) { noMoreTip_->setX(x); }

void commonPromptBox::setHyperLink(const std::string& text, Fn<void()> callback) {
  labelLink_->setVisible(!text.empty());
  labelLink_->setMarkup(true);
  labelLink_->setText(text);
  labelLink_->onClick(std::move(callback));
  arrange();
}

void commonPromptBox::setTimerText(const std::string& key, const Table& params,
                                   const Timing& timing) {
  // The end is a fixed point in time, and each update measures the distance to it. Late ticks
  // therefore don't add up to an error.
  double end = steadyTime() + timing.curTime;
  auto show = [this, key, params, timing, end](double) {
    // Rounding hides small delays of the ticks: 29.98 seconds left count as 30. After the end the
    // value stays at 0.
    double left = std::max(std::round(end - steadyTime()), 0.0);
    double share = timing.totalTime > 0 ? left / timing.totalTime : 0;
    Table now = params.copy();
    // With `gold` 100, `totalTime` 60 and 30 seconds left, the share is 0.5 and the price 50. The
    // price never falls below 1, even when no time is left.
    now.set("num", std::max(std::floor(timing.gold * share), 1.0));
    labelMsg->setText(i18n(key, now));
  };
  show(0);
  node().every(1, show);
}

void commonPromptBox::setTextWarmming(const std::string& text, bool isRichText) {
  labelWarning_->setVisible(!text.empty());
  showMarkup(*labelWarning_, isRichText);
  labelWarning_->setText(text);
  arrange();
}

void commonPromptBox::setLabelUsingHtml(const std::string& text) {
  showMarkup(*labelMsg, true);
  labelMsg->setText(text);
  arrange();
}

void commonPromptBox::setBtnYesImg(std::string_view frame) {
  btnYes->setImages(frame, frame, frame);
}

void commonPromptBox::setNoBtnLabelSize() { fitTitle(*btnNo); }

void commonPromptBox::setMaxHeight(double height) {
  maxHeight_ = height;
  arrange();
}

// ---- places

double commonPromptBox::arrangeButtons(double bottom) {
  // The order is from left to right, or the reverse where the layout is mirrored.
  std::vector<Button*> shown;
  for (Button* button : {btnNo.get(), btnOther_.get(), btnYes.get()})
    if (button && button->isVisible()) shown.push_back(button);
  // Without buttons no gap is added, so the next part starts right at the margin.
  if (shown.empty()) return bottom;
  // Each button gets an equal share of the width. With a box 656 wide and two buttons, each share
  // is (656 - 56) / 2 = 300, the centres lie at 178 and 478, and a button wider than 284 is
  // narrowed.
  double width = touchPanel->width(), room = (width - 2 * kMargin) / double(shown.size());
  double height = 0;
  for (std::size_t i = 0; i < shown.size(); ++i) {
    Button& button = *shown[i];
    if (button.width() > room - kGap) button.setSize(Size{room - kGap, button.height()});
    // Comes after the resizing, because the title is fitted to the button's final width.
    fitTitle(button);
    button.setPosition(VornDFPosXForRight(kMargin + room * (double(i) + 0.5), width),
                       bottom + button.height() / 2);
    height = std::max(height, button.height());
  }
  return bottom + height + kGap;
}

double commonPromptBox::arrangeLine(Node& line, double bottom) {
  if (!line.isVisible()) return bottom;
  // `bottom` is the lower edge of the line, while the node is placed by its middle. The returned
  // height is where the next line begins.
  line.setY(bottom + line.height() / 2);
  return bottom + line.height() + kGap;
}

std::vector<Node*> commonPromptBox::lines() {
  return {noMoreTip_.get(), labelLink_.get(), labelWarning_.get()};
}

// `y` is the lower edge of the next free space and grows with each part: buttons, extra lines,
// message, then the space for the title. Only the message gives way when the box would get too
// high.
void commonPromptBox::arrange() {
  Node& box = *touchPanel;
  double y = arrangeButtons(kMargin);
  for (Node* line : lines()) y = arrangeLine(*line, y);

  double top = labelTitle->height() + kGap;
  // Without a title, the message only has to stay clear of the close button, or of the frame if
  // that button is hidden.
  if (labelTitle->text().empty()) top = btnClose_->isVisible() ? kBelowClose : kMargin;
  double text = labelMsg->height() + 2 * kTails;
  // With a limit of 760, `y` at 120 and `top` at 60, the message gets at most 580: a text of 52
  // gets the least height of 90, and one of 700 gets 580 and scrolls. The inner maximum keeps the
  // upper bound from falling below the lower one, which `std::clamp` doesn't allow. Tall extra
  // lines can therefore push the box beyond `maxHeight_`.
  double room = std::clamp(text, kLeastMessage, std::max(maxHeight_ - y - top, kLeastMessage));
  scrollMsg->setPosition(scrollMsg->x(), y);
  scrollMsg->setSize(scrollMsg->width(), room);
  scrollMsg->setInnerSize({scrollMsg->width(), text});
  scrollMsg->setTouchEnabled(text > room);
  // Centres a short message in the visible area: a text of 52 in a room of 90 is placed at 45.
  labelMsg->setY(std::max(text, room) / 2);
  scrollMsg->jumpToTop();
  y += room + top;

  // Keeps the parts at the top at the same distance from the top edge.
  double growth = y - box.height();
  // The shift is the change from the current height, so arranging again without changes moves
  // nothing. If the box grows from 400 to 460, these parts move up by 60.
  for (const char* name : {"Image_title", "Text_title", "Button_close"})
    if (Node* part = box.child(name)) part->setY(part->y() + growth);
  box.setSize(box.width(), y);
  if (Node* background = box.child("Image_bg")) {
    background->setSize(box.size());
    background->setPosition(box.width() / 2, box.height() / 2);
  }
}
