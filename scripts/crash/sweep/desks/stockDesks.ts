/*
 * Moves stock through the inventory, purchase and production forms. Openers read what is on record
 * and give once a sign that the work was done before, except for the transfer, which starts as not
 * done. A press fills in the form, submits it and waits until it is idle. Then done comes from the
 * form's callback, or from a message saying that the earlier press went through.
 */
import { idOf } from '#demo/engine/ids';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { itemId } from '#demo/seed/inventory';
import { queryClient } from '@/core/cache/queryClient';
import type { Failure } from '@/core/errors/failure';
import { findBranchStock } from '@/domain/stock/branch-stock/findBranchStock';
import { itemQuery } from '@/domain/stock/inventory/inventoryQueries';
import { latestMovements } from '@/domain/stock/inventory/moveOnce';
import {
  purchaseOrderQuery,
  usePurchaseOrder,
} from '@/domain/stock/purchases/purchaseOrderQueries';
import { useAdjustStockForm } from '@/features/inventory/adjust/useAdjustStockForm';
import { useReceiveForm } from '@/features/inventory/adjust/useReceiveForm';
import { useTransferStock } from '@/features/inventory/transfers/useTransferStock';
import { useRunProductionForm } from '@/features/production/productionForms';
import { useReceiveFormState } from '@/features/purchases/order/useReceiveFormState';
import { readNotices } from '../notices';
import { type OpenScreen, openScreen } from '../openScreen';
import { type Desk, HAS_TO_BE_COUNTED, type Task } from './Desk';
import { FREE, isToldDone, once, SAID_IN_NOTICES } from './once';

/**
 * Text, because it is typed into the form and compared strictly with quantityOnHand.
 */
const COUNTED = '78';

type Form = { failure: Failure | null };

/**
 * Title and description are joined so that one search covers both. No failure gives an empty
 * string, never null.
 */
const failureOn = async (screen: OpenScreen<Form>) => {
  const { failure } = await screen.settled();
  return [failure?.title, failure?.description].join(' ').trim();
};

/** Goods that somebody brings to the door. */
export async function openReceiptDesk(): Promise<Desk> {
  const item = await queryClient.fetchQuery(itemQuery(itemId('Harina')));
  const receipts = await latestMovements(item.id, 'STOCK_RECEIPT');
  // Any receipt found for this item counts as the one meant here.
  return once(FREE, receipts.length > 0, (done) => {
    const screen = openScreen(() => useReceiveForm(item, done));
    return {
      async press() {
        await screen.after((form) => form.change({ quantity: '5' }));
        await screen.after((form) => form.save());
        await screen.until(({ isPending }) => !isPending);
        // A failure can also say that the press before had arrived, and then no second receipt is
        // needed.
        if (isToldDone(await failureOn(screen))) done();
        return true;
      },
      problem: () => failureOn(screen),
    };
  });
}

/** Somebody finds less on the shelf than the books say. */
export async function openCountDesk(): Promise<Desk> {
  const item = await queryClient.fetchQuery(itemQuery(itemId('Harina')));
  return once(FREE, item.quantityOnHand === COUNTED, (done) => {
    // The form's callback is not enough: if a notice says that the item has to be counted, done is
    // skipped and the desk asks again.
    const onDone = () => HAS_TO_BE_COUNTED.test(readNotices().join(' ')) || done();
    const screen = openScreen(() => useAdjustStockForm(item, onDone));
    return {
      async press() {
        await screen.after((form) => form.change({ mode: 'count', amount: COUNTED }));
        await screen.after((form) => form.save());
        await screen.until(({ isPending }) => !isPending);
        if (isToldDone(await failureOn(screen))) done();
        return true;
      },
      problem: () => failureOn(screen),
    };
  });
}

/** A part of what was ordered. */
export async function openDeliveryDesk({ orderId = '' }: Task): Promise<Desk> {
  const shown = await queryClient.fetchQuery(purchaseOrderQuery(orderId));
  const [line] = shown.items ?? [];
  if (!line) throw new Error('Nothing was ordered');
  return once(FREE, Number(line.quantityReceived) > 0, (done) => {
    const screen = openScreen(() => {
      // The order from opening fills in until the hook has its own data, so the form has lines
      // from the start.
      const { data: order = shown } = usePurchaseOrder(orderId);
      return useReceiveFormState(order, done);
    });
    return {
      async press() {
        const { quantities } = await screen.now();
        // The quantity is changed only if it differs, so a press after a failed one keeps the
        // entry as it is.
        if (quantities[line.id] !== '1') await screen.after((form) => form.changeQty(line.id, '1'));
        await screen.after((form) => form.submit());
        await screen.until(({ isRunning }) => !isRunning);
        if (isToldDone(await failureOn(screen))) done();
        return true;
      },
      problem: () => failureOn(screen),
    };
  });
}

export async function openProductionDesk(): Promise<Desk> {
  const made = await latestMovements(itemId('Torta tres leches'), 'MANUAL_ADJUSTMENT');
  return once(FREE, made.length > 0, (done) => {
    const screen = openScreen(useRunProductionForm);
    // The id is derived from a fixed text, so it must match the seed's wording exactly.
    const recipeId = idOf(`production recipe ${RESTAURANT} Torta tres leches`);
    return {
      async press() {
        const { submit } = await screen.now();
        const run = await submit({ mode: 'recipe', recipeId, multiplier: '1' });
        // A returned run is proof by itself; without one, the notices may still tell that the run
        // exists.
        if (run || isToldDone()) done();
        return true;
      },
      problem: SAID_IN_NOTICES,
    };
  });
}

/** To another branch. */
export async function openTransferDesk({ variantId = '' }: Task): Promise<Desk> {
  // Used at opening and again as the form's refetch, so both fail alike when the branch has no
  // such row.
  const onShelf = async () => {
    const row = await findBranchStock(BRANCHES.center, variantId);
    if (!row) throw new Error('The branch has none of it');
    return row;
  };
  const row = await onShelf();
  // Nothing is looked up beforehand, so each newly opened desk asks for a transfer.
  return once(FREE, false, (done) => {
    // A fixed reading that is neither failed nor under way, in the shape the transfer hook takes;
    // fresh stock comes only through refetch.
    const reading = { isRefetchError: false, isFetching: false, refetch: onShelf };
    const source = { branchId: BRANCHES.center, row, reading };
    const screen = openScreen(() => useTransferStock(source, done));
    return {
      async press() {
        await screen.after((form) => form.change({ branchId: BRANCHES.beach, quantity: '2' }));
        await screen.after((form) => form.submit());
        await screen.until(({ isPending }) => !isPending);
        if (isToldDone(await failureOn(screen))) done();
        return true;
      },
      problem: () => failureOn(screen),
    };
  });
}
