/*
 * Runs both ends of the handshake that agrees on keys and switches on the codec's cipher and
 * security bytes. The server begins with Offer, and from then on each side passes what arrives to
 * Receive and sends the packets it returns. With a key exchange the client answers, the server
 * checks and challenges, and the client checks and accepts; without one it accepts the offer at
 * once. step_ holds the place in this order, and exchange_ gathers the values from which both
 * sides derive the same keys.
 */
#include "net/packet/handshake.h"

#include <stdexcept>

#include "engine/platform/blowfish.h"
#include "engine/platform/random_bytes.h"
#include "net/records/field_writer.h"

namespace net {
namespace {

// A prime; its generator is a primitive root of it.
constexpr std::uint32_t OfferedModulus = 0x7FFFFFFF, OfferedGenerator = 7;

[[noreturn]] void FailIllogical(const char* what) {
  throw std::runtime_error(
      std::string("[SecurityAPI::Handshake] Received an illogical handshake packet (") + what +
      ").");
}

// The keys of both sides travel as one enciphered unit.
std::uint64_t Encipher(std::uint64_t value, std::uint64_t key) {
  // Both numbers are laid out in little-endian order, so the two sides get the same result on any
  // machine. The value fills exactly one cipher unit and needs no padding.
  std::byte keyBytes[sizeof key], unit[sizeof value];
  engine::StoreLittle(keyBytes, key);
  engine::StoreLittle(unit, value);
  engine::Blowfish(keyBytes).Encipher(std::span(unit));
  return engine::LoadLittle<std::uint64_t>(unit);
}

}  // namespace

// Bits are assigned by position, in the order in which ToByte packs them. 0x0E gives Blowfish,
// SecurityBytes and Handshake; bits above the fifth are dropped.
SecurityFlags SecurityFlags::FromByte(std::uint8_t value) {
  auto bit = [value](int n) { return (value >> n & 1) != 0; };
  return {bit(0), bit(1), bit(2), bit(3), bit(4)};
}

std::uint8_t SecurityFlags::ToByte() const {
  return static_cast<std::uint8_t>(None | Blowfish << 1 | SecurityBytes << 2 | Handshake << 3 |
                                   HandshakeResponse << 4);
}

Packet Handshake::Offer(SecurityFlags flags) {
  if (step_ != Step::None) FailIllogical("programmer error");
  step_ = Step::Offered;
  flags_ = flags;
  Packet offer(Opcode);
  // Answer reads the fields in this same order, each group only if its flag is set, so the two
  // must change together.
  offer.WriteUInt8(flags.ToByte());
  if (flags.Blowfish) {
    exchange_.InitialKey = engine::RandomNumber();
    offer.WriteUInt64(exchange_.InitialKey);
    // If a key exchange follows, the cipher waits for the final key, which ChallengeClient sets.
    if (!flags.Handshake) codec_.UseCipher(exchange_.InitialKey);
  }
  if (flags.SecurityBytes) {
    auto seeds = engine::RandomNumber();
    auto countSeed = static_cast<std::uint32_t>(seeds);
    auto checkSeed = static_cast<std::uint32_t>(seeds >> 32);
    offer.WriteUInt32(countSeed);
    offer.WriteUInt32(checkSeed);
    // The offer itself still goes without these bytes: a server's codec only checks them, from the
    // client's first frame on.
    codec_.UseSecurityBytes(countSeed, checkSeed);
  }
  if (flags.Handshake) {
    privateValue_ = HandshakeRules::NewPrivateValue();
    exchange_.HandshakeSeed = engine::RandomNumber();
    exchange_.Generator = OfferedGenerator;
    exchange_.Modulus = OfferedModulus;
    exchange_.ServerPublic = HandshakeRules::Power(OfferedGenerator, privateValue_, OfferedModulus);
    offer.WriteUInt64(exchange_.HandshakeSeed);
    offer.WriteUInt32(exchange_.Generator);
    offer.WriteUInt32(exchange_.Modulus);
    offer.WriteUInt32(exchange_.ServerPublic);
  }
  return offer;
}

std::vector<Packet> Handshake::Receive(Packet packet, const Identity& own) {
  if (packet.Encrypted())
    throw std::runtime_error(
        "[SecurityAPI::Handshake] Received an illogical (encrypted) handshake packet.");
  packet.Lock();
  if (packet.Opcode() == AcceptedOpcode) {
    if (step_ == Step::Accepted) FailIllogical("duplicate 0x9000");
    // Accepting straight after the offer is valid only if no key exchange was announced; otherwise
    // ChallengeClient must have succeeded before.
    if (step_ != Step::Challenged && (step_ != Step::Offered || flags_.Handshake))
      FailIllogical("out of order 0x9000");
    step_ = Step::Accepted;
    return {};
  }
  switch (step_) {
    case Step::None:
      return Answer(packet, own);
    case Step::Answered:
      return CheckChallenge(packet, own);
    case Step::Offered:
      if (!flags_.Handshake) FailIllogical("0x5000 with no handshake");
      return {ChallengeClient(packet)};
    // Challenged and Accepted end here, as neither expects another packet with this opcode.
    default:
      FailIllogical("duplicate 0x5000");
  }
}

std::vector<Packet> Handshake::Answer(Packet& offer, const Identity& own) {
  flags_ = SecurityFlags::FromByte(offer.ReadUInt8());
  if (flags_.HandshakeResponse) FailIllogical("0x5000 with no handshake");
  if (flags_.Blowfish) exchange_.InitialKey = offer.ReadUInt64();
  if (flags_.SecurityBytes) {
    // Read ahead of the call because C++ doesn't fix the order in which arguments are evaluated;
    // two reads inside it could swap the seeds.
    auto countSeed = offer.ReadUInt32();
    codec_.UseSecurityBytes(countSeed, offer.ReadUInt32());
  }
  if (!flags_.Handshake) {
    if (flags_.Blowfish) codec_.UseCipher(exchange_.InitialKey);
    return Accept(own);
  }
  exchange_.HandshakeSeed = offer.ReadUInt64();
  exchange_.Generator = offer.ReadUInt32();
  exchange_.Modulus = offer.ReadUInt32();
  exchange_.ServerPublic = offer.ReadUInt32();
  // Has to come before Power, which calculates modulo this number.
  if (exchange_.Modulus == 0) FailIllogical("modulus 0");
  privateValue_ = HandshakeRules::NewPrivateValue();
  exchange_.ClientPublic =
      HandshakeRules::Power(exchange_.Generator, privateValue_, exchange_.Modulus);
  // Each side raises the other's public value to its own private one. With generator 7 and private
  // values 2 and 3, the public ones are 49 and 343, and both sides reach 117649.
  exchange_.SharedSecret =
      HandshakeRules::Power(exchange_.ServerPublic, privateValue_, exchange_.Modulus);
  step_ = Step::Answered;
  Packet answer(Opcode);
  answer.WriteUInt32(exchange_.ClientPublic);
  answer.WriteUInt64(
      Encipher(HandshakeRules::ClientKey(exchange_), HandshakeRules::HandshakeKey(exchange_)));
  return {answer};
}

Packet Handshake::ChallengeClient(Packet& answer) {
  exchange_.ClientPublic = answer.ReadUInt32();
  exchange_.SharedSecret =
      HandshakeRules::Power(exchange_.ClientPublic, privateValue_, exchange_.Modulus);
  auto key = HandshakeRules::HandshakeKey(exchange_);
  // Nothing is deciphered: the server enciphers its own ClientKey and compares, which matches only
  // if both sides derived the same keys.
  if (answer.ReadUInt64() != Encipher(HandshakeRules::ClientKey(exchange_), key))
    throw std::runtime_error("[SecurityAPI::Handshake] Client signature error.");
  step_ = Step::Challenged;
  // The challenge still travels plain although the cipher is set, since its packet isn't marked as
  // encrypted; Receive would refuse it otherwise.
  codec_.UseCipher(HandshakeRules::FinalKey(exchange_));
  Packet challenge(Opcode);
  challenge.WriteUInt8(SecurityFlags{.HandshakeResponse = true}.ToByte());
  challenge.WriteUInt64(Encipher(HandshakeRules::Challenge(exchange_), key));
  return challenge;
}

std::vector<Packet> Handshake::CheckChallenge(Packet& challenge, const Identity& own) {
  // Without this flag the packet is a repeated offer, not a challenge.
  if (!SecurityFlags::FromByte(challenge.ReadUInt8()).HandshakeResponse)
    FailIllogical("duplicate 0x5000");
  if (challenge.ReadUInt64() !=
      Encipher(HandshakeRules::Challenge(exchange_), HandshakeRules::HandshakeKey(exchange_)))
    throw std::runtime_error("[SecurityAPI::Handshake] Server signature error.");
  // Set only after the server's proof matched, and before Accept, whose identity packet is meant
  // to be enciphered.
  codec_.UseCipher(HandshakeRules::FinalKey(exchange_));
  return Accept(own);
}

std::vector<Packet> Handshake::Accept(const Identity& own) {
  step_ = Step::Accepted;
  Packet identity(Identity::Opcode, true);
  FieldWriter writer(identity);
  ListFields(own, writer);
  // The acceptance goes first, so that the server has finished the handshake when the identity
  // arrives.
  return {Packet(AcceptedOpcode), identity};
}

}  // namespace net
