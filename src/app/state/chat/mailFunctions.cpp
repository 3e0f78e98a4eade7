#include "app/state/chat/mailFunctions.h"

#include "app/common/language/i18n.h"

std::string mailFunctions::getWrappedName(const Value& abbr, const Value& nickName,
                                          const Value& kid) {
  std::string name = nickName.text();
  if (kid.num() != 0) name += "#" + kid.text();
  return abbr.text().empty() ? name : i18n("common_text_186", {{"abbr", abbr}, {"name", name}});
}
