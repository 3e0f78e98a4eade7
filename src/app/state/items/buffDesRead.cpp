#include "app/state/items/buffDesRead.h"

#include "app/common/language/valueTexts.h"
#include "app/common/strings/numberText.h"
#include "app/state/base/configTable.h"

namespace {

const ConfigTable buffs("buff");

}  // namespace

// Values are per mille unless they are counts.
buffDesRead::TitleAndValue buffDesRead::getTitleAndValue(BuffId buffId, const Value& value) {
  bool isCount = buffs.value(buffId, "isCount").isTrue();
  double number = isCount ? value.num() : value.num() / 10;
  std::string count = (number > 0 ? "+" : "") + thousandsText(number);
  return {getTitleBase(buffId), isCount ? leftToRight(count) : percentText(number, true)};
}

std::string buffDesRead::getTitleBase(BuffId buffId) { return configText("buff_title_", buffId); }

int buffDesRead::getBuffType(BuffId buffId) { return buffs.value(buffId, "type").integer(3); }
