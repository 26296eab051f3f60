/*
 * Sends messages through HttpActionApi and checks the requests that come out and the events that
 * go back to listeners. The injector gives the api a TestClient, which only records, and a
 * TestEndpoint, which makes addresses and reads JSON. A test calls Send and then plays the server
 * with Answer, which runs the stored callback and so leads to the events. The cookie jar is tested
 * by itself.
 */
#include <gmock/gmock.h>

#include "base/Json.h"
#include "engine/inject/Injector.h"
#include "framework/remote/HttpActionApi.h"
#include "framework/remote/Message.h"
#include "framework/remote/transformers/SessionIdTransformer.h"
#include "framework/remote/transformers/UserAgentTransformer.h"

using namespace Qel::Network::Http;
using namespace Qel::Remote;

namespace {

TEST(CookieJar, KeepsWhateverHasAName) {
  CookieJar jar;
  // Header names match in any case, and a value runs from the first equals sign, so sid is "a=b".
  // HttpOnly has no equals sign and "=x" no name, so both are dropped, while Path is kept with the
  // blank before it.
  jar.Update(
      {{"Set-Cookie", "sid=a=b; Path=/; HttpOnly;=x"}, {"set-cookie", "sid=old;lang=de"}, {"Other", "a=1"}});
  EXPECT_EQ(jar.ToString(), "sid=a=b;lang=de; Path=/");
  jar.Clear();
  EXPECT_TRUE(jar.IsEmpty());
}

struct TestClient : IClient {
  void Perform(const Request& request, Lifetime&, FinishCallback callback) override {
    requests.push_back(request);
    callbacks.push_back(std::move(callback));
  }
  // Answers the latest request, so there must have been one: back of an empty vector is undefined.
  void Answer(Response response) { callbacks.back()(response); }
  std::vector<Request> requests;
  std::vector<FinishCallback> callbacks;
};

struct TestEndpoint : IEndpoint {
  std::string UrlFor(const std::string& message) const override { return "http://server/" + message; }
  // Fails for text that isn't JSON and for JSON that is no dictionary, like "[1]". Listeners hear
  // both as Bad Gateway.
  ApiObject Parse(const std::string& body) const override { return Json::Parse(body).As<ValueDictionary>(); }
};

class ActionApiTest : public testing::Test {
 protected:
  Injector injector;
  std::shared_ptr<TestClient> client = std::make_shared<TestClient>();
  std::shared_ptr<IActionApi> api;

  ActionApiTest() {
    // Bound as an instance, so that the test and the api share one client. The bindings have to
    // stand before Get, which builds the api from them.
    injector.Bind<IClient>().To(client);
    injector.Bind<IEndpoint>().To<TestEndpoint>();
    injector.Bind<IActionApi>().To<HttpActionApi>().AsSingleton();
    api = injector.Get<IActionApi>();
  }
};

TEST_F(ActionApiTest, PayloadsBecomeRequests) {
  api->AddTransformer(std::make_shared<Transformers::UserAgentTransformer>("agent"));
  api->AddTransformer(std::make_shared<Transformers::SessionIdTransformer>(""));
  api->Send("version");
  // The session id comes with this answer, so it has to arrive before the second message is sent.
  // Of the two spellings the exact one counts.
  client->Answer({"{}", 200, "OK", {{"x-session-id", "second"}, {"X-Session-Id", "first"}}});
  api->Send("session/login", {{"login", "ann"}, {"nothing", nullptr}, {"times", 3}});

  EXPECT_EQ(client->requests[0].Method, HttpMethod::GET);
  EXPECT_EQ(client->requests[0].Url, "http://server/version");
  EXPECT_EQ(client->requests[0].Headers,
            (Dictionary<std::string, std::string>{{"User-Agent", "agent"}, {"X-User-Agent", "agent"}}));
  EXPECT_EQ(client->requests[1].Method, HttpMethod::POST);
  // A payload turns the request into a POST. Null values are left out, and numbers become text.
  EXPECT_EQ(client->requests[1].Parameters,
            (Dictionary<std::string, std::string>{{"login", "ann"}, {"times", "3"}}));
  EXPECT_EQ(client->requests[1].Headers.Get("X-Session-Id"), "first");
  EXPECT_EQ(client->requests[1].ToString().find("ann"), std::string::npos) << "a secret in the log";
}

TEST_F(ActionApiTest, EveryAnswerReachesItsListeners) {
  struct Case {
    Response response;
    std::string heard;
  };
  // A question mark stands for an event marked Unanswered. An error within a good answer reaches
  // only the listener of the message, and a 404 the connection listener too, but as an answer. No
  // route, a 503 and an unreadable body count as unanswered.
  const Case cases[] = {
      {{R"({"a":1})", 200, "OK"}, "boot<ApiObject a:1>"},
      {{R"({"error":"no"})", 200, "OK"}, "boot<ApiObject error:no>"},
      {{"", 404, "Not Found"}, "boot<ApiObject error:Not Found> Connection.Error<ApiObject error:Not Found>"},
      {Response::BuildError("no route"),
       "boot<ApiObject error:no route>? Connection.Error<ApiObject error:no route>?"},
      {{"", 503, "Service Unavailable"},
       "boot<ApiObject error:Service Unavailable>? Connection.Error<ApiObject error:Service Unavailable>?"},
      {{"<html>", 200, "OK"},
       "boot<ApiObject error:Bad Gateway>? Connection.Error<ApiObject error:Bad Gateway>?"},
      {{"[1]", 200, "OK"},
       "boot<ApiObject error:Bad Gateway>? Connection.Error<ApiObject error:Bad Gateway>?"},
  };
  std::string heard;
  // Declared after heard, so the subscriptions end before the string they write to.
  Lifetime lifetime;
  for (const char* name : {"boot", Message::Connection::Error}) {
    api->dispatcher.AddSubscriber(lifetime, std::string_view(name), [&](const ServerEvent& event) {
      heard += (heard.empty() ? "" : " ") + event.message + ToText(event.o) + (event.Unanswered ? "?" : "");
    });
  }
  for (const Case& entry : cases) {
    heard.clear();
    api->Send("boot");
    client->Answer(entry.response);
    EXPECT_EQ(heard, entry.heard);
  }
}

}  // namespace
