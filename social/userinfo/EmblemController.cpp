/*
 * Loads the player's emblem with the options for its layers, and saves the edited one. It holds
 * two emblems: the one last received from the server, in EditEmblemInfo, and the working copy,
 * EditableEmblem. A loading reply overwrites the working copy too, while a save reply updates only
 * the first, and EmblemChanged compares the two.
 */
#include "social/userinfo/EmblemController.h"

#include "core/models/Error.h"

namespace UserInfo {

namespace Models {

namespace {

struct OfferedLayer : Qel::Models::Model {
  void Update(ApiObject data) override {
    NestAll<EmblemOptionItem>(data, "items");
    Model::Update(std::move(data));
  }
};

}  // namespace

void EditEmblemInfo::Update(ApiObject data) {
  UpdateEmblem(data.Get("emblem"));
  NestAll<OfferedLayer>(data, "editable_layers");
  Clear();
  Model::Update(std::move(data));
  // Rebuilt from this reply alone, so a layer that it leaves out has no options any more.
  editable_layers.Clear();
  for (const auto& layer : Get<List<std::shared_ptr<OfferedLayer>>>("editable_layers"))
    editable_layers[layer->Val("uid", "")] = layer->Get<Options>("items");
}

void EditEmblemInfo::UpdateEmblem(const Value& data) {
  if (const auto* layers = data.If<ApiObject>()) emblem.Update(*layers);
}

}  // namespace Models

namespace Controllers {

constexpr const char *EditMessage = "Me.EditEmblem", *SaveMessage = "Me.SaveEmblem";

void EmblemController::PostConstruct() {
  ListenForAnswer(EditMessage, &EmblemController::OnEditEmblem);
  ListenForAnswer(SaveMessage, &EmblemController::OnSaved);
}

void EmblemController::RequestEditEmblem() { Ask(EditMessage); }

void EmblemController::SaveEmblem() {
  if (hasEmblem) Ask(SaveMessage, EditableEmblem->ToApi());
}

bool EmblemController::UsesEditEmblemOption(const std::string& optionUid) const {
  using Layer = Core::Models::EmblemLayerUid;
  // A layer without an option is skipped.
  return std::ranges::any_of(std::array{Layer::Background, Layer::Icon, Layer::Shape}, [&](auto layer) {
    const OptionPointer option = EditableEmblem->GetOptionForLayer(layer);
    return option && option->uid() == optionUid;
  });
}

void EmblemController::OnEditEmblem(const ServerEvent& event) {
  if (Core::Models::ShowError(*Notifier, event)) return;
  // Stays true once set, so a later reply without an emblem does not block saving.
  hasEmblem |= event.o.Has("emblem");
  EditEmblemInfo.Update(event.o);
  // Copying through ToApi keeps edits out of the stored emblem, which EmblemChanged needs.
  EditableEmblem->Update(EditEmblemInfo.emblem.ToApi());
  EditEmblemUpdateSignal.Dispatch();
}

void EmblemController::OnSaved(const ServerEvent& event) {
  if (Core::Models::ShowError(*Notifier, event)) return;
  EditEmblemInfo.UpdateEmblem(event.o.Get("emblem"));
  EmblemSavedSignal.Dispatch();
}

}  // namespace Controllers
}  // namespace UserInfo
