#include "app/game/items/dress/castleChangeScrollSingle.h"

#include "app/common/language/mirroring.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/dressDef.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/skinCtrl.h"

VIEW_CLASS(castleChangeScrollSingle);

namespace {

constexpr double kSize = 0.5, kCastleHeight = 68;

}  // namespace

void castleChangeScrollSingle::initData(const DressRecord& record, int tag) {
  data_ = record;
  const std::string type = std::to_string(tag);
  icon_->setFrame(castleSkinRead::getIcon(record.dressID()));
  if (type == gDressType::SCENE) {
    icon_->setScale(1);
  } else if (type != gDressType::MARCH) {
    icon_->setScale(kSize);
  }
  if (type == gDressType::CASTLE && !gzym()) icon_->setY(kCastleHeight);
  name_->setText(castleSkinRead::getName(record.dressID()));
  name_->setVisible(false);
  new_->setRotation(VornDFSign(20));
  bg_->setVisible(gzym());
  worn_->setVisible(gzym() && module<dressCtrl>().isCurrentSetting(record.dressID()));
  updateRed();
}

void castleChangeScrollSingle::updateRed() {
  new_->setVisible(module<skinCtrl>().isNewSkin(data_.dressID()));
}
