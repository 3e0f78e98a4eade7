// What an entry of the alliance log says, and how it looks.
#pragma once

#include <string>
#include <string_view>

#include "app/state/alliance/allianceLog.h"

enum class LogTone { Normal, Alert, Recycling, Fallback };

struct AllianceLogLook {
  std::string_view icon = "icon_item_common.png";
  LogTone tone = LogTone::Fallback;
};
AllianceLogLook allianceLogLook(const AllianceLogRecord& log);
std::string allianceLogText(const AllianceLogRecord& log);

// The data that a list passes to the view of an entry.
struct AllianceLogEntry : Record {
  RECORD(AllianceLogEntry)
  FIELD(AllianceLogRecord, log)
  FIELD(std::string, time)  // the date above the entry; empty for none
};
// All entries, the newest first.
List<AllianceLogEntry> allianceLogEntries();
// The alliance's notice as an entry dated now.
AllianceLogEntry allianceNoticeEntry();
