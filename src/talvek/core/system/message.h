#pragma once

#include <string>

#include "talvek/core/record.h"

namespace talvek {

// Whatever reaches a feature: a tap that a panel reports, or news from the game server. Its id finds the
// handler.
class Message : public Record {
  public:
    Message() = default;
    explicit Message(std::string id) : id_(std::move(id)) {}

    virtual const std::string& id() const { return id_; }
    void setId(std::string id) { id_ = std::move(id); }

  protected:
    mutable std::string id_;
};

}  // namespace talvek
