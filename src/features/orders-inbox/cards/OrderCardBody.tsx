/*
 * Lays out the inside of an order card from top to bottom: title and amount, then status, channel
 * and courier, then alarm and children, and last service, context and waiting time. It holds no
 * state, and its texts arrive already worded and formatted. Colours and icons are looked up here,
 * for the status through orderAppearance and for the channel through channelMeta. The result is a
 * fragment, so the space between the rows comes from the gap of the view around it.
 */
import Bike from 'lucide-react-native/icons/bike';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';
import Utensils from 'lucide-react-native/icons/utensils';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text, tabularNums } from '@/ui';
import type { Icon } from '@/ui/icon';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { channelMeta } from '../rules/channelMeta';
import { orderAppearance } from '../rules/orderAppearance';

export type OrderCardBodyProps = {
  /** Up to the first " · " it is what people call the order by. */
  title: string;
  amount: string;
  /**
   * Chooses the colour and icon and is not shown itself. It may differ from what statusLabel says:
   * an open sale without a review label comes with "PAID" here and "Abierto" there.
   */
  status: string;
  statusLabel: string;
  /** Of a status that this app doesn't know. */
  statusColor?: string;
  channel: string;
  service?: string;
  context?: string;
  waiting: string;
  /** It has waited too long. */
  stale?: boolean;
  /** How far its courier is: its status may stay the same until long after the trip. */
  trip?: string;
  /** What somebody has to do about it at once. */
  alarm?: string;
  /**
   * Extra rows between the alarm and the bottom line, such as the badges of an online order.
   */
  children?: ReactNode;
};

export function OrderCardBody({
  title,
  amount,
  status,
  statusLabel,
  statusColor,
  channel,
  service,
  context,
  waiting,
  stale = false,
  trip,
  alarm,
  children,
}: OrderCardBodyProps) {
  const look = orderAppearance(status, statusColor);
  // Spread into Mark whole, so it has to offer the icon, label and color that Mark needs.
  const origin = channelMeta(channel);
  return (
    <>
      <View style={styles.line}>
        <Title title={title} />
        <Text style={[styles.strong, tabularNums]}>{amount}</Text>
        <ChevronRight size={16} color={colors.textFaint} />
      </View>
      <View style={styles.wrapping}>
        <View style={[styles.pill, { backgroundColor: withAlpha(look.color, 0.14) }]}>
          <look.icon size={14} color={look.color} />
          <Text variant="caption" style={[styles.strong, { color: look.color }]}>
            {statusLabel}
          </Text>
        </View>
        <Mark {...origin} />
        {trip ? <Mark icon={Bike} label={trip} color={colors.textMuted} /> : null}
      </View>
      {alarm ? (
        <Text variant="caption" tone="danger" style={styles.strong}>
          {alarm}
        </Text>
      ) : null}
      {children}
      <View style={styles.line}>
        <View style={[styles.wrapping, styles.fill]}>
          {service ? (
            <Mark
              icon={SERVICE_ICONS[service] ?? ShoppingBag}
              label={service}
              color={colors.textMuted}
            />
          ) : null}
          {context ? (
            <Text variant="caption" tone="muted" numberOfLines={2}>
              {context}
            </Text>
          ) : null}
        </View>
        <Text variant="caption" tone="muted" style={stale && styles.stale}>
          {waiting}
        </Text>
      </View>
    </>
  );
}

/**
 * Splits at " · " and mutes what follows the first part: "#7 · Ana" gives "#7" and then a muted "
 * · Ana". Without a separator the whole title is the name. The nested Text keeps both in one
 * paragraph, so they wrap together and share the limit of two lines.
 */
function Title({ title }: { title: string }) {
  const [name = '', ...rest] = title.split(' · ');
  return (
    <Text numberOfLines={2} style={[styles.fill, styles.strong]}>
      {name}
      {rest.length > 0 ? (
        <Text tone="muted">{rest.map((part) => ` · ${part}`).join('')}</Text>
      ) : null}
    </Text>
  );
}

type MarkProps = { icon: Icon; label: string; color: string };

/**
 * The prop is renamed to Glyph because JSX takes a lowercase tag for a built-in element, so it
 * could not be rendered as "icon".
 */
const Mark = ({ icon: Glyph, label, color }: MarkProps) => (
  <View style={styles.mark}>
    <Glyph size={14} color={color} />
    <Text variant="caption" style={{ color }}>
      {label}
    </Text>
  </View>
);

/**
 * The keys are the displayed labels, so rewording "Mesa" or "Delivery" where a card is filled also
 * loses the icon here. Labels without an entry, such as "Para llevar" and "Mostrador", fall back
 * to ShoppingBag.
 */
const SERVICE_ICONS: Readonly<Record<string, Icon>> = { Mesa: Utensils, Delivery: Bike };

/**
 * In fill, minWidth 0 lets the element shrink below the width of its content on the web, so a long
 * title wraps instead of pushing the amount out of the card.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  wrapping: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: space.md,
    rowGap: space.xs,
  },
  fill: { flex: 1, minWidth: 0 },
  strong: { fontWeight: font.weight.bold },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: space.sm,
    paddingVertical: 2,
    borderRadius: radius.pill,
  },
  mark: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  stale: { color: colors.warning, fontWeight: font.weight.bold },
});
