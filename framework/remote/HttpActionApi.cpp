/*
 * Turns a named action into an HTTP request, and its response into events on `dispatcher`. Send
 * and Detach share Prepare, which asks the endpoint for the address and then lets the transformers
 * change the request. A response to Send goes to OnResponse, which ends in Receive for a readable
 * answer and in Fail otherwise. A transformer sees only requests prepared after it was added.
 */
#include "framework/remote/HttpActionApi.h"

#include "framework/network/http/StatusCodes.h"
#include "framework/remote/Message.h"

namespace Qel::Remote {

using Network::Http::Request;
using Network::Http::Response;

namespace {

constexpr int UnreadableAnswer = 502;

// Whether the server has not decided: it couldn't be reached, or asks to try again.
bool IsUnanswered(int status) { return status == 408 || status == 409 || status == 429 || status >= 500; }

// Nulls are left out but still count as data: {"a": 1, "b": null} becomes a POST with only "a".
// Empty data leaves the method as it was.
void Fill(Request& request, const ApiObject& data) {
  if (!data.IsEmpty()) request.Method = Network::Http::HttpMethod::POST;
  for (const auto& [key, value] : data) {
    if (!value.IsNull()) request.Parameters[key] = ToText(value);
  }
}

}  // namespace

void HttpActionApi::AddTransformer(std::shared_ptr<IActionApiTransformer> transformer) {
  transformers.Add(std::move(transformer));
}

Request HttpActionApi::Prepare(const std::string& message, const ApiObject& data) {
  Request request{.Url = Endpoint->UrlFor(message), .Cookies = Client->Cookies};
  Fill(request, data);
  for (const auto& transformer : transformers) transformer->TransformRequest(request);
  return request;
}

void HttpActionApi::Send(const std::string& message, const ApiObject& data) {
  Client->Perform(Prepare(message, data), lifetime,
                  [this, message](const Response& response) { OnResponse(message, response); });
}

std::function<void(const ApiObject&)> HttpActionApi::Detach(const std::string& message) {
  // Holds the client and a finished request instead of `this`, so it can run after this object is
  // gone. The transformers have run by then and don't see `data`.
  return [client = Client.Shared(), prepared = Prepare(message, {})](const ApiObject& data) {
    Request request = prepared;
    Fill(request, data);
    Lifetime nobody;
    client->Perform(request, nobody, [](const Response&) {});
  };
}

void HttpActionApi::OnResponse(const std::string& message, const Response& response) {
  // Comes before the status check, so transformers see failed responses too.
  for (const auto& transformer : transformers) transformer->TransformResponse(response);
  if (!response.IsSuccess()) return Fail(message, response.Status, response.Message);
  ApiObject data;
  try {
    data = Endpoint->Parse(response.Body);
  } catch (const std::exception&) {  // whose text may quote the body
    return Fail(message, UnreadableAnswer, Network::Http::StatusCodes::MessageFromCode(UnreadableAnswer));
  }
  // Sent first, so listeners know that the session is over before the answer itself arrives.
  if (data.Get("error") == Value("session_ended")) dispatcher.Dispatch(Message::Connection::SessionEnded);
  Receive(message, data);
}

void HttpActionApi::Fail(const std::string& message, int status, const std::string& reason) {
  // A 503 or an unreadable body, reported as 502, sets `Unanswered`; a 404 doesn't.
  const ServerEvent failure{message, {{"error", reason}}, IsUnanswered(status)};
  dispatcher.Dispatch(message, failure);
  dispatcher.Dispatch(Message::Connection::Error,
                      {Message::Connection::Error, failure.o, failure.Unanswered});
}

}  // namespace Qel::Remote
