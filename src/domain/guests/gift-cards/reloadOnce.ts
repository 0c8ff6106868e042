import { number, type } from 'superstruct';
import { apiClient } from '@/core/api/apiClient';
import { formatCLP } from '@/core/money/money';
import { derivePaymentOfflineId } from '@/core/offline-ids/offlineIds';
import { sendOnce } from '@/core/writes/sendOnce';
import { cardPath, fetchGiftCardBalance } from './giftCardQueries';
import { lookBefore } from './lookBefore';
import { normalizeGiftCardCode } from './normalizeGiftCardCode';

export type Reload = {
  code: string;
  amount: number;
  /** The same for every attempt at one reload. The device keeps it, so it must not hold the code. */
  attempt: string;
};

const balanceOf = async (code: string) => Number((await fetchGiftCardBalance(code)).balance);

/** Loads a card once: its balance tells what became of a request that nobody answered. */
export const reloadOnce = ({ code, amount, attempt }: Reload) =>
  sendOnce({
    // The code is as good as the money, and other apps may read what the device holds.
    target: `reload ${derivePaymentOfflineId(normalizeGiftCardCode(code), 'reload')}`,
    attempt,
    doneText: `La recarga anterior de ${formatCLP(amount)}, que quedó sin respuesta, sí entró. Si falta otra, hacela ahora.`,
    kept: type({ balance: number() }),
    look: async () => ({ balance: await lookBefore(balanceOf(code)) }),
    // Nothing else adds to it but money that goes back to the card. It may have paid something since.
    find: async (before) => ((await balanceOf(code)) > before.balance ? true : null),
    send: async (patience) => {
      await apiClient.post(cardPath(code, 'reload'), { json: { amount }, ...patience });
      return true;
    },
  });
