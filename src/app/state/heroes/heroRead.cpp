#include "app/state/heroes/heroRead.h"

#include "app/constdef/player/heroDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/configTable.h"
#include "engine/pictures/sprite.h"

namespace {

const ConfigTable heroes("hero"), draws("heroDraw");

constexpr int kCastleLvsPerStar = 8;

}  // namespace

Table heroRead::ids() {
  Table ids;
  for (const Table::Entry& e : heroes.rows()) ids.push(Value(e.key).num());
  return ids;
}

std::string heroRead::getHeroName(HeroId heroId) { return configText("hero_name_", heroId); }

std::string heroRead::getHeroRaiders(HeroId heroId) { return "hero_raiders_" + heroId.text(); }

int heroRead::getHeroType(HeroId heroId) { return heroes.value(heroId, "type").integer(); }

int heroRead::getCastleLv(HeroId heroId) { return heroes.value(heroId, "castleLv").integer(); }

int heroRead::starsAt(int castleLv) { return 1 + castleLv / kCastleLvsPerStar; }

int heroRead::getHeroQuality(HeroId heroId) {
  return heroes.value(heroId, "quality").integer(gHeroQuality::blue);
}

std::string heroRead::getHeroQuality2Word(const Value& quality) {
  return configText("hero_quality_", quality);
}

std::string heroRead::getHeroHead(HeroId heroId) { return "hero_head_" + heroId.text() + ".png"; }

heroRead::HeroPortrait heroRead::createHeroPortraitNode(HeroId heroId, Node& parent) {
  Ref<Sprite> portrait = make<Sprite>("hero_portrait_" + heroId.text() + ".png");
  parent.addChild(portrait);
  return {portrait, false};
}

std::string heroRead::getHeroTypeIcon(HeroId heroId) {
  switch (getHeroType(heroId)) {
    case gHeroType::HERO_DEVELOP:
      return "hero_type_working.png";
    case gHeroType::HERO_AUXILIARY:
      return "hero_type_book.png";
    default:
      return "hero_type_sword.png";
  }
}

Color heroRead::getHeroNameColorByQuality(HeroId heroId) {
  const QualityColor* color = gQualityTextColorDef.find(getHeroQuality(heroId));
  return color ? Color{color->r, color->g, color->b} : Color();
}

int heroRead::getItemIdByHeroId(HeroId heroId) {
  return heroes.value(heroId, "fragment").integer();
}

int heroRead::getBaseSkill(HeroId heroId) { return heroes.value(heroId, "skills")[1].integer(); }

Table heroRead::getAwakenSkillArray(HeroId heroId, bool isPreview) {
  const int lv = isPreview ? gHeroMaxMaxStarLevel : 1;
  Table skills;
  for (const Value& id : heroes.value(heroId, "awakenSkills").table().values())
    skills.push(Table{{"id", id}, {"lv", lv}});
  return skills;
}

double heroRead::getBasePower(HeroId heroId) { return heroes.value(heroId, "base").num(); }

Table heroRead::getDrawCost(int drawType) { return draws.value(drawType, "cost").table(); }
