export const CL_DIAL_CODE = '+56';

const LENGTH = 9;

/** A typed or pasted number without the country's code. One digit too many stays: without it, it may be somebody else's. */
export function localPhoneDigits(text: string): string {
  const digits = text.replace(/\D/g, '');
  return digits.length > LENGTH ? digits.replace(/^56/, '') : digits;
}

export const isClMobile = (digits: string) => /^9\d{8}$/.test(digits);

export const CL_MOBILE_RULE = 'Son 9 dígitos y empieza con 9.';

/** For who is still typing: what is too short may have more to come. */
export const typedMobileProblem = (digits: string) =>
  digits.length < LENGTH || isClMobile(digits) ? undefined : CL_MOBILE_RULE;

export const toE164 = (digits: string) => CL_DIAL_CODE + digits;

/** "9 1234 5678", as far as it is typed. */
export const formatClMobile = (digits: string) =>
  [digits.slice(0, 1), digits.slice(1, 5), digits.slice(5)].filter(Boolean).join(' ');
