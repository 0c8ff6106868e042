import { ApiError } from '@/core/api/apiError';
import { withinLimit } from '@/core/api/timeLimit';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { formatCLP } from '@/core/money/money';
import { explainMissingCard } from './explainMissingCard';
import { fetchGiftCardBalance } from './giftCardQueries';

export const CARD_TOO_SMALL = 'GIFT_CARD_INSUFFICIENT_BALANCE';

/** Its owner stands there, and wants to hear what is left. */
const PATIENCE_MS = 3000;

/** For a payment with a gift card: whoever takes it reads how much it can still pay. */
export const explainRefusedCard =
  (code: string) =>
  async (error: unknown): Promise<never> => {
    if (extractErrorCode(error) !== CARD_TOO_SMALL) return explainMissingCard(error);
    const reading = withinLimit(fetchGiftCardBalance(code), { milliseconds: PATIENCE_MS });
    const card = await reading.catch(() => null);
    const message = whatToDo(card && Number(card.balance));
    throw new ApiError(409, { status: 409, errorCode: CARD_TOO_SMALL, message });
  };

function whatToDo(balance: number | null) {
  if (balance === 0) return 'A la gift card no le queda nada: cobrá con otro método.';
  const left =
    balance === null ? 'Usá el saldo que le queda' : `Le quedan ${formatCLP(balance)}: usalos`;
  return `${left} y cobrá el resto con otro método.`;
}
