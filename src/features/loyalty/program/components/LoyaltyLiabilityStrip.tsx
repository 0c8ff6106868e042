/*
 * Shows what the program owes its guests: points with their worth in pesos, cashback, and the
 * total. Without data the figures show a dash, so that an unknown debt doesn't read as zero.
 */
import { formatCLP } from '@/core/money/money';
import { formatPoints } from '@/domain/guests/loyalty/loyaltyPoints';
import { useLoyaltyLiability } from '@/domain/guests/loyalty/loyaltyQueries';
import { DebtCard } from '../../DebtCard';

export function LoyaltyLiabilityStrip() {
  const { data, isLoading } = useLoyaltyLiability();
  return (
    <DebtCard
      title="Pasivo de fidelidad"
      isLoading={isLoading}
      figures={[
        {
          label: 'Puntos pendientes',
          value: data ? formatPoints(data.pointsOutstanding ?? 0) : '—',
          hint: `≈ ${data ? formatCLP(data.pointsValueClp) : '—'}`,
        },
        { label: 'Cashback pendiente', value: data ? formatCLP(data.cashbackOutstanding) : '—' },
        { label: 'Deuda total (CLP)', value: data ? formatCLP(data.totalClp) : '—' },
      ]}
    />
  );
}
