// Aids for developers and testers.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"
#include "engine/scene/node.h"
#include "engine/widgets/button.h"

// Whether screens show what only developers need: on the desktop, in beta builds, and while the
// player has the developer mode on.
bool VornDIsDebug();

// Writes a value to the log, between two lines.
void VornDPrint(const Value& param, std::string_view text = {});
// The same for the memory that the client uses.
void VornDShowMemoryInfo();
// Names the panel that opened or closed last in a corner of the main scene.
void VornDShowCurrentViewName(std::string_view viewName, bool isOpen, std::string_view layout = {});
// Shows the detail of a battle: on phones in the web view for tests.
void VornDShowFightDetail(const std::string& detail);

// Takes a changed resource from a developer's machine ("layouts/city/castle") and shows it at once,
// on phones with a debug build. Its SHA-256 must be the one that the developer gives.
void VornDUpdateTest(const std::string& address, const std::string& moduleName,
                     const std::string& expectedDigest);

// For developers: on the desktop, or anywhere with `forceShow`; else null.
Button* VornDTestButton(Node& parent, const Fn<void()>& fun = {}, bool forceShow = false);
