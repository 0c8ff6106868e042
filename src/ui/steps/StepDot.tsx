/*
 * Draws a step's round mark: a check once done, otherwise its icon, or its number where it has
 * none. Border and fill follow the status too, and the colour of the content is chosen to go with
 * them.
 */
import Check from 'lucide-react-native/icons/check';
import { StyleSheet, View } from 'react-native';
import { useAppControlColors } from '../appColor';
import type { Icon } from '../icon';
import { Text } from '../text/Text';
import { colors, font, withAlpha } from '../tokens';
import type { StepStatus } from './stepIndicatorStatus';

type StepDotProps = { status: StepStatus; index: number; icon?: Icon };

export function StepDot({ status, index, icon: Glyph }: StepDotProps) {
  const { accent } = useAppControlColors();
  const isCurrent = status === 'current';
  // Meant for icon and number; the check of a done step takes the accent.
  const content = isCurrent ? colors.onAccent : colors.textFaint;
  // The number ignores the system's text size, because the dot stays 24 points wide. Indexes count
  // from zero, so index 0 reads 1.
  return (
    <View style={[styles.dot, look(status, accent)]}>
      {status === 'done' ? <Check size={13} color={accent} /> : null}
      {status !== 'done' && Glyph ? <Glyph size={14} color={content} /> : null}
      {status !== 'done' && !Glyph ? (
        <Text maxFontSizeMultiplier={1} style={[styles.number, { color: content }]}>
          {index + 1}
        </Text>
      ) : null}
    </View>
  );
}

/**
 * What is left after the two checks is done: a 16% fill inside an accent border.
 */
function look(status: StepStatus, accent: string) {
  if (status === 'current') return { backgroundColor: accent };
  if (status === 'pending') return { borderWidth: 1, borderColor: colors.border };
  return { borderWidth: 1, borderColor: accent, backgroundColor: withAlpha(accent, 0.16) };
}

const styles = StyleSheet.create({
  dot: {
    width: 24,
    height: 24,
    borderRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
  },
  number: { fontSize: 11, fontWeight: font.weight.bold },
});
