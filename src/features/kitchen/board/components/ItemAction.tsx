/*
 * Draws the button that takes one dish to its next step, or back to the kitchen's queue. The
 * dish's status and the user's permission are resolved into an action: none draws nothing, a
 * recall asks first, and anything else advances on the first tap. Both buttons share the pending
 * state of one `useMarkReady` call, and both are held while the status has just changed under the
 * finger.
 */
import { hapticTap } from '@/core/haptics/haptics';
import { useCan } from '@/core/permissions/grants';
import type { KdsItem } from '@/domain/kitchen/screens/types';
import { confirmDestructive } from '@/ui';
import { advanceColor, resolveItemAction } from '../status/itemStatus';
import { useMarkReady } from '../status/useMarkReady';
import { StatusButton } from './StatusButton';
import { useChangedUnderFinger } from './useChangedUnderFinger';

/** The danger colour, light enough to be read on a finished ticket, which is dimmed. */
const DIMMED_DANGER = '#FF9A9A';

type ItemActionProps = { item: KdsItem; screenId: string };

/** A line's next step. */
export function ItemAction({ item, screenId }: ItemActionProps) {
  const { advance, recall, isPending } = useMarkReady(screenId);
  // A tap meant for the old step would otherwise carry out the new one, as the button keeps its
  // place when the status changes.
  const hasNewStep = useChangedUnderFinger(item.kdsStatus);
  // `useCan` is a hook, so this has to stay above the early return, like the two calls before it.
  const action = resolveItemAction(item.kdsStatus, useCan('KDS_MARK_READY'));
  const product = item.productNameSnapshot;
  if (!action) return null;
  if (action.kind === 'recall') {
    return (
      <StatusButton
        title={action.label}
        label={`Volver a preparar ${product}`}
        color={DIMMED_DANGER}
        busy={isPending}
        disabled={hasNewStep}
        onPress={() =>
          confirmDestructive({
            title: `¿Rehacer ${product}?`,
            message:
              'Vuelve a la cola de cocina y deja de figurar como listo, también en la pantalla de retiro.',
            confirmLabel: 'Rehacer',
            // Runs only once the dialog is confirmed, unlike `advance` below, which runs on the
            // press itself.
            onConfirm: () => recall(item),
          })
        }
      />
    );
  }
  return (
    <StatusButton
      title={action.label}
      label={`${action.label}: ${item.quantity} ${product}`}
      color={advanceColor(item.kdsStatus)}
      busy={isPending}
      disabled={hasNewStep}
      onPress={() => {
        hapticTap();
        advance(item);
      }}
    />
  );
}
