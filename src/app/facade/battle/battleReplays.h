// Battles that are over, watched again: their replays are fetched from the server by the key that
// reports and mails name, and played under the game play.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"
#include "app/state/base/request.h"

// ---- fetching

// Asks for a replay: MESSAGE_SERVER_BATTLE_REPLAY_INFO_GOTTON brings it. Flows take the one below.
Request VornDGetReplayInfo(const Value& recordKey);
// Outputs that message, or nothing when the server is silent. Only one replay is asked for at a
// time; the others wait in line, so that nobody gets another's.
Tab tabReplayInfo(const Value& recordKey);
// Outputs {replayData, index, ifDataGotton, recordKey}.
Tab gTabGetReportByKey(const Value& recordKey, int index);
// Outputs a list of these in the order of the keys, up to the first that is missing.
Tab gTabGetMultiBattleReport(const Table& reportKeyList);

// ---- watching

// The battle of a mail. Outputs true when the player left it; or nothing and true when the mail
// names no battle. When the replay is there, whoever called hears {name = "replay_info_gotton"}.
// `needChapterToSkip` tells whether it may be skipped; always, where it isn't given.
Tab gTabReplayBattle(const Value& mail, const Value& needChapterToSkip = {}, bool isPlot = false,
                     const Value& eventId = {});
// Shows one round, which may always be skipped. Outputs true when the player left it.
Tab gTabReplayBattleByReportData(const Value& replayData, bool enableSkip, int index,
                                 const Value& tabShowResult, const Value& reportKey, MailId mailId,
                                 const Value& isRedis);
// Rounds one after another: {reportKey, round, mailId, isRedis} each.
Tab gTabMultiBattleReport(const Table& entries);
// The rounds of an arena's fight, {data = [{recordKey, mailId, …}]}; with `showMail` from the mails
// that report them. Gives the flow that runs, or null when it has ended.
Ref<Context> VornDStartArenaBatterReport(const Value& briefReports, bool showMail,
                                         const Value& isRedis);

// ---- skipping

// The city's event whose battle introduces it. Whoever has won that one may skip all others.
int gBattleGetSkipShowEventID();
bool gBattleSkipState(const Value& fightEventId);

// ---- the screen

// Whether battles against the environment are shown as films.
bool gIsShowNewBattle();
// A screen for that battle, not yet shown.
Handle<basePanel> gCreateBattleView(const Value& replayData);
