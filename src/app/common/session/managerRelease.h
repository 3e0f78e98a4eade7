// Clears the client-wide registries at a logout, so that nothing of the last player's screens stays
// subscribed or scheduled.
#pragma once

// Clears everything when the login screen is shown again.
void VornDReleaseManagerData();
// Clears everything but subscriptions and waiting pop-up windows, before a login that returns to
// the same screens.
void VornDReloginReleaseManagerData();
void VornDRelseSDKData();
