/*
 * Picks the card for one attention name, fills it from the dashboard and gives it its route.
 * HomePage walks through attentionOrder and draws one of these for each name, so whether a name is
 * due is settled before it gets here.
 */
import type { AttentionKey } from '../dashboard/attentionOrder';
import { EMPTY_ALERTS } from '../dashboard/homeAlerts';
import type { useHomeDashboard } from '../dashboard/useHomeDashboard';
import { AlertsCard } from './AlertsCard';
import { OnlinePendingCard } from './OnlinePendingCard';
import { OpenCashCard } from './OpenCashCard';
import { ReservationsCard } from './ReservationsCard';

type AttentionCardProps = {
  name: AttentionKey;
  home: Pick<ReturnType<typeof useHomeDashboard>, 'data' | 'pendingOnline' | 'comingOnline'>;
  onNavigate: (href: string) => void;
};

export function AttentionCard({ name, home, onNavigate }: AttentionCardProps) {
  const { data, pendingOnline, comingOnline } = home;
  // There is no default, so a new AttentionKey needs a case here before anything is drawn for it.
  switch (name) {
    case 'open-cash':
      return <OpenCashCard onPress={() => onNavigate('/pos-session')} />;
    case 'online-pending':
      return (
        <OnlinePendingCard
          orders={pendingOnline}
          coming={comingOnline}
          count={data?.onlinePending?.count}
          onPress={() => onNavigate('/pos-online-orders')}
        />
      );
    case 'alerts':
      // AlertsCard reads the alerts by key and needs an object even while there is no data.
      return <AlertsCard alerts={data?.alerts ?? EMPTY_ALERTS} onNavigate={onNavigate} />;
    case 'reservations':
      return (
        <ReservationsCard
          reservations={data?.reservationsToday ?? []}
          onPress={() => onNavigate('/reservations')}
        />
      );
  }
}
