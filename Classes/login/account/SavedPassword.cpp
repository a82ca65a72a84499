#include "login/account/SavedPassword.h"

#include "engine/base/Log.h"
#include "engine/io/Files.h"
#include "login/account/Base64.h"

#include <fcntl.h>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <sys/stat.h>
#include <unistd.h>

#include <memory>
#include <optional>

namespace zav {

namespace {

constexpr std::string_view kMark = "protected:1:";  // then Base64 of: nonce, seal, enciphered password
constexpr size_t kKeyBytes = 32, kNonceBytes = 12, kSealBytes = 16;

using Context = std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)>;
Context context() { return {EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free}; }

unsigned char* bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
const unsigned char* bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

std::string randomBytes(size_t count)
{
    std::string random(count, '\0');
    if (RAND_bytes(bytes(random), int(count)) != 1) random.clear();
    return random;
}

std::string readKey(const std::string& file)
{
    std::string key = engine::files().read(file).value_or("");
    return key.size() == kKeyBytes ? key : "";
}

bool writeKey(const std::string& folder, const std::string& file, const std::string& key)
{
    mkdir(folder.c_str(), 0700);
    unlink(file.c_str());
    const int out = open(file.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
    if (out < 0) return false;
    const bool written = write(out, key.data(), key.size()) == ssize_t(key.size()) && fsync(out) == 0;
    return close(out) == 0 && written;
}

// Read each time: it is asked for when accounts are loaded and saved. Without a place to keep one there is none.
std::string key()
{
    if (engine::files().writablePath().empty()) return "";
    const std::string folder = engine::files().writablePath() + ".key", file = folder + "/accounts";
    if (std::string old = readKey(file); !old.empty()) return old;
    std::string fresh = randomBytes(kKeyBytes);
    if (!fresh.empty() && writeKey(folder, file, fresh)) return fresh;
    engine::log("no key for saved passwords: %s cannot be written", file.c_str());
    return "";
}

std::optional<std::string> decipher(std::string_view sealed, const std::string& key)
{
    if (sealed.size() < kNonceBytes + kSealBytes || key.empty()) return std::nullopt;
    const std::string_view nonce = sealed.substr(0, kNonceBytes), cipher = sealed.substr(kNonceBytes + kSealBytes);
    std::string seal(sealed.substr(kNonceBytes, kSealBytes)), plain(cipher.size(), '\0');
    const Context with = context();
    int length = 0;
    const bool isGenuine =
        EVP_DecryptInit_ex(with.get(), EVP_aes_256_gcm(), nullptr, bytes(std::string_view(key)), bytes(nonce)) == 1 &&
        EVP_DecryptUpdate(with.get(), bytes(plain), &length, bytes(cipher), int(cipher.size())) == 1 &&
        EVP_CIPHER_CTX_ctrl(with.get(), EVP_CTRL_GCM_SET_TAG, kSealBytes, seal.data()) == 1 &&
        EVP_DecryptFinal_ex(with.get(), bytes(plain) + length, &length) == 1;
    return isGenuine ? std::optional(plain) : std::nullopt;
}

}  // namespace

std::string protectPassword(std::string_view password)
{
    if (password.empty()) return "";
    const std::string nonce = randomBytes(kNonceBytes), secret = key();
    if (nonce.empty() || secret.empty()) return "";
    std::string cipher(password.size(), '\0'), seal(kSealBytes, '\0');
    const Context with = context();
    int length = 0;
    const bool done = EVP_EncryptInit_ex(with.get(), EVP_aes_256_gcm(), nullptr, bytes(std::string_view(secret)),
                                         bytes(std::string_view(nonce))) == 1 &&
                      EVP_EncryptUpdate(with.get(), bytes(cipher), &length, bytes(password), int(password.size())) == 1 &&
                      EVP_EncryptFinal_ex(with.get(), bytes(cipher) + length, &length) == 1 &&
                      EVP_CIPHER_CTX_ctrl(with.get(), EVP_CTRL_GCM_GET_TAG, kSealBytes, seal.data()) == 1;
    return done ? std::string(kMark) + utils::Base64::encode(nonce + seal + cipher) : "";
}

std::string revealPassword(std::string_view stored)
{
    if (!stored.starts_with(kMark)) return std::string(stored);
    const auto password = decipher(utils::Base64::decode(stored.substr(kMark.size())), key());
    if (!password) engine::log("a saved password cannot be read any more");
    return password.value_or("");
}

}  // namespace zav
