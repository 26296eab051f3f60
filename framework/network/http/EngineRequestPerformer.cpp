/*
 * Translates a `Request` for the engine's `WebRequests` system and the answer back into a
 * `Response`. The request is built first, then shown to the subclass's hook, and gets its cookies
 * and headers last, so the hook doesn't see those.
 */
#include "framework/network/http/EngineRequestPerformer.h"

#include "base/Log.h"
#include "engine/net/WebRequests.h"
#include "engine/runtime/Runtime.h"
#include "framework/network/http/StatusCodes.h"

namespace Qel::Network::Http {

namespace {

WebRequest ToWebRequest(const Request& request) {
  // A GET ignores both body and fields, as its parameters are already in the address.
  if (request.Method == HttpMethod::GET) return WebRequest::Get(request.Url);
  if (request.Body) return {request.Url, "POST", {}, *request.Body};
  return WebRequest::Form(request.Url, request.Parameters);
}

Response ToResponse(WebAnswer answer, const std::shared_ptr<CookieJar>& cookies) {
  // Only a failed connection becomes an error response here; another outcome keeps the status and
  // body of the answer.
  if (answer.outcome == WebAnswer::Outcome::ConnectionError) {
    Log::Info("A request failed: " + answer.error);
    return Response::BuildError("no_connection");  // a text that the player understands
  }
  if (cookies) cookies->Update(answer.headers);
  return {std::move(answer.body), answer.status, StatusCodes::MessageFromCode(answer.status),
          std::move(answer.headers), cookies};
}

}  // namespace

void EngineRequestPerformer::Perform(const Request& request, Lifetime& lifetime, FinishCallback callback) {
  WebRequest webRequest = ToWebRequest(request);
  PrepareEngineWebRequest(webRequest);
  if (request.Cookies && !request.Cookies->IsEmpty())
    webRequest.headers["Cookie"] = request.Cookies->ToString();
  // Written after the jar's cookies, so a "Cookie" header of the request itself replaces them.
  for (const auto& [name, value] : request.Headers) webRequest.headers[name] = value;

  // The sending is bound to the runtime's lifetime, and the caller's is merely watched. An answer
  // that nobody waits for still updates the cookie jar.
  Runtime& runtime = Runtime::Current();
  runtime.System<WebRequests>().Send(std::move(webRequest), runtime.lifetime,
                                     [cookies = request.Cookies, callback = std::move(callback),
                                      watch = lifetime.Watched()](WebAnswer answer) {
                                       const Response response = ToResponse(std::move(answer), cookies);
                                       if (watch.Alive()) callback(response);
                                     });
}

}  // namespace Qel::Network::Http
