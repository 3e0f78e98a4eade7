// Equipment that the forge has finished.
#pragma once

#include <optional>

class View;

// Shows the piece that waits to be taken, if there is one: after the delay, unless the screen has
// gone by then, or at once when either is missing.
void VornDGetEquip(std::optional<double> delay = {}, const View* target = nullptr);
