/*
 * Sums up the advice in a tinted box: how many pieces there are, and how many of them are urgent.
 * Whether anything is urgent decides colour, icon, label and second line together, so that they
 * agree.
 */
import BellRing from 'lucide-react-native/icons/bell-ring';
import Sparkles from 'lucide-react-native/icons/sparkles';
import { StyleSheet, View } from 'react-native';
import { counted } from '@/core/text/counted';
import { Text } from '@/ui';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { InsightIcon } from './InsightIcon';

type InsightsSummaryProps = {
  /**
   * Contained in `total`, not added to it.
   */
  urgent: number;
  total: number;
  /** Some reports could not be read. */
  isPartial: boolean;
};

export function InsightsSummary({ urgent, total, isPartial }: InsightsSummaryProps) {
  const isUrgent = urgent > 0;
  const tint = isUrgent ? colors.danger : colors.success;
  // The text promises that the urgent ones come first. This holds because the rules give `bad`
  // advice a priority of 85 or more and all other advice 80 or less; a new rule has to respect
  // that gap.
  return (
    <View
      accessible
      accessibilityRole="summary"
      aria-label={`${total} sugerencias, ${isUrgent ? `${urgent} urgentes` : 'ninguna urgente'}`}
      style={[styles.box, { backgroundColor: withAlpha(tint, 0.1) }]}
    >
      <InsightIcon icon={isUrgent ? BellRing : Sparkles} color={tint} />
      <View style={styles.texts}>
        <Text style={styles.strong}>
          {`${counted(total, 'sugerencia', 'sugerencias')} para vos`}
        </Text>
        <Text variant="caption" tone="muted">
          {isUrgent
            ? `${counted(urgent, 'necesita', 'necesitan')} atención hoy — están primero.`
            : nothingUrgent(isPartial)}
        </Text>
      </View>
    </View>
  );
}

/**
 * With reports unread the claim shrinks to what was read, since something urgent may be in the
 * rest.
 */
const nothingUrgent = (isPartial: boolean) =>
  isPartial
    ? 'Nada urgente en lo que se pudo leer.'
    : 'Nada urgente: son oportunidades para mejorar.';

const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    padding: space.lg,
    borderRadius: radius.lg,
  },
  texts: { flex: 1, gap: 2 },
  strong: { fontWeight: font.weight.bold },
});
