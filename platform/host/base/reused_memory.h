// Objects whose addresses are used again at once: the next one of the kind takes the memory of the one that went last.
// So a plug-in that keeps a handle for too long as a key meets it again as another document's, as it would sooner or
// later in any editor.
#pragma once

#include <sanitizer/asan_interface.h>

#include <cstddef>
#include <new>
#include <vector>

namespace host {

template <typename Type>
class ReusedMemory {
 public:
  static void* operator new(size_t size) {
    if (Free().empty()) return ::operator new(size);
    void* memory = Free().back();
    Free().pop_back();
    ASAN_UNPOISON_MEMORY_REGION(memory, size);
    return memory;
  }
  static void operator delete(void* memory) {
    ASAN_POISON_MEMORY_REGION(memory, sizeof(Type));
    Free().push_back(memory);
  }

 private:
  /// The memory of objects that have gone. The list is never destroyed, since objects may go after everything static.
  static std::vector<void*>& Free() {
    static auto* memory = new std::vector<void*>;
    return *memory;
  }
};

}  // namespace host
