/*
 * Lets people pick a tip by percentage, go without one, or type an amount. The tip lives in the
 * parent as an amount of money with a flag for typed ones, and each chip or keystroke reports both
 * through `onChange`. Which chip is lit is worked out anew on each render.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Chip, ChipRow, MoneyTextField } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { useKeptClear } from '@/ui/toast/keptClear';
import { space } from '@/ui/tokens';
import { tipFromPercent } from '../tips';

type TipSectionProps = {
  /** What the percentages are taken of. */
  base: number;
  tip: number;
  /**
   * While true, the "Otro" chip and the field stay, even if `allowCustom` is false, and no other
   * chip is lit.
   */
  isTyped: boolean;
  /**
   * Chips leave out `isTyped`, so the parent has to read its absence as false.
   */
  onChange: (tip: number, isTyped?: boolean) => void;
  percents: readonly number[];
  allowCustom: boolean;
  /** There is no way to go without. */
  mandatory: boolean;
};

export function TipSection({
  base,
  tip,
  isTyped,
  onChange,
  percents,
  allowCustom,
  mandatory,
}: TipSectionProps) {
  // Beside the methods, a row of its own would end before "Otro".
  const { isLow } = useBreakpoint();
  const view = useKeptClear();
  const Chips = isLow ? WrappedChips : ChipRow;
  return (
    <View ref={view} role="group" aria-label="Propina" style={styles.section}>
      <Chips>
        {mandatory ? null : (
          <Chip label="Sin propina" active={!isTyped && tip === 0} onPress={() => onChange(0)} />
        )}
        {percents.map((percent) => {
          // Taken of the current `base`, whereas `tip` is a stored amount. A tip of 1599 from 10%
          // of 15,990 no longer matches once the base is 14,000 and 10% makes 1400. The `tip > 0`
          // below keeps the percentages unlit when the base is 0 and they all come to 0.
          const amount = tipFromPercent(base, percent);
          return (
            <Chip
              key={percent}
              label={`${percent}%`}
              active={!isTyped && tip > 0 && tip === amount}
              onPress={() => onChange(amount)}
            />
          );
        })}
        {allowCustom || isTyped ? (
          <Chip label="Otro" active={isTyped} onPress={() => onChange(tip, true)} />
        ) : null}
      </Chips>
      {isTyped ? (
        <MoneyTextField
          autoFocus
          accessibilityLabel="Monto de propina"
          placeholder="Monto de propina"
          value={tip > 0 ? String(tip) : ''}
          onChangeText={(digits) => onChange(Number(digits), true)}
        />
      ) : null}
    </View>
  );
}

/**
 * Declared outside `TipSection` so that it is the same component on each render; otherwise React
 * would remount the chips each time.
 */
const WrappedChips = ({ children }: { children: ReactNode }) => (
  <View style={styles.wrapped}>{children}</View>
);

const styles = StyleSheet.create({
  wrapped: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  section: { gap: space.sm },
});
