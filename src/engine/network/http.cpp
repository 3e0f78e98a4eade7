/*
 * Runs HTTP exchanges through libcurl's multi interface, a little further with each call of
 * `update`. `send` wraps a request in a heap-allocated `Transfer`, `prepare` sets up its curl
 * handle, and `update` lets curl work, reports progress and hands finished handles to `finish`.
 * There a redirect puts the same `Transfer` back to work with a new request; otherwise it leaves
 * the list, its file is settled and the callback runs. curl keeps raw pointers into a `Transfer`,
 * so it must stay at its address until its handle has been removed.
 */
#include "engine/network/http.h"

#include <curl/curl.h>
#include <strings.h>

#include <algorithm>
#include <cstdio>
#include <memory>

#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/scene/stage.h"
#include "engine/system/digest.h"
#include "engine/system/files.h"
#include "engine/system/json.h"

namespace {

constexpr int kRedirects = 5;

bool isGet(const HttpRequest& request) { return strcasecmp(request.method.c_str(), "GET") == 0; }

// One request with its curl handle, from `send` to the answer. curl holds pointers to this object,
// its `error` buffer and the request's body, hence no copies.
struct Transfer {
  Transfer(HttpRequest request, Fn<void(const HttpAnswer&)> done)
      : request(std::move(request)), done(std::move(done)), easy(curl_easy_init()) {}
  ~Transfer() {
    closeFile();
    curl_slist_free_all(headers);
    curl_easy_cleanup(easy);
  }
  Transfer(const Transfer&) = delete;
  Transfer& operator=(const Transfer&) = delete;

  std::string unfinishedFile() const { return request.saveTo + ".part"; }
  void openFile() {
    files::makeFolders(request.saveTo.substr(0, request.saveTo.find_last_of('/') + 1));
    file = std::fopen(unfinishedFile().c_str(), "wb");
  }
  // True without a file too. The pointer is cleared even if closing fails, so the destructor's
  // call then does nothing. `fclose` writes what is still buffered, so a full disk may show only
  // here.
  bool closeFile() { return !file || std::fclose(std::exchange(file, nullptr)) == 0; }

  HttpRequest request;
  Fn<void(const HttpAnswer&)> done;
  HttpAnswer answer;
  CURL* easy;
  curl_slist* headers = nullptr;
  std::string refusal;  // why the client itself ended the transfer
  std::size_t received = 0;
  int redirects = 0;
  double spent = 0;  // seconds spent at earlier addresses, which redirected the request
  std::FILE* file = nullptr;
  curl_off_t told = 0;  // bytes reported to `progress`
  char error[CURL_ERROR_SIZE] = "";
};

// curl calls this with each unpacked piece of the body. Returning less than was offered makes curl
// end the transfer with a write error; `refusal`, if set, then tells the real reason.
std::size_t takeBody(char* bytes, std::size_t size, std::size_t count, void* owner) {
  auto& transfer = *static_cast<Transfer*>(owner);
  transfer.received += size * count;
  // Checked before the piece is kept: with a limit of 100, pieces of 60 and 40 pass, and one more
  // byte ends the transfer.
  if (transfer.received > transfer.request.mostBytes) {
    transfer.refusal =
        "the answer has more than " + std::to_string(transfer.request.mostBytes) + " bytes";
    return 0;
  }
  long status = 0;
  curl_easy_getinfo(transfer.easy, CURLINFO_RESPONSE_CODE, &status);
  bool isSaved = !transfer.request.saveTo.empty() && status >= 200 && status < 300;
  if (!isSaved) {
    transfer.answer.body.append(bytes, size * count);
    return size * count;
  }
  // Opened at the first piece, so an empty body leaves no file; `finishFile` makes up for that.
  if (!transfer.file) transfer.openFile();
  return transfer.file ? std::fwrite(bytes, 1, size * count, transfer.file) : 0;
}

std::size_t takeHeader(char* bytes, std::size_t size, std::size_t count, void* owner) {
  auto& fields = static_cast<Transfer*>(owner)->answer.headers;
  std::string_view line(bytes, size * count);
  if (line.starts_with("HTTP/")) fields.clear();  // earlier fields belong to a redirect
  std::size_t colon = line.find(':');
  if (colon != line.npos) {
    std::string name(line.substr(0, colon));
    std::transform(name.begin(), name.end(), name.begin(),
                   [](char c) { return c >= 'A' && c <= 'Z' ? char(c | 32) : c; });
    std::string_view value = line.substr(colon + 1);
    // Both positions cope with a blank value: for " \r\n", `from` is 1 and `to` is `npos + 1`,
    // which is 0, so the length is 1 - 1 = 0.
    std::size_t from = std::min(value.find_first_not_of(" \t"), value.size());
    std::size_t to = value.find_last_not_of(" \t\r\n") + 1;
    fields.emplace_back(std::move(name), value.substr(from, std::max(from, to) - from));
  }
  return size * count;
}

std::string formText(const HttpFields& fields) {
  std::string text;
  for (const auto& [name, value] : fields) {
    if (!text.empty()) text += '&';
    text += urlEncode(name) + '=' + urlEncode(value);
  }
  return text;
}

// Whether a text of the request has a line break, which would begin another header or another
// request.
bool hasLineBreak(const HttpRequest& request) {
  auto breaks = [](const std::string& text) {
    // The length is given because the set holds a zero byte, at which a plain literal would end.
    return text.find_first_of(std::string_view("\r\n\0", 3)) != text.npos;
  };
  return breaks(request.method) ||
         std::any_of(request.headers.begin(), request.headers.end(), [&](const auto& header) {
           return breaks(header.first) || breaks(header.second);
         });
}

void prepare(Transfer& transfer) {
  CURL* easy = transfer.easy;
  HttpRequest& request = transfer.request;
  if (hasLineBreak(request)) {
    transfer.refusal = "a header holds a line break";
    request = {};  // a request without an address fails immediately
  }
  curl_easy_reset(easy);
  // The old list is freed after the reset, when the handle no longer points to it.
  curl_slist_free_all(std::exchange(transfer.headers, nullptr));
  curl_easy_setopt(easy, CURLOPT_URL, request.url.c_str());
  curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
  // Accepts all encodings that the library can unpack.
  curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, "");
  // Redirects share one time limit: with 30 seconds and 12.5 spent, 17500 ms remain. At least 1 is
  // passed, since curl takes 0 as no limit.
  curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS,
                   std::max(long((request.timeout - transfer.spent) * 1000), 1L));
  curl_easy_setopt(easy, CURLOPT_ERRORBUFFER, transfer.error);
  curl_easy_setopt(easy, CURLOPT_PRIVATE, &transfer);
  curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, takeBody);
  curl_easy_setopt(easy, CURLOPT_WRITEDATA, &transfer);
  curl_easy_setopt(easy, CURLOPT_HEADERFUNCTION, takeHeader);
  curl_easy_setopt(easy, CURLOPT_HEADERDATA, &transfer);
  if (!isGet(request)) {
    // Stored in `body` because curl doesn't copy the text behind CURLOPT_POSTFIELDS, which must
    // live as long as the transfer.
    if (!request.form.empty()) request.body = formText(request.form);
    curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
    curl_easy_setopt(easy, CURLOPT_POSTFIELDS, request.body.c_str());
    curl_easy_setopt(easy, CURLOPT_CUSTOMREQUEST, request.method.c_str());
    // Without this, larger bodies wait a second for the server's permission.
    transfer.headers = curl_slist_append(transfer.headers, "Expect:");
  }
  for (const auto& [name, value] : request.headers) {
    transfer.headers = curl_slist_append(transfer.headers, (name + ": " + value).c_str());
  }
  curl_easy_setopt(easy, CURLOPT_HTTPHEADER, transfer.headers);
}

// Gives a finished download its final name, or removes what there is of it. The rename comes last,
// so `path` doesn't show a half-written file.
void finishFile(Transfer& transfer) {
  HttpAnswer& answer = transfer.answer;
  const std::string& path = transfer.request.saveTo;
  if (path.empty()) return;
  // Closing comes first, whatever the answer was, so that the file is neither renamed nor removed
  // while open.
  bool isWhole = transfer.closeFile() && answer.isFine();
  if (isWhole && !files::exists(transfer.unfinishedFile())) {
    isWhole = files::write(transfer.unfinishedFile(), "");  // no file was begun for an empty body
  }
  if (isWhole && files::rename(transfer.unfinishedFile(), path)) return;
  files::remove(transfer.unfinishedFile());
  if (answer.isFine()) answer.error = "can't write " + path;
}

class Network : public Http {
 public:
  Network() : multi_(curl_multi_init()) {}
  // curl wants handles taken out of the multi handle before they are freed, and the multi handle
  // freed last. The callbacks of unfinished requests are not called.
  ~Network() override {
    for (auto& transfer : transfers_) curl_multi_remove_handle(multi_, transfer->easy);
    transfers_.clear();
    curl_multi_cleanup(multi_);
  }

  void send(HttpRequest request, Fn<void(const HttpAnswer&)> done) override {
    transfers_.push_back(std::make_unique<Transfer>(std::move(request), std::move(done)));
    prepare(*transfers_.back());
    curl_multi_add_handle(multi_, transfers_.back()->easy);
  }

  void update() override {
    if (transfers_.empty()) return;
    int running = 0;
    curl_multi_perform(multi_, &running);
    // By index, since a progress callback may call `send`, which can move the vector's storage;
    // the transfers themselves stay put. This comes before finished ones are taken out, so their
    // last bytes are reported ahead of `done`.
    for (std::size_t i = 0; i < transfers_.size(); ++i) tellProgress(*transfers_[i]);
    int waiting = 0;
    while (CURLMsg* message = curl_multi_info_read(multi_, &waiting)) {
      // Both are passed as values, because the message is gone once `finish` removes the handle.
      if (message->msg == CURLMSG_DONE) finish(message->easy_handle, message->data.result);
    }
  }

 private:
  // The library allows no new requests from its callbacks, so progress is reported afterwards.
  static void tellProgress(Transfer& transfer) {
    if (!transfer.request.progress) return;
    curl_off_t received = 0, total = 0;
    curl_easy_getinfo(transfer.easy, CURLINFO_SIZE_DOWNLOAD_T, &received);
    if (received == transfer.told) return;
    transfer.told = received;
    curl_easy_getinfo(transfer.easy, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &total);
    Fn<void(double, double)> progress = transfer.request.progress;
    guarded([&] { progress(double(received), double(std::max<curl_off_t>(total, 0))); });
  }

  // Follows a redirect. Returns false when the exchange is over.
  bool follow(Transfer& transfer, int status) {
    char* to = nullptr;
    curl_easy_getinfo(transfer.easy, CURLINFO_REDIRECT_URL, &to);
    if (!to) return false;
    std::optional<HttpRequest> next = redirected(transfer.request, status, to, &transfer.refusal);
    if (next && ++transfer.redirects > kRedirects) transfer.refusal = "too many redirects";
    if (!transfer.refusal.empty()) return false;
    double spent = 0;
    curl_easy_getinfo(transfer.easy, CURLINFO_TOTAL_TIME, &spent);
    transfer.spent += spent;
    transfer.request = std::move(*next);
    // What came with the redirect must not count towards the next answer or its limit.
    transfer.answer = {};
    transfer.received = 0;
    transfer.told = 0;
    prepare(transfer);
    curl_multi_add_handle(multi_, transfer.easy);
    return true;
  }

  void finish(CURL* easy, CURLcode result) {
    auto found = std::find_if(transfers_.begin(), transfers_.end(),
                              [&](auto& transfer) { return transfer->easy == easy; });
    long status = 0;
    curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
    // The handle has to be out before `follow` can add it again for the next address.
    curl_multi_remove_handle(multi_, easy);
    if (result == CURLE_OK && follow(**found, int(status))) return;
    // Taken off the list before `done` runs, as `done` may call `send` and change the list.
    std::unique_ptr<Transfer> transfer = std::move(*found);
    transfers_.erase(found);
    transfer->answer.status = int(status);
    if (!transfer->refusal.empty()) {
      // Comes first, since a refusal in `takeBody` also causes a curl error, which would say less.
      transfer->answer.error = transfer->refusal;
    } else if (result != CURLE_OK) {
      transfer->answer.error = *transfer->error ? transfer->error : curl_easy_strerror(result);
    }
    finishFile(*transfer);
    guarded([&] { transfer->done(transfer->answer); });
  }

  CURLM* multi_;
  std::vector<std::unique_ptr<Transfer>> transfers_;
};

// Not owned: it has to live until `use` puts something else here.
Http* inUse = nullptr;

}  // namespace

// The warning in the log leaves out the address's query, which may contain the player's data.
Value HttpAnswer::json(const std::string& url) const {
  std::string flaw;
  Value content = json::parse(body, &flaw);
  if (!flaw.empty())
    logWarning("the answer of " + url.substr(0, url.find('?')) + " is no JSON: " + flaw);
  return content;
}

namespace {

// "https", "example.org", "8443"; empty for parts that the address lacks.
struct Place {
  std::string scheme, host, port;
};

Place placeOf(const std::string& address) {
  Place place;
  CURLU* url = curl_url();
  if (!curl_url_set(url, CURLUPART_URL, address.c_str(), 0)) {
    auto read = [&](CURLUPart part, std::string& into) {
      char* text = nullptr;
      if (!curl_url_get(url, part, &text, CURLU_NO_DEFAULT_PORT)) into = text;
      curl_free(text);
    };
    read(CURLUPART_SCHEME, place.scheme);
    read(CURLUPART_HOST, place.host);
    read(CURLUPART_PORT, place.port);
  }
  curl_url_cleanup(url);
  return place;
}

}  // namespace

// Works on a copy. The method is changed before the hosts are compared, so a POST answered with
// 302 goes on to another host as a GET without a body, while one answered with 307 is refused.
std::optional<HttpRequest> redirected(HttpRequest request, int status, const std::string& to,
                                      std::string* reason) {
  constexpr int kKeepsMethod = 307, kKeepsMethodForGood = 308;
  const Place from = placeOf(request.url), next = placeOf(to);
  if (from.scheme == "https" && next.scheme != "https") {
    *reason = "the server sends the request on to an open connection";
    return {};
  }
  if (!isGet(request) && status != kKeepsMethod && status != kKeepsMethodForGood) {
    request.method = "GET";
    request.form.clear();
    request.body.clear();
  }
  const bool isSameHost =
      strcasecmp(from.host.c_str(), next.host.c_str()) == 0 && from.port == next.port;
  if (!isSameHost) {
    request.headers.clear();
    if (!isGet(request)) {
      *reason = "the server sends what was posted on to another host";
      return {};
    }
  }
  request.url = to;
  return request;
}

Http& Http::current() {
  static Network network;
  // The initialiser of a static runs once, so one step is added however often this is called. The
  // step asks `current()` anew and so advances a replacement set by `use` as well.
  [[maybe_unused]] static const bool isStepped =
      (Stage::get().addStep([](double) { current().update(); }), true);
  return inUse ? *inUse : network;
}

void Http::use(Http* http) { inUse = http; }
