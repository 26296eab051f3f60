/*
 * Names the messages of the friends module and describes the shape of their requests and answers.
 * The constants are used both here and by the controllers and mediators that send or listen, so a
 * name is written once. FriendsSchemas registers the descriptions in its constructor, building
 * them from a few shared pieces. The field names must agree with the keys that the controllers
 * write and the models read.
 */
#pragma once

#include "core/schemas/SchemaObjects.h"

namespace Friends {

namespace Message::Friends {
// MatchPreCreate gets no description below; the friends list merely listens for it to reload its
// page.
inline constexpr const char *List = "Friends.List", *Toggle = "Friends.Toggle",
                            *SearchUsers = "Friends.SearchUsers", *Status = "Friends.Status",
                            *SetVisibility = "Friends.SetVisibility", *GetFriends = "Friends.GetFriends",
                            *GetFriendRequests = "Friends.GetFriendRequests",
                            *DeclineFriendRequest = "Friends.DeclineFriendRequest",
                            *OnlyFriendly = "OnlyFriendly", *MatchPreCreate = "Match.Pre.Create";
}

// Pages have no "error": a refused one is empty.
struct FriendsSchemas : Qel::Remote::Smartfox::Schema::Base::SchemaProviderAdapter {
  FriendsSchemas() {
    using namespace Core::Schemas::SchemaObjects;
    namespace Name = Message::Friends;
    const BasicSchema Friend{{"user", User},     {"online", Boolean}, {"challengeable", Boolean},
                             {"status", String}, {"mutual", Boolean}, {"cant_challenge_reason", String}};
    const BasicSchema Page{{"next", Integer}, {"prev", Integer}, {"per_page", Integer}, {"current", Integer}};
    // Added to each paged request. WithPage may leave out either field, and then the server
    // chooses.
    const BasicSchema WantedPage{{"page", Integer}, {"per_page", Integer}};

    // Both lists hold bare user uids, matching SimpleFriend, which reads nothing else.
    for (const char* list : {Name::List, Name::OnlyFriendly})
      DescriptionFor(list).Response(Core::Schemas::SchemaObjects::List(UserUid));
    // The answer carries only a possible error. The changed friendship itself arrives with the
    // friend list.
    DescriptionFor(Name::Toggle).Request(UserUid).Response(Error);
    DescriptionFor(Name::SearchUsers)
        .Request(BasicSchema{{"query", String}} + WantedPage)
        .Response({{"users", ArrayOf(User)}, {"page", Page}});
    DescriptionFor(Name::Status)
        .Response({{"friends_online", Integer}, {"open_friend_requests", Integer}, {"visibility", String}});
    // No answer is described, as the new visibility is read from the next status.
    DescriptionFor(Name::SetVisibility).Request({{"visibility", String}});
    DescriptionFor(Name::GetFriends)
        .Request(WantedPage)
        .Response({{"friends", ArrayOf(Friend)}, {"page", Page}});
    DescriptionFor(Name::GetFriendRequests)
        .Request(WantedPage)
        .Response({{"requesting_users", ArrayOf(User)}, {"page", Page}});
    // The user goes under "user_uid" here, the key that DeclineFriendRequest fills in the
    // controller.
    DescriptionFor(Name::DeclineFriendRequest).Request({{"user_uid", String}}).Response(Error);
  }
};

}  // namespace Friends
