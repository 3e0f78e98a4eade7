// Single HTTP requests that don't go to the game server, with answers in JSON.
#pragma once

#include <string>

#include "engine/base/value.h"

// Receives the decoded body of an answer, or nothing when it isn't JSON.
using HttpAnswerHandler = Fn<void(const Value& answer)>;

// `postDataInfo` is a record of form fields, or the body as a text. The error handler gets the
// server's status, or "failed" when no answer came.
void VornDHttpRequest(HttpAnswerHandler callBack, const std::string& url,
                      const std::string& method = "GET", const Value& postDataInfo = {},
                      Fn<void(const Value& reason)> errCallBack = {});
// Like `VornDHttpRequest`, with half the timeout. Only the method "POST", in capitals, sends a
// body.
void VornDHttpRequestSpecial(HttpAnswerHandler callBack, const std::string& url,
                             const std::string& method = "GET", const Value& postDataInfo = {},
                             Fn<void()> errCallBack = {});
