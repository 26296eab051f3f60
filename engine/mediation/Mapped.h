#pragma once

#include <concepts>
#include <typeinfo>

#include "engine/mediation/View.h"
#include "engine/mediation/ViewMapping.h"

namespace Qel::Mediation {

[[noreturn]] void ThrowMissingMapping(const std::type_info& mapping);

// Points to the mapping on a view's own object, and finds it at its first use.
template <class Mapping>
class OwnMapping {
 public:
  explicit OwnMapping(const Component& view) : view(view) {}
  Mapping* operator->() const { return &**this; }
  Mapping& operator*() const {
    if (!mapping) mapping = view.Get<Mapping>();
    if (!mapping) ThrowMissingMapping(typeid(Mapping));
    return *mapping;
  }

 private:
  const Component& view;
  mutable Mapping* mapping = nullptr;
};

// A view that reaches its elements through `ui`:
//
//   class LoginView : public Mapped<LoginMapping, SectionView> {
//    public:
//     Signal<> LoginSignal;
//     void Init() override { UIHelper::DetectClick(*ui->LoginButton, {lifetime, LoginSignal}); }
//   };
template <class Mapping, std::derived_from<Component> Base = View>
class Mapped : public Base {
 public:
  using Base::Base;

 protected:
  const OwnMapping<Mapping> ui{*this};
};

}  // namespace Qel::Mediation
