#include "app/game/city/buildings/buildCreateScrollSingle.h"

#include "app/common/effects/grayNodes.h"
#include "app/state/city/buildDescribeRead.h"

VIEW_CLASS(buildCreateScrollSingle);
VIEW_SAMPLE(buildCreateScrollSingle, [] {
  return Args{Table{{"bid", 201}, {"iscanbuild", true}}};
});

void buildCreateScrollSingle::initData(const Table& entry) {
  entry_ = entry;
  name_->setText(buildDescribeRead::getName(entry["bid"]));
  icon_->setFrame(buildDescribeRead::getIcon(entry["bid"]));
  const bool isLocked = !entry["iscanbuild"].isTrue();
  lock_->setVisible(isLocked);
  VornDSetNodeGray(icon_.get(), isLocked);
  VornDSetNodeGray(name_.get(), isLocked);
}
