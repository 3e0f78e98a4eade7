/*
 * Swaps single texts, pictures and layouts for regional ones, and returns other arguments
 * unchanged.
 */
#include "app/facade/native/regionalVariants.h"

#include "app/common/language/mirroring.h"
#include "app/facade/native/userSDKDevice.h"

using userSDKManager::isVietnamVersion;

double VornDRechargeTopNodeOffsetY() { return isVietnamVersion() ? -78 : 0; }

std::string VornDConvertKeyForVI(std::string_view textKey) {
  const bool isReplaced = isVietnamVersion() && textKey == "recharge_activity_text_2";
  return std::string(isReplaced ? "common_text_4297_new" : textKey);
}

std::string VornDGetArBanner(std::string_view picture) {
  const bool isReplaced = VornDFIsRA() && picture == "banner_Gift_water.png";
  return std::string(isReplaced ? "banner_Gift_water_ar.png" : picture);
}

std::string VornDGetGuideSceneCsbByChannel(std::string_view layoutPath) {
  std::string path(layoutPath);
  if (!isVietnamVersion()) return path;
  // Compares the full path with each folder and scene. "OpeningAnimation/scene_003.csb" becomes
  // "OpeningAnimation/scene_003_vi.csb", while scene_008, which isn't listed, keeps its usual
  // layout.
  for (const char* folder : {"ccsFiles_en/OpeningAnimation/", "OpeningAnimation/"})
    for (const char* scene : {"003", "004", "005", "006", "007", "009"})
      if (std::string usual = std::string(folder) + "scene_" + scene; path == usual + ".csb")
        return usual + "_vi.csb";
  return path;
}
