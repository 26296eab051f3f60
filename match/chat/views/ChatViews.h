#pragma once

#include "base/signals/Signal.h"
#include "engine/mediation/Mapped.h"
#include "engine/render/Picture.h"
#include "engine/render/Sprite.h"
#include "engine/resources/DataAsset.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/VectorImage.h"
#include "framework/async/ITiming.h"
#include "framework/ui/animation/AutoOutAnimation.h"
#include "framework/ui/animation/CanvasGroupAnimations.h"

// The widgets of the quick chat, for matches of any kind. Their templates lie in `resources/Chat`.
namespace Chat::Views {

struct EmojisMapping : DataAsset {
  Fields<Sprite> Emojis{this, "Emojis"};  // by the number of their message

  bool TrySetImage(Image& image, int message) const;
};

struct EmojiMapping : Qel::Mediation::ViewMapping {
  Field<Button> SelectButton{this, "SelectButton"};
  Field<Image> EmojiImage{this, "EmojiImage"};
};

struct MessagePickerMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Dialog{this, "Dialog"};
  Field<Button> CloseButton{this, "CloseButton"};
  Field<EmojisMapping> Emojis{this, "Emojis"};
  Field<Transform> EmojiHolder{this, "EmojiHolder"};
  Field<Template> EmojiPrefab{this, "EmojiPrefab"};
  Field<int> Columns{this, "Columns", 4};
};

class MessagePickerView : public Qel::Mediation::Mapped<MessagePickerMapping> {
 public:
  Signal<int> MessageSignal;

  void PostConstruct() override;
  void Show() { dialog->Set(true); }
  void Hide() { dialog->Set(false); }

 private:
  void AddButton(int message);
  std::optional<Qel::UI::Animation::Pop> dialog;
};

struct PublicChatSendMapping : Qel::Mediation::ViewMapping {
  Field<Button> SayButton{this, "SayButton"};
  Field<MessagePickerMapping> MessagePicker{this, "MessagePicker"};
};

// The button that opens the emojis. It is hidden for some seconds after each message.
class SayView : public Qel::Mediation::Mapped<PublicChatSendMapping> {
 public:
  static constexpr float DisableSayButtonForSeconds = 10;
  Signal<int> SaySignal;
  void PostConstruct() override;
  void Allow(bool canSay);  // from the match's start to its end

 private:
  Injected<Qel::Async::ITiming> Timing{this};
  Ref<MessagePickerView> picker;
  std::shared_ptr<Qel::Async::IDeferred> pause;
};

struct BubbleMapping : Qel::Mediation::ViewMapping {
  Field<CanvasGroup> Widget{this, "Widget"};
  Field<Image> EmojiImage{this, "EmojiImage"};
  Field<EmojisMapping> Emojis{this, "Emojis"};
  Field<float> SecondsToShow{this, "SecondsToShow", 3};
};

// Shows a message for a while, or until it is tapped.
class BubbleView : public Qel::Mediation::Mapped<BubbleMapping> {
 public:
  void PostConstruct() override;
  void Show(int message);
  void Hide() { widget->Out(false); }

 private:
  std::optional<Qel::UI::Animation::AutoOutAnimation> widget;
};

struct MuteMapping : Qel::Mediation::ViewMapping {
  Field<Button> MuteButton{this, "MuteButton"};
  Field<VectorImage> MuteImage{this, "MuteImage"};
  Field<Picture> MuteAsset{this, "MuteAsset"};  // shown while muted
};

// Only this widget knows of its state: nothing is sent or stored.
class MuteView : public Qel::Mediation::Mapped<MuteMapping> {
 public:
  void PostConstruct() override;
  bool Muted() const { return muted; }

 private:
  bool muted = false;
};

void NameTypes();

}  // namespace Chat::Views
