import type { PosPaymentMethod } from './types';

export const filterPaymentMethods = (methods: readonly PosPaymentMethod[]) =>
  methods.filter(({ isActive }) => isActive);

/** Until one is chosen, and when the chosen one is gone, the first. */
export const resolveSelectedMethod = (
  methods: readonly PosPaymentMethod[],
  selectedId: string | null,
) => methods.find(({ id }) => id === selectedId) ?? methods[0];
