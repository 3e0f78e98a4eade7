// Pictures drawn from their names, by the rules in res/art/rules.json and those of each feature in
// res/art/rules/<feature>.json, a list of rules.
//
// Patterns fit the words of a name (engine/base/nameWords.h).
//   styles        what a kind of picture looks like
//   rules         which names have which style; later rules add to earlier ones, but a rule that
//                 names a style discards what the earlier ones said
//   hues, signs   the words that give a picture its colour and what it shows; the last one counts.
//                 A sign is a file of its own: res/art/signs/<name>.png
//   colors        lighter, middle and darker tone; "slate" has those of the second edition
// When a property has a list, the number in the name selects an entry. `caption` can show the
// number: "VIP #".
#pragma once

#include <string_view>

#include "engine/pictures/sprite.h"

// Returns the frame that the rules give for a name with the ending ".png"; null when they give
// none. Logs a warning when only the rule for all names fits, since the picture then shows nothing
// of what the name means.
Ref<SpriteFrame> pictureByRules(std::string_view name);

// Sets whether pictures are drawn in the "slate" colours of the second edition from now on.
// Existing pictures stay as they are.
void showSlatePictures(bool isShown);
