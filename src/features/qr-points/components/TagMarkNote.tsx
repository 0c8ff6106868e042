/*
 * Tells what is noted about a point's tag and lets the user forget that note. A dead tag is
 * checked first: its message replaces the one for its state and offers nothing to forget.
 */
import type { NfcTagStatus } from '@/domain/room/qr-points/nfcTagStatus';
import { Callout } from '@/ui';
import { forgetNfcMark } from '../nfc/nfcTagMarks';

/** What this phone knows of the point's tag. */
export function TagMarkNote({ pointId, status }: { pointId: string; status: NfcTagStatus }) {
  const { state, label, detail, dead } = status;
  if (dead) return <Callout variant="danger" title="Ese tag ya no sirve" description={detail} />;
  if (state === 'NEVER') return null;
  return (
    <Callout
      variant={state === 'CURRENT' ? 'success' : 'warning'}
      title={label}
      description={`${detail} Anotado desde este teléfono.`}
      action={{ label: 'Olvidar esta marca', onPress: () => forgetNfcMark(pointId) }}
    />
  );
}
