// The shader program with which a node of any kind is drawn.
#pragma once

#include "engine/gpu/program.h"
#include "engine/scene/node.h"

// The program of the node; null for nodes that draw in the usual way.
ProgramState* programOf(const Node& node);
