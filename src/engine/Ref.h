#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <utility>

template <class T> class Ref;

/// Base of what a Ref can refer to: objects and components.
class Living {
public:
    Living(const Living&) = delete;
    Living& operator=(const Living&) = delete;

protected:
    Living()
        : pulse_(new Pulse) {}
    virtual ~Living() {
        Die();
        Release(pulse_);
    }
    /// From here on every Ref to this reads as none, although the memory may stay until the end of the frame.
    void Die() { pulse_->alive = false; }

private:
    template <class T> friend class Ref;

    struct Pulse {
        uint32_t holders = 1;
        bool alive = true;
    };
    static void Release(Pulse* pulse) {
        if (pulse && --pulse->holders == 0) delete pulse;
    }

    Pulse* pulse_;
};

struct NoneError : std::logic_error {
    explicit NoneError(const std::string& where)
        : std::logic_error("used something that isn't there (any more): " + where) {}
};

/// A weak reference, which reads as none once its target is destroyed. Dereferencing none throws NoneError.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target)
        : target_(target)
        , pulse_(target ? static_cast<const Living*>(target)->pulse_ : nullptr) {
        if (pulse_) ++pulse_->holders;
    }
    Ref(const Ref& other)
        : target_(other.target_)
        , pulse_(other.pulse_) {
        if (pulse_) ++pulse_->holders;
    }
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other)
        : Ref(other.Get()) {}
    Ref(Ref&& other) noexcept
        : target_(other.target_)
        , pulse_(std::exchange(other.pulse_, nullptr)) {}
    Ref& operator=(Ref other) noexcept {
        std::swap(target_, other.target_);
        std::swap(pulse_, other.pulse_);
        return *this;
    }
    ~Ref() { Living::Release(pulse_); }

    T* Get() const { return pulse_ && pulse_->alive ? target_ : nullptr; }
    explicit operator bool() const { return Get(); }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* target = Get()) return *target;
        throw NoneError(__PRETTY_FUNCTION__); // which names the type
    }
    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }

private:
    T* target_ = nullptr;
    Living::Pulse* pulse_ = nullptr;
};
