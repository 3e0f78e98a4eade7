// What a task asks for, what it gives, and where the player does it. The column `jump` of the table
// "task" is one of {view: a screen, outsideView: the one for players without an alliance}, {view:
// "bagView", isShop: true}, {bid: a building, isToUpgrade}, {point: {x, y}} and {map: true,
// objType, objId}. With `isToUpgrade`, a building that can be upgraded now is preferred. `objType`
// and `objId` say what to find on the map.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace taskDetailRead {

std::string getTaskName(TaskId taskId);
std::string getTaskDesDetail(TaskId taskId);
// The text of `getTaskDesDetail` as markup. `numberColor` is the colour of the amounts in it.
std::string getTaskDesDetailHtmlStr(TaskId taskId, const std::string& color = {},
                                    const std::string& numberColor = {});
std::string getTaskPic(TaskId taskId);
// The rewards as a list of records with the two given field names.
Table getTaskReward(TaskId taskId, std::string_view idField = "itemID",
                    std::string_view countField = "count");
// The number by which a task's shown progress is divided; nothing for most tasks.
std::optional<double> getTaskDesRate(TaskId taskId);

int getTaskJumpType(TaskId taskId);  // 0 for a task that leads nowhere
bool canTaskJump(TaskId taskId);
// Takes the player to where the task is done, or to `jumpData`, which has the form of `jump`.
// Closes screens that cover the city or the map.
void doTaskJump(TaskId taskId, const Table& jumpData = {});

}  // namespace taskDetailRead
