// The texts of the current language, by their keys.
//   i18n("common_text_155")
//   i18n("common_text_225", {{"min", 5}})          fills {min}
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"

class I18n {
 public:
  using Escape = std::string (*)(std::string_view);

  // Returns the key itself when it has no text.
  std::string operator()(std::string_view key) const;
  // Replaces the placeholders with their values, which aren't escaped. A placeholder without a
  // value stays. Names keep their own direction of writing. `escape` is applied to the text before
  // it is filled.
  std::string operator()(std::string_view key, const Table& params, Escape escape = nullptr) const;
  bool has(std::string_view key) const;

  void reset();
  // Sets the table in which keys are looked up.
  void setOriginalData(const Table& texts);
  // Sets the table for keys that the current language lacks.
  void setFallbackData(const Table& texts);

 private:
  Value find(std::string_view key) const;

  Table texts_;
  Table fallback_;
};

extern I18n& i18n;
