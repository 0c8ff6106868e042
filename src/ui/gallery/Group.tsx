/*
 * Frames a demo block: a small muted label on top and the children below it, evenly spaced.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Text } from '../text/Text';
import { space } from '../tokens';

type GroupProps = { title: string; children: ReactNode };

export function Group({ title, children }: GroupProps) {
  return (
    <View style={{ gap: space.md }}>
      <Text variant="label" tone="muted">
        {title}
      </Text>
      {children}
    </View>
  );
}
