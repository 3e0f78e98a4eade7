// Images that the second edition shows under another name.
#pragma once

#include <string_view>

// The second edition's image for that of the first; empty when it has none of its own. The name is
// matched whole, folders and a leading "#" included.
std::string_view zym_resImgKeyDef(std::string_view name);
