/*
 * Fetches the QR points again for each target of a run and compares them with the id and name the
 * target was given at the start. It draws nothing when they agree.
 */
import { useEffect } from 'react';
import { qrPointName } from '@/domain/room/qr-points/qrPointList';
import { useQrPoints } from '@/domain/room/qr-points/qrPointQueries';
import { Callout } from '@/ui';
import type { NfcWriteTarget } from '../nfcWriteSession';

/** A run lasts minutes, in which colleagues move and delete codes: tells what became of this one. */
export function TargetChange({ target: { id, name } }: { target: NfcWriteTarget }) {
  const { data: points, refetch } = useQrPoints();
  useEffect(() => {
    // Joins a fetch that is already under way, such as the one on mount, instead of starting it
    // over.
    if (id) void refetch({ cancelRefetch: false });
  }, [id, refetch]);
  // A list that hasn't loaded must not pass for a deleted point.
  if (!points) return null;
  const point = points.find((one) => one.id === id);
  if (!point) {
    return (
      <Callout
        variant="danger"
        title="Este punto ya no existe"
        description={`Eliminaron ${name} desde otro dispositivo: su tag no llevaría a ningún lado. Cancelá y seguí con el filtro “Sin grabar”.`}
      />
    );
  }
  const nameNow = qrPointName(point);
  return nameNow === name ? null : (
    <Callout
      variant="warning"
      title={`${name} ahora es ${nameNow}`}
      description="Lo cambiaron desde otro dispositivo. Pegá este tag ahí."
    />
  );
}
