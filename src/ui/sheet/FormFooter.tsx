/*
 * Lays a form's buttons, and the note about a failed attempt, over a gradient that fades from
 * clear to the page's background. The bar is meant to overlap the form's scrolling body, so its
 * containers let touches through and only what stands in them takes any. It keeps no state: its
 * owner says what is running, blocked or failed.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Failure } from '@/core/errors/failure';
import { Button } from '../button/Button';
import { FailureNote } from '../state/FailureNote';
import { colors, space, withAlpha } from '../tokens';

/**
 * `submitting` shows the submit button as loading and blocks the cancel button, while
 * `submitDisabled` touches the submit button alone. With `showSubmit` false and no complete cancel
 * pair, the row has no buttons.
 */
type FormFooterProps = {
  submitLabel: string;
  onSubmit: () => void;
  submitting?: boolean;
  submitDisabled?: boolean;
  showSubmit?: boolean;
  /** Why the last attempt failed. */
  failure?: Failure | null;
  /** Shown together with `onCancel` only. */
  cancelLabel?: string;
  onCancel?: () => void;
};

/** The bar fixed at the bottom of a form. */
export function FormFooter({
  submitLabel,
  onSubmit,
  submitting = false,
  submitDisabled = false,
  showSubmit = true,
  failure = null,
  cancelLabel,
  onCancel,
}: FormFooterProps) {
  // Added to a fixed 10, so an inset of 34 gives 44 below the buttons and a screen without one
  // still gives 10.
  const bottomInset = useSafeAreaInsets().bottom;
  return (
    <View style={styles.layer}>
      <LinearGradient
        colors={[withAlpha(colors.bg, 0), colors.bg]}
        // Solid where the button begins, or a note: the page must not shine through their words.
        locations={[0, failure ? 0.15 : 0.25]}
        style={styles.fade}
      />
      <View style={[styles.failure, failure && styles.room]}>
        <FailureNote failure={failure} />
      </View>
      <View style={[styles.row, { paddingBottom: bottomInset + 10 }]}>
        {cancelLabel && onCancel ? (
          <Button
            title={cancelLabel}
            variant="ghost"
            fullWidth={false}
            disabled={submitting}
            onPress={onCancel}
          />
        ) : null}
        {showSubmit ? (
          <Button
            title={submitLabel}
            loading={submitting}
            disabled={submitDisabled}
            style={styles.submit}
            onPress={onSubmit}
          />
        ) : null}
      </View>
    </View>
  );
}

/**
 * 'box-none' passes touches beside the buttons to what lies beneath, and 'none' does so for the
 * whole fade. Without them the bar would block the part of the form that it covers.
 */
const styles = StyleSheet.create({
  layer: { pointerEvents: 'box-none' },
  fade: { position: 'absolute', inset: 0, pointerEvents: 'none' },
  failure: { paddingHorizontal: space.lg, paddingTop: space.xl, pointerEvents: 'box-none' },
  room: { paddingBottom: space.md },
  row: {
    flexDirection: 'row',
    gap: space.md,
    paddingHorizontal: space.lg,
    pointerEvents: 'box-none',
  },
  submit: { flex: 1 },
});
