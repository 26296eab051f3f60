#pragma once

#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/templates/FieldKind.h"

// The vocabulary of template files. The `Register…Types` function of each folder lists its components' settings and
// elements:
//
//   void RegisterUiTypes() {
//     Elements::Setting("style", &Surface::SetStyle);    // settings are made in the order of this list,
//     Elements::Setting("color", &Graphic::SetColor);    // and hold for derived classes too
//     Elements::Setting("text", &Label::SetText);
//     Elements::Setting("horizontal", &ScrollView::horizontal);
//     Elements::Setting("content", &ScrollView::SetContent);  // an element below, by its name
//     Elements::Add<Label>("Label");
//     Elements::Add<Surface, Button>("Button").Default("size", "600 144");
//   }
//
//   <Button name="Retry" anchor="bottom" position="0 48" text="Try again"/>
//
// Every element is an object of its own. All of them know:
//   name tag layer active    of the object; `active="no"`
//   anchor="top left"        one or two of: left right top bottom centre fill; or "minX minY maxX maxY"
//   pivot position size      as numbers; the pivot follows the anchor unless it is given
//   margin="48"              distance from the anchors where they `fill`; or left, top, right, bottom
//   depth rotation scale     z, degrees (one about z, or three), one factor or three
//   mapping="LoginMapping"   puts this component on it; its fields can then be set here: FadeTime="0.2"
//   field="LoginButton"      puts it into this field of the nearest mapping above that has it; several names
//                            with blanks between them; a repeated one fills an array
//   text="@login.submit"     the text with this key, in the player's language, on whatever shows one; the `hint` of an
//                            input field works the same way
//
// Special elements:
//   <Object/>                           without any component
//   <Component type="Wobble" …/>        one more component on the element above
//   <Template field="Row">…</Template>  one element that is no part of the tree: it is copied at run time
//   <Use path="Account/Footer" …/>      the tree of another file; attributes are set on its root
//   <Value field="Steps" …/>            an entry for a field that isn't an element: `value="…"` for a value or asset,
//                                       the fields of a record as attributes and further values; neither = empty
class Elements {
 public:
  // The component that puts texts by their key into labels; it comes from above this layer.
  static constexpr std::string_view TextByKey = "RichTextLocalize";
  // The component that gives every button and toggle its sound; it comes from above this layer, too.
  static constexpr std::string_view SoundOfControls = "ButtonSoundEffect";

  class Element {
   public:
    // Sets an attribute that holds unless the file says otherwise.
    Element& Default(std::string attribute, std::string value);

   private:
    friend class Elements;
    friend class TemplateReader;
    std::vector<const Class*> classes;
    std::vector<std::pair<std::string, std::string>> defaults;
  };

  // Names an element: an object with these components, in this order.
  template <class... Components>
  static Element& Add(std::string_view name) {
    return Add(name, {&Class::Of<Components>()...});
  }

  // Names an attribute for components of class `C`: an operation with one argument, or a public field.
  template <class C, class A>
  static void Setting(std::string_view name, void (C::*set)(A)) {
    AddSetting<C, std::remove_cvref_t<A>>(
        name, [set](C& component, const auto& value) { (component.*set)(value); });
  }
  template <class C, class T>
    requires(!std::is_function_v<T>)
  static void Setting(std::string_view name, T C::* member) {
    AddSetting<C, T>(name, [member](C& component, const T& value) { component.*member = value; });
  }
  // For everything else a function: `Setting("fill", +[](Slider& slider, const Ref<Object>& fill) { … });`
  template <class C, class T>
  static void Setting(std::string_view name, void (*set)(C&, const T&)) {
    AddSetting<C, T>(name, set);
  }

  struct SettingInfo {
    std::string name;
    const FieldKind* kind;
    void* (*owner)(const Component& component);  // the component as the class with this setting, or none
    // Hands the component the value that `kind` has read, or the object that it names if the setting wants something in
    // the tree.
    std::function<void(void* owner, const void* value)> set;
    int order = 0;  // of registration, in which settings are applied
  };

 private:
  friend class TemplateReader;
  template <class T>
  struct Named {  // the type as a field would name it
    using Type = T;
  };
  template <class T>
  struct Named<Ref<T>> {
    using Type = T;
  };
  template <class T>
  struct Named<std::shared_ptr<T>> {
    using Type = std::remove_const_t<T>;
  };

  template <class C, class T, class F>
  static void AddSetting(std::string_view name, F set) {
    using Kind = typename Named<T>::Type;
    const auto owner = [](const Component& component) {
      return const_cast<void*>(static_cast<const void*>(dynamic_cast<const C*>(&component)));
    };
    const auto call = [set](void* owner, const void* value) {
      if constexpr (InTree<Kind>) {
        T reference;
        FieldKinds::Bind<Kind>(&reference, *static_cast<Object*>(const_cast<void*>(value)));
        set(*static_cast<C*>(owner), reference);
      } else {
        set(*static_cast<C*>(owner), T(*static_cast<const Held<Kind>*>(value)));
      }
    };
    AddSetting({std::string(name), &FieldKinds::Of<Kind, false>, owner, call});
  }
  static void AddSetting(SettingInfo setting);
  static Element& Add(std::string_view name, std::initializer_list<const Class*> classes);
  static const Element* Find(std::string_view name);
  // The setting of that name for this component. If there are several, the one registered last counts.
  static const SettingInfo* FindSetting(std::string_view name, const Component& sample);
};
