// Keeps the event list and the calendar in step with the times of the contests.
#pragma once

// Puts a contest's activity into a gActivityState that ends at server time `end`.
void scheduleContest(int activityId, int state, double end);
