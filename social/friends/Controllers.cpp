/*
 * Implements the friends controllers on top of the server messages. A call from a view or service
 * becomes a request through Ask, or through Send where the player shouldn't be held up; the answer
 * updates a public model, and then a signal tells the listeners to read it. Paging is shared:
 * PagingController remembers page and size, ReloadingController repeats the last request, and the
 * concrete classes supply the model shown and the message to send. Because the controllers are
 * singletons, this state outlives the popups that use it.
 */
#include "social/friends/Controllers.h"

#include "core/controllers/base/ApiController.h"
#include "core/controllers/base/ListController.h"
#include "core/models/Error.h"
#include "engine/inject/Injector.h"
#include "social/friends/Schemas.h"

namespace Friends::Controllers {

namespace {

namespace Name = Message::Friends;
using Core::Controllers::Base::ApiController;

// Marks a page or size that hasn't been requested. Being negative, it is also left out of a
// request by WithPage.
constexpr int NotYet = -1;

// What is left out, the server chooses.
ApiObject WithPage(int perPage, int page, ApiObject request = {}) {
  // Only positive values are sent: WithPage(20, 0) yields just per_page 20, and WithPage(-1, 1)
  // just page 1.
  if (page > 0) request["page"] = page;
  if (perPage > 0) request["per_page"] = perPage;
  return request;
}

struct FriendListController : Core::Controllers::Base::ListController<Models::SimpleFriend> {
  bool Contains(const UserPtr& user) const {
    // Compares uids, not pointers, so a different User object for the same person is found as
    // well. A null user is in no list.
    return user && std::ranges::count(*Items, user->uid(), &Models::SimpleFriend::uid);
  }
};

class FriendsController : public ApiController, public IFriendsController {
 public:
  void PostConstruct() override {
    list.BindToApi(Name::List, Api.Shared());
    onlyFriendly.BindToApi(Name::OnlyFriendly, Api.Shared());
    // Only the friend list raises FriendshipsChanged; a change of `onlyFriendly` doesn't.
    list.Items->ChangeSignal.AddListener(lifetime, FriendshipsChanged);
    ListenForAnswer(Name::Toggle, &FriendsController::OnToggled);
  }

  bool IsFriend(const UserPtr& user) const override { return list.Contains(user); }
  bool OnlyFriendly(const UserPtr& user) const override { return onlyFriendly.Contains(user); }
  int NumberOfFriends() const override { return list.Items->Count(); }
  // The user must not be null. The wish is worked out before asking, since the friend list may
  // have changed by the time the answer comes: for someone who isn't a friend yet it is true.
  void Toggle(const UserPtr& user) override {
    togglingUser = user;
    togglingUserToBeFriend = !IsFriend(user);
    Ask(Name::Toggle, {{"uid", user->uid()}});
  }

 private:
  void OnToggled(const ServerEvent& event) {
    // Emptied whatever the answer says, so a refused toggle leaves no user behind for a later
    // answer to report.
    const UserPtr user = std::exchange(togglingUser, nullptr);
    if (!Core::Models::ShowError(*Notifier, event) && user)
      FriendshipToggled.Dispatch(user, togglingUserToBeFriend);
  }

  FriendListController list, onlyFriendly;
  // There is room for one toggle at a time; a second call before the answer would overwrite the
  // first.
  UserPtr togglingUser;
  bool togglingUserToBeFriend = false;
  Injected<Qel::Notifications::INotifier> Notifier{this};
};

// Turns pages by the neighbours that the last answer named, not by counting up or down from the
// current page.
template <class Interface>
class PagingController : public ApiController, public Interface {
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
    // The exchange stores the new size and returns the old one. Going from 10 to 20 per page while
    // asking for page 3 therefore requests page 1, as page 3 would cover other rows. The very
    // first fetch compares with -1 and so starts on page 1 too.
    const bool hasSameSize = std::exchange(currentPerPage, perPage) == perPage;
    Request(perPage, hasSameSize ? page : 1);
  }
  int currentPerPage = NotYet, currentPage = NotYet;

 private:
  virtual std::shared_ptr<Models::Page> Shown() const = 0;
  virtual void Request(int perPage, int page) = 0;
};

template <class Interface>
class ReloadingController : public PagingController<Interface> {
 public:
  void FetchPage(int perPage, int page) override { this->Fetch(perPage, page); }
  // Does nothing until a page has been fetched once.
  void ReloadPage() override {
    if (this->currentPerPage != NotYet && this->currentPage != NotYet)
      FetchPage(this->currentPerPage, this->currentPage);
  }
};

class GetFriendsController : public ReloadingController<IGetFriendsController> {
 public:
  void PostConstruct() override { ListenForAnswer(Name::GetFriends, &GetFriendsController::OnPage); }
  // While the server refuses or is silent, each further request would only block the input again.
  void ReloadPage() override {
    // With a page on show, the usual blocking reload is used. Otherwise the same page is asked for
    // through Send, which leaves the input alone; the answer still ends up in OnPage.
    if (FriendsOnPage.HasCome()) return ReloadingController::ReloadPage();
    if (currentPage != NotYet) Api->Send(Name::GetFriends, WithPage(currentPerPage, currentPage));
  }

 private:
  void OnPage(const ServerEvent& event) {
    // The model is updated before the signal, since listeners read it from there and get no data
    // with the signal.
    FriendsOnPage.Update(event.o);
    FriendsReceivedSignal.Dispatch();
  }
  std::shared_ptr<Models::Page> Shown() const override { return FriendsOnPage.page(); }
  void Request(int perPage, int page) override { Ask(Name::GetFriends, WithPage(perPage, page)); }
};

class FriendRequestsController : public ReloadingController<IFriendRequestsController> {
 public:
  void PostConstruct() override {
    ListenForAnswer(Name::GetFriendRequests, &FriendRequestsController::OnPage);
    ListenForAnswer(Name::DeclineFriendRequest, &FriendRequestsController::OnDeclined);
  }
  void DeclineFriendRequest(const UserPtr& user) override {
    Ask(Name::DeclineFriendRequest, {{"user_uid", user->uid()}});
  }

 private:
  void OnPage(const ServerEvent& event) {
    FriendRequestsOnPage.Update(event.o);
    FriendRequestsReceivedSignal.Dispatch();
  }
  void OnDeclined(const ServerEvent& event) {
    // The signal is held back when ShowError finds an error in the answer.
    if (!Core::Models::ShowError(*Notifier, event)) FriendRequestDeclinedSignal.Dispatch();
  }
  std::shared_ptr<Models::Page> Shown() const override { return FriendRequestsOnPage.page(); }
  void Request(int perPage, int page) override { Ask(Name::GetFriendRequests, WithPage(perPage, page)); }
  Injected<Qel::Notifications::INotifier> Notifier{this};
};

class SearchUsersController : public PagingController<ISearchUsersController> {
 public:
  void PostConstruct() override { ListenForAnswer(Name::SearchUsers, &SearchUsersController::OnResult); }
  void FetchPage(const std::string& query, int perPage, int page) override {
    // Must be set before Fetch, which calls Request, and that reads the query from here.
    currentQuery = query;
    Fetch(perPage, page);
  }
  // Repeats the current query. Before any FetchPage the size is still -1, so the request carries
  // no per_page.
  void FirstPage() override { Fetch(currentPerPage, 1); }

 private:
  void OnResult(const ServerEvent& event) {
    SearchResult.Update(event.o);
    // Reports the query asked last, not one read from the answer.
    ResultReceivedSignal.Dispatch(currentQuery);
  }
  std::shared_ptr<Models::Page> Shown() const override { return SearchResult.page(); }
  void Request(int perPage, int page) override {
    Ask(Name::SearchUsers, WithPage(perPage, page, {{"query", currentQuery}}));
  }
  std::string currentQuery;
};

class StatusController : public ApiController, public IStatusController {
 public:
  void PostConstruct() override {
    // Listens for status messages without tying them to a request of the player's.
    Listen(Name::Status, &StatusController::OnStatus);
    ListenForAnswer(Name::SetVisibility);  // the next status shows the change
  }
  void RequestStatusInfo() override { Api->Send(Name::Status); }
  void SetVisibility(const std::string& visibility) override {
    Ask(Name::SetVisibility, {{"visibility", visibility}});
  }

 private:
  void OnStatus(const ServerEvent& event) {
    StatusInfo.Update(event.o);
    StatusChangedSignal.Dispatch();
  }
};

}  // namespace

// Singletons, because views, services and tracking must share the same models and signals.
void Bind(Injector& injector) {
  injector.Bind<IFriendsController>().To<FriendsController>().AsSingleton();
  injector.Bind<ISearchUsersController>().To<SearchUsersController>().AsSingleton();
  injector.Bind<IStatusController>().To<StatusController>().AsSingleton();
  injector.Bind<IGetFriendsController>().To<GetFriendsController>().AsSingleton();
  injector.Bind<IFriendRequestsController>().To<FriendRequestsController>().AsSingleton();
}

}  // namespace Friends::Controllers
