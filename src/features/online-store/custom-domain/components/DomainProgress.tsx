/*
 * Draws the three steps of a domain as a row of bars and describes them as one progress bar to
 * screen readers.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import { currentStep } from '../domainProgress';

const STEPS = ['Propiedad', 'DNS', 'HTTPS'] as const;

/**
 * With `current` 1 the first step looks done, the second active and the third still to come. With
 * 3 no step equals it, so all look done.
 */
function lookOf(step: number, current: number) {
  if (step < current) return { bar: colors.success, label: colors.textMuted };
  return step === current
    ? { bar: colors.info, label: colors.text }
    : { bar: colors.border, label: colors.textFaint };
}

export function DomainProgress({ rank, sslReady }: { rank: number; sslReady: boolean }) {
  // Counts the finished steps, from 0 to 3, and is at the same time the index of the step in
  // progress.
  const current = currentStep(rank, sslReady);
  // At 3 there is no step with that index. The cap keeps the label at "Paso 3 de 3: HTTPS" while
  // `aria-valuenow` still reports 3.
  const shown = Math.min(current, STEPS.length - 1);
  return (
    <View
      accessible
      role="progressbar"
      aria-label={`Paso ${shown + 1} de ${STEPS.length}: ${STEPS[shown]}`}
      aria-valuemin={0}
      aria-valuemax={STEPS.length}
      aria-valuenow={current}
      style={styles.steps}
    >
      {STEPS.map((label, step) => {
        const look = lookOf(step, current);
        return (
          <View key={label} style={styles.step}>
            <View style={[styles.bar, { backgroundColor: look.bar }]} />
            <Text
              variant="caption"
              style={[{ color: look.label }, step === current && styles.current]}
            >
              {label}
            </Text>
          </View>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  steps: { flexDirection: 'row', gap: space.sm },
  step: { flex: 1, gap: space.xs },
  bar: { height: 4, borderRadius: 2 },
  current: { fontWeight: font.weight.bold },
});
