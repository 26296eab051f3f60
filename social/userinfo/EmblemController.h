#pragma once

#include "core/controllers/base/ApiController.h"
#include "core/models/Emblem.h"
#include "framework/notifications/Notifier.h"

namespace UserInfo {

using OptionPointer = std::shared_ptr<Core::Models::EmblemOptionInfo>;

// What the editor's screen, option rows and colour rows tell each other.
struct EditEmblemSignals {
  Signal<> CloseSignal, SaveEmblemSignal, ColorsUpdateSignal;
  Signal<std::string> ChangeCurrentLayerSignal;
  Signal<OptionPointer> UpdateOptionSignal;
};

namespace Models {

class EmblemOptionItem : public Qel::Models::Model, public Qel::Models::IIdentificable {
 public:
  OptionPointer option() const { return Val<OptionPointer>("option", nullptr); }
  bool locked() const { return Val("locked", false); }
  std::string locked_reason() const { return Val("locked_reason", ""); }
  std::string uid() const override { return option() ? option()->uid() : ""; }

  void Update(ApiObject data) override {
    Nest<Core::Models::EmblemOptionInfo>(data, "option");
    Model::Update(std::move(data));
  }
};

// The emblem as the server has it, and what the server offers for each layer.
class EditEmblemInfo : public Qel::Models::Model {
 public:
  using Options = List<std::shared_ptr<EmblemOptionItem>>;

  Core::Models::Emblem emblem;
  Options GetOptionsForLayer(std::string_view uid) const { return editable_layers.Get(uid); }
  void Update(ApiObject data) override;  // of several offers for one layer, the last one stays
  void UpdateEmblem(const Value& data);  // does nothing without an emblem

 private:
  Dictionary<std::string, Options> editable_layers;
};

}  // namespace Models

namespace Controllers {

// Keeps the copy that the editor works on. A refused request shows its error, and changes and signals nothing.
class IEmblemController {
 public:
  virtual ~IEmblemController() = default;
  const std::shared_ptr<Core::Models::EditableEmblem> EditableEmblem = Make<Core::Models::EditableEmblem>();
  Models::EditEmblemInfo EditEmblemInfo;
  Signal<> EditEmblemUpdateSignal, EmblemSavedSignal;

  virtual void RequestEditEmblem() = 0;  // its reply makes the copy the stored emblem again
  virtual void SaveEmblem() = 0;         // does nothing until a reply has brought an emblem
  virtual void UpdateOptionForLayer(std::string_view layerUid,
                                    const Core::Models::EmblemOptionInfo& newOption) = 0;
  virtual bool EmblemChanged() const = 0;
  virtual bool UsesEditEmblemOption(const std::string& optionUid) const = 0;
};

class EmblemController : public Core::Controllers::Base::ApiController, public IEmblemController {
  void PostConstruct() override;
  void RequestEditEmblem() override;
  void SaveEmblem() override;
  void UpdateOptionForLayer(std::string_view layerUid,
                            const Core::Models::EmblemOptionInfo& newOption) override {
    EditableEmblem->SetOptionForLayer(layerUid, newOption.ToApi());
  }
  bool EmblemChanged() const override { return !EditableEmblem->Equals(&EditEmblemInfo.emblem); }
  bool UsesEditEmblemOption(const std::string& optionUid) const override;
  void OnEditEmblem(const ServerEvent& event);
  void OnSaved(const ServerEvent& event);

  bool hasEmblem = false;
  Injected<Qel::Notifications::INotifier> Notifier{this};
};

}  // namespace Controllers
}  // namespace UserInfo
