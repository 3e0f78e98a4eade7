// How screens are opened: by name, made but not yet shown. The caller fills the panel with
// `initData` and calls `show`.
#pragma once

#include <string>
#include <string_view>

#include "app/common/panels/basePanel.h"

// A new instance of the class, or its pooled one. `layout` takes the place of the class's own
// layout. Without a class of that name: a handle that tests false, over an empty panel.
Handle<basePanel> VornDCreatePanel(std::string_view className, std::string_view layout = {},
                                   const Args& params = {});
// Makes a panel, hands `data` to its `initData` and shows it: openPanel("itemDetailView", {group}).
Handle<basePanel> openPanel(std::string_view className, const Args& data = {});
// A new instance, after removing an open panel of that class.
Handle<basePanel> VornDCreateUinquePanel(std::string_view className, std::string_view layout = {},
                                         const Args& params = {});
Handle<basePanel> VornDCreatePanelByFixName(std::string_view className);
// The class over a node that stands already, usually the clone of a template.
Handle<View> VornDCreatePanelByCloneNode(const Ref<Node>& node, std::string_view className);

// Plain panels over a layout, for what needs no class of its own.
Handle<basePanel> VornDCreateBasePanel(std::string_view layout);
// `isNotScale` stands in the panel's field of that name.
Handle<basePanelEx> VornDCreateScalePanel(std::string_view layout, bool isNotScale = false);
Handle<basePanel> VornDCreateCloneBasePanel(const Ref<Node>& node, std::string_view className);

// A layout's nodes without a view; null, and a note, when there is no such layout.
Ref<Node> VornDCreateCSBNode(std::string_view layout);
Ref<Node> VornDCreateCSBNodeEx(std::string_view layout, double designHeight = 960);
// The layout for short screens: in the second edition, below the threshold, "<name>_Pad" if it
// exists.
std::string VornDGetCsbNameForPad(std::string_view layout, double threholdHeight = 960);
