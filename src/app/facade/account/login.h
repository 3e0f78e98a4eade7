// Connects the platform's login, the login screen and the game server, and shows the boxes that end
// a connection.
#pragma once

#include <string>

#include "app/common/dialogs/commonPromptBox.h"
#include "app/constdef/ids.h"
#include "app/constdef/sceneViewDef.h"
#include "engine/scene/node.h"

// Logs in to the game server with the platform's account, once that is known.
void VornDStartLoginServer();
void VornDStartGetLoginData();

// Ends the running game and shows the login screen. After the login, the player returns to
// `showViewType`.
void VornDShowLoginView(int showViewType = VIEW_TYPE_CITY, const Value& kingdomClass = {},
                        bool isReturn = false);
// Logs the player in again without the login screen, and then shows the world map: by default at
// the player's city, in the kingdom whose map is open.
bool VornDQuickLogin(const Value& point = {}, KingdomId kingdomID = {});
void VornDCloseLoginView();
// Shows the progress of the login: `percent` of a stage of gLoginRangeTbl.
void VornDAddLoginViewProgress(int rangeid, double percent);

// Shows a box that offers to try again. With `haveCancelBtn`, it also has a button to the feedback
// page from the third failure of this run on.
Handle<commonPromptBox> VornDShowLoginFailBox(const std::string& failType,
                                              const std::string& showMsg,
                                              bool haveCancelBtn = false,
                                              Fn<void()> btnYesCall = {});
// Tells the player that the server has logged them out; `msgType` is a gUserKickOutTypeDef.
Handle<commonPromptBox> VordDShowExitGameBox(const std::string& showMsg = "error ",
                                             int msgType = 0);
