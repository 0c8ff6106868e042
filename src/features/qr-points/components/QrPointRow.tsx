/*
 * Shows one point in the list, with its icon, state and badge worked out from the point and from
 * what is known of its tag.
 */
import Store from 'lucide-react-native/icons/store';
import Utensils from 'lucide-react-native/icons/utensils';
import type { NfcTagStatus } from '@/domain/room/qr-points/nfcTagStatus';
import { qrPointName } from '@/domain/room/qr-points/qrPointList';
import type { QrPoint } from '@/domain/room/qr-points/types';
import { Badge, IconRow } from '@/ui';
import { colors } from '@/ui/tokens';

type QrPointRowProps = { point: QrPoint; status: NfcTagStatus; onPress: () => void };

export function QrPointRow({ point, status, onPress }: QrPointRowProps) {
  const { mode, isActive, tableHasQr } = point;
  // Only an explicit false counts: a point whose tableHasQr is null or absent isn't shown as lost.
  const isLost = tableHasQr === false;
  const name = qrPointName(point);
  const state = `${isActive ? 'Activo' : 'Pausado'} · ${status.label}`;
  // There is room for one badge, and paused wins. A paused point that is also lost shows
  // "Pausado", while its accessibility label still adds "Sin mesa".
  const badge = isActive ? (isLost ? 'Sin mesa' : null) : 'Pausado';
  return (
    <IconRow
      icon={mode === 'TABLE' ? Utensils : Store}
      tone={toneOf(isActive && !isLost, status)}
      title={name}
      titleLines={2}
      subtitle={state}
      accessibilityLabel={`${name}, ${state}${isLost ? ', Sin mesa' : ''}`}
      dimmed={!isActive}
      trailing={badge ? <Badge label={badge} /> : null}
      onPress={onPress}
    />
  );
}

/**
 * The caller passes false for a lost point too, so paused and lost points turn faint whatever
 * their tag. A dead tag comes before its state.
 */
function toneOf(isActive: boolean, { dead, state }: NfcTagStatus) {
  if (!isActive) return colors.textFaint;
  if (dead) return colors.danger;
  return TONES[state];
}

const TONES = { STALE: colors.warning, CURRENT: colors.success, NEVER: colors.accent };
