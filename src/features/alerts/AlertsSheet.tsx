/*
 * Lists the alerts of this terminal, each with a way to deal with it where the user has one. The
 * caller passes one opener per kind of trouble, and the sheet matches them to the alerts by id. A
 * row closes the sheet before it opens its remedy, while the button at the bottom silences the
 * alerts and closes.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import { StyleSheet, View } from 'react-native';
import { alertIcon, type TerminalAlert } from '@/domain/alerts/terminalAlerts';
import { Button, PosBottomSheet, Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space } from '@/ui/tokens';

type AlertsSheetProps = {
  alerts: readonly TerminalAlert[];
  onClose: () => void;
  onSilence: () => void;
  onOpenPrint: () => void;
  /** Null for whoever may set up neither screens nor printers. */
  onOpenKitchen: (() => void) | null;
  /** Null for whoever may not set them up. */
  onOpenScreens: (() => void) | null;
  onOpenOffline: () => void;
  onOpenOnline: () => void;
};

export function AlertsSheet({ alerts, onClose, onSilence, ...openers }: AlertsSheetProps) {
  // The Record asks for an entry per alert id, so a new kind of alert has to be given its action
  // here. Null leaves the row to be read but not pressed.
  const actions: Record<TerminalAlert['id'], (() => void) | null> = {
    online: openers.onOpenOnline,
    print: openers.onOpenPrint,
    kitchen: openers.onOpenKitchen,
    unserved: openers.onOpenScreens,
    offline: openers.onOpenOffline,
    // There is nothing to do: the live link comes back by itself.
    realtime: null,
  };
  // Alerts can go away while the sheet is open. With none left, the all-clear takes the place of
  // the rows.
  return (
    <PosBottomSheet visible onClose={onClose} title="Avisos">
      {alerts.map((alert) => {
        const open = actions[alert.id];
        return (
          <AlertRow
            key={alert.id}
            alert={alert}
            onPress={
              open &&
              (() => {
                // Closing comes first, so that this sheet is out of the way when the next sheet or
                // page appears.
                onClose();
                open();
              })
            }
          />
        );
      })}
      {alerts.length === 0 ? (
        <View style={styles.allClear}>
          <CircleCheck size={20} color={colors.success} />
          <Text tone="muted">Todo en orden</Text>
        </View>
      ) : null}
      <Button
        title="Listo"
        onPress={() => {
          // Nothing else in the sheet silences: closing it otherwise, or following a row, leaves
          // the alerts as they are.
          onSilence();
          onClose();
        }}
      />
    </PosBottomSheet>
  );
}

type AlertRowProps = { alert: TerminalAlert; onPress: (() => void) | null };

function AlertRow({ alert, onPress }: AlertRowProps) {
  // The two digits added to the colour are its opacity: hex 33 is 51 of 255, a fifth. This needs
  // tones written as # and six hex digits, as does the 1F of the disc, about an eighth.
  const card = [styles.card, { borderColor: `${colors[alert.tone]}33` }];
  // Without an action the row is a plain view, with neither the role of a button nor a chevron
  // that would promise one.
  if (!onPress) {
    return (
      <View style={card}>
        <AlertContent alert={alert} />
      </View>
    );
  }
  // Named by the label alone, or else the detail would become part of the button's name.
  return (
    <Pressable
      role="button"
      aria-label={alert.label}
      onPress={onPress}
      style={({ pressed }) => [card, pressed && styles.pressed]}
    >
      <AlertContent alert={alert} />
      <ChevronRight size={16} color={colors.textFaint} />
    </Pressable>
  );
}

function AlertContent({ alert: { id, tone, label, detail } }: { alert: TerminalAlert }) {
  // Capitalised because JSX takes a lower-case tag for a built-in element.
  const Glyph = alertIcon(id);
  return (
    <>
      <View aria-hidden style={[styles.disc, { backgroundColor: `${colors[tone]}1F` }]}>
        <Glyph size={16} color={colors[tone]} />
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={2} style={styles.label}>
          {label}
        </Text>
        <Text variant="caption" tone="muted">
          {detail}
        </Text>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    padding: space.md,
    borderRadius: radius.lg,
    borderWidth: 1,
    backgroundColor: colors.surfaceAlt,
  },
  pressed: { opacity: 0.7 },
  disc: {
    width: 34,
    height: 34,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 17,
  },
  texts: { flex: 1, gap: 2 },
  label: { fontWeight: font.weight.bold },
  allClear: { alignItems: 'center', gap: space.sm, paddingVertical: space.xl },
});
