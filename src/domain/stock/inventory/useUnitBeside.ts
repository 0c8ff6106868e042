import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { type Counted, readOtherUnits, unitChanged } from './readOtherUnits';

/**
 * The unit beside a quantity. Once something is typed there it stays, whatever the office makes of the item
 * meanwhile.
 */
export function useUnitBeside({ id, unit }: Counted, typed: string, empty: () => void) {
  const client = useQueryClient();
  const [beside, setBeside] = useState<Counted>({ id, unit });
  const isFree = typed === '' || beside.id !== id || beside.unit === '';
  if (isFree && (beside.id !== id || beside.unit !== unit)) setBeside({ id, unit });
  return {
    unit: beside.unit,
    /** Before the quantity is sent. One that means another unit by now is taken out, and refused. */
    async confirm() {
      const [other] = await readOtherUnits(client, [beside]);
      if (!other) return;
      empty();
      throw unitChanged(other);
    },
  };
}
