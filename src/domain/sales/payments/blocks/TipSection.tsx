import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Chip, ChipRow, MoneyTextField } from '@/ui';
import { space } from '@/ui/tokens';
import { tipFromPercent } from '../tips';

type TipSectionProps = {
  /** What the percentages are taken of. */
  base: number;
  tip: number;
  onChange: (tip: number) => void;
  percents: readonly number[];
  allowCustom: boolean;
  /** There is no way to go without. */
  mandatory: boolean;
};

export function TipSection({
  base,
  tip,
  onChange,
  percents,
  allowCustom,
  mandatory,
}: TipSectionProps) {
  const [isCustom, setIsCustom] = useState(false);
  const choose = (amount: number) => {
    setIsCustom(false);
    onChange(amount);
  };
  return (
    <View role="group" aria-label="Propina" style={styles.section}>
      <ChipRow>
        {mandatory ? null : (
          <Chip label="Sin propina" active={!isCustom && tip === 0} onPress={() => choose(0)} />
        )}
        {percents.map((percent) => {
          const amount = tipFromPercent(base, percent);
          return (
            <Chip
              key={percent}
              label={`${percent}%`}
              active={!isCustom && tip > 0 && tip === amount}
              onPress={() => choose(amount)}
            />
          );
        })}
        {allowCustom ? (
          <Chip label="Otro" active={isCustom} onPress={() => setIsCustom(true)} />
        ) : null}
      </ChipRow>
      {isCustom ? (
        <MoneyTextField
          autoFocus
          accessibilityLabel="Monto de propina"
          placeholder="Monto de propina"
          value={tip > 0 ? String(tip) : ''}
          onChangeText={(digits) => onChange(Number(digits))}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: space.sm },
});
