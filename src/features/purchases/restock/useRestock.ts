import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { errorToast } from '@/core/errors/errorToast';
import { EarlierWriteError } from '@/core/errors/NotSentError';
import { addToast } from '@/core/notices/addToast';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { keepBranchFor } from '@/core/session/changeBranch';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { showOrders, useCreateSeveralOrders } from '@/domain/stock/purchases/purchaseOrderWrites';
import type { CreatePurchaseOrderDto, PurchaseOrder } from '@/domain/stock/purchases/types';
import { readWith } from '@/shell/pages/pageQuery';
import { ordersOnTheirWay } from './ordersOnTheirWay';
import type { SuggestedOrder } from './suggestReorderOrders';
import { useEarlierOrders } from './useEarlierOrders';
import { useReorderSuggestion } from './useReorderSuggestion';

export function useRestock(isInView = true) {
  const maySeeOrders = useCan(PERMISSIONS.PURCHASE_ORDER_VIEW);
  const { latest, suppliers, ...earlier } = useEarlierOrders(maySeeOrders);
  const suggestion = useReorderSuggestion(earlier.awaited, isInView);
  const query = maySeeOrders ? readWith(suggestion, latest, suppliers) : suggestion;
  const { orders = [] } = query.data ?? {};
  /** Packs, by supplier and item, where somebody changed the suggestion. */
  const [overrides, setOverrides] = useState<Readonly<Record<string, number>>>({});
  /** Suppliers that have their order, so that going on after a failure asks them for nothing twice. */
  const [ordered, setOrdered] = useState<ReadonlySet<string>>(new Set());
  /**
   * Orders that the page has shown since it opened, or that somebody has been told of. Until they have been
   * read anew, what it shows may be from hours ago.
   */
  const [known, setKnown] = useState<ReadonlySet<string> | null>(null);
  const shown = numbersOf(earlier.all);
  if (!known && latest.data && !latest.isFetching) setKnown(shown);
  const client = useQueryClient();
  const { mutateAsync: create } = useCreateSeveralOrders();
  const { run, isRunning } = useOneAtATime();

  const qtyOf = (supplierId: string, itemId: string) =>
    overrides[keyOf(supplierId, itemId)] ??
    orders
      .find((order) => order.supplierId === supplierId)
      ?.lines.find(({ inventoryItemId }) => inventoryItemId === itemId)?.quantityOrdered ??
    0;

  const open = orders
    .filter(({ supplierId }) => !ordered.has(supplierId))
    .map((order) => toDto(order, qtyOf))
    .filter(({ items }) => items.length > 0);

  async function ordersNow() {
    const { data, error } = await latest.refetch();
    if (error) throw error;
    return data?.items ?? [];
  }

  /** Two people who see the same shelf run low would order everything twice. */
  function isOrderedMeanwhile(orders: readonly PurchaseOrder[]) {
    const before = known ?? shown;
    const news = orders.filter(({ poNumber }) => !before.has(poNumber));
    const coming = ordersOnTheirWay(news);
    const wanted = open.flatMap(({ items }) => items.map(({ inventoryItemId }) => inventoryItemId));
    const numbers = new Set(
      wanted.flatMap((itemId) => coming.get(itemId) ?? []).map(({ poNumber }) => poNumber),
    );
    if (numbers.size === 0) return false;
    setKnown(numbersOf(orders));
    addToast({
      title: `Recién se pidió lo mismo en ${[...numbers].join(', ')}`,
      description: 'No creamos nada. Revisá las cantidades y volvé a tocar el botón.',
      color: 'warning',
      timeout: 0,
    });
    return true;
  }

  async function createAll() {
    let created = 0;
    function markOrdered({ supplierId, items }: CreatePurchaseOrderDto) {
      setOrdered((before) => new Set([...before, supplierId]));
      // By now it is on its way, and the suggestion would do without it.
      const sent = items.map((line) => [
        keyOf(supplierId, line.inventoryItemId),
        Number(line.quantityOrdered),
      ]);
      setOverrides((before) => ({ ...before, ...Object.fromEntries(sent) }));
    }
    try {
      const orders = maySeeOrders ? await ordersNow() : undefined;
      if (orders && isOrderedMeanwhile(orders)) return false;
      const seen = orders && new Set(orders.map(({ id }) => id));
      for (const order of open) {
        await create({ ...order, seen }).catch((error) => {
          // They have the one from before, whatever was changed since.
          if (error instanceof EarlierWriteError) markOrdered(order);
          throw error;
        });
        created += 1;
        markOrdered(order);
      }
    } catch (error) {
      const failure = errorToast(error);
      const progress = `Se crearon ${created} de ${open.length}; una falló. Revisá antes de reintentar.`;
      addToast(created > 0 ? { ...failure, description: progress } : failure);
      return false;
    }
    addToast({
      title: created === 1 ? 'Orden creada' : `${created} órdenes creadas`,
      description: 'Revisalas y enviáselas a cada proveedor.',
      color: 'success',
    });
    return true;
  }

  return {
    query,
    qtyOf,
    setQty: (supplierId: string, itemId: string, packs: number) =>
      setOverrides((before) => ({
        ...before,
        [keyOf(supplierId, itemId)]: Math.max(packs, 0),
      })),
    /** What is low stays low until it is delivered: without them it would be ordered every day. */
    onTheirWay: ordersOnTheirWay(earlier.awaited),
    /** Nobody can count on them any more, so that what they lack is suggested again. */
    overdue: ordersOnTheirWay(earlier.overdue),
    isOrdered: (supplierId: string) => ordered.has(supplierId),
    orderCount: open.length,
    /** Answers whether every order was created. */
    createOrders: () => run(() => keepBranchFor(createAll().finally(() => showOrders(client)))),
    isCreating: isRunning,
  };
}

const numbersOf = (orders: readonly PurchaseOrder[]) =>
  new Set(orders.map(({ poNumber }) => poNumber));

const keyOf = (supplierId: string, itemId: string) => `${supplierId}:${itemId}`;

const toDto = (
  { supplierId, lines }: SuggestedOrder,
  qtyOf: (supplierId: string, itemId: string) => number,
): CreatePurchaseOrderDto => ({
  supplierId,
  items: lines.flatMap(({ inventoryItemId, unitCost, productSupplierId }) => {
    const packs = qtyOf(supplierId, inventoryItemId);
    if (packs <= 0) return [];
    return [{ inventoryItemId, quantityOrdered: String(packs), unitCost, productSupplierId }];
  }),
});
