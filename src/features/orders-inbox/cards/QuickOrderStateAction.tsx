/*
 * Offers one button for the step that nextStepOf names, and nothing where the user holds neither
 * permission or no step is left. A tap passes the one-at-a-time guard, then mayTakeStep, and only
 * then sends the transition, whose outcome becomes a toast.
 */
import { useQueryClient } from '@tanstack/react-query';
import { orderKeys } from '@/core/cache/queryKeys';
import { refresh } from '@/core/cache/refresh';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { useCanAny } from '@/core/permissions/grants';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { nextStepOf } from '@/domain/orders/alreadyServed';
import { useTransitionOrder } from '@/domain/orders/orderQueries';
import type { PosOrder } from '@/domain/orders/types';
import { useMayTakeStep } from '@/domain/orders/useMayTakeStep';
import { Button } from '@/ui';

/** Moves a sale on to its next step in the kitchen. */
export function QuickOrderStateAction({ order }: { order: PosOrder }) {
  const mayAdvance = useCanAny(['POS_CREATE_ORDER', 'KDS_MARK_READY']);
  const client = useQueryClient();
  const { mutateAsync: moveAlong } = useTransitionOrder();
  const mayTakeStep = useMayTakeStep(order, { showsDishes: true });
  const { run, isRunning } = useOneAtATime();
  const next = nextStepOf(order);
  // After a change of status the same button names another step, so it stays busy for a moment;
  // otherwise a second tap meant for the old step would take the new one.
  const hasNewStep = useChangedJustNow(order.status);
  // Has to come after the hooks, which must run in the same order on every render.
  if (!mayAdvance || !next) return null;

  async function advance(action: string) {
    // A refusal ends here, with no request and no toast.
    if (!(await mayTakeStep(action))) return;
    try {
      await moveAlong({ id: order.id, action });
      addToast({ title: 'Estado actualizado', color: 'success' });
    } catch (error) {
      showErrorToast(error);
      // A colleague may have taken it elsewhere.
      refresh(client, orderKeys.detail(order.id), orderKeys.lists());
    }
  }

  return (
    <Button
      title={next.label}
      loading={isRunning || hasNewStep}
      onPress={() => void run(() => advance(next.action))}
    />
  );
}
