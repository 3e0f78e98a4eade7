// Texts, pictures and layouts that differ in the Vietnamese version or in right-to-left languages.
#pragma once

#include <string>
#include <string_view>

// Added to the y of the top of the store's screens: negative in the Vietnamese version, 0
// elsewhere.
double VornDRechargeTopNodeOffsetY();
// Each returns the variant of its argument, or the argument itself if there is none.
std::string VornDConvertKeyForVI(std::string_view textKey);
std::string VornDGetArBanner(std::string_view picture);
std::string VornDGetGuideSceneCsbByChannel(std::string_view layoutPath);
