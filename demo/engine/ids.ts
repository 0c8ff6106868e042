import { createHash, randomUUID } from 'node:crypto';

export const newId = (): string => randomUUID();

/** For the code that a customer shows to get an order. */
export const newPickupToken = (): string => newId().replaceAll('-', '');

/** The same name gives the same id in every run, so that tests and bookmarks survive a restart. */
export function idOf(name: string): string {
  const hex = createHash('sha1').update(name).digest('hex');
  return [
    hex.slice(0, 8),
    hex.slice(8, 12),
    `5${hex.slice(13, 16)}`,
    `a${hex.slice(17, 20)}`,
    hex.slice(20, 32),
  ].join('-');
}
