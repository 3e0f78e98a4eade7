// How much room things take up on the world map, and what the player can place there.
#pragma once

// Side lengths in tiles.
inline constexpr int gCastleSize = 5;  // the palace of the kingdom
inline constexpr int gBatterySize = 3;
inline constexpr int gCitySize = 2;  // a player's city, and bosses
inline constexpr int gRelicsSize = 2;
inline constexpr int gMapObjDefaultSize = 1;

namespace worldMapLayInstanceTypeDef {
inline constexpr int layInstanceNone = 0, layInstanceAllianceManor = 1,
                     layInstanceAllianceResource = 2, layInstanceRoseGarden = 3,
                     layInstanceCity = 4;
}  // namespace worldMapLayInstanceTypeDef

// The item that moves the player's city, but only to the land of the player's alliance.
inline constexpr int gMoveToAllianceItem = 300103;
