// Name trees and number trees.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// Frees the accessor, not the tree in the document.
inline constexpr HostOperation<35, 2, void(QPD_NameTree* tree)> NameTreeDestroy{{"NameTreeDestroy"}};

/// Borrowed value stored under the name, 0 when absent; walks Kids and Names with cycle guard.
inline constexpr HostOperation<35, 4, QPD_Object*(QPD_NameTree* tree, const char16_t* name)> NameTreeLookup{
    {"NameTreeLookup"}};

/// Index -1: removes the entry with that name; nothing when absent.
inline constexpr HostOperation<35, 8, int(QPD_NameTree* tree, int index, const char16_t* name)> NameTreeRemove{
    {"NameTreeRemove"}};

/// Accessor of the name tree under the key (IDTree of the structure root); owned, release with NameTreeDestroy; 0
/// when the key is absent.
inline constexpr HostOperation<35, 12, QPD_NameTree*(QPD_Dictionary* owner, const char* key)> NameTreeOpen{
    {"NameTreeOpen"}};

/// Number tree under the key ("ParentTree"), 0 when missing; no release operation is named, so tie its life to
/// the document.
inline constexpr HostOperation<601, 0, QPD_NumberTree*(QPD_Dictionary* dict, const char* key)> NumberTreeOpen{
    {"NumberTreeOpen"}};

/// Value stored under the number, references followed, borrowed; 0 when absent.
inline constexpr HostOperation<601, 2, QPD_Object*(QPD_NumberTree* t, int number)> NumberTreeLookup{
    {"NumberTreeLookup"}};
