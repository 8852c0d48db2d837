// A document is millions of small objects. To get memory for them costs more than to fill it, unless it comes in large
// pages.
#include <jemalloc/jemalloc.h>

const char* malloc_conf = "thp:always,metadata_thp:always,narenas:1";
