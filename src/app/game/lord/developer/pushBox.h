// A puzzle: a man pushes a box through a walled grid onto its target.
#pragma once

// Draws the board on the running scene.
void createGraph();
// Finds the fewest pushes, tells the man's steps, and plays them on the board, one a second.
void bfsPushBox();
// Tries all the man's steps instead, and only tells what it tries.
void bfsPushBox2();
