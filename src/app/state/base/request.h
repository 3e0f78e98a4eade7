// Requests to the game server. Nothing that the client knows changes until the answer comes, and
// each request ends once: answered, refused, or lost when no answer comes in time.
//
//   Request allianceGiftCtrl::reqGiveReward(const Value& id) {
//     return ask("allianceGiftCtrl.reqGiveReward", {id});
//   }
//
//   claim_ = module<allianceGiftCtrl>().reqGiveReward(id);
//   claim_.then(own([this](const Answer& answer) { if (answer.isDone()) showReward(); }));
//   button.setEnabled(!claim_.isRunning());
#pragma once

#include "app/common/messages/gameMessageDefine.h"
#include "engine/base/value.h"

// What came of a request.
struct Answer {
  Answer();  // done
  explicit Answer(const Table& told);
  // Goes to everybody as that message, after those who hold the request have heard.
  Answer(MessageName message, const Table& data = {}, const Value& clientData = {});

  bool isDone() const;        // neither refused nor lost
  std::string error() const;  // a gErrDef code

  Table data;  // what the server tells, with the code as `err`
  std::optional<MessageName> message;
  Value clientData;      // what the asker handed along, for the message
  bool isShown = false;  // the player is told the error
  bool isLost = false;
};

// A refusal that the player is told; one that its screen explains is a message with an `err`.
Answer refusal(std::string_view error);

class Request {
 public:
  Request() = default;  // there was nothing to ask
  // As what a call by name gives back.
  explicit Request(const Value& value) : run_(value.object()) {}
  operator Value() const { return run_; }
  bool isRunning() const;
  // Hears how it ends, before the answer's message goes out; at once when it has ended.
  const Request& then(Fn<void(const Answer&)> heard) const;

 private:
  friend struct RequestRun;
  Ref<Object> run_;
};

// Sends a request with copies of its values. The same again while it is under way is the same
// request: who taps twice pays once.
Request ask(std::string_view name, const Args& values = {});

// Who answers: the realm, which stands in for a server.
extern Answer (*decideRequest)(std::string_view name, const Args& values);

// A message that comes without a request. What a request brings beside its answer follows that.
void push(MessageName message, const Table& data = {});

// What was sent arrives, and nobody hears the answers any more: at a login and a logout.
void forgetRequests();

// ---- how answers travel

struct ReplyWay {
  double seconds = 0;             // until the answer comes
  std::string_view refusal = {};  // a gErrDef code that comes in its place; nothing has changed
  bool isLost = false;            // the request never arrives
  bool isAnswerLost = false;      // it does, but nobody hears of it
};
// Asked for each request. Only tests put something in.
extern Fn<ReplyWay(std::string_view request)> replyWay;

// While one lives, the server acts within the request: for samples and tests that prepare a state.
class ActsAtOnce {
 public:
  ActsAtOnce();
  ~ActsAtOnce();
  ActsAtOnce(const ActsAtOnce&) = delete;
  ActsAtOnce& operator=(const ActsAtOnce&) = delete;
};
