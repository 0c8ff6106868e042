import { useLasts } from '@/core/writes/useLasts';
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
  const isLate = useLasts(isCharging, PATIENCE_MS);
  const hint = isCharging ? isLate && IS_LATE : missing;
  return hint ? (
    <Text variant="caption" tone="muted" aria-live="polite" style={{ textAlign: 'center' }}>
      {hint}
    </Text>
  ) : null;
}
