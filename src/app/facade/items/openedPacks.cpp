// Shows the contents of a pack after the player opens it, on whatever screen.
#include "app/common/dialogs/rewardPopUps.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/items/usedItemScreen.h"

namespace {

void showContents(const Table& gained, const Value&) { VornDShowPackContents(gained); }

const FeatureEntry<UsedItemScreen> chest({gItemEffectDef::CHEST, &showContents});
const FeatureEntry<UsedItemScreen> randomGift({gItemEffectDef::RANDOM_GIFT, &showContents});
const FeatureEntry<UsedItemScreen> allianceGift({gItemEffectDef::ALLIANCE_GIFT, &showContents});
const FeatureEntry<UsedItemScreen> gems({gItemEffectDef::WAR_GEM, &showContents});

}  // namespace
