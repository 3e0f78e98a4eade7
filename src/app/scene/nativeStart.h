// What the phone's native side is told once, when the app starts: who hears its answers, and which
// services are wanted. Before the first login.
#pragma once

void startNativeServices();
// The app has left the foreground, or come back to it.
void pauseNativeServices();
void resumeNativeServices();
