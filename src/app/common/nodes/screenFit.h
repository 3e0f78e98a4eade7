// Fitting of layouts to the height of the screen. The words of a child's name say how: "Top",
// "Center", "Size", "Tile"; the adapt config of a node says more.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/node.h"

inline constexpr double kDesignHeight = 960;

// The words of a node's name, split at every "_".
std::vector<std::string_view> nameWords(std::string_view name);

// Fits the direct children of a node (of its layout root, when it has one) that was designed for
// that height. `screen` names the screen whose advert takes room. Call once, when the node is made.
void VornDDeviceFitOffset(Node& target, std::string_view screen = {},
                          double designHeight = kDesignHeight);
// The same, then the adapt config of every node below.
void VornDDeviceFitOffsetEx(Node& target, std::string_view screen = {},
                            double designHeight = kDesignHeight);
// For a view that is no panel: makes it as large as the screen and fits its children.
void fillScreen(Node& view);
// Applies the node's own adapt config, if it has one.
void VornDParseCustomAdapt(Node& node);
// Lets an image repeat its picture; other nodes stay as they are.
void setTiled(Node& node);
// Runs the function on every node below, each before its children.
void VornDDoSomethingRecursive(Node& node, const Fn<void(Node&)>& function);

// Whether a touch on the node lies within the scroll view: list cells ignore
// touches where they have been scrolled out of view. Always true while a guide runs.
struct Touch;
bool VornDIsNodeVisibleOnScroll(const Node& node, const Node* scroll, const Touch& touch);
bool VornDIsGameGuide();

// What the screen is higher than a design of that height.
double VornDGetDeltaFitHeight(double designH = 960);
// Adds that difference to the node's height, or to its y; `isInverse` takes it away.
void VornDAdjustFitHeight(Node& node, bool isInverse = false, double designH = 960);
void VornDAdjustFitPos(Node& node, bool isInverse = false, double designH = 960);
void VornDAdjustFitHeightArray(const std::vector<Node*>& nodes, bool isInverse = false,
                               double designH = 960);
void VornDAdjustFitPosArray(const std::vector<Node*>& nodes, bool isInverse = false,
                            double designH = 960);
