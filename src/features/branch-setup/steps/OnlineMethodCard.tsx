/*
 * Shows one payment method as a group with two switches, for takeaway and delivery, that turn on
 * and off independently.
 */
import { StyleSheet, View } from 'react-native';
import { SwitchRow, Text, useAppColor } from '@/ui';
import { font, radius, space, withAlpha } from '@/ui/tokens';
import type { OnlineChannel, OnlineMethodRow } from './onlineStep';

type OnlineMethodCardProps = {
  row: OnlineMethodRow;
  disabled: boolean;
  onChange: (channel: OnlineChannel, isOn: boolean) => void;
};

/**
 * The const assertion keeps the channel names as literal types, which lets them index the row and
 * be passed to onChange without a cast.
 */
const CHANNELS = [
  { channel: 'takeaway', label: 'Para retiro' },
  { channel: 'delivery', label: 'Para delivery' },
] as const;

/**
 * A blocked reason is shown under the name and disables both switches, but their stored values
 * remain visible. Changes aren't kept here: they go to the caller with the channel and its new
 * state.
 */
export function OnlineMethodCard({ row, disabled, onChange }: OnlineMethodCardProps) {
  const appColor = useAppColor();
  return (
    <View
      role="group"
      aria-label={row.name}
      style={[styles.card, { backgroundColor: withAlpha(appColor, 0.06) }]}
    >
      <Text style={styles.name}>{row.name}</Text>
      {row.blockedReason ? (
        <Text variant="caption" tone="muted">
          {row.blockedReason}
        </Text>
      ) : null}
      {CHANNELS.map(({ channel, label }) => (
        <SwitchRow
          key={channel}
          label={label}
          value={row[channel]}
          disabled={disabled || Boolean(row.blockedReason)}
          onValueChange={(isOn) => onChange(channel, isOn)}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.sm, padding: space.md, borderRadius: radius.lg },
  name: { fontWeight: font.weight.bold },
});
