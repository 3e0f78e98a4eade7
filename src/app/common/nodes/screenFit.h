// Fits layouts to the height of the screen. Words in a child's name say how ("Top", "Center",
// "Size", "Tile"), as does the field `adapt` of a node in a layout file, its adapt config.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/node.h"

inline constexpr double kDesignHeight = 960;

// The words of a node's name, split at every "_".
std::vector<std::string_view> nameWords(std::string_view name);

// Fits the direct children of a node, or of its layout root if it has one, to the screen.
// `designHeight` is the height that the layout was designed for. If the screen named `screen` has
// an advert, leaves room for the advert. Call this only once, when the node is created.
void VornDDeviceFitOffset(Node& target, std::string_view screen = {},
                          double designHeight = kDesignHeight);
// Like `VornDDeviceFitOffset`, but also applies the adapt configs of all descendants.
void VornDDeviceFitOffsetEx(Node& target, std::string_view screen = {},
                            double designHeight = kDesignHeight);
// Makes a view that isn't a panel as large as the screen and fits its children.
void fillScreen(Node& view);
// Applies the node's own adapt config, if it has one. "res={960,1136},scale={0.84,1}" scales the
// node to 0.84 on screens up to 960 points high, and evenly up to 1 on screens of 1136.
void VornDParseCustomAdapt(Node& node);
// Makes an image tile its picture; has no effect on other nodes.
void setTiled(Node& node);
// Calls the function with every descendant, parents before their children.
void VornDDoSomethingRecursive(Node& node, const Fn<void(Node&)>& function);

// Whether the touch lies within the scroll view. List cells use this to ignore touches on their
// parts that are scrolled out of view. Always true while a guide runs.
struct Touch;
bool VornDIsNodeVisibleOnScroll(const Node& node, const Node* scroll, const Touch& touch);
bool VornDIsGameGuide();

// The screen height minus the design height.
double VornDGetDeltaFitHeight(double designH = 960);
// Add the difference between the screen height and the design height to the node's height or y, or
// subtract it with `isInverse`.
void VornDAdjustFitHeight(Node& node, bool isInverse = false, double designH = 960);
void VornDAdjustFitPos(Node& node, bool isInverse = false, double designH = 960);
void VornDAdjustFitHeightArray(const std::vector<Node*>& nodes, bool isInverse = false,
                               double designH = 960);
void VornDAdjustFitPosArray(const std::vector<Node*>& nodes, bool isInverse = false,
                            double designH = 960);
