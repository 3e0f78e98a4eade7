/*
 * Sets up the tree's controller and its state query; the behaviour comes from reviveCtrl.
 */
#include "app/state/revival/resurrectionCtrl.h"

#include "app/state/base/moduleOperations.h"

PLAYER_MODULE(resurrectionCtrl);
MODULE_OPERATION(resurrectionCtrl, getResurrectionState);
