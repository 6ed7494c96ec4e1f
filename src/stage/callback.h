#pragma once

#include <cstring>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>

namespace stage {

// Anything that callbacks may reach: nodes, modules, loaders. It carries a sign of life, so that a callback
// that outlives it simply does nothing. Copies are objects of their own and inherit nobody's callbacks.
class Listener {
  public:
    Listener() : alive_(std::make_shared<char>()) {}
    Listener(const Listener&) : Listener() {}
    Listener& operator=(const Listener&) { return *this; }
    virtual ~Listener() = default;

    std::weak_ptr<const void> signOfLife() const { return alive_; }

  private:
    std::shared_ptr<char> alive_;
};

template <class Signature>
class Callback;

// A function of an object that somebody else will call: known by the object and a name, so that adding it
// twice or removing it needs no handle. It only listens: it never keeps its object alive and never reaches
// one that is gone.
//
//     Callback<void(Event&)> one(this, &PanelHome::onTap);              // the method is the name
//     Callback<void(Event&)> two(this, "later", [this](Event&) { … });  // a lambda needs one
template <class Result, class... Arguments>
class Callback<Result(Arguments...)> {
  public:
    Callback() = default;

    // The method may take fewer arguments than the callback delivers.
    template <class Object, class Method>
        requires std::is_member_function_pointer_v<Method>
    Callback(Object* object, Method method)
        : alive_(object->signOfLife()), object_(static_cast<const Listener*>(object)) {
        name_.assign(reinterpret_cast<const char*>(&method), sizeof method);
        function_ = [object, method](Arguments... arguments) -> Result {
            if constexpr (std::is_invocable_v<Method, Object*, Arguments...>) {
                return std::invoke(method, object, std::forward<Arguments>(arguments)...);
            } else {
                return std::invoke(method, object);
            }
        };
    }

    template <class Function>
        requires std::is_invocable_v<Function, Arguments...>
    Callback(const Listener* object, std::string_view name, Function function)
        : alive_(object->signOfLife()), object_(object), name_(name), function_(std::move(function)) {}

    explicit operator bool() const { return function_ && !alive_.expired(); }
    bool sameAs(const Callback& other) const { return object_ == other.object_ && name_ == other.name_; }
    const Listener* owner() const { return alive_.expired() ? nullptr : object_; }

    // Does nothing, and returns nothing, when the object is gone.
    Result operator()(Arguments... arguments) const {
        if (*this) return function_(std::forward<Arguments>(arguments)...);
        return Result();
    }

  private:
    std::weak_ptr<const void> alive_;
    const Listener* object_ = nullptr;
    std::string name_;
    std::function<Result(Arguments...)> function_;
};

}  // namespace stage
