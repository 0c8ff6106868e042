/*
 * Draws the home alerts as one warning callout. ROWS is a fixed table of order, text and route;
 * the card keeps the rows whose alert is set and draws nothing if none is left. A row with a route
 * can be pressed and hands it to onNavigate, while one without is plain text.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { HomeAlerts } from '@/domain/reports/homeSummaryQuery';
import { Callout, Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, space, withAlpha } from '@/ui/tokens';
import { isAlertSet } from '../dashboard/homeAlerts';

type AlertsCardProps = { alerts: HomeAlerts; onNavigate: (href: string) => void };

/**
 * The types don't demand a row for each field of HomeAlerts: a new alert is shown once it has a
 * row in ROWS.
 */
type AlertRow = {
  key: keyof HomeAlerts;
  /**
   * Accepts the value of any alert, since the table mixes counts with an amount. The key of the
   * same row decides which value arrives.
   */
  text: (value: HomeAlerts[keyof HomeAlerts]) => string;
  /** Where something can be done about it. */
  href?: string;
};

const ROWS: readonly AlertRow[] = [
  {
    key: 'lowStockCount',
    text: (count) => `${count} ítem(s) con stock bajo`,
    href: '/inventory/stock',
  },
  { key: 'forgottenShifts', text: (count) => `${count} turno(s) sin cerrar`, href: '/team/shifts' },
  {
    key: 'recentRefundsCount',
    text: (count) => `${count} reembolso(s) reciente(s)`,
    href: '/pos-refunds',
  },
  {
    key: 'demandAlerts',
    text: (count) => `${count} alerta(s) de demanda`,
    href: '/inventory/forecast',
  },
  {
    key: 'lastArqueoDifference',
    // Without an href this row gets no arrow and can't be pressed.
    text: (amount) => `Última diferencia de arqueo: ${formatCLP(amount)}`,
  },
];

export function AlertsCard({ alerts, onNavigate }: AlertsCardProps) {
  // Filtering comes before the texts are made, so text runs just for alerts that count as set. The
  // index is that of the filtered rows, and so the first one shown has no line above it.
  const rows = ROWS.filter(({ key }) => isAlertSet(alerts[key]));
  if (rows.length === 0) return null;
  return (
    <Callout variant="warning" title="Alertas">
      {rows.map(({ key, text, href }, index) => (
        <View key={key} style={index > 0 && styles.divided}>
          {href ? (
            <Pressable
              role="button"
              onPress={() => onNavigate(href)}
              style={({ pressed }) => [styles.row, pressed && styles.pressed]}
            >
              <Text style={styles.text}>{text(alerts[key])}</Text>
              <ChevronRight size={18} color={colors.textFaint} />
            </Pressable>
          ) : (
            <View style={styles.row}>
              <Text style={styles.text}>{text(alerts[key])}</Text>
            </View>
          )}
        </View>
      ))}
    </Callout>
  );
}

/**
 * The dividing line belongs to the outer View, so it keeps its strength while a pressed row fades.
 */
const styles = StyleSheet.create({
  divided: { borderTopWidth: 1, borderTopColor: withAlpha(colors.warning, 0.16) },
  row: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: space.sm },
  pressed: { opacity: 0.6 },
  text: { flex: 1 },
});
