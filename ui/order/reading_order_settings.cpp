/*
 * Keeps the reading order's settings as attributes of elements below one XML root. VisitSettings
 * is the one table of tags, attributes and fields, and both loading and saving walk through it, so
 * a new setting needs one line there. Loading matches the children of the root against that table;
 * saving parses the present file again, changes its own attributes and writes the whole tree back.
 * Both get the path from GetOrderSettingsPath, which makes the folder and a bare file when they
 * are missing.
 */
#include "ui/order/reading_order_settings.h"

#include <string_view>
#include <type_traits>

#include "common/new_files.h"
#include "platform/interface/application.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/xml.h"
#include "platform/windows/files.h"

namespace accessibility_plugin {

namespace {

using XmlHolder = HostHolder<XMLElementRelease>;

constexpr char kDeclaration[] = R"(<?xml version="1.0" encoding="UTF-8" ?>)";

/// Calls `visit(element, attribute, field)` for each setting, in the order in which a new file gets them.
template <typename Settings, typename Visit>
void VisitSettings(Settings& settings, Visit visit) {
  // These strings are the file format. If a tag changes, the value in existing files is no longer
  // found and the setting starts from its default.
  visit("bShowType", "value", settings.bShowType);
  visit("ShowType", "ShowTypeValue", settings.ShowType);
  visit("DlgPosition", "DlgPositionValue", settings.DlgPosition);
  visit("ContentColor", "value", settings.ContentColor);
  visit("bShowCells", "bValue", settings.bShowCells);
  visit("bShowMsgBox", "bShowMsgBox", settings.bShowMsgBox);
  visit("CellsColor", "value", settings.CellsColor);
  visit("bDisplayLikeEles", "bValue", settings.bDisplayLikeEles);
  visit("bShowTableFigures", "bValue", settings.bShowTableFigures);
  visit("TableFigureColor", "value", settings.TableFigureColor);
}

// Serves flags, colours and the label type. The value starts at 1, which means true or
// kShowStructure if the call leaves it alone. For the label type any number but 0 becomes 1, so
// that a 7 in the file cannot give an enum value without a name.
template <typename Number>
void ReadAttribute(QS_XMLElement* element, const char* name, Number& field) {
  int value = 1;
  XMLElementGetAttrInteger(element, name, &value);
  field = static_cast<Number>(std::is_same_v<Number, OrderShowType> ? value != 0 : value);
}

// An empty or missing text leaves the default in the field.
void ReadAttribute(QS_XMLElement* element, const char* name, std::u16string& field) {
  const std::u16string text = HostText(XMLElementGetAttrValue, element, name);
  if (!text.empty()) field = text;
}

// Flags and the label type arrive here converted to a number, so true is written as 1. A value
// above the range of int turns negative in the file, and the cast in ReadAttribute restores the
// same 32 bits.
void WriteAttribute(QS_XMLElement* element, const char* name, uint32_t value) {
  XMLElementSetAttrInteger(element, name, static_cast<int>(value));
}

void WriteAttribute(QS_XMLElement* element, const char* name, const std::u16string& text) {
  if (!text.empty()) XMLElementSetAttrValue(element, name, WideStringHolder(WideStringNewFromText(text.c_str(), -1)));
}

void WriteXmlFile(const std::u16string& path, const std::string& root) {
  const std::string bytes = kDeclaration + root + '\0';
  NewFiles files;
  QS_FileWriteStream* stream = FileAccessGetWriteStream(files.Open(path));
  // The commit waits for both the append and the flush, so a write that fails halfway is not
  // committed.
  if (FileWriteStreamAppendBlock(stream, bytes.data(), bytes.size()) && FileWriteStreamFlush(stream)) files.Commit();
}

/// The path of the settings file; empty when there is no folder for it.
std::u16string GetOrderSettingsPath() {
  const std::u16string folder = HostText(AppGetUserDataFolder) + u"\\Accessibility";
  // CreateDirectoryW makes one level only. When the user data folder itself is missing it fails,
  // and the path is empty.
  if (!PathFileExistsW(folder.c_str()) && !CreateDirectoryW(folder.c_str(), nullptr)) return {};
  // The spelling of the file name must stay, or existing settings are no longer found.
  const std::u16string path = folder + u"\\AcessibilityOrder.xml";
  if (!PathFileExistsW(path.c_str())) {
    // The new file has a root without children, so a first load leaves the settings at their
    // defaults.
    WriteXmlFile(path, "<Accessibi  versions=\"" + WideToUtf8(HostText(AppGetVersion)) + "\"></Accessibi>");
  }
  return path;
}

/// The settings file. It has no root when it cannot be read or is no XML.
XmlHolder LoadXmlFile(const std::u16string& path) {
  const HostHolder<FileStreamClose> file(FileStreamOpenRead(path.c_str()));
  std::string bytes(FileStreamGetSize(file), '\0');
  if (!FileStreamRead(file, bytes.data(), 0, bytes.size())) return {};
  return XmlHolder(XMLElementParse(bytes.data(), bytes.size(), 0, 0));
}

QS_XMLElement* FindOrAddChild(QS_XMLElement* root, const char* tag) {
  if (!XMLElementFindChild(root, "", tag)) {
    QS_XMLElement* child = XMLElementNew();
    XMLElementSetTag(child, tag);
    XMLElementAddChild(root, child);
  }
  return XMLElementFindChild(root, "", tag);
}

}  // namespace

ReadingOrderSettings LoadOrderSettings() {
  ReadingOrderSettings settings;
  const XmlHolder root = LoadXmlFile(GetOrderSettingsPath());
  const int count = XMLElementCountChildren(root);
  // A child whose tag is not in the table matches nothing and is passed over. If a tag occurs
  // twice, the later element wins.
  for (int i = 0; i < count; ++i) {
    QS_XMLElement* element = XMLElementGetChild(root, i);
    const std::string found = HostBytes(XMLElementGetTagName, element);
    VisitSettings(settings, [&](std::string_view tag, const char* attribute, auto& field) {
      if (tag == found) ReadAttribute(element, attribute, field);
    });
  }
  return settings;
}

void SaveOrderSettings(const ReadingOrderSettings& settings) {
  const std::u16string path = GetOrderSettingsPath();
  if (path.empty()) return;
  XmlHolder root = LoadXmlFile(path);
  // Starts a new tree when the file gave none; otherwise the parsed tree is reused, and with it
  // the elements that are not in the table.
  if (!root) root.Reset(XMLElementNew());
  XMLElementSetTag(root, "Accessibi");
  WriteAttribute(root, "versions", HostText(AppGetVersion));
  // A position of "120,45", for example, ends up as the attribute DlgPositionValue of the element
  // DlgPosition, which is added first if it is missing.
  VisitSettings(settings, [&](const char* tag, const char* attribute, const auto& field) {
    WriteAttribute(FindOrAddChild(root, tag), attribute, field);
  });
  WriteXmlFile(path, HostBytes(XMLElementOutputStream, root.Get()));
}

}  // namespace accessibility_plugin
