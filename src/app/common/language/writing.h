// Which way letters run, whatever the language of the game: players write in their own.
#pragma once

#include <string_view>

// Whether a character that begins with that byte is a letter of that direction.
bool isLetter(char c, bool runsLeft);
// As the first letter says; a text without letters goes with the language.
bool beginsAtTheRight(std::string_view text);
// How many more letters like those of the text fit into so many bytes; before the first one,
// letters of the language.
int lettersThatFit(std::string_view text, int mostBytes);
