/*
 * Turns an invitation line into a membership and makes of it an open connection to the group's
 * server. The notes on disk are read first; connecting then needs the certificate, then an id with
 * its secret, then the login, in that order, because each step uses what the one before has
 * stored. The certificate is fetched over a bare TLS connection and kept only if its SHA-256
 * digest is the invited one. Id and secret live both in the object and in the player's account
 * file, and an empty id after a successful connection means that he is out until the next game
 * begins.
 */
#include "engine/cloud/shared/Membership.h"

#include <fcntl.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/cloud/shared/SharedDatabase.h"
#include "engine/device/Files.h"

namespace engine::cloud::shared {
namespace {

constexpr std::string_view sharedScheme = "torvale://";

// An empty text is not plain, so a missing part of an invitation fails here too. Spaces and quotes
// are refused unless `more` names them; the account file relies on that, since a space parts id
// and secret there.
bool isPlain(std::string_view text, std::string_view more = "") {
  return !text.empty() && std::all_of(text.begin(), text.end(), [&](char c) {
    return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || more.find(c) != more.npos;
  });
}

/// Whole or not at all, and readable by nobody else at any moment.
void storeSecret(const std::filesystem::path& file, std::string_view text) {
  // The text goes into a neighbour file that is renamed over the old one at the end, so a failure
  // on the way leaves the old content in place. A leftover of an earlier try is unlinked first,
  // because O_EXCL would refuse it.
  std::filesystem::path fresh = file.string() + ".new";
  ::unlink(fresh.c_str());
  int out = ::open(fresh.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
  // A short write counts as a failure, and fsync comes before the rename, so that the new name
  // does not stand for content that has not reached the disk.
  bool written = out >= 0 && ::write(out, text.data(), text.size()) == ssize_t(text.size()) && ::fsync(out) == 0;
  if (out >= 0) ::close(out);
  if (!written || ::rename(fresh.c_str(), file.c_str()) != 0)
    throw Unwritable("this device cannot keep who plays on it: " + std::string(std::strerror(errno)));
}

// Two lower-case digits for each byte: the 32 bytes of a SHA-256 give the 64 characters that
// parse() demands, and the two are compared as text.
std::string hexadecimal(const unsigned char* bytes, unsigned count) {
  std::string text;
  for (unsigned i = 0; i < count; i++) text += fmt::format("{:02x}", bytes[i]);
  return text;
}

// Makes a C function that frees something the deleter of a unique_ptr. The function is part of the
// type, so the pointer carries nothing extra.
template <auto Free>
struct Frees {
  template <class T>
  void operator()(T* one) const {
    Free(one);
  }
};

}  // namespace

std::optional<Membership> Membership::parse(std::string_view text) {
  while (!text.empty() && (text.back() == '\n' || text.back() == ' ')) text.remove_suffix(1);
  if (!text.starts_with(sharedScheme)) return {};
  text.remove_prefix(sharedScheme.size());
  std::vector<std::string> parts;
  // The loop also runs when `from` stands just at the end, so a closing slash yields an empty last
  // part: "h:1/D/d/" gives four parts and is refused by their number.
  for (size_t from = 0; from <= text.size();) {
    size_t slash = std::min(text.find('/', from), text.size());
    parts.emplace_back(text.substr(from, slash - from));
    from = slash + 1;
  }
  if (parts.size() != 3 && parts.size() != 5) return {};
  // The last colon parts host and port, so a host may contain colons itself: "fe80::1:5470"
  // becomes "fe80::1" and "5470".
  size_t colon = parts[0].rfind(':');
  if (colon == parts[0].npos) return {};
  Membership found;
  found.host = parts[0].substr(0, colon), found.port = parts[0].substr(colon + 1);
  found.digest = parts[1], found.door = parts[2];
  if (parts.size() == 5) found.id = parts[3], found.secret = parts[4];
  bool isSound = isPlain(found.host, ".-:") && isPlain(found.port) && found.digest.size() == 64 &&
                 isPlain(found.digest) && isPlain(found.door) &&
                 (parts.size() == 3 || (isPlain(found.id) && isPlain(found.secret)));
  return isSound ? std::optional(found) : std::nullopt;
}

static std::filesystem::path invitation(const std::filesystem::path& group) { return group / "cloud-invitation"; }

bool Membership::isInvited(const std::filesystem::path& group) { return std::filesystem::exists(invitation(group)); }

// None without a note. Otherwise the id comes from the player's account file, and stays empty
// where there is none; connect() then signs him up.
std::optional<Membership> Membership::of(const std::filesystem::path& group, const std::filesystem::path& player) {
  auto note = readFile(invitation(group));
  if (!note) return {};
  auto found = parse(*note);
  if (!found) throw Unavailable("the invitation to the shared cloud cannot be read: take a new one, or ./play alone");
  found->folder = player;
  // The second device of somebody is meant for the first player who sits down here, and for him once.
  if (!found->id.empty()) {
    std::error_code none;
    // Another account that stood here is put aside under the id of the newcomer: when bob replaces
    // ann, hers goes to ".before-bob". The same account again is left alone, or it would overwrite
    // what was put aside before.
    if (auto before = readFile(found->account()); before && *before != found->id + " " + found->secret + "\n")
      std::filesystem::rename(found->account(), found->account().string() + ".before-" + found->id, none);
    // The account is stored before the note is cut back to its three common parts. If the game
    // ends between the two, the note still holds id and secret, and the next start repeats both
    // steps.
    found->store();
    storeSecret(invitation(group),
                fmt::format("{}{}:{}/{}/{}\n", sharedScheme, found->host, found->port, found->digest, found->door));
  }
  if (auto mine = readFile(found->account())) {
    // Without a space the whole text becomes the id and the secret stays empty, which the check
    // below refuses.
    size_t space = std::min(mine->find(' '), mine->size());
    found->id = mine->substr(0, space);
    found->secret = mine->substr(std::min(space + 1, mine->size()));
    while (!found->secret.empty() && found->secret.back() == '\n') found->secret.pop_back();
    if (!isPlain(found->id) || !isPlain(found->secret))
      throw Unavailable("who plays here in the shared cloud cannot be read: " + found->account().string());
  }
  return found;
}

void Membership::store() const { storeSecret(account(), id + " " + secret + "\n"); }

// With verify-ca the certificate must lead back to the stored file, but the host name in it is not
// compared. The file must therefore exist before anybody connects.
Connection::Settings Membership::settings(const std::string& user, const std::string& password) const {
  return {{"host", host},
          {"port", port},
          {"dbname", "torvale"},
          {"user", user},
          {"password", password},
          {"sslmode", "verify-ca"},
          {"sslrootcert", certificate().string()},
          {"channel_binding", "require"}};
}

/// The server shows its certificate before anybody says who he is. Only the one that the invitation names is stored.
void Membership::fetchCertificate() const {
  auto lost = [&](const char* why) { return Disconnected(fmt::format("the cloud cannot be reached: {}", why)); };
  std::unique_ptr<SSL_CTX, Frees<SSL_CTX_free>> context(SSL_CTX_new(TLS_client_method()));
  std::unique_ptr<BIO, Frees<BIO_free_all>> line(BIO_new_connect((host + ":" + port).c_str()));
  if (!context || !line) throw lost("out of memory");
  // Non-blocking only for connecting, so that the attempt can be given up after 4 seconds, with a
  // look every 50 ms.
  BIO_set_nbio(line.get(), 1);
  if (BIO_do_connect_retry(line.get(), 4, 50) <= 0) throw lost("nobody answers there");
  int socket = -1;
  BIO_get_fd(line.get(), &socket);
  // From here on the socket blocks again, and each single send or receive gives up after 4
  // seconds.
  timeval patience{4, 0};
  ::fcntl(socket, F_SETFL, ::fcntl(socket, F_GETFL) & ~O_NONBLOCK);
  setsockopt(socket, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
  setsockopt(socket, SOL_SOCKET, SO_SNDTIMEO, &patience, sizeof patience);
  constexpr unsigned char wantsEncryption[] = {0, 0, 0, 8, 4, 210, 22, 47};
  char yes = 0;
  // MSG_NOSIGNAL turns a connection closed by the other side into an error instead of a signal
  // that ends the process. Only the answer S lets the handshake begin.
  if (::send(socket, wantsEncryption, sizeof wantsEncryption, MSG_NOSIGNAL) != sizeof wantsEncryption ||
      ::recv(socket, &yes, 1, 0) != 1 || yes != 'S')
    throw lost("it is no cloud of a group");
  // The context checks no certificate by itself; the comparison of digests below does that. The
  // socket stays the property of `line`, which is declared earlier and so outlives `tls`.
  std::unique_ptr<SSL, Frees<SSL_free>> tls(SSL_new(context.get()));
  if (!tls || !SSL_set_fd(tls.get(), socket) || SSL_connect(tls.get()) != 1) throw lost("it does not encrypt");
  std::unique_ptr<X509, Frees<X509_free>> shown(SSL_get1_peer_certificate(tls.get()));
  unsigned char bytes[EVP_MAX_MD_SIZE];
  unsigned count = 0;
  if (!shown || !X509_digest(shown.get(), EVP_sha256(), bytes, &count) || hexadecimal(bytes, count) != digest)
    throw Disconnected("the cloud cannot be reached: another machine answers in its place");
  std::unique_ptr<BIO, Frees<BIO_free_all>> text(BIO_new(BIO_s_mem()));
  char* begin = nullptr;
  if (!PEM_write_bio_X509(text.get(), shown.get())) throw lost("its certificate cannot be written");
  long size = BIO_get_mem_data(text.get(), &begin);
  // `begin` points into the memory of `text`, which lives until the end of the method.
  storeSecret(certificate(), std::string_view(begin, size_t(size)));
}

void Membership::signUp() {
  // The user "door" and the word from the invitation serve for signing up and for asking about an
  // id; playing needs the player's own login.
  Connection entry(settings("door", door));
  Result made = std::move(entry.run({{"SELECT id, secret FROM cloud.sign_up()"}}).back());
  if (made.rows() != 1) throw Unavailable("the cloud let nobody in");
  id = made.text(0, 0), secret = made.text(0, 1);
  try {
    store();
  } catch (...) {
    // An id that no file holds must not stay in memory: with it empty, the next connect() signs up
    // again.
    id.clear(), secret.clear();
    throw;
  }
}

/// Raises what the door says: who cannot come in for another reason keeps what he has.
void Membership::forgetUnlessKnown() {
  Connection entry(settings("door", door));
  Result known = std::move(entry.run({{"SELECT cloud.knows($1)", {id}}}).back());
  // Only a clear "f" makes him forgotten. Any other answer leaves id and secret as they are.
  if (known.rows() != 1 || known.text(0, 0) != "f") return;
  // His own file stays until somebody new has signed up: a game that ends before that tells him the next time.
  std::error_code none;
  std::filesystem::copy_file(account(), account().string() + ".before-" + id,
                             std::filesystem::copy_options::overwrite_existing, none);
  // For a player who had already entered, the empty id makes isOut() true at once, which connect()
  // checks right after.
  forgotten = std::exchange(id, {});
  secret.clear();
}

void Membership::begin() {
  if (!isOut()) return;
  // With this isOut() is false although the id is still empty, so the next connect() may sign up.
  entered_ = false;
  forgotten.clear();  // he was told when it happened
}

std::unique_ptr<Connection> Membership::connect() {
  if (isOut()) throw Refused("the cloud no longer knows this player");
  if (!std::filesystem::exists(certificate())) fetchCertificate();
  if (id.empty()) signUp();
  std::unique_ptr<Connection> mine;
  try {
    mine = std::make_unique<Connection>(settings(id, secret));
  } catch (const Refused&) {
    // The door is narrow, and a game that waits comes by every second.
    auto now = std::chrono::steady_clock::now();
    // The question costs a connection of its own, so refusals within ten seconds of the last
    // question are passed on without asking again.
    if (now < nextQuestion_) throw;
    nextQuestion_ = now + std::chrono::seconds(10);
    guarded("asking whether the cloud knows this player", [&] { forgetUnlessKnown(); });
    // An id that is still there means the refusal had another reason, and the first Refused is
    // raised again.
    if (!id.empty() || isOut()) throw;  // in the middle of a game nobody becomes somebody else
    signUp();
    mine = std::make_unique<Connection>(settings(id, secret));
  }
  entered_ = true;
  return mine;
}

}  // namespace engine::cloud::shared
