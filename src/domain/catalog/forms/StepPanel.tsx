import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '@/ui/tokens';

/** One step of a form. Hidden, it keeps what was typed. */
export const StepPanel = ({ isShown, children }: { isShown: boolean; children: ReactNode }) => (
  <View style={isShown ? styles.panel : styles.hidden}>{children}</View>
);

const styles = StyleSheet.create({
  panel: { gap: space.xl },
  hidden: { display: 'none' },
});
