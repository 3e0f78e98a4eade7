// How a building, training or research is paid for and sped up.
#pragma once

namespace OPERATE_MODE {
inline constexpr int NORMAL = 0;        // paid with resources, takes time
inline constexpr int GOLD_REPLACE = 1;  // gold replaces missing resources
inline constexpr int IMMEDIATELY = 2;   // finished immediately for gold
inline constexpr int FREE = 3;          // finished immediately for free
}  // namespace OPERATE_MODE

namespace SPEEDUP_TYPE {
inline constexpr int FREE = 1, GOLD = 2;
}  // namespace SPEEDUP_TYPE

// How a queue ended. A message may have BUILD_OPERATE_TYPE in the same field, so the numbers of the
// two differ.
namespace QUEUE_OPERATE_TYPE {
inline constexpr int CANCLE = 101;
}  // namespace QUEUE_OPERATE_TYPE

// What missing resources are bought for.
namespace RESBUYVIEW_TYPE {
inline constexpr int BUILD = 1;
inline constexpr int UPGRADE = 2;
inline constexpr int TRAIN_ARMY = 3;
inline constexpr int TRAIN_TRAP = 4;
inline constexpr int HEAL_ARMY = 5;
inline constexpr int STUDY_SCIENCE = 6;
inline constexpr int EQUIP_BAPTIZE = 7;
inline constexpr int EQUIP_INTENSIFY = 8;
inline constexpr int EQUIP_REFINE = 9;
inline constexpr int UNLOCK_BUILD = 10;
inline constexpr int PROMOTION_ARMY = 11;
inline constexpr int BUILD_ROAD = 12;
inline constexpr int UNLOCK_DECORATE = 13;
}  // namespace RESBUYVIEW_TYPE

inline constexpr int SCIENCE_RESEARCH_QUEUE = 1;  // the alliance's only research queue
