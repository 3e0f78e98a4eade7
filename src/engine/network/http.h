// HTTP requests that never block a frame. Answers are delivered on the main thread, in the order in
// which they arrive, whether or not the caller still exists.
//
// Redirects are followed, but never from https to http, and another host gets neither the request's
// headers nor its body.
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
  std::string method = "GET";  // "GET", in upper or lower case, sends no body
  HttpFields headers;
  HttpFields form;                   // sent URL-encoded, in this order, in place of `body`
  std::string body;                  // sent as it is
  double timeout = 30;               // seconds for the whole exchange
  std::size_t mostBytes = 32 << 20;  // the most bytes of the unpacked answer; a longer answer fails
  std::string saveTo;                // file for the body of a 2xx answer; saved whole or not at all
  Fn<void(double received, double total)> progress;  // bytes; total is 0 when not known
};

struct HttpAnswer {
  int status = 0;      // HTTP status; 0 without an answer
  std::string error;   // why the exchange failed, "" when it was completed
  std::string body;    // empty if saved to a file
  HttpFields headers;  // with names in lower case

  bool isCompleted() const { return error.empty(); }
  bool isFine() const { return isCompleted() && status >= 200 && status < 300; }
  // The body as JSON. Returns nothing, and logs a warning, when it isn't valid JSON.
  Value json(const std::string& url) const;
};

// The request to send after a redirect. Returns nothing, and the reason, when the redirect must not
// be followed.
std::optional<HttpRequest> redirected(HttpRequest request, int status, const std::string& to,
                                      std::string* reason);

class Http {
 public:
  virtual ~Http() = default;
  virtual void send(HttpRequest request, Fn<void(const HttpAnswer&)> done) = 0;
  // Advances the running requests. Called every frame once the network has been used.
  virtual void update() = 0;

  // The network in use. `use(nullptr)` restores the real one.
  static Http& current();
  static void use(Http* http);
};
