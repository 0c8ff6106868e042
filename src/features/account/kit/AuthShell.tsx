/*
 * Lays out the background, the brand and the content of a sign-in screen. Glow and dots are drawn
 * first and so lie behind the content. The brand stands above the card, or in a column beside it
 * when the screen is low and wide enough.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardHeight } from '@/ui';
import { dismissMode } from '@/ui/keyboard/dismissMode';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { authColors, space } from '@/ui/tokens';
import { BottomGlow } from './BottomGlow';
import { Brand } from './Brand';
import { DotGrid } from './DotGrid';

/** Less would squeeze the form. */
const BESIDE_MIN_WIDTH = 560;

type AuthShellProps = {
  children: ReactNode;
  /** Without it the content starts at the top, for screens that are longer than a form. */
  brand?: boolean;
};

/** The frame of all screens before a business is entered. */
export function AuthShell({ children, brand = true }: AuthShellProps) {
  const insets = useSafeAreaInsets();
  const keyboardHeight = useKeyboardHeight();
  const { isLow, width } = useBreakpoint();
  // Above the form, the brand would take half of a turned phone.
  const isBeside = brand && isLow && width >= BESIDE_MIN_WIDTH;
  // The larger bottom value is taken, not the sum, because the keyboard covers the inset: with an
  // inset of 34 and a keyboard of 300 the padding is 300, not 334.
  const room = {
    paddingTop: insets.top,
    paddingBottom: Math.max(insets.bottom, keyboardHeight),
    paddingLeft: insets.left,
    paddingRight: insets.right,
  };
  // With "handled", a button takes the first tap while the keyboard is open; otherwise that tap
  // would just close it. The low style comes last, so that its smaller top padding beats the other
  // two.
  return (
    <View style={styles.screen}>
      <BottomGlow />
      <DotGrid />
      <View style={[styles.columns, room]}>
        {isBeside && (
          <View style={styles.brand}>
            <Brand />
          </View>
        )}
        <ScrollView
          style={styles.fill}
          contentContainerStyle={[
            styles.content,
            brand ? styles.centered : styles.fromTop,
            isLow && styles.low,
          ]}
          showsVerticalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          keyboardDismissMode={dismissMode('on-drag')}
        >
          {brand && !isBeside && <Brand />}
          <View style={styles.card}>{children}</View>
        </ScrollView>
      </View>
    </View>
  );
}

/**
 * The content grows to at least the height of the scroll view, which lets a short form be centred
 * and a long one scroll.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: authColors.bg },
  columns: { flex: 1, flexDirection: 'row' },
  brand: { width: '36%', alignItems: 'center', justifyContent: 'center' },
  fill: { flex: 1 },
  content: {
    flexGrow: 1,
    alignItems: 'center',
    gap: space.xl,
    paddingHorizontal: space.xl,
    paddingBottom: space.xl,
  },
  centered: { justifyContent: 'center', paddingTop: 40 },
  fromTop: { paddingTop: 72 },
  low: { paddingTop: space.xl },
  card: { width: '100%', maxWidth: 384 },
});
