// Items that change the player's name and portrait.
#include "app/constdef/wholeDefine.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/player/lordInfoCtrl.h"

namespace {

// `extra` is {name}.
const FeatureEntry<ItemEffect> rename({gItemEffectDef::CHANGE_NAME,
                                       [](ItemId, double, const Value& extra) {
                                         return module<lordInfoCtrl>().setNickName(
                                             extra["name"].text());
                                       }});
// `extra` is {imageId}.
const FeatureEntry<ItemEffect> changeHead({gItemEffectDef::CHANGE_ICON,
                                           [](ItemId, double, const Value& extra) {
                                             return module<lordInfoCtrl>().setPortrait(
                                                 extra["imageId"].integer());
                                           }});

}  // namespace
