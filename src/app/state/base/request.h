// Requests to the game server, which order.h declares and sends. Nothing that the client knows
// changes until the answer comes. Each request ends once: answered, refused, or lost when no answer
// comes in time. A lost request has changed nothing.
//
//   claim_ = module<allianceGiftCtrl>().reqGiveReward(id);
//   claim_.then(own([this](const Answer& answer) { if (answer.isDone()) showReward(); }));
//   button.setEnabled(!claim_.isRunning());
#pragma once

#include "app/common/messages/gameMessageDefine.h"
#include "engine/base/value.h"

// The outcome of a request.
struct Answer {
  Answer();  // done
  explicit Answer(const Table& told);
  // An answer that is also sent to everybody as a message, after those who hold the request have
  // heard it.
  Answer(MessageName message, const Table& data = {}, const Value& clientData = {});

  bool isDone() const;  // neither refused nor lost
  // Whether asking again may help: no answer came, or the server failed or was too busy. Any other
  // refusal follows from the game's rules and would be repeated.
  bool hasFailed() const;
  std::string error() const;  // a gErrDef code

  Table data;  // what the server sends; `err` is the error code
  std::optional<MessageName> message;
  Value clientData;      // sent with the message, beside `data`
  bool isShown = false;  // the player is told the error
  bool isLost = false;   // no answer came
};

// A refusal that is shown to the player. If a screen explains it instead, the answer is a message
// with an `err`.
Answer refusal(std::string_view error);

class Request {
 public:
  Request() = default;  // no request: there was nothing to ask
  // For requests sent through `askModule`, which returns a Value.
  explicit Request(const Value& value) : run_(value.object()) {}
  operator Value() const { return run_; }
  bool isRunning() const;
  // Calls `heard` with the outcome, before the answer's message is sent; immediately if the request
  // has already ended.
  const Request& then(Fn<void(const Answer&)> heard) const;

 private:
  friend struct RequestRun;
  Ref<Object> run_;
};

// Decides requests. Set by the realm, which stands in for a server.
extern Answer (*decideRequest)(std::string_view name, const Args& values);

// Sends a message from the server that doesn't answer a request. Messages sent while a request is
// being decided follow its answer.
void push(MessageName message, const Table& data = {});

// Called when all controllers are reset, such as after a logout. Requests under way still reach the
// server, but their answers are dropped.
void forgetRequests();

// ---- for tests: late, refused and lost answers

struct ReplyWay {
  double seconds = 0;             // until the answer comes
  std::string_view refusal = {};  // a gErrDef code sent in place of an answer; nothing changes
  bool isLost = false;            // the request never arrives
  bool isAnswerLost = false;      // the answer gets lost, so the server sends it again, later
};
// Called for each request. Only tests set it.
extern Fn<ReplyWay(std::string_view request)> replyWay;

// While an instance lives, the server carries out each request immediately, for samples and tests
// that prepare a state.
class ActsAtOnce {
 public:
  ActsAtOnce();
  ~ActsAtOnce();
  ActsAtOnce(const ActsAtOnce&) = delete;
  ActsAtOnce& operator=(const ActsAtOnce&) = delete;
};
