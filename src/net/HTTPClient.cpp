/*
 * Posts JSON messages and turns each reply into handler calls and one callback. Send wraps the
 * text and freezes it in an Attempt, which Post delivers; the completion decodes the body and
 * queues Response, which passes the messages to ProcMsg. A failure ends in Fail, which hands a
 * resend action to the retry hook or else reports kNetworkError. Since an Attempt is never
 * changed, a resend has the same id, token and bytes.
 */
#include "net/HTTPClient.h"

#include <utility>

#include "framework/Container.h"
#include "framework/Global.h"
#include "framework/Json.h"
#include "framework/Logger.h"
#include "platform/Clock.h"
#include "platform/Http.h"

namespace ZU {

// What one try to deliver a request needs; the next try takes it over as it is.
struct HTTPClient::Attempt {
  // The session is the one at Send. A resend keeps it, so events stay dropped if DropEvents was
  // called in between.
  int32_t id, session;
  std::string data;
  bool isZUE;
  int32_t timeout;
  RequestCallback cb;
  RetryHook cbRetry;
};

struct HTTPClient::Reply {
  int status = 0;
  size_t length = 0;
  Value messages;
  std::string error;
};

HTTPClient::HTTPClient(MessageHandler handler, std::string url)
    : handler_(std::move(handler)), url_(std::move(url)) {
  CreateSeqToken();
}

void HTTPClient::CreateSeqToken() {
  // Later sends share this token until the next call; an Attempt that waits for its resend keeps
  // the one in its text.
  seqToken_ = Platform::Clock::UtcMillis() + Platform::Clock::kEpochMillis;
}

void HTTPClient::Send(const std::string& json, RequestCallback cb, bool isZUE, int32_t timeout,
                      RetryHook cbRetry) {
  // Must come before cb is moved into the Attempt below.
  const int32_t id = msgRequest_.GetRequestID(cb);
  std::string text = "[{\"seq\":" + std::to_string(id) + ",";
  if (isUseSeqToken_) text += "\"seqToken\":" + std::to_string(seqToken_) + ",";
  // Skips the object's opening brace, which the prefix has written already. With id 2, {"cmd":"x"}
  // becomes [{"seq":2,"cmd":"x"}].
  text.append(json, 1);
  text += "]";
  // Logs the size and not the text, which may hold secrets such as a token.
  LogInfo(Logger::Write("send", id, text.size()));
  if (isZUE) text = Util::ZUEEncode(text);
  Post(std::make_shared<Attempt>(id, session_, std::move(text), isZUE, timeout, std::move(cb),
                                 std::move(cbRetry)));
}

void HTTPClient::Post(std::shared_ptr<const Attempt> attempt) {
  LogInfo(Logger::Write("HTTP.POST: " + url_));
  Platform::HttpRequest request;
  request.url = url_;
  request.method = "POST";
  request.headers = {{"Content-Type", attempt->isZUE ? "application/octet-stream"
                                                     : "application/json; charset=UTF-8"}};
  // Copied, not moved, because a resend needs the bytes again.
  request.body = attempt->data;
  auto call = Platform::HttpSend(
      std::move(request), [self = shared_from_this(), attempt](Platform::HttpReply r) {
        auto reply = std::make_shared<Reply>();
        reply->status = r.status;
        reply->length = r.body.size();
        reply->error = std::move(r.error);
        if (reply->error.empty() && r.status == 200) {
          try {
            std::string body = std::move(r.body);
            if (attempt->isZUE) body = Util::ZUEDecode(std::move(body));
            reply->messages = Util::JsonDecode(Util::Utf8Decode(std::move(body)));
            if (!reply->messages.isList()) reply->error = "the reply is no list of messages";
          } catch (...) {
            reply->error = CurrentErrorText();
          }
        } else if (reply->error.empty()) {
          reply->error = "status " + std::to_string(r.status);
        }
        // Failures take this way too, so Response alone decides between answer and failure.
        Global::PushTask([self, attempt, reply] { self->Response(*attempt, *reply); });
      });
  if (isUseCustomTimeout_)
    // Does nothing to a request that has ended, whatever runs under its id by then.
    Global::PushTimeout(attempt->timeout < 0 ? timeout_ : attempt->timeout,
                        [call]() mutable { call.Abort(); });
}

void HTTPClient::Response(const Attempt& attempt, const Reply& reply) {
  LogInfo(Logger::Write("recv", reply.status, reply.length));
  const Value* err = nullptr;  // of the first answer; the request has only one
  try {
    if (!reply.error.empty()) throw ValueError(reply.error);
    for (const Value& msg : reply.messages.AsList()) {
      if (!msg.isMap() && !msg.isNull()) throw ValueError("a message is no object");
      const Value* answer = ProcMsg(msg, attempt.session);
      if (!err) err = answer;
    }
    // Or the request would be waited for without end.
    if (attempt.cb && !err) throw ValueError("the reply holds no answer");
  } catch (...) {
    LogError(Logger::Write("error", "HTTP.Post", url_, CurrentErrorText()));
    // Once an answer has been found, a later bad message is only logged and the callback still
    // gets that answer.
    if (!err) return Fail(attempt);
  }
  // With a callback set, err can't be null here: the check above would have thrown and Fail would
  // have returned.
  if (attempt.cb) Guard("HTTP answer", [&] { attempt.cb(*err); });
}

void HTTPClient::Fail(const Attempt& attempt) {
  // The id isn't released on this path, since the resend uses it again. The Attempt is copied
  // because the hook may keep the action long after this call.
  if (attempt.cbRetry) {
    attempt.cbRetry([self = shared_from_this(), same = std::make_shared<const Attempt>(attempt)] {
      self->Post(same);
    });
    return;
  }
  msgRequest_.ReleaseRequestID(attempt.id);
  if (attempt.cb) attempt.cb(kNetworkError);
}

// Runs an event. The error value of an answer is left to the caller.
const Value* HTTPClient::ProcMsg(const Value& msg, int32_t session) {
  const Value* type = msg.Find("type");
  const Value* cmd = msg.Find("cmd");
  const Value* err = nullptr;
  Guard("ProcMsg Exception: ", [&] {
    LogInfo(Logger::Write("recv", type ? *type : Value(), cmd ? *cmd : Value()));
    const std::string kind = type && type->isText() ? type->AsText() : "";
    if (kind == "evt" || kind == "ntf") {
      if (!cmd || !cmd->isText()) throw ValueError("INVALID_PROC");
      // A request sent in session 0 brings no events once DropEvents has made it 1; its answer
      // below has no such test.
      if (session != session_) return;
      const Value* param = msg.Find("param");
      // A missing param gives an empty argument list, which fits only an operation without
      // parameters.
      handler_.Invoke(MessageHandler::NameFor(kind, cmd->AsText()), param ? List{*param} : List());
    } else if (kind == "ans") {
      // An answer without seq still counts: it goes to the callback of the request that received
      // this reply.
      if (const Value* seq = msg.Find("seq")) {
        int32_t id;
        Util::CastScalar(id, *seq);
        msgRequest_.ReleaseRequestID(id);
      }
      // An err of null is an answer and yields a pointer to a null value; only a missing err is an
      // error.
      err = msg.Find("err");
      if (!err) throw ValueError("INVALID_PROC");
    } else {
      throw ValueError("INVALID_PROC");
    }
  });
  // Points into msg, so it must not outlive the reply, which the task queued in Post holds.
  return err;
}

}  // namespace ZU
