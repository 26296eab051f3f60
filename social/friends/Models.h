/*
 * Holds the data of the friends module as typed readers over key-value models. Server data enters
 * through Update, where nested objects are first turned into models of their own, and the getters
 * supply a default for a key that isn't there. PagedResult carries what the friends, requests and
 * search results share; its subclasses only choose the key and type of the rows. Controllers own
 * and update these objects, and views read them.
 */
#pragma once

#include "core/models/PageNumbers.h"
#include "core/models/User.h"

namespace Friends {

using UserPtr = std::shared_ptr<Core::Models::User>;

namespace Visibility {
inline constexpr const char *Online = "online", *Invisible = "invisible";
}

namespace Models {

using Qel::Models::Model;

// Gives the uid alone, which is enough to look someone up in a friend list.
struct SimpleFriend : Model, Qel::Models::IIdentificable {
  std::string uid() const override { return Val("uid", ""); }
};

struct Friend : Model {
  UserPtr user() const {
    // One object serves all rows without a user, so a change made to it would show in each of
    // them. Callers get a user instead of null.
    static const auto EmptyUser = Make<Core::Models::User>();
    return Val("user", EmptyUser);
  }
  bool online() const { return Val("online", false); }
  bool challengeable() const { return Val("challengeable", false); }
  std::string cant_challenge_reason() const { return Val("cant_challenge_reason", ""); }
  std::string status() const { return Val("status", ""); }
  bool mutual() const { return Val("mutual", false); }

  void Update(ApiObject data) override {
    // Cleared first, so a key that the new data leaves out doesn't keep its old value. Nesting has
    // to come before the move, which gives the data away.
    Clear();
    Nest<Core::Models::User>(data, "user");
    Model::Update(std::move(data));
  }
};

struct StatusInfo : Model {
  int friends_online() const { return Val("friends_online", 0); }
  int open_friend_requests() const { return Val("open_friend_requests", 0); }
  // Until a status has come, the player counts as online.
  std::string visibility() const { return Val("visibility", Visibility::Online); }

  bool HasOpenFriendRequests() const { return open_friend_requests() > 0; }
  bool HasFriendsOnline() const { return friends_online() > 0; }
  // An exact comparison: a value other than "invisible", even an unknown one, counts as visible.
  bool IsInvisible() const { return visibility() == Visibility::Invisible; }
};

struct Page : Core::Models::PageNumbers {
  int per_page() const { return Val("per_page", 1); }

  bool HasPrev() const { return prev() != PageNotAvailable; }
  bool HasNext() const { return next() != PageNotAvailable; }
};

// One page of a list. An update replaces all of it.
template <class Row>
class PagedResult : public Model {
 public:
  using Rows = List<std::shared_ptr<Row>>;
  std::shared_ptr<Page> page() const { return Val("page", Make<Page>()); }
  // Tests for the key, not for rows, so a page that came with an empty list counts as come.
  bool HasCome() const { return ContainsKey(key); }  // false after a refusal

  void Update(ApiObject data) override {
    Clear();
    NestAll<Row>(data, key);
    Nest<Page>(data, "page");
    Model::Update(std::move(data));
  }

 protected:
  // The key must be the one the server uses for the rows, because Update, HasCome and rows all
  // rely on it.
  explicit PagedResult(const char* key) : key(key) {}
  const Rows& rows() const { return Get<Rows>(key); }

 private:
  const std::string key;
};

struct GetFriends : PagedResult<Friend> {
  GetFriends() : PagedResult("friends") {}
  const Rows& friends() const { return rows(); }
};

struct GetFriendRequests : PagedResult<Core::Models::User> {
  GetFriendRequests() : PagedResult("requesting_users") {}
  const Rows& requesting_users() const { return rows(); }
};

struct SearchUsers : PagedResult<Core::Models::User> {
  SearchUsers() : PagedResult("users") {}
  const Rows& users() const { return rows(); }
};

}  // namespace Models
}  // namespace Friends
