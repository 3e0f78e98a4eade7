#include "app/game/city/market/tradeBoardViewSingle.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "app/common/dialogs/tipPlacement.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberSigns.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/items/commonItemTips.h"
#include "app/state/overall/publicRead.h"

VIEW_CLASS(tradeBoardViewSingle, .isPart = true);

namespace {

constexpr int kMostDigits = 8;
constexpr Color kTooLow{254, 69, 69}, kAmount{255, 192, 0};

}  // namespace

void tradeBoardViewSingle::ctor(const Args&) {
  field_->setMaxLength(kMostDigits);
  field_->setInputMode(InputMode::Numeric);
  field_->setAlign(Align::Center);
  field_->setTextColor(kAmount);
  field_->onEdit([this](EditEvent event) {
    if (event == EditEvent::Changed) isLeastBid_ = false;
    if (event == EditEvent::Ended || event == EditEvent::Return) cleanAmount();
  });
  bindCellTap(*button_, own([this] { bid(); }));
  Node& icon = node().at("Image_item");
  icon.setSwallowsTouches(false);
  icon.onTouch([this](const Touch& touch) { showTip(touch); });
  initUi();
}

void tradeBoardViewSingle::initData(const AuctionOffer& offer) {
  if (offer.shopID() != shopID()) {
    if (field_->isEditing()) field_->closeKeyboard();
    field_->setText("");
  }
  offer_ = offer;
  initView();
}

tradeBoardViewSingle::Draft tradeBoardViewSingle::draft() const {
  return {isLeastBid_ ? "" : field_->text(), field_->isEditing(), isOwnTop_};
}

void tradeBoardViewSingle::goOnWith(const Draft& draft) {
  if (isOwnTop_ && !draft.isAboveOwn) return;
  if (field_->text() != draft.amount) field_->setText(draft.amount);
  if (draft.isBeingWritten && !field_->isEditing()) field_->openKeyboard();
}

double tradeBoardViewSingle::secondsLeft() const {
  return std::max(0.0, offer_.endTime() - serviceFunctions::systemTime());
}

void tradeBoardViewSingle::initView() {
  setChildText(node(), "Text_plus", thousandsText(offer_.plus()));
  setChildText(node(), "Text_cur", thousandsText(offer_.currSaleGold()));
  field_->setPlaceholder(i18n("common_text_3030", {{"price", thousandsText(leastBid())}}));
  const bool wasOwnTop = std::exchange(isOwnTop_, offer_.ownUid().text() == uid_.text());
  const bool hasBid = isOwnTop_ && !wasOwnTop;
  if (std::exchange(isLeastBid_, false) || hasBid) field_->setText("");
  node().at("Text_ownTop").setVisible(isOwnTop_);
  button_->setBright(!isOwnTop_);
  node().at("Text_limit").setVisible(offer_.delayTime() <= 0);
  showTime();

  const int item = offer_.item();
  node().at("Image_itemBg").showFrame(publicRead::getBg(item));
  node().at("Image_item").showFrame(publicRead::getIcon(item));
  setChildText(node(), "Text_num", thousandsText(offer_.num()));
  Text& name = node().at<Text>("Text_name");
  name.setText(publicRead::getName(item));
  name.setTextColor(publicRead::checkLevelCondition(item) ? kTooLow : nameColor());
}

void tradeBoardViewSingle::showTime() {
  VornDCreateTimerLabel(node().at("Text_time"))->beginTime(secondsLeft());
}

void tradeBoardViewSingle::showTip(const Touch& touch) {
  if (touch.phase == TouchPhase::Began) {
    Handle<commonItemTips> tip = createView<commonItemTips>();
    tip->initData({offer_.item()});
    VornDFAutoAlignCommonItemTipsEx(&node(), node().at("Image_item"), *tip);
    tip_ = tip.node().get();
  } else if (touch.phase != TouchPhase::Moved) {
    VornDPlaySound();
    if (tip_) tip_->removeFromParent();
    tip_ = {};
  }
}

// Keeps only the first number that the player has typed.
void tradeBoardViewSingle::cleanAmount() {
  const std::string text = withoutSigns(field_->text());
  auto isDigit = [](unsigned char c) { return std::isdigit(c) != 0; };
  const auto from = std::ranges::find_if(text, isDigit);
  const auto to = std::find_if_not(from, text.end(), isDigit);
  const double amount = Value(std::string(from, to)).num();
  field_->setText(amount > 0 ? Value(amount).text() : std::string());
}

void tradeBoardViewSingle::bid() {
  if (isOwnTop_) return void(VornDShowMsgTip(i18n("common_text_2845")));
  cleanAmount();
  if (field_->text().empty()) {
    field_->setText(Value(leastBid()).text());
    isLeastBid_ = true;
  }
  const double amount = Value(field_->text()).num();
  if (amount < leastBid()) return void(VornDShowMsgTip(i18n("common_text_3110")));
  if (!VornDEnoughGold(amount)) return;
  buy_({offer_.shopID(), field_->text(), offer_.item(), offer_.num()});
}
