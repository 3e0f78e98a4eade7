// Texts of the running language, filled and styled at once, for labels in markup mode.
//
//   i18n_html("common_text_155", {{"member", 5}, {"total", 9}}, {{"member", red}, {"__default",
//   gray}})
//
// Styles are those of markupText.h; `__default` is that of the whole text. The text itself is
// escaped, the values aren't: they may hold tags, and what a player wrote goes through
// VornDHtmlEscape first.
#pragma once

#include <string>
#include <string_view>

#include "app/common/language/i18n.h"
#include "engine/base/value.h"

// Each value in the style of its name. Without styles the plain text, unescaped.
std::string i18n_html(std::string_view key, const Table& data = {});
std::string i18n_html(std::string_view key, const Table& data, const Table& styles);

// Styles by their ids (FontStyleDef): `data` holds an i18n_wrap for each name. One without a value
// styles what stands between {name} and {/name}.
std::string i18n_html_new(std::string_view key, const Table& data = {});
Table i18n_wrap(const Value& value, const Value& styleId = {});
void i18n_wrap_mValue(Table list, const Value& value);
void i18n_wrap_mStyle(Table list, const Value& styleId);

// Each style takes what stands between {name} and {/name}. `stylesWithData` holds {value, color}
// with a style as `color`, white without one; `imageData` holds tags that stand as they are.
// Without styles the plain text.
std::string i18n_embed_html(std::string_view key, const Value& styles = {},
                            const Value& stylesWithData = {}, const Value& imageData = {});
