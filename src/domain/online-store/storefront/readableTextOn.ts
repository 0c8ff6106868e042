import { relativeLuminance } from '@/core/text/contrast';

const HEX_DIGITS = /^#?([\da-f]{3}|[\da-f]{6}|[\da-f]{8})$/i;
const DARK_TEXT = '#111827';
const LIGHT_TEXT = '#ffffff';

/** Takes a colour of 3, 6 or 8 hexadecimal digits; on anything else the text is light. */
export function readableTextOn(color: unknown): string {
  const digits = typeof color === 'string' ? HEX_DIGITS.exec(color.trim())?.[1] : undefined;
  if (!digits) return LIGHT_TEXT;
  const full = digits.length === 3 ? digits.replace(/./g, '$&$&') : digits.slice(0, 6);
  return (relativeLuminance(`#${full}`) ?? 0) > 0.5 ? DARK_TEXT : LIGHT_TEXT;
}
