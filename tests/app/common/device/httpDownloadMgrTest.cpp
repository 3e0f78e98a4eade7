/*
 * Runs the download manager against a real HTTP server on this machine, with a scratch folder for
 * its files. The start of the requested path chooses how the server answers, from a whole picture
 * to a broken transfer. `get` and `reportOf` turn the manager's callback into a returned report by
 * updating the HTTP client until the callback has come, and watch the folder meanwhile. The tests
 * then compare the report, the files and the number of requests.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "app/common/device/httpDownloadMgr.h"
#include "app/common/messages/gameMessageManager.h"
#include "engine/network/http.h"
#include "engine/system/clock.h"
#include "engine/system/digest.h"
#include "engine/system/files.h"
#include "loopbackServer.h"
#include "scratchFolder.h"

namespace {

// The length must equal the Content-Length that `answer` writes by hand.
const std::string kPicture(100000, 'p');

class DownloadTest : public testing::Test {
 protected:
  // Begins as `wait`, so any other state means that the callback has been called.
  struct Report {
    int state = gHttpDownloadMgrDef::wait;
    std::string file;
  };

  void answer(const LoopbackServer::Request& request, LoopbackServer::Connection& connection) {
    ++asked_;
    if (request.path.starts_with("/gone")) return;  // closes the connection without an answer
    // Promises 100000 bytes but sends 9 before the connection ends.
    if (request.path.starts_with("/half")) {
      connection.write("HTTP/1.1 200 OK\r\nContent-Length: 100000\r\n\r\nonly this");
    } else if (request.path.starts_with("/chunk")) {
      // Sends one chunk of four bytes without the empty chunk that ends a chunked body, so the
      // body is incomplete although no length was promised.
      connection.write("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n4\r\nonly\r\n");
    } else if (request.path.starts_with("/slow")) {
      // The pause in the middle lasts many rounds of the loop in `reportOf`, which thus sees the
      // folder while half of the file is there.
      connection.write("HTTP/1.1 200 OK\r\nContent-Length: 100000\r\n\r\n");
      connection.write(kPicture.substr(0, 50000));
      connection.wait(0.1, server_);
      connection.write(kPicture.substr(50000));
    } else if (request.path.starts_with("/none")) {
      connection.answer(404, "<html>");
    } else if (request.path.starts_with("/partly")) {
      // The body is whole, so only the status can make this download fail.
      connection.answer(206, kPicture);
    } else {
      connection.answer(200, kPicture);
    }
  }

  Report get(const std::string& url) {
    return reportOf([&](const auto& heard) { manager_.getURLFileWithCB(url, heard); });
  }

  // Takes the request as a function, so that the tests can use any of the manager's methods that
  // accept a callback.
  Report reportOf(const Fn<void(const httpDownloadMgr::Callback&)>& ask) {
    Report report;
    ask([&](int state, const std::string& file) { report = {state, file}; });
    // True if the callback ran inside the call itself, before the client was updated: the file was
    // already there.
    wasAtOnce_ = report.state != gHttpDownloadMgrDef::wait;
    // After ten seconds the report is returned still waiting, so that a lost callback fails the
    // test and doesn't hang it.
    double end = steadyTime() + 10;
    while (report.state == gHttpDownloadMgrDef::wait && steadyTime() < end) {
      Http::current().update();
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      // An incomplete file never has its final name.
      for (const files::Entry& entry : files::list(folder_.path("httpdownload"))) {
        // A final name is an MD5 digest, 32 characters long; a name of another length may belong
        // to an unfinished file.
        if (entry.name.size() == 32) EXPECT_EQ(entry.size, kPicture.size());
      }
    }
    return report;
  }

  // Members are destroyed in reverse order: the server goes before the counter that its handler
  // uses and before the folder.
  ScratchFolder folder_;
  std::atomic<int> asked_ = 0;
  LoopbackServer server_{[this](auto& request, auto& connection) { answer(request, connection); }};
  httpDownloadMgr& manager_ = httpDownloadMgr::getInstance();
  bool wasAtOnce_ = false;
};

}  // namespace

TEST_F(DownloadTest, FetchesEachFileOnce) {
  // A slow answer, an address without an extension and one with a query.
  for (const char* path : {"/slow/a.png", "/b", "/c.png?v=2"}) {
    std::string url = server_.url(path);
    Report first = get(url);
    EXPECT_EQ(first.state, gHttpDownloadMgrDef::done) << path;
    EXPECT_FALSE(wasAtOnce_);
    EXPECT_EQ(first.file, folder_.path("httpdownload/" + md5(url)));
    EXPECT_EQ(files::read(first.file), kPicture);
    int asked = asked_;
    EXPECT_EQ(get(url).file, first.file);
    EXPECT_TRUE(wasAtOnce_);
    // The second request was met from the folder, so the server has heard nothing new.
    EXPECT_EQ(asked_, asked);
    manager_.deleteFile(url, true);
    EXPECT_FALSE(files::exists(first.file));
  }
}

TEST_F(DownloadTest, KeepsNothingOfAFailure) {
  for (const char* path :
       {"/gone/a.png", "/half/a.png", "/chunk/a.png", "/none/a.png", "/partly/a.png"}) {
    Report report = get(server_.url(path));
    EXPECT_EQ(report.state, gHttpDownloadMgrDef::fail) << path;
    EXPECT_EQ(report.file, folder_.path("httpdownload/" + md5(server_.url(path))));
    // Neither the file nor an unfinished part of it may remain.
    EXPECT_TRUE(files::list(folder_.path("httpdownload")).empty());
  }
}

// If the last part of an address is a digest and an extension, the file is named after that digest
// and must match it.
TEST_F(DownloadTest, KeepsUnderADigestOnlyWhatHasIt) {
  std::string digest = md5(kPicture), other = md5("something else");
  Report report = get(server_.url("/x/" + digest + ".png"));
  EXPECT_EQ(report.state, gHttpDownloadMgrDef::done);
  EXPECT_EQ(report.file, folder_.path("httpdownload/" + digest));
  // This host can't be reached, and the extension differs: the digest alone finds the kept file.
  EXPECT_EQ(get("http://elsewhere.invalid/" + digest + ".jpg").file, report.file);
  EXPECT_TRUE(wasAtOnce_);
  // The server sends the same picture, whose digest isn't this one.
  EXPECT_EQ(get(server_.url("/x/" + other + ".png")).state, gHttpDownloadMgrDef::fail);
  EXPECT_FALSE(files::exists(folder_.path("httpdownload/" + other)));
  // Deleting by address spares a file that is kept under a digest; deleting by its name removes
  // it.
  manager_.deleteFile(server_.url("/x/" + digest + ".png"), true);
  EXPECT_TRUE(files::exists(report.file));
  manager_.deleteFile(digest);
  EXPECT_FALSE(files::exists(report.file));
}

TEST_F(DownloadTest, NeverLeavesItsFolder) {
  // None of these addresses ends with a digest and an extension, so the files are named after the
  // whole address.
  std::string digest = md5(kPicture);
  // Lies one level above the download folder, exactly where "../secret" would lead.
  files::write(folder_.path("secret"), "kept");
  for (std::string url : {server_.url("/" + digest + "-more.png"), server_.url("/" + digest),
                          server_.url("/" + digest + "/../../secret")}) {
    EXPECT_EQ(get(url).file, folder_.path("httpdownload/" + md5(url))) << url;
  }
  Report named = reportOf([&](const auto& heard) {
    manager_.downloadFile(server_.url("/a.png"), "../secret", heard, false);
  });
  EXPECT_EQ(named.state, gHttpDownloadMgrDef::fail);
  manager_.deleteFile("../secret");
  manager_.deleteFile("..");
  EXPECT_EQ(files::read(folder_.path("secret")), "kept");
}

TEST_F(DownloadTest, TellsEverybodyWhenNobodyAskedForTheReport) {
  struct Listener : Object {};
  Ref<Listener> listener = make<Listener>();
  std::string url = server_.url("/a.png");
  Table heard;
  VornDAddMessage(listener.get(), "MESSAGE_HTTPDOWNLOADMGR_CALLBACK",
                  [&](const Table& message) { heard = message; });
  get(url);
  // Without a callback the report goes out as a message. The file is there by now, so it comes
  // during this call and no loop has to wait for it.
  manager_.getURLFileWithCB(url);
  EXPECT_EQ(heard["state"], gHttpDownloadMgrDef::done);
  EXPECT_EQ(heard["file"], folder_.path("httpdownload/" + md5(url)));
  VornDRemoveMessageByTarget(listener.get());
}
