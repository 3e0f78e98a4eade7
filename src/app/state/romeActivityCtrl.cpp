/*
 * Makes romeActivityCtrl a player module; its query reads a flag of the realm's "romeActivity"
 * table.
 */
#include "app/state/romeActivityCtrl.h"

PLAYER_MODULE(romeActivityCtrl);
