// The event list and the calendar tell the times of the contests themselves.
#pragma once

// Puts the contest's activity into a gActivityState that ends at that server time.
void scheduleContest(int activityId, int state, double end);
