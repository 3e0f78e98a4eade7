// Where the platform's login, the login screen and the game server meet, and the boxes that end a
// connection.
#pragma once

#include <string>

#include "app/common/dialogs/commonPromptBox.h"
#include "app/constdef/ids.h"
#include "app/constdef/sceneViewDef.h"
#include "engine/scene/node.h"

// Logs in to the game server with the platform's account, once that is known.
void VornDStartLoginServer();
void VornDStartGetLoginData();

// Tears the running game down and shows the login screen; afterwards the player comes back to that
// view.
void VornDShowLoginView(int showViewType = VIEW_TYPE_CITY, const Value& kingdomClass = {},
                        bool isReturn = false);
// Logs the player in anew, without the login screen, and shows the world map there: by default at
// his city, in the kingdom whose map he is on.
bool VornDQuickLogin(const Value& point = {}, KingdomId kingdomID = {});
void VornDCloseLoginView();
// `percent` of a stage of gLoginRangeTbl.
void VornDAddLoginViewProgress(int rangeid, double percent);

// Offers to try again; from the third failure of a run on it may lead to the feedback page.
Handle<commonPromptBox> VornDShowLoginFailBox(const std::string& failType,
                                              const std::string& showMsg,
                                              bool haveCancelBtn = false,
                                              Fn<void()> btnYesCall = {});
// The server has logged the player out; `msgType` of gUserKickOutTypeDef.
Handle<commonPromptBox> VordDShowExitGameBox(const std::string& showMsg = "error ",
                                             int msgType = 0);
