/*
 * Shows how many gift cards are active and what is still owed on them. Without an answer both
 * figures are dashes; a count missing from the answer reads 0.
 */
import { formatCLP } from '@/core/money/money';
import { useGiftCardLiability } from '@/domain/guests/gift-cards/giftCardQueries';
import { DebtCard } from '../../DebtCard';

export function GiftCardLiabilityCard() {
  const { data, isLoading } = useGiftCardLiability();
  return (
    <DebtCard
      title="Pasivo vigente"
      isLoading={isLoading}
      figures={[
        { label: 'Tarjetas activas', value: data ? String(data.activeCount ?? 0) : '—' },
        {
          label: 'Saldo pendiente (deuda)',
          value: data ? formatCLP(data.outstandingBalance) : '—',
        },
      ]}
    />
  );
}
