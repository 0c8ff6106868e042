import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { orderKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { errorText } from '@/core/errors/errorText';
import { hapticError, hapticSuccess } from '@/core/haptics/haptics';
import { formatCLP, toDecimal } from '@/core/money/money';
import { keepBranchFor } from '@/core/session/changeBranch';
import { useOneAtATime } from '@/core/writes/useOneAtATime';
import type { ServerAmount } from '@/domain/orders/types';
import {
  AccountChanged,
  accountSale,
  leaveAccount,
  leaveParts,
  prepareAccount,
  readAccount,
} from '@/domain/sales/checkout/account/accountSale';
import { needService } from '@/domain/sales/checkout/offline/needService';
import { isServiceDown } from '@/domain/sales/checkout/offline/sellEitherWay';
import { payOrder, type Tender } from '@/domain/sales/checkout/payment/payOrder';
import { isSameSum, OtherTotal } from '@/domain/sales/checkout/payment/refuseOtherTotal';
import { LESS_DUE, NothingDue } from '@/domain/sales/checkout/payment/whatIsCharged';
import { SaleProblem } from '@/domain/sales/checkout/SaleProblem';
import type { SaleProgress } from '@/domain/sales/checkout/sale-record/types';
import { checkService, isOnline } from '@/domain/sales/offline-queue/offlineQueue';
import { agreedTipOf, noteAgreedTip } from '@/domain/sales/payments/agreedTips';
import { cashGiven } from '@/domain/sales/payments/exactCash';
import { sentTips } from '@/domain/sales/payments/paidParts';
import { playChargeSound } from '@/domain/sales/payments/playChargeSound';
import { surchargeOn } from '@/domain/sales/payments/surcharges';
import { tellPaidInExcess } from '@/domain/sales/payments/tellPaidInExcess';
import { isTenderComplete, whatIsMissing } from '@/domain/sales/payments/tender/isTenderComplete';
import { useOwnTender } from '@/domain/sales/payments/tender/useTender';
import { useProcessPayment } from '@/domain/sales/payments/useProcessPayment';

const NEEDS_SERVICE = 'Necesitás conexión para cobrar esta cuenta.';

export type OrderToCharge = {
  id: string;
  orderNumber?: number | null;
  /** What is left to pay; for a part of the order, what that part comes to. */
  total: ServerAmount;
  waiterId?: string | null;
};

type ReadAccount = Omit<Awaited<ReturnType<typeof readAccount>>, 'due'>;

const NOTHING_READ: ReadAccount = { paidBefore: 0, orderName: null, begun: null };

/** Charges an order of the server, or one part of it: once, however often it is pressed. */
export function useChargeOrder(
  order: OrderToCharge,
  splitId: string | undefined,
  /** Gets what was paid, with surcharge and tip, and the cash that was handed over for it. */
  onCharged: (paid: number, cash: number) => void,
) {
  const client = useQueryClient();
  const { mutateAsync: pay } = useProcessPayment();
  const tender = useOwnTender({ occasion: splitId === undefined ? 'order' : 'part' });
  const { surchargeConfig, tip } = tender;
  const [error, setError] = useState<string | null>(null);
  const [isCardTooSmall, setCardTooSmall] = useState(false);
  const { run, isRunning } = useOneAtATime();

  // The caller's order is read again while this one is paid.
  const [base, setBase] = useState(() => Number(order.total));
  /** What the server asks for with this tender, where that isn't what the screen showed. */
  const [settledAmount, setSettledAmount] = useState<number | null>(null);
  const [sale] = useState(() =>
    accountSale({
      orderId: order.id,
      due: base,
      splitId: splitId ?? null,
      waiterId: order.waiterId ?? null,
    }),
  );
  /** Nobody is told a total that a promotion is about to lower, or asked for what may be paid already. */
  const [isPricing, setPricing] = useState(true);
  const [{ begun, orderName, paidBefore }, setRead] = useState<ReadAccount>(NOTHING_READ);
  /** What the button said that opened the sheet. Null once some of that is paid here. */
  const [pressed, setPressed] = useState<number | null>(base);

  async function price() {
    setPricing(true);
    try {
      await needService(NEEDS_SERVICE);
      const { due, ...read } = await keepBranchFor(readAccount(sale));
      setBase(due);
      setRead(read);
      const agreed = read.paidBefore > 0 ? agreedTipOf(order.id) : 0;
      if (agreed > 0) tender.suggestTip(agreed);
    } catch (failure) {
      // Without an answer, the next press asks again.
      if (isServiceDown(failure)) await checkService();
      // The next tap on a tender takes the text away, and must not leave a sum to ask for.
      if (failure instanceof NothingDue) setBase(0);
      if (failure instanceof SaleProblem) setError(failure.message);
      else if (!isOnline()) setError(NEEDS_SERVICE);
    }
    setPricing(false);
  }
  const priceFirst = useEffectEvent(price);
  useEffect(() => void priceFirst(), []);

  /** What the guest was paying with is put back, unless the cashier was faster. */
  const enterAgain = useEffectEvent(() => {
    if (!begun?.isWhole || tender.methodPicked) return;
    const { paymentMethodId, tip: given, reference } = begun.payment;
    const paid = Number(begun.payment.amount);
    const payment = { paymentMethodId, amount: paid, tip: Number(given ?? 0) };
    if (!tender.enterAgain({ ...payment, reference: reference ?? '' })) return;
    // Its surcharge is on the order already.
    if (isSameSum(paid, base)) setSettledAmount(base);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each such payment, when there are methods
  useEffect(() => enterAgain(), [begun, tender.isLoading]);

  const surcharge = settledAmount === null ? surchargeOn(base, surchargeConfig) : 0;
  const amount = settledAmount ?? toDecimal(base).plus(surcharge).toNumber();
  const total = toDecimal(amount).plus(tip).toNumber();

  function forgetError() {
    setError(null);
    setCardTooSmall(false);
  }

  function forgetAnswer() {
    setSettledAmount(null);
    forgetError();
  }

  function showBase(changed: number) {
    setBase(changed);
    setSettledAmount(null);
    // Others have paid since: what guests have heard or read before was for all of them.
    if (sale.paidBefore !== paidBefore) setPressed(null);
    setRead((known) => ({
      ...known,
      paidBefore: sale.paidBefore,
      begun: known.begun && { ...known.begun, isWhole: false },
    }));
  }

  function stop(text: string) {
    hapticError();
    setError(text);
  }

  function explain(failure: unknown) {
    if (failure instanceof AccountChanged) showBase(failure.asked.base);
    else if (failure instanceof NothingDue) showBase(0);
    else if (failure instanceof OtherTotal) return showSurcharged(failure.asked);
    stop(textOf(failure));
    setCardTooSmall(extractErrorCode(failure) === 'GIFT_CARD_INSUFFICIENT_BALANCE');
  }

  function showSurcharged(asked: OtherTotal['asked']) {
    const settled = toDecimal(asked.base).plus(asked.surcharge);
    setBase(asked.base);
    setSettledAmount(settled.toNumber());
    const payable = formatCLP(settled.plus(tip));
    const advice = tender.isCashMethod
      ? 'Revisá el efectivo'
      : `En pantalla eran ${formatCLP(total)}: revisalo`;
    stop(`El recargo del método deja el total en ${payable}. ${advice} y volvé a cobrar.`);
  }

  async function press() {
    if (!tender.shown) return;
    forgetError();
    playChargeSound();
    const shown = { ...tender.shown, amount, surcharge, cash: 0 };
    try {
      await needService(NEEDS_SERVICE);
      await keepBranchFor(payAll(shown));
      hapticSuccess();
      noteAgreedTip(order.id, 0);
      onCharged(paidWith(sale), cashGiven(tender, total));
      void tellPaidInExcess(order.id, splitId);
    } catch (failure) {
      explain(failure);
      // A payment that had no answer has asked already.
      if (isServiceDown(failure) && isOnline()) await checkService();
    }
  }

  async function payAll(shown: Tender) {
    await prepareAccount(sale, base, pay);
    await payOrder(sale, shown, pay);
  }

  /** Goes on with what the other tenders have left to pay. */
  async function leaveSplit() {
    const { parts } = sale;
    if (parts.length === 0) return;
    tender.setTip(Math.max(0, tip - sentTips(parts)));
    setPricing(true);
    setPressed(null);
    forgetAnswer();
    leaveParts(sale);
    await price();
  }

  /** For a sheet that is closed without payment. */
  async function leave() {
    await leaveAccount(sale).catch(() => undefined);
    refresh(client, orderKeys.detail(order.id), orderKeys.lists());
  }

  return {
    tender: {
      ...tender,
      selectMethod(id: string) {
        tender.selectMethod(id);
        forgetAnswer();
      },
      clearMethod() {
        tender.clearMethod();
        forgetAnswer();
      },
    },
    orderName,
    waiterId: sale.waiterId,
    base,
    surcharge,
    total,
    isPricing,
    begun,
    missing: total > 0 ? whatIsMissing(tender, total) : null,
    /** What guests and cashier have been told is compared with it. A part has no bill of its own. */
    account: { id: splitId ?? order.id, due: base, paid: paidBefore },
    pressed,
    canCharge: !isPricing && total > 0 && isTenderComplete(tender, total),
    isCharging: isRunning,
    error,
    isCardTooSmall,
    charge: () => run(press),
    /** For several tenders. */
    split: { sale, tender, total: base, onOtherTotal: showBase },
    leaveSplit,
    leave,
  };
}

const paidWith = ({ payment }: SaleProgress) =>
  toDecimal(payment?.amount ?? 0)
    .plus(payment?.tip ?? 0)
    .toNumber();

function textOf(failure: unknown): string {
  // Its own text asks for a sum to be entered, and here there is none.
  if (extractErrorCode(failure) === 'POS_PAYMENT_OVERPAY') return LESS_DUE;
  return failure instanceof SaleProblem ? failure.message : errorText(failure);
}
