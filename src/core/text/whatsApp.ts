const CHAT_ADDRESS = 'https://wa.me';

const digitsOf = (text: string) => text.replace(/[^0-9]/g, '');

/** Fewer of them are an extension, or the number of a flat. */
const SHORTEST_NUMBER = 8;

/** Of "9 8765 4321 / 22 345 6789 (casa)" those of the first number: together they reach nobody, or a stranger. */
export const phoneDigits = (phone: string) =>
  phone
    .split(/[^\d\s().-]/)
    .map(digitsOf)
    .find(({ length }) => length >= SHORTEST_NUMBER) ?? digitsOf(phone);

/** The digits of a chat link, country code first; Chilean mobiles may come without theirs. */
export function toWhatsAppNumber(phone: string | null | undefined) {
  const digits = phoneDigits(phone ?? '');
  if (digits.length === 9 && digits.startsWith('9')) return `56${digits}`;
  return digits.length >= 10 && digits.length <= 15 ? digits : null;
}

export const isWhatsAppReachable = (phone: string | null | undefined) =>
  toWhatsAppNumber(phone) !== null;

/** Opens a chat; with a text, the message is written and waits to be sent. */
export function buildWhatsAppUrl(phone: string | null | undefined, text?: string) {
  const number = toWhatsAppNumber(phone);
  if (!number) return null;
  const chat = `${CHAT_ADDRESS}/${number}`;
  return text === undefined ? chat : `${chat}?text=${encodeURIComponent(text)}`;
}
