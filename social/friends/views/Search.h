#pragma once

#include "core/views/users/UserItemView.h"
#include "engine/mediation/Mapped.h"
#include "engine/ui/InputField.h"
#include "framework/async/ITiming.h"
#include "framework/sections/ISwitcher.h"
#include "social/friends/views/Popup.h"
#include "social/friends/views/Widgets.h"

// Finds players by a part of their name, while it is typed.
namespace Friends::Views {

struct UserResultMapping : Qel::Mediation::ViewMapping {
  Field<Core::Views::Users::UserItemMapping> User{this, "User"};
  Field<FriendshipMapping> Friendship{this, "Friendship"};
};

class UserResultView : public Qel::Mediation::Mapped<UserResultMapping> {
 public:
  void PostConstruct() override;
  void Render(const UserPtr& user);  // none hides the row

 private:
  UserPtr shown;
  Ref<Core::Views::Users::UserItemView> userItem;
  Ref<FriendshipView> friendship;
};

struct SearchUsersMapping : PopupMapping {
  Fields<UserResultMapping> UserResults{this, "UserResults"};
  Field<InputField> QueryInput{this, "QueryInput"};
  Field<Button> ClearButton{this, "ClearButton"};
  Field<Object> MinCharsInfo{this, "MinCharsInfo"}, Kringler{this, "Kringler"};
};

class SearchUsersView : public Qel::Mediation::Mapped<SearchUsersMapping, PopupView> {
 public:
  static constexpr const char* Path = "Friends/SearchUsersPopup";
  Signal<std::string> QueryChangeSignal;  // also when the clear button has emptied it
  Signal<> SubmitSearchSignal, FirstPageSignal;

  void PostConstruct() override;
  void Show() override;
  int UsersPerPage() const { return static_cast<int>(userResultViews.size()); }
  void Render(const Models::SearchUsers& result);
  void ClearResults();
  void SetSearchingStopped() { SetState(lastState); }

 private:
  enum class SearchState { NotEnoughChars, EmptyResultList, ValidResultList, Searching };
  void SetState(SearchState state);
  void FocusQuery();

  SearchState lastState = SearchState::NotEnoughChars;  // never `Searching`
  std::vector<Ref<UserResultView>> userResultViews;
  Injected<Qel::Async::ITiming> Timing{this};
};

class SearchUsersMediator : public Qel::Mediation::Mediator {
  static constexpr std::size_t MinLength = 3;
  static constexpr float Wait = 0.666f;

  void OnRegister() override;
  void OnRemove() override;
  void OnQueryChange(const std::string& query);
  void OnSubmit();
  void Search(const std::string& query);

  Listeners listeners;
  std::shared_ptr<Qel::Async::IDebounce<std::string>> throttled;
  bool waitForSubmit = false;  // a search is held back in the throttle
  Injected<SearchUsersView> View{this};
  Injected<Controllers::ISearchUsersController> Controller{this};
  Injected<Qel::Async::ITiming> Timing{this};
  Injected<Qel::Sections::ISwitcher> Switcher{this};
};

}  // namespace Friends::Views
