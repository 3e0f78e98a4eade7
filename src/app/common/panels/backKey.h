// The device's back key closes the topmost panel, or is told to its flow when the panel closes only
// in its own way.
#pragma once

void pressBackKey();
