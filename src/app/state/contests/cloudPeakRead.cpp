/*
 * Turns a building's id into its name and image names. The name is empty when no text exists for
 * the id, while the image names are built without checking it.
 */
#include "app/state/contests/cloudPeakRead.h"

#include "app/common/language/i18n.h"
#include "app/state/base/moduleOperations.h"

READER_OPERATION(cloudPeakRead, getCloudPeakBuildingName);

std::string cloudPeakRead::getCloudPeakBuildingName(int id) {
  const std::string key = "cloudPeak_build_name_" + std::to_string(id);
  return i18n.has(key) ? i18n(key) : "";
}

std::string cloudPeakRead::getCloudPeakBuildingIcon(int id) {
  return "icon_cloud_peak_build_" + std::to_string(id) + ".png";
}

std::string cloudPeakRead::getCloudPeakBuildingMailIcon(int id) {
  return "icon_cloud_peak_build_mail_" + std::to_string(id) + ".png";
}
