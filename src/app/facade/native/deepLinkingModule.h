// Links from outside that open the app: `scheme://host/word?key=value&key=value`. They are
// untrusted, so an action may open a screen, but never spends or sends anything.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace deepLinking {

// The parts of a link that its action gets.
struct LinkArgs {
  std::string host, param;  // `param` is the word
  std::string argList;      // everything after the "?"
};

struct LinkEntry {
  std::string_view scheme, host, param;
  void (*work)(const LinkArgs& link);
};
// All known links. The first one that matches is used.
const std::vector<LinkEntry>& deepLinking_config();

inline std::string url;         // the last link, if it hasn't been followed yet
inline bool isWaiting = false;  // Android: the next link is followed as soon as it comes

void init();
// Asks the phone for the link that opened the app.
void req4Link(bool needWaiting = false);
void getUrlAndRun();  // Android: follows the link in `url`
void handlURL(std::string_view link);

// A link split into its parts, which are empty if missing.
struct Link : LinkArgs {
  std::string scheme;
};
Link takeApart(std::string_view link);
std::map<std::string, std::string> splitTheArgList(std::string_view argList);

void log2server(const std::string& host, const std::string& event, const std::string& eventID,
                const std::string& otherArg = {});

}  // namespace deepLinking
