const CHAT_ADDRESS = 'https://wa.me';

/** The digits of a chat link, country code first; Chilean mobiles may come without theirs. */
export function toWhatsAppNumber(phone: string | null | undefined) {
  const digits = (phone ?? '').replace(/[^0-9]/g, '');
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
