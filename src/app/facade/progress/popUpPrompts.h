// Prompts that may appear when the player returns to the city and no other window is open.
#pragma once

#include "app/common/tables/featureEntry.h"
#include "engine/base/value.h"

// Offers the prompts below, if nothing else is going on. Called by the panel stack.
void VornDShowPopUpView();
// Asks the player to rate the game in the store, if that is due.
void VornDShowRateStarView();
// Asks whether the phone may show notices, unless the player has already answered.
void VornDShowNoticeApplyView();

// A feature's window that opens by itself in the city, once each time it becomes due:
//
//   const FeatureEntry<PopUpWindow> window(
//       {.panel = "dailyLoginView", .isDue = [] { return module<dailyLoginCtrl>().canClaim(); }});
//
// To open a window in response to an event, use g_fgMgr::add instead.
struct PopUpWindow {
  const char* panel;
  int priority = 0;  // higher goes first
  bool (*isDue)();
  Args (*data)() = nullptr;  // for the window's initData
};
// Queues the windows that are due. Called at login and whenever nothing covers the city any more.
void VornDOfferPopUpWindows();
