// Escapes and unescapes texts for markup. Everything that players write is escaped before it is
// placed between tags.
#pragma once

#include <string>
#include <string_view>

// Turns entities back into characters, but only once: "&amp;lt;" becomes "&lt;".
std::string VornDNormalEscape(std::string_view text);
// Escapes texts from outside the client. Escaping twice has no further effect.
std::string VornDHtmlEscape(std::string_view text);
// Escapes templates: leaves the placeholders {name} and {/name} intact.
std::string VornDHtmlSpecialEscape(std::string_view text);
