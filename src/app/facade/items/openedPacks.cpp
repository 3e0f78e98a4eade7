// Shows the contents of a pack after the player has opened it.
#include "app/common/dialogs/rewardPopUps.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/items/usedItemScreen.h"

namespace {

const FeatureEntry<UsedItemScreen> chest({gItemEffectDef::CHEST, &VornDShowPackContents});
const FeatureEntry<UsedItemScreen> randomGift({gItemEffectDef::RANDOM_GIFT,
                                               &VornDShowPackContents});
const FeatureEntry<UsedItemScreen> allianceGift({gItemEffectDef::ALLIANCE_GIFT,
                                                 &VornDShowPackContents});
const FeatureEntry<UsedItemScreen> gems({gItemEffectDef::WAR_GEM, &VornDShowPackContents});

}  // namespace
