// Finds what a player would see as wrong on the screen, by looking at the nodes of the running
// scene.
//
//   key       a text's key in the place of the text
//   unfilled  a placeholder that nobody filled, markup shown as it is written, or a tag that a
//             player wrote and a label obeys
//   outside   a label or a button beyond the screen, or beyond what cuts it off
//   broken    a word that goes on in the next line without a hyphen
//   cut       a label whose last lines its box leaves out
//   overlap   two labels at rest, one over the other
//   covered   a button whose middle is covered by a touchable node, or that lies behind a picture
//   small     type of less than 15 points, on tablets 13
//   empty     nothing to read and next to nothing to see
//
// A node for which this is intended says so in its layout: "allows": "small: six digits in a cell".
// That also applies to everything inside it.
#pragma once

#include <string>
#include <vector>

#include "engine/base/fn.h"

// Returns a line for each flaw: the check, the node and the details. The place and size of moving
// nodes aren't judged. Without `wait`, every node with an action counts as moving, with everything
// inside it. With a `wait` that lets some time pass, only nodes that have really moved by then do.
std::vector<std::string> flawsOfScene(const Fn<void()>& wait = {});
