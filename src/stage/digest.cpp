#include "stage/digest.h"

#include <stdexcept>

#include <openssl/evp.h>

namespace stage {

std::string md5Text(std::string_view data) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned int size = 0;
    // A system may forbid MD5 altogether; an empty digest would then pass for a password.
    if (!EVP_Digest(data.data(), data.size(), digest, &size, EVP_md5(), nullptr)) {
        throw std::runtime_error("This system's OpenSSL refuses MD5, which the game server needs");
    }
    std::string text;
    for (unsigned int i = 0; i < size; ++i) {
        text += "0123456789abcdef"[digest[i] >> 4];
        text += "0123456789abcdef"[digest[i] & 15];
    }
    return text;
}

}  // namespace stage
