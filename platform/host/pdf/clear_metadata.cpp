/*
 * Respells the "Crypt" filter of metadata streams, in documents whose encryption leaves metadata
 * out, and adds it where a stream has no filter. The constructor swaps in changed dictionaries and
 * the destructor puts the old ones back, so the marks last only as long as the object lives.
 */
#include "platform/host/pdf/clear_metadata.h"

#include <string>

namespace host {
namespace {

bool LeavesMetadataInTheClear(QPDF& qpdf) {
  constexpr int kFirstWithFilters = 4;
  QPDFObjectHandle encryption = qpdf.getTrailer().getKey("/Encrypt");
  if (!encryption.isDictionary()) return false;
  QPDFObjectHandle version = encryption.getKey("/V");
  QPDFObjectHandle includesMetadata = encryption.getKey("/EncryptMetadata");
  // An entry that is absent or of another type fails these tests, and no stream is marked.
  return version.isInteger() && version.getIntValue() >= kFirstWithFilters && includesMetadata.isBool() &&
         !includesMetadata.getBoolValue();
}

}  // namespace

ClearMetadata::ClearMetadata(QPDF& qpdf) {
  if (!LeavesMetadataInTheClear(qpdf)) return;
  for (QPDFObjectHandle& object : qpdf.getAllObjects())
    if (object.isStream() && object.getDict().isDictionaryOfType("/Metadata")) Mark(object);
}

ClearMetadata::~ClearMetadata() {
  for (auto& [stream, dictionary] : marked_) stream.replaceDict(dictionary);
}

// The name holds a zero byte, so its length is given. Its literal is cut in two because "43" would
// otherwise belong to the octal escape.
void ClearMetadata::Mark(QPDFObjectHandle& stream) {
  // The name "Crypt", spelled "/#43rypt" as qpdf holds it, since it takes the usual spelling out of every filter.
  static const auto kCrypt =
      QPDFObjectHandle::newName(std::string("/\0"
                                            "43rypt",
                                            8));
  const auto isCrypt = [](QPDFObjectHandle filter) { return filter.isNameAndEquals("/Crypt"); };
  QPDFObjectHandle dictionary = stream.getDict().shallowCopy();
  QPDFObjectHandle filter = dictionary.getKey("/Filter");
  if (filter.isNull() || isCrypt(filter)) {
    filter = kCrypt;
  } else if (filter.isArray()) {
    // The copied dictionary still shares its array with the old one, so the array is copied before
    // an item changes.
    filter = filter.shallowCopy();
    for (int i = 0; i < filter.getArrayNItems(); ++i)
      if (isCrypt(filter.getArrayItem(i))) filter.setArrayItem(i, kCrypt);
  }
  dictionary.replaceKey("/Filter", filter);
  marked_.emplace_back(stream, stream.getDict());
  stream.replaceDict(dictionary);
}

}  // namespace host
