// Which of the two editions of the game runs. It is decided once, by the marker that ships with the
// build (res/_proj.json), and never changes during the run.
#pragma once

#include <string>
#include <string_view>

// The marker's name: "zym" is the second edition; "err" when there is no usable marker.
std::string VornDProjType();
// True in the second edition.
bool gzym();
// The name under which the second edition's variant of a module goes.
std::string VornDConverToZYMName(std::string_view name);
// The image to show for that of the first edition.
std::string resbw(std::string_view resKey);

// Starts the run anew in that edition ("zym", "kest"), or with "" in that of the marker; for the
// command line and for tests.
void setEdition(std::string_view name);
