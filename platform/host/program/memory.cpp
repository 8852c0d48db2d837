// A document is millions of small objects. To get memory for them costs more than to fill it, unless it comes in large
// pages. What one page of a document gives back the next one takes: it is kept for a minute.
#include <jemalloc/jemalloc.h>

const char* malloc_conf = "thp:always,metadata_thp:always,narenas:1,dirty_decay_ms:60000";
