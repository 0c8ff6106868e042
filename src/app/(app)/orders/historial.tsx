import { AppPlaceholder } from '@/ui';

export default function OrderHistoryRoute() {
  return <AppPlaceholder title="Tickets" emoji="⚡" />;
}
