import { cutText } from '@/core/text/cutText';

/** As long as fits beside the logo. */
export const fitBusinessName = (name: string, max = 26) => cutText(name, max);

export function giftCardFileName(code: string): string {
  const name = code.replace(/[^a-z\d-]/gi, '').toUpperCase();
  return `gift-card-${name || 'GIFTCARD'}.png`;
}
