/*
 * Fills a sheet with one waiter call and hands the answer back to its caller. The kind of the call
 * picks the label, tone and icon through serviceCallKind, and the table, the customer's note and
 * the number of waiting calls complete the picture. No state is kept here: the sheet is visible
 * for as long as the component is mounted, so the caller ends it by taking it away or passing the
 * next call.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BottomSheet, Button, Callout, SheetScroll, Text } from '@/ui';
import { FittingText } from '@/ui/text/FittingText';
import { colors, font, space, withAlpha } from '@/ui/tokens';
import type { IncomingCall } from './incomingCallsStore';
import { serviceCallKind } from './serviceCallKinds';

type IncomingCallOverlayProps = {
  call: IncomingCall;
  /** How many other calls wait behind this one. */
  queueExtra: number;
  /**
   * While this is true the first button shows its loading state and the second is disabled, so a
   * call isn't silenced from there while it is being taken.
   */
  acknowledging: boolean;
  onAcknowledge: () => void;
  /**
   * Runs for the second button and also when the sheet itself closes, so it has to suit both ways
   * out.
   */
  onDismiss: () => void;
};

/** Read from the other end of the counter: the table comes first, and large. */
export function IncomingCallOverlay({
  call,
  queueExtra,
  acknowledging,
  onAcknowledge,
  onDismiss,
}: IncomingCallOverlayProps) {
  // Added to the bottom padding of the actions, which stand outside the scrolling part and so stay
  // within reach under a long note.
  const bottomInset = useSafeAreaInsets().bottom;
  // The tone serves twice, as a key into colors and as the variant of the callout around the note,
  // so a new kind needs a tone that both know.
  const { label, tone, icon: Glyph } = serviceCallKind(call.kind);
  const color = colors[tone];
  const table = `Mesa ${call.tableCode}`;
  return (
    <BottomSheet visible mode="full" onClose={onDismiss}>
      <SheetScroll style={styles.fill} contentContainerStyle={styles.content}>
        <View aria-hidden style={[styles.halo, { backgroundColor: withAlpha(color, 0.08) }]}>
          <View style={[styles.badge, { backgroundColor: withAlpha(color, 0.2) }]}>
            <Glyph size={52} color={color} />
          </View>
        </View>
        <View style={styles.titles}>
          <Text variant="heading" tone="muted" style={styles.centred}>
            {label}
          </Text>
          <FittingText role="heading" variant="title" minimumFontScale={0.4} style={styles.table}>
            {table}
          </FittingText>
        </View>
        {call.note ? (
          <View style={styles.note}>
            <Callout variant={tone} title="Nota del cliente">
              <Text>{call.note}</Text>
            </Callout>
          </View>
        ) : null}
        {queueExtra > 0 ? (
          <Text variant="caption" tone="muted">
            {`+${queueExtra} llamada${queueExtra === 1 ? '' : 's'} más esperando`}
          </Text>
        ) : null}
      </SheetScroll>
      <View style={[styles.actions, { paddingBottom: bottomInset + space.lg }]}>
        <Button title="Atender" loading={acknowledging} onPress={onAcknowledge} />
        <Button
          title="Silenciar aviso"
          variant="secondary"
          disabled={acknowledging}
          onPress={onDismiss}
        />
      </View>
    </BottomSheet>
  );
}

/**
 * Half of the badge's 120 is its radius of 60, which makes it a circle. The table starts at 72,
 * and with a minimumFontScale of 0.4 it may shrink to about 29 for a long code.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xl,
    padding: space.lg,
  },
  halo: { padding: space.xl, borderRadius: 100 },
  badge: {
    width: 120,
    height: 120,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 60,
  },
  titles: { alignSelf: 'stretch', gap: space.sm },
  centred: { textAlign: 'center' },
  table: { fontSize: 72, fontWeight: font.weight.black, textAlign: 'center' },
  note: { alignSelf: 'stretch' },
  actions: { gap: space.md, paddingHorizontal: space.lg, paddingTop: space.md },
});
