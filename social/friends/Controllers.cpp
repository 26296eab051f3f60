#include "social/friends/Controllers.h"

#include "core/controllers/base/ApiController.h"
#include "core/controllers/base/ListController.h"
#include "engine/inject/Injector.h"
#include "social/friends/Schemas.h"

namespace Friends::Controllers {

namespace {

namespace Name = Message::Friends;
using Core::Controllers::Base::ApiController;
using Qel::Remote::ApiObject;
using Qel::Remote::ServerEvent;

constexpr int NotYet = -1;

class FriendsTeller : public Service {
 public:
  void Toggle(const UserPtr& user) { Api->Send(Name::Toggle, {{"uid", user->uid()}}); }
  void SearchUsers(const std::string& query, int perPage, int page) {
    Api->Send(Name::SearchUsers, WithPage(perPage, page, {{"query", query}}));
  }
  void Status() { Api->Send(Name::Status); }
  void SetVisibility(const std::string& visibility) {
    Api->Send(Name::SetVisibility, {{"visibility", visibility}});
  }
  void GetFriends(int perPage, int page) { Api->Send(Name::GetFriends, WithPage(perPage, page)); }
  void GetFriendRequests(int perPage, int page) { Api->Send(Name::GetFriendRequests, WithPage(perPage, page)); }
  void DeclineFriendRequest(const UserPtr& user) {
    Api->Send(Name::DeclineFriendRequest, {{"user_uid", user->uid()}});
  }

 private:
  // What is left out, the server chooses.
  static ApiObject WithPage(int perPage, int page, ApiObject request = {}) {
    if (page > 0) request["page"] = page;
    if (perPage > 0) request["per_page"] = perPage;
    return request;
  }
  Injected<Qel::Remote::IRealtimeApi> Api{this};
};

class Controller : public ApiController {
 protected:
  FriendsTeller& AskAndWait() {
    Suspender->Delay(this, false);
    return *Teller;
  }
  void OnAnswer(const char* message, std::function<void(const ApiObject&)> take = {}) {
    Api->dispatcher.AddSubscriber(lifetime, message, [this, take](const ServerEvent& event) {
      Suspender->Finish(this);
      if (take) take(event.o);
    });
  }
  Injected<FriendsTeller> Teller{this};
};

struct FriendListController : Core::Controllers::Base::ListController<Models::SimpleFriend> {
  bool Contains(const UserPtr& user) const {
    return user && std::ranges::count(*Items, user->uid(), &Models::SimpleFriend::uid);
  }
};

class FriendsController : public Controller, public IFriendsController {
 public:
  void PostConstruct() override {
    list.BindToApi(Name::List, Api.Shared());
    onlyFriendly.BindToApi(Name::OnlyFriendly, Api.Shared());
    list.Items->ChangeSignal.AddListener(lifetime, [this] { FriendshipsChanged.Dispatch(); });
    OnAnswer(Name::Toggle, [this](const ApiObject&) {
      if (const UserPtr user = std::exchange(togglingUser, nullptr))
        FriendshipToggled.Dispatch(user, togglingUserToBeFriend);
    });
  }

  bool IsFriend(const UserPtr& user) const override { return list.Contains(user); }
  bool OnlyFriendly(const UserPtr& user) const override { return onlyFriendly.Contains(user); }
  int NumberOfFriends() const override { return list.Items->Count(); }
  void Toggle(const UserPtr& user) override {
    togglingUser = user;
    togglingUserToBeFriend = !IsFriend(user);
    AskAndWait().Toggle(user);
  }

 private:
  FriendListController list, onlyFriendly;
  UserPtr togglingUser;
  bool togglingUserToBeFriend = false;
};

template <class Interface>
class PagingController : public Controller, public Interface {
 public:
  void PrevPage() override {
    if (Shown()->HasPrev()) Fetch(currentPerPage, Shown()->prev());
  }
  void NextPage() override {
    if (Shown()->HasNext()) Fetch(currentPerPage, Shown()->next());
  }

 protected:
  void Fetch(int perPage, int page) {
    currentPage = page;
    const bool hasSameSize = std::exchange(currentPerPage, perPage) == perPage;
    Request(AskAndWait(), perPage, hasSameSize ? page : 1);
  }
  int currentPerPage = NotYet, currentPage = NotYet;

 private:
  virtual std::shared_ptr<Models::Page> Shown() const = 0;
  virtual void Request(FriendsTeller& teller, int perPage, int page) = 0;
};

template <class Interface>
class ReloadingController : public PagingController<Interface> {
 public:
  void FetchPage(int perPage, int page) override { this->Fetch(perPage, page); }
  void ReloadPage() override {
    if (this->currentPerPage != NotYet && this->currentPage != NotYet)
      FetchPage(this->currentPerPage, this->currentPage);
  }
};

class GetFriendsController : public ReloadingController<IGetFriendsController> {
 public:
  void PostConstruct() override {
    OnAnswer(Name::GetFriends, [this](const ApiObject& answer) {
      FriendsOnPage.Update(answer);
      FriendsReceivedSignal.Dispatch();
    });
  }

 private:
  std::shared_ptr<Models::Page> Shown() const override { return FriendsOnPage.page(); }
  void Request(FriendsTeller& teller, int perPage, int page) override { teller.GetFriends(perPage, page); }
};

class FriendRequestsController : public ReloadingController<IFriendRequestsController> {
 public:
  void PostConstruct() override {
    OnAnswer(Name::GetFriendRequests, [this](const ApiObject& answer) {
      FriendRequestsOnPage.Update(answer);
      FriendRequestsReceivedSignal.Dispatch();
    });
    OnAnswer(Name::DeclineFriendRequest, [this](const ApiObject&) { FriendRequestDeclinedSignal.Dispatch(); });
  }
  void DeclineFriendRequest(const UserPtr& user) override { AskAndWait().DeclineFriendRequest(user); }

 private:
  std::shared_ptr<Models::Page> Shown() const override { return FriendRequestsOnPage.page(); }
  void Request(FriendsTeller& teller, int perPage, int page) override { teller.GetFriendRequests(perPage, page); }
};

class SearchUsersController : public PagingController<ISearchUsersController> {
 public:
  void PostConstruct() override {
    OnAnswer(Name::SearchUsers, [this](const ApiObject& answer) {
      SearchResult.Update(answer);
      ResultReceivedSignal.Dispatch(currentQuery);
    });
  }
  void FetchPage(const std::string& query, int perPage, int page) override {
    currentQuery = query;
    Fetch(perPage, page);
  }
  void FirstPage() override { Fetch(currentPerPage, 1); }

 private:
  std::shared_ptr<Models::Page> Shown() const override { return SearchResult.page(); }
  void Request(FriendsTeller& teller, int perPage, int page) override {
    teller.SearchUsers(currentQuery, perPage, page);
  }
  std::string currentQuery;
};

class StatusController : public Controller, public IStatusController {
 public:
  void PostConstruct() override {
    Listen(Name::Status, &StatusController::OnStatus);
    OnAnswer(Name::SetVisibility);
  }
  void RequestStatusInfo() override { Teller->Status(); }
  void SetVisibility(const std::string& visibility) override { AskAndWait().SetVisibility(visibility); }

 private:
  void OnStatus(const ServerEvent& event) {
    StatusInfo.Update(event.o);
    StatusChangedSignal.Dispatch();
  }
};

}  // namespace

void Bind(Injector& injector) {
  injector.Bind<FriendsTeller>().AsSingleton();
  injector.Bind<IFriendsController>().To<FriendsController>().AsSingleton();
  injector.Bind<ISearchUsersController>().To<SearchUsersController>().AsSingleton();
  injector.Bind<IStatusController>().To<StatusController>().AsSingleton();
  injector.Bind<IGetFriendsController>().To<GetFriendsController>().AsSingleton();
  injector.Bind<IFriendRequestsController>().To<FriendRequestsController>().AsSingleton();
}

}  // namespace Friends::Controllers
