// Which of the two editions of the game runs. It is decided once, by the marker that ships with the
// build (res/_proj.json), and never changes during the run.
#pragma once

#include <string>
#include <string_view>

// The name in the marker: "zym" for the second edition, "err" if there is no usable marker.
std::string VornDProjType();
// True in the second edition.
bool gzym();
// The name of the second edition's variant of a module.
std::string VornDConverToZYMName(std::string_view name);
// Returns the running edition's name for an image that the first edition calls `resKey`.
std::string resbw(std::string_view resKey);

// Sets the edition ("zym" or "kest"), or with "" goes back to the marker's. Only for the command
// line and for tests.
void setEdition(std::string_view name);
