// What a player would see as wrong on the screen, found in the nodes of the running scene.
//
//   key       a text's key in the place of the text
//   unfilled  a placeholder that nobody filled, markup shown as it is written, or a tag that a
//             player wrote and a label obeys
//   outside   a label or a button beyond the screen, or beyond what cuts it off
//   broken    a word that goes on in the next line without a hyphen
//   cut       a label whose last lines its box leaves out
//   overlap   two labels at rest, one over the other
//   covered   a button whose middle something else takes, or that lies behind a picture
//   small     type of less than 15 points, on tablets 13
//   empty     nothing to read and next to nothing to see
//
// A node that must be so has a word for it in its layout: "allows": "small: six digits in a cell".
// That holds for all inside it too.
#pragma once

#include <string>
#include <vector>

#include "engine/base/fn.h"

// A line each: the check, the node, and what there is. What moves isn't judged by its place and
// size: all that has an action or is inside such a node, or, with a `wait` that lets some time
// pass, only what is elsewhere then.
std::vector<std::string> flawsOfScene(const Fn<void()>& wait = {});
