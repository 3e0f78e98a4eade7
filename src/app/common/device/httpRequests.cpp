/*
 * Sends single requests and sorts their answers: status 200 goes to `callBack`, everything else to
 * `errCallBack`. The two functions differ in the body: `VornDHttpRequest` hands over the fields in
 * the request's `form`, while `VornDHttpRequestSpecial` encodes them into the body itself.
 */
#include "app/common/device/httpRequests.h"

#include "app/common/strings/utilText.h"
#include "engine/base/log.h"
#include "engine/network/http.h"
#include "engine/system/digest.h"

namespace {

constexpr int kFine = 200;

// The fields as a form, such as "a=1&b=2&".
std::string formOf(const Table& fields) {
  std::string form;
  // Names and values are encoded one by one, so that a "=" or "&" inside them can't split a field.
  for (auto [key, value] : fields)
    form += urlEncode(key.text()) + "=" + urlEncode(tostring(value)) + "&";
  return form;
}

}  // namespace

void VornDHttpRequest(HttpAnswerHandler callBack, const std::string& url, const std::string& method,
                      const Value& postDataInfo, Fn<void(const Value&)> errCallBack) {
  HttpRequest request{.url = url, .method = method, .timeout = 30};
  for (auto [key, value] : postDataInfo.table())
    request.form.emplace_back(key.text(), tostring(value));
  request.body = postDataInfo.text();
  Http::current().send(std::move(request), [=](const HttpAnswer& answer) {
    // Without a completed answer there is no status to report, so this has to be tested first.
    if (!answer.isCompleted()) return errCallBack("failed");
    // A body that isn't JSON still counts as success here; `callBack` has to handle nothing as an
    // answer.
    if (answer.status == kFine) return callBack(answer.json(url));
    logNote("request:code " + std::to_string(answer.status));
    errCallBack(answer.status);
  });
}

void VornDHttpRequestSpecial(HttpAnswerHandler callBack, const std::string& url,
                             const std::string& method, const Value& postDataInfo,
                             Fn<void()> errCallBack) {
  HttpRequest request{.url = url, .method = method, .timeout = 15};
  // At most one of these two lines applies. With another method, or a value that is neither table
  // nor text, the body stays empty.
  if (method == "POST" && postDataInfo.isTable()) request.body = formOf(postDataInfo.table());
  if (method == "POST" && postDataInfo.isText()) request.body = postDataInfo.text();
  Http::current().send(std::move(request), [=](const HttpAnswer& answer) {
    logNote("request:status " + std::to_string(answer.status));
    if (answer.isCompleted() && answer.status == kFine) return callBack(answer.json(url));
    // The handler gets no reason; the status appears only in the log.
    errCallBack();
  });
}
