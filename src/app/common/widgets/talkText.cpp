/*
 * Types dialogue text into a label, reduces markup to plain text and builds player names with
 * their alliance tag. Typing keeps its progress in an object shared with its timer, whose id is
 * also put in the label's fields. The other functions keep no state: one cuts tags out and decodes
 * what stands between them, the others join and escape their inputs.
 */
#include "app/common/widgets/talkText.h"

#include <algorithm>
#include <charconv>

#include "app/common/language/directionMarks.h"
#include "app/common/language/markupText.h"
#include "app/common/strings/ascii.h"
#include "app/common/strings/htmlEscape.h"
#include "app/common/strings/textPattern.h"
#include "app/common/widgets/screenTimers.h"
#include "engine/base/utf8.h"

void VornDTalkModelShowText(Text* text, const std::string& str, int speed, Fn<void()> callback,
                            bool isHtml) {
  if (!text) return;
  struct Typing : Object {
    std::size_t at = 0;  // the first byte that isn't shown yet
    int frames = 0;
    TimerId timer = 0;
  };
  // The timer's function needs its own id to stop itself, but that exists only once the timer is
  // created, so both reach it through this shared object.
  Ref<Typing> typing = make<Typing>();
  typing->timer = VorndCreateTimer(
      text,
      [=](double) {
        // Tested before anything is typed, so the callback comes one tick after the last character
        // appeared, and on the first tick for an empty text.
        if (typing->at >= str.size()) {
          VornDManagerRemoveTimer(text, typing->timer);
          // Cleared before the callback runs, so that a callback that starts the next text on this
          // label doesn't have its new timer id wiped.
          text->fields().set("timer", {});
          return callback();
        }
        // With a `speed` of 3, two ticks pass and the third shows a character; 1 or less shows one
        // at each tick.
        if (++typing->frames < speed) return;
        typing->frames = 0;
        utf8::next(str, typing->at);
        std::string shown = str.substr(0, typing->at);
        // Escapes the part shown, not the whole text beforehand, so that typing never stops in the
        // middle of an escape.
        text->setText(isHtml ? VornDHtmlEscape(shown) : shown);
      },
      true);
  text->fields().set("timer", double(typing->timer));
}

// ---- plain text

namespace {

void replaceAll(std::string& text, std::string_view what, std::string_view by) {
  // Goes on behind the inserted text, so "&amp;amp;" becomes "&amp;" and isn't decoded a second
  // time.
  for (std::size_t at = 0; (at = text.find(what, at)) != text.npos; at += by.size())
    text.replace(at, what.size(), by);
}

// Decodes references such as "&#65;" and "&#x41;". Those that aren't a single byte are left as they
// are.
void decodeNumbers(std::string& text, std::string_view prefix, int base) {
  for (std::size_t at = 0; (at = text.find(prefix, at)) != text.npos; ++at) {
    const char* begin = text.data() + at + prefix.size();
    int byte = 0;
    auto read = std::from_chars(begin, text.data() + text.size(), byte, base);
    // Leaves "&#300;" alone, as it is above 255, and "&#x41;" in the decimal pass, as no digit
    // follows the prefix.
    if (read.ec != std::errc() || read.ptr == begin || byte < 0 || byte > 255) continue;
    if (read.ptr == text.data() + text.size() || *read.ptr != ';') continue;
    // Replaces everything from "&" to ";": the five bytes of "&#65;" become "A".
    text.replace(at, std::size_t(read.ptr + 1 - (text.data() + at)), 1, char(byte));
  }
}

std::string decoded(std::string text) {
  decodeNumbers(text, "&#x", 16);
  decodeNumbers(text, "&#", 10);
  replaceAll(text, "&quot;", "\"");
  replaceAll(text, "&apos;", "'");
  replaceAll(text, "&gt;", ">");
  replaceAll(text, "&lt;", "<");
  // Has to come last: "&amp;lt;" must end as "&lt;", but would become "<" if the ampersand were
  // decoded first.
  replaceAll(text, "&amp;", "&");
  return text;
}

}  // namespace

std::optional<std::string> VornDHtmlTextToNormalText(std::string_view xmlText) {
  static const TextPattern tag("</?[%w_:]+[^>]*>");
  auto match = tag.find(xmlText);
  if (!match) return {};
  std::string plain;
  std::size_t from = 0;
  for (; match; match = tag.find(xmlText, from)) {
    std::string_view between = xmlText.substr(from, match->begin - from);
    // White space alone between two tags is dropped, so "<b>A</b> <i>B</i>" gives "AB"; other text
    // keeps its spaces.
    if (!std::ranges::all_of(between, ascii::isSpace)) plain += decoded(std::string(between));
    from = match->end;
  }
  return plain;
}

// ---- names of players

namespace {

// An empty abbreviation gives an empty text rather than "()".
std::string tagOf(const std::string& abbr) { return abbr.empty() ? "" : "(" + abbr + ")"; }

std::string coloured(const std::string& html, const std::string& color) {
  return html.empty() ? "" : VornDFormatHtml(html, "<font color=\"" + color + "\">", "</font>");
}

}  // namespace

std::string VornDWrapAllianceName(const std::string& allianceAbbr,
                                  const std::optional<std::string>& nickName) {
  std::string tag = tagOf(allianceAbbr);
  return VornDHtmlEscape(nickName ? _q(tag) + *nickName : tag);
}

std::string VornDWrapAllianceNameHtml(const std::string& allianceAbbr,
                                      const std::optional<std::string>& nickName,
                                      const std::string& color1, const std::string& color2) {
  std::string tag = VornDHtmlEscape(tagOf(allianceAbbr));
  // Both parts are escaped before the font tags go around them, since escaping afterwards would
  // turn the tags into visible text.
  return coloured(tag.empty() ? tag : _q(tag), color1) +
         coloured(VornDHtmlEscape(nickName.value_or("")), color2);
}
