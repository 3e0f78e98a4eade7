// The program with which a node draws, whatever its kind.
#pragma once

#include "engine/gpu/program.h"
#include "engine/scene/node.h"

// Null for nodes that draw in the usual way.
ProgramState* programOf(const Node& node);
