// The files that belong to a structure node.
#include <algorithm>
#include <array>

#include "engine/content/marked_content.h"
#include "engine/tagtree/tag_af_mgr_impl.h"
#include "engine/tagtree/tag_tree_node_impl.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_stream.h"
#include "platform/interface/string_helpers.h"
#include "platform/interface/struct_node.h"

namespace lumarch {

namespace {

constexpr char16_t kMathML[] = u"http://www.w3.org/1998/Math/MathML";
constexpr std::array<std::u16string_view, 3> kMathMLTypes = {
    u"application/mathml+xml", u"application/mathml-content+xml", u"application/mathml-presentation+xml"};

/// A formula that is spelled out in structure elements needs no file.
bool HasMathMLElements(QPD_StructElement* element) {
  if (GetMappedType(element) != "Formula") return false;
  for (int i = StructElementCountKids(element) - 1; i >= 0; --i) {
    QPD_StructElement* kid = StructNodeGetElement(StructElementGetKid(element, i));
    if (!kid || HostBytes(StructElementGetType, kid) != "math") continue;
    QPD_StructNamespace* nameSpace = StructElementGetNamespace(kid);
    if (nameSpace && HostText(StructNamespaceGetURI, nameSpace) == kMathML) return true;
  }
  return false;
}

std::u16string ReadMathML(const TagAFObject& file) {
  QPD_Stream* stream = PDFDictionaryGetStream(PDFDictionaryGetDict(file.fileSpec, "EF"), "F");
  if (!stream) return {};
  const std::u16string mediaType = HostText(PDFDictionaryGetUnicodeText, PDFStreamGetDict(stream), "Subtype");
  const auto isType = [&](std::u16string_view type) { return EqualsNoCase(type, mediaType); };
  if (std::ranges::none_of(kMathMLTypes, isType)) return {};
  const HostHolder<PDFStreamAccRelease> data(PDFStreamAccNew());
  if (!PDFStreamAccLoadAllData(data, stream, 0, 0, 0)) return {};
  return Utf8ToWide({reinterpret_cast<const char*>(PDFStreamAccGetData(data)), PDFStreamAccGetSize(data)});
}

}  // namespace

std::shared_ptr<ITagAFMgr> CTagTreeNode::CreateAFMgr() {
  if (files_) {
    files_->Reload();
  } else if (QPD_Document* document = GetDocument()) {
    files_ = std::make_shared<CTagAFMgr>(document, GetNodeDict());
  }
  return files_;
}

std::vector<std::u16string> CTagTreeNode::GetAssociatedFiles() {
  QPD_StructElement* element = GetElement();
  if (!PDFDictionaryGetElementValue(GetNodeDict(), "AF") || (element && HasMathMLElements(element))) return {};
  CTagAFMgr files(GetDocument(), GetNodeDict());
  for (int i = 0; i < files.GetCount(); ++i) {
    const ITagAFMgr::File file = files.GetAt(i);
    if (file->relationship == u"Supplement") return {file->description, ReadMathML(*file)};
  }
  return {u"", u""};
}

}  // namespace lumarch
