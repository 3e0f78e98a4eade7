// Replays of past battles. They are fetched from the server by the key that reports and mails
// contain, and played as subs of the game play.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"
#include "app/state/base/request.h"

// ---- fetching

// Requests a replay, which arrives as MESSAGE_SERVER_BATTLE_REPLAY_INFO_GOTTON. Flows use
// `tabReplayInfo` instead.
Request VornDGetReplayInfo(const Value& recordKey);
// Requests a replay. Outputs the content of MESSAGE_SERVER_BATTLE_REPLAY_INFO_GOTTON, an empty
// record if the server refuses, or nothing if no answer comes. Replays are requested one at a time,
// so that no flow gets the answer meant for another.
Tab tabReplayInfo(const Value& recordKey);
// Fetches one of several replays. Outputs {replayData, index, ifDataGotton, isAnswered, recordKey}.
Tab gTabGetReportByKey(const Value& recordKey, int index);
// Outputs a list of what `gTabGetReportByKey` outputs for each key. Stops at the first key that
// gets no answer.
Tab gTabGetMultiBattleReport(const Table& reportKeyList);

// ---- watching

// Replays the battle of a mail. Outputs true if the player left it, or two values, nothing and
// true, if the mail has no battle. Notifies the caller with {name = "replay_info_gotton"} when the
// replay has arrived. `needChapterToSkip` says whether the battle may be skipped; by default it
// may.
Tab gTabReplayBattle(const Value& mail, const Value& needChapterToSkip = {}, bool isPlot = false,
                     const Value& eventId = {});
// Shows one round of a fight. The player may always skip it, whatever `enableSkip` says. Outputs
// true if the player left it.
Tab gTabReplayBattleByReportData(const Value& replayData, bool enableSkip, int index,
                                 const Value& tabShowResult, const Value& reportKey, MailId mailId,
                                 const Value& isRedis);
// Shows rounds one after another. Each entry is {reportKey, round, mailId, isRedis}.
Tab gTabMultiBattleReport(const Table& entries);
// Replays the rounds of an arena fight, {data = [{recordKey, mailId, …}]}; with `showMail`, from
// the mails that report them. Returns the running flow, or null if it has already ended.
Ref<Context> VornDStartArenaBatterReport(const Value& briefReports, bool showMail,
                                         const Value& isRedis);

// ---- skipping

// The city event with the introductory battle. A player who has completed it may skip the battles
// of all other events.
int gBattleGetSkipShowEventID();
bool gBattleSkipState(const Value& fightEventId);

// ---- the screen

// Whether battles against the computer are shown as films.
bool gIsShowNewBattle();
// Creates the screen that shows the battle of a replay, but doesn't open it.
Handle<basePanel> gCreateBattleView(const Value& replayData);
