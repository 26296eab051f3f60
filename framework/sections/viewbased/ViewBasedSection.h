#pragma once

#include <memory>
#include <string>

#include "engine/runtime/Routine.h"
#include "engine/scene/Class.h"
#include "engine/templates/Template.h"
#include "framework/sections/ISection.h"
#include "framework/sections/viewbased/SectionView.h"

namespace Qel::Sections::ViewBased {

// A screen that is built again for each visit: a copy of its template, driven by a view, whose mediator gets the data.
class ViewBasedSection : public ISection, public std::enable_shared_from_this<ViewBasedSection> {
 public:
  ViewBasedSection(std::string templatePath, const Class& viewClass);  // of a `SectionView`

  Queues::Step Prepare(const std::string& name, const Value& data) override;
  Queues::Step In() override;
  Queues::Step Out() override;
  bool HasScreen() const override { return static_cast<bool>(view); }

 private:
  static Routine Load(std::shared_ptr<ViewBasedSection> self, std::string name, Value data);
  void Build(const std::shared_ptr<Template>& source, const std::string& name, const Value& data);
  void TakeDown();

  const std::string templatePath;
  const Class& viewClass;
  Ref<SectionView> view;  // of the current visit
};

}  // namespace Qel::Sections::ViewBased
