#include "app/state/contests/cloudPeakRead.h"

#include "app/common/language/i18n.h"
#include "app/state/base/moduleOperations.h"

READER_OPERATION(cloudPeakRead, getCloudPeakBuildingName);

std::string cloudPeakRead::getCloudPeakBuildingName(const Value& id) {
  const std::string key = "cloudPeak_build_name_" + id.text();
  return i18n.has(key) ? i18n(key) : "";
}

std::string cloudPeakRead::getCloudPeakBuildingIcon(const Value& id) {
  return "icon_cloud_peak_build_" + id.text() + ".png";
}

std::string cloudPeakRead::getCloudPeakBuildingMailIcon(const Value& id) {
  return "icon_cloud_peak_build_mail_" + id.text() + ".png";
}
