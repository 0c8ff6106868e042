import { ApiError } from '@/core/api/apiError';
import { withinLimit } from '@/core/api/timeLimit';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { formatCLP } from '@/core/money/money';
import { explainMissingCard } from './explainMissingCard';
import { fetchGiftCardBalance } from './giftCardQueries';

export const CARD_TOO_SMALL = 'GIFT_CARD_INSUFFICIENT_BALANCE';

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
    super(409, { status: 409, errorCode: CARD_TOO_SMALL, message });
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
    if (extractErrorCode(error) !== CARD_TOO_SMALL) return explainMissingCard(error);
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
