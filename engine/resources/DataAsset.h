#pragma once

#include <memory>

#include "engine/resources/Resources.h"
#include "engine/resources/XmlFile.h"
#include "engine/templates/FieldKind.h"

// A file of values that several mappings share: `<Data FallbackCover="Binder/0" …/>`.
//
//   struct BinderCovers : DataAsset {
//     Field<Sprite> FallbackCover{this, "FallbackCover"};
//   };
//   RegisterData<BinderCovers>();  // now `Field<BinderCovers>` and `Load<BinderCovers>(path)` find such files
class DataAsset : public FieldOwner {
 public:
  DataAsset() {}
};

void ReadData(const XmlFile& file, const FieldList& fields, FieldOwner& data);

template <std::derived_from<DataAsset> T>
void RegisterData() {
  Resources::AddKind<T>({".xml"}, [](const Resources::File& file) {
    return [xml = std::make_shared<XmlFile>(file.file.string(), file.Bytes())]() -> std::shared_ptr<T> {
      if (xml->Root().name() != std::string_view("Data")) return nullptr;
      auto data = std::make_shared<T>();
      ReadData(*xml, FieldKinds::FieldsOf<T>(), *data);
      return data;
    };
  });
}
