// Sets how memory is taken and given back. A document is millions of small objects. To get memory for them costs more
// than to fill it, unless it comes in large pages. Memory that one page of a document gives back is kept for a minute,
// since the next page takes it.
#include <jemalloc/jemalloc.h>

const char* malloc_conf = "thp:always,metadata_thp:always,narenas:1,dirty_decay_ms:60000";
