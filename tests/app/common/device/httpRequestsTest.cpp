/*
 * Checks how requests are encoded and how their outcomes reach the handlers. A fake client keeps
 * the requests in `asked`; the tests inspect the latest one or answer it themselves, and the
 * handlers leave what they heard in `heard_`.
 */
#include <gtest/gtest.h>

#include "app/common/device/httpRequests.h"
#include "fakeHttp.h"

namespace {

class HttpRequestsTest : public testing::Test {
 protected:
  HttpAnswerHandler hear() {
    return [this](const Value& answer) {
      heard_ = answer.isNothing() ? "nothing" : answer["a"].text();
    };
  }
  // Clears the old text first, so an answer that reaches no handler gives an empty one.
  std::string answered(const HttpAnswer& answer) {
    heard_.clear();
    http_.asked.back().answer(answer);
    return heard_;
  }
  FakeHttp http_;
  std::string heard_;
};

}  // namespace

TEST_F(HttpRequestsTest, SendsAFormOrABody) {
  VornDHttpRequest(hear(), "http://x/", "POST", "as it is");
  EXPECT_EQ(http_.asked.back().request.body, "as it is");
  // A table becomes form fields, still unencoded at this point.
  VornDHttpRequest(hear(), "http://x/", "POST", Table{{"k", "a&b"}});
  EXPECT_EQ(http_.asked.back().request.form, (HttpFields{{"k", "a&b"}}));
  VornDHttpRequestSpecial(hear(), "http://x/", "POST", Table{{"a", 1}, {"b", "x&y=1"}});
  // This variant writes the body itself: it encodes "&" as %26 and "=" as %3D in the values, and
  // ends every pair with "&", the last one too.
  EXPECT_EQ(http_.asked.back().request.body, "a=1&b=x%26y%3D1&");
  EXPECT_EQ(http_.asked.back().request.timeout, 15);
  VornDHttpRequestSpecial(hear(), "http://x/", "post", "text");
  EXPECT_EQ(http_.asked.back().request.body, "");
}

TEST_F(HttpRequestsTest, TellsTheAnswerOrWhyThereIsNone) {
  auto fail = [this](const Value& reason) { heard_ = "error " + reason.text(); };
  VornDHttpRequest(hear(), "http://x/", "GET", {}, fail);
  EXPECT_EQ(answered({.status = 200, .body = " {\"a\": 5}\n"}), "5");
  // An unreadable body with status 200 isn't an error: the usual handler hears nothing as its
  // answer.
  EXPECT_EQ(answered({.status = 200, .body = "<html>"}), "nothing");
  EXPECT_EQ(answered({.status = 503}), "error 503");
  EXPECT_EQ(answered({.error = "no network"}), "error failed");
  // The error handler of this variant takes no reason, so a bad status and a time-out look the
  // same.
  VornDHttpRequestSpecial(hear(), "http://x/", "GET", {}, [this] { heard_ = "error"; });
  EXPECT_EQ(answered({.status = 200, .body = "{\"a\": 5}"}), "5");
  EXPECT_EQ(answered({.status = 404}), "error");
  EXPECT_EQ(answered({.error = "time-out"}), "error");
}
