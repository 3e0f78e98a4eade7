// The second edition: the entries are closer together, on the page of a book, and there is no flag.
#include "app/common/language/mirroring.h"
#include "app/common/rules/planeGeometry.h"
#include "app/game/alliance/allianceManagement/allianceManageView.h"
#include "engine/scene/stage.h"

namespace {

constexpr double kLowScreen = 960, kTallScreen = 1250;
constexpr double kTitleHeight = 101;
constexpr double kLowScale = 0.8, kLowShift = -70, kMirroredShift = 80;  // the book on low screens
constexpr double kBookRim = 50;

class zym_allianceManageView : public allianceManageView {
 protected:
  void showFlag() override {}
  double columnX(int column) const override { return 470 - 160 * column; }

  void initUI() override {
    const Display& screen = Stage::get().display();
    Node& book = node().at("FNoChange_scale_Center_Image_shu");
    // The pen points at the foot of the page.
    Point foot{screen.width / 4, screen.height / 2 - (book.height() - kBookRim) / 2};
    node().at("Center_Image_pen").setRotation(180 - VornDGetAngleByPos({screen.width, 0}, foot));

    bool isLow = screen.height <= kLowScreen;
    if (isLow || screen.height > kTallScreen) book.setY((screen.height - kTitleHeight) / 2);
    node().at("Center_Image_pen").setVisible(!isLow);  // the pen would cover the captions
    if (!isLow) return;
    book.setScale(kLowScale);
    book.setX(book.x() + kLowShift);
    if (!VornDFIsRA()) return;
    book.setScaleX(-kLowScale);
    book.setX(book.x() + kMirroredShift);
  }
};
VIEW_OVERLAY(allianceManageView);

}  // namespace
