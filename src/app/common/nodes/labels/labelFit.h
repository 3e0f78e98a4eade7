// Labels made to fit: texts differ in length from language to language, their places don't.
// Screens call these right after they have set a text, also for the next text of the same label:
// each fit begins with the scale and size that the label had before the first one.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/view.h"
#include "engine/text/text.h"

// ---- labels as large as their texts

// Wraps the label at the width, by default its own, and gives it the height of its text, with
// `fixValue` more if `needFix` is set. Gives the text's height.
double VornDGetAutoHeightLabel(Text& label, std::optional<double> width = {}, bool needFix = false,
                               double fixValue = 10);
// The same by measure: the label's area becomes that of its text, somewhat larger with `hackSize`.
// Gives the area's height.
double VornDGetAutoHeightLabelNew(Text& label, std::optional<double> width = {},
                                  bool isHtml = false, bool hackSize = false);
double VornDGetTextHeight(std::string_view content, double width, TextStyle textInfo = {});
// Puts the label on one line. Returns its width in points.
double VornDGetAutoWidthLabel(Text& label, bool isHtml = false);
// A fixed box, whatever the text.
void VornDCustomSizeLabel(Text& label, double width, double height);

// ---- one line, scaled

// Scales the node down to the width, or back to 1. Gives the scale.
double VornDAutoScaleLabel(Node* label, double fixwidth);
// Scales all these labels alike, so that together they are no wider than `maxWidth`.
double VornDAutoScaleLabelTab(const std::vector<Node*>& tabLabel, double maxWidth);
// Squeezes the text into the width, by default the label's own. With `isIsotropic` it is as high as
// wide, also where it fits.
void VornDSingleLineScale(Text& label, std::optional<double> width = {}, bool isIsotropic = false);
// The same, only for a text without spaces.
void VornDSingleLineForSingleWord(Text& label, std::optional<double> width = {});

// ---- several lines

// Texts of the running language have no spaces between words.
bool isWrittenWithoutSpaces();

struct MultiLineFit {
  std::optional<double> width = {};  // by default the label's own
  double padding = 10;               // beside a word that is wider
  std::optional<double> tempHeight = {};
  bool isIsotropic = false;
  std::optional<double> maxHeight = {};
};
// Wraps the text between words only. When a word is wider than the label, squeezes all lines.
void VornDMultiLineFitWithoutAutoFit(Text& label, const MultiLineFit& fit = {});
// Gives the label the class autoFitLabel and sets its text anew. `padding` and `isIsotropic` have a
// meaning only where labels are squeezed: they are taken so that all fits are called alike.
void VornDMultiLineFit(Text& label, std::optional<double> width = {},
                       std::optional<double> padding = {}, std::optional<double> tempHeight = {},
                       bool isIsotropic = false);
// Widens the area in the proportions of the box until the text fits, and scales it back.
void VornDAutoLabelSize(Text& label, double width, std::optional<double> height = {},
                        bool isHtml = false);

// A label that fits its text into a box, by default its own: it wraps between words, and takes
// smaller letters when there is no room for all lines or the longest word.
class autoFitLabel : public View {
 public:
  void ctor(const Args& size) override;  // width, height
  void setAutoFitString(const std::string& text);
  void setFitSize(Size size) { size_ = size; }

 private:
  Text& label() const { return static_cast<Text&>(node()); }
  Size size_;
  double fontSize_ = 0;  // of a text that fits
};

// The label's autoFitLabel, made at the first call; a size given later is the new one.
Handle<autoFitLabel> VornDAutoFitLabel(Text& label, std::optional<double> with = {},
                                       std::optional<double> height = {});
// Does nothing for a label that has no such class.
void VornDSetAutoFitLabelString(Text& label, const std::string& str);
