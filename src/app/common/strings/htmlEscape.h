// Escapes texts for markup, and back. Everything that players write is escaped before it is placed
// between tags.
#pragma once

#include <string>
#include <string_view>

// Undoes one level of entities.
std::string VornDNormalEscape(std::string_view text);
// For texts from outside the client. Escaping twice has no further effect.
std::string VornDHtmlEscape(std::string_view text);
// For templates: leaves the placeholders {name} and {/name} intact.
std::string VornDHtmlSpecialEscape(std::string_view text);
