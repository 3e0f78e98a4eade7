/*
 * Runs the tests of `UnheardOrder` on five screens of the wars, each given by its name, its
 * buttons and a piece of text.
 */
#include "unheardOrder.h"

INSTANTIATE_TEST_SUITE_P(
    Wars, UnheardOrderTest,
    testing::Values(
        UnheardOrder{"pyramidBattleManager", {"Button_itemClose"}, ">3</font>&#047;"},
        UnheardOrder{"pyramidBattleCheerUpView", {"Button_Cheer_Red"}, "Cheer for one side"},
        UnheardOrder{"pyramidBattleHororPerson", {"Button_Cheer"}, "912"},
        UnheardOrder{"allianceCompetitionShopView", {"Button_buy", "Button_Buy"}, "420"},
        UnheardOrder{"arenaFightView", {"Button_fight"}, "Each team meets"}));
