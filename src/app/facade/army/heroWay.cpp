#include "app/facade/army/heroWay.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/constdef/city/buildDef.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/heroes/heroRead.h"

static std::string castleWithLevel(int lv) {
  return i18n("common_text_334",
              {{"name", buildDescribeRead::getName(BUILDID::CASTLE)}, {"lv", lv}});
}

std::string heroWay(HeroId heroId) { return castleWithLevel(heroRead::getCastleLv(heroId)); }

std::string starWay(int star) {
  const int next = playerCity().getCastleLv() + 1;
  const int most = cityltCtrl::buildAttr(BUILDID::CASTLE, BUILD_ATTR::MAXLV).integer();
  return next > most ? "" : castleWithLevel(std::max(next, heroRead::getCastleLvOfStar(star)));
}
