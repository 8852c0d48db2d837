// Which line of a rule decided? A tool that wants to say so compiles the rule's source once more with `NOTE_RETURNS`
// and this header in front. Each `return` in it is noted then.
#pragma once

#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

struct NotedReturn {
  const char* file;
  const char* function;
  int line;
};

/// Null while nobody wants to know.
inline std::vector<NotedReturn>* notedReturns = nullptr;

/// Lives until the value of its `return` is known, so that the functions which that asks are noted first.
class Returning {
 public:
  /// What a header returns to the source that includes it is left out.
  constexpr Returning(const char* file, const char* source, const char* function, int line)
      : noted_{file, function, line}, source_(source) {}
  constexpr ~Returning() {
    if (!std::is_constant_evaluated() && notedReturns && std::string_view(noted_.file) == source_)
      notedReturns->push_back(noted_);
  }

 private:
  NotedReturn noted_;
  const char* source_;
};

template <typename Work>
std::vector<NotedReturn> ReturnsOf(Work work) {
  std::vector<NotedReturn> returns;
  std::vector<NotedReturn>* const before = std::exchange(notedReturns, &returns);
  work();
  notedReturns = before;
  return returns;
}

/// Its place, the functions that decided in it, and the statement as it is written.
std::string Describe(const std::vector<NotedReturn>& returns, size_t index);

#ifdef NOTE_RETURNS
// Most headers are read before, and stay as they are.
#include "platform/host/recognition/document/document_layout.h"

// `reading_steps` stands before these, to know where a table was looked for.
#define BuildTextTable JudgeTextTable
#define BuildGridTable JudgeGridTable

#define return \
  for (const Returning returning(__FILE__, __BASE_FILE__, __func__, __LINE__);;) return
#endif
