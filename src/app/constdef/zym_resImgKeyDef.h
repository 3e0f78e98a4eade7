// Images that have another name in the second edition.
#pragma once

#include <string_view>

// The second edition's name for an image of the first edition; empty if the name is the same. The
// whole name must match, including folders and a leading "#".
std::string_view zym_resImgKeyDef(std::string_view name);
