// Handles the keys of a desktop, and the system's keyboard.
#pragma once

#include <SDL.h>

// `isHeld` is set when the system repeats a key that is held down.
void pressWindowKey(const SDL_Keysym& key, bool isHeld = false);
// Shows the system's keyboard while a text field is being edited.
void followTextFields();
// Call in each frame. A phone's keyboard can be closed by its own key or the back gesture, which
// also ends the editing.
void followKeyboard();
