// What a mail is called, and what it says.
#pragma once

#include <string>

#include "app/state/battles/mailMgr.h"

namespace mailTexts {

bool isReport(const Mail& mail);     // whether the mail reports a battle
bool hasFought(const Mail& mail);    // whether the player took part in the battle
bool isOwnAttack(const Mail& mail);  // whether the report is about an attack by the player
bool isInvitation(const Mail& mail);
std::string nameOf(const Value& side);

std::string title(const Mail& mail);
std::string text(const Mail& mail);  // the mail's text, without the goods that it lists
std::string picture(const Mail& mail);

}  // namespace mailTexts
