// Enters the times of the contests in the event list and the calendar.
#pragma once

// Puts a contest's activity into a gActivityState that ends at server time `end`.
void scheduleContest(int activityId, int state, double end);
