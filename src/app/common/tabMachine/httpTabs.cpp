// Requests that a flow waits for.
#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/g_t.h"
#include "engine/network/http.h"
#include "engine/system/files.h"

namespace {

constexpr int kFine = 200;

// Sends the request and outputs what `outputsOf` makes of a successful answer. `outputsOf` runs
// even if the flow has ended by the time the answer arrives.
Tab request(HttpRequest request, Fn<Args(const HttpAnswer&)> outputsOf) {
  return {{"s1",
           [request, outputsOf](Context& c) {
             Http::current().send(request, [end = c.ending(), outputsOf](const HttpAnswer& answer) {
               const bool isFine = answer.isCompleted() && answer.status == kFine;
               end(isFine ? outputsOf(answer) : Args{{}, answer.status});
             });
           }},
          {"event", g_t::empty_event}};
}

}  // namespace

Tab g_t::httpGetJson(const std::string& url, double timeout) {
  HttpRequest get{
      .url = url, .headers = {{"Content-Type", "application/json"}}, .timeout = timeout};
  return request(get, [url](const HttpAnswer& answer) { return Args{answer.json(url)}; });
}

Tab g_t::httpDownload(const std::string& url, const std::string& path, double timeout) {
  return request({.url = url, .timeout = timeout}, [path](const HttpAnswer& answer) {
    std::string name = files::writablePath(path);
    return files::write(name, answer.body) ? Args{name} : Args{{}, answer.status};
  });
}
