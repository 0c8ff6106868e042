import { formatCLP } from '@/core/money/money';

/** What people have paid for what was sold, and what it would cost them now. */
export type PriceChange = { paid: number; now: number };

export const priceChangeText = ({ paid, now }: PriceChange) =>
  `${now > paid ? 'Subieron' : 'Bajaron'} los precios: se cobraron ${formatCLP(paid)} y ahora serían ${formatCLP(now)}. Un encargado aprueba la diferencia.`;
