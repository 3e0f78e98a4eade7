// Handles the device's back key. It closes an open keyboard, otherwise the topmost panel. A panel
// with `isCantCloseByReturn` stays open, and its flow is notified instead.
#pragma once

void pressBackKey();
