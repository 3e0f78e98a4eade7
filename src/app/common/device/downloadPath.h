// Where files from the network are kept. Servers name many of them, so they have a folder of their
// own, apart from the settings and whatever else the client writes.
#pragma once

#include <string>

// The full path of a file in that folder; empty for a name that is none or leads out of it.
std::string downloadPath(const std::string& name);
