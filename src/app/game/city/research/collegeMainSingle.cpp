#include "app/game/city/research/collegeMainSingle.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/city/technologyDef.h"
#include "app/facade/guide/mildGuideManager.h"

VIEW_CLASS(collegeMainSingle);

namespace {

struct Category {
  std::string_view type;
  const char *name, *icon;
  bool isClosed = false;
};
constexpr Category kCategories[] = {
    {TECHNOLOGY_ATTR::military, "common_text_045", "institute_junshi.png"},
    {TECHNOLOGY_ATTR::cityDevelop, "common_text_331", "institute_chengshifazhan.png"},
    {TECHNOLOGY_ATTR::anchor, "common_text_332", "institute_chengfang.png"},
    {TECHNOLOGY_ATTR::resource, "common_text_123", "institute_ziyuan.png"},
    {TECHNOLOGY_ATTR::special, "common_text_1962", "institute_teshu.png"},
    {TECHNOLOGY_ATTR::soldier, "common_text_1036", "icon_science_soldier.png", true},
    {TECHNOLOGY_ATTR::leader, "common_text_1036", "icon_science_leader.png", true},
    {TECHNOLOGY_ATTR::hero, "hero_button_01", "institute_juese.png"},
    {TECHNOLOGY_ATTR::advancedMilitary, "advancedMilitary", "institute_gaojijunshi.png"},
};

}  // namespace

void collegeMainSingle::ctor(const Args&) {
  spriteLock_->setVisible(false);
  effect_->setVisible(false);
}

void collegeMainSingle::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_MAINCITYVIEW_BUILD_QUEQUE_CALLBACK",
                  [this](const Table&) { unlock(); });
}

void collegeMainSingle::initData(std::string_view category) {
  const Category& shown = *std::ranges::find(kCategories, category, &Category::type);
  type_ = category;
  isClosed_ = shown.isClosed;
  spriteIcon_->showFrame(shown.icon);
  labelName_->setText(i18n(shown.name));
  unlock();
  colorName(isClosed_);
}

bool collegeMainSingle::unlock() {
  spriteLock_->setVisible(isClosed_);
  spriteIcon_->setVisible(!isClosed_);
  btnStudy_->setTouchEnabled(!isClosed_);
  if (!isClosed_) bindCellTap(*btnStudy_, [this] { openTree(); });
  return !isClosed_;
}

void collegeMainSingle::openTree() {
  const Value guided = mildGuideManager::getVariate("collegeMainSingle", "collegeType");
  if (!guided.isNothing() && guided.text() != type_) mildGuideManager::clean();
  if (unlock()) openPanel("collegeStudyingView", {type_});
}
