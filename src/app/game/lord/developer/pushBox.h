// A puzzle: a man pushes a box through a walled grid onto its target.
#pragma once

// Draws the board on the running scene.
void createGraph();
// Finds the solution with the fewest pushes, logs the man's steps and plays them on the board, one
// per second.
void bfsPushBox();
// Searches through all of the man's steps instead, and only logs what it tries.
void bfsPushBox2();
