/*
 * Builds the text keys of posts, such as "officer_text_2" for type 2, and reads the bonuses from
 * the configuration.
 */
#include "app/state/alliance/allianceOfficerDesRead.h"

#include "app/state/base/configTable.h"

namespace {

const ConfigTable officers("allianceOfficer");

}  // namespace

std::string allianceOfficerDesRead::getOfficerName(int officerType) {
  return "officer_text_" + std::to_string(officerType);
}

// Copied so that callers can't alter the shared configuration.
Table allianceOfficerDesRead::getExpalin() { return officers.rows()["posts"].table().deepCopy(); }
