// Names and pictures of the events that need no code of their own.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "engine/base/record.h"

struct CommonEvent : Record {
  RECORD(CommonEvent)
  FIELD(std::string, name)  // text key
  FIELD(std::string, icon)
  FIELD(std::string, image)  // the picture behind the event's page
};

namespace commonEventRead {

std::optional<CommonEvent> getInfoByEID(ActivityId id);

}  // namespace commonEventRead
