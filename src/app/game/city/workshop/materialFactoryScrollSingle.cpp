/*
 * Draws one place of the workshop's queue and answers taps on it. initData first clears whatever
 * the place showed before and then draws a material, a lock or a greyed material by the type of
 * the data, so the same object can be filled again at each update. The first place also counts
 * down the running work. Between updates, a message with a place number can show or hide a
 * material here without changing the stored data, which is what taps go by.
 */
#include "app/game/city/workshop/materialFactoryScrollSingle.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "engine/scene/action.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(materialFactoryScrollSingle, .isPart = true);

namespace {

constexpr int kSpeedUpItem = 500602;
constexpr double kSide = 84;  // the side of the pictures

std::optional<Queue> running() {
  return module<queueCtrl>().queryQueue(gQueueTypeDef::stuff_workshop);
}

void fit(Sprite& sprite, double scale) {
  // A picture 168 points wide gets half the given scale. A width of 0, from a picture that isn't
  // there, would divide by zero and is left alone.
  if (sprite.width() > 0) sprite.setScale(kSide * scale / sprite.width());
}

}  // namespace

void materialFactoryScrollSingle::ctor(const Args&) {
  // Keeps the scale from the layout, because showLock and fit both overwrite it.
  iconScale_ = icon_->scale();
  setChildText(node(), "Text_minus", "-");
  bindClick(node().at("Button_bg"), [this] { tapped(); });
  showTimeAction();
}

void materialFactoryScrollSingle::setScroll() {
  bindCellTap(node().at("Button_bg"), [this] { tapped(); });
}

void materialFactoryScrollSingle::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_UI_MATERIAL_FACTORY_TOUCH_MOVE", [this](const Table& m) {
    // The message reaches every place at once; only the one with this number reacts.
    if (m["pos"].num() != curPos) return;
    showFrames(m["mid"]);
    ground_->setVisible(m["show"].isTrue());
    icon_->setVisible(m["show"].isTrue());
  });
}

void materialFactoryScrollSingle::hiddleAll() {
  for (Node* part : std::initializer_list<Node*>{&*time_, &*ground_, &*icon_, &*flag_})
    part->setVisible(false);
  // The blinking may stop at any opacity, so it is set back to full. The flag's animation is only
  // hidden, not stopped, because ctor starts it just once.
  icon_->stopActions();
  icon_->setOpacity(255);
  if (timer_) VornDManagerRemoveTimer(this, std::exchange(timer_, 0));
}

void materialFactoryScrollSingle::initData(const FactoryPosition& data, int pos, int count) {
  hiddleAll();
  data_ = data;
  curPos = pos;
  speedCount = count;
  if (data.type() == MATERIAL_FACTORY_SCROLL_TYPE_OPEN) showMaterial();
  if (data.type() == MATERIAL_FACTORY_SCROLL_TYPE_LOCK) showLock();
  if (data.type() == MATERIAL_FACTORY_SCROLL_TYPE_GRAY) showGray();
}

void materialFactoryScrollSingle::showFrames(ItemId mid) {
  ground_->setFrame(itemDesRead::getBg(mid));
  icon_->setFrame(itemDesRead::getIcon(mid));
  fit(*ground_, 1);
  fit(*icon_, iconScale_);
}

void materialFactoryScrollSingle::showMaterial() {
  if (!data_.mid()) return;
  showFrames(*data_.mid());
  for (Node* part : {&*ground_, &*icon_, &*flag_}) part->setVisible(true);
  // Only the material in the first place is being worked on. The others wait, and show neither a
  // time nor blinking.
  if (curPos != 1 || !running()) return;
  time_->setVisible(true);
  timer_ = VorndCreateTimer(this, [this](double) { openTimeUp(); });
  // Shows the time at once instead of at the first tick. The timer must exist by now, since
  // openTimeUp removes it if no time is left.
  openTimeUp();
  icon_->run(repeatForever(sequence({fadeTo(1, 0.5), fadeTo(1, 255)})));
}

void materialFactoryScrollSingle::showLock() {
  icon_->setFrame("iron_lord_lock.png");
  // An earlier material may have left the icon with a scale that was made for its own picture.
  icon_->setScale(1);
  icon_->setVisible(true);
}

void materialFactoryScrollSingle::showGray() {
  if (!data_.mid()) return;
  showFrames(*data_.mid());
  ground_->setVisible(true);
  icon_->setVisible(true);
}

void materialFactoryScrollSingle::openTimeUp() {
  const auto queue = running();
  const double left = queue ? queue->getRemainTime() : 0;
  time_->setText(VornDConvertSecondToString(left));
  // Setting the id to 0 keeps hiddleAll from removing the same timer again.
  if (left <= 0 && timer_) VornDManagerRemoveTimer(this, std::exchange(timer_, 0));
}

void materialFactoryScrollSingle::showTimeAction() {
  constexpr double kFrame = 0.1, kPause = 0.75, kSway = 10, kMove = 0.625;
  // The sway and the picture are both mirrored, so that the flag moves the way it points.
  const double way = VornDFIsRA() ? -kSway : kSway;
  flag_->setScaleX((VornDFIsRA() ? -1 : 1) * flag_->scaleX());
  flag_->run(repeatForever(
      sequence({animate(numberedFrames("image_jiasusg_0%d.png", 1, 5, kFrame)), delay(kPause)})));
  // Runs beside the frame animation above. It goes 10 points out and back in 1.25 seconds and ends
  // where it began, so the flag doesn't drift.
  flag_->run(repeatForever(sequence({moveBy(kMove, {way, 0}), moveBy(kMove, {-way, 0})})));
}

void materialFactoryScrollSingle::tapped() {
  if (data_.type() == MATERIAL_FACTORY_SCROLL_TYPE_LOCK) return handle_();
  if (data_.type() != MATERIAL_FACTORY_SCROLL_TYPE_OPEN || !data_.mid()) return;
  const auto queue = running();
  // A tap on a waiting material cancels it. The first place is different while the queue runs: its
  // tap offers a speed-up, or a hint with the picture of the item once no speed-ups are left.
  if (curPos != 1 || !queue) return cancel();
  if (speedCount > 0)
    return void(VornDShowSpeedUpBox(queue->table, {},
                                    i18n("common_text_2045", {{"count", speedCount}}),
                                    {{"isMaterialFactory", true}}));
  VornDShowMsgTip(i18n("common_text_2046"), itemDesRead::getIcon(kSpeedUpItem, true),
                  &node().at("Button_bg"));
}

void materialFactoryScrollSingle::cancel() {
  if (isSecondTap()) return;  // after the first tap, the next material has moved to this place
  module<stuffWorkshopCtrl>().sendCancelRefinery(curPos, *data_.mid());
}
