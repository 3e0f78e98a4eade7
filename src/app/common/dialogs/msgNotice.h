// Short notices that float over the screen.
#pragma once

#include <string>

namespace msgNotice {
void notice(const std::string& text);
}
