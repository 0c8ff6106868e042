export type PrinterCommand = {
  /** One printable character, a line feed, or the two characters that start a command. */
  name: string;
  args: Uint8Array;
};

const word = (bytes: Uint8Array, at: number) => (bytes[at] ?? 0) + 256 * (bytes[at + 1] ?? 0);

/** How many bytes follow each command that tickets are made of. */
const ARGS: Readonly<Record<string, (rest: Uint8Array) => number>> = {
  '\x1b@': () => 0,
  '\x1bE': () => 1,
  '\x1ba': () => 1,
  '\x1bd': () => 1,
  '\x1b3': () => 1,
  '\x1b2': () => 0,
  '\x1b*': (rest) => 3 + 3 * word(rest, 1),
  '\x1d!': () => 1,
  '\x1dV': () => 1,
  '\x1d(': (rest) => 3 + word(rest, 1),
};

/** Fails on every byte that no ticket should hold. */
export function* splitCommands(bytes: Uint8Array): Generator<PrinterCommand> {
  let position = 0;
  while (position < bytes.length) {
    const byte = bytes[position] ?? 0;
    const isCharacter = byte === 0x0a || (byte >= 0x20 && byte < 0x7f);
    const name = String.fromCharCode(...bytes.subarray(position, position + (isCharacter ? 1 : 2)));
    position += name.length;
    const length = isCharacter ? 0 : ARGS[name]?.(bytes.subarray(position));
    if (length === undefined) throw new Error(`A ticket holds ${JSON.stringify(name)}.`);
    if (position + length > bytes.length) throw new Error('A ticket ends within a command.');
    yield { name, args: bytes.subarray(position, position + length) };
    position += length;
  }
}
