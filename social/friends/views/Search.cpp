#include "social/friends/views/Search.h"

#include "base/text/Utf8.h"
#include "engine/runtime/Runtime.h"
#include "engine/ui/KeyboardFocus.h"
#include "framework/ui/UIHelper.h"

namespace Friends::Views {

void UserResultView::PostConstruct() {
  userItem = ui->User->AddView<Core::Views::Users::UserItemView>();
  friendship = ui->Friendship->AddView<FriendshipView>();
}

void UserResultView::Render(const UserPtr& user) {
  ShowInRow(GetObject(), shown, user);
  GetObject().SetActive(user != nullptr);
  friendship->Show(user);
  userItem->SetUser(user);
}

void SearchUsersView::PostConstruct() {
  PopupView::PostConstruct();
  userResultViews = AddRows<UserResultView>(ui->UserResults);
  UIHelper::DetectInputChange(*ui->QueryInput, {lifetime, [this](const std::string& query) {
                                                  ui->ClearButton->GetObject().SetActive(!query.empty());
                                                  SetState(SearchState::Searching);
                                                  QueryChangeSignal.Dispatch(query);
                                                }});
  UIHelper::DetectInputSubmit(*ui->QueryInput, {lifetime, [this] {
                                                  SetState(SearchState::Searching);
                                                  SubmitSearchSignal.Dispatch();
                                                }});
  UIHelper::DetectClick(*ui->ClearButton, {lifetime, [this] {
                                             ui->QueryInput->SetText("");
                                             FocusQuery();
                                           }});
  pages->FirstPageSignal.AddListener(lifetime, FirstPageSignal);
  ui->ClearButton->GetObject().SetActive(false);
  ClearResults();
}

void SearchUsersView::Show() {
  PopupView::Show();
  Timing->After(lifetime, Transition::FromRight.in, [this] { FocusQuery(); });
}

void SearchUsersView::Render(const Models::SearchUsers& result) {
  RenderPage(userResultViews, result.users(), *result.page());
  SetState(result.users().empty() ? SearchState::EmptyResultList : SearchState::ValidResultList);
}

void SearchUsersView::ClearResults() {
  for (const auto& row : userResultViews) row->Render(nullptr);
  pages->Clear();
  ui->EmptyRows->SetActive(false);
  SetState(SearchState::NotEnoughChars);
}

void SearchUsersView::SetState(SearchState state) {
  if (state != SearchState::Searching) lastState = state;
  ui->MinCharsInfo->SetActive(state == SearchState::NotEnoughChars);
  ui->EmptyResultInfo->SetActive(state == SearchState::EmptyResultList);
  ui->Kringler->SetActive(state == SearchState::Searching);
}

void SearchUsersView::FocusQuery() {
  Runtime::Current().System<KeyboardFocus>().Select(&ui->QueryInput->GetObject());
}

void SearchUsersMediator::OnRegister() {
  throttled =
      Timing->Throttle<std::string>([this](const std::string& query) { Search(query); }, Wait, false, true);
  listeners.Register(Switcher->Signals.FromStart, [this] { View->Hide(); })
      .Register(View->QueryChangeSignal, this, &SearchUsersMediator::OnQueryChange)
      .Register(View->SubmitSearchSignal, this, &SearchUsersMediator::OnSubmit)
      .Register(View->FirstPageSignal, [this] { Controller->FirstPage(); })
      .Register(Controller->ResultReceivedSignal, [this] { View->Render(Controller->SearchResult); })
      .AddAll();
  View->TurnPagesOf(*Controller);
}

void SearchUsersMediator::OnRemove() {
  listeners.Clear();
  throttled.reset();
}

void SearchUsersMediator::OnQueryChange(const std::string& query) {
  waitForSubmit = ToUtf16(query).size() >= MinLength;
  if (waitForSubmit) return throttled->Call(query);
  throttled->Abort();
  View->ClearResults();
}

void SearchUsersMediator::OnSubmit() {
  if (waitForSubmit)
    throttled->Flush();
  else
    View->SetSearchingStopped();
}

void SearchUsersMediator::Search(const std::string& query) {
  waitForSubmit = false;
  Controller->FetchPage(query, View->UsersPerPage(), 1);
}

}  // namespace Friends::Views
