#pragma once

#include <filesystem>
#include <pugixml.hpp>
#include <stdexcept>
#include <string>

// Something wrong in a file below `resources/`; the text begins with file and line.
class TemplateError : public std::runtime_error {
 public:
  TemplateError(const std::string& file, int line, const std::string& what)
      : std::runtime_error(file + ":" + std::to_string(line) + ": " + what) {}
};

// An XML file that knows the lines of its elements.
class XmlFile {
 public:
  // Both throw a `TemplateError` when the text is no XML.
  static XmlFile Open(const std::filesystem::path& file);
  XmlFile(std::string name, std::string text);

  pugi::xml_node Root() const { return document.document_element(); }
  const std::string& Name() const { return name; }
  int Line(pugi::xml_node element) const { return LineAt(element.offset_debug()); }
  TemplateError Error(pugi::xml_node element, const std::string& what) const {
    return TemplateError(name, Line(element), what);
  }

 private:
  int LineAt(std::ptrdiff_t offset) const;

  std::string name;
  std::string text;
  pugi::xml_document document;
};
