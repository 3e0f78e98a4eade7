#include "app/facade/army/heroWay.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/constdef/city/buildDef.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/city/cityBase.h"
#include "app/state/city/cityltCtrl.h"
#include "app/state/heroes/heroRead.h"

// Names the castle level that unlocks something. If the castle has reached `lv` already without
// unlocking it, that is its next level. Empty if the castle can't grow further.
static std::string castleBringing(int lv) {
  const int next = playerCity().getCastleLv() + 1;
  const int most = cityltCtrl::buildAttr(BUILDID::CASTLE, BUILD_ATTR::MAXLV).integer();
  if (next > most) return "";
  return i18n("common_text_334",
              {{"name", buildDescribeRead::getName(BUILDID::CASTLE)}, {"lv", std::max(next, lv)}});
}

std::string heroWay(HeroId heroId) { return castleBringing(heroRead::getCastleLv(heroId)); }

std::string starWay(int star) { return castleBringing(heroRead::getCastleLvOfStar(star)); }
