// The direction in which letters run. It doesn't follow from the language of the game, because
// players write in their own languages.
#pragma once

#include <string_view>

// Whether a character that begins with that byte is a letter of that direction.
bool isLetter(char c, bool runsLeft);
// Whether a text begins at the right. Its first letter decides; a text without letters follows the
// game's language.
bool beginsAtTheRight(std::string_view text);
// How many more letters fit into `mostBytes` after the text. Assumes that they are as long as the
// letters of the text or, if it is empty, those of the game's language.
int lettersThatFit(std::string_view text, int mostBytes);
