// The files that belong to a structure node.
#include <algorithm>
#include <array>

#include "engine/tagtree/element_kinds.h"
#include "engine/tagtree/tag_af_mgr_impl.h"
#include "engine/tagtree/tag_tree_node_impl.h"
#include "platform/interface/pdf_dictionary.h"
#include "platform/interface/pdf_stream.h"
#include "platform/interface/string_helpers.h"

namespace lumarch {

namespace {

constexpr std::array<std::u16string_view, 3> kMathMLTypes = {
    u"application/mathml+xml", u"application/mathml-content+xml", u"application/mathml-presentation+xml"};

// Returns an empty string when the file has no embedded stream, when its media type is none of the
// above, or when its data cannot be loaded.
std::u16string ReadMathML(const TagAFObject& file) {
  QPD_Stream* stream = PDFDictionaryGetStream(PDFDictionaryGetDict(file.fileSpec, "EF"), "F");
  if (!stream) return {};
  const std::u16string mediaType = HostText(PDFDictionaryGetUnicodeText, PDFStreamGetDict(stream), "Subtype");
  const auto isType = [&](std::u16string_view type) { return EqualsNoCase(type, mediaType); };
  if (std::ranges::none_of(kMathMLTypes, isType)) return {};
  const HostHolder<PDFStreamAccRelease> data(PDFStreamAccNew());
  if (!PDFStreamAccLoadAllData(data, stream, 0, 0, 0)) return {};
  // The text is converted while `data` still holds the bytes, since the holder releases them on
  // return.
  return Utf8ToWide({reinterpret_cast<const char*>(PDFStreamAccGetData(data)), PDFStreamAccGetSize(data)});
}

}  // namespace

// Every call returns the same manager, freshly read from the document, so an index that a caller
// got before may mean another file afterwards. Without a document and an earlier manager the
// result is null.
std::shared_ptr<ITagAFMgr> CTagTreeNode::CreateAFMgr() {
  if (files_) {
    files_->Reload();
  } else if (QPD_Document* document = GetDocument()) {
    files_ = std::make_shared<CTagAFMgr>(document, GetNodeDict());
  }
  return files_;
}

// The size of the result matters: it is empty when files play no part, and otherwise holds two
// texts, the description and the MathML. Both are blank when no file is a "Supplement".
std::vector<std::u16string> CTagTreeNode::GetAssociatedFiles() {
  QPD_StructElement* element = GetElement();
  // A formula that is spelled out in elements needs no file.
  if (!PDFDictionaryGetElementValue(GetNodeDict(), "AF") || (element && HasMathMLElements(element))) return {};
  // A manager of its own, so that the records in `files_`, which others may be using, are not
  // reloaded.
  CTagAFMgr files(GetDocument(), GetNodeDict());
  for (int i = 0; i < files.GetCount(); ++i) {
    const ITagAFMgr::File file = files.GetAt(i);
    // The first supplement decides, even when `ReadMathML` finds nothing in it; later ones are not
    // tried.
    if (file->relationship == u"Supplement") return {file->description, ReadMathML(*file)};
  }
  return {u"", u""};
}

}  // namespace lumarch
