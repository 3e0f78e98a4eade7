// Compares each screen written from right to left with the mirror image of the same screen written
// from left to right, node by node.
//
// A node that must stay where it is has `FNoChange` in its name, or says so in its layout:
// "allows": "mirror: a picture of a landscape". That also applies to everything inside it.
#pragma once

#include <string>
#include <vector>

struct LostMirror {
  std::string node, detail;
};

// Returns the nodes that aren't where the mirror image has them, but none inside such a node.
std::vector<LostMirror> lostMirrors(const std::string& sample, const std::string& edition);
