import { useState } from 'react';
import { hapticError } from '@/core/haptics/haptics';
import { actionErrorText } from '@/domain/sales/approvals/approvalErrors';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { printCart } from '@/domain/sales/checkout/end/printCart';
import { runOfflineSplit } from '@/domain/sales/checkout/offline/offlineCheckout';
import {
  askForUnheardPayment,
  whyPaidSaleWaits,
} from '@/domain/sales/checkout/offline/refuseUnheardPayment';
import { sellEitherWay } from '@/domain/sales/checkout/offline/sellEitherWay';
import { isPrepared } from '@/domain/sales/checkout/order/orderBenefits';
import type { PosCheckout } from '@/domain/sales/checkout/PosCheckout';
import {
  isSameSum,
  OtherTotal,
  refuseOtherBase,
} from '@/domain/sales/checkout/payment/refuseOtherTotal';
import { SaleProblem } from '@/domain/sales/checkout/SaleProblem';
import { isOver } from '@/domain/sales/checkout/sale-record/currentSale';
import { playChargeSound } from '@/domain/sales/payments/playChargeSound';
import { isTipSatisfied } from '@/domain/sales/payments/tips';
import { useProcessPayment } from '@/domain/sales/payments/useProcessPayment';
import { openParts } from './openParts';
import { partCharges } from './partCharges';
import { paySplit } from './paySplit';
import { isPaidAnew } from './sentParts';
import { isGiftCardLine, tenderTypesOf } from './splitLine';
import { splitTotals, withSurcharge } from './splitTotals';
import { useSplitLines } from './useSplitLines';

type SplitPayment = {
  checkout: PosCheckout;
  /** What there is to share out, without surcharges and tip. */
  total: number;
  onDone: () => void;
};

const NO_CHARGES: ReturnType<typeof partCharges> = new Map();

export function useSplitPaymentFlow({ checkout, total, onDone }: SplitPayment) {
  const { lines, ...editing } = useSplitLines(checkout.reference);
  const [balances, setBalances] = useState<ReadonlyMap<string, number>>(new Map());
  const [error, setError] = useState<string | null>(null);
  /** What the server adds for these tenders, where that isn't what the screen has computed. */
  const [asked, setAsked] = useState<{ tenders: string; surcharge: number } | null>(null);
  const { mutateAsync: pay } = useProcessPayment();
  const { surchargeByMethodId: surcharges } = checkout;
  // Leaving the charge sheet forgets the tip, but what was sent of it can't be taken back.
  const sentTip = lines.reduce((sum, { sent }) => sum + (sent?.tip ?? 0), 0);
  // Once all is sent, there is no payment left that could bring more.
  const tip = lines.every(({ sent }) => sent) ? sentTip : Math.max(checkout.tip, sentTip);
  const types = tenderTypesOf(checkout.methods);
  const tenders = lines.map(({ methodId, amount }) => [methodId, amount].join()).join(' ');
  const estimate = splitTotals(lines, { total, types, surcharges, balances });
  const totals = asked?.tenders === tenders ? withSurcharge(estimate, asked.surcharge) : estimate;
  const paid = lines.reduce(
    (sum, { isPaid, sent }) => (isPaid && sent ? sum + sent.amount + (sent.tip ?? 0) : sum),
    0,
  );

  function fail(text: string): false {
    hapticError();
    setError(text);
    return false;
  }

  async function confirm(): Promise<boolean> {
    setError(null);
    if (!totals.valid) return false;
    if (!isTipSatisfied(checkout.tipMandatory, tip)) {
      return fail('La propina es obligatoria. Elegila antes de dividir el pago.');
    }
    const isCharged = await checkout.exclusively(() => sellEitherWay(chargeOnline, chargeOffline));
    if (isCharged) onDone();
    return isCharged;
  }

  async function chargeOnline() {
    const prepared = await checkout.prepareOrder({ resume: confirm, shownBase: total });
    // The checkout has said why, or asks for an approval.
    if (!prepared) return false;
    const shownTotal = total + totals.surcharge;
    try {
      const split = { lines, total, shownTotal, tip, types, surcharges, balances };
      await paySplit(prepared, split, pay);
    } catch (failure) {
      if (failure instanceof OtherTotal) {
        const { base, surcharge } = failure.asked;
        // There is more, or less, to share out.
        if (!isSameSum(base, total)) return checkout.stop(failure);
        setAsked({ tenders, surcharge });
      }
      return fail(
        failure instanceof SaleProblem
          ? failure.message
          : actionErrorText(failure, 'No se pudo procesar el pago dividido.'),
      );
    }
    await checkout.finishCheckout();
    playChargeSound();
    checkout.registerSale(prepared.orderId);
    return true;
  }

  async function chargeOffline() {
    const sale = checkout.shownSale();
    if (!sale) return false;
    const cart = useActiveOrderStore.getState();
    const sold = {
      order: printCart(cart, total + totals.surcharge),
      tableLabel: cart.tableLabel,
    };
    if (isOver(sale)) return finishOffline(sold);
    if (sale.isPaid) return checkout.stop(whyPaidSaleWaits(sale));
    if (lines.some((line) => !line.isPaid && isGiftCardLine(line, types))) {
      return fail('Sin conexión no se puede cobrar con gift card: hay que verificar el saldo.');
    }
    // What the server took before the network went away is no obstacle any more.
    if (checkout.offlineBlockedReason && !isPrepared(sale, cart.discount, checkout)) {
      return fail(checkout.offlineBlockedReason);
    }
    try {
      askForUnheardPayment(sale, isPaidAnew(sale, lines));
      refuseOtherBase(sale, total);
    } catch (problem) {
      return checkout.stop(problem as SaleProblem);
    }
    const open = openParts({ lines, types, surcharges, total, tip, balances });
    const problem = await runOfflineSplit(open, checkout.plainMethodId);
    return problem ? fail(problem) : finishOffline(sold);
  }

  async function finishOffline(sold: Parameters<PosCheckout['registerOfflineSale']>[0]) {
    await checkout.finishCheckout();
    checkout.registerOfflineSale(sold);
    return true;
  }

  return {
    ...editing,
    addLine: () => editing.addLine(totals.remaining),
    lines,
    types,
    totals,
    tip,
    /** By the ids of the lines; empty until everything is shared out. */
    charges: totals.valid
      ? partCharges({ lines, total, tip, types, balances, surcharges: totals.perLine })
      : NO_CHARGES,
    /** With surcharges and tip, without what is paid already. */
    toCharge: total + totals.surcharge + tip - paid,
    error,
    confirm,
    /** Keeps what a look at a gift card found, by its normalised code. */
    noteBalance: (code: string, balance: number) =>
      setBalances((known) => new Map(known).set(code, balance)),
  };
}

export type SplitPaymentFlow = ReturnType<typeof useSplitPaymentFlow>;
