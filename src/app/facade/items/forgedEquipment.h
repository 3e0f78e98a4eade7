// Equipment that the forge has finished.
#pragma once

#include <optional>

class View;

// Shows the piece that is ready to be collected, if there is one: after `delay` seconds if `target`
// is still open, or immediately if either argument is missing.
void VornDGetEquip(std::optional<double> delay = {}, const View* target = nullptr);
