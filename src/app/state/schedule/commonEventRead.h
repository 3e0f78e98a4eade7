// Events that are described only by the configuration.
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

// Nothing for an event that the configuration doesn't describe.
std::optional<CommonEvent> getInfoByEID(ActivityId id);

}  // namespace commonEventRead
