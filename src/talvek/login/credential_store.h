#pragma once

#include <map>
#include <optional>
#include <string>

namespace talvek {

// The passwords that the player lets the game remember. This one keeps them for as long as it lives itself,
// as tests need it. The client's program puts the device's keyring in its place; they never lie in a file.
class CredentialStore {
  public:
    virtual ~CredentialStore() = default;

    virtual std::optional<std::string> read(const std::string& name) const;
    virtual void write(const std::string& name, const std::string& secret);
    virtual void remove(const std::string& name);

    // Otherwise they have to be typed again at each start.
    virtual bool outlivesTheGame() const { return true; }

  private:
    std::map<std::string, std::string> secrets_;
};

// Where no keyring runs, it remembers them until the game is closed.
class Keyring : public CredentialStore {
  public:
    std::optional<std::string> read(const std::string& name) const override;
    void write(const std::string& name, const std::string& secret) override;
    void remove(const std::string& name) override;
    bool outlivesTheGame() const override;  // whether a keyring runs
};

}  // namespace talvek
