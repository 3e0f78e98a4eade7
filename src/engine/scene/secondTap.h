// Players tap twice where they expect an answer at once. The second tap isn't meant for what has
// come up there since the first.
#pragma once

// Whether the tap that is heard now is the second of two quick ones at one place. In a list whose
// rows move up, another row lies there by then.
bool isSecondTap();

// The player sees another screen than before.
void noteNewScreen();
// Whether that was since the first tap: nobody hears the second.
bool isForLastScreen();

// What is tapped next is meant, whatever came before.
void forgetTaps();
