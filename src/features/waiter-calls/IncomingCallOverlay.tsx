/*
 * Fills the screen with one incoming call: its kind, its table, the guest's note and how many more
 * are waiting. The window height picks among three layouts, which give up decoration first and
 * stacked buttons next. The overlay changes no call itself; it reports acknowledging and
 * dismissing to its parent. Neither gets through until a short wait after mounting has passed.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { LongNote } from '@/domain/orders/LongNote';
import type { IncomingCall } from '@/domain/room/service-calls/incomingCallsStore';
import { serviceCallKind } from '@/domain/room/service-calls/serviceCallKinds';
import { BottomSheet, Button, Callout, SheetScroll, Text } from '@/ui';
import { FittingText } from '@/ui/text/FittingText';
import { colors, font, space, withAlpha } from '@/ui/tokens';

type IncomingCallOverlayProps = {
  call: IncomingCall;
  /** How many other calls wait behind this one. */
  queueExtra: number;
  /**
   * Puts the progress on Atender and disables Silenciar aviso meanwhile.
   */
  acknowledging: boolean;
  onAcknowledge: () => void;
  onDismiss: () => void;
};

/** Buttons wait this long: a call may come up under a finger that was about to press something else. */
const READING_MS = 700;
/** Below these heights the icon, and then the buttons, leave their room to what the guest says. */
const ICON_MIN_HEIGHT = 720;
/**
 * Together the limits make three layouts: at 800 the large icon, at 600 a small icon beside the
 * label, at 400 also smaller type and buttons side by side. Exactly 720 still has the large icon,
 * and exactly 480 still stacks the buttons.
 */
const STACK_MIN_HEIGHT = 480;
/** On one line, a longer name would lose its number. */
const LONG_NAME = 16;

/** Read from the other end of the counter: the table comes first, and large. */
export function IncomingCallOverlay({
  call,
  queueExtra,
  acknowledging,
  onAcknowledge,
  onDismiss,
}: IncomingCallOverlayProps) {
  // Added below the buttons, which stand outside the scrolling part. A long note scrolls above
  // them and can't push them off the screen.
  const bottomInset = useSafeAreaInsets().bottom;
  const { height } = useWindowDimensions();
  const isTall = height >= ICON_MIN_HEIGHT;
  const isLow = height < STACK_MIN_HEIGHT;
  // Guards the sheet's own onClose as well as both buttons, or a gesture made for the screen
  // beneath could dismiss the call unseen.
  const isRead = useIsRead();
  const { label, tone, icon: Glyph } = serviceCallKind(call.kind);
  // The tone serves as a key of colors here and as the variant of the note's callout, so a kind
  // may only use a tone that both know.
  const color = colors[tone];
  // The limit for long names counts the "Mesa " as well. A code of 11 characters makes 16 and
  // stays on one fitted line; one of 12 makes 17 and wraps at a fixed smaller size. Fitted type
  // may shrink to 0.4 of its size: from 72 to 28.8, or from 48 to 19.2 on a low screen.
  const table = `Mesa ${call.tableCode}`;
  return (
    <BottomSheet
      visible
      mode="full"
      aria-label={`${label}, ${table}`}
      onClose={() => isRead && onDismiss()}
    >
      <SheetScroll
        style={styles.fill}
        contentContainerStyle={[styles.content, !isTall && styles.tight, isLow && styles.tightest]}
      >
        {isTall ? (
          <View aria-hidden style={[styles.halo, { backgroundColor: withAlpha(color, 0.08) }]}>
            <View style={[styles.badge, { backgroundColor: withAlpha(color, 0.2) }]}>
              <Glyph size={52} color={color} />
            </View>
          </View>
        ) : null}
        <View style={styles.titles}>
          <View style={styles.kind}>
            {isTall ? null : <Glyph size={24} color={color} />}
            <Text variant="heading" tone="muted" style={styles.label}>
              {label}
            </Text>
          </View>
          {table.length > LONG_NAME ? (
            <Text role="heading" variant="title" style={[styles.table, styles.longTable]}>
              {table}
            </Text>
          ) : (
            <FittingText
              role="heading"
              variant="title"
              minimumFontScale={0.4}
              style={[styles.table, isLow && styles.lowTable]}
            >
              {table}
            </FittingText>
          )}
        </View>
        {call.note ? (
          <View style={styles.note}>
            <Callout variant={tone} title="Nota del cliente">
              <LongNote note={call.note} />
            </Callout>
          </View>
        ) : null}
        {queueExtra > 0 ? (
          <Text variant="caption" tone="muted">
            {`+${queueExtra} llamada${queueExtra === 1 ? '' : 's'} más esperando`}
          </Text>
        ) : null}
      </SheetScroll>
      <View
        style={[
          styles.actions,
          isLow && styles.sideBySide,
          { paddingBottom: bottomInset + space.lg },
        ]}
      >
        <Button
          title="Atender"
          disabled={!isRead}
          loading={acknowledging}
          style={isLow && styles.fill}
          onPress={onAcknowledge}
        />
        <Button
          title="Silenciar aviso"
          variant="secondary"
          disabled={!isRead || acknowledging}
          style={isLow && styles.fill}
          onPress={onDismiss}
        />
      </View>
    </BottomSheet>
  );
}

/**
 * Turns true once, 700 ms after mounting, and stays true. The wait belongs to the mounted
 * component and not to the call, so a call gets its own wait only if the overlay is mounted anew
 * for it.
 */
function useIsRead() {
  const [isRead, setRead] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setRead(true), READING_MS);
    // Stops the timer when the overlay goes away early, for instance because a colleague took the
    // call.
    return () => clearTimeout(timer);
  }, []);
  return isRead;
}

/**
 * Order matters where these are combined: tight comes before tightest, and table before longTable
 * or lowTable, so the later one overrides the size or gap. Both smaller table styles also set a
 * line height to suit their type.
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
  tight: { gap: space.md },
  tightest: { gap: space.sm, paddingTop: 0, paddingBottom: 0 },
  titles: { alignSelf: 'stretch', gap: space.sm },
  kind: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.sm },
  label: { flexShrink: 1, textAlign: 'center' },
  table: { fontSize: 72, fontWeight: font.weight.black, textAlign: 'center' },
  longTable: { fontSize: 34, lineHeight: 40 },
  lowTable: { fontSize: 48, lineHeight: 56 },
  note: { alignSelf: 'stretch' },
  actions: { gap: space.md, paddingHorizontal: space.lg, paddingTop: space.md },
  sideBySide: { flexDirection: 'row' },
});
