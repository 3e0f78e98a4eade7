// Texts made fit for markup, and back. Whatever a player wrote is escaped before it stands between
// tags.
#pragma once

#include <string>
#include <string_view>

// Undoes one level of entities.
std::string VornDNormalEscape(std::string_view text);
// For texts from outside; escaping twice changes nothing more.
std::string VornDHtmlEscape(std::string_view text);
// For templates: the placeholders {name} and {/name} survive.
std::string VornDHtmlSpecialEscape(std::string_view text);
