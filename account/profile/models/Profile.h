#pragma once

#include <memory>
#include <optional>
#include <string>

#include "base/text/ToText.h"
#include "framework/models/Model.h"

namespace Profile::Models {

// What the server doesn't know of the player yet.
class ProfileStatus : public Qel::Models::Model {
 public:
  bool needs_username() const { return Flag("needs_username"); }
  bool needs_username_generator() const { return Flag("needs_username_generator"); }
  bool needs_country() const { return Flag("needs_country"); }
  bool needs_email() const { return Flag("needs_email"); }
  bool needs_legal_age() const { return Flag("needs_legal_age"); }
  bool needs_favorite_club() const { return Flag("needs_favorite_club"); }
  // Whether the player has to fill in the form; the username generator has a screen of its own.
  bool NeedsUpdate() const {
    return needs_username() || needs_country() || needs_email() || needs_legal_age() || needs_favorite_club();
  }

 private:
  bool Flag(TextKey name) const { return (*this)[name].If<bool>().value_or(false); }
};

// What is wrong with the fields of a form, in the server's words.
class Denails : public Qel::Models::Model {
 public:
  bool IsEmpty() const { return attributes().IsEmpty(); }
  // The first thing that is wrong with a field, or none.
  std::optional<std::string> For(TextKey field) const {
    const Value* value = &(*this)[field];
    if (const auto* several = value->If<ValueList>()) {
      if (several->IsEmpty()) return {};
      value = &(*several)[0];
    }
    const auto* message = value->If<std::string>();
    return message ? std::optional(*message) : std::nullopt;
  }
};

class UpdateResult : public Qel::Models::Model {
 public:
  bool success() const { return (*this)["success"].If<bool>().value_or(false); }
  const Denails& denials() const { return *errors; }

  void Update(ApiObject data) override {
    const auto* fields = data.Get("errors").If<ApiObject>();
    errors = Make<Denails>(fields ? *fields : ApiObject());
    Model::Update(std::move(data));
  }

 private:
  std::shared_ptr<const Denails> errors = Make<Denails>();
};

// One of the choices in a form.
class ChoiceInfo : public Qel::Models::Model {
 public:
  std::string id() const { return Val("id", ""); }
  std::string name() const { return Val("name", ""); }
};
class CountryInfo : public ChoiceInfo {};
class ClubInfo : public ChoiceInfo {};

// The names that the player may take, and the one that he wants.
class UsernameGeneratorInfo : public Qel::Models::Model {
 public:
  List<std::string> usernames;
  std::string chosen_username;
  std::string current_username() const { return (*this)["current_username"].TextOr(""); }

  void Update(ApiObject data) override {
    usernames.Clear();
    if (const auto* names = data.Get("usernames").If<ValueList>()) {
      for (const Value& name : *names) usernames.Add(ToText(name));
    }
    chosen_username = data.Get("current_username").TextOr("");
    Model::Update(std::move(data));
  }
};

}  // namespace Profile::Models
