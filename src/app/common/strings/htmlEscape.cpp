/*
 * Swaps six markup characters for entities and back through one table, so both directions agree.
 * The shared helper escaped() asks a predicate which positions keep their character.
 * VornDHtmlEscape unescapes its text before that, VornDHtmlSpecialEscape doesn't.
 */
#include "app/common/strings/htmlEscape.h"

namespace {

struct Entity {
  char character;
  std::string_view name;
};
constexpr Entity kEntities[] = {{'<', "&lt;"},    {'>', "&gt;"},   {'"', "&quot;"},
                                {'\'', "&#039;"}, {'/', "&#047;"}, {'&', "&amp;"}};

template <class Stays>
std::string escaped(std::string_view text, Stays stays) {
  std::string out;
  for (std::size_t i = 0; i < text.size(); ++i) {
    const Entity* found = nullptr;
    for (const Entity& entity : kEntities) {
      if (entity.character == text[i]) found = &entity;
    }
    if (found && !stays(i)) {
      out += found->name;
    } else {
      out += text[i];
    }
  }
  return out;
}

}  // namespace

std::string VornDNormalEscape(std::string_view text) {
  std::string out;
  while (!text.empty()) {
    std::size_t length = 1;
    char character = text[0];
    for (const Entity& entity : kEntities) {
      if (!text.starts_with(entity.name)) continue;
      character = entity.character;
      length = entity.name.size();
    }
    out += character;
    text.remove_prefix(length);
  }
  return out;
}

std::string VornDHtmlEscape(std::string_view text) {
  // Unescaping first lets "<" and "&lt;" both end as "&lt;"; otherwise the second would become
  // "&amp;lt;".
  return escaped(VornDNormalEscape(text), [](std::size_t) { return false; });
}

std::string VornDHtmlSpecialEscape(std::string_view text) {
  // The slash of {/b} stays, while a/b becomes a&#047;b. Testing i first keeps text[i - 1] within
  // the text.
  return escaped(text, [text](std::size_t i) { return text[i] == '/' && i && text[i - 1] == '{'; });
}
