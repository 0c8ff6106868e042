import type { usePosCheckout } from './usePosCheckout';

/** The terminal's checkout, as it hands it to its sheets. */
export type PosCheckout = ReturnType<typeof usePosCheckout>;
