// What was changed in a document while somebody recorded it, to be taken back and made again.
//
// Entries, elements, values and stream data are noted by the objects themselves, each before its first change. A layer
// that keeps objects in step with a model of its own (structure, page content) pauses that and adds its own changes.
// Nothing is copied: what comes back is the very object that was there, so older undo steps still find it.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "platform/interface/types.h"

namespace host {

class ChangeLog {
 public:
  explicit ChangeLog(QPD_Document* document);

  /// The log that the changes of the document go to; null when there is none, and while it pauses.
  static ChangeLog* Of(QPD_Document* document);

  /// While it lives, changes of objects are not noted. The document may be null, and need not be recorded.
  class Pause {
   public:
    explicit Pause(QPD_Document* document);
    ~Pause();
    Pause(const Pause&) = delete;
    Pause& operator=(const Pause&) = delete;

   private:
    ChangeLog* log_;
  };

  // Call it before the change; the first call counts.
  void NoteEntry(QPD_Dictionary* dictionary, std::string_view key);
  void NoteElements(QPD_Array* array);
  /// Notes the value of a number, string or name, or the data of a stream.
  void NoteValue(QPD_Object* object);

  /// Exchanges what is kept for what is in force. Called for undo and for redo alike.
  using Exchange = std::function<void()>;
  void Add(Exchange exchange) { exchanges_.push_back(std::move(exchange)); }

  /// True for an indirect object that was added since the log began.
  bool IsNew(const QPD_Object& object) const;
  bool IsEmpty() const;

  void Undo();
  void Redo();

 private:
  struct Value {
    double number;
    std::string bytes;
  };

  static Value Read(QPD_Object* object);
  void ExchangeObjects();

  uint32_t lastNumber_;
  bool isPaused_ = false;
  // The values that are not in force: the old ones, and after undo the changed ones. Null for an entry that is not
  // there.
  std::map<std::pair<QPD_Dictionary*, std::string>, QPD_Object*> entries_;
  std::unordered_map<QPD_Array*, std::vector<QPD_Object*>> elements_;
  std::unordered_map<QPD_Object*, Value> values_;
  std::vector<Exchange> exchanges_;
};

}  // namespace host
