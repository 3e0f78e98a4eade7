/*
 * Shows one hall with its icon, name and level, and reports taps together with the hall type.
 * initData() can be called again to bring the cell up to date: the stored handler and type are
 * replaced, and the button bound in ctor() uses the latest ones.
 */
#include "app/game/items/gemPalace/wargemPalaceHallTypeSingle.h"

#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/constdef/edition.h"
#include "app/state/warGems/warGemCtrl.h"
#include "app/state/warGems/wargemResRead.h"

VIEW_CLASS(wargemPalaceHallTypeSingle);

namespace {

constexpr const char* kLayout = "wargemPalaceHallTypeSingle";
constexpr int kMiddleHall = 5, kRestFrame = 200;
constexpr double kMiddleLevelY = -106, kLevelY = -94, kLevelYZym = -77;

}  // namespace

void wargemPalaceHallTypeSingle::ctor(const Args&) {
  bindClick(*button_, [this] { callback_(*button_, hallType_); });
  VornDCreatAnimation(kLayout, &node());
}

void wargemPalaceHallTypeSingle::playHall(Node& node, int hallType) {
  const std::string layout = kLayout + ("_" + std::to_string(hallType));
  // Outside gzym() the timeline is simply asked to loop. In gzym() it is not, and its "re" frame
  // event sends it back to frame 200 each time.
  const Ref<Timeline> timeline = VornDCreatAnimation(layout, &node, !gzym()).action;
  if (!gzym() || !timeline) return;
  VornDSetFrameEventCallBack(
      timeline.get(),
      {{"re", [timeline = timeline.get()] { timeline->play({.from = kRestFrame}); }}});
}

void wargemPalaceHallTypeSingle::initData(int hallType, Handler callback) {
  hallType_ = hallType;
  callback_ = std::move(callback);
  icon_->showFrame(wargemResRead::getSoulHallIconByType(hallType));
  level_->setText(std::to_string(module<warGemCtrl>().getSoulHallLv(hallType)));
  level_->setY(hallType == kMiddleHall ? kMiddleLevelY : gzym() ? kLevelYZym : kLevelY);
  if (Node* plate = node().find("Image_1")) plate->setY(level_->y());
  name_->setText(i18n(wargemResRead::getSoulHallNameByType(hallType)));
  if (!gzym()) background_->showFrame(wargemResRead::getSoulHallBgIconByType(hallType));
  // exchange() returns the old value and sets the flag, so only the first call starts the timeline
  // and later refreshes don't restart it.
  if (!std::exchange(isPlaying_, true)) playHall(node(), hallType);
}

void wargemPalaceHallTypeSingle::showForAppointView() {
  for (const char* name :
       {"Text_name", "Button_bg", "Image_1", "Sprite_Bg", "Text_lv", "Sprite_New", "BG_EF"})
    if (Node* part = node().find(name)) part->setVisible(false);
}
