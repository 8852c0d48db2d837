/*
 * Writes page objects to a file as records and reads them back one at a time. Add makes the
 * content first, because that fills resources_ through NameOf, and the dictionary in front of the
 * content has to list these numbers. The reader cuts the records by their Length, turns the
 * numbers into references in its own document and parses the content.
 */
#include "platform/host/content/object_file.h"

#include <random>
#include <utility>

#include "platform/host/content/content_reader.h"
#include "platform/host/content/content_syntax.h"
#include "platform/host/content/object_writer.h"
#include "platform/host/content/page_contents.h"

using namespace host;

namespace {

/// Tells files of this process: only here the looks of objects mean something.
const std::string& ProcessName() {
  // Drawn once and kept, so all records of one run carry the same name.
  static const std::string name = std::to_string(std::random_device()()) + std::to_string(std::random_device()());
  return name;
}

}  // namespace

std::string QPD_PageObjectWriter::NameOf(std::string_view category, const Resource& resource) {
  // A resource without an object is known by its name alone, so no number is recorded for it.
  if (!resource.value) return resource.name;
  // A resource without a number gets one, so that it can be found again.
  if (!resource.value->number && resource.value->Document()) resource.value->Document()->Add(resource.value);
  // The name follows from the number: object 12 is R12 in each record, so the resources of several
  // records can share one dictionary.
  std::string name = "R";
  name += std::to_string(resource.value->number);
  resources_[std::string(category)][name] = resource.value->number;
  return name;
}

std::string QPD_PageObjectWriter::Content(const QPD_PageObject& object) {
  std::string content;
  const MarkItems none;
  const MarkItems& marks = object.marks ? *object.marks : none;
  for (const MarkItem& mark : marks) {
    const MarkItem copy = mark->Copy();
    // The properties get a name of this record. It goes into a copy, since the object must keep
    // its mark unchanged.
    if (mark->Parameters() == QPD_ContentMarkItem::kNamed)
      copy->KeepInResources(NameOf("Properties", {mark->Name(), mark->Properties()}));
    copy->AppendOperator(&content);
    content += '\n';
  }
  ObjectWriter writer(this, true, &content);
  writer.Write(object);
  writer.Leave();
  // One EMC for each mark, behind Leave, so that the q levels close inside the marks that enclose
  // them.
  for (size_t i = 0; i < marks.size(); ++i) content += "EMC\n";
  return content;
}

bool QPD_PageObjectWriter::Add(const QPD_PageObject& object) {
  if (!file_ || !file_->stream) return false;
  // Resources of the previous object must not be listed in this record.
  resources_.clear();
  const std::string content = Content(object);
  std::string record = "<</Process";
  AppendName(&record, ProcessName());
  record += "/Look(" + std::to_string(object.Look()) + ")/Resources<<";
  for (const auto& [category, entries] : resources_) {
    AppendName(&record, category);
    record += "<<";
    for (const auto& [name, number] : entries) {
      AppendName(&record, name);
      AppendNumber(&record, number);
    }
    record += ">>";
  }
  record += ">>/Length " + std::to_string(content.size()) + ">>\n" + content + "\n";
  return file_->stream->Append(record.data(), record.size());
}

QPD_PageObjectReader::QPD_PageObjectReader(QPD_PageObjectHolder* list, std::string_view bytes)
    : document_(list->Document()), bytes_(bytes), resources_(NewDictionary()) {
  document_->Part<PageContents>().Keep(resources_);
}

void QPD_PageObjectReader::AddResources(QPD_Dictionary* numbers) {
  if (!numbers) return;
  for (const QPD_Dictionary::Entry& category : numbers->Entries()) {
    QPD_Dictionary* entries = category.value->Dictionary();
    if (!entries) continue;
    // Categories of earlier records are kept and added to.
    if (!resources_->GetDictionary(category.key)) resources_->Set(category.key, NewDictionary());
    for (const QPD_Dictionary::Entry& entry : entries->Entries())
      resources_->GetDictionary(category.key)->Set(entry.key, NewReference(document_, entry.value->Integer()));
  }
}

std::unique_ptr<QPD_PageObject> QPD_PageObjectReader::Next() {
  ContentLexer lexer(bytes_, static_cast<uint32_t>(at_));
  const Token token = lexer.NextToken();
  // Set to the end first, so that each early return below also ends the reading: the next call
  // finds no bytes.
  at_ = bytes_.size();
  if (token.kind != Token::kDictionary) return nullptr;
  const std::unique_ptr<QPD_Object, void (*)(QPD_Object*)> record(ReadObject(lexer, token), Release);
  QPD_Dictionary* entries = record->Dictionary();
  const int length = entries->GetInteger("Length", -1);
  // Skips the line end between dictionary and content.
  const size_t begin = token.end + 1;
  // The second test comes before the subtraction, which would wrap around if begin lay behind the
  // end.
  if (length < 0 || begin > bytes_.size() || static_cast<size_t>(length) > bytes_.size() - begin) return nullptr;
  // Moved on before the content is parsed: a record without objects gives null, but the next call
  // still goes on to the record behind it.
  at_ = begin + length;

  AddResources(entries->GetDictionary("Resources"));
  ContentReader reader(document_, resources_, bytes_.substr(begin, length));
  std::vector<std::unique_ptr<QPD_PageObject>> objects = reader.Read();
  if (objects.empty()) return nullptr;
  // Text that clips the object is written in front of it.
  std::unique_ptr<QPD_PageObject> object = std::move(objects.back());
  if (entries->IsName("Process", ProcessName()))
    object->SetLook(std::strtoull(std::string(entries->GetBytes("Look")).c_str(), nullptr, 10));
  return object;
}
