#include "app/game/army/troops/eliteSoldiersDef.h"

#include "app/common/device/optionalFiles.h"
#include "app/constdef/definition.h"

namespace {

struct Figure {
  std::string_view file;
  double scale;
  Point offset;
};
constexpr auto config = definitionMap<int, Figure>({
    {6, {"spine/soldiers/jingling01.json", 1, {0, 0}}},
    {7, {"spine/soldiers/jingling02.json", 0.7, {0, -65}}},
    {8, {"spine/soldiers/jingling03.json", 1, {70, -55}}},
    {9, {"spine/soldiers/jingling04.json", 1, {20, -35}}},
    {10, {"spine/soldiers/jingling05.json", 0.85, {50, -40}}},
});

}  // namespace

eliteSoldiersDef::Spine eliteSoldiersDef::getSpineByLv(int lv) {
  const Figure* figure = config.find(lv);
  if (!figure || !VornDIsFileExistByKey("soldiers")) return {};
  Ref<Skeleton> spine = make<Skeleton>(figure->file);
  spine->setPosition(figure->offset);
  // A picture that is generated from the figure's name is centred already, so it doesn't need the
  // offset.
  if (Node* picture = spine->child("picture")) picture->setX(picture->x() - figure->offset.x);
  return {spine, figure->scale};
}
