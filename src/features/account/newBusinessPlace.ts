/** Where a business opened from this app stands until its settings say otherwise. */
export const NEW_BUSINESS_PLACE = {
  countryCode: 'CL',
  timeZone: 'America/Santiago',
  currencyCode: 'CLP',
} as const;
