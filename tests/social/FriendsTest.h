/*
 * Starts a journey as a guest, puts other people on the same server and reads back what the lists
 * on the screen show. The constructor brings the guest in, so the helpers that use `Me` or `Uid`
 * can rely on him. Other people act on the server directly, and their rows are then found by name
 * among the views in the scene.
 */
#pragma once

#include "social/challenges/ChallengeView.h"
#include "social/friends/views/Lists.h"
#include "social/friends/views/Search.h"
#include "tests/game/JourneyTest.h"
#include "tests/social/Friendships.h"

// A new guest on the home screen, and clicks on the rows of his lists.
class FriendsTest : public JourneyTest {
 protected:
  using Names = std::vector<std::string>;
  using FriendRow = Friends::Views::FriendMapping;
  using RequestRow = Friends::Views::FriendRequestMapping;
  using ResultRow = Friends::Views::UserResultMapping;
  static constexpr const char* Room = "Dashboard, PreMatch";

  FriendsTest() {
    Start();
    Do("click Guest");
  }

  Backend::Player Computer(int index) { return Friendships::Computer(Server(), index); }
  Person& NewMember(const std::string& name) {
    Person& person = NewPerson();
    Friendships::SignUp(person.player, name);
    return person;
  }
  Person& NewFriend(const std::string& name) {
    Person& person = NewMember(name);
    Friendships::Befriend(Me(), person.player);
    // `Befriend` has only written to the database, so without this push a list that is already
    // open would not learn of the friend.
    Me().Push("Friends.List", {{"update", ValueList{ValueDictionary{{"uid", person.player.uid}}}}});
    return person;
  }
  // Gives the uid of the challenge's room.
  std::string ChallengeMe(Person& person, const char* kind = "head_to_head") {
    const auto match = person.Ask("Match.Pre.Challenge.Create", {{"challengee", Uid()}, {"game_type", kind}});
    Do("wait 0");
    return match.At("uid").As<std::string>();
  }

  template <class Row>
  Names Listed() {
    Names names;
    for (Row* row : program->runtime.System<Scene>().FindAll<Row>())
      names.push_back(row->User->Username->Text());
    return names;
  }
  // The first row with that name counts. If there is none it throws, so a test stops with the name
  // in the message and not on a null row.
  template <class Row>
  Row& RowOf(const std::string& name) {
    for (Row* row : program->runtime.System<Scene>().FindAll<Row>())
      if (row->User->Username->Text() == name) return *row;
    throw std::runtime_error("no row shows " + name);
  }
  bool ShowsChallengeOf(const std::string& name) {
    return Shows(Get<Qel::I18n::IBabel>()->Get("user_challenges.info", "username", name));
  }
};
