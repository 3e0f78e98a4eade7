#include "app/facade/army/heroWay.h"

#include "app/common/language/i18n.h"
#include "app/constdef/city/buildDef.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/heroes/heroRead.h"

std::string heroWay(HeroId heroId) {
  return i18n("common_text_334", {{"name", buildDescribeRead::getName(BUILDID::CASTLE)},
                                  {"lv", heroRead::getCastleLv(heroId)}});
}
