/*
 * Draws the action bar of a product form, with a leave button and, if submitLabel is given, a
 * submit button that takes the remaining width. While isPending, the leave button is disabled and
 * the submit button shows it is loading. The hint appears only along with a submit button and on
 * screens that are not low.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Button, Text } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { colors, space } from '@/ui/tokens';

/**
 * Limits the centred content; the bar's background is not held to this width.
 */
const WIDEST_COLUMN = 620;

type ProductFormFooterProps = {
  leaveLabel: string;
  onLeave: () => void;
  /** Missing for somebody who may only read. */
  submitLabel?: string;
  onSubmit: () => void;
  isPending: boolean;
  hint: string;
};

export function ProductFormFooter({
  leaveLabel,
  onLeave,
  submitLabel,
  onSubmit,
  isPending,
  hint,
}: ProductFormFooterProps) {
  // The bottom padding is the larger of this inset and space.md: an inset of 34 wins over a
  // smaller space.md, and an inset of 0 still leaves space.md.
  const { bottom } = useSafeAreaInsets();
  const { isLow } = useBreakpoint();
  return (
    <View style={[styles.bar, { paddingBottom: Math.max(bottom, space.md) }]}>
      <View style={styles.column}>
        <View style={styles.buttons}>
          <Button
            title={leaveLabel}
            variant="ghost"
            fullWidth={false}
            disabled={isPending}
            onPress={onLeave}
          />
          {submitLabel ? (
            <Button
              title={submitLabel}
              loading={isPending}
              style={styles.submit}
              onPress={onSubmit}
            />
          ) : null}
        </View>
        {isLow || !submitLabel ? null : (
          <Text variant="caption" tone="faint" style={styles.hint}>
            {hint}
          </Text>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    paddingTop: space.md,
    paddingHorizontal: space.lg,
    borderTopLeftRadius: 24,
    borderTopRightRadius: 24,
    backgroundColor: colors.dockSurface,
    boxShadow: '0px -8px 16px rgba(0,0,0,0.45)',
  },
  column: { width: '100%', maxWidth: WIDEST_COLUMN, alignSelf: 'center', gap: space.sm },
  buttons: { flexDirection: 'row', gap: space.md },
  submit: { flex: 1 },
  hint: { textAlign: 'center' },
});
