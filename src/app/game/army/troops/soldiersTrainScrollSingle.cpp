/*
 * Fills one cell of the wheel from a kind and the number of its soldiers at home. A locked kind
 * shows the lock and the mask; an open one can show its count and the sign for a possible
 * promotion.
 */
#include "app/game/army/troops/soldiersTrainScrollSingle.h"

#include <algorithm>

#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/player/armyDef.h"

VIEW_CLASS(soldiersTrainScrollSingle);

namespace {
constexpr double kNameWidth = 165, kNamePadding = 50, kNameHeight = 30;
}

void soldiersTrainScrollSingle::initData(const TrainKind& kind,
                                         const std::optional<ArmySpecialInfo>& specialInfo) {
  tableSingleData = kind;
  const int id = kind.armyid();
  const bool isOpen = kind.iscantrain(), hasCount = !kind.hideCount();
  // The item is looked up only once, so the cell can be filled again with new data.
  if (!item_) item_ = extendedChild<soldierItem>(*this, "CCS_soldierItem");
  item_->initData(id, specialInfo);
  lock_->setVisible(!isOpen);
  mask_->setVisible(!isOpen);
  up_->setVisible(isOpen && canPromotion(id));
  counts_->setVisible(isOpen && hasCount);
  if (hasCount) {
    count_->setText(thousandsText(module<armyCtrl>().getArmyCount(id, gArmyOpType::normal)));
    // Centred after the text is set, because the width of the row depends on it.
    VornDToCenter(counts_.get(), 5, VornDFIsRA(), true);
  }
  if (Node* name = item_->getMember("Text_name")) {
    VornDAutoScaleLabel(name, kNameWidth);
    // The background follows the name up to the limit: a width of 100 gives 150, and 300 gives
    // 215.
    nameBg_->setSize(std::min(name->width(), kNameWidth) + kNamePadding, kNameHeight);
  }
}

bool soldiersTrainScrollSingle::canPromotion(ArmyId armyId) {
  return module<armyCtrl>().getArmyCount(armyId, gArmyOpType::normal) > 0 &&
         armyLogic::isCanPromotion(armyId);
}

void soldiersTrainScrollSingle::hideInTraining() {
  for (Node* node : {&*up_, &*lock_, &*names_, &*counts_, &*mask_}) node->setVisible(false);
}
