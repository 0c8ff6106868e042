import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboardHeight } from '@/ui';
import { dismissMode } from '@/ui/keyboard/dismissMode';
import { authColors, space } from '@/ui/tokens';
import { BottomGlow } from './BottomGlow';
import { Brand } from './Brand';
import { DotGrid } from './DotGrid';

type AuthShellProps = {
  children: ReactNode;
  /** Without it the content starts at the top, for screens that are longer than a form. */
  brand?: boolean;
};

/** The frame of all screens before a business is entered. */
export function AuthShell({ children, brand = true }: AuthShellProps) {
  const insets = useSafeAreaInsets();
  const keyboardHeight = useKeyboardHeight();
  const room = { paddingTop: insets.top, paddingBottom: Math.max(insets.bottom, keyboardHeight) };
  return (
    <View style={styles.screen}>
      <BottomGlow />
      <DotGrid />
      <View style={[styles.fill, room]}>
        <ScrollView
          style={styles.fill}
          contentContainerStyle={[styles.content, brand ? styles.centered : styles.fromTop]}
          showsVerticalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          keyboardDismissMode={dismissMode('on-drag')}
        >
          {brand && <Brand />}
          <View style={styles.card}>{children}</View>
        </ScrollView>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: authColors.bg },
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
  card: { width: '100%', maxWidth: 384 },
});
