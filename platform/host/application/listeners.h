// The callback records that plug-ins registered for one family of events, and the one way to call them.
//
//   listeners.Tell(&_qn_doc_event_callbacks_::closing, document);
//
// Records are copied as far as their own size says, so a plug-in may free its record or use a shorter, older one. A
// procedure may register further records: they hear of the next event.
#pragma once

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <memory>
#include <type_traits>
#include <vector>

namespace host {

template <typename Record>
class Listeners {
 public:
  bool Add(const Record* record) {
    if (!record) return false;
    uint32_t size;
    std::memcpy(&size, record, sizeof size);
    if (size < sizeof(uint64_t) + sizeof(void*)) return false;
    auto copy = std::make_unique<Record>();
    std::memcpy(static_cast<void*>(copy.get()), record, std::min<size_t>(size, sizeof(Record)));
    records_.push_back(std::move(copy));
    return true;
  }

  /// Calls the procedure of each record that has one. Returns the last answer that is not 0.
  template <typename Answer, typename... Parameters, typename... Values>
  Answer Tell(Answer (*Record::*procedure)(void*, Parameters...), Values... values) const {
    const std::vector<std::shared_ptr<Record>> records = records_;
    if constexpr (std::is_void_v<Answer>) {
      for (const auto& record : records)
        if (record.get()->*procedure) (record.get()->*procedure)(record->clientData, values...);
    } else {
      Answer answer = 0;
      for (const auto& record : records) {
        if (!(record.get()->*procedure)) continue;
        if (const Answer one = (record.get()->*procedure)(record->clientData, values...)) answer = one;
      }
      return answer;
    }
  }

 private:
  std::vector<std::shared_ptr<Record>> records_;
};

}  // namespace host
