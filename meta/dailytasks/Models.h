/*
 * Gives typed access to the server's data on a day's tasks: the day holds a list of tasks, and a
 * task holds its reward. Getters read the stored values at each call, most of them with a default.
 * An update first turns the nested data into models of their own and then hands the rest to the
 * base class.
 */
#pragma once

#include "meta/missions/Reward.h"

namespace DailyTasks::Models {

using Missions::Reward;

struct TaskDoor {
  static constexpr std::string_view RevealDateOfBirth = "reveal_date_of_birth", Survey = "survey",
                                    RevealFavouriteClub = "reveal_favourite_club";
};

class Task : public Qel::Models::Model {
 public:
  bool fulfilled() const { return Val("fulfilled", false); }
  std::shared_ptr<Reward> reward() const { return Val("reward", Reward::Empty()); }
  std::string title() const { return Val("title", ""); }
  std::string description() const { return Val("description", ""); }
  std::string link_to_door_uid() const { return Val("link_to_door_uid", ""); }
  std::string link_label() const { return Val("link_label", ""); }
  // Tests for null, not for emptiness: a link that was sent as an empty text still counts.
  bool HasLink() const { return !(*this)["link_to_door_uid"].IsNull(); }

  void Update(ApiObject data) override {
    Nest<Reward>(data, "reward");
    Model::Update(std::move(data));
  }
};

class DailyTaskInfo : public Qel::Models::Model {
 public:
  std::string short_date() const { return Val("short_date", ""); }
  const List<std::shared_ptr<Task>>& tasks() const { return Get<List<std::shared_ptr<Task>>>("tasks"); }

  void Update(ApiObject data) override {
    // Cleared first, so that an update without tasks doesn't leave those of the former update
    // behind.
    Set("tasks", {});
    NestAll<Task>(data, "tasks");
    Model::Update(std::move(data));
  }
};

}  // namespace DailyTasks::Models
