/*
 * Shows the open till as a StatCard with the cash expected in it.
 */
import Wallet from 'lucide-react-native/icons/wallet';
import { formatCLP } from '@/core/money/money';
import type { HomeSummary } from '@/domain/reports/homeSummaryQuery';
import { inDrawer } from '@/domain/till/expectedCash';
import { colors } from '@/ui/tokens';
import { StatCard } from './StatCard';

type OpenTillCardProps = {
  till: NonNullable<HomeSummary['cashSession']>;
  onPress: () => void;
};

/** What should be in the drawer, unless people count it blind. */
export function OpenTillCard({ till, onPress }: OpenTillCardProps) {
  // One value decides both texts: with no amount to show, the dash and 'Conteo a ciegas' appear
  // together, so the hint explains the dash.
  const expected = inDrawer(till.expectedCash, 0);
  return (
    <StatCard
      label="Caja abierta"
      value={expected ? formatCLP(expected) : '—'}
      hint={expected ? 'Efectivo esperado' : 'Conteo a ciegas'}
      icon={Wallet}
      tint={colors.accent}
      onPress={onPress}
    />
  );
}
