/*
 * Tests the client's side of the connection against a real server in the same process. The fixture
 * builds the API through the injector, gives it a few message schemas and writes each event it
 * dispatches into heard as text. A test first calls Init, then Connect, and lets time pass with
 * Advance, since answers arrive only then. Covered are the course of a connection, timeouts, an
 * incomplete login, the end of the scene and an action sent by HTTP.
 */
#include <gmock/gmock.h>

#include "backend/GameServer.h"
#include "base/Json.h"
#include "engine/inject/Injector.h"
#include "framework/async/Timing.h"
#include "framework/remote/HttpActionApi.h"
#include "framework/remote/SmartfoxRealtimeApi.h"
#include "framework/remote/smartfox/schema/base/SchemaProviderAdapter.h"
#include "framework/spare/EngineRequestPerformerFactory.h"
#include "tests/support/EngineTest.h"

using namespace Qel::Remote;
using namespace Qel::Remote::Smartfox::Schema::Base;
using enum BasicTypes;
using testing::ElementsAre;
using namespace Backend;

namespace {

// Fields not listed here are dropped in both directions, and a value of the wrong type makes a
// message unreadable. Push has no fields at all, so whatever is sent with it vanishes.
struct TestSchemas : SchemaProviderAdapter {
  TestSchemas() {
    DescriptionFor("Echo").Request({{"text", String}}).Response({{"text", String}, {"count", Integer}});
    DescriptionFor("Count")
        .Request({{"scope", String}})
        .Response({{"error", String}, {"scope", String}, {"count", Integer}});
    DescriptionFor("Push");
  }
};

class RealtimeApiTest : public EngineTest {
 protected:
  // The server stands before the player, who is created in it.
  GameServer server{runtime};
  Player player = server.players.Create();
  Injector injector;
  std::shared_ptr<IRealtimeApi> api;
  std::vector<std::string> heard;
  Lifetime lifetime;

  RealtimeApiTest() {
    injector.Bind<Qel::Async::ITiming>().To<Qel::Async::Timing>().AsSingleton();
    injector.Bind<IRealtimeApi>().To<SmartfoxRealtimeApi>().AsSingleton();
    api = injector.Get<IRealtimeApi>();
    api->SchemaFascade.AddSchemaProvider(std::make_shared<TestSchemas>());
    // Name and content form one string, so one comparison covers order, message and fields.
    auto note = [this](const ServerEvent& event) { heard.push_back(event.message + ToText(event.o)); };
    for (const char* name : {Message::Connection::Ready, Message::Connection::Establish,
                             Message::Connection::Disconnect, Message::Connection::AnyMessage}) {
      api->dispatcher.AddSubscriber(lifetime, std::string_view(name), note);
    }
  }

  Smartfox::ConnectConfig Config() {
    Smartfox::ConnectConfig config;
    config.Transport.Host = "127.0.0.1";
    config.Transport.Port = server.RealtimePort();
    config.Transport.Zone = "Game";
    config.Login = {player.uid, player.Password(), Dictionary<std::string, std::string>{{"locale", "de"}}};
    return config;
  }
  // Hands over what was heard and starts afresh, so each expectation covers just the time since
  // the last call.
  std::vector<std::string> Heard() { return std::exchange(heard, {}); }
};

TEST_F(RealtimeApiTest, FromTheFirstConnectionToItsLoss) {
  server.rooms.Open("lobby");
  server.On("Echo", [](Backend::Call& call) {
    ValueDictionary parameters = call.request;
    // Counts the fields that reached the server. It gives 1 for the two sent, because "more" isn't
    // in the request's schema; "hidden" is lost on the way back.
    parameters["count"] = parameters.Count();
    parameters["hidden"] = 1;
    call.Answer(parameters);
  });
  api->Init(Config());
  EXPECT_THAT(Heard(), ElementsAre("Connection.Ready<ApiObject>"));
  // Init only prepares; the connection takes Connect and some time.
  EXPECT_TRUE(api->Ready() && !api->Connected());
  api->Connect();
  Advance(0.2);
  EXPECT_THAT(Heard(), ElementsAre("Connection.Establish<ApiObject>"));
  EXPECT_TRUE(api->Connected());
  EXPECT_EQ(player.Language(), "de");

  api->Join("lobby");
  api->Join("nowhere");
  api->Send("Echo", {{"text", "a"}, {"more", true}});
  // A message without a schema leads to no event, and the ones around it aren't disturbed.
  api->Send("Undeclared");
  Advance(0.2);
  EXPECT_THAT(Heard(), ElementsAre("Room.Join<ApiObject name:lobby>",
                                   "Room.JoinError<ApiObject error:Error 9: unknown>",
                                   "Echo<ApiObject text:a count:1>"));
  api->Leave("lobby");
  Advance(0.2);
  // Leaving again is still reported, so somebody who waits for it isn't left waiting.
  api->Leave("lobby");  // a room that the client has left already
  EXPECT_THAT(Heard(), ElementsAre("Room.Leave<ApiObject name:lobby>", "Room.Leave<ApiObject name:lobby>"));

  // A message that doesn't fit its schema is lost, and the next one comes.
  server.realtime.Find(player.uid)->Send("Echo", {{"count", "many"}});
  server.realtime.Find(player.uid)->Send("Push", {{"text", "a"}});
  Advance(0.2);
  EXPECT_THAT(Heard(), ElementsAre("Connection.Unreadable<ApiObject message:Echo>", "Push<ApiObject>"));
  // Takes the expected entry out of the log.
  EXPECT_TRUE(TakeLog("Value"));
  // The answer to a request isn't lost but counts as a refusal, because somebody may wait for it.
  server.On("Count", [](Backend::Call& call) { call.Answer({{"count", "many"}, {"scope", 7}}); });
  // Neither field of the answer fits its schema. The error therefore carries the scope of the
  // request, by which the sender can recognise it.
  api->Send("Count", {{"scope", "match"}});
  Advance(0.2);
  EXPECT_THAT(Heard(), ElementsAre("Count<ApiObject error:Internal Server Error scope:match>"));
  EXPECT_TRUE(TakeLog("counts as a refusal"));

  server.realtime.DropAll();
  Advance(0.2);
  EXPECT_THAT(Heard(), ElementsAre("Connection.Disconnect<ApiObject>"));
  EXPECT_FALSE(api->Connected());
}

TEST_F(RealtimeApiTest, RequestsThatThePlayerWaitsForTimeOut) {
  server.rooms.Open("lobby");
  server.On("Count", [](Backend::Call& call) { call.Answer({{"count", 1}}); });
  api->Init(Config());
  api->Connect();
  Advance(0.2);
  Heard();

  // Waiting needs a declared message, so this one fails at once instead of timing out.
  EXPECT_THROW(api->Ask("Undeclared", {}, lifetime), InvalidOperationError);
  api->Ask("Count", {}, lifetime);
  // These 15 seconds and the 19 below pass the time limit of this request. A timer that kept
  // running after the answer would show up there.
  Advance(15);
  EXPECT_THAT(Heard(), ElementsAre("Count<ApiObject count:1>"));
  // Holds back the next two answers, one for Ask and one for the plain Send.
  server.interventions.Next("Count", {.delay = Intervention::UntilReleased}, 2);
  api->Ask("Count", {{"scope", "match"}}, lifetime);
  Advance(19);
  EXPECT_THAT(Heard(), ElementsAre());
  // 19 seconds were too few and 21 are enough, so the limit lies between them.
  Advance(2);
  EXPECT_THAT(Heard(), ElementsAre("Count<ApiObject error:Request Timeout scope:match>"));
  api->Send("Count");  // doesn't make the player wait, so it has no timeout
  Advance(25);
  EXPECT_THAT(Heard(), ElementsAre());
  server.interventions.Release("Count");
  Advance(0.2);
  // An answer that comes after its timeout is still delivered, so a listener may hear an error and
  // then a result for the same request.
  EXPECT_THAT(Heard(), ElementsAre("Count<ApiObject scope:match count:1>", "Count<ApiObject count:1>"));

  // Joining a room makes the player wait as well and has the same limit.
  server.interventions.Next("room", {.delay = Intervention::UntilReleased});
  api->Join("lobby");
  Advance(21);
  EXPECT_THAT(Heard(), ElementsAre("Room.JoinError<ApiObject error:Request Timeout>"));
}

TEST_F(RealtimeApiTest, IncompleteSettingsAndTheEndOfTheScene) {
  auto config = Config();
  config.Login.Token = "";
  api->Init(config);
  // Init accepts the incomplete login, and Connect is where it fails. A second Init with full
  // settings makes the same API usable.
  EXPECT_THROW(api->Connect(), InvalidOperationError);
  api->Init(Config());
  api->Connect();
  Advance(0.2);
  ASSERT_TRUE(server.realtime.Find(player.uid));

  // The connection hangs on this scene object. Destroying it must also log the player out on the
  // server, not just in the client.
  scene.Find("_SmartfoxBridge")->Destroy();
  Advance(0.2);
  EXPECT_FALSE(api->Connected());
  EXPECT_FALSE(server.realtime.Find(player.uid));
}

TEST_F(RealtimeApiTest, AWebActionAndBack) {
  // Tells the API where an action lives and how to read its answer; the server's address is set
  // once it is known.
  struct Endpoint : IEndpoint {
    std::string address;
    std::string UrlFor(const std::string& message) const override {
      return address + "/mobile/v1.8/" + message + ".json?locale=en";
    }
    ApiObject Parse(const std::string& body) const override {
      return Json::Parse(body).As<ValueDictionary>();
    }
  };
  using namespace Qel::Network::Http;
  auto endpoint = std::make_shared<Endpoint>();
  endpoint->address = server.Address();
  // The endpoint and the client have to be bound before the action API is fetched, because it is
  // built from them.
  injector.Bind<IEndpoint>().To(endpoint);
  injector.Bind<IClient>().To(std::make_shared<Client>(std::make_shared<EngineRequestPerformerFactory>()));
  injector.Bind<IActionApi>().To<HttpActionApi>().AsSingleton();
  auto actions = injector.Get<IActionApi>();
  actions->dispatcher.AddSubscriber(lifetime, "greet",
                                    [this](const ServerEvent& event) { heard.push_back(ToText(event.o)); });

  server.Action("greet", [](const WebCall& call) {
    return ValueDictionary{{"text", "Hello " + call.form.Get("name")}};
  });
  // The name with an umlaut shows that text survives the way through the form and back through
  // JSON.
  actions->Send("greet", {{"name", "Änn"}});
  Advance(0.2);
  // Cuts the connection during the next call. The failure arrives as an event of the same name
  // with an error, so the subscriber needs no second path.
  server.interventions.Next("greet", {.cut = true});
  actions->Send("greet");
  Advance(0.2);
  // Stops here if an event is missing, because the next lines index into the list.
  ASSERT_EQ(heard.size(), 2u);
  EXPECT_EQ(heard[0], "<ApiObject text:Hello Änn>");
  EXPECT_THAT(heard[1], testing::StartsWith("<ApiObject error:"));
}

}  // namespace
