// Marks what the library hands out by name.
#pragma once

#define KIVRA_API __attribute__((visibility("default")))
