/** In the words of a name: "posPin" and "new_password" are secrets, "shipping" and "apiKeyId" are none. */
const SECRET = /\b(pin|password|token|secret|plaintext)\b|\b(api|private) key$/;

const MASK = '••••';

/** "hasPosPin" and "requireManagerPin" only tell whether there is one. */
const SAYS_NOTHING: ReadonlySet<unknown> = new Set([null, true, false]);

/** A record for people's eyes: what opens a door stays hidden, however deep it lies. */
export function maskSecrets(value: unknown): unknown {
  if (typeof value === 'string') return maskSecretsOfText(value);
  if (Array.isArray(value)) return value.map(maskSecrets);
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(
    Object.entries(value).map(([name, field]) => [
      name,
      isSecret(name) && !SAYS_NOTHING.has(field) ? MASK : maskSecrets(field),
    ]),
  );
}

/** The body of a request may be kept as it travelled, and be cut off where it was long. */
function maskSecretsOfText(text: string) {
  if (!/^\s*[[{]/.test(text)) return text;
  try {
    return maskSecrets(JSON.parse(text));
  } catch {
    return isSecret(text) ? MASK : text;
  }
}

const isSecret = (name: string) =>
  SECRET.test(
    name
      .replace(/([a-z\d])([A-Z])/g, '$1 $2')
      .replace(/[^a-z\d]+/gi, ' ')
      .toLowerCase(),
  );
