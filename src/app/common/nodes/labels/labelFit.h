// Fits labels into their places, because the length of a text depends on the language. Screens call
// these functions every time they have set a label's text: each fit starts from the scale and size
// that the label had before its first fit.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/view.h"
#include "engine/text/text.h"

// ---- labels as large as their texts

// Wraps the label at the width, by default its own, and sets its height to that of its text, plus
// `fixValue` if `needFix` is set. Returns the text's height.
double VornDGetAutoHeightLabel(Text& label, std::optional<double> width = {}, bool needFix = false,
                               double fixValue = 10);
// Wraps the label at the width, by default its own, and sets its area to the measured size of its
// text, slightly larger with `hackSize`. Returns the area's height.
double VornDGetAutoHeightLabelNew(Text& label, std::optional<double> width = {},
                                  bool isHtml = false, bool hackSize = false);
double VornDGetTextHeight(std::string_view content, double width, TextStyle textInfo = {});
// Puts the label on one line. Returns its width in points.
double VornDGetAutoWidthLabel(Text& label, bool isHtml = false);
// Gives the label a fixed box, whatever its text.
void VornDCustomSizeLabel(Text& label, double width, double height);

// ---- one line, scaled

// Scales the node down to the width, or back to 1 if it fits. Returns the scale.
double VornDAutoScaleLabel(Node* label, double fixwidth);
// Scales all these labels alike, so that together they are no wider than `maxWidth`.
double VornDAutoScaleLabelTab(const std::vector<Node*>& tabLabel, double maxWidth);
// Puts the text on one line and squeezes it into the width, by default the label's own. With
// `isIsotropic` the height gets the same scale.
void VornDSingleLineScale(Text& label, std::optional<double> width = {}, bool isIsotropic = false);
// Like `VornDSingleLineScale`, but leaves a text with spaces unchanged.
void VornDSingleLineForSingleWord(Text& label, std::optional<double> width = {});

// ---- several lines

// Whether the current language is Chinese or Thai. Japanese doesn't count.
bool isWrittenWithoutSpaces();

struct MultiLineFit {
  std::optional<double> width = {};  // by default the label's own
  double padding = 10;               // added to the width of a word that is too long
  std::optional<double> tempHeight = {};
  bool isIsotropic = false;
  std::optional<double> maxHeight = {};
};
// Wraps the text between words only. When a word is wider than the label, squeezes all lines.
void VornDMultiLineFitWithoutAutoFit(Text& label, const MultiLineFit& fit = {});
// Fits the text into a box, by default as large as the label. `padding` and `isIsotropic` are
// ignored; they are there so that all fits are called alike.
void VornDMultiLineFit(Text& label, std::optional<double> width = {},
                       std::optional<double> padding = {}, std::optional<double> tempHeight = {},
                       bool isIsotropic = false);
// Enlarges the label's area, in the proportions of the box, until the text fits, and then scales
// the label down to the box.
void VornDAutoLabelSize(Text& label, double width, std::optional<double> height = {},
                        bool isHtml = false);

// A label that fits its text into a box, by default its own: it wraps between words, and uses
// smaller letters when there is no room for all lines or the longest word.
class autoFitLabel : public View {
 public:
  void ctor(const Args& size) override;  // width, height
  void setAutoFitString(const std::string& text);
  void setFitSize(Size size) { size_ = size; }

 private:
  Text& label() const { return static_cast<Text&>(node()); }
  Size size_;
  double fontSize_ = 0;  // the font size before fitting
};

// Returns the label's autoFitLabel, made at the first call. A size that is given later replaces the
// previous one.
Handle<autoFitLabel> VornDAutoFitLabel(Text& label, std::optional<double> with = {},
                                       std::optional<double> height = {});
// Does nothing for a label without an autoFitLabel.
void VornDSetAutoFitLabelString(Text& label, const std::string& str);
