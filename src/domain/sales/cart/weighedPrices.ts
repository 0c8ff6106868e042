import type Decimal from 'decimal.js';
import { boolean } from 'superstruct';
import { createDeviceNotes } from '@/core/device/deviceNotes';
import { useCurrentUserStore } from '@/core/session/currentUserStore';

/**
 * Whether the service books what is weighed in whole pesos, by business: only its orders tell. Of several such lines,
 * centavos would add up to another total than the one that it asks for.
 */
const { useNotes, note } = createDeviceNotes({
  name: 'kova-weighed-prices',
  field: 'areWhole',
  value: boolean(),
});

const businessId = () => useCurrentUserStore.getState().user?.tenantId ?? '';

export const weighedPrice = (exact: Decimal): string =>
  (useNotes.getState().areWhole[businessId()] ? exact.round() : exact).toFixed(2);

/** `booked` is what the service has made of prices that differed by centavos. */
export function noteWeighedPrices(booked: readonly string[]) {
  if (booked.length === 0) return;
  const areWhole = booked.every((price) => Number.isInteger(Number(price)));
  note(businessId(), areWhole);
}
