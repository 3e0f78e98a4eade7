// Texts, pictures and layouts that differ in the regional edition or for right-to-left players.
#pragma once

#include <string>
#include <string_view>

// The vertical offset of the top of the store's screens in points, 0 or negative.
double VornDRechargeTopNodeOffsetY();
// Each returns the region's own text or picture, or its argument if there is none.
std::string VornDConvertKeyForVI(std::string_view textKey);
std::string VornDGetArBanner(std::string_view picture);
std::string VornDGetGuideSceneCsbByChannel(std::string_view layoutPath);
