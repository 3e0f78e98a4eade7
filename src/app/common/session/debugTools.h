// Aids for developers and testers.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"
#include "engine/scene/node.h"
#include "engine/widgets/button.h"

// Whether screens show information for developers: on the desktop, in beta builds, and while the
// player's developer mode is on.
bool VornDIsDebug();

// Logs a value between two separator lines.
void VornDPrint(const Value& param, std::string_view text = {});
void VornDShowMemoryInfo();
// Shows, in a corner of the main scene, the name of the panel that has just opened or closed.
void VornDShowCurrentViewName(std::string_view viewName, bool isOpen, std::string_view layout = {});
// Shows the details of a battle; on phones, in the web view for tests.
void VornDShowFightDetail(const std::string& detail);

// Loads a changed resource ("layouts/city/castle") from a developer's machine and applies it
// immediately. Only works on phones with a debug build. The file's SHA-256 must be
// `expectedDigest`.
void VornDUpdateTest(const std::string& address, const std::string& moduleName,
                     const std::string& expectedDigest);

// Adds a test button on the desktop, or anywhere with `forceShow`; otherwise returns null.
Button* VornDTestButton(Node& parent, const Fn<void()>& fun = {}, bool forceShow = false);
