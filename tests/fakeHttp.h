// A network for tests. The client uses it as long as the object exists, and the test answers the
// requests.
#pragma once

#include "engine/network/http.h"

class FakeHttp : public Http {
 public:
  struct Asked {
    HttpRequest request;
    Fn<void(const HttpAnswer&)> answer;
  };
  FakeHttp() { use(this); }
  ~FakeHttp() override { use(nullptr); }
  void send(HttpRequest request, Fn<void(const HttpAnswer&)> done) override {
    asked.push_back({std::move(request), std::move(done)});
  }
  void update() override {}

  std::vector<Asked> asked;  // all requests, in order
};
