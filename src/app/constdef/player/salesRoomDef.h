// The auction.
#pragma once

namespace gSalesRoomStatus {
inline constexpr int WILL_BEGIN_STATUS = 1, WILL_END_STATUS = 2;
}  // namespace gSalesRoomStatus

namespace gSalesRoomLogType {
// Values 1 to 3 report prices, while 4 and 5 report who got the item.
inline constexpr int SELF_FIRST_PRICE = 1, MORE_THAN_MY_PRICE = 2, MORE_THAN_OTHER_PRICE = 3,
                     SELF_GET_ITEM = 4, OTHER_GET_ITEM = 5;
}  // namespace gSalesRoomLogType
