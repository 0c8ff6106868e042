import { ApiError } from '@/core/api/apiError';
import { withinLimit } from '@/core/api/timeLimit';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { formatCLP } from '@/core/money/money';
import { explainMissingCard } from './explainMissingCard';
import { fetchGiftCardBalance } from './giftCardQueries';

/** The service's, which tells no balance, and the app's own. */
const [TOO_SMALL, TOO_SMALL_EXPLAINED] = ['GIFT_CARD_INSUFFICIENT_BALANCE', 'GIFT_CARD_TOO_SMALL'];

export const isShortOfBalance = (error: unknown) =>
  [TOO_SMALL, TOO_SMALL_EXPLAINED].includes(extractErrorCode(error) ?? '');

/** Its owner stands there, and wants to hear what is left. */
const PATIENCE_MS = 3000;

export type CardPayment = { giftCardCode: string; amount: number; tip?: number };

/** The card gave nothing. */
export class CardTooSmall extends ApiError {
  /** Whoever reads a log could pay with it. */
  readonly #code: string;

  constructor(
    payment: CardPayment,
    /** Null where it could not be read in time. */
    readonly balance: number | null,
  ) {
    const message = whatToDo(payment, balance);
    super(409, { status: 409, errorCode: TOO_SMALL_EXPLAINED, message });
    this.#code = payment.giftCardCode;
  }

  get giftCardCode() {
    return this.#code;
  }
}

/** For a payment with a gift card: whoever takes it reads how much it can still pay. */
export const explainRefusedCard =
  (payment: CardPayment) =>
  async (error: unknown): Promise<never> => {
    if (!isShortOfBalance(error)) return explainMissingCard(error);
    const reading = withinLimit(fetchGiftCardBalance(payment.giftCardCode), {
      milliseconds: PATIENCE_MS,
    });
    const card = await reading.catch(() => null);
    throw new CardTooSmall(payment, card && Number(card.balance));
  };

function whatToDo({ amount, tip = 0 }: CardPayment, balance: number | null) {
  if (balance === 0) return 'A la gift card no le queda nada: cobrá con otro método.';
  if (balance === null) return 'Usá el saldo que le queda y cobrá el resto con otro método.';
  const left = `Le quedan ${formatCLP(balance)}`;
  return tip > 0 && balance >= amount
    ? `${left}, que no alcanzan para la propina: cobrá una parte con otro método.`
    : `${left}: usalos y cobrá el resto con otro método.`;
}
