#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <utility>

template <class T> class WeakRef;

/// Base of what a WeakRef can refer to: objects and components.
class Weakable {
public:
    Weakable(const Weakable&) = delete;
    Weakable& operator=(const Weakable&) = delete;

protected:
    Weakable()
        : link_(new WeakLink) {}
    virtual ~Weakable() {
        InvalidateRefs();
        Release(link_);
    }
    /// From here on every WeakRef to this reads as none, although the memory may stay until the end of the
    /// frame.
    void InvalidateRefs() { link_->alive = false; }

private:
    template <class T> friend class WeakRef;

    struct WeakLink {
        uint32_t refCount = 1;
        bool alive = true;
    };
    static void Release(WeakLink* link) {
        if (link && --link->refCount == 0) delete link;
    }

    WeakLink* link_;
};

struct NoneError : std::logic_error {
    explicit NoneError(const std::string& where)
        : std::logic_error(
              "used something that isn't there (any more): " + where +
              (missingPath.empty() ? "" : "; maybe because there is nothing at '" + missingPath + "'")) {}

    /// The path at which the latest Find found nothing; empty if it found something.
    static inline std::string missingPath;
};

/// A weak reference, which reads as none once its target is destroyed. Dereferencing none throws NoneError.
template <class T> class WeakRef {
public:
    WeakRef() = default;
    WeakRef(std::nullptr_t) {}
    WeakRef(T* target)
        : target_(target)
        , link_(target ? static_cast<const Weakable*>(target)->link_ : nullptr) {
        if (link_) ++link_->refCount;
    }
    WeakRef(const WeakRef& other)
        : target_(other.target_)
        , link_(other.link_) {
        if (link_) ++link_->refCount;
    }
    template <class U>
        requires std::is_convertible_v<U*, T*>
    WeakRef(const WeakRef<U>& other)
        : WeakRef(other.Get()) {}
    WeakRef(WeakRef&& other) noexcept
        : target_(other.target_)
        , link_(std::exchange(other.link_, nullptr)) {}
    WeakRef& operator=(WeakRef other) noexcept {
        std::swap(target_, other.target_);
        std::swap(link_, other.link_);
        return *this;
    }
    ~WeakRef() { Weakable::Release(link_); }

    T* Get() const { return link_ && link_->alive ? target_ : nullptr; }
    explicit operator bool() const { return Get(); }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* target = Get()) return *target;
        throw NoneError(__PRETTY_FUNCTION__); // which names the type
    }
    friend bool operator==(const WeakRef& a, const WeakRef& b) { return a.Get() == b.Get(); }

private:
    T* target_ = nullptr;
    Weakable::WeakLink* link_ = nullptr;
};
