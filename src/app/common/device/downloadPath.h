// The folder for files from the network. Servers choose many of their names, so they are kept apart
// from the settings and everything else that the client writes.
#pragma once

#include <string>

// The full path of a file in that folder; empty for a name that is invalid or leads out of it.
std::string downloadPath(const std::string& name);
