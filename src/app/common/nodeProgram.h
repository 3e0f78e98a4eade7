// The program with which a node draws, whatever its kind.
#pragma once

#include "engine/node.h"
#include "engine/program.h"

// Null for nodes that draw in the usual way.
ProgramState* programOf(const Node& node);
