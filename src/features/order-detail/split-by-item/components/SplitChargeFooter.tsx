/*
 * Offers to undo the division, and explains a disabled button with HAS_PAYMENTS while some parts
 * are still unpaid.
 */
import { HAS_PAYMENTS } from '@/domain/sales/order-splits/splitQueries';
import { Button, Text } from '@/ui';
import type { SplitCharges } from '../useSplitCharges';

export function SplitChargeFooter({ charges }: { charges: SplitCharges }) {
  const { paidCount, partCount } = charges.summary;
  // Once all parts are paid the explanation goes away, but the button stays disabled unless
  // canUndo is true.
  const isAllPaid = paidCount === partCount;
  return (
    <>
      {charges.canUndo || isAllPaid ? null : (
        <Text variant="caption" tone="muted">
          {HAS_PAYMENTS}
        </Text>
      )}
      <Button
        title="Deshacer división"
        variant="ghost"
        loading={charges.isClearing}
        disabled={!charges.canUndo}
        onPress={charges.undo}
      />
    </>
  );
}
