/*
 * Shows a suggested count as a callout, whose action unfolds the counting panel in the same place.
 */
import { useState } from 'react';
import { Callout } from '@/ui';
import { OpeningCountPanel } from './OpeningCountPanel';
import type { OpeningCountForm } from './useOpeningCountForm';

/** Reminds of a count that nothing waits for. */
export function OpeningCountNudge({ form }: { form: OpeningCountForm }) {
  const [isOpen, setOpen] = useState(false);
  // Checked before `isOpen`, so that an unfolded panel goes too as soon as the count is no longer
  // suggested.
  if (form.prompt !== 'suggested') return null;
  if (isOpen) return <OpeningCountPanel form={form} />;
  return (
    <Callout
      variant="warning"
      title="Hay productos limitados sin contar hoy"
      description="Sin conteo, el sistema sigue usando el stock de ayer para decidir cuánto se puede vender."
      action={{ label: 'Contar ahora', onPress: () => setOpen(true) }}
    />
  );
}
