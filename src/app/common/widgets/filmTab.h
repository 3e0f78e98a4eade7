// A film as a part of a screen. Nobody's engine here shows them so (VornDHasCriSprite): the flow
// tells upward that the film is over, {name = "completeCallback"}, and ends.
#pragma once

#include "app/common/tabMachine/tab.h"

Tab tabPlayVideo(const Table& data);
