// What the city may ask a player who comes back to it with nothing open.
#pragma once

// Offers the prompts below, when nothing else goes on. The panel stack calls it.
void VornDShowPopUpView();
// Asks for a rating in the store, if it is time for that.
void VornDShowRateStarView();
// Asks whether the phone may show notices, until that was answered.
void VornDShowNoticeApplyView();
