// Players tap twice where they expect an answer at once.
#pragma once

// Whether the tap that is heard now is the second of two quick ones at one place. It isn't meant
// for what has come up there since the first: a question, or the next row of a list.
bool isSecondTap();
