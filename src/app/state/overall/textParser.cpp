#include "app/state/overall/textParser.h"

#include "app/common/language/directionMarks.h"
#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/strings/htmlEscape.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/textParserDef.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/collegeDesRead.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/heroes/petDesRead.h"
#include "app/state/items/equipDesRead.h"
#include "app/state/overall/publicRead.h"
#include "app/state/shop/rechargeRead.h"
#include "engine/system/clock.h"

namespace {

std::string textOf(int type, const Value& given) {
  using namespace gTextAttrType;
  Value id = given.isTable() ? given["id"] : given;
  switch (type) {
    case textkey:
      return i18n(given.text());
    case numbert:
      return thousandsText(given);
    case item:
      return publicRead::getName(id);
    case itemcount:
      return publicRead::getName(id) + " x" + given["count"].text();
    case itemcount_t:
      return publicRead::getName(id) + " x" + thousandsText(given["count"]);
    case timesec:
      return VornDConvertSecondToString(given.num());
    case timeday:
      return VornDConvertSecondToStringNoMNoS(given.num());
    case timeyear:
      return _p(formatTime("%Y-%m-%d %H:%M:%S", given.num()));
    case timesys:
      return _p(formatTime("!%Y-%m-%d %H:%M:%S", given.num() + gZeroTimeZoneDiffTime()));
    case buildid:
      return buildDescribeRead::getName(id);
    case soldierid:
      return armyDesRead::getName(id);
    case technologyid:
      return collegeDesRead::getName(id);
    case petid:
      return petDesRead::getName(id);
    case rechargeid:
      return rechargeRead::getGiftName(id);
    case heroid:
    case heroid_with_quality:
      return heroRead::getHeroName(id);
    case heroquality:
      return heroRead::getHeroQuality2Word(given);
    case equipid:
    case equipid_with_quality:
      return equipDesRead::getName(id);
    case equipquality:
      return equipDesRead::getQualityName(given);
  }
  return given.text();  // plain words, names and numbers
}

}  // namespace

Table textParser::parseValues(const Table& values) {
  Table texts;
  for (auto [name, value] : values) {
    Value given = value["trid"].isNothing() ? value["trvalue"] : value["trid"];
    std::string text = value.isTable() ? textOf(value["trtype"].integer(), given) : value.text();
    texts.set(name, VornDHtmlEscape(text));
  }
  return texts;
}
