// Name trees and number trees, such as the "IDTree" and the "ParentTree" of a structure tree.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Frees what NameTreeOpen gave. The tree in the document stays.
inline constexpr HostOperation<35, 2, void(QPD_NameTree* tree)> NameTreeDestroy{{"NameTreeDestroy"}};

/// The value of the name, references followed; null when there is none.
inline constexpr HostOperation<35, 4, QPD_Object*(QPD_NameTree* tree, const char16_t* name)> NameTreeLookup{
    {"NameTreeLookup"}};

/// Removes the entry with that name; 0 when there is none. The index is -1.
inline constexpr HostOperation<35, 8, int(QPD_NameTree* tree, int, const char16_t* name)> NameTreeRemove{
    {"NameTreeRemove"}};

/// The name tree under the key; release with NameTreeDestroy. Null when there is none.
inline constexpr HostOperation<35, 12, QPD_NameTree*(QPD_Dictionary* dictionary, const char* key)> NameTreeOpen{
    {"NameTreeOpen"}};

// Number trees.

/// The number tree under the key. It is not released. Null when there is none.
inline constexpr HostOperation<601, 0, QPD_NumberTree*(QPD_Dictionary* dictionary, const char* key)> NumberTreeOpen{
    {"NumberTreeOpen"}};

/// The value of the number, references followed; null when there is none.
inline constexpr HostOperation<601, 2, QPD_Object*(QPD_NumberTree* tree, int number)> NumberTreeLookup{
    {"NumberTreeLookup"}};
