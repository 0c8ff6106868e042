/*
 * Lists the orders that are still unpaid on a till, as an obstacle to its closing, and offers to
 * charge, show or transfer each. It renders nothing without such orders. For a till of another
 * branch it passes the cards no transfer targets, and the text sends the user to that branch. Each
 * way to another screen runs through one helper that calls onLeave first, while a transfer happens
 * in place. Which card is expanded is kept here and handed down to the cards.
 */
import { useQueryClient } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useBranchSettings } from '@/domain/branches/branchQueries';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { PosSession } from '@/domain/open-till/types';
import { useTransferOrderSession } from '@/domain/orders/orderQueries';
import type { PosOrder } from '@/domain/orders/types';
import { useTables } from '@/domain/room/tables/tableQueries';
import { keepDoorCash } from '@/domain/till/doorCash';
import { useTransferTargets } from '@/domain/till/tillQueries';
import { Button } from '@/ui';
import { ClosingBlock } from './ClosingBlock';
import { OpenOrderCard } from './OpenOrderCard';

type OpenOrdersBlockProps = {
  session: PosSession;
  openOrders: readonly PosOrder[];
  /** Called before another screen opens. */
  onLeave: () => void;
};

/**
 * Neither text ends in a full stop, because the description goes on from it, either with a stop
 * and a new sentence or with "o traspasalas".
 */
const HERE = 'Cobralas en Tickets';
const ELSEWHERE = 'Son de otra sucursal: cambiá a esa para cobrarlas';

/** What keeps a till from closing, with the ways out. */
export function OpenOrdersBlock({ session, openOrders, onLeave }: OpenOrdersBlockProps) {
  const client = useQueryClient();
  const isBlocking = openOrders.length > 0;
  // A supervisor closes tills of other branches, too, whose orders are charged and moved there.
  const isHere = useCurrentBranchId() === session.locationId;
  // React needs the same hooks on every render, so these two stay above the early return and get a
  // flag instead. It is false without open orders and for a till of another branch.
  const { data: tills } = useTransferTargets(isBlocking && isHere);
  const { data: tables = [] } = useTables(isBlocking && isHere);
  const { data: settings } = useBranchSettings(session.locationId);
  // Undefined until the settings are read, and the description then falls through to its other
  // wordings. Once true, it goes before the question of whether there are other tills.
  const isShared = settings && !isSwitchedOn(settings, 'allowMultipleOpenSessions');
  /** Undefined until they are read, and where nobody here can use them. */
  const others = isHere ? tills?.filter(({ id }) => id !== session.id) : undefined;
  const transfer = useTransferOrderSession();
  // A single id, so at most one card is open: expanding a second one folds the first, and pressing
  // the open one sets null.
  const [expandedId, setExpandedId] = useState<string | null>(null);
  if (!isBlocking) return null;
  const goTo = (href: Parameters<typeof router.navigate>[0]) => {
    onLeave();
    router.navigate(href);
  };
  return (
    <ClosingBlock
      isObstacle
      title={`${openOrders.length} venta(s) sin cobrar en el turno`}
      description={
        isShared
          ? `${isHere ? HERE : ELSEWHERE}. El próximo turno sigue con esta misma caja hasta que estén cobradas.`
          : others?.length === 0
            ? `${HERE}. Para traspasarlas, antes tiene que abrir su caja quien sigue.`
            : isHere
              ? `${HERE} o traspasalas a otra caja antes de cerrar.`
              : `${ELSEWHERE} o traspasarlas antes de cerrar.`
      }
    >
      {openOrders.map((order) => (
        <OpenOrderCard
          key={order.id}
          order={order}
          tableLabel={tables.find(({ id }) => id === order.tableId)?.code ?? null}
          isHere={isHere}
          // Those of the branch before may still be in the cache.
          targets={others?.filter(({ locationId }) => locationId === session.locationId) ?? []}
          isExpanded={order.id === expandedId}
          isMoving={transfer.isPending}
          onToggle={() => setExpandedId(order.id === expandedId ? null : order.id)}
          onTransfer={(targetSessionId) => {
            // Started before the transfer, with the order as it still is on this till. Nothing
            // waits for it and its failure is swallowed, so it can't hold up the transfer.
            void keepDoorCash(client, order, session).catch(() => undefined);
            // The card folds only on success. After a failure it stays open with its targets, for
            // another try.
            transfer.mutate(
              { orderId: order.id, targetSessionId },
              { onSuccess: () => setExpandedId(null) },
            );
          }}
          onCharge={() => goTo({ pathname: '/pos', params: { recoverOrderId: order.id } })}
          onShow={() => goTo({ pathname: '/orders/[id]', params: { id: order.id } })}
        />
      ))}
      {isHere ? (
        <Button title="Ir a Tickets" variant="secondary" onPress={() => goTo('/orders')} />
      ) : null}
    </ClosingBlock>
  );
}
