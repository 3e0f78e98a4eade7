// What the city may ask a player who comes back to it with nothing open.
#pragma once

#include "app/common/tables/featureEntry.h"
#include "engine/base/value.h"

// Offers the prompts below, when nothing else goes on. The panel stack calls it.
void VornDShowPopUpView();
// Asks for a rating in the store, if it is time for that.
void VornDShowRateStarView();
// Asks whether the phone may show notices, until that was answered.
void VornDShowNoticeApplyView();

// A window of a feature that opens by itself in the city, once each time that it becomes due:
//
//   const FeatureEntry<PopUpWindow> window(
//       {.panel = "dailyLoginView", .isDue = [] { return module<dailyLoginCtrl>().canClaim(); }});
//
// What an event opens at once goes through g_fgMgr::add instead.
struct PopUpWindow {
  const char* panel;
  int priority = 0;  // the greater goes first
  bool (*isDue)();
  Args (*data)() = nullptr;  // for the window's initData
};
// Queues those that are due: at the login, and whenever the city is free again.
void VornDOfferPopUpWindows();
