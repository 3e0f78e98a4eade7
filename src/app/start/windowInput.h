// What the keys of a desktop do.
#pragma once

#include <SDL.h>

// `isHeld`: the system tells of it again, since it is still down.
void pressWindowKey(const SDL_Keysym& key, bool isHeld = false);
// The system's keyboard shows while a text field is written in.
void followTextFields();
// A phone may put its keyboard away by itself, at its own key or the back gesture: that ends the
// writing, too. Each frame calls it.
void followKeyboard();
