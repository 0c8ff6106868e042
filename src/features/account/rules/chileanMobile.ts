export const CL_DIAL_CODE = '+56';

const LENGTH = 9;

/** What is left of a typed or pasted number without the country's code. */
export function localPhoneDigits(text: string): string {
  const digits = text.replace(/\D/g, '');
  const local = digits.length > LENGTH ? digits.replace(/^56/, '') : digits;
  return local.slice(0, LENGTH);
}

export const isClMobile = (digits: string) => /^9\d{8}$/.test(digits);

export const toE164 = (digits: string) => CL_DIAL_CODE + digits;

/** "9 1234 5678", as far as it is typed. */
export const formatClMobile = (digits: string) =>
  [digits.slice(0, 1), digits.slice(1, 5), digits.slice(5, LENGTH)].filter(Boolean).join(' ');
