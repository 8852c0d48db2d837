// What an encrypted document allows to whoever has not its owner's password: the bits of "P".
#pragma once

#include <cstdint>

enum Permission : uint32_t {
  kPermissionModify = 1u << 3,
  kPermissionCopy = 1u << 4,
  kPermissionAnnotate = 1u << 5,
  kPermissionFillForms = 1u << 8,
  kPermissionExtractForAccessibility = 1u << 9,
  kPermissionAssemble = 1u << 10,
};
