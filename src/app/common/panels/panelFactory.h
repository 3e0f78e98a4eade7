// Creates screens by name. The caller passes data to the new panel with `initData`, then calls
// `show`.
#pragma once

#include <string>
#include <string_view>

#include "app/common/panels/basePanel.h"

// Creates an instance of the class, or returns the pooled one. `layout` replaces the class's own
// layout. If there is no such class, the handle holds an empty panel and tests false.
Handle<basePanel> VornDCreatePanel(std::string_view className, std::string_view layout = {},
                                   const Args& params = {});
// Makes a panel, hands `data` to its `initData` and shows it: openPanel("itemDetailView", {group}).
Handle<basePanel> openPanel(std::string_view className, const Args& data = {});
// Removes an open panel of that class, then creates a new one.
Handle<basePanel> VornDCreateUinquePanel(std::string_view className, std::string_view layout = {},
                                         const Args& params = {});
Handle<basePanel> VornDCreatePanelByFixName(std::string_view className);
// Attaches a view of the class to an existing node, usually the clone of a template.
Handle<View> VornDCreatePanelByCloneNode(const Ref<Node>& node, std::string_view className);

// Create plain panels from a layout, for screens that need no class of their own.
Handle<basePanel> VornDCreateBasePanel(std::string_view layout);
// `isNotScale` has no effect: nothing reads the field that it sets.
Handle<basePanelEx> VornDCreateScalePanel(std::string_view layout, bool isNotScale = false);
Handle<basePanel> VornDCreateCloneBasePanel(const Ref<Node>& node, std::string_view className);

// Loads a layout's nodes without a view. Logs and returns null if there is no such layout.
Ref<Node> VornDCreateCSBNode(std::string_view layout);
Ref<Node> VornDCreateCSBNodeEx(std::string_view layout, double designHeight = 960);
// The layout to load: usually `layout` itself. In the second edition, screens lower than the
// threshold use "<layout>_Pad" if it exists.
std::string VornDGetCsbNameForPad(std::string_view layout, double threholdHeight = 960);
