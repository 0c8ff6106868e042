/*
 * Shows a centred title with an optional caption and, beneath them, whatever children the caller
 * passes, such as buttons. The view is a polite live region, so a screen reader can speak a
 * changed message without breaking off what it is saying. `isFailure` changes only the tone of the
 * title.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { font, space } from '@/ui/tokens';

type GridMessageProps = {
  title: string;
  caption?: string;
  isFailure?: boolean;
  children?: ReactNode;
};

/** Stands in the place of the products. */
export const GridMessage = ({ title, caption, isFailure, children }: GridMessageProps) => (
  <View aria-live="polite" style={styles.message}>
    <Text tone={isFailure ? 'danger' : 'default'} style={styles.title}>
      {title}
    </Text>
    {caption ? (
      <Text variant="caption" tone="muted" style={styles.caption}>
        {caption}
      </Text>
    ) : null}
    {children}
  </View>
);

const styles = StyleSheet.create({
  message: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
    paddingHorizontal: space.lg,
    paddingVertical: space.xxl * 2,
  },
  title: { fontWeight: font.weight.bold, textAlign: 'center' },
  caption: { maxWidth: 340, textAlign: 'center' },
});
