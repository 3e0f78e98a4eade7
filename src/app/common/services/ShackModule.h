// Handlers for shaking the phone, one for each class of screen.
#pragma once

#include <string_view>

#include "engine/scene/view.h"

namespace ShackModule {

void init(Fn<void()> handl, std::string_view className);
void remove(std::string_view className);

}  // namespace ShackModule

void VornDShackON(View& target, Fn<void()> handl, const Value& otherData = {});
void VornDShackOFF(View& target);
