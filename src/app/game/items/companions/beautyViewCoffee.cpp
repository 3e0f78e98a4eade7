// The conversation with a companion over coffee, and its result.
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/services/sound.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/items/itemOffers.h"
#include "app/game/items/companions/beautyView.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/companions/beautyltCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/overall/publicRead.h"
#include "engine/scene/action.h"

namespace {

// Both delays in playCoffeeAction start together: 1 for the love bar, 1.9 for the controls. With
// no further change of love, the bar is therefore redrawn before the player can touch the coffee
// again.
constexpr double firstDialogDelay = 0.5, divineDoneDelay = 1.9, kRedrawDelay = 1;
enum Sound { Cup = 2, Begin = 9, Result = 10, FirstLine = 12 };
void play(int sound) { VornDPlaySound(soundFileRead::getBeautySound(sound)); }

}  // namespace

// Only checks that at least one coffee item is in the backpack and takes nothing from it. With
// `needTip`, a lack of the item also opens a message box, whose yes button leads to the view where
// the item can be bought.
bool beautyView::canDivination(bool needTip) {
  if (module<backpackCtrl>().getItemCount(coffeeItemId_) >= 1) return true;
  if (needTip)
    VornDShowMsgBox(i18n("beauty_des_31", {{"item", publicRead::getName(coffeeItemId_)}}),
                    i18n("beauty_title_24"), {}, onYes([] { VornDShowBuyDivineView(); }));
  return false;
}

// Locks the coffee and the scene until endDivination, which runs after playCoffeeAction's delay or
// when reqDivine fails. The item check comes before the lock, so a player without coffee leaves
// with the controls still working.
void beautyView::onClickCoffee() {
  play(Cup);
  if (!canDivination(true)) return;
  play(Begin);
  coffee_->setTouchEnabled(false);
  scene_->switchTouch(false);
  switchVisibleForDate(false);
  // The guide can prescribe the scene; otherwise a date scene is created for this companion. The
  // id is kept in a field because reqDivine has to send it along with the answer, long after this
  // method has returned.
  const beautyCtrl::GuideScene guided = module<beautyCtrl>().getDivineSceneIdForGuide(beautyId_);
  beautySceneId_ = guided.isForGuide ? guided.sceneId : beautyltCtrl::createDateScene(beautyId_);
  const List<BeautyTalk> lines = beautyltCtrl::getTalkData(beautySceneId_, beauty().getName());
  // The lines are captured by value, since the local list is gone by the time the delay ends.
  node().run(sequence({delay(firstDialogDelay), [this, lines] {
                         showDialog(lines, 0);
                         play(FirstLine);
                       }}));
}

// Shows one line and passes on a close callback that calls this method for the next, so the lines
// form a chain that ends when the index reaches the size. `index` counts from 0 but the list is
// read from 1: for three lines, indexes 0 to 2 read entries 1 to 3. Choosing an option leaves the
// chain for onAnswerQuestion.
void beautyView::showDialog(const List<BeautyTalk>& lines, int index) {
  if (index >= lines.size()) return;
  Handle<beautyDialogNode> line = createDialogView(
      lines[index + 1], own([this, lines, index] { showDialog(lines, index + 1); }),
      own([this](const BeautyTalkOption& option) { onAnswerQuestion(option); }));
  if (index == 0) line->needOpenAction();
  // The weak reference lets other code reach the final line without keeping its node alive.
  if (index == lines.size() - 1) lastDialogNode_ = Weak<Node>(&line->node());
  dialogHolder_->addChild(line.node());
}

Handle<beautyDialogNode> beautyView::createDialogView(
    const BeautyTalk& line, Fn<void()> closeCallback,
    Fn<void(const BeautyTalkOption&)> optionHandler) {
  Handle<beautyDialogNode> dialog = createView<beautyDialogNode>();
  dialog->initData(line, closeCallback, optionHandler);
  return dialog;
}

// Shows the companion's reply to the chosen option. The request goes out only when that reply is
// closed, so the player reads it before the result arrives.
void beautyView::onAnswerQuestion(const BeautyTalkOption& option) {
  const BeautyTalk reply = beautyltCtrl::getTalkDataById(option.result(), beauty().getName());
  Handle<beautyDialogNode> line =
      createDialogView(reply, own([this, answer = option.optionID()] {
                         // Only the option's id is copied into the callback, because `option` is a
                         // reference and the callback runs later.
                         if (VornDIsGameGuide())
                           VornDSendMessage("MESSAGE_GUIDE_BEAUTY_CHOOSE_ANSWER");
                         reqDivine(answer);
                       }));
  dialogHolder_->addChild(line.node());
}

// Sends the player's answer. If the request is refused or lost, the conversation ends, so that the
// player can go on.
void beautyView::reqDivine(int optionId) {
  module<beautyCtrl>()
      .reqDivine(beautyId_, beautySceneId_, optionId)
      .then(own([this](const Answer& answer) {
        // After a successful request the controls stay locked here; playCoffeeAction unlocks them
        // once the result has been shown.
        if (answer.isDone()) return;
        endDivination();
        switchVisibleForDate(true);
      }));
}

void beautyView::endDivination() {
  coffee_->setTouchEnabled(true);
  scene_->switchTouch(true);
}

// Shows the result of an answer: announces the change of love, schedules the redraw of the bar,
// plays the companion's reaction if the option has one, and then gives the controls back.
void beautyView::playCoffeeAction(const Table& m) {
  const Table data = m["data"].table();
  const Value whose = data["beautyId"];
  // A message without a companion id is accepted for the companion on view; one that names another
  // companion is ignored.
  if (!whose.isNothing() && whose.integer() != beautyId_) return;
  const BeautyTalkOption option = beautyltCtrl::getTalkOption(data["answerId"].integer());
  VornDSendMessage("MESSAGE_UI_BEAUTY_LOVE_CHANGE", {{"love", data["love"].num(1)}});
  redrawLoveLater();
  if (option.condition()) playBeautyAction(*option.condition());
  coffee_->run(sequence({delay(divineDoneDelay), own([this] { endDivination(); })}));
  play(Result);
}

// Redraws the love bar after a delay, which starts again with each further change.
void beautyView::redrawLoveLater() {
  // Stopping the pending redraw first merges quick changes: changes at 0 and 0.4 give a single
  // redraw at 1.4.
  progressBg_->stopActions();
  progressBg_->run(sequence({delay(kRedrawDelay), own([this] { refreshLoveBar(); })}));
}
