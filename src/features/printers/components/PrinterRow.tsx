/*
 * Draws one printer with its icon, name, role, subtitle and state, plus a hint when the role has
 * one. The same content goes into a pressable or a plain view, depending on whether onPress is
 * given. Colour, opacity and badge all follow isActive.
 */
import Bluetooth from 'lucide-react-native/icons/bluetooth';
import Printer from 'lucide-react-native/icons/printer';
import Wifi from 'lucide-react-native/icons/wifi';
import { StyleSheet, View } from 'react-native';
import type { PrinterRole } from '@/printing/server-printers/describePrinterRole';
import { Badge, IconTile, PressableScale, Text } from '@/ui';
import type { Icon } from '@/ui/icon';
import { colors, font, space } from '@/ui/tokens';

type PrinterRowProps = {
  name: string;
  role: PrinterRole;
  subtitle: string;
  connectionType: string;
  isActive: boolean;
  onPress?: () => void;
};

/**
 * The keys must match connectionType exactly, upper case included. WIFI and NETWORK share an icon.
 */
const ICONS: Readonly<Record<string, Icon>> = {
  BLUETOOTH: Bluetooth,
  WIFI: Wifi,
  NETWORK: Wifi,
};

export function PrinterRow({
  name,
  role,
  subtitle,
  connectionType,
  isActive,
  onPress,
}: PrinterRowProps) {
  // A type without an entry gives undefined at run time, though the Record type doesn't say so,
  // and falls back to the general printer icon.
  const Glyph = ICONS[connectionType] ?? Printer;
  const tint = isActive ? colors.success : colors.textFaint;
  // Read out as one phrase for the whole row: a printer "Barra" with the role label "Comandas"
  // that is switched off gives "Barra, Comandas, inactiva".
  const label = `${name}, ${role.label}, ${isActive ? 'activa' : 'inactiva'}`;
  const style = [styles.row, !isActive && styles.inactive];
  const parts = (
    <>
      <View style={styles.head}>
        <IconTile icon={Glyph} tint={tint} />
        <View style={styles.texts}>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          <Text
            variant="caption"
            tone="muted"
            numberOfLines={2}
            style={role.tone === 'warn' && styles.warning}
          >
            {role.label}
          </Text>
          <Text variant="caption" tone="faint" numberOfLines={1}>
            {subtitle}
          </Text>
        </View>
        <Badge label={isActive ? 'Activa' : 'Inactiva'} color={tint} />
      </View>
      {role.hint && (
        <Text variant="caption" numberOfLines={3} style={styles.warning}>
          {role.hint}
        </Text>
      )}
    </>
  );
  // Without onPress the row has no button role, so a screen reader doesn't announce an action that
  // isn't there; accessible still groups the texts into one element.
  return onPress ? (
    <PressableScale role="button" accessibilityLabel={label} onPress={onPress} style={style}>
      {parts}
    </PressableScale>
  ) : (
    <View accessible accessibilityLabel={label} style={style}>
      {parts}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { gap: space.sm, paddingVertical: space.md },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  inactive: { opacity: 0.6 },
  texts: { flex: 1, gap: 2 },
  name: { fontWeight: font.weight.bold },
  warning: { color: colors.warning },
});
