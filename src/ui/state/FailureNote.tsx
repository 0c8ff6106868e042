import { use, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Failure } from '@/core/errors/failure';
import { Pressable } from '../motion/Pressable';
import { TypedWorkContext } from '../sheet/typedWork';
import { Text } from '../text/Text';
import { font } from '../tokens';

/** Why something was not done, and the way out where there is one: to the field that is to blame, for example. */
export function FailureNote({ failure }: { failure: Failure | null }) {
  const fields = use(TypedWorkContext)?.fields;
  useEffect(() => {
    const { field, title } = failure ?? {};
    if (!field || !title || !fields) return;
    [...fields].some((take) => take({ field, title }));
  }, [failure, fields]);
  if (!failure) return null;
  const { title, description, action } = failure;
  return (
    <View role="alert" aria-live="polite">
      <Text variant="caption" tone="danger">
        {title}
      </Text>
      {description ? (
        <Text variant="caption" tone="muted">
          {description}
        </Text>
      ) : null}
      {action ? (
        <Pressable
          role="button"
          hitSlop={6}
          style={({ pressed }) => [styles.action, pressed && styles.pressed]}
          onPress={action.onPress}
        >
          <Text variant="caption" tone="danger" style={styles.strong}>
            {action.label}
          </Text>
        </Pressable>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  // With the touch margin a finger has 44 points to hit.
  action: { alignSelf: 'flex-start', minHeight: 32, justifyContent: 'center' },
  strong: { fontWeight: font.weight.bold },
  pressed: { opacity: 0.6 },
});
