/*
 * Draws the row of buttons for one paired printer: connect or disconnect, print a test and, where
 * there is a drawer, open it. It keeps no state of its own. The connection status decides about
 * the first button and isSending about the others, so a test can be started while the printer is
 * disconnected.
 */
import Bluetooth from 'lucide-react-native/icons/bluetooth';
import BluetoothOff from 'lucide-react-native/icons/bluetooth-off';
import Inbox from 'lucide-react-native/icons/inbox';
import Printer from 'lucide-react-native/icons/printer';
import { StyleSheet, View } from 'react-native';
import type { ConnectionStatus } from '@/printing/paired-printers/createConnectionMonitor';
import { Text } from '@/ui';
import type { Icon } from '@/ui/icon';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space } from '@/ui/tokens';

type PairedPrinterActionsProps = {
  status: ConnectionStatus;
  /**
   * Without Bluetooth connecting is blocked and faded. The test and the drawer don't look at it.
   */
  bleAvailable: boolean;
  /**
   * The card passes its receipt role here, so the drawer button comes and goes with that role.
   */
  hasDrawer: boolean;
  /** Something is on its way to the printer. */
  isSending: boolean;
  onConnect: () => void;
  onDisconnect: () => void;
  onTest: () => void;
  onKickDrawer: () => void;
};

export function PairedPrinterActions({
  status,
  bleAvailable,
  hasDrawer,
  isSending,
  onConnect,
  onDisconnect,
  onTest,
  onKickDrawer,
}: PairedPrinterActionsProps) {
  // While connecting, the button stays in place but takes no press, so a second attempt can't
  // start from here.
  return (
    <View style={styles.row}>
      {status === 'connected' ? (
        <Action icon={BluetoothOff} title="Desconectar" onPress={onDisconnect} />
      ) : (
        <Action
          icon={Bluetooth}
          title={status === 'connecting' ? 'Conectando…' : 'Conectar'}
          disabled={status === 'connecting' || !bleAvailable}
          isDimmed={!bleAvailable}
          onPress={onConnect}
        />
      )}
      <Action
        icon={Printer}
        title={isSending ? 'Enviando…' : 'Probar'}
        label="Probar impresión"
        disabled={isSending}
        onPress={onTest}
      />
      {hasDrawer && (
        <Action
          icon={Inbox}
          title="Cajón"
          label="Abrir cajón"
          disabled={isSending}
          onPress={onKickDrawer}
        />
      )}
    </View>
  );
}

type ActionProps = {
  icon: Icon;
  title: string;
  /**
   * What a screen reader says, the title if left out. It keeps "Probar impresión" steady while the
   * title changes to "Enviando…".
   */
  label?: string;
  disabled?: boolean;
  /**
   * Apart from disabled on purpose: a button that merely waits gets faint text and icon, one that
   * can't work for lack of Bluetooth is faded as a whole.
   */
  isDimmed?: boolean;
  onPress: () => void;
};

/**
 * Buttons share the width equally, be they two or three. That leaves little room for a title,
 * hence one line and a limit on how far the system's font size can enlarge it.
 */
const Action = ({
  icon: Glyph,
  title,
  label = title,
  disabled,
  isDimmed,
  onPress,
}: ActionProps) => (
  <Pressable
    role="button"
    aria-label={label}
    aria-disabled={disabled}
    disabled={disabled}
    onPress={onPress}
    style={({ pressed }) => [styles.action, isDimmed && styles.dimmed, pressed && styles.pressed]}
  >
    <Glyph size={18} color={disabled ? colors.textFaint : colors.text} />
    <Text
      numberOfLines={1}
      maxFontSizeMultiplier={1.2}
      tone={disabled ? 'faint' : 'default'}
      style={styles.title}
    >
      {title}
    </Text>
  </Pressable>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.sm },
  action: {
    flex: 1,
    minHeight: 56,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    borderRadius: radius.md,
    backgroundColor: 'rgba(255,255,255,0.08)',
  },
  title: { fontSize: font.size.xs, fontWeight: font.weight.bold },
  dimmed: { opacity: 0.5 },
  pressed: { opacity: 0.8 },
});
