/*
 * Lists the setup steps with a count of those done, and leads to the screen of the step that is
 * pressed. The card itself gets no onPress, so it stays a plain view and the rows are the buttons.
 * Whether a step is done comes with the steps; nothing here keeps or changes it.
 */
import Check from 'lucide-react-native/icons/check';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import { IconTile, Text } from '@/ui';
import { PressableScale } from '@/ui/motion/PressableScale';
import { colors, font, space } from '@/ui/tokens';
import type { OnboardingStep } from '../dashboard/onboardingSteps';
import { HomeCard } from './HomeCard';

type OnboardingCardProps = {
  /**
   * Drawn in the order given, and each key has to be unique among them.
   */
  steps: readonly OnboardingStep[];
  onNavigate: (href: string) => void;
};

/** What a new business still has to do before it can sell. */
export function OnboardingCard({ steps, onNavigate }: OnboardingCardProps) {
  // Feeds the heading alone: two done out of five reads '2 de 5 listo'.
  const done = steps.filter((step) => step.done).length;
  return (
    <HomeCard tint={colors.accent}>
      <View style={styles.heading}>
        <Text variant="subtitle" role="heading">
          Configurá tu negocio
        </Text>
        <Text variant="caption" tone="muted">
          {`${done} de ${steps.length} listo · unos minutos y a vender`}
        </Text>
      </View>
      {steps.map((step) => (
        <StepRow key={step.key} step={step} onPress={() => onNavigate(step.href)} />
      ))}
    </HomeCard>
  );
}

/**
 * A finished step stays in the list and can still be pressed. It gets a check, a muted and
 * struck-out label, and 'hecho' in its spoken name, since the line through the text is visual.
 */
function StepRow({ step, onPress }: { step: OnboardingStep; onPress: () => void }) {
  const { label, hint, icon, done } = step;
  return (
    <PressableScale
      role="button"
      aria-label={done ? `${label}, hecho` : label}
      onPress={onPress}
      style={styles.row}
    >
      <IconTile icon={done ? Check : icon} tint={done ? colors.success : colors.accent} size={40} />
      <View style={styles.texts}>
        <Text tone={done ? 'muted' : 'default'} style={[styles.label, done && styles.done]}>
          {label}
        </Text>
        <Text variant="caption" tone="faint">
          {hint}
        </Text>
      </View>
      <ChevronRight size={18} color={colors.textFaint} />
    </PressableScale>
  );
}

const styles = StyleSheet.create({
  heading: { paddingBottom: space.sm },
  row: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: space.md },
  texts: { flex: 1 },
  label: { fontWeight: font.weight.medium },
  done: { textDecorationLine: 'line-through' },
});
