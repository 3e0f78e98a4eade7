// Leads the player to a building on which an idle builder could work.
#pragma once

void VornDJumpToRandomBuildingForBuilder();
