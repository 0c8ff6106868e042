import { useState } from 'react';
import { hapticSuccess } from '@/core/haptics/haptics';
import { toDecimal } from '@/core/money/money';
import { keepBranchFor } from '@/core/session/changeBranch';
import { useOneAtATime } from '@/core/writes/useOneAtATime';
import type { Pay } from '@/domain/sales/checkout/payment/payOrder';
import { accountSale } from '@/domain/sales/checkout/sale-record/accountSale';
import type { SaleProgress } from '@/domain/sales/checkout/sale-record/types';
import { playChargeSound } from '@/domain/sales/payments/playChargeSound';
import type { SplitLine } from '@/domain/sales/payments/types';
import { useProcessPayment } from '@/domain/sales/payments/useProcessPayment';
import { paySplit } from '../split/paySplit';
import { type SplitTender, useSplitEntry } from '../split/useSplitEntry';
import {
  CHANGED,
  findOtherBase,
  lookForLateCards,
  type OrderCharge,
  refuseIfPaid,
} from './orderCharge';

export type AccountSplit = {
  charge: OrderCharge;
  tender: SplitTender;
  /** What there is to share out, without surcharges and tip. */
  total: number;
  /** There is more, or less, to share out. */
  onOtherTotal: (total: number) => void;
  /** Gets what was paid, with surcharges and tip. */
  onDone: (paid: number) => void;
};

/** An account that the server has already, paid with several tenders. */
export function useAccountSplit({ charge, tender, total, onOtherTotal, onDone }: AccountSplit) {
  const { orderId } = charge;
  const [sale] = useState(() => accountSale(orderId, charge.hasSurcharge));
  const [begun, changeBegun] = useState<readonly SplitLine[] | null>(null);
  const entry = useSplitEntry(tender, total, { begun, changeBegun });
  const { mutateAsync: pay } = useProcessPayment();
  const { run, isRunning } = useOneAtATime();

  function shareAnew(base: number, text: string): false {
    onOtherTotal(base);
    return entry.fail(text);
  }

  const payPart: Pay = ({ dto }) => {
    charge.hasSentCard ||= dto.giftCardCode !== undefined;
    return pay({ orderId, dto, check: () => refuseIfPaid(charge, dto.amount) });
  };

  async function payAll() {
    // Later on, the parts and their surcharges tell what belongs to this total.
    if (!begun && !sale.hasSurcharge) {
      const changed = await findOtherBase(charge, total);
      if (changed !== null) return shareAnew(changed, CHANGED);
    }
    const paidBefore = charge.received;
    await paySplit({ orderId, payable: total, sale }, { ...entry.split, paidBefore }, payPart);
    return true;
  }

  async function press() {
    playChargeSound();
    const isPaid = await keepBranchFor(payAll()).catch((failure: unknown) =>
      entry.explain(failure, ({ asked, message }) => shareAnew(asked.base, message)),
    );
    // Until then, the parts that were sent are sent again.
    if (isPaid || sale.isToldPaid) await lookForLateCards(charge, false);
    if (sale.parts.some(({ sent, earlier }) => sent ?? earlier)) changeBegun(sale.parts);
    if (!isPaid) return false;
    hapticSuccess();
    onDone(paidWith(sale));
    return true;
  }

  return {
    form: {
      ...entry.form,
      confirm: async () => entry.begin() && ((await run(press)) ?? false),
    },
    isCharging: isRunning,
    sale,
  };
}

const paidWith = ({ parts }: SaleProgress) =>
  parts
    .reduce(
      (sum, { isPaid, sent }) => (isPaid && sent ? sum.plus(sent.amount).plus(sent.tip ?? 0) : sum),
      toDecimal(0),
    )
    .toNumber();
