import { useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { orderKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { hapticError, hapticSuccess } from '@/core/haptics/haptics';
import { formatCLP, toDecimal } from '@/core/money/money';
import { isShortOfBalance } from '@/domain/guests/gift-cards/explainRefusedCard';
import type { DiningMode } from '@/domain/orders/labels/diningModeLabels';
import type { ServerAmount } from '@/domain/orders/types';
import {
  AccountChanged,
  accountSale,
  type BegunPayment,
  leaveAccount,
  leaveParts,
  prepareAccount,
  readAccount,
  refuseOtherSurcharge,
  unheardText,
} from '@/domain/sales/checkout/account/accountSale';
import { BegunInTheWay } from '@/domain/sales/checkout/payment/begunInTheWay';
import { payOrder } from '@/domain/sales/checkout/payment/payOrder';
import { useProcessPayment } from '@/domain/sales/checkout/payment/processPayment';
import { isSameSum, OtherTotal } from '@/domain/sales/checkout/payment/refuseOtherTotal';
import {
  DividedAccount,
  LESS_DUE,
  NothingDue,
} from '@/domain/sales/checkout/payment/whatIsCharged';
import type { SaleProgress } from '@/domain/sales/checkout/sale-record/types';
import { AlreadyPaid } from '@/domain/sales/payments/AlreadyPaid';
import { agreedTipOf, noteAgreedTip } from '@/domain/sales/payments/agreedTips';
import { cashGiven } from '@/domain/sales/payments/exactCash';
import { OFFLINE_ACCOUNT_BLOCKED } from '@/domain/sales/payments/offlineBlockTexts';
import { sentTips } from '@/domain/sales/payments/paidParts';
import { tellBalanceLeft } from '@/domain/sales/payments/tellBalanceLeft';
import { detailsOf } from '@/domain/sales/payments/tender/paymentDetails';
import { useOwnTender } from '@/domain/sales/payments/tender/useTender';
import type { SaleProblem } from '@/domain/sales/SaleProblem';
import { accountFailureText } from '../accountFailureText';
import { type ShownCharge, useAccountCharge } from '../useAccountCharge';

export type OrderToCharge = {
  id: string;
  orderNumber?: number | null;
  orderName?: string | null;
  tableId?: string | null;
  /** What is left to pay; for a part of the order, what that part comes to. */
  total: ServerAmount;
  waiterId?: string | null;
  diningMode?: DiningMode;
  /** Null where nobody could look. */
  paidOnWeb?: ServerAmount | null;
};

type ReadAccount = Awaited<ReturnType<typeof readAccount>>;

/** Charges an order of the server, or one part of it: once, however often it is pressed. */
export function useChargeOrder(
  order: OrderToCharge,
  splitId: string | undefined,
  /** Gets what was paid, with surcharge and tip, and the cash that was handed over for it. */
  onCharged: (paid: number, cash: number) => void,
  /** Nothing was charged: the order has parts to charge. */
  onDivided?: () => void,
) {
  const client = useQueryClient();
  const { mutateAsync: pay } = useProcessPayment();
  const tender = useOwnTender({ occasion: splitId === undefined ? 'order' : 'part' });
  const { tip } = tender;
  const [isCardTooSmall, setCardTooSmall] = useState(false);
  const [sale] = useState(() =>
    accountSale({
      orderId: order.id,
      due: Number(order.total),
      splitId: splitId ?? null,
      waiterId: order.waiterId ?? null,
    }),
  );
  const sheet = useAccountCharge<ReadAccount>({
    tender,
    opened: { due: Number(order.total), paidBefore: 0, orderName: null, begun: null },
    dueOf: ({ due }) => due,
    read,
    explain,
    needsService: OFFLINE_ACCOUNT_BLOCKED,
  });
  const { base, total, missing } = sheet.inSight;
  const { begun, orderName, paidBefore } = sheet.account;

  async function read() {
    const account = await readAccount(sale).catch((failure: unknown) => {
      // Nobody should ask for the money again before the service can tell.
      sheet.setProblem(unheardText(sale, failure));
      throw failure;
    });
    const agreed = account.paidBefore > 0 ? agreedTipOf(order.id) : 0;
    if (agreed > 0) tender.suggestTip(agreed);
    return account;
  }

  /** What the guest was paying with is put back, unless the cashier was faster. */
  const enterAgain = useEffectEvent(() => {
    if (!begun?.isWhole || tender.methodPicked) return;
    const { paymentMethodId, tip: given } = begun.payment;
    const paid = Number(begun.payment.amount);
    const sums = { amount: paid, tip: Number(given ?? 0) };
    if (!tender.enterAgain({ ...detailsOf(begun.payment), paymentMethodId, ...sums })) return;
    // The guest has been told that sum, and may have paid it.
    sheet.forgetPressed();
    // Its surcharge is on the order already.
    if (isSameSum(paid, base)) sheet.show({}, base);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each such payment, when there are methods
  useEffect(() => enterAgain(), [begun, tender.isLoading]);

  function forgetError() {
    // Why nothing is due, and whose money goes back, is so with any tender.
    if (base > 0) sheet.setProblem(null);
    setCardTooSmall(false);
  }

  function forgetAnswer() {
    sheet.show({});
    forgetError();
  }

  function showBase(due: number) {
    // Others have paid since: what guests have heard or read before was for all of them.
    if (sale.paidBefore !== paidBefore) sheet.forgetPressed();
    sheet.show({
      due,
      paidBefore: sale.paidBefore,
      begun: begun && { ...begun, isWhole: false },
    });
  }

  function explain(failure: unknown): string {
    if (failure instanceof AccountChanged) showBase(failure.asked.base);
    else if (failure instanceof NothingDue || failure instanceof AlreadyPaid) showBase(0);
    else if (failure instanceof OtherTotal) return showSurcharged(failure.asked);
    else if (failure instanceof DividedAccount) onDivided?.();
    setCardTooSmall(isShortOfBalance(failure));
    return unheardText(sale, failure) ?? textOf(failure);
  }

  function showSurcharged(asked: OtherTotal['asked']): string {
    const settled = toDecimal(asked.base).plus(asked.surcharge);
    sheet.show({ due: asked.base }, settled.toNumber());
    const payable = formatCLP(settled.plus(tip));
    const advice = tender.isCashMethod
      ? 'Revisá el efectivo'
      : `En pantalla eran ${formatCLP(total)}: revisalo`;
    return `El recargo del método deja el total en ${payable}. ${advice} y volvé a cobrar.`;
  }

  /** The guest may have paid it, and not with what is chosen. */
  function showUntold(untold: BegunPayment) {
    hapticError();
    // What is to be done about it is in sight only while no method is chosen.
    if (untold.isWhole || untold.advice) tender.clearMethod();
    sheet.show({ begun: untold });
  }

  async function payAll(shown: ShownCharge) {
    setCardTooSmall(false);
    const untold = await prepareAccount(sale, { ...shown, base, told: begun?.payment }, pay);
    if (untold) return showUntold(untold);
    try {
      await payOrder(sale, { ...shown, cash: 0 }, pay);
    } catch (failure) {
      if (failure instanceof OtherTotal) return refuseOtherSurcharge(sale, base, failure);
      if (!(failure instanceof BegunInTheWay && failure.finishedBy)) throw failure;
      const { payment, advice, finishedBy } = failure;
      return showUntold({ payment, advice, isWhole: finishedBy === 'one', colleague: null });
    }
    hapticSuccess();
    noteAgreedTip(order.id, 0);
    onCharged(paidWith(sale), cashGiven(tender));
    void tellBalanceLeft(order.id, splitId);
  }

  /** Goes on with what the other tenders have left to pay. */
  async function leaveSplit() {
    const { parts } = sale;
    if (parts.length === 0) return;
    tender.setTip(Math.max(0, tip - sentTips(parts)));
    // It was for all of them.
    tender.setAmountReceived('');
    sheet.forgetPressed();
    forgetAnswer();
    leaveParts(sale);
    await sheet.price();
  }

  /** For what nobody has pressed for. */
  function tellOfOthers(problem: SaleProblem) {
    // The next press leads to its parts.
    sheet.setProblem(problem instanceof DividedAccount ? problem.message : explain(problem));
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
    ...sheet.inSight,
    missing: base > 0 ? missing : null,
    begun,
    orderName,
    waiterId: sale.waiterId,
    /** What guests and cashier have been told is compared with it. A part has no bill of its own. */
    account: { id: splitId ?? order.id, due: base, paid: paidBefore },
    isCardTooSmall,
    charge: () => sheet.charge(payAll),
    /** For several tenders. */
    split: {
      sale,
      tender,
      total: base,
      told: begun?.payment,
      inTheWay: begun?.advice && !begun.isWhole ? begun.payment : undefined,
      onOtherTotal: showBase,
    },
    leaveSplit,
    tellOfOthers,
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
  return accountFailureText(failure);
}
