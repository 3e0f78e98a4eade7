/*
 * Stacks rows of a title and a value in a holder, using the holder's child count as the row
 * number.
 */
#include "app/facade/army/infoRows.h"

#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/labelFit.h"
#include "engine/layout/layout.h"
#include "engine/text/text.h"

namespace {

constexpr double kStep = 56;
constexpr double kMargin = 20;

}  // namespace

void addInfoRow(Node& holder, const std::string& title, const std::string& value, double width) {
  Ref<Node> row = loadLayout("infoRow");
  row->setSize(width, row->height());
  Node* ground = &row->at("Image_bg");
  ground->setSize(width, ground->height());
  ground->setX(width / 2);
  auto* name = &row->at<Text>("Text_title");
  auto* number = &row->at<Text>("Text_value");
  name->setText(title);
  number->setText(value);
  name->setX(VornDFPosXForRight(kMargin, width));
  number->setX(VornDFPosXForRight(width - kMargin, width));
  // The value is set first because its width limits the title: with width 540 and a value 100
  // wide, the title gets 540 - 60 - 100 = 380.
  VornDAutoScaleLabel(name, width - 3 * kMargin - number->width());
  row->setAnchor(0.5, 1);
  // Every child counts as a row, so with two children the new row goes to -112.
  row->setPosition(0, -double(holder.children().size()) * kStep);
  holder.addChild(row);
}
