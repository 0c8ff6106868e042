const MOBILE = /^(?:56)?(9)(\d{4})(\d{4})$/;
const RUT = /^(\d{1,2})(\d{3})(\d{3})([\dK])$/;

/**
 * How people write the same phone, RUT or e-mail, the usual way first. A customer gathers under one of
 * them, and says it in another one the next time.
 */
export function spellingsOf(identifier: string): [usual: string, ...others: string[]] {
  const text = identifier.trim();
  if (text.includes('@')) return [text.toLowerCase()];
  const bare = text.replace(/[\s.+()-]/g, '').toUpperCase();
  const [, nine, first, second] = MOBILE.exec(bare) ?? [];
  if (nine && !/[\d.]{7,}-\d$/.test(text)) {
    const spoken = `${nine} ${first} ${second}`;
    const local = nine + first + second;
    return [`+56${local}`, `+56 ${spoken}`, `+56${spoken}`, `56${local}`, local, spoken];
  }
  const [, millions, thousands, units, check] = RUT.exec(bare) ?? [];
  if (!millions) return [text];
  return [
    `${millions}.${thousands}.${units}-${check}`,
    `${millions}${thousands}${units}-${check}`,
    bare,
  ];
}

/** A blank that somebody types around it makes nobody another customer. */
export const isSameIdentifier = (one: string, other: string) => one.trim() === other.trim();
