// Tells the phone's native side who handles its answers, and which services are wanted. Called
// once, before the first login.
#pragma once

void startNativeServices();
// Call when the app leaves the foreground, and when it comes back.
void pauseNativeServices();
void resumeNativeServices();
