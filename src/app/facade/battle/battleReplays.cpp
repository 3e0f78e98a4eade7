/*
 * Fetches recorded battles by key and plays them under the game play. Requests go through one line
 * of waiting flows, since an answer arrives as a global message and not at the flow that asked. A
 * fetched record is tested for a readable script before a battle is opened, and tabWatch then runs
 * the battle and reports whether the player left it. The flows for several rounds fetch the list
 * first and play it afterwards, linking results to entries by an index that counts from 1. The end
 * of the code decides which battles may be skipped and which screen shows them.
 */
#include "app/facade/battle/battleReplays.h"

#include <deque>

#include "app/common/device/deviceInfo.h"
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/gameFlow.h"
#include "app/common/strings/textSplitting.h"
#include "app/common/tabMachine/g_t.h"
#include "app/facade/battle/battle3d.h"
#include "app/facade/city/cityBuildings.h"
#include "app/facade/progress/playerVersions.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/tellLoss.h"
#include "app/state/battles/battleReplayCtrl.h"
#include "app/state/battles/battleScript.h"
#include "app/state/city/cityBase.h"
#include "app/state/player/ownUid.h"

namespace {

// Seconds between two requests of a list.
constexpr double kNextRequest = 0.1;
constexpr int kUsualSkipEvent = 42004;
constexpr int kNewBattleStage = 4;  // the lowest getNewPlayerFlag() that allows films of battles
constexpr const char* kArenaFlow = "tabArenaBattleReport";

// The flows that wait for a replay, in the order in which they asked.
class replayLine : public PlayerModule {
 public:
  void join(const FlowEnd& end, Context& flow, const Value& key) {
    waiting_.push_back({Weak<Context>(&flow), end, key});
    // If others are waiting, nothing is requested yet: ask() runs for this flow when it reaches
    // the front.
    if (waiting_.size() == 1) ask();
  }
  void leave(const Context& flow) {
    // This has to be read before the erasure below, which changes the front. A flow that got its
    // answer was already taken out by end(), so its "final" step doesn't trigger a second request
    // here.
    const bool wasFirst = !waiting_.empty() && waiting_.front().flow.get() == &flow;
    std::erase_if(waiting_, [&](const Waiting& w) { return !w.flow || w.flow.get() == &flow; });
    if (wasFirst) ask();
  }

 private:
  struct Waiting {
    Weak<Context> flow;
    FlowEnd end;
    Value key;
  };
  void ask() {
    // Drops the listener of the previous request, so that at most one is registered, for the flow
    // now in front.
    VornDRemoveMessageByTarget(this);
    if (waiting_.empty()) return;
    // The key is copied into both callbacks, because the front may have changed by the time they
    // run.
    const Value key = waiting_.front().key;
    VornDAddMessage(this, "MESSAGE_SERVER_BATTLE_REPLAY_INFO_GOTTON",
                    [this, key](const Table& reply) {
                      // A late answer, meant for a flow that no longer waits.
                      if (!reply["recordKey"].isNothing() && !(reply["recordKey"] == key)) return;
                      end({reply});
                    });
    tellLoss(VornDGetReplayInfo(key))
        .then([line = Weak<replayLine>(this), key](const Answer& answer) {
          // After a successful request the flow is ended by the message, not here. Nothing is done
          // either if the line is gone or has moved on to another key.
          if (answer.isDone() || !line || !line->isFirst(key)) return;
          // A lost request outputs nothing and a refused one an empty table. gTabGetReportByKey
          // relies on this difference for `isAnswered`.
          line->end(answer.isLost ? Args{} : Args{Table()});
        });
  }
  bool isFirst(const Value& key) const { return !waiting_.empty() && waiting_.front().key == key; }
  void end(const Args& outputs) {
    // The order matters: the ending is copied before its entry is popped, and the next request is
    // made before the flow continues. Ending the flow comes last, as its next steps may join or
    // leave this line.
    const FlowEnd first = waiting_.front().end;
    waiting_.pop_front();
    ask();
    first(outputs);
  }

  std::deque<Waiting> waiting_;
};

// A record can be played only if BattleScript can read its battle; an empty or missing record
// fails this test.
bool isShowable(const Value& record) {
  return BattleScript::read(record["battleInfo"]).has_value();
}

// Prefers the object named "gamePlay" and falls back to the default one. Callers must be ready for
// null.
Ref<Context> gamePlay() {
  Ref<Context> play = g_gameFlow::getObject("gamePlay");
  return play ? play : g_gameFlow::getObject();
}

// Plays a battle as a sub of the game play. Ends with the battle, or when the player leaves it, and
// then outputs true.
Tab tabWatch(const Tab& flow, Key name, const Args& args) {
  return {
      {"s1",
       [=](Context& c) {
         c.registerMsg("MESSAGE_UI_BATTLE_USER_CLICKED_RETURN", [](Context& c, const Table&) {
           // The output is given at once, while the battle is stopped a frame later, in "return2".
           c.output({true});
           c.call(g_t::skipFrames(1), "return1");
         });
         Ref<Context> play = gamePlay();
         if (!play) return;
         // Ends a battle still running under this name, so that the name is free for the new one.
         play->abort(name);
         play->call(flow, name, {}, args);
         // The battle belongs to the game play, not to this flow, so a proxy waits for it and
         // brings its output back as `isLeft`. If the battle has already ended within the call,
         // there is no sub to wait for.
         if (play->hasSub(name)) c.call(play->tabProxy(name), "battle1", {"isLeft"});
       }},
      // Leaves the flow running if the player has left the battle: "return2" ends it one frame
      // later.
      {"battle2",
       [](Context& c) {
         // If the battle ends by itself during that frame, its output must not replace the true
         // already given.
         if (c.hasSub("return1")) return;
         c.output({c.v["isLeft"]});
         c.stop();
       }},
      {"return2",
       [name](Context& c) {
         if (Ref<Context> play = gamePlay()) play->abort(name);
         c.stop();
       }},
  };
}

}  // namespace

// ---- fetching

Request VornDGetReplayInfo(const Value& recordKey) {
  return module<battleReplayCtrl>().reqBattleReplayInfo(recordKey);
}

Tab tabReplayInfo(const Value& recordKey) {
  // The first step only joins the line, and the empty event keeps the flow waiting until the line
  // ends it. "final" also runs when the flow is stopped early, so that a flow that gave up doesn't
  // block those behind it.
  return {
      {"s1", [recordKey](Context& c) { module<replayLine>().join(c.ending(), c, recordKey); }},
      {"event", g_t::empty_event},
      {"final", [](Context& c) { module<replayLine>().leave(c); }},
  };
}

Tab gTabGetReportByKey(const Value& recordKey, int index) {
  return {
      {"s1",
       [=](Context& c) {
         if (!recordKey.text().empty()) return c.call(tabReplayInfo(recordKey), "s2", {"record"});
         // An empty key counts as answered although there is no replay. gTabGetMultiBattleReport
         // then goes on to the next key instead of giving up.
         c.output({Table{{"index", index}, {"ifDataGotton", false}, {"isAnswered", true}}});
         c.thenStop();
       }},
      {"s3",
       [=](Context& c) {
         // A refused or unreadable record gives `ifDataGotton` false with `isAnswered` true: this
         // round is missing, but others can still be fetched.
         const bool isGood = isShowable(c.v["record"]);
         c.output({Table{{"replayData", isGood ? c.v["record"] : Value()},
                         {"index", index},
                         {"ifDataGotton", isGood},
                         {"isAnswered", c.v["record"].isTable()},
                         {"recordKey", recordKey}}});
       }},
  };
}

Tab gTabGetMultiBattleReport(const Table& reportKeyList) {
  return {
      {"s1",
       [](Context& c) {
         VornDCreatrNewLoading();
         c.v.set("results", Table());
         // The loop runs from "key1" to "key5" and back, with `at` as the position of the current
         // key, counted from 1.
         c.v.set("at", 1);
         c.start("key1");
       }},
      {"key1",
       [reportKeyList](Context& c) {
         const int at = c.v["at"].integer();
         if (reportKeyList[at].isNothing()) return c.output({c.v["results"]});
         c.call(gTabGetReportByKey(reportKeyList[at], at), "key2", {"result"});
       }},
      {"key3",
       [](Context& c) {
         const int at = c.v["at"].integer();
         // Stored before the test below, so the list also contains the result that got no answer,
         // as its last element.
         c.v["results"].table().set(at, c.v["result"]);
         // The player has been told that no answer came. The other replays aren't requested, as the
         // player would have to wait for them, too.
         if (!c.v["result"]["isAnswered"].isTrue()) return c.output({c.v["results"]});
         c.v.set("at", at + 1);
         c.call(g_t::delay(kNextRequest), "key4");
       }},
      {"key5", [](Context& c) { c.thenStart("key1"); }},
      {"final", [](Context&) { VornDCloseLoading(); }},
  };
}

// ---- watching

Tab gTabReplayBattle(const Value& mail, const Value& needChapterToSkip, bool,
                     const Value& eventId) {
  return {
      {"s1",
       [mail](Context& c) {
         const Value key = mail["property"]["data"]["recordKey"];
         if (key.text().empty()) {
           c.output({Value(), true});
           return c.thenStop();
         }
         VornDCreatrNewLoading();
         // Tells "final" whether the loading sign is still open. "s3" closes it on the normal way,
         // and a second closing could hit a sign opened by someone else.
         c.v.set("isLoading", true);
         c.call(tabReplayInfo(key), "s2", {"record"});
       }},
      {"s3",
       [=](Context& c) {
         c.v.set("isLoading", false);
         VornDCloseLoading();
         const Value record = c.v["record"];
         // The player has already been told why there is no replay.
         if (record.table().isEmpty()) return c.thenStop();
         // Sent before the record is tested, so the caller also hears of a replay that turns out
         // to be unreadable.
         c.upwardNotify(Table{{"name", "replay_info_gotton"}});
         if (!isShowable(record)) {
           VornDShowMsgTip(i18n("Alliance_gift_010"));
           return c.thenStop();
         }
         // If the caller gave no needChapterToSkip, `availible` is nothing here, which leaves the
         // default to the battle's flow.
         const Table options{{"noShowResult", true},
                             {"setSkipPlayAvailible", Table{{"availible", needChapterToSkip}}},
                             {"eventId", eventId}};
         c.call(tabWatch(battle3d(), "battle3d",
                         {record["battleInfo"], Table{{"mail", mail}}, options}),
                "s4", {"isLeft"});
       }},
      {"s5",
       [](Context& c) {
         if (c.v["isLeft"].isTrue()) c.output({true});
       }},
      {"final",
       [](Context& c) {
         if (c.v["isLoading"].isTrue()) VornDCloseLoading();
       }},
  };
}

Tab gTabReplayBattleByReportData(const Value& replayData, bool, int index,
                                 const Value& tabShowResult, const Value& reportKey, MailId mailId,
                                 const Value& isRedis) {
  return {
      {"s1",
       [=](Context& c) {
         if (!isShowable(replayData)) {
           VornDShowMsgTip(i18n("Alliance_gift_010"));
           return c.thenStop();
         }
         // `index` is the round to show. The battle gets no mail, only its id among the options.
         const Table options{
             {"noShowResult", true},
             {"setSkipPlayAvailible", Table{{"availible", true}}},
             {"wheelWarRound", index},
             {"tabShowResult", tabShowResult},
             {"armySurviveDetail", askModule("arenaCtrl", "getReportDetail", {reportKey})},
             {"mailId", mailId},
             {"isRedis", isRedis}};
         c.call(tabWatch(battle3dWheelWar(), "battle3dWheelWar",
                         {replayData["battleInfo"], Value(), options}),
                "s2", {"isLeft"});
       }},
      {"s3",
       [](Context& c) {
         if (c.v["isLeft"].isTrue()) c.output({true});
       }},
  };
}

Tab gTabMultiBattleReport(const Table& entries) {
  return {
      {"s1",
       [entries](Context& c) {
         Table keys;
         // The keys keep the positions of their entries, so that the `index` of a result leads
         // back to its entry in "round1".
         for (int i = 1; i <= entries.size(); ++i) keys.set(i, entries[i]["reportKey"]);
         c.call(gTabGetMultiBattleReport(keys), "s2", {"results"});
       }},
      {"s3",
       [](Context& c) {
         c.v.set("at", 1);
         c.start("round1");
       }},
      {"round1",
       [entries](Context& c) {
         const Value result = c.v["results"][c.v["at"].integer()];
         // This is the normal end of the list. It comes early if fetching stopped at a key without
         // an answer, since there are then fewer results than entries.
         if (result.isNothing()) return c.thenStop();
         // Advanced before the round is played, so that "round3" can simply start "round1" again.
         c.v.set("at", c.v["at"].integer() + 1);
         // A round without a replay is passed over. The wait of one frame takes the place of the
         // battle, so that "round3" still follows.
         if (!result["ifDataGotton"].isTrue()) return c.call(g_t::skipFrames(1), "round2");
         const Value entry = entries[result["index"].integer()];
         c.call(
             gTabReplayBattleByReportData(result["replayData"], false, entry["round"].integer(), {},
                                          result["recordKey"], entry["mailId"], entry["isRedis"]),
             "round2", {"isLeft"});
       }},
      {"round3",
       [](Context& c) {
         // Leaving one round ends the whole series, not just that round.
         if (!c.v["isLeft"].isTrue()) c.thenStart("round1");
       }},
  };
}

Ref<Context> VornDStartArenaBatterReport(const Value& briefReports, bool showMail,
                                         const Value& isRedis) {
  const Tab replay{{"s1", [=](Context& c) {
                      Table entries;
                      // The size is read before each push, so the rounds are numbered 1, 2, 3 in
                      // the order of the list.
                      for (const Value& round : briefReports["data"].table().values())
                        entries.push(Table{{"reportKey", round["recordKey"]},
                                           {"round", entries.size() + 1},
                                           {"mailId", round["mailId"]},
                                           {"isRedis", isRedis}});
                      if (entries.isEmpty()) return;
                      // Handed over before the rounds start, because each round that is played
                      // asks arenaCtrl for the details of its report.
                      askModule("arenaCtrl", "setLookReportInfo", {briefReports});
                      c.call(gTabMultiBattleReport(entries), "rounds");
                    }}};
  const Tab fromMails{
      {"s1",
       [=](Context& c) {
         Table mailIds;
         for (const Value& round : briefReports["data"].table().values())
           if (!round["mailId"].isNothing()) mailIds.push(round["mailId"]);
         if (mailIds.isEmpty()) return;
         // Playing from the mails runs the rounds as a sub of this flow, next to the open mail
         // panel.
         c.registerMsg("MESSAGE_UI_ARENA_PLAY_BATTLE_REPORT",
                       [replay](Context& c, const Table&) { c.call(replay, "replay"); });
         Handle<basePanel> mails = VornDCreatePanel("mailView");
         c.call(mails->tabShow(), "mails1");
         mails->call("initWithArena", {mailIds, isRedis});
       }},
      {"mails2", [](Context& c) { c.thenStop(); }},
  };
  Ref<Context> play = gamePlay();
  if (!play) return nullptr;
  // Ends an earlier arena replay, so that two of them don't run at once.
  play->abort(kArenaFlow);
  play->call(showMail ? fromMails : replay, kArenaFlow);
  return play->getSub(kArenaFlow);
}

// ---- skipping

int gBattleGetSkipShowEventID() {
  const Value constant = VornDGetConstantValue("116_SKIP_ABTEST");
  if (constant.isNothing()) return kUsualSkipEvent;
  const std::vector<std::string> ids = VornDStringSplit(constant.text(), ";");
  // The constant may hold two ids separated by ";", which divide the players by uid. With
  // "42004;42010", uid 6 gets 42010 and uid 7 gets 42004. If the second id is missing or empty,
  // everyone gets the first.
  const bool isSecond = ids.size() > 1 && !ids[1].empty() && ownUid() % 2 == 0;
  return Value(ids.empty() ? "" : ids[isSecond]).integer();
}

bool gBattleSkipState(const Value& fightEventId) {
  const int introduction = gBattleGetSkipShowEventID();
  // The introductory battle itself can't be skipped by this rule, even once it is completed.
  return fightEventId.integer() != introduction && gCityCtrl().isEventCompleted(introduction);
}

// ---- the screen

bool gIsShowNewBattle() {
  // With the flag at 4, uid 6 passes and uid 7 doesn't; with the flag at 3, neither does.
  // VornDHasCriSprite() must hold as well.
  return gCityCtrl().getNewPlayerFlag() >= kNewBattleStage && ownUid() % 2 == 0 &&
         VornDHasCriSprite();
}

Handle<basePanel> gCreateBattleView(const Value& replayData) {
  // A battle without a pveType uses the usual screen, whatever gIsShowNewBattle() says.
  const bool isFilm =
      !replayData["battleInfo"]["extra"]["pveType"].isNothing() && gIsShowNewBattle();
  const char* name = isFilm ? "newBattleView" : "battleView";
  return VornDCreateUinquePanel(name, {}, {name});
}
