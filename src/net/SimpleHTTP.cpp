/*
 * Turns GET and POST calls into platform requests and brings the replies back. The GET forms share
 * GetRequest and Done and differ in the thread that gets the result: TaskGET is AsyncGET with the
 * callback moved on through Global::PushTask. HTTP::Post queues its callback the same way, and
 * WebClient::Send builds on it to pass each list in a reply to ProcMsg.
 */
#include "net/SimpleHTTP.h"

#include <memory>

#include "framework/Global.h"
#include "framework/Json.h"
#include "framework/Logger.h"
#include "framework/Utf8.h"
#include "platform/Http.h"

namespace ZU {
namespace {

Platform::HttpRequest GetRequest(const std::string& url, HttpHeaders hdr) {
  LogInfo("HTTP.GET: " + url);
  Platform::HttpRequest request;
  request.url = url;
  request.headers = std::move(hdr);
  request.idleTimeout = 30;
  return request;
}

SimpleHTTP Done(const std::string& url, Platform::HttpReply reply) {
  // The size has to be read before the body is moved out in the next statement.
  Logger::Write("done", url, reply.status, reply.body.size(), reply.error);
  return {reply.status, std::move(reply.body), std::move(reply.error)};
}

}  // namespace

void SimpleHTTP::AsyncGET(const std::string& url, Callback cb, HttpHeaders hdr) {
  Platform::HttpSend(
      GetRequest(url, std::move(hdr)),
      [url, cb = std::move(cb)](Platform::HttpReply reply) { cb(Done(url, std::move(reply))); });
}

void SimpleHTTP::TaskGET(const std::string& url, Callback cb, HttpHeaders hdr) {
  AsyncGET(
      url,
      [cb = std::move(cb)](SimpleHTTP result) {
        Global::PushTask([cb, result = std::move(result)]() mutable { cb(std::move(result)); });
      },
      std::move(hdr));
}

SimpleHTTP SimpleHTTP::SyncGET(const std::string& url, HttpHeaders hdr) {
  return Done(url, Platform::HttpFetch(GetRequest(url, std::move(hdr))));
}

void HTTP::Post(const std::string& url, HttpHeaders hdr, std::string data, PostCallback cb,
                double timeoutSeconds) {
  LogInfo("HTTP.POST: " + url);
  Platform::HttpRequest request;
  request.url = url;
  request.method = "POST";
  request.headers = std::move(hdr);
  request.headers.emplace_back("Content-Type", "application/json; charset=UTF-8");
  request.body = std::move(data);
  request.timeout = timeoutSeconds;
  Platform::HttpSend(std::move(request), [url, cb = std::move(cb)](Platform::HttpReply reply) {
    Global::PushTask([url, cb, reply = std::move(reply)]() mutable {
      // A reply with status 404 and no error text goes out as 404 with its body; one with an error
      // text becomes 0, whatever its status.
      if (reply.error.empty()) return cb(reply.status, std::move(reply.body));
      LogError(Logger::Write("error", "HTTP.Response", url, reply.error));
      cb(0, "NETWORK_ERROR");
    });
  });
}

void WebClient::Send(const List& args, RequestCallback cb) {
  // The outer brackets make a list of one message: the args "a" and 1 go out as [["a",1]].
  Post("[" + Util::JsonEncode(args) + "]",
       [self = std::weak_ptr(self_), cb = std::move(cb)](int32_t status, std::string result) {
         // A reply that comes after the client is gone finds self_ expired and is dropped, without
         // a call of cb.
         auto client = self.lock();
         if (!client) return;
         if (status != 200) {
           if (cb) cb("NETWORK_ERROR");
           return;
         }
         const Value messages = Util::JsonDecode(Util::Utf8Decode(std::move(result)));
         for (const Value& msg : messages.AsList()) (*client)->ProcMsg(msg);
       });
}

}  // namespace ZU
