// Single requests apart from the game server, with answers in JSON.
#pragma once

#include <string>

#include "engine/base/value.h"

// What hears of an answer: its decoded body, nothing when that is no JSON.
using HttpAnswerHandler = Fn<void(const Value& answer)>;

// `postDataInfo` is a record of form fields, or the body as a text. The error handler gets the
// server's status, or "failed" when no answer came.
void VornDHttpRequest(HttpAnswerHandler callBack, const std::string& url,
                      const std::string& method = "GET", const Value& postDataInfo = {},
                      Fn<void(const Value& reason)> errCallBack = {});
// Half as patient, and only "POST" in capitals has a body.
void VornDHttpRequestSpecial(HttpAnswerHandler callBack, const std::string& url,
                             const std::string& method = "GET", const Value& postDataInfo = {},
                             Fn<void()> errCallBack = {});
