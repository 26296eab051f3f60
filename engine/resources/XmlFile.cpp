/*
 * Reads and parses XML, turning failures into a `TemplateError` with file and line.
 */
#include "engine/resources/XmlFile.h"

#include <algorithm>

#include "engine/device/Files.h"

XmlFile XmlFile::Open(const std::filesystem::path& file) {
  auto text = Files::Read(file);
  if (!text) throw TemplateError(file.string(), 0, "the file can't be read");
  return XmlFile(file.string(), *std::move(text));
}

XmlFile::XmlFile(std::string name, std::string content) : name(std::move(name)), text(std::move(content)) {
  // `load_buffer` parses a copy, so `text` stays unchanged for `LineAt` to count in.
  const pugi::xml_parse_result result =
      document.load_buffer(text.data(), text.size(), pugi::parse_default, pugi::encoding_utf8);
  if (!result) throw TemplateError(this->name, LineAt(result.offset), result.description());
}

int XmlFile::LineAt(std::ptrdiff_t offset) const {
  const auto end = text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text));
  return 1 + static_cast<int>(std::count(text.begin(), end, '\n'));
}
