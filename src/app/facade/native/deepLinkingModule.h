// Links from outside that open the app, as `scheme://host/word?key=value&key=value`. They come from
// strangers: an action may open a screen, and never spends or sends anything.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace deepLinking {

// What an action is told of its link.
struct LinkArgs {
  std::string host, param;  // `param` is the word
  std::string argList;      // all behind the "?"
};

struct LinkEntry {
  std::string_view scheme, host, param;
  void (*work)(const LinkArgs& link);
};
// The links that lead somewhere; the first that fits counts.
const std::vector<LinkEntry>& deepLinking_config();

inline std::string url;         // the last link that came and wasn't followed yet
inline bool isWaiting = false;  // Android: the next link is followed as soon as it comes

void init();
// Asks the phone for the link that opened the app.
void req4Link(bool needWaiting = false);
void getUrlAndRun();  // Android: follows the link that was kept
void handlURL(std::string_view link);

// The pieces of a link, empty where it has none.
struct Link : LinkArgs {
  std::string scheme;
};
Link takeApart(std::string_view link);
std::map<std::string, std::string> splitTheArgList(std::string_view argList);

void log2server(const std::string& host, const std::string& event, const std::string& eventID,
                const std::string& otherArg = {});

}  // namespace deepLinking
