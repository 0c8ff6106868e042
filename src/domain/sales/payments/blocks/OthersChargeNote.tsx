import { Callout } from '@/ui';
import { useWhoCharges } from '../useWhoCharges';

/** For whoever would otherwise hear it from the server, with the guests' money in hand. */
export function OthersChargeNote({ amount }: { amount: number }) {
  const otherCharges = useWhoCharges()(amount);
  if (!otherCharges) return null;
  return (
    <Callout
      variant="warning"
      title={otherCharges}
      description="No recibas el pago: pedile que lo cobre."
    />
  );
}
