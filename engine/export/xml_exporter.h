// Export of a tagged document's structure as one XML file.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/document/document_record.h"
#include "engine/export/exports.h"
#include "engine/export/figure_pictures.h"
#include "platform/interface/holders.h"
#include "platform/interface/xml.h"

namespace lumarch {

/// Reads the pages first, one a step: the texts of marked content and the pictures of figures. Then builds an XML
/// element for each structure element, one top element a step, and writes the file at the end.
class CXMLExporter : public IPDF_QXExports {
 public:
  explicit CXMLExporter(QPD_Document* document) : document_(document), isOpen_(document) {}

  /// `handle` is a `QPD_Pause` or null.
  ExportStepResult ExportStep(void* handle) override;
  bool SetXmlCallback(CallBack_XML* callback) override;

 private:
  using XmlElement = HostHolder<XMLElementRelease>;

  struct MarkedText {
    std::u16string text;
    /// What stands in front of the text on the page.
    std::u16string gap;
  };
  /// What is to be read from a page.
  struct PageContent {
    std::vector<QPD_MarkedContentRef*> references;
    std::vector<FigureOnPage> figures;
  };
  /// A text with all that stands in its lines, such as a paragraph with its links. `last` is what was written last.
  struct TextFlow {
    std::u16string_view last;
  };

  bool Begin();
  /// Null for a document without structure.
  QPD_StructTree* GetTree() const;
  FigureOnPage& GetFigure(QPD_StructElement* figure, QPD_Dictionary* page);
  void CollectContent(QPD_StructElement* element, std::vector<QPD_StructElement*>& figures);

  void ExportPage(int pageIndex, QPD_Pause* pause);
  void AddElement(QPD_StructElement* element, QS_XMLElement* parent, TextFlow* flow);
  void AddKids(QPD_StructElement* element, QS_XMLElement* target, TextFlow* flow);
  /// Writes the value of a field. `isParted`: a space goes in front, because something stands there.
  void AddFieldValue(QPD_ObjectRef* reference, QS_XMLElement* target, bool isParted);
  void AddMarkedText(QPD_MarkedContentRef* reference, QS_XMLElement* target, TextFlow& flow);
  ExportStepResult WriteDocument();

  QPD_Document* document_;
  /// The user may close the document whenever progress is shown.
  DocumentReference isOpen_;
  CallBack_XML* callback_ = nullptr;
  XmlElement root_;
  std::optional<FigurePictures> figurePictures_;
  std::unordered_map<QPD_Dictionary*, PageContent> pages_;
  std::unordered_map<QPD_MarkedContentRef*, MarkedText> texts_;
  std::unordered_map<QPD_StructElement*, std::vector<std::u16string>> pictures_;
  bool isTagged_ = false;
  int nextPage_ = 0;
  int nextTopElement_ = 0;
};

}  // namespace lumarch
