import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { useKeptClear } from '@/ui/toast/keptClear';
import { space } from '@/ui/tokens';
import { CashPaymentSection } from '../blocks/CashPaymentSection';
import { isFreeInCash, useExactCash } from '../exactCash';
import type { EnteredTender } from './useTender';

type CashReceivedProps = {
  tender: EnteredTender;
  total: number;
  /** Changes with what the service and the office ask for, and with nothing that the cashier enters. */
  asked: string;
  /** What is sent is what was in sight at the press. */
  isHeld: boolean;
  /** Why the button can't be pressed. */
  hint: ReactNode;
  /** From here on, what goes back to this guest stands in the sheet. */
  onEnter: () => void;
  /** The button that takes the money. */
  children: ReactNode;
};

/** The cash and its change stay beside the button, however much stands above. */
export function CashReceived({
  tender,
  total,
  asked,
  isHeld,
  hint,
  onEnter,
  children,
}: CashReceivedProps) {
  const { isLow } = useBreakpoint();
  const view = useKeptClear();
  useExactCash(tender, total, asked);
  if (!tender.kind || tender.details.amountReceived === undefined || isFreeInCash(total)) {
    return (
      <>
        {hint}
        {children}
      </>
    );
  }
  const section = (
    <View ref={view} style={[isLow && styles.half, { pointerEvents: isHeld ? 'none' : 'auto' }]}>
      <CashPaymentSection
        label={tender.kind.asksFor}
        total={total}
        amountReceived={tender.amountReceived}
        onChange={(digits, isExact) => {
          onEnter();
          tender.setAmountReceived(digits, isExact ? asked : undefined);
        }}
        hint={isLow ? null : hint}
      />
    </View>
  );
  if (!isLow) {
    return (
      <>
        {section}
        {children}
      </>
    );
  }
  return (
    <View style={styles.columns}>
      {section}
      <View style={[styles.half, styles.button]}>
        {hint}
        {children}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  columns: { flexDirection: 'row', alignItems: 'flex-end', justifyContent: 'space-between' },
  half: { width: '48.5%' },
  button: { gap: space.sm },
});
