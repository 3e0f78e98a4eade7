// HTTP requests. They never hold up a frame; answers arrive on the main thread, in the order in
// which they came in, whether or not the asker still lives.
//
// A request follows the server to another address, but never from https to http; and another host
// gets neither its headers nor its body.
#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/fn.h"

class Value;

using HttpFields = std::vector<std::pair<std::string, std::string>>;

struct HttpRequest {
  std::string url;
  std::string method = "GET";  // "GET" in any case sends no body
  HttpFields headers;
  HttpFields form;                   // sent in this order, encoded; takes the place of the body
  std::string body;                  // sent as it is
  double timeout = 30;               // seconds for the whole exchange
  std::size_t mostBytes = 32 << 20;  // of the unpacked answer; a longer one fails
  std::string saveTo;  // the path of a file that takes the body of a 2xx answer, whole or not
  Fn<void(double received, double total)> progress;  // bytes; total is 0 when not known
};

struct HttpAnswer {
  int status = 0;      // the server's; 0 when none came
  std::string error;   // why the exchange failed, "" when it was completed
  std::string body;    // empty when it was saved to a file
  HttpFields headers;  // with names in lower case

  bool isCompleted() const { return error.empty(); }
  // Completed with a 2xx status.
  bool isFine() const { return isCompleted() && status >= 200 && status < 300; }
  // What the body says; nothing, and a line in the log, when that is no JSON.
  Value json(const std::string& url) const;
};

// What becomes of a request that the server sends on to another address. Nothing, and the reason,
// when it may not follow.
std::optional<HttpRequest> redirected(HttpRequest request, int status, const std::string& to,
                                      std::string* reason);

class Http {
 public:
  virtual ~Http() = default;
  virtual void send(HttpRequest request, Fn<void(const HttpAnswer&)> done) = 0;
  // Moves what is under way; each frame calls it once the network was first asked for.
  virtual void update() = 0;

  // The network; `null` gives the real one back.
  static Http& current();
  static void use(Http* http);
};
