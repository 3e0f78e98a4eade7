// What the regional edition and right-to-left players see in place of the usual.
#pragma once

#include <string>
#include <string_view>

// How much lower the top of the store's screens stands, in points: 0 or less.
double VornDRechargeTopNodeOffsetY();
// Each gives the region's own text or picture, or back what it was given where there is none.
std::string VornDConvertKeyForVI(std::string_view textKey);
std::string VornDGetArBanner(std::string_view picture);
std::string VornDGetGuideSceneCsbByChannel(std::string_view layoutPath);
