// Turns the bytes of a content stream into page objects.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "platform/host/content/content_interpreter.h"
#include "platform/host/content/page_object.h"
#include "platform/host/content/read_content.h"

namespace host {

class ContentReader {
 public:
  /// Reads up to `most` objects; a form that would exceed them stays unopened.
  ContentReader(QPD_Document* document, QPD_Dictionary* resources, std::string content, int64_t most);

  /// The objects in the order in which they are painted.
  std::vector<std::unique_ptr<QPD_PageObject>> Read();
  /// The bytes with the places of the objects. To be called after reading.
  ReadContent Content() { return std::move(content_); }
  /// The number of objects after reading. Those of forms count as often as they are painted.
  int64_t Weight() const { return weight_; }
  /// False when the content has more objects than were read.
  bool IsWhole() const { return isWhole_; }

 private:
  void ReadOperator();
  void AddPath();
  void AddText();
  void AddNamedObject();
  void AddShading();
  void AddInlineImage();
  void BeginMark();
  void EndMark();

  void Add(std::unique_ptr<QPD_PageObject> object, uint32_t begin, uint32_t end);
  const MarkList& Marks();

  struct OpenMark {
    MarkItem item;
    bool isEmpty = true;
  };

  QPD_Document* document_;
  QPD_Dictionary* resources_;
  int64_t most_;
  ReadContent content_;
  ContentLexer lexer_;
  ContentInterpreter interpreter_;

  std::vector<std::unique_ptr<QPD_PageObject>> objects_;
  std::vector<OpenMark> open_;
  int64_t tooDeep_ = 0;
  /// The list of `open_` that objects share. It is made when an object needs it.
  MarkList marks_;
  int64_t weight_ = 0;
  bool isWhole_ = true;
};

}  // namespace host
