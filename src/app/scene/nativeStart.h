// What the phone's native side is told once, when the app starts: who hears its answers, and which
// services are wanted. Before the first login.
#pragma once

void startNativeServices();
// The app has come back to the foreground.
void resumeNativeServices();
