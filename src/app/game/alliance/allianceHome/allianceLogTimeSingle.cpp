/*
 * Registers the date view, with a sample record that holds only `time`.
 */
#include "app/game/alliance/allianceHome/allianceLogTimeSingle.h"

VIEW_CLASS(allianceLogTimeSingle);
VIEW_SAMPLE(allianceLogTimeSingle, [] { return Args{Table{{"time", "2024-05-01"}}}; });
