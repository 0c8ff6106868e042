import { CURRENCY, TIMEZONE } from '@/core/config/constants';

/** Where a business opened from this app stands until its settings say otherwise. */
export const NEW_BUSINESS_PLACE = {
  countryCode: 'CL',
  timeZone: TIMEZONE,
  currencyCode: CURRENCY,
} as const;
