import { StyleSheet, View } from 'react-native';
import { Stepper, Text } from '@/ui';

type PersonasStepperProps = {
  value: number;
  /** Of one party; without it there is no end. */
  largest?: number;
  /** Where people hear the limit only when they reach it. */
  hidesLargest?: boolean;
  onStep: (step: 1 | -1) => void;
};

/** How many people come. */
export function PersonasStepper({ value, largest, hidesLargest, onStep }: PersonasStepperProps) {
  return (
    <View role="group" aria-label="Personas" style={styles.party}>
      <Text variant="label" tone="muted" style={styles.label}>
        {largest && !hidesLargest ? `Personas · máx. ${largest}` : 'Personas'}
      </Text>
      <Stepper
        value={value}
        least={1}
        canPlus={value < (largest ?? Infinity)}
        minusLabel="Menos personas"
        plusLabel="Más personas"
        onStep={onStep}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  party: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  label: { marginLeft: 2 },
});
