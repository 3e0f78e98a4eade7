// The texts of the running language, by their keys.
//   i18n("common_text_155")
//   i18n("common_text_225", {{"min", 5}})          fills {min}
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"

class I18n {
 public:
  using Escape = std::string (*)(std::string_view);

  // A key without a text reads as itself.
  std::string operator()(std::string_view key) const;
  // Placeholders take their values as they are; one without a value stays. Names keep their own
  // direction. `escape` is applied to the text before they are filled.
  std::string operator()(std::string_view key, const Table& params, Escape escape = nullptr) const;
  bool has(std::string_view key) const;

  void reset();
  // From now on keys are resolved from this table.
  void setOriginalData(const Table& texts);
  // What the running language lacks is taken from here.
  void setFallbackData(const Table& texts);

 private:
  Value find(std::string_view key) const;

  Table texts_;
  Table fallback_;
};

extern I18n& i18n;
