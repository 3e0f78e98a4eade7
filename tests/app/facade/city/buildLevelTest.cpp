/*
 * Reads building levels from the city of each edition, which has to be set before the realm
 * begins. An unknown id gives level -1 but a highest level of 0.
 */
#include <gtest/gtest.h>

#include "app/constdef/edition.h"
#include "app/facade/city/buildLevel.h"
#include "app/state/base/records.h"
#include "app/state/city/cityBase.h"

TEST(BuildLevel, IsThatOfTheEditionsCity) {
  for (const char* edition : {"kest", "zym"}) {
    setEdition(edition);
    beginRealmAnew();
    Value bid = playerCity().getBuildList()[1]["bid"];
    EXPECT_GT(gGetBuildLv(bid), 0) << edition;
    EXPECT_GE(gGetBuildMaxLv(bid), gGetBuildLv(bid));
    EXPECT_EQ(gGetBuildLv(987654), -1);
    EXPECT_EQ(gGetBuildMaxLv(987654), 0);
  }
  beginRealmAnew();
  setEdition("");
}
