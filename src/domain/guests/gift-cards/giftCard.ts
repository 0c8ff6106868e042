import { endOfDayIso } from '@/core/dates/calendarDate';
import { isoDateInTz } from '@/core/dates/dates';
import { serviceNow } from '@/core/dates/serviceClock';
import { errorText } from '@/core/errors/errorText';
import { mayBeDone } from '@/core/errors/failedWrite';
import { NotSentError } from '@/core/errors/NotSentError';
import type { ServerAmount } from '@/domain/orders/types';
import { colors } from '@/ui/tokens';

type GiftCardStatus = 'ACTIVE' | 'DEPLETED' | 'EXPIRED' | 'VOID';

/** A prepaid card. The server alone changes its balance. */
export type GiftCard = {
  id: string;
  code: string;
  status: GiftCardStatus;
  balance: ServerAmount;
  initialBalance: ServerAmount;
  /** Null: never. */
  expiresAt: string | null;
  createdAt: string;
};

/** What the business owes to the holders of its cards. */
export type GiftCardLiability = { activeCount: number; outstandingBalance: ServerAmount };

export const GIFT_CARD_STATUS: Readonly<Record<GiftCardStatus, { label: string; color: string }>> =
  {
    ACTIVE: { label: 'Activa', color: colors.success },
    DEPLETED: { label: 'Agotada', color: colors.textFaint },
    EXPIRED: { label: 'Vencida', color: colors.warning },
    VOID: { label: 'Anulada', color: colors.danger },
  };

/** How a screen names a card: one whose last day has passed pays nothing, whatever the server calls it. */
export function giftCardLook(card: Pick<GiftCard, 'status' | 'expiresAt'>, now: number) {
  const status = card.status === 'ACTIVE' && isExpired(card, now) ? 'EXPIRED' : card.status;
  // A status that this app doesn't know yet is shown as it comes.
  return GIFT_CARD_STATUS[status] ?? { label: status, color: colors.textFaint };
}

export const MAX_GIFT_CARD_BALANCE = 10_000_000;

export const EXPIRY_PRESETS = [
  { value: 'none', label: 'No vence' },
  { value: '3m', label: '3 meses' },
  { value: '6m', label: '6 meses' },
  { value: '12m', label: '1 año' },
] as const;

export type ExpiryPreset = (typeof EXPIRY_PRESETS)[number]['value'];

const MONTHS: Readonly<Record<Exclude<ExpiryPreset, 'none'>, number>> = {
  '3m': 3,
  '6m': 6,
  '12m': 12,
};

/** The server may go on calling a card active after its last day. */
export const isExpired = ({ expiresAt }: Pick<GiftCard, 'expiresAt'>, now = serviceNow()) =>
  expiresAt != null && Date.parse(expiresAt) < now;

export const canPayWith = (card: GiftCard, now = serviceNow()) =>
  card.status === 'ACTIVE' && !isExpired(card, now);

/**
 * For people who take cards and issue none. Whoever knows a code can pay with it, and the guest who has the card
 * shows it to them.
 */
export const maskedCode = (code: string) => `•••• ${code.slice(-4)}`;

/** Why a new card can't have the typed balance, or null when it can. */
export function validateInitialBalance(text: string): string | null {
  const balance = Number(text);
  if (!Number.isFinite(balance) || balance <= 0) return 'Ingresá un saldo mayor a 0.';
  if (!Number.isInteger(balance)) return 'El saldo va en pesos enteros.';
  if (balance > MAX_GIFT_CARD_BALANCE) return 'El máximo por tarjeta es $10.000.000.';
  return null;
}

/** The end of the last day, on the device's clock; nothing for a card that never expires. */
export function expiryFromPreset(
  preset: ExpiryPreset,
  now = new Date(serviceNow()),
): string | undefined {
  if (preset === 'none') return undefined;
  const expiry = new Date(now);
  expiry.setMonth(now.getMonth() + MONTHS[preset]);
  // A shorter month runs over into the next one.
  if (expiry.getDate() !== now.getDate()) expiry.setDate(0);
  return endOfDayIso(isoDateInTz(expiry));
}

/** For whoever has the customer's money, and no answer. Pressed again, each of them finds out first. */
const UNHEARD = {
  issue:
    'No se sabe si la tarjeta se emitió. Si ya la pagaron, no la cobres de nuevo: tocá "Emitir" otra vez y buscamos la que falta.',
  reload:
    'No se sabe si la recarga entró. Si ya la pagaron, no la cobres de nuevo: tocá "Recargar" otra vez y se registra una sola vez.',
  void: 'No se sabe si quedó anulada. Tocá "Anular gift card" otra vez para saberlo.',
} as const;

/**
 * What a form says when a card could not be issued, reloaded or voided. `notDone` comes before the reason
 * of a refusal.
 */
export function giftCardErrorText(
  error: unknown,
  write: keyof typeof UNHEARD,
  notDone = '',
): string {
  if (error instanceof NotSentError) return error.message;
  return mayBeDone(error) ? UNHEARD[write] : `${notDone} ${errorText(error)}`.trim();
}
