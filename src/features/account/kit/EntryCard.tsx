/*
 * Draws a bordered card around a form, with a level-two heading and a muted caption first and then
 * whatever fields and buttons the caller passes as children. It keeps no state: onSubmit goes
 * straight to AuthForm, so the caller decides what sending does.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { authColors, font, radius, space } from '@/ui/tokens';
import { AuthForm } from './AuthForm';

type EntryCardProps = { title: string; text: string; onSubmit: () => void; children: ReactNode };

/**
 * The children go inside AuthForm, not beside it, so a field or button passed here belongs to the
 * form that onSubmit serves.
 */
export function EntryCard({ title, text, onSubmit, children }: EntryCardProps) {
  return (
    <View style={styles.card}>
      <AuthForm onSubmit={onSubmit}>
        <View style={styles.texts}>
          <Text role="heading" aria-level={2} style={styles.title}>
            {title}
          </Text>
          <Text variant="caption" style={styles.text}>
            {text}
          </Text>
        </View>
        {children}
      </AuthForm>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    padding: space.lg,
    borderRadius: radius.lg,
    borderWidth: 1,
    borderColor: authColors.border,
    backgroundColor: authColors.surface,
  },
  texts: { gap: space.xs },
  title: { fontWeight: font.weight.bold, color: authColors.text },
  text: { lineHeight: 20, color: authColors.textMuted },
});
