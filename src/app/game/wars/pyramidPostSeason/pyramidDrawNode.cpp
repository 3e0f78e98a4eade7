/*
 * Supplies the texts, countdown and light timer that a draw needs, and leaves the path of the
 * light to the derived class. That class passes its step to startLight, moves the light in it by
 * Index, and calls stopLight at the drawn cell; isPlayingAction is true between the two and keeps
 * the button hidden.
 */
#include "app/game/wars/pyramidPostSeason/pyramidDrawNode.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/screenTimers.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"

namespace {

constexpr int kTickSound = 3, kStopSound = 6;

}  // namespace

void pyramidDrawNode::ctor(const Args&) {
  time_ = VornDCreateTimerLabel(node().at("Text_Draw_End_Time_Tip"));
  time_->setTimeLast([](const std::string& time, double) {
    return i18n("Seasonfight_text_19", {{"time", time}});
  });
  draw_->setTitle(i18n("Seasonfight_btn_07"));
  light_->setVisible(false);
}

void pyramidDrawNode::showLines(const Lines& lines) {
  setChildText(node(), "Text_Draw_Tip_Head", lines.head);
  setChildText(node(), "Text_Draw_Tip_Mid", lines.result);
  setChildText(node(), "Text_Draw_Tip_Bottom", lines.hint);
  draw_->setVisible(lines.canDraw && !isPlayingAction);
  const double end =
      module<pyramidNewPostSeasonWarCtrl>().getPostSeasonWarStateTime()["endTime"].num();
  // Without a countdown, or once the end has passed, this isn't positive, and the timer is stopped
  // and its text emptied.
  const double left = lines.isCounting ? end - serviceFunctions::systemTime() : 0;
  if (left > 0) return time_->beginTime(left);
  time_->endTime();
  time_->setString("");
}

void pyramidDrawNode::startLight(double seconds, Fn<void()> step) {
  light_->setVisible(true);
  // A step that first adds one starts at 0, the first cell.
  Index = -1;
  // Otherwise a second start would leave the old timer running, with its id lost, and both would
  // move the light.
  node().cancel(checkRectTimer);
  checkRectTimer = node().every(seconds, [step = std::move(step)](double) { step(); });
  isPlayingAction = true;
}

void pyramidDrawNode::stopLight() {
  VornDPlaySound(soundFileRead::getPyramidSound(kStopSound));
  node().cancel(checkRectTimer);
  isPlayingAction = false;
}

void pyramidDrawNode::playTick() { VornDPlaySound(soundFileRead::getPyramidSound(kTickSound)); }

void pyramidDrawNode::showResult(const std::string& text) {
  VornDShowMsgBox(text, i18n("common_text_204"));
}
