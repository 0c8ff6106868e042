const ORDER_CODE = /^KOVA:ORDER:([\da-f]{8}(?:-[\da-f]{4}){3}-[\da-f]{12})$/i;

/** Null for anything else, the tokens of pickups included: only the server can read those. */
export const orderIdFromQr = (scanned: string): string | null =>
  ORDER_CODE.exec(scanned.trim())?.[1] ?? null;
