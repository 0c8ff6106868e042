import { useState } from 'react';
import { hapticSuccess } from '@/core/haptics/haptics';
import { randomId } from '@/core/offline-ids/offlineIds';
import { keepBranchFor } from '@/core/session/changeBranch';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { prepareParts, unheardText } from '@/domain/sales/checkout/account/accountSale';
import { type Pay, useProcessPayment } from '@/domain/sales/checkout/payment/processPayment';
import { lookForLateGiftCard } from '@/domain/sales/checkout/payment/settleGiftCard';
import type { AccountSale } from '@/domain/sales/checkout/sale-record/types';
import { AlreadyPaid } from '@/domain/sales/payments/AlreadyPaid';
import { agreedTipOf, noteAgreedTip } from '@/domain/sales/payments/agreedTips';
import { begunPaymentTitle } from '@/domain/sales/payments/begunPaymentTitle';
import { cashDue } from '@/domain/sales/payments/cashReceived';
import { paidParts, sentTips } from '@/domain/sales/payments/paidParts';
import { playChargeSound } from '@/domain/sales/payments/playChargeSound';
import { tellBalanceLeft } from '@/domain/sales/payments/tellBalanceLeft';
import type { OrderPayment, SplitLine } from '@/domain/sales/payments/types';
import { SaleProblem } from '@/domain/sales/SaleProblem';
import { partsWithBegun } from '../split/partsWithBegun';
import { paySplit } from '../split/paySplit';
import { createSplitLine } from '../split/splitLine';
import { type SplitTender, useSplitEntry } from '../split/useSplitEntry';
import { useOthersAtWork } from './useOthersAtWork';

export type AccountSplit = {
  sale: AccountSale;
  tender: SplitTender;
  /** What there is to share out, without surcharges and tip. */
  total: number;
  /** What people have read before: somebody may have paid with it already. */
  told: OrderPayment | undefined;
  /** The service takes no other payment in place of this one, which was for a part of the account. */
  inTheWay: OrderPayment | undefined;
  /** There is more, or less, to share out. */
  onOtherTotal: (total: number) => void;
  /** Gets what was paid, with surcharges and tip. */
  onDone: (paid: number) => void;
};

const NOTE_IT = 'Preguntale al cliente si ya lo pagó. Si es así, anotá ese pago y lo que falta.';
const FINISH_IT =
  'Si el cliente ya pagó, no le pidas otro pago: cerrá esta división y cobrá con ese medio.';

/** An account that the server has already, paid with several tenders. */
export function useAccountSplit(account: AccountSplit) {
  const { sale, tender, total, told, inTheWay, onOtherTotal, onDone } = account;
  const { orderId } = sale;
  const [begun, changeBegun] = useState<readonly SplitLine[] | null>(() => {
    const shared = { total, surcharges: tender.surchargeByMethodId };
    const rest = createSplitLine(randomId(), cashDue(total).toFixed(0));
    return inTheWay ? partsWithBegun(inTheWay, shared, [rest]) : null;
  });
  const entry = useSplitEntry(tender, total, { begun, changeBegun });
  /** By guests who have paid their parts before. */
  const [isAgreed] = useState(() => agreedTipOf(orderId) > 0);
  const { mutateAsync: pay } = useProcessPayment();
  const [toldNow, setToldNow] = useState(told);
  const { run, isRunning } = useOneAtATime();

  function noteTip() {
    // Until one of them has paid, they may still choose another.
    const isBinding = isAgreed || sale.parts.some(({ sent, earlier }) => sent ?? earlier);
    noteAgreedTip(orderId, isBinding ? entry.split.tip - sentTips(sale.parts) : 0);
  }

  const payOne: Pay = (payment) => {
    noteTip();
    return pay(payment);
  };

  /** Stops at what somebody may have paid with already. The next press goes on. */
  async function confirmAccount() {
    const untold = await prepareParts(sale, { base: total, told: toldNow });
    if (!untold) return;
    setToldNow(untold);
    const advice = Number(untold.amount) < total ? NOTE_IT : FINISH_IT;
    throw new SaleProblem(`${begunPaymentTitle(untold, tender.methods)}. ${advice}`);
  }

  async function payAll() {
    if (!begun) await confirmAccount();
    await paySplit(sale, entry.split, payOne, toldNow).finally(noteTip);
    return true;
  }

  function explain(failure: unknown): false {
    const unheard = unheardText(sale, failure);
    if (unheard) return entry.fail(unheard);
    // Nobody should find a button that asks for the money all the same.
    if (failure instanceof AlreadyPaid) onOtherTotal(0);
    return entry.explain(failure, ({ asked, message }) => {
      onOtherTotal(asked.base);
      return entry.fail(message);
    });
  }

  useOthersAtWork(sale, { base: total, isBusy: isRunning || begun !== null, tell: explain });

  async function press() {
    playChargeSound();
    const isPaid = await keepBranchFor(payAll()).catch(explain);
    // Until then, the parts that were sent are sent again.
    if (isPaid || sale.isToldPaid) await lookForLateGiftCard(sale, orderId);
    if (sale.parts.some(({ sent, earlier }) => sent ?? earlier)) changeBegun(sale.parts);
    if (!isPaid) return false;
    hapticSuccess();
    onDone(paidParts(sale.parts) - sale.givenBack);
    void tellBalanceLeft(orderId);
    return true;
  }

  return {
    form: {
      ...entry.form,
      confirm: async () => entry.begin() && ((await run(press)) ?? false),
    },
    isCharging: isRunning,
  };
}
