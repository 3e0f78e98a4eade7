/*
 * Builds a name plate in code and fits its frame to the name.
 */
#include "app/facade/city/cityBuildName.h"

VIEW_CLASS(cityBuildName);
VIEW_SAMPLE(cityBuildName, [] { return Args{Table{{"name", "Barracks"}}}; });

namespace {

constexpr double kMargin = 34, kHeight = 32;

}  // namespace

Ref<Node> cityBuildName::makeNode(const ViewTarget& target) {
  Ref<Node> label = target.node ? target.node : make<Node>(className());
  // The Child members find the parts by these names, so both places must change together.
  label->add(make<Image>("cityname_frame_black.png"))->setName("Image_bg");
  Text* name = label->add(make<Text>("", 19));
  name->setName("Text_name");
  name->setAnchor(0.5, 0.5);
  name->setTextColor({255, 240, 205});
  return label;
}

void cityBuildName::ctor(const Args& params) {
  if (params[0].isTable()) initWithData(params[0].table());
}

void cityBuildName::initWithData(const Table& data) {
  name_->setText(data["name"].text());
  // Needs the new text to be set first: a name 80 wide gives a frame of 114 by 32.
  background_->setSize({name_->width() + kMargin, kHeight});
}
