import { useMutationState } from '@tanstack/react-query';
import { queryClient } from '@/core/cache/queryClient';
import { useLasts } from '@/core/timing/useLasts';
import { PAYMENT_KEY } from '@/domain/sales/checkout/payment/processPayment';
import { Text } from '@/ui';

/** By then, people wonder whether anything happens, and leave or take the money once more. */
const PATIENCE_MS = 4000;

const IS_LATE = 'El servicio tarda en responder. Esperá acá: todavía no se sabe si el cobro entró.';

type ChargeHintProps = {
  /** What has to be entered before anybody can charge. */
  missing?: string | null;
  isCharging: boolean;
};

/** Above the button that charges: why it is grey, or why it takes so long. */
export function ChargeHint({ missing, isCharging }: ChargeHintProps) {
  const sent = useMutationState(SENT_PAYMENTS, queryClient);
  if (!isCharging) return missing ? <Hint>{missing}</Hint> : null;
  // Each part of a divided payment has an answer of its own.
  return <LateHint key={sent.at(-1)} />;
}

const SENT_PAYMENTS = {
  filters: { mutationKey: PAYMENT_KEY },
  select: ({ state }: { state: { submittedAt: number } }) => state.submittedAt,
};

const LateHint = () => (useLasts(true, PATIENCE_MS) ? <Hint>{IS_LATE}</Hint> : null);

const Hint = ({ children }: { children: string }) => (
  <Text variant="caption" tone="muted" aria-live="polite" style={{ textAlign: 'center' }}>
    {children}
  </Text>
);
