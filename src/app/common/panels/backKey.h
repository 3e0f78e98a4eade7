// The device's back key ends the writing into a text field. Without one it closes the topmost
// panel, or is told to its flow when the panel closes only in its own way.
#pragma once

void pressBackKey();
