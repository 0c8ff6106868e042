import type { RandomIds } from './types';

/** The browser's own `randomUUID` is missing from pages that come over plain HTTP. */
export const randomIds = {
  create() {
    const bytes = crypto.getRandomValues(new Uint8Array(16)).map(markVersion4);
    const digits = Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');
    return digits.replace(/(.{8})(.{4})(.{4})(.{4})(.{12})/, '$1-$2-$3-$4-$5');
  },
} satisfies RandomIds;

function markVersion4(byte: number, index: number) {
  if (index === 6) return (byte & 0x0f) | 0x40;
  if (index === 8) return (byte & 0x3f) | 0x80;
  return byte;
}
