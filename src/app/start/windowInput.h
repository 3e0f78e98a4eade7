// What the keys of a desktop do.
#pragma once

#include <SDL.h>

void pressWindowKey(const SDL_Keysym& key);
// The system's keyboard shows while a text field is written in.
void followTextFields();
// A phone may put its keyboard away by itself, at its own key or the back gesture: that ends the
// writing, too. Each frame calls it.
void followKeyboard();
