// What a shop entry is paid with.
#pragma once

namespace gShopCurrency {
inline constexpr int NONE = 0;
inline constexpr int GOLD = 1001;
inline constexpr int FOOD = 1002;
inline constexpr int WOOD = 1003;
inline constexpr int IRON = 1004;
inline constexpr int MITHRIL = 1005;
}  // namespace gShopCurrency
