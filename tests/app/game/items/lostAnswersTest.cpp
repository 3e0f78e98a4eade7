#include "unheardOrder.h"

INSTANTIATE_TEST_SUITE_P(
    Items, UnheardOrderTest,
    testing::Values(UnheardOrder{"wargemPalaceAppointHallView", {"Button_remove"}, "Captain Rook"},
                    UnheardOrder{"treasureMapView", {"Button_refreshPos"}, "512,388"},
                    UnheardOrder{"discountShopView", {"Button_buy", "Button_Buy"}, "15/15"}));
