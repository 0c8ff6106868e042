/**
 * Computes name-based UUIDs of version 5 with a SHA-1 written out in plain arithmetic. The
 * namespace bytes and the name are joined, padded to whole blocks and folded block by block into
 * five 32-bit words; the first 16 bytes of the result become the id. Nothing is kept between
 * calls.
 */
const BLOCK_BYTES = 64;
const LENGTH_BYTES = 8;

/** The RFC 4122 id of a name: the same on every device. Synchronous, unlike the platforms' digests. */
export function uuidV5(name: string, namespace: string): string {
  const digest = sha1([
    ...hexToBytes(namespace.replaceAll('-', '')),
    ...new TextEncoder().encode(name),
  ]);
  // SHA-1 gives 20 bytes, of which the last four are dropped.
  const bytes = digest.slice(0, 16).map((byte, index) => {
    // The high half of this byte is the version: 0xab becomes 0x5b.
    if (index === 6) return (byte & 0x0f) | 0x50;
    // The top two bits are the variant, 10: 0xff becomes 0xbf.
    if (index === 8) return (byte & 0x3f) | 0x80;
    return byte;
  });
  const hex = bytes.map((byte) => byte.toString(16).padStart(2, '0')).join('');
  return hex.replace(/^(.{8})(.{4})(.{4})(.{4})(.{12})$/, '$1-$2-$3-$4-$5');
}

const hexToBytes = (hex: string) =>
  Array.from({ length: hex.length / 2 }, (_, index) =>
    Number.parseInt(hex.slice(2 * index, 2 * index + 2), 16),
  );

/**
 * The unsigned shift matters: a signed one would fill the upper bits with copies of the sign.
 */
const rotateLeft = (word: number, bits: number) => (word << bits) | (word >>> (32 - bits));

function sha1(message: readonly number[]): number[] {
  let state: Sha1State = [0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476, 0xc3d2e1f0];
  const padded = pad(message);
  for (let start = 0; start < padded.byteLength; start += BLOCK_BYTES) {
    state = digestBlock(state, new DataView(padded, start, BLOCK_BYTES));
  }
  return state.flatMap((word) => [24, 16, 8, 0].map((shift) => (word >>> shift) & 0xff));
}

/** A one bit, zeros up to whole blocks, and the length in bits at the end. */
function pad(message: readonly number[]): ArrayBuffer {
  // One byte for the marker and eight for the length must fit, too: 55 bytes of message fill one
  // block exactly, 56 need two.
  const blocks = Math.ceil((message.length + 1 + LENGTH_BYTES) / BLOCK_BYTES);
  const padded = new Uint8Array(blocks * BLOCK_BYTES);
  padded.set(message);
  padded[message.length] = 0x80;
  // Big-endian by default, as SHA-1 wants it. Only the low half of the 64-bit length is written,
  // so the message has to stay below 512 MiB.
  new DataView(padded.buffer).setUint32(padded.length - 4, message.length * 8);
  return padded.buffer;
}

type Sha1State = [number, number, number, number, number];

function digestBlock(state: Sha1State, block: DataView): Sha1State {
  const words = new Int32Array(80);
  const word = (index: number) => words[index] ?? 0;
  let [a, b, c, d, e] = state;
  for (let step = 0; step < 80; step++) {
    words[step] =
      step < 16
        ? block.getInt32(4 * step)
        : rotateLeft(word(step - 3) ^ word(step - 8) ^ word(step - 14) ^ word(step - 16), 1);
    // The sum is still exact as a double; the final OR wraps it to 32 bits.
    const next = (rotateLeft(a, 5) + mix(step, b, c, d) + e + word(step)) | 0;
    [a, b, c, d, e] = [next, a, rotateLeft(b, 30), c, d];
  }
  const [a0, b0, c0, d0, e0] = state;
  return [(a0 + a) | 0, (b0 + b) | 0, (c0 + c) | 0, (d0 + d) | 0, (e0 + e) | 0];
}

function mix(step: number, b: number, c: number, d: number): number {
  if (step < 20) return ((b & c) | (~b & d)) + 0x5a827999;
  if (step < 40) return (b ^ c ^ d) + 0x6ed9eba1;
  if (step < 60) return ((b & c) | (b & d) | (c & d)) + 0x8f1bbcdc;
  return (b ^ c ^ d) + 0xca62c1d6;
}
