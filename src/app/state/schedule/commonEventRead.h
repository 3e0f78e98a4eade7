// The events that the configuration alone describes.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "engine/base/record.h"

struct CommonEvent : Record {
  RECORD(CommonEvent)
  FIELD(std::string, name)   // text key
  FIELD(std::string, icon)   // picture
  FIELD(std::string, image)  // the picture behind the event's page
};

namespace commonEventRead {

// Nothing for an event that the configuration doesn't describe.
std::optional<CommonEvent> getInfoByEID(ActivityId id);

}  // namespace commonEventRead
