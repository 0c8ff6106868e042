/*
 * Fills the screen of an app that has no UI of its own yet: the usual header, and centred below it
 * an emoji in a tile, a line saying that the app is under construction, and a note. It keeps no
 * state; its props decide what is shown.
 */
import { StyleSheet, View } from 'react-native';
import { Text } from '../text/Text';
import { colors, space } from '../tokens';
import { Screen } from './Screen';
import { ScreenHeader } from './ScreenHeader';

const DEFAULT_NOTE =
  'El shell, la navegación y los permisos ya funcionan. La UI de esta app se arma sobre los hooks del core.';

type AppPlaceholderProps = { title: string; emoji: string; note?: string };

/**
 * Only a missing `note` gets the default text; an empty one leaves that line blank.
 */
export function AppPlaceholder({ title, emoji, note = DEFAULT_NOTE }: AppPlaceholderProps) {
  return (
    <Screen>
      <ScreenHeader title={title} />
      <View style={styles.center}>
        <View style={styles.tile}>
          <Text aria-hidden maxFontSizeMultiplier={1} style={styles.emoji}>
            {emoji}
          </Text>
        </View>
        <Text variant="subtitle" tone="muted" style={styles.centred}>
          {`${title} en construcción`}
        </Text>
        <Text variant="caption" tone="faint" style={[styles.centred, styles.note]}>
          {note}
        </Text>
      </View>
    </Screen>
  );
}

/**
 * The tile stays 72 by 72 at any font size, which is why its emoji has a `maxFontSizeMultiplier`
 * of 1.
 */
const styles = StyleSheet.create({
  center: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.md,
    paddingHorizontal: space.xl,
  },
  tile: {
    width: 72,
    height: 72,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 16,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  emoji: { fontSize: 36 },
  centred: { textAlign: 'center' },
  note: { maxWidth: 300 },
});
