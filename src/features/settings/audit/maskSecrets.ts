const SECRET_WORDS = ['pin', 'password', 'token', 'secret', 'plaintext'];

const MASK = '••••';

/** A record for people's eyes: what opens a door stays hidden, however deep it lies. */
export function maskSecrets(value: unknown): unknown {
  if (typeof value === 'string') return maskSecretsOfText(value);
  if (Array.isArray(value)) return value.map(maskSecrets);
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(
    Object.entries(value).map(([name, field]) => [
      name,
      isSecret(name) && field !== null ? MASK : maskSecrets(field),
    ]),
  );
}

/** The body of a request may be kept as it travelled. */
function maskSecretsOfText(text: string) {
  if (!/^\s*[[{]/.test(text)) return text;
  try {
    return maskSecrets(JSON.parse(text));
  } catch {
    return text;
  }
}

/** "posPin" and "new_password" are secrets, "shipping" is none. */
const isSecret = (name: string) =>
  name
    .replace(/([a-z\d])([A-Z])/g, '$1 $2')
    .toLowerCase()
    .split(/[^a-z\d]+/)
    .some((word) => SECRET_WORDS.includes(word));
