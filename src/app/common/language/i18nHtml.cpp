/*
 * Turns styles into markup tags and lets `i18n` put them into a text as the values of its
 * placeholders. The styled variants first build a table of parameters, then fill the text, and
 * last wrap the result in the `__default` style. The text is escaped before it is filled, so the
 * tags in the values survive.
 */
#include "app/common/language/i18nHtml.h"

#include "app/common/language/markupText.h"
#include "app/constdef/FontStyleDef.h"

namespace {

const Key kDefault("__default");

// The style with that FontStyleDef id, or nothing.
Value styleOf(const Value& id) {
  const FontStyle* style = FontStyleConfig.find(id.integer(FontStyleDef::None));
  return style ? Value(Table{{"color", style->color}}) : Value();
}

// Stores two parameters: for the name "b", {b} stands for the opening tags and {/b} for the
// closing ones. Without a style both are empty.
void addRun(Table& params, std::string_view name, const Value& style) {
  TagPair tags = VornDGetOpenAndCloseTag(style);
  params.set(name, tags.open);
  params.set("/" + std::string(name), tags.close);
}

}  // namespace

std::string i18n_html(std::string_view key, const Table& data) { return i18n(key, data); }

std::string i18n_html(std::string_view key, const Table& data, const Table& styles) {
  Table params;
  for (const Table::Entry& entry : data)
    params.set(entry.key, VornDWrapHtmlTagByStyle(entry.value, styles[entry.key]));
  return VornDWrapHtmlTagByStyle(i18n(key, params, VornDHtmlEscape), styles[kDefault]);
}

std::string i18n_html_new(std::string_view key, const Table& data) {
  Table params;
  for (const auto& [name, wrap] : data) {
    // `__default` styles the whole text and is applied at the end, so it must not become a
    // placeholder.
    if (!name.isText() || name.name().empty() || name == kDefault) continue;
    Value value = wrap[1], style = styleOf(wrap[2]);
    if (value.isNothing())
      addRun(params, name.name(), style);
    else
      params.set(name, VornDWrapHtmlTagByStyle(value, style));
  }
  return VornDWrapHtmlTagByStyle(i18n(key, params, VornDHtmlSpecialEscape),
                                 styleOf(data[kDefault][2]));
}

// Entry 1 is the value and entry 2 the style id, the places that i18n_html_new reads. The setters
// take the table by value, so this relies on copies of a Table sharing their entries.
Table i18n_wrap(const Value& value, const Value& styleId) {
  Table list;
  i18n_wrap_mValue(list, value);
  i18n_wrap_mStyle(list, styleId);
  return list;
}

void i18n_wrap_mValue(Table list, const Value& value) { list.set(1, value); }
void i18n_wrap_mStyle(Table list, const Value& styleId) { list.set(2, styleId); }

std::string i18n_embed_html(std::string_view key, const Value& styles, const Value& stylesWithData,
                            const Value& imageData) {
  if (!styles.isTable()) return i18n(key);
  static const Table white{{"color", "#ffffff"}};
  Table params;
  for (const auto& [name, style] : styles.table())
    if (name != kDefault) addRun(params, name.text(), style);
  for (const auto& [name, entry] : stylesWithData.table()) {
    Value style = entry["color"];
    params.set(name, VornDWrapHtmlTagByStyle(entry["value"], style.isTrue() ? style : white));
  }
  // Goes last, so an image replaces a style of the same name.
  for (const auto& [name, image] : imageData.table()) params.set(name, image);
  return VornDWrapHtmlTagByStyle(i18n(key, params, VornDHtmlSpecialEscape), styles[kDefault]);
}
