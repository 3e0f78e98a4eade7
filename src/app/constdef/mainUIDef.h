// Groups of the main screen that are shown and hidden together.
#pragma once

namespace mainUIDef::uiGroupID {
inline constexpr int group_chat = 1;
}
