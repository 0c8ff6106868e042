import { useEffect, useRef, useState } from 'react';
import { errorToast } from '@/core/errors/errorToast';
import { mayBeDone } from '@/core/errors/failedWrite';
import { hapticSuccess } from '@/core/haptics/haptics';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { keepBranchFor } from '@/core/session/changeBranch';
import { useIsMounted } from '@/core/timing/useIsMounted';
import { isHeldByOthers, useAcceptOnlineOrderFlow } from './useAcceptOnlineOrderFlow';

export type OnlineOrderAcceptance = ReturnType<typeof useOnlineOrderAcceptance>;

/**
 * Accepts online orders, one after the other: each may need a PIN, which approves the order that it was
 * asked for. `onAccepted` follows every order, as long as the screen is there.
 */
export function useOnlineOrderAcceptance(onAccepted?: () => void) {
  const flow = useAcceptOnlineOrderFlow();
  const isMounted = useIsMounted();
  const line = useRef<readonly string[]>([]);
  const [acceptingIds, setAcceptingIds] = useState<readonly string[]>([]);
  const [acceptedIds, setAcceptedIds] = useState<readonly string[]>([]);
  const endPinStep = useRef<() => void>(undefined);
  /** What was said of orders that failed, by their ids. */
  const notices = useRef(new Map<string, string>());
  useEffect(() => () => endPinStep.current?.(), []);

  function changeLine(ids: readonly string[]) {
    line.current = ids;
    setAcceptingIds(ids);
  }

  function finish(id: string) {
    hapticSuccess();
    setAcceptedIds((ids) => [...ids, id]);
    // In a rush one notice stands for all, or they would cover the orders still to accept.
    const dedupeKey = notices.current.get(id) ?? 'online-order-accepted';
    notices.current.delete(id);
    addToast({ title: 'Pedido aceptado', color: 'success', dedupeKey });
    if (isMounted()) onAccepted?.();
  }

  async function takeTurn(id: string) {
    try {
      if (await flow.run(id)) finish(id);
      else if (isMounted()) await new Promise<void>((resolve) => (endPinStep.current = resolve));
      else addToast(LEFT_WITHOUT_PIN);
    } catch (error) {
      const notice = mayBeDone(error)
        ? UNANSWERED
        : { ...refusalOf(error), dedupeKey: `accept ${id}` };
      // What became of an order takes the place of what was said of it before.
      notices.current.set(id, notice.dedupeKey);
      addToast(notice);
    }
  }

  async function takeTurns() {
    for (let [next] = line.current; next; [next] = line.current) {
      await takeTurn(next);
      changeLine(line.current.slice(1));
    }
  }

  return {
    /** Those that wait for their turn, too. The first is the one that a PIN is asked for. */
    acceptingIds,
    /** With those that a list still offers until it is read again. */
    takenIds: [...acceptingIds, ...acceptedIds],
    isPending: flow.state === 'pending' || flow.state === 'verifying',
    /** Reports its failures itself. */
    async accept(id: string) {
      const isFirst = line.current.length === 0;
      if (!line.current.includes(id)) changeLine([...line.current, id]);
      if (isFirst) await keepBranchFor(takeTurns());
    },
    /** What is left to a manager. */
    approval: {
      ...flow,
      async submitPin(pin: string, approverUserId?: string) {
        const [id = ''] = line.current;
        const isAccepted = await flow.submitPin(pin, approverUserId).catch((error) => {
          // It may be accepted, and the next order has its turn.
          if (!flow.isWaiting()) endPinStep.current?.();
          throw error;
        });
        if (isAccepted) {
          finish(id);
          endPinStep.current?.();
        }
        return isAccepted;
      },
      cancel() {
        flow.cancel();
        endPinStep.current?.();
      },
    },
  };
}

function refusalOf(error: unknown): AddToastOptions {
  const notice = errorToast(error);
  if (!isHeldByOthers(error)) return notice;
  return { ...notice, description: `${notice.description} ${TAKE_OVER}` };
}

const TAKE_OVER = 'Si sigue esperando, volvé a aceptarlo: entra a la cocina una sola vez.';

/** It names no order: one stands for all that were pressed while the line was down. */
export const UNANSWERED = {
  title: 'No llegó la respuesta',
  description:
    'Revisá la conexión. Si quedó aceptado, llega solo a la cocina. Si lo aceptás otra vez, no se duplica.',
  color: 'warning',
  dedupeKey: 'online-order-unanswered',
} satisfies AddToastOptions;

const LEFT_WITHOUT_PIN: AddToastOptions = {
  title: 'Quedaron pedidos sin aceptar',
  description: 'Necesitan la autorización de un gerente. Aceptalos de nuevo en Pedidos.',
  color: 'warning',
  dedupeKey: 'accepted-without-pin',
};
