import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Screen } from '@/ui';
import { space } from '@/ui/tokens';
import { useHideDock } from '../dock/useHideDock';
import { FormScope } from './FormScope';
import { pageColumn } from './pageLayout';

type BareFormPageProps = {
  /** `FormFooter`. */
  footer: ReactNode;
  /** Every new value shows the top of the page. */
  scrollResetKey?: string;
  children: ReactNode;
};

/** How far a field stays above the keyboard, with the button below it. */
const KEYBOARD_CLEARANCE = 112;
const FOOTER_HEIGHT = 96;

/** A form outside of every app, with the whole screen to itself. Asks before typed work is lost. */
export function BareFormPage({ footer, scrollResetKey, children }: BareFormPageProps) {
  useHideDock();
  const { bottom } = useSafeAreaInsets();
  return (
    <Screen
      reserveDock={false}
      scrollResetKey={scrollResetKey}
      keyboardFocusClearance={KEYBOARD_CLEARANCE}
      contentStyle={[pageColumn, styles.content, { paddingBottom: bottom + FOOTER_HEIGHT }]}
      footer={<View style={[pageColumn, styles.footer]}>{footer}</View>}
    >
      <FormScope>{children}</FormScope>
    </Screen>
  );
}

const styles = StyleSheet.create({
  content: { gap: space.lg },
  footer: { pointerEvents: 'box-none' },
});
