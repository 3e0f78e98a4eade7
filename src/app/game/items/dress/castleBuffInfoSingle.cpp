/*
 * Fills the panel from top to bottom with two titled groups of bonus rows, first for wearing the
 * dress and then for owning it. A running height `y` is shared by the helpers: each heading or row
 * is placed at it and then moves it down by its own height and a gap. Calling initData again
 * replaces the old content, so one view can serve one dress after another.
 */
#include "app/game/items/dress/castleBuffInfoSingle.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/items/buffDesRead.h"
#include "engine/text/text.h"

VIEW_CLASS(castleBuffInfoSingle);

namespace {

constexpr double kFontSize = 18, kGap = 5, kNameX = 45, kNameFromRight = 35;
constexpr double kNameWidth = 150, kValueWidth = 100, kUsualWidth = 320;
constexpr Color kGold{255, 223, 138}, kGreen{0, 190, 30};

// The text is fitted to the width before it is returned, because addRow takes the height of its
// row from the finished label.
Ref<Text> label(const std::string& text, double width, Color color) {
  Ref<Text> made = make<Text>(text, kFontSize);
  made->setTextColor(color);
  VornDMultiLineFit(*made, width);
  return made;
}

}  // namespace

void castleBuffInfoSingle::initData(DressId dressId) {
  bg_->removeAllChildren();
  // A background without a width yet falls back to the usual one, since right-to-left rows and the
  // centred headings are measured from it.
  const double width = bg_->width() > 0 ? bg_->width() : kUsualWidth;
  double y = bg_->height();
  auto addRow = [&](const std::string& nameText, const std::string& valueText) {
    Ref<Text> name = label(i18n(nameText), kNameWidth, {}),
              value = label(i18n(valueText), kValueWidth, kGreen);
    // The taller of the two labels sets the row height, and both are centred on it. Labels 20 and
    // 40 high take 40, and the next row starts 45 lower.
    const double height = std::max(name->height(), value->height());
    const bool isRight = VornDFIsRA();
    for (const Ref<Text>& text : {name, value}) {
      text->setAnchor(isRight ? 1 : 0, 0.5);
      text->setY(y - height / 2);
      bg_->addChild(text);
    }
    name->setX(isRight ? width - kNameFromRight : kNameX);
    // The value follows the measured width of the name. With a panel 320 wide and a name 100 wide,
    // it starts at 45 + 100 + 5 = 150, or ends at 285 - 100 - 5 = 180 in right-to-left layouts.
    value->setX(isRight ? name->x() - name->width() - kGap : name->x() + name->width() + kGap);
    y -= height + kGap;
  };
  auto addGroup = [&](const char* title, const Table& bonuses, const Value& morale) {
    Ref<Text> heading = label(i18n(title), kNameWidth, kGold);
    heading->setAnchor(0.5, 1);
    heading->setPosition(width / 2, y);
    bg_->addChild(heading);
    y -= heading->height() + kGap;
    for (const Value& bonus : bonuses.values()) {
      const auto [name, value] = buffDesRead::getTitleAndValue(bonus[1], bonus[3]);
      addRow(name, value);
    }
    // Morale effects are optional; the group for owning passes an empty value and ends here.
    if (!morale.isTable()) return;
    for (const Value& effect : morale.table().values())
      addRow(effect["desc"].text(), "+" + effect["value"].text());
  };
  addGroup("dressup_text_10", dressltCtrl::getUseBuff(dressId),
           dressltCtrl::getMoraleEffect(dressId));
  addGroup("dressup_text_11", dressltCtrl::getOwnBuff(dressId), {});
}
