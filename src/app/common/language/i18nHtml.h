// Texts of the current language, filled and styled in one call, for labels in markup mode.
//
//   i18n_html("common_text_155", {{"member", 5}, {"total", 9}}, {{"member", red}, {"__default",
//   gray}})
//
// Styles are described in markupText.h; `__default` is the style of the whole text. The text itself
// is escaped, but the values aren't, as they may hold tags: pass anything that a player wrote
// through VornDHtmlEscape first.
#pragma once

#include <string>
#include <string_view>

#include "app/common/language/i18n.h"
#include "engine/base/value.h"

// Shows each value in the style that `styles` holds under the value's name. Without styles, returns
// the plain text, unescaped.
std::string i18n_html(std::string_view key, const Table& data = {});
std::string i18n_html(std::string_view key, const Table& data, const Table& styles);

// Takes styles by their ids (FontStyleDef): `data` holds an i18n_wrap for each name. A wrap without
// a value styles the text between {name} and {/name}.
std::string i18n_html_new(std::string_view key, const Table& data = {});
Table i18n_wrap(const Value& value, const Value& styleId = {});
void i18n_wrap_mValue(Table list, const Value& value);
void i18n_wrap_mStyle(Table list, const Value& styleId);

// Applies each style to the text between {name} and {/name}. `stylesWithData` holds {value, color}
// with a style as `color`, by default white; `imageData` holds tags that are inserted unchanged.
// Without styles, returns the plain text.
std::string i18n_embed_html(std::string_view key, const Value& styles = {},
                            const Value& stylesWithData = {}, const Value& imageData = {});
