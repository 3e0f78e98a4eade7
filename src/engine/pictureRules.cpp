/*
 * Has no rules to apply: whatever the name, the frame is null.
 */
#include "engine/pictureRules.h"

Ref<SpriteFrame> pictureByRules(std::string_view) { return nullptr; }
