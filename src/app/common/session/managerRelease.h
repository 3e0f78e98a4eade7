// What ends with a login: the client-wide registries, so that nothing of the last player's screens
// stays subscribed or scheduled.
#pragma once

// Everything, when the login screen is shown again.
void VornDReleaseManagerData();
// The same before a login that comes back to the same screens, which stay subscribed.
void VornDReloginReleaseManagerData();
void VornDRelseSDKData();
