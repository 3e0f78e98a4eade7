// Images that have another name in the second edition.
#pragma once

#include <string_view>

// The second edition's image for one of the first; empty if it has none of its own. The whole name
// must match, including folders and a leading "#".
std::string_view zym_resImgKeyDef(std::string_view name);
