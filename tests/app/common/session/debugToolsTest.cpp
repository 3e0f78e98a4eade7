/*
 * Checks when the name of a view appears on the screen: with the setting on, as a bracketed name
 * followed by open or close, and not on a phone, even though the setting stays on.
 */
#include "app/common/device/settings.h"
#include "app/common/session/debugTools.h"
#include "clientTest.h"

TEST_F(ClientTest, TheOpenViewIsNamedWhereDevelopersWantIt) {
  const char* setting = "Game:MainSceneCurrrentViewName:isShow~bool";
  VornDShowCurrentViewName("chatView", false);
  EXPECT_FALSE(reads("[chatView]"));
  VornDConfigSet(setting, true);
  VornDShowCurrentViewName("chatView", false);
  EXPECT_TRUE(reads("[chatView] close"));
  VornDShowCurrentViewName("basePanel", true, "shop");
  EXPECT_TRUE(reads("[basePanel-shop] open"));
  // A player's phone doesn't show the names of screens.
  FakeNative phone;
  VornDShowCurrentViewName("bagView", true);
  EXPECT_FALSE(reads("[bagView]"));
}
