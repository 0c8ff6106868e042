/*
 * Draws one loyalty account as a row: avatar, identifier with cashback and lifetime points, and
 * the current points at the right edge. The outer view is `accessible`, so a screen reader takes
 * the row as one element.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { formatPoints } from '@/domain/guests/loyalty/loyaltyPoints';
import type { LoyaltyAccount } from '@/domain/guests/loyalty/types';
import { PersonAvatar, Text, tabularNums } from '@/ui';
import { font, space } from '@/ui/tokens';
import { accountInitials } from '../accountInitials';

/**
 * The list spreads a whole account into the row, so `id` still arrives at run time; nothing here
 * reads it.
 */
type LoyaltyAccountRowProps = Omit<LoyaltyAccount, 'id'>;

export const LoyaltyAccountRow = ({
  identifier,
  cashbackBalance,
  lifetimePoints,
  points,
}: LoyaltyAccountRowProps) => (
  <View accessible style={styles.row}>
    <PersonAvatar name={identifier} initials={accountInitials(identifier)} size={44} />
    <View style={styles.texts}>
      <Text numberOfLines={1} style={styles.strong}>
        {identifier}
      </Text>
      <Text variant="caption" tone="muted">
        {`Cashback ${formatCLP(cashbackBalance)} · ${formatPoints(lifetimePoints)} pts acumulados`}
      </Text>
    </View>
    <View style={styles.points}>
      <Text tone="accent" style={[styles.strong, tabularNums]}>
        {formatPoints(points)}
      </Text>
      <Text variant="caption" tone="faint">
        pts
      </Text>
    </View>
  </View>
);

/**
 * `flex: 1` with `minWidth: 0` lets the middle column shrink below its text's width, so a long
 * identifier is cut short and doesn't push the points out.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md, paddingVertical: 10 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  points: { alignItems: 'flex-end' },
  strong: { fontWeight: font.weight.bold },
});
