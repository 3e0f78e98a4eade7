#include "app/game/city/research/warTechnologyScrollLine.h"
#include "app/state/city/technologyCtrl.h"
#include "engine/scene/action.h"

namespace {

constexpr int kLitZ = 2, kGrowingZ = 1;
constexpr double kOnePiece = 2, kEachPiece = 1;  // seconds

// A line of the second edition: a copy of a template in the tree's layout, which includes the parts
// that light up.
class zym_warTechnologyScrollLine : public warTechnologyScrollLine {
 public:
  void ctor(const Args&) override { light_->setVisible(false); }

 protected:
  void addLine(bool isLit, DrawNode*, DrawNode*) override {
    light_->setVisible(isLit);
    if (isLit) node().setZ(kLitZ);
  }
  bool becomesLit() const override {
    const auto technology = module<technologyCtrl>().getTechnoDataByID(way_.id, way_.type);
    return technology && technology->isOpened();
  }
  void addHightlight() override {
    std::vector<Node*> pieces;
    while (Node* piece = light_->child("Image_light_" + std::to_string(pieces.size() + 1)))
      pieces.push_back(piece);
    light_->setVisible(true);
    node().setZ(kGrowingZ);
    const double seconds = pieces.size() == 1 ? kOnePiece : kEachPiece;
    for (std::size_t i = 0; i < pieces.size(); ++i) {
      const double width = pieces[i]->scaleX(), height = pieces[i]->scaleY();
      pieces[i]->setScaleX(0);
      std::vector<Action> grow{delay(i * seconds), scaleTo(seconds, width, height)};
      if (i + 1 == pieces.size()) grow.push_back([this] { node().setZ(kLitZ); });
      pieces[i]->run(sequence(std::move(grow)));
    }
  }

 private:
  Child<Node> light_{this, "FNoChange_IncludeSelf_Node_lightLine"};
};
VIEW_OVERLAY(warTechnologyScrollLine);

}  // namespace
