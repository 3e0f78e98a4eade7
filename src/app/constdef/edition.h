// Which of the two editions of the game runs. It is decided once, by the marker that ships with the
// build, and never changes during the run.
#pragma once

#include <string>
#include <string_view>

// The marker's name: "zym" is the second edition; "err" when there is no usable marker.
std::string VornDProjType();
// True in the second edition.
bool gzym();
// The name under which the second edition's variant of a module goes.
std::string VornDConverToZYMName(std::string_view name);

// Starts the run anew in that edition ("zym", "kest"); for the command line and for tests.
void setEdition(std::string_view name);
