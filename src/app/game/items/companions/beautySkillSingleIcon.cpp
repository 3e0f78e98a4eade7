#include "app/game/items/companions/beautySkillSingleIcon.h"

#include "app/common/nodes/clicks.h"

VIEW_CLASS(beautySkillSingleIcon, .isPart = true);

void beautySkillSingleIcon::ctor(const Args&) {
  new_->setVisible(false);
  bindCellTap(*button_, [this] { clickHandler_(*this); });
}
