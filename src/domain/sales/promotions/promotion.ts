import { shortDay } from '@/core/dates/calendarDate';
import { formatCLP } from '@/core/money/money';
import { formatQuantity } from '@/core/text/quantity';
import { dayOfPromotions } from './promotionDays';

export type PromotionType =
  'ORDER_DISCOUNT' | 'ITEM_DISCOUNT' | 'BUY_X_GET_Y' | 'FREE_ITEM' | 'CUSTOM';

export type DiscountType = 'PERCENT' | 'FIXED';

/** In the shop, on the web, or both. */
export type SalesChannel = 'BOTH' | 'POS' | 'COMMERCE';

/** Their fields depend on the type, and rules made by hand have more of them. */
export type PromotionRule = Readonly<Record<string, unknown>>;

/** What the server keeps, and takes off a sale by itself. */
export type PromotionInput = {
  name: string;
  description: string | null;
  type: PromotionType;
  /** Of several promotions, which one counts first. */
  priority: number;
  isActive: boolean;
  salesChannel: SalesChannel;
  /** Both instants belong to the time in force. */
  startsAt: string | null;
  endsAt: string | null;
  stackable: boolean;
  exclusiveGroup: string | null;
  /** When it applies. */
  conditions: PromotionRule;
  /** What it gives. */
  rewards: PromotionRule;
};

export type Promotion = PromotionInput & { id: string };

export const PROMOTION_TYPE_LABEL: Record<PromotionType, string> = {
  ORDER_DISCOUNT: 'Descuento de orden',
  ITEM_DISCOUNT: 'Descuento de ítem',
  BUY_X_GET_Y: 'Compra X lleva Y',
  FREE_ITEM: 'Ítem gratis',
  CUSTOM: 'Personalizada',
};

const DESCRIPTIONS: Record<PromotionType, string> = {
  ORDER_DISCOUNT:
    'Descuenta un % o monto fijo sobre el TOTAL de la orden. Opcional: pedir un mínimo de compra.',
  ITEM_DISCOUNT: 'Descuenta ciertos PRODUCTOS o CATEGORÍAS (no toda la orden).',
  BUY_X_GET_Y: 'El cliente compra unos productos (X) y se lleva otros (Y) gratis o con descuento.',
  FREE_ITEM: 'Al comprar un disparador (producto/categoría), se REGALA otro producto.',
  CUSTOM: 'Regla personalizada/avanzada, definida a mano.',
};

export const describePromotionType = (type: PromotionType) => DESCRIPTIONS[type];

/** Why the server takes nothing off for it at this moment, or null while it does. */
export function whyNotInForce(promotion: Promotion, now: number): string | null {
  const { isActive, startsAt, endsAt } = promotion;
  if (!isActive) return 'Inactiva';
  if (endsAt && Date.parse(endsAt) < now) return 'Vencida';
  return startsLater(startsAt, now);
}

/** "Desde el 5 mar" until then. */
export const startsLater = (from: string | null, now: number) =>
  from && Date.parse(from) > now ? `Desde el ${shortDay(dayOfPromotions(from))}` : null;

/** "2x1", "Descuento de orden · 10%". Nothing for a type that this app doesn't know. */
export function promotionShortSummary({ type, conditions, rewards }: Promotion) {
  const label = PROMOTION_TYPE_LABEL[type];
  if (!label || type === 'FREE_ITEM') return label;
  if (type === 'BUY_X_GET_Y') {
    const bought = quantityOf(conditions?.buyQuantity);
    return `${bought + quantityOf(conditions?.getQuantity)}x${bought}`;
  }
  const value = Number(rewards?.discountValue) || 0;
  return `${label} · ${rewards?.discountType === 'FIXED' ? formatCLP(value) : `${formatQuantity(value)}%`}`;
}

const quantityOf = (stored: unknown) => Math.max(1, Math.trunc(Number(stored)) || 1);
