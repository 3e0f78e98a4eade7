/*
 * Offers two ways to a second builder and tells the caller how the window ended. The constructor
 * fills in the VIP way, and showSecondWay() presents either the contract or the price in gold.
 * hire() sends the matching order, but a successful answer doesn't close the window: that happens
 * when MESSAGE_BUILDER_OPEN arrives. Each ending reports through answer(), which passes on the
 * first result and gives up the handle.
 */
#include "app/facade/costs/buildQueueSourceView.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/constdef/constValue.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/state/city/buildLogic.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/overall/publicRead.h"
#include "app/state/player/vipLocalData.h"

VIEW_CLASS(buildQueueSourceView);
VIEW_OPERATION(buildQueueSourceView, setHandle);
VIEW_SAMPLE(buildQueueSourceView, [] { return Args{}; });

// The flows of the second edition open this window by this name.
class zym_buildQueueSourceView : public buildQueueSourceView {};
VIEW_CLASS(zym_buildQueueSourceView, .layout = "buildQueueSourceView");
VIEW_SAMPLE(zym_buildQueueSourceView, [] { return Args{}; });

namespace {

constexpr int kContract = 500501;
constexpr const char* kYes = "common_btn_brown_third.png";

bool ownsContract() { return module<backpackCtrl>().getItemCount(kContract) > 0; }

}  // namespace

void buildQueueSourceView::ctor(const Args&) {
  title_->setText(i18n("common_text_4785"));
  description_->setText(i18n("common_text_4781"));
  heading_->setText(i18n("equip_text_get_2"));
  vipText_->setText(i18n("common_text_4782"));
  // Shows the VIP level that brings the second builder, not the player's own level.
  vipPicture_->setFrame(vipLocalData::getVipChatSprite(vipLocalData::getSecondBuilderLv()));
  vip_->setTitle(i18n("common_text_678"));
  vip_->onClick([this] { goToVip(); });
  hire_->onClick([this] { hire(); });
  showSecondWay();
}

// Answers the caller, however the window was closed.
void buildQueueSourceView::onExitPanel() { answer({}); }

void buildQueueSourceView::onMessageListener() {
  // If the hired builder would leave before the work ends, the caller opens this window again while
  // MESSAGE_BUILDER_OPEN is still being delivered. `waitForMessage` ignores that message, which
  // would close the new window at once.
  waitForMessage(this, "MESSAGE_BUILDER_OPEN", [this](const Table&) { builderCame(); });
  // Once the first builder is free, nobody needs to pay for a second one.
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK", [this](const Table&) {
    // Only the first of the builder queues is checked; no running queue there means that this
    // builder is free.
    if (!module<queueCtrl>().queryQueue(buildLogic::builderQueues()[0])) closePanel();
  });
}

// Has to answer before closing, because onExitPanel() answers with nothing and would otherwise be
// the one that the caller hears. goToVip() keeps the same order for its NO.
void buildQueueSourceView::builderCame() {
  answer({MSGBOX_CALLBACK_YES});
  closePanel();
}

// Has to offer the same way that hire() takes: the contract if the player owns one, otherwise
// gold.
void buildQueueSourceView::showSecondWay() {
  bool isOwned = ownsContract();
  hire_->setTitle(i18n(isOwned ? "common_text_314" : "common_text_282"));
  hire_->setImages(isOwned ? "common_btn_green_long.png" : "common_btn_brown_long.png");
  hireText_->setText(i18n(isOwned ? "common_text_4784" : "common_text_4783"));
  picture_->setFrame(publicRead::getIcon(isOwned ? kContract : gIDDef::GOLD));
}

// Takes the handle out before calling it, so the caller gets one result at most, even if the call
// itself leads to closing this window.
void buildQueueSourceView::answer(const Args& result) { std::exchange(handle_, {})(result); }

void buildQueueSourceView::goToVip() {
  VornDPlaySound();
  answer({MSGBOX_CALLBACK_NO});
  closePanel();
  openPanel("vipCenterViewV2");
}

// A contract is used at once, without a question. Paying gold needs enough of it and then a yes in
// the message box; nothing is ordered before that.
void buildQueueSourceView::hire() {
  VornDPlaySound();
  if (ownsContract()) return waitFor(module<backpackCtrl>().reqUseItem(kContract, 1));
  if (!VornDEnoughGold(gConstValue::OPEN_BUILD_CHARGE_QUEUE_GOLD)) return;
  VornDShowMsgBox(i18n_embed_html("common_text_4787", Table{{"s1", Table{{"color", "#ffe664"}}}}),
                  i18n("common_text_204"), {},
                  onYes(own([this] { waitFor(playerCity().openChargeQueueReq(1)); })),
                  {.data = {.yesStyle = {kYes, kYes, kYes}}, .isRichText = true});
}

void buildQueueSourceView::waitFor(const Request& order) {
  hire_->setEnabled(false);
  order.then(own([this](const Answer& answer) {
    // After a success the button stays disabled, so that no second order can be sent while the
    // window waits for the builder's message.
    if (!answer.isDone()) hire_->setEnabled(true);
  }));
}
