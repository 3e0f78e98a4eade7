/*
 * Checks the settings that are kept on the device, each test in a scratch folder of its own. The
 * ending of a key, such as "~integer", tells the kind of its value, and the option `byUID` gives
 * each player a separate value.
 */
#include <gtest/gtest.h>

#include "app/common/device/localSettingRead.h"
#include "app/common/device/settings.h"
#include "app/common/rules/playerHooks.h"
#include "engine/system/store.h"
#include "scratchFolder.h"

namespace {

TEST(Settings, UnsetKeysReadByTheirKind) {
  ScratchFolder folder;
  EXPECT_EQ(VornDConfigGet("System:GameLanguageView:language~string"), "");
  EXPECT_EQ(VornDConfigGet("ChatTheme~integer"), 0);
  EXPECT_EQ(VornDConfigGet("Game:GmMode~bool"), false);
  // Unlike the other kinds, an unset float has no default and reads as nothing.
  EXPECT_EQ(VornDConfigGet("System:GameOptionsView:musicVolume~float"), Value());
  Value table = VornDConfigGet("AC:shopRedPoint~table");
  ASSERT_TRUE(table.isTable());
  table.table().set("12", 1);
  VornDConfigSet("AC:shopRedPoint~table", table);
  EXPECT_EQ(VornDConfigGet("AC:shopRedPoint~table")["12"], 1);
  // Keys are case-sensitive: this one differs from the stored one in a single letter.
  EXPECT_EQ(VornDConfigGet("AC:ShopRedPoint~table").table().count(), 0);
}

TEST(Settings, APlayersOwnKeysStandApart) {
  ScratchFolder folder;
  const char* key = "Game:arenaShopView:redPoint~integer";
  PlayerHooks before = playerHooks();
  playerHooks().playerId = nullptr;
  VornDConfigSet(key, 1, {.byUID = true});  // stored for the device, since nobody is logged in
  playerHooks().playerId = [] { return std::string("1234"); };
  // The value stored for the device isn't handed to a player who logs in later.
  EXPECT_EQ(VornDConfigGet(key, {.byUID = true}), 0);
  VornDConfigSet(key, 2, {.byUID = true});
  EXPECT_EQ(VornDConfigGet(key), 1);
  EXPECT_EQ(VornDConfigGet(key, {.byUID = true}), 2);
  // A player's key is the id, the separator and the plain key.
  EXPECT_EQ(Store::device().get("1234" + std::string(localSettingRead::splitString) + key), 2);
  playerHooks() = before;
}

}  // namespace
