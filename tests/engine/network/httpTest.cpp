/*
 * Sends requests to a small server on this machine and checks what arrives, what is refused and
 * when callbacks run. Answers are handed out inside Stage's frames: send() counts a request as
 * waiting, runFrames() runs frames until the count is back at zero, and ask() joins the two for a
 * single request. Each path of the server stands for one way of answering, from a plain echo to
 * broken, late or redirected answers.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/network/http.h"
#include "engine/scene/stage.h"
#include "engine/system/clock.h"
#include "engine/system/files.h"
#include "loopbackServer.h"
#include "scratchFolder.h"

namespace {

// Less than the slow answer takes, but enough for sanitizers and a busy machine.
constexpr double kLongestFrame = 0.25;

class HttpTest : public testing::Test {
 protected:
  void answer(const LoopbackServer::Request& request, LoopbackServer::Connection& connection) {
    if (request.path == "/echo") {
      connection.answer(200, request.head + "\n\n" + request.body, "X-Name:  a value \r\n");
    } else if (request.path == "/slow") {
      connection.wait(0.3, server_);
      connection.answer(200, "slow");
    } else if (request.path == "/never") {
      connection.wait(20, server_);
    } else if (request.path == "/half") {
      // Promises 100 bytes and sends 9, so the client can notice that the answer was cut short.
      connection.write("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nonly this");
    } else if (request.path == "/wrong") {
      connection.write("\x01\x02 no answer at all\r\n\r\n");
    } else if (request.path == "/moved") {
      connection.answer(302, "", "Location: /big\r\nX-Old: 1\r\n");
    } else if (request.path.starts_with("/to?")) {
      // The part after "/to?" is the new address. A 307 asks for the same method and body again,
      // while after a 302 a POST goes on as a GET.
      connection.answer(request.method == "PUT" ? 307 : 302, "",
                        "Location: " + request.path.substr(4) + "\r\n");
    } else if (request.path == "/big") {
      // Only "/silent" gets past this test, and its request is left without any answer.
      connection.answer(200, std::string(3000000, 'b'));
    } else if (request.path != "/silent") {
      connection.answer(404, "none here");
    }
  }

  // Sends the request, runs frames until all requests are answered, and returns the answer to this
  // request.
  HttpAnswer ask(HttpRequest request) {
    HttpAnswer got;
    send(std::move(request), [&](const HttpAnswer& answer) { got = answer; });
    runFrames();
    return got;
  }
  void send(HttpRequest request, Fn<void(const HttpAnswer&)> done) {
    ++waiting_;
    Http::current().send(std::move(request), [this, done](const HttpAnswer& answer) {
      // Counted before the callback runs, so that one which throws doesn't leave the count too
      // high.
      --waiting_;
      done(answer);
    });
  }
  void runFrames() {
    // After 10 seconds the loop gives up and the check below fails, so a lost answer doesn't hang
    // the test.
    double end = steadyTime() + 10;
    while (waiting_ && steadyTime() < end) {
      double begin = steadyTime();
      Stage::get().frame(1 / 60.0);
      // Only the frame itself is timed, without the sleep after it.
      longest_ = std::max(longest_, steadyTime() - begin);
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    EXPECT_EQ(waiting_, 0);
  }

  LoopbackServer server_{[this](auto& request, auto& connection) { answer(request, connection); }};
  int waiting_ = 0;
  double longest_ = 0;
};

TEST_F(HttpTest, SendsWhatItIsGiven) {
  HttpAnswer got = ask({.url = server_.url("/echo"), .method = "get", .body = "ignored"});
  EXPECT_TRUE(got.isFine());
  EXPECT_TRUE(got.body.starts_with("GET /echo HTTP/1.1")) << got.body;
  // Nothing follows the empty line, so the body of a GET was dropped. The method "get" went out in
  // capitals, while "post" further down is sent as written.
  EXPECT_TRUE(got.body.ends_with("\n\n"));
  // Header names come in small letters, and the spaces around the value are gone.
  EXPECT_NE(std::find(got.headers.begin(), got.headers.end(),
                      std::pair<std::string, std::string>("x-name", "a value")),
            got.headers.end());

  got = ask({.url = server_.url("/echo"),
             .method = "POST",
             .headers = {{"X-Mine", "1"}},
             .form = {{"z", "a&b=c"}, {"a", "é"}, {"z", ""}}});
  EXPECT_NE(got.body.find("X-Mine: 1"), std::string::npos);
  EXPECT_NE(got.body.find("application/x-www-form-urlencoded"), std::string::npos);
  // Fields keep their order and may repeat. Names and values are escaped byte by byte, so the é
  // becomes the two bytes C3 A9.
  EXPECT_TRUE(got.body.ends_with("\n\nz=a%26b%3Dc&a=%C3%A9&z=")) << got.body;

  // The length is given because the text holds a zero byte, which would otherwise end it after
  // "raw".
  std::string raw("raw\0bytes&=", 11);
  got = ask({.url = server_.url("/echo"), .method = "post", .body = raw});
  EXPECT_TRUE(got.body.starts_with("post /echo"));
  EXPECT_TRUE(got.body.ends_with("\n\n" + raw));
}

TEST_F(HttpTest, AnotherHostGetsNeitherHeadersNorBody) {
  // The same machine on another port, which already counts as another host.
  LoopbackServer other([this](auto& request, auto& connection) { answer(request, connection); });
  struct Case {
    const char* method;
    LoopbackServer& to;
    bool isDone, hasHeader, hasBody;
  } cases[] = {{"GET", server_, true, true, false},  {"GET", other, true, false, false},
               {"POST", server_, true, true, false}, {"POST", other, true, false, false},
               {"PUT", server_, true, true, true},   {"PUT", other, false, false, false}};
  // The redirected POST arrives without its body at either host. A PUT would have to repeat its
  // body, so it is followed on the same host and fails towards the other one.
  for (const Case& c : cases) {
    HttpAnswer got = ask({.url = server_.url("/to?" + c.to.url("/echo")),
                          .method = c.method,
                          .headers = {{"X-Secret", "1"}},
                          .body = "posted"});
    EXPECT_EQ(got.isFine(), c.isDone) << c.method << got.error;
    EXPECT_EQ(got.body.find("X-Secret") != std::string::npos, c.hasHeader) << c.method;
    EXPECT_EQ(got.body.ends_with("posted"), c.hasBody) << c.method;
  }
  // "/to" without a question mark matches none of the server's paths, so the redirect ends at a
  // 404.
  EXPECT_NE(ask({.url = server_.url("/to?/to")}).status, 200);
  std::string reason;
  // A redirect from https to http is refused with a reason; the opposite way is followed.
  EXPECT_FALSE(redirected({.url = "https://a/x"}, 302, "http://a/x", &reason));
  EXPECT_NE(reason, "");
  EXPECT_TRUE(redirected({.url = "http://a/x"}, 302, "https://a/x", &reason));
}

TEST_F(HttpTest, RefusesWhatIsTooLongOrBreaksTheHeaders) {
  HttpAnswer got = ask({.url = server_.url("/big"), .mostBytes = 1000000});
  EXPECT_FALSE(got.isCompleted());
  EXPECT_NE(got.error.find("1000000"), std::string::npos) << got.error;
  EXPECT_LE(got.body.size(), 1000000u);
  // The limit itself is still allowed: 3000000 bytes pass a limit of 3000000.
  EXPECT_TRUE(ask({.url = server_.url("/big"), .mostBytes = 3000000}).isFine());
  // The line break would smuggle in a second header, so the request fails before anything is
  // echoed.
  got = ask({.url = server_.url("/echo"), .headers = {{"X-Name", "a\r\nX-Other: b"}}});
  EXPECT_FALSE(got.isCompleted());
  EXPECT_NE(got.error.find("line break"), std::string::npos) << got.error;
}

TEST_F(HttpTest, TellsFailuresApart) {
  // A 404 is still an answer, with status and body. An answer that is cut off, garbled or absent
  // doesn't count as completed, and a timeout leaves the status at 0.
  EXPECT_EQ(ask({.url = server_.url("/none")}).status, 404);
  EXPECT_EQ(ask({.url = server_.url("/none")}).body, "none here");
  for (const char* path : {"/half", "/wrong", "/silent"}) {
    HttpAnswer got = ask({.url = server_.url(path)});
    EXPECT_FALSE(got.isCompleted()) << path;
  }
  HttpAnswer late = ask({.url = server_.url("/never"), .timeout = 0.2});
  EXPECT_EQ(late.status, 0);
  EXPECT_NE(late.error.find("timed out"), std::string::npos) << late.error;
  EXPECT_FALSE(ask({.url = "file:///etc/hostname"}).isCompleted());
  EXPECT_FALSE(ask({.url = "http://127.0.0.1:1/"}).isCompleted());
  EXPECT_FALSE(ask({.url = ""}).isCompleted());
}

TEST_F(HttpTest, NoFrameWaitsAndAnswersComeAsTheyArrive) {
  std::string order;
  send({.url = server_.url("/slow")}, [&](auto&) { order += 's'; });
  send({.url = server_.url("/echo")}, [&](auto&) {
    order += 'e';
    // A callback may send another request, and may throw.
    send({.url = server_.url("/echo")}, [&](auto&) { order += 'a'; });
    throw Error("broken");
  });
  EXPECT_EQ(order, "");
  LogRecorder log;
  runFrames();
  // The echo overtakes the slow request sent before it, and the request sent from its callback
  // also arrives within the 0.3 seconds. The error thrown there is logged and doesn't keep the
  // later answers back.
  EXPECT_EQ(order, "eas");
  EXPECT_TRUE(log.has("broken"));
  EXPECT_LT(longest_, kLongestFrame);
}

TEST_F(HttpTest, SavesWholeFilesOnly) {
  ScratchFolder folder;
  std::string path = folder.path("new/file");
  double last = 0, known = 0;
  HttpAnswer got = ask({.url = server_.url("/moved"),
                        .saveTo = path,
                        .progress = [&](double received, double total) {
                          // Each report must bring more bytes than the one before, so neither the
                          // redirect nor an empty step may report.
                          EXPECT_GT(received, last);
                          last = received;
                          known = total;
                        }});
  EXPECT_TRUE(got.isFine()) << got.error;
  // The content went to the file, whose folder was made on the way, and not into memory as well.
  EXPECT_EQ(got.body, "");
  EXPECT_EQ(files::read(path).value_or("").size(), 3000000u);
  EXPECT_EQ(last, 3000000);
  EXPECT_EQ(known, 3000000);

  // A failed download leaves the earlier file as it was, and the single entry in the folder shows
  // that no partial file stays behind. The text of a 404 goes to the body, so it can't overwrite a
  // good file.
  EXPECT_FALSE(ask({.url = server_.url("/half"), .saveTo = path}).isCompleted());
  EXPECT_EQ(ask({.url = server_.url("/none"), .saveTo = path}).body, "none here");
  EXPECT_EQ(files::read(path).value_or("").size(), 3000000u);
  EXPECT_EQ(files::list(folder.path("new")).size(), 1u);
  // The path runs through a file as if it were a folder, so the answer can't be saved and the
  // request fails.
  EXPECT_FALSE(ask({.url = server_.url("/echo"), .saveTo = path + "/below"}).isCompleted());
}

}  // namespace
