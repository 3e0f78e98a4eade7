#include "app/facade/items/mailItemBox.h"

#include "app/state/overall/publicRead.h"
#include "engine/scene/action.h"

VIEW_CLASS(mailItemBox);
VIEW_SAMPLE(mailItemBox, [] { return Args{Table{{"id", 200101}}}; });

namespace {

constexpr double kGround = 96, kPicture = 84;

}  // namespace

Ref<Node> mailItemBox::makeNode(const ViewTarget& target) {
  Ref<Node> box = target.node ? target.node : make<Node>();
  auto add = [&](const char* name, double side) {
    Ref<Image> image = make<Image>();
    image->setName(name);
    image->setSize({side, side});
    box->addChild(image);
  };
  add("Image_bg", kGround);
  add("Image_item", kPicture);
  return box;
}

void mailItemBox::ctor(const Args& params) {
  if (params[0].isTable()) initWithData(params[0].table());
}

void mailItemBox::initWithData(const Table& item) {
  background_->setFrame(publicRead::getBg(item["id"]));
  icon_->setFrame(publicRead::getIcon(item["id"]));
}

void mailItemBox::runAnimFadeIn(double seconds) { node().run(fadeIn(seconds)); }
void mailItemBox::runAnimFadeOut(double seconds) { node().run(fadeOut(seconds)); }
