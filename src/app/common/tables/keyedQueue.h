// Entries in the order in which they were last pushed, at most one per key. Everything except
// iteration takes constant time.
#pragma once

#include <optional>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

#include "app/common/strings/utilText.h"
#include "engine/base/log.h"
#include "engine/base/object.h"

template <class K, class V>
class keyedQueue {
 public:
  // A removed entry keeps its links, so that an iteration that has reached it can continue.
  struct Entry : Object {
    Entry(K key, V value) : key(std::move(key)), value(std::move(value)) {}
    K key;
    V value;
    Ref<Entry> preNode;         // the next newer entry
    Entry* nextNode = nullptr;  // the next older entry; only valid while this one is queued
    bool isQueued = true;
  };

  keyedQueue() = default;
  keyedQueue(const keyedQueue&) = delete;
  keyedQueue& operator=(const keyedQueue&) = delete;
  ~keyedQueue() { clear(); }

  int size() const { return int(key2Node_.size()); }
  Entry* head() const { return cacheHead_; }  // the newest entry; null when the queue is empty
  Entry* tail() const { return cacheTail_; }
  V* get(const K& key) const {
    Entry* entry = find(key);
    return entry ? &entry->value : nullptr;
  }
  Entry* find(const K& key) const {
    auto found = key2Node_.find(key);
    return found == key2Node_.end() ? nullptr : found->second.get();
  }
  std::vector<K> allKeys() const {
    std::vector<K> keys;
    for (const auto& [key, entry] : key2Node_) keys.push_back(key);
    return keys;
  }

  // Sets the value of the key and makes it the newest entry.
  void pushFront(const K& key, V value) {
    if (Entry* known = find(key)) {
      known->value = std::move(value);
      if (known == cacheHead_) return;
      unlink(known);
      linkFront(known);
      return;
    }
    Ref<Entry> entry = make<Entry>(key, std::move(value));
    key2Node_.emplace(key, entry);
    linkFront(entry.get());
  }
  std::optional<V> remove(const K& key) {
    auto found = key2Node_.find(key);
    if (found == key2Node_.end()) return {};
    Ref<Entry> entry = found->second;
    key2Node_.erase(found);
    unlink(entry.get());
    entry->isQueued = false;
    return entry->value;
  }
  // Removes the oldest entry.
  std::optional<V> popBack() {
    return cacheTail_ ? remove(K(cacheTail_->key)) : std::optional<V>();
  }
  void clear() {
    while (popBack()) {
    }
  }

  void frontToBack() {
    if (cacheHead_ == cacheTail_) return;
    Ref<Entry> moved(cacheHead_);
    unlink(moved.get());
    moved->preNode = nullptr;
    moved->nextNode = nullptr;
    cacheTail_->nextNode = moved.get();
    moved->preNode = cacheTail_;
    cacheTail_ = moved.get();
  }
  void backToFront() {
    if (cacheHead_ == cacheTail_) return;
    Ref<Entry> moved(cacheTail_);
    unlink(moved.get());
    linkFront(moved.get());
  }

  // Logs the keys and values, oldest first.
  void printCache() const {
    for (const Entry* entry = cacheTail_; entry; entry = entry->preNode.get()) {
      logNote(tostring(entry->key));
      logNote(tostring(entry->value));
    }
    logNote(std::string(30, '-') + "\t" + std::to_string(size()));
  }

 private:
  void linkFront(Entry* entry) {
    entry->preNode = nullptr;
    entry->nextNode = cacheHead_;
    if (cacheHead_) cacheHead_->preNode = entry;
    cacheHead_ = entry;
    if (!cacheTail_) cacheTail_ = entry;
  }
  void unlink(Entry* entry) {
    Entry *newer = entry->preNode.get(), *older = entry->nextNode;
    if (entry == cacheHead_) cacheHead_ = older;
    if (entry == cacheTail_) cacheTail_ = newer;
    if (newer) newer->nextNode = older;
    if (older) older->preNode = newer;
  }

  std::unordered_map<K, Ref<Entry>> key2Node_;
  Entry* cacheHead_ = nullptr;
  Entry* cacheTail_ = nullptr;
};
